/*
 * Checks the river level through a driver: Mox's facing is set by hand, a touch makes him hop, and
 * waits let the stones drift. Many tests start with begin(), which takes him onto the first lily
 * pad and so sets river and clock going; those about the start itself use enter() alone. Boosters,
 * monsters and stones are then put in place directly, so that few rules are at work at a time.
 */
#include "levels/Level6/Level6.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level6Test : public LevelTest<Level6> {
protected:
    Vec2 mox() const { return level->hero->position(); }
    bool isOnHisStone() const { return level->currentPlatform && mox().distance(Level6Rocks::placeOf(level->currentPlatform)) < 0.1f; }
    void touch() { swipe({600, 300}, {}, 0); }

    /// Faces so in the step of the tap, and is down again afterwards.
    void jump(float degrees)
    {
        // He spins by 5 degrees a step, so a facing set any earlier would have drifted by the time
        // of the tap.
        level->hero->setRotation(degrees);
        touch();
        driver.wait(0.3);
    }

    /// Onto the first lily pad.
    void begin()
    {
        enter();
        touch();
        driver.wait(0.3);
    }

    /// Degrees a step.
    float spinOf(const Node* node)
    {
        const float before = node->rotation();
        driver.steps(1);
        return node->rotation() - before;
    }

    void bringMonster(Vec2 place)
    {
        Node* fish = level->rocks->monsters().front();
        // A position counts from the parent, so the parent's own is taken off to reach a place
        // given in the level.
        fish->setPosition(place - fish->parent()->position());
        driver.steps(2);
    }
};

TEST_F(Level6Test, RiverAndClockWaitForTheHintedJump)
{
    enter();
    const Node* pad = level->rocks->platforms().front();
    const Vec2 place = pad->position();
    // Pausing must not set the river going by itself, which the two seconds of waiting would show.
    pause();
    resume();
    driver.wait(2);
    EXPECT_EQ(pad->position(), place);
    EXPECT_EQ(clock(), 0);
    EXPECT_TRUE(level->shownCue());

    touch();
    driver.wait(1);
    EXPECT_EQ(level->currentPlatform, pad);
    EXPECT_TRUE(isOnHisStone());
    EXPECT_NEAR(pad->position().y, place.y - 23, 2);
    EXPECT_GT(clock(), 0.9);
    EXPECT_FALSE(level->shownCue());
}

TEST_F(Level6Test, WithAStartBoosterHeWaitsOnTheShoreAndTheFirstTapFindsHisStone)
{
    for (const GVBoosterType booster : {BoosterShield, BoosterSlowMo}) {
        enter(booster);
        const Vec2 start = mox();
        pause();
        resume();
        driver.wait(2);
        EXPECT_EQ(mox(), start);
        touch();
        driver.wait(0.5);
        EXPECT_EQ(level->currentColumn(), 1);
        EXPECT_TRUE(isOnHisStone());
        EXPECT_NEAR(clock(), 0.5, 0.1);
    }
}

TEST_F(Level6Test, HeJumpsToTheNearestStoneInAFanRoundHim)
{
    begin();
    // The golden rock of column 2 lies at 332 degrees.
    const struct { float facing; int column; } cases[] = {{300, 0}, {305, 2}, {359, 2}, {361, 2}, {4, 3}, {665, 2}, {90, 0}, {180, 0}};
    // Column 0 stands for no stone ahead. With the golden rock at 332, a facing of 361 is 29
    // degrees off and still finds it, while 300 is 32 off and does not. 665 is 305 after a full
    // turn, so the number of spins must not matter.
    for (const auto& [facing, column] : cases) {
        level->hero->setRotation(facing);
        const Node* stone = level->aimedPlatform();
        EXPECT_EQ(stone ? Level6Rocks::columnOf(stone) : 0, column) << facing;
    }
}

TEST_F(Level6Test, ATapInTheAirDoesNothingAndNoLandingAddsASpin)
{
    begin();
    level->hero->setRotation(330);
    touch();
    // No stone lies at 180, so if this second tap counted he would be in the water instead of on
    // column 2.
    jump(180);
    EXPECT_EQ(level->currentColumn(), 2);
    jump(340);
    // If the landing or the resume added a second spin, he would turn by more than the 5 degrees a
    // step measured below.
    pause();
    resume();
    EXPECT_EQ(level->currentColumn(), 3);
    EXPECT_TRUE(isOnHisStone());
    EXPECT_NEAR(spinOf(level->hero), 5, 0.01);
    EXPECT_NEAR(spinOf(level->currentPlatform), 5, 0.01);
    driver.wait(1);
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level6Test, OnlyTheFifthColumnLeadsToTheBank)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->currentColumn() == 4; }));
    letGo();
    driver.wait(0.3);
    EXPECT_TRUE(look::first<ExitArrow>(level)->isShown());
    EXPECT_FALSE(level->facesExit());
    ASSERT_TRUE(playUntil([&] { return level->currentColumn() == 5; }));
    for (const auto& [facing, leads] : {std::pair{0, true}, {100, true}, {180, false}, {300, true}}) {
        level->hero->setRotation(facing);
        EXPECT_EQ(level->facesExit(), leads) << facing;
    }
}

TEST_F(Level6Test, TheRiverQuickensAndCarriesHimOffUnlessAPotionBringsHimBack)
{
    begin();
    ASSERT_TRUE(waitUntil([&] { return mox().y < 20; }));
    // Less than 20 is left below him, which the river takes within the next second, so without the
    // potion he would be lost.
    level->addBoosterToLevel(BoosterPotion);
    driver.wait(1);
    EXPECT_TRUE(isOnHisStone());
    EXPECT_EQ(lives(), 5);
    const std::string music = sound().music();
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    EXPECT_LT(mox().y, 0);
    EXPECT_NEAR(level->speedDampingFactor, 0.67, 0.005);
    EXPECT_EQ(sound().music(), music);

    take(BoosterRespawn);
    EXPECT_TRUE(isOnHisStone()) << "and he knows it as his";
    EXPECT_GT(mox().y, 450);
}

TEST_F(Level6Test, TheWaterLosesUnlessShieldOrPotionRescueHim)
{
    for (const GVBoosterType booster : {BoosterShield, BoosterPotion, BoosterSlowMo}) {
        begin();
        jump(90);
        EXPECT_FALSE(level->acceptsBooster(BoosterHint) || level->acceptsBooster(BoosterRocket) || level->acceptsBooster(BoosterSlowMo));
        // Slow motion is the counterproof: it goes into the level although it was just refused,
        // and does not save him.
        level->addBoosterToLevel(booster);
        driver.wait(1.2);
        EXPECT_EQ(isLost(), booster == BoosterSlowMo);
        EXPECT_EQ(isOnHisStone(), booster != BoosterSlowMo);
        EXPECT_EQ(isOn(booster), booster == BoosterPotion);
    }
}

TEST_F(Level6Test, OnTheStartPointAPotionRescuesAndTheNextJumpStartsTheRiver)
{
    enter();
    level->addBoosterToLevel(BoosterPotion);
    jump(180);
    driver.wait(1);
    EXPECT_EQ(mox(), (Vec2{0.06f * 1334, 0.11f * 750}));
    jump(297);
    // Taken after the landing, so that the fall in y is the river's work and not the hop's.
    const float y = mox().y;
    driver.wait(0.5);
    EXPECT_LT(mox().y, y);
    EXPECT_TRUE(isOnHisStone());
}

TEST_F(Level6Test, AFishBitesWithItsBodyAndASpentShieldLastsToTheNextLanding)
{
    begin();
    bringMonster(mox() + Vec2{0, 190});         // its ring reaches him
    driver.wait(1.2);
    EXPECT_FALSE(level->isDecided());

    level->addBoosterToLevel(BoosterShield);
    bringMonster(mox());
    driver.wait(1);
    // The fish has been on him for a second by now, so the shield has done its work and only waits
    // for a landing to end it.
    EXPECT_TRUE(level->isShieldActive);
    jump(330);
    EXPECT_FALSE(level->isShieldActive || level->isDecided());
    bringMonster(mox());
    EXPECT_TRUE(isLost());
}

TEST_F(Level6Test, ClockAndSlowMotionWaitForTheFirstJump)
{
    enter(BoosterSlowMo);
    driver.wait(12);
    EXPECT_EQ(clock(), 0);
    EXPECT_TRUE(isOn(BoosterSlowMo));
    tap(Vec2{667, 375});
    driver.wait(1);
    EXPECT_NEAR(clock(), 1, 0.1f);
}

TEST_F(Level6Test, HeStaysOnHisStoneThroughSlowMotion)
{
    begin();
    level->addBoosterToLevel(BoosterSlowMo);
    const float y = mox().y;
    driver.wait(1);
    // The first test measures about 23 in a second; slow motion leaves roughly a quarter.
    EXPECT_NEAR(mox().y, y - 5.6, 0.5);
    EXPECT_NEAR(spinOf(level->currentPlatform), 2.5, 0.01) << "a lily pad";
    level->hero->setRotation(330);
    touch();
    // Comes while he is in the air and must not spoil the landing.
    level->addBoosterToLevel(BoosterShield);
    driver.wait(2);
    EXPECT_TRUE(isOnHisStone());
}

TEST_F(Level6Test, AHintHoldsTheRiverAndProtectsOnlyWhenItFindsAWay)
{
    begin();
    take(BoosterHint);
    const Vec2 place = mox();
    driver.wait(2);
    EXPECT_EQ(mox(), place);
    EXPECT_EQ(level->currentColumn(), 1);
    EXPECT_TRUE(level->isPotionActive);
    touch();
    driver.wait(0.4);
    EXPECT_EQ(level->currentColumn(), 2);
    EXPECT_FALSE(level->isPotionActive || level->isHintActive);

    // The window is 750 high, so with the other stones at 800 the hint finds no way. A stock of 2
    // afterwards means that only the first hint was paid for.
    for (Node* stone : level->rocks->platforms())
        if (stone != level->currentPlatform)
            stone->setY(800);
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterHint), 2);
    EXPECT_FALSE(level->isPotionActive || level->handWaits());
}

TEST_F(Level6Test, TheRocketHopsToBrainsAndCoinsAndNeverToTheBank)
{
    enter(BoosterRocket);
    forgetSounds();
    driver.wait(4.6);
    EXPECT_TRUE(level->isRocketActive);
    EXPECT_GT(level->speedDampingFactor, 2);
    driver.wait(0.15);
    EXPECT_FALSE(level->isRocketActive || level->isDecided());
    EXPECT_LT(level->speedDampingFactor, 0.2);
    EXPECT_LE(timesHeard("Common-SFX-jump2.wav"), 15);
    EXPECT_GE(level->coinsPicked, 5);
    EXPECT_TRUE(shows("Coins Left: " + std::to_string(25 - level->coinsPicked)));
    driver.wait(1.1);
    EXPECT_EQ(brainsFound(), 2);
}

TEST_F(Level6Test, TheRocketEndsWhereTheRiverLeavesHimTime)
{
    enter(BoosterRocket);
    driver.wait(4.6);
    while (level->isRocketActive) {
        // Held near the lower edge in each step, he must still get a last hop that leads high
        // enough to outlive the next second.
        level->hero->setY(20);
        driver.steps(1);
    }
    driver.wait(1);
    EXPECT_FALSE(level->isDecided());
    EXPECT_TRUE(isOnHisStone());
}

TEST_F(Level6Test, TheHopThatEndsTheRocketMayLeadThroughAMonster)
{
    setWindow({2400, 1080});
    enter();
    playFor(13);
    take(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    driver.wait(0.3);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level6Test, StonesThatComeAgainBringTwentyFiveCoinsAndThenTheLastBrain)
{
    enter();
    int coins = 0;
    std::vector<std::pair<int, int>> brains;    // their x, and the coins so far
    // Drifts 10,000 in all without any play. Coins are taken off as they are counted, so none
    // counts twice, and before the brains are looked at, so a brain's number includes the coins of
    // its own pass.
    for (int i = 0; i < 1000; ++i, level->rocks->drift(10)) {
        for (Node* stone : level->rocks->platforms()) {
            coins += stone->child(Level6Rocks::coinTag) != nullptr;
            stone->removeChild(Level6Rocks::coinTag);
        }
        for (Node* brain : level->rocks->brains()) {
            brains.emplace_back(brain->position().x, coins);
            brain->removeFromParent();
        }
    }
    EXPECT_EQ(coins, 25);
    EXPECT_EQ(brains, (std::vector<std::pair<int, int>>{{426, 5}, {640, 7}, {1109, 25}}));
}

}
