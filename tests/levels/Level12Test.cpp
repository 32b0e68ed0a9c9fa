/*
 * Checks the bird's walk by tilt, the ground it may walk on, its falls and rescues, the rocket's
 * flights, the pink pad, the pay and the guides. The fixture enters the level with a level phone,
 * so tilts given later are measured against zero until something makes the level take a new
 * neutral tilt. Expected distances come from points per step, and falls are followed by watching
 * the level's open loss come and go.
 */
#include "levels/Level12/Level12.h"
#include "tests/levels/LevelFixture.h"

namespace {

/// The baby bird at its start, with the phone's neutral tilt taken.
class Level12Test : public LevelTest<Level12> {
protected:
    static constexpr Vec2 start{133.4f, 562.5f};
    // About 17.6 points a step for a tilt of 1, so 0.2 gives 3.5.
    static constexpr float pointsPerG = 1334 * 3.75f / 284;

    Level12Test()
    {
        enter();
        driver.steps(2);
    }

    Vec2 bird() const { return level->babyBird->position(); }

    /// Points a step.
    Vec2 paceAt(Vec2 tilt)
    {
        // Two steps let the new tilt take effect before the single step that is measured.
        driver.tilt(tilt);
        driver.steps(2);
        const Vec2 before = bird();
        driver.steps(1);
        return bird() - before;
    }

    /// Until it is back, or lost; the phone stays tilted.
    void fallWith(Vec2 tilt)
    {
        driver.tilt(tilt);
        ASSERT_TRUE(waitUntil([&] { return level->isLossOpen(); }));
        ASSERT_TRUE(waitUntil([&] { return !level->isLossOpen(); }, 1.1));
    }
};

TEST_F(Level12Test, ItWalksByTheTiltFromTheNeutralOneAndHalfAsFastInSlowMotion)
{
    EXPECT_NEAR(paceAt({0.2f, 0}).x, 0.2 * pointsPerG, 0.01);
    pause();
    // The phone turns during the pause, so this tilt is the neutral one after it. Then 0.6 is only
    // 0.2 beyond it, and slow motion halves that to 0.1.
    driver.tilt({0.4f, -0.6f});
    resume();
    EXPECT_EQ(paceAt({0.4f, -0.6f}), Vec2{});
    level->addBoosterToLevel(BoosterSlowMo);
    EXPECT_NEAR(paceAt({0.6f, -0.6f}).x, 0.1 * pointsPerG, 0.01);
}

TEST_F(Level12Test, TheLeftEdgeStopsItAndTheBorderLetsItOnlySlide)
{
    driver.tilt({-2, 0});
    driver.wait(0.2);
    EXPECT_LT(bird().distance(start), 0.01) << "even when its first step is refused";

    // Level again before the bird is moved, or the strong tilt to the left would act at the new
    // place too.
    driver.tilt({});
    driver.steps(2);
    level->babyBird->setPosition(180, 335);     // at the tip of the dead end
    level->babyBird->stopActions();
    level->babyBird->setRotation(0);
    // The tilt is diagonal, but only its sideways part may get through here.
    const Vec2 pace = paceAt({0.05f, 0.05f});
    EXPECT_GT(pace.x, 0);
    EXPECT_EQ(pace.y, 0);
}

TEST_F(Level12Test, TheGroundIsABandWhoseStretchesDoNotMerge)
{
    EXPECT_TRUE(level->isOnBridge(start + Vec2{0, 34})) << "one foot is enough";
    EXPECT_FALSE(level->isOnBridge(start + Vec2{0, 40}));
    for (const Vec2 water : {Vec2{700, 325}, {850, 330}, {780, 190}, {1200, 400}, {160, 430}})
        EXPECT_FALSE(level->isOnBridge(water)) << water.x << ' ' << water.y;
}

TEST_F(Level12Test, AShieldPutsItBackOnceAsFarAsItsLastStepsReach)
{
    level->addBoosterToLevel(BoosterShield);
    fallWith({0, 0.1f});
    const float step = 0.1f * pointsPerG;
    // The edge is about 37 points above the start, and the bird is set back by 23 steps of 1.76
    // points: 562.5 + 37 - 40.5 = 559, give or take one step.
    EXPECT_NEAR(bird().y, start.y + 37 - 23 * step, step);
    EXPECT_FALSE(level->isShieldActive);
    driver.steps(3);                            // he still leans
    // Level must still mean zero: had the rescue taken the held 0.1 as neutral, the bird would now
    // walk the other way.
    EXPECT_EQ(paceAt({}), Vec2{}) << "the neutral tilt is still the same";

    // The shield is spent, so the second fall loses.
    fallWith({0, 0.4f});
    EXPECT_TRUE(isLost());
    take(BoosterRespawn);
    driver.wait(0.5);
    EXPECT_TRUE(level->isOnBridge(bird()));
    // A bird left shrunken by its fall would fail here.
    EXPECT_GT(level->babyBird->boundingBox().width, 80);
}

TEST_F(Level12Test, APotionPutsItBackForItsWholeTimeAndAtTheStartIfNoPathIsNear)
{
    level->addBoosterToLevel(BoosterPotion);
    // One of the water points from the test of the ground. It falls there without any tilt, and no
    // ground is close enough to return to.
    level->babyBird->setPosition(1200, 400);
    fallWith({});
    EXPECT_LT(bird().distance(start), 0.01);
    driver.steps(2);
    fallWith({0, 0.2f});
    ASSERT_TRUE(waitUntil([&] { return !level->isPotionActive; }));
    EXPECT_NEAR(clock(), 12.38, 0.05);
    EXPECT_EQ(level->babyBird->opacity(), 255);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level12Test, TheRocketFliesItsZonesWaypointsOverWaterToo)
{
    const struct { Vec2 from, to; double seconds; } cases[] = {
        {{1200, 400}, level->waypoint(9), 1},   // outside all zones
        {start, level->waypoint(6), 6},
        {{800, 378}, level->waypoint(7), 4},    // its first leg cuts a corner
        {level->waypoint(10), {940.5f, 181.4f}, 1},
    };
    for (const auto& [from, to, seconds] : cases) {
        level->babyBird->setPosition(from);
        level->addBoosterToLevel(BoosterRocket);
        driver.tilt({0, 0.1f});
        // The flight must still run 0.1 s before its expected end and be over at most 0.4 s after
        // it.
        driver.wait(seconds - 0.1);
        EXPECT_TRUE(level->isRocketActive);
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 0.5));
        driver.wait(0.4);                       // he still leans
        // The lean of 0.1 is held all through the flight, yet for 0.4 s after landing it may not
        // move the bird.
        EXPECT_LT(bird().distance(to), 0.2) << seconds;
        driver.wait(0.15);
        EXPECT_EQ(paceAt({}), Vec2{}) << "the neutral tilt is still the same";
    }

    level->babyBird->setPosition(1150, 190);
    level->addBoosterToLevel(BoosterRocket);
    EXPECT_TRUE(waitUntil([&] { return isWon(); }, 2.5)) << "the mother counts in flight";
}

TEST_F(Level12Test, ThePinkPadsBrainTakesTwoTapsAndHidesAgainAtARestart)
{
    for (int run = 0; run < 2; ++run, level->levelRestart()) {
        // A tap beside the pad must not count as the first of the two.
        tap(start);
        tap(level->pinkPad);
        driver.wait(1.2);
        EXPECT_TRUE(look::isShown(level->pinkPad->child(Level12::padBrainTag)));
        EXPECT_EQ(brainsFound(), 0);
        tap(level->pinkPad);
        // Two quick taps on the uncovered brain must still collect it only once.
        tap(level->pinkPad);
        driver.wait(1.2);
        EXPECT_EQ(brainsFound(), 1);
    }
}

TEST_F(Level12Test, TheMotherPaysByTheClockAndTheJingleSoundsOnce)
{
    // The times lie on both sides of the limits: at 30.9 s it still pays 40, at 31 s 35, at 65.9 s
    // the last 5.
    const struct { float seconds; int coins; } cases[] = {{30.9f, 40}, {31, 35}, {50, 20}, {65.9f, 5}, {66, 0}};
    for (const auto& [seconds, coins] : cases) {
        level->inGameTopBar->currentTime = seconds;
        EXPECT_EQ(level->calculateCoins(), coins) << seconds;
    }

    // Well inside the span that pays 35, so the second or so until the win can't change the pay.
    level->inGameTopBar->currentTime = 32;
    forgetSounds();
    level->babyBird->setPosition(level->waypoint(11));
    driver.steps(1);
    EXPECT_EQ(timesHeard("Common-SFX-music_win.wav"), 1);
    ASSERT_TRUE(waitUntil([&] { return isWon(); }, 1.5));
    EXPECT_EQ(timesHeard("Common-SFX-music_win.wav"), 1);
    EXPECT_EQ(GVStorage::getNumCoinsForLevel(18), 35);
}

TEST_F(Level12Test, ItsGuidesHoldTheirWorldAndLetItGo)
{
    level->enableHint();
    EXPECT_EQ(paceAt({0.2f, 0}), Vec2{});
    ASSERT_TRUE(waitUntil([&] { return !level->isHintActive; }, 2));
    // The phone was held at 0.2 while the hint ran, so that tilt must not move the bird
    // afterwards.
    EXPECT_EQ(paceAt({0.2f, 0}), Vec2{});

    level->showHint();
    const float time = clock();
    const Vec2 pad = level->pinkPad->position();
    driver.wait(0.5);
    EXPECT_TRUE(clock() == time && level->pinkPad->position() == pad);
    // Taking a booster ends the guide: the clock and the pad, both still until now, must move
    // again.
    level->addBoosterToLevel(BoosterShield);
    driver.wait(0.5);
    EXPECT_TRUE(clock() > time && level->pinkPad->position() != pad);
}

}
