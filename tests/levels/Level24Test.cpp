/*
 * Drives a climb from rock 0 to the ledge, which counts as rock 24: a tap jumps, tilting steers
 * and a swipe down drops him. climbTo() brings him to the rock where a test begins, fall() makes
 * him miss on purpose, and expectSettledOn() checks where a booster or respawn has put him. The
 * tests set off one event at a time and wait for a flight or a decision to end before they look at
 * the result.
 */
#include "actors/HandCommon.h"
#include "levels/Level24/Level24.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level24Test : public LevelTest<Level24> {
protected:
    static constexpr Vec2 middle{667, 375};
    static constexpr const char* warning = "Quick jump off!";

    int rock() const { return level->state().currentRock; }
    bool stands() const { return level->state().flight == Level24Climb::Flight::none; }
    Vec2 mox() const { return level->hero->position(); }
    void swipeDown() { swipe(middle, {0, -100}, 1); }

    // Waits until he stands as well, since the rock's number alone does not say that his flight is
    // over. Then the controls are let go for the test.
    void climbTo(int goal)
    {
        ASSERT_TRUE(playUntil([&] { return rock() == goal && stands(); }));
        letGo();
    }
    /// Along the right wall, until the fall is too fast.
    void fall()
    {
        // Older sounds are forgotten first, otherwise the wait below could end at once on the hit
        // of an earlier fall.
        forgetSounds();
        driver.tilt({1, 0});
        tap(middle);
        ASSERT_TRUE(waitUntil([&] { return timesHeard("Level83-brickHit.mp3") > 0; }, 2));
        driver.tilt({});
    }
    void expectSettledOn(int goal)
    {
        driver.wait(0.5);
        EXPECT_EQ(rock(), goal);
        EXPECT_TRUE(stands());
        EXPECT_NEAR(mox().x, level->field().placeOf(goal).x, 1);
        // His middle is 80 to 140 points above the rock's place, and the next line wants him well
        // inside a window 750 high.
        EXPECT_NEAR(mox().y - level->field().placeOf(goal).y, 110, 30);
        EXPECT_TRUE(mox().y > 260 && mox().y < 560) << mox().y;
    }
};

TEST(Level24Coins, FallByFiveEveryFiveSeconds)
{
    // Up to 55 s the full 40 coins are paid. After that each five seconds begun cost 5 more: 56
    // and 60 both give 35, 61 gives 30, and from 91 on it stays at 0.
    for (const auto& [seconds, coins] : {std::pair{0, 40}, {55, 40}, {56, 35}, {60, 35}, {61, 30}, {90, 5}, {91, 0}, {200, 0}})
        EXPECT_EQ(Level24::calculateCoins(seconds), coins) << seconds;
}

TEST_F(Level24Test, TapTiltAndDropAreTaughtOnce)
{
    enter();
    EXPECT_NE(look::first<HandCommon>(level), nullptr);
    climbTo(1);
    EXPECT_NE(look::showing(level, "Common-arrow.png"), nullptr);
    picture("drop-hand");
    // While the drop is being taught, a tap must not make him jump.
    tap(middle);
    EXPECT_TRUE(stands()) << "only the shown swipe counts";
    swipeDown();
    ASSERT_TRUE(waitUntil([&] { return rock() == 0; }, 1));
    EXPECT_EQ(level->shownLesson(), Level24::Lesson::none);
    restart();
    EXPECT_EQ(level->shownLesson(), Level24::Lesson::none);
}

TEST_F(Level24Test, TiltCountsFromTheFirstReadingAndASwipeDownEndsTheRise)
{
    openCard();
    pick(BoosterShield);
    // The device is tilted before play begins, and this first reading counts as level. So he has
    // to rise straight up, with the same x at the end.
    driver.tilt({0.3f, 0});
    pressPlay();
    driver.steps(4);
    const Vec2 start = mox();
    tap(middle);
    driver.steps(5);
    swipeDown();
    const float top = mox().y;
    driver.steps(5);
    EXPECT_GT(top, start.y + 100);
    EXPECT_LT(mox().y, top);
    EXPECT_EQ(mox().x, start.x);
}

TEST_F(Level24Test, TheTextHoldsTheSpikeThroughAPauseUntilATouchEnds)
{
    enter();
    climbTo(4);
    pause();
    resume();
    // Longer than the spike would wait without the text, which goes only when a touch ends.
    driver.wait(4);
    picture("warning");
    EXPECT_TRUE(shows(warning));
    EXPECT_FALSE(level->isDecided());

    tap(middle);                                // up and down again, under the spike
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }, 2));
    EXPECT_FALSE(shows(warning));
    ASSERT_TRUE(waitUntil([&] { return isLost(); }, 1.1));
    take(BoosterRespawn);
    driver.wait(2);
    EXPECT_FALSE(level->isDecided()) << "a spike hits once";
}

TEST_F(Level24Test, ASlidingRockCarriesHimAndSlowMotionSlowsIt)
{
    enter();
    climbTo(8);
    // The widest step within 6 s, in windows a second. Taking the widest leaves out the moments in
    // which the rock is slower or turns. The rock crosses 0.8 of the window in 3 s, and in 5 s
    // under slow motion.
    const auto pace = [this] {
        float most = 0;
        for (int i = 0; i < 360; ++i) {
            const float x = mox().x;
            driver.steps(1);
            most = std::max(most, std::abs(mox().x - x));
        }
        return 60 * most / 1334;
    };
    driver.steps(2);
    EXPECT_NEAR(pace(), 0.8f / 3, 0.01f);
    level->addBoosterToLevel(BoosterSlowMo);
    EXPECT_NEAR(pace(), 0.8f / 5, 0.01f);
}

TEST_F(Level24Test, ShieldAndPotionReturnAFallingMoxToARockThatHeCanDropThrough)
{
    enter();
    climbTo(13);
    for (const GVBoosterType booster : {BoosterShield, BoosterPotion}) {
        level->addBoosterToLevel(booster);
        fall();
        expectSettledOn(13);
        driver.wait(0.6);
        // The shield is used up by its one rescue, while the potion goes on.
        EXPECT_EQ(isOn(booster), booster == BoosterPotion);
    }
    swipeDown();
    ASSERT_TRUE(waitUntil([&] { return stands(); }, 2));
    EXPECT_EQ(rock(), 11);
}

TEST_F(Level24Test, ASpikeSparesARisingMoxAndNoRockCatchesADyingOne)
{
    enter();
    climbTo(3);
    Level24BG* field = look::first<Level24BG>(level);
    tap(middle);
    // The test reports the hit itself, so it does not depend on where the spike is. In the rise it
    // must have no effect; the same flag in the fall below is deadly.
    field->spikeHit = true;
    ASSERT_TRUE(waitUntil([&] { return level->state().moxJumpSpeed < 0; }, 1));
    EXPECT_FALSE(level->isDecided());

    field->spikeHit = true;                     // straight above his rock
    ASSERT_TRUE(waitUntil([&] { return isLost(); }, 1.1));
    // He is below the rock that he would otherwise have landed on.
    EXPECT_LT(mox().y, field->placeOf(3).y);
}

TEST_F(Level24Test, ARespawnOnTheLastRockButOneIsInSightAndTheLedgeWins)
{
    enter();
    climbTo(23);
    take(BoosterRocket);
    // With only the ledge ahead the rocket is refused, and the stock stays full.
    EXPECT_EQ(stock(BoosterRocket), 3);
    fall();
    ASSERT_TRUE(waitUntil([&] { return isLost(); }, 1.1));
    take(BoosterRespawn);
    expectSettledOn(23);
    // The field has to reach 1.1 windows up, less a point for rounding, so that he does not come
    // back to a place out of sight.
    EXPECT_GE(level->field().boundingBox().maxY(), 1.1f * 750 - 1);

    climbTo(24);
    driver.wait(0.9);
    picture("ledge");
    EXPECT_FALSE(isWon());
    driver.wait(0.2);
    EXPECT_TRUE(isWon());
    EXPECT_EQ(level->inGameTopBar->coinBonusOverride, 40);
}

TEST_F(Level24Test, AFingerThatLiftsAfterTheHitDoesNothing)
{
    enter();
    climbTo(11);
    Touch touch;
    ASSERT_TRUE(level->onTouchBegan(touch));
    // The finger stays down until he is hit. Lifting it would normally be the tap that makes him
    // jump.
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }, 2));
    level->onTouchEnded(touch);
    EXPECT_TRUE(stands());
}

TEST_F(Level24Test, TheRocketHopsHalfTheRestAndLeavesHimStanding)
{
    enter(BoosterRocket);
    std::vector<int> rocks{0};
    float x = mox().x, widestStep = 0;
    ASSERT_TRUE(waitUntil([&] {
        // std::exchange stores the new x and returns the last one, so this is the way he moved
        // sideways in a single step.
        widestStep = std::max(widestStep, std::abs(mox().x - std::exchange(x, mox().x)));
        if (rock() != rocks.back())
            rocks.push_back(rock());
        return !level->isRocketActive;
    }));
    EXPECT_EQ(rocks, (std::vector{0, 2, 3, 5, 6, 7, 8, 9, 10, 11}));
    EXPECT_LT(widestStep, 0.04f * 1334) << "also where the next rock slides";
    EXPECT_EQ(level->state().moxJumpSpeed, 0);
    expectSettledOn(11);

    EXPECT_TRUE(shows(warning));
    level->lose();
    take(BoosterRespawn);
    EXPECT_FALSE(shows(warning) || level->state().isTextOnScreen);
}

}
