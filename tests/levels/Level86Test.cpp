/*
 * Steers Level86 by tilting the phone and checks the countdown, the lean, the walk and the
 * boosters. Tilting sideways makes him lean and fall, tilting forwards or backwards makes him
 * walk, and neither works before the countdown has ended. A fall first opens the loss and decides
 * it about a second later, which is the time in which a shield or a potion can still save him.
 * Tests therefore wait for balance first, and wait out the fall afterwards.
 */
#include "levels/Level86/Level86.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level86Test : public LevelTest<Level86> {
protected:
    void awaitBalance() { ASSERT_TRUE(waitUntil([this] { return level->isBalancing(); }, 3)); }
    float height() const { return level->moxPoint().y; }

    /// To the end of the fall.
    void fall()
    {
        // The phone is levelled as soon as the fall has begun, so that a saved hero does not start
        // leaning again after his next countdown. The last wait outlasts the second until the loss
        // is decided.
        driver.tilt({-0.2f, 0});
        ASSERT_TRUE(waitUntil([this] { return level->isLossOpen(); }, 1));
        driver.tilt({});
        driver.wait(1.1);
    }
};

TEST_F(Level86Test, TheClockAndMoxWaitForBalanceAlsoAfterAPause)
{
    enter();
    // Both directions are tilted during the countdown, and neither may have moved him when it
    // ends.
    driver.tilt({0.3f, 0.3f});
    driver.wait(1);
    EXPECT_TRUE(shows("READY"));
    pause();
    resume();
    driver.wait(1.2);
    EXPECT_EQ(clock(), 0);
    EXPECT_EQ(level->lean(), 0);
    EXPECT_EQ(height(), 150);
    driver.wait(0.3);
    EXPECT_TRUE(shows("BALANCE!"));
    EXPECT_GT(clock(), 0);
}

TEST_F(Level86Test, ASlightSteadyTiltFellsHimAndLosesASecondLater)
{
    enter();
    // Unlike the walk, the lean does not start from how the phone was held before: this tilt is
    // older than the balance and still fells him.
    driver.tilt({0.05f, 0});
    awaitBalance();
    ASSERT_TRUE(waitUntil([this] { return level->isLossOpen(); }));
    EXPECT_NEAR(clock(), 0.7, 0.06);
    driver.wait(0.9);
    EXPECT_FALSE(isLost());
    driver.wait(0.2);
    EXPECT_TRUE(isLost());
}

TEST_F(Level86Test, AfterTwoSecondsALeanGrowsByItself)
{
    enter();
    awaitBalance();
    driver.tilt({0.05f, 0});
    driver.wait(0.3);
    driver.tilt({});
    driver.wait(0.3);
    // The clock stands at about 0.6 s here. The lean has to be exactly the same at 1.9 s, and then
    // grow without a tilt.
    const float lean = level->lean();
    driver.wait(1.3);
    EXPECT_EQ(level->lean(), lean);
    EXPECT_TRUE(waitUntil([this] { return level->isLossOpen(); }, 1.5));
}

TEST_F(Level86Test, HeWalksByTheTiltSinceTheStartOrTheLastPause)
{
    enter();
    // The position in which the phone is held at the start counts as standing still.
    driver.tilt({0, -0.5f});
    awaitBalance();
    driver.wait(1);
    EXPECT_EQ(height(), 150);
    driver.tilt({0, -0.4f});
    driver.wait(1);
    // A tilt of 0.1 from there moves him by 0.26 a step, which is 15.6 in a second.
    EXPECT_NEAR(height(), 150 + 60 * 0.26, 0.6);

    pause();
    driver.tilt({0, 0.3f});
    resume();
    // The level takes the phone's new position after the pause, and these steps give it time to do
    // so.
    driver.steps(2);
    const float held = height();
    driver.wait(1);
    EXPECT_EQ(height(), held);
    driver.tilt({0, 0.2f});
    // Thirteen seconds would take him down by about 200, more than the 166 that he has, so he must
    // stop at the edge.
    driver.wait(13);
    EXPECT_NEAR(height(), 0.15, 0.15) << "he stays in the window";
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level86Test, BrainsThatHaveNotAppearedAreNotFound)
{
    enter();
    awaitBalance();
    // Tilting only now makes the level take the untilted phone as its rest position.
    driver.steps(4);
    driver.tilt({0, 0.1f});
    ASSERT_TRUE(waitUntil([this] { return isWon(); }));
    EXPECT_NEAR(clock(), 17, 0.3);
    EXPECT_EQ(brainsFound(), 0);
}

TEST_F(Level86Test, AShieldSavesOnceIntoANewCountdownWhereHeFell)
{
    enter(BoosterShield);
    EXPECT_EQ(timesHeard("misc_soundhurt.mp3"), 0);
    playFor(4.5);
    letGo();
    const float before = height();
    fall();
    EXPECT_TRUE(shows("READY"));
    EXPECT_NEAR(height(), before, 1);
    EXPECT_EQ(level->lean(), 0);
    EXPECT_FALSE(level->isShieldActive);
    // The shield was used up by the first fall, so the second one loses.
    awaitBalance();
    fall();
    ASSERT_TRUE(isLost());

    take(BoosterShield);
    // Taken after the loss, the shield costs a life and is active when play goes on.
    EXPECT_EQ(lives(), 4);
    EXPECT_TRUE(level->isShieldActive);
    EXPECT_TRUE(playToWin());
}

TEST_F(Level86Test, APotionSavesUntilTheClockHasGoneTenSeconds)
{
    enter(BoosterPotion);
    for (int i = 0; i < 3; ++i) {
        awaitBalance();
        fall();
        ASSERT_TRUE(level->isPotionActive && !level->isDecided());
    }
    ASSERT_TRUE(waitUntil([this] { return !level->isPotionActive; }));
    // The ten seconds are those of the level's clock, which stands still in each countdown.
    EXPECT_NEAR(clock(), 10, 0.05);
}

TEST_F(Level86Test, RocketsFlyFromBrainToBrainAndTheLastWinsInSpiteOfALateLean)
{
    enter(BoosterRocket);
    driver.wait(2.3);
    // The rocket waits for the end of the countdown like everything else.
    EXPECT_EQ(height(), 150);
    driver.wait(1);
    EXPECT_NEAR(height(), 37.5, 0.1);
    EXPECT_FALSE(level->isRocketActive);

    level->addBoosterToLevel(BoosterRocket);
    driver.wait(0.9);
    EXPECT_NEAR(height(), 225, 0.1);

    // Two steps are enough for a lean to begin, which must not spoil the flight that wins.
    driver.tilt({0.3f, 0});
    driver.steps(2);
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(0.6);
    EXPECT_TRUE(isWon());
    EXPECT_EQ(brainsFound(), 3);
}

}
