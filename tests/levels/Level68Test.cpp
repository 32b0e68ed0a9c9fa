/*
 * Follows a tug of war by the rope's place, which goes up as the monsters pull and down as the
 * heroes do. Left alone the team falls, and the loss stays open for a moment in which a shield can
 * still be taken. expectRescue() checks the state in which a saved fall has to end; it must be
 * called just as the fall is over, since its waits count from there.
 */
#include "actors/MonsterMouth.h"
#include "levels/Level68/Level68.h"
#include "tests/levels/LevelFixture.h"

namespace {

constexpr float ropeStep = 0.005f * 1334;
constexpr Vec2 moxHome{0.22f * 1334, 0.24f * 750};

class Level68Test : public LevelTest<Level68> {
protected:
    void awaitFall() { ASSERT_TRUE(waitUntil([&] { return level->isLossOpen(); })); }
    float force() const { return look::first<HealthBar>(level)->percent(); }
    bool handShows() const { return look::first<HandCommon>(level)->isVisible(); }

    /// From the end of the fall.
    void expectRescue()
    {
        EXPECT_EQ(level->ropePosition(), 23);
        tap({600, 400});
        driver.wait(0.95);
        EXPECT_EQ(force(), 50);
        driver.wait(0.05);
        // Place 23 lies 23 * 6.67 = 153.4 to the right of home, so he comes back to where the rope
        // was and not to the start.
        EXPECT_LT(level->hero->position().distance(moxHome + Vec2{23 * ropeStep, 0}), 1);
        EXPECT_FALSE(level->isDecided());
    }
};

TEST_F(Level68Test, UntouchedTheTeamFallsAfterSeventeenSeconds)
{
    enter();
    driver.wait(5.9);
    EXPECT_EQ(level->ropePosition(), 0);
    EXPECT_EQ(force(), 35);
    awaitFall();
    EXPECT_NEAR(clock(), 17, 0.25);
    driver.wait(0.6);
    picture("fall");
    driver.wait(0.55);
    EXPECT_FALSE(isLost());
    EXPECT_LT(level->hero->position().y, 0);
    driver.wait(0.1);
    // The loss is declared between 1.15 and 1.25 s after the fall began, when he is already below
    // the window.
    EXPECT_TRUE(isLost());
    EXPECT_EQ(timesHeard("Common-SFX-hitobstacle.wav"), 1);
}

TEST_F(Level68Test, FiveTapsASecondFreeThreeBrainsAndPullTheMonstersIn)
{
    enter();
    for (const int place : {-8, -16, -24}) {
        ASSERT_TRUE(playUntil([&] { return timesHeard("lvl1_itemPick_half.mp3") > 0; }));
        EXPECT_EQ(level->ropePosition(), place);
        // The sound marks a freed brain; forgetting it makes the next round wait for a new one.
        forgetSounds();
    }
    ASSERT_TRUE(playUntil([&] { return level->isDecided(); }));
    EXPECT_NEAR(clock(), 15.4, 0.25);
    ASSERT_TRUE(waitUntil([&] { return isWon(); }, 1.25));
    EXPECT_LT(look::first<MonsterMouth>(level)->position().y, 0);
    EXPECT_EQ(timesHeard("Common-SFX-clap.wav"), 1);
}

TEST_F(Level68Test, OneTapEndsTheMonstersLeadAndTheHerosMeltsWithoutTaps)
{
    enter();
    driver.wait(14);
    EXPECT_LT(force(), 20);
    tap({600, 400});
    driver.wait(0.3);
    EXPECT_NEAR(force(), 35, 2);

    ASSERT_TRUE(playUntil([&] { return force() > 75; }));
    letGo();
    driver.wait(1);
    EXPECT_LE(force(), 55);
}

TEST_F(Level68Test, AShieldTakenDuringTheFallStillSavesOnce)
{
    enter();
    awaitFall();
    driver.wait(0.5);
    take(BoosterShield);
    take(BoosterRocket);
    take(BoosterSlowMo);
    // Six are three of each: neither the rocket nor slow motion can be spent during a fall.
    EXPECT_EQ(stock(BoosterRocket) + stock(BoosterSlowMo), 6);
    ASSERT_TRUE(waitUntil([&] { return !level->isLossOpen(); }));
    EXPECT_FALSE(isOn(BoosterShield));
    expectRescue();
    EXPECT_TRUE(playToLose());
}

TEST_F(Level68Test, APotionFromTheCardSavesTheFirstFallAlsoIfItRunsOutMeanwhile)
{
    enter(BoosterPotion);
    level->options.potionSeconds = 6;
    awaitFall();
    driver.wait(1.1);
    EXPECT_TRUE(isOn(BoosterPotion));
    ASSERT_TRUE(waitUntil([&] { return !level->isLossOpen(); }));
    // Gone by the end of the fall, though it was still on at 1.1 s; the rescue must come all the
    // same.
    EXPECT_FALSE(isOn(BoosterPotion));
    expectRescue();
}

TEST_F(Level68Test, TheContestGoesOnAfterARespawnHoweverMuchHelpThereWas)
{
    enter();
    for (const GVBoosterType booster : {BoosterRocket, BoosterHint, BoosterRocket, BoosterHint})
        take(booster);
    ASSERT_TRUE(playToLose());
    take(BoosterRespawn);
    expectRescue();
    EXPECT_TRUE(playToWin());
}

TEST_F(Level68Test, ARocketPullsHalfWayToTheWin)
{
    enter(BoosterRocket);
    EXPECT_FALSE(handShows());
    ASSERT_TRUE(waitUntil([&] { return !isOn(BoosterRocket); }));
    EXPECT_NEAR(clock(), 5.7, 0.15);
    EXPECT_EQ(level->ropePosition(), -14);
    take(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !isOn(BoosterRocket); }));
    // Each rocket halves what is left to -28: from 0 to -14, and from -14 to -21.
    EXPECT_EQ(level->ropePosition(), -21);
}

TEST_F(Level68Test, SlowMotionSlowsOnlyTheMonsters)
{
    enter();
    driver.wait(7);
    take(BoosterSlowMo);
    driver.wait(0.4);
    const int before = level->ropePosition();
    driver.wait(4.5);
    EXPECT_EQ(level->ropePosition() - before, 5);

    ASSERT_TRUE(playUntil([&] { return force() > 75; }));
    take(BoosterShield);
    take(BoosterSlowMo);
    const int later = level->ropePosition();
    playFor(2);
    // The heroes still gain 5 places in 2 s, while the slowed monsters needed 4.5 s for as many.
    EXPECT_EQ(level->ropePosition() - later, -5);
}

TEST_F(Level68Test, TheHandTapsAtTheStartAndForAHintUntilTheNextTap)
{
    enter();
    EXPECT_TRUE(handShows());
    driver.wait(1.6);
    EXPECT_FALSE(handShows());
    take(BoosterHint);
    // This tap comes right after the hint and must not take the hand away; a later one does.
    tap({600, 400});
    driver.wait(3);
    EXPECT_TRUE(handShows()) << "who pulls has had no time to look";
    tap({600, 400});
    EXPECT_FALSE(handShows());
    EXPECT_FALSE(isOn(BoosterHint));
}

TEST_F(Level68Test, ARestartEndsTheFall)
{
    enter();
    awaitFall();
    driver.wait(0.3);
    restart();
    for (int step = 0; step < 120; ++step) {
        driver.steps(1);
        // Looked at after each step, so that a remnant of the old fall shows even if it moves him
        // only briefly.
        ASSERT_LT(level->hero->position().distance(moxHome), 14);
    }
    EXPECT_GT(look::first<VenusMonster>(level)->position().y, -80);
    EXPECT_FALSE(level->isDecided());
}

}
