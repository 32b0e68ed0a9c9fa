/*
 * Drives Level25 through the shared fixture and checks how the wheel's speed, jumps, boosters and
 * losses come out. Places are given in columns, half a window width each, read from the wheel's
 * own position. A test lets the automatic player bring the wheel to a column with playTo, or
 * leaves it to roll with rollTo, and then looks at the level's state. Since an idle wheel is
 * stopped by the hand near column 2.2, tests that go further tap first, let the player begin, or
 * bring a booster.
 */
#include "levels/Level25/Level25.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level25Test : public LevelTest<Level25> {
protected:
    // About 563.7. The tests expect fractions of it: 4/15 in slow motion is about 150, 2/15 on
    // slime about 75.
    static constexpr float rollingSpeed = 15 * 32 * 1334.0f / 1136;     // points a second

    Vec2 wheel() const { return level->course()->child(Level25::wheelTag)->position(); }
    // In a window 1334 wide a column is 667 points; on the 1024 tablet it is 512.
    float column() const { return wheel().x / (0.5f * stage().windowSize().width); }
    void jump() { tap({600, 400}); }
    // A decided run ends the wait too, so a loss on the way gives false at once instead of using
    // up the time.
    bool rollTo(float target) { return waitUntil([=, this] { return column() >= target || level->isDecided(); }) && !level->isDecided(); }

    /// The player takes the wheel there, and leaves it alone.
    void playTo(float target)
    {
        // ASSERT_TRUE needs a function that returns void, so this one cannot hand back a bool as
        // rollTo does.
        ASSERT_TRUE(playUntil([=, this] { return column() >= target; }));
        letGo();
    }

    float riseOfAJump(bool twice)
    {
        const float ground = wheel().y;
        jump();
        for (int i = 0; twice && i < 2; ++i)    // the third tap does nothing
            jump();
        waitUntil([this] { return level->wheelVelocity().y < 0; });
        // Read on the first step at which he sinks, just past the top, so the expected heights
        // need some tolerance.
        const float rise = wheel().y - ground;
        // The next measurement needs a wheel that has landed and come to rest.
        waitUntil([this] { return level->jumpsMade() == 0; });
        driver.wait(0.5);
        return rise;
    }
};

TEST_F(Level25Test, ATapJumpsAndASecondOneJumpsHigher)
{
    enter();
    take(BoosterSlowMo);
    driver.wait(0.5);
    EXPECT_NEAR(level->wheelVelocity().x, rollingSpeed * 4 / 15, 1);
    EXPECT_NEAR(riseOfAJump(false), 175, 8);
    restart();
    driver.wait(0.5);
    forgetSounds();
    // Three taps go in, but two jump sounds come out: the third tap neither lifts the wheel nor is
    // heard.
    EXPECT_NEAR(riseOfAJump(true), 375, 15);
    EXPECT_EQ(timesHeard("Common-SFX-jump2.wav"), 2);
}

TEST_F(Level25Test, AHandWaitsAtTheFirstSlimeForOneWhoNeverTapped)
{
    enter();
    ASSERT_TRUE(waitUntil([this] { return level->isHintActive; }));
    EXPECT_NEAR(column(), 2.2, 0.1);
    const Vec2 place = wheel();
    pause();
    resume();
    driver.wait(60);
    picture("hand");
    EXPECT_TRUE(look::isShown(level->shownCue()));
    EXPECT_EQ(wheel(), place);
    jump();
    EXPECT_GT(wheel().y, place.y);
    EXPECT_FALSE(level->shownCue());

    restart();
    // A tap before column 2.2 counts as having tapped, so no hand stops the way to 2.5.
    jump();
    ASSERT_TRUE(rollTo(2.5f));
    EXPECT_NEAR(level->wheelVelocity().x, rollingSpeed * 2 / 15, 1) << "slime brakes";
}

TEST_F(Level25Test, NoHandStopsARocket)
{
    enter();
    take(BoosterRocket);
    EXPECT_TRUE(rollTo(10));
}

TEST_F(Level25Test, AFallLosesAndARespawnGoesOnFromTheRoad)
{
    enter();
    jump();
    ASSERT_TRUE(waitUntil([this] { return isLost(); }));
    EXPECT_NEAR(column(), 4.5, 0.5);
    EXPECT_LT(wheel().y, 0);
    take(BoosterRespawn);
    // The gap lies near 4.5, so the wheel must be put back before its edge.
    EXPECT_GT(column(), 2);
    EXPECT_LT(column(), 4.2);
    jump();
    EXPECT_GT(level->wheelVelocity().y, 0) << "the first tap counts";
}

TEST_F(Level25Test, AMonsterLosesAfterAMomentInWhichNoTapCounts)
{
    enter();
    playTo(5.3f);
    // Left alone after 5.3, the run has to be decided before column 7, at the monster near 6.3.
    ASSERT_FALSE(rollTo(7));
    EXPECT_NEAR(column(), 6.3, 0.1);
    forgetSounds();
    jump();
    driver.wait(0.6);
    picture("hit");
    // The run is decided already, but it counts as lost only later, between the two waits.
    EXPECT_FALSE(isLost());
    EXPECT_EQ(timesHeard("Common-SFX-jump2.wav"), 0);
    driver.wait(0.3);
    EXPECT_TRUE(isLost());
    EXPECT_EQ(lives(), 4);
}

TEST_F(Level25Test, AShieldBouncesOutOfOneGapOrPassesOneMonster)
{
    enter(BoosterShield);
    ASSERT_TRUE(rollTo(4.9f));
    picture("shield");
    EXPECT_TRUE(isOn(BoosterShield));
    // The shield is still on at 4.9, during the bounce, and is used up by 5.3. A second one then
    // lasts past column 6 and goes at the monster.
    ASSERT_TRUE(rollTo(5.3f));
    EXPECT_FALSE(isOn(BoosterShield));
    take(BoosterShield);
    ASSERT_TRUE(rollTo(6));
    EXPECT_TRUE(isOn(BoosterShield));
    EXPECT_TRUE(rollTo(7));
    EXPECT_FALSE(isOn(BoosterShield));
}

TEST_F(Level25Test, APotionDoesBothAndStays)
{
    enter();
    playTo(3.1f);
    take(BoosterPotion);
    EXPECT_TRUE(rollTo(9));
    EXPECT_TRUE(isOn(BoosterPotion));
}

TEST_F(Level25Test, ARockBrakesUntilATapLeapsOffIt)
{
    enter();
    playTo(6.6f);
    ASSERT_TRUE(rollTo(7.8f));
    driver.wait(1);
    picture("rock");
    // Unbraked, a second would add 563.7 / 667, about 0.85 columns, and bring the wheel to 8.65.
    EXPECT_LT(column(), 8.2);
    EXPECT_LT(level->wheelVelocity().x, 0.2f * rollingSpeed);
    jump();
    EXPECT_GT(level->wheelVelocity().y, 100);
}

TEST_F(Level25Test, TheRocketFliesHalfTheWayAndTakesOnlyTheBrainsThatItPasses)
{
    enter(BoosterRocket);
    ASSERT_TRUE(rollTo(19));
    picture("rocket");
    ASSERT_TRUE(waitUntil([this] { return !isOn(BoosterRocket); }));
    EXPECT_NEAR(column(), 31.6, 0.3);
    // The rocket leaves a potion working when it ends.
    EXPECT_TRUE(level->isPotionActive);
    EXPECT_EQ(brainsFound(), 1);

    ASSERT_TRUE(rollTo(35.5f));                 // under the second brain
    take(BoosterRocket);
    ASSERT_TRUE(waitUntil([this] { return !isOn(BoosterRocket); }));
    driver.wait(1.2);
    EXPECT_EQ(brainsFound(), 2);
}

TEST_F(Level25Test, TheRocketLeavesAMomentBeforeTheLongGap)
{
    enter();
    playTo(19.8f);
    take(BoosterRocket);
    ASSERT_TRUE(waitUntil([this] { return !isOn(BoosterRocket); }));
    driver.wait(1);
    EXPECT_TRUE(playToWin());
}

TEST_F(Level25Test, SlowMotionLetsTheRocketPassTheGapsFirst)
{
    enter(BoosterRocket);
    ASSERT_TRUE(rollTo(16));
    take(BoosterSlowMo);
    ASSERT_TRUE(waitUntil([this] { return isOn(BoosterSlowMo); }));
    // Slow motion taken at column 16 is held back until the flight is nearly over, which ends near
    // 31.6.
    EXPECT_GT(column(), 31);
    driver.wait(0.5);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level25Test, ALateRocketReachesTheCave)
{
    GVStorage::incrementBoosterCountForType(10, BoosterRocket);
    enter(BoosterRocket);
    // Takes one rocket after another, each as soon as the last has ended; the enlarged stock feeds
    // the loop until the win.
    while (waitUntil([this] { return !isOn(BoosterRocket) || isWon(); }) && !isWon())
        take(BoosterRocket);
    EXPECT_TRUE(isWon());
}

TEST_F(Level25Test, AllBrainsLieBeforeTheCaveOnATablet)
{
    // Must come before enter, so that the course is laid out for this size. The last brain is then
    // at 24320 and the cave at 31232.
    setWindow({1024, 768});
    enter();
    const std::vector<BrainsCommon*> brains = look::all<BrainsCommon>(level->course());
    ASSERT_EQ(brains.size(), 3u);
    EXPECT_EQ(brains.back()->position().x, 47.5f * 512);
    EXPECT_EQ(level->course()->child(Level25::caveTag)->position().x, 30.5f * 1024);
}

}
