/*
 * Checks the shooting of 45 monsters that fly in from the right, take three brains and then grab
 * Mox. The opening hand stops the monsters until the first touch, so most tests start with
 * begin(), whose shot into the sky gets it out of the way. What follows depends on the order of
 * events: a grab can still be undone by some boosters for a short while, and the win comes after
 * the remaining brains have been counted. Times and speeds are measured over counted steps, and
 * measuring itself lets the game go on.
 */
#include "actors/HandCommon.h"
#include "levels/Level36/Level36.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level36Test : public LevelTest<Level36> {
protected:
    // High above the monsters, so a shot here hits none.
    static constexpr Vec2 sky{600, 620};

    /// A shot into the sky keeps the opening hand away.
    void begin(GVBoosterType booster = BoosterNone)
    {
        enter(booster);
        tap(sky);
    }
    void waitForTheGrab()
    {
        // A failed assertion leaves only this helper; the test that called it goes on.
        ASSERT_TRUE(waitUntil([this] { return level->isMoxGrabbed(); }));
    }
    /// Of the newest monster, in points a second.
    float speed()
    {
        // Kept, so that it can still be read if it leaves the level during these steps.
        const Kept<Node> monster = level->liveMonsters().back();
        driver.steps(1);
        const float x = monster->position().x;
        driver.steps(6);
        // Six steps are a tenth of a second. The result is positive for a flight to the left.
        return 10 * (x - monster->position().x);
    }
    int glows() const { return std::ssize(look::where(level, [](const Node* node) { return node->tag() == effect::glowTag; })); }
};

TEST_F(Level36Test, TheyPauseAfterFourteenAndThenComeInPairsAndFaster)
{
    begin();
    const float usualSpeed = speed();
    // The second of a pair flies in the upper lane, above 412.5.
    const auto isSecond = [](const Node* monster) { return monster->position().y > 0.55f * 750; };
    const auto hasPair = [&] { return std::ranges::any_of(level->liveMonsters(), isSecond); };
    const auto stepsToTheNext = [&] {
        const int64_t start = stage().stepCount();
        const std::vector<Node*> known = level->liveMonsters();
        // The newest monster is last in the list, so one that was not known before means an
        // arrival.
        waitUntil([&] { return !level->liveMonsters().empty() && std::ranges::count(known, level->liveMonsters().back()) == 0; });
        return stage().stepCount() - start;
    };

    playUntil([&] { return hasPair() || level->monstersLeft() == 45 - 14; });
    letGo();
    ASSERT_FALSE(hasPair());
    // The first count may begin in the middle of a gap and has just an upper limit. It ends at an
    // arrival, so the second count covers the whole pause of 135 steps.
    EXPECT_LE(stepsToTheNext(), 45);
    EXPECT_NEAR(stepsToTheNext(), 3 * 45, 1);

    EXPECT_TRUE(playUntil(hasPair));
    ASSERT_TRUE(playUntil([&] { return level->monstersLeft() <= 45 - 31; }));
    letGo();
    // Called for its effect: speed() measures the newest monster, which has to be one that came
    // after the change.
    stepsToTheNext();
    EXPECT_GT(speed(), 1.09f * usualSpeed);
}

TEST_F(Level36Test, TheOpeningHandFreezesTheMonstersUntilATouch)
{
    enter();
    driver.wait(1.1);
    ASSERT_TRUE(level->showsHand());
    picture("hand");
    const Vec2 held = level->leftmostMonster()->position();
    // A pause must not set the monsters free or take the hand away.
    pause();
    resume();
    driver.wait(60);
    EXPECT_TRUE(look::isShown(look::first<HandCommon>(level)));
    EXPECT_EQ(level->leftmostMonster()->position(), held);
    EXPECT_EQ(level->liveMonsters().size(), 2u);
    EXPECT_GT(clock(), 60);

    tap(sky);
    EXPECT_TRUE(look::showing(level, "Level36-target-red.png"));
    EXPECT_FALSE(level->showsHand() || look::named(level, "HINTMONSTER"));
    driver.wait(1);
    // At about 208 points a second they get more than 200 further, so they start again at once and
    // at their usual speed.
    EXPECT_LT(level->leftmostMonster()->position().x, held.x - 200);
    EXPECT_EQ(level->liveMonsters().size(), 3u);
    EXPECT_FALSE(look::showing(level, "Level36-rock.png"));
}

TEST_F(Level36Test, AShotTakesAllThatLieWhereTheFingerLifts)
{
    begin();
    driver.wait(2);
    const std::vector<Node*> monsters = level->liveMonsters();
    // Two in the same place, so that one shot can take both.
    monsters[0]->setPosition(monsters[1]->position());
    // The finger goes down on the monsters but lifts in the sky, and none is hit. The swipe back
    // lifts on them and takes two: 45 - 2 = 43.
    swipe(monsters[1]->position(), sky - monsters[1]->position(), 1);
    EXPECT_EQ(level->monstersLeft(), 45);
    swipe(sky, monsters[1]->position() - sky, 1);
    EXPECT_TRUE(shows("Monsters Left: 43"));
    driver.steps(2);
    picture("hit");
}

TEST_F(Level36Test, ThreeMonstersTakeTheBrainsAndTheFourthTakesMox)
{
    begin();
    ASSERT_TRUE(waitUntil([&] { return level->brainsLeft() == 2; }));
    EXPECT_NEAR(clock(), 5.1 + 0.275, 0.1);
    waitForTheGrab();
    EXPECT_EQ(timesHeard("Level36-SFX-bam.mp3"), 3);
    // Shooting does not help once he is grabbed: the count stays, and the loss follows between 0.8
    // and 1 second after the grab.
    tap(level->leftmostMonster()->position());
    driver.wait(0.8);
    EXPECT_EQ(level->monstersLeft(), 45);
    EXPECT_FALSE(level->isDecided());
    picture("grabbed");
    driver.wait(0.2);
    ASSERT_TRUE(isLost());

    take(BoosterRespawn);
    // The respawn protects him like a potion, but without glow and for about two seconds. It also
    // throws the monsters back to the right edge, beyond 1240.
    EXPECT_TRUE(level->isPotionActive && glows() == 0);
    for (const Node* monster : level->liveMonsters())
        EXPECT_GT(monster->position().x, 0.93f * 1334);
    driver.wait(2.1);
    EXPECT_FALSE(level->isPotionActive);
}

TEST_F(Level36Test, OnlyShieldPotionAndRocketFreeHimFromAGrab)
{
    // The shield is used up by freeing him, while potion and rocket are still on a second later.
    // The hint is refused and stays in stock.
    const struct { GVBoosterType booster; bool isSaved, lasts; } cases[] = {
        {BoosterShield, true, false}, {BoosterPotion, true, true}, {BoosterRocket, true, true}, {BoosterHint, false, false},
    };
    enter();
    for (const auto& [booster, isSaved, lasts] : cases) {
        level->levelRestart();
        tap(sky);
        waitForTheGrab();
        take(booster);
        driver.wait(1);
        EXPECT_EQ(level->isMoxGrabbed(), !isSaved) << booster;
        EXPECT_EQ(isLost(), !isSaved) << booster;
        EXPECT_EQ(isOn(booster), lasts) << booster;
        EXPECT_EQ(stock(booster), isSaved ? 2 : 3) << booster;
    }
}

TEST_F(Level36Test, TheWinFliesTheBrainsToTheTopBarOneByOne)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->monstersLeft() == 0; }));
    EXPECT_TRUE(level->isDecided() && shows("Monster Left: 0"));
    const float decidedAt = clock();
    // One brain arrives every 1.5 seconds, so the third is there after 4.5, and the win follows
    // within 0.2 seconds.
    for (int brains = 1; brains <= 3; ++brains) {
        driver.wait(1.5);
        EXPECT_EQ(brainsFound(), brains);
    }
    EXPECT_FALSE(isWon());
    driver.wait(0.2);
    EXPECT_TRUE(isWon());
    EXPECT_NEAR(clock() - decidedAt, 4.65, 0.05);
}

TEST_F(Level36Test, AWinWithoutBrainsSaysSo)
{
    begin();
    ASSERT_TRUE(waitUntil([&] { return level->brainsLeft() == 0; }));
    level->addBoosterToLevel(BoosterShield);
    // With no brains left the glow is on him; otherwise it is on the three brains.
    EXPECT_EQ(glows(), 1) << "on Mox";
    picture("shield");
    ASSERT_TRUE(playUntil([&] { return level->isDecided(); }));
    driver.wait(1);
    EXPECT_TRUE(shows("No Brains Left"));
    picture("no-brains");
    driver.wait(1.25);
    EXPECT_TRUE(isWon());
    EXPECT_EQ(brainsFound(), 0);
}

TEST_F(Level36Test, TheShieldThrowsOneMonsterBackAndThePotionAll)
{
    begin(BoosterShield);
    EXPECT_EQ(glows(), 3);
    // One monster thrown back ends the shield.
    ASSERT_TRUE(waitUntil([&] { return !level->isShieldActive; }));
    EXPECT_EQ(glows(), 0);

    level->addBoosterToLevel(BoosterPotion);
    // The potion lasts ten seconds and throws back whatever comes. Those monsters are not counted
    // as shot, so 45 are still left.
    driver.wait(9.9);
    EXPECT_EQ(glows(), 3);
    EXPECT_EQ(level->brainsLeft(), 3);
    EXPECT_EQ(level->monstersLeft(), 45);
    driver.wait(0.2);
    EXPECT_EQ(glows(), 0);
}

TEST_F(Level36Test, SlowMotionAndRocketChangeTheFlightsThatRun)
{
    begin();
    // 200 * 0.78125 / 0.75 gives about 208.3 points a second.
    constexpr float usual = 4 * 50 * (750 / 960.0f) / 0.75f;
    EXPECT_NEAR(speed(), usual, 1);
    level->addBoosterToLevel(BoosterRocket);
    EXPECT_NEAR(speed(), 3 * usual, 1);
    level->addBoosterToLevel(BoosterSlowMo);
    // Slow motion replaces the rocket's speed: the result is half of the usual one, not half of
    // three times as much.
    EXPECT_NEAR(speed(), usual / 2, 1);
    // The measurement before took seven steps, about 0.12 seconds. With 9.9 more the ten slow
    // seconds are just over.
    driver.wait(9.9);
    EXPECT_NEAR(speed(), usual, 1);
}

TEST_F(Level36Test, TheRocketTakesHalfOfThemAtItsLine)
{
    enter(BoosterRocket);
    driver.wait(2);
    picture("rocket");
    ASSERT_TRUE(waitUntil([&] {
        // Checked each time the condition is asked, so no monster at the front may get past the
        // rocket's line at 933.8 during the whole flight.
        EXPECT_GE(level->liveMonsters().front()->position().x, 0.7f * 1334);
        return !level->isRocketActive;
    }));
    EXPECT_NEAR(level->monstersLeft(), 22, 1);
    EXPECT_FALSE(level->showsHand());
}

TEST_F(Level36Test, ARocketIsGoodForTheLastMonster)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->monstersLeft() == 1; }));
    letGo();
    // Put back to the right edge, so that it still has to fly to the rocket's line. Half of one
    // monster must count as one, or the rocket would do nothing here.
    for (Node* monster : level->liveMonsters())
        monster->setX(1300);
    take(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 3));
    EXPECT_EQ(level->monstersLeft(), 0);
}

TEST_F(Level36Test, TheHintWaitsForAShotAtItsMonster)
{
    begin();
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterHint), 3) << "none is in the window yet";
    driver.wait(2);
    take(BoosterHint);
    // While the hint is on, a shot at another monster has no effect and does not end it.
    tap(level->liveMonsters()[1]->position());
    EXPECT_EQ(level->monstersLeft(), 45);
    EXPECT_TRUE(level->isHintActive);
    tap(level->leftmostMonster()->position());
    EXPECT_EQ(level->monstersLeft(), 44);
    EXPECT_FALSE(level->isHintActive || level->showsHand());
    // The monsters fly again after the hint.
    EXPECT_GT(speed(), 0);
}

}
