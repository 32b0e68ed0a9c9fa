/*
 * Checks the rain of bees: when it starts and ends, how Mox follows the finger, and what stings
 * and boosters do. Time is measured in drops, which dropsIn() counts while it lets the game run.
 * Tests about steering drag the finger themselves, while those that need a long run or a sting
 * hand over to the level's player, with the aim to win or to lose.
 */
#include "levels/Level71/Level71.h"
#include "tests/levels/LevelFixture.h"

namespace {

constexpr Vec2 start{667, 150};

class Level71Test : public LevelTest<Level71> {
protected:
    Vec2 mox() const { return level->hero->position(); }
    bool handShows() const { return look::isShown(look::showing(level, "hand.png")); }
    // Lets the player seek a bee, so it takes game time and leaves the level decided.
    bool isStung() { return playUntil([this] { return level->isDecided(); }, Player::Aim::lose); }

    int dropsIn(double seconds)
    {
        const int before = level->dropsLeft();
        driver.wait(seconds);
        return before - level->dropsLeft();
    }

    void dragTo(Vec2 place, int steps)
    {
        driver.drag(place);
        driver.steps(steps);
    }
};

TEST_F(Level71Test, TheRainWaitsForTheWalkWhichOnlyALaterTouchCutsShort)
{
    enter();
    tap({900, 600});
    // This tap comes right after the start and must not cut the walk short: he is still some 100
    // to the left, and no drop falls.
    EXPECT_EQ(dropsIn(0.6), 0);
    EXPECT_NEAR(mox().x, start.x - 100, 8);
    EXPECT_EQ(dropsIn(2), 0);
    EXPECT_TRUE(handShows());
    EXPECT_EQ(dropsIn(1.5), 2);
    EXPECT_FALSE(handShows());
    EXPECT_NEAR(mox().x, start.x, 0.1);

    restart();
    EXPECT_EQ(timesHeard("Common-SFX-LevelLose.mp3"), 1);
    EXPECT_TRUE(shows("Bees Left: 120") && level->fallingBees().empty() && handShows());
    driver.wait(0.2);
    // Now a restart has gone before and the walk is 0.2 seconds old, so the same tap does end it,
    // and the first drop comes within 0.8 seconds.
    tap({900, 600});
    EXPECT_FALSE(handShows());
    EXPECT_EQ(dropsIn(0.8), 1);
}

TEST_F(Level71Test, MoxFollowsTheFingerOnlyInsideTheBandAndTurns)
{
    enter(BoosterPotion);
    driver.steps(1);
    driver.press({900, 600});
    driver.wait(0.3);
    EXPECT_EQ(mox(), start);

    dragTo({400, 150}, 1);
    // Of the 267 to go, one step covers 568 / 1334, which is about 114.
    EXPECT_NEAR(mox().x, start.x - 267 * 568 / 1334.0, 0.1) << "a share of the way in each step";
    EXPECT_LT(level->hero->scaleX(), 0);
    dragTo({800, 300}, 20);
    EXPECT_LT(mox().distance({800, 300}), 4);
    EXPECT_GT(level->hero->scaleX(), 0);
    // One point past each side of the band: left, right, below and above. He must stay where the
    // last drag inside it left him.
    for (const Vec2 outside : {Vec2{180, 100}, Vec2{1070, 100}, Vec2{600, 36}, Vec2{600, 345}}) {
        dragTo(outside, 5);
        EXPECT_LT(mox().distance({800, 300}), 4) << outside.x << ", " << outside.y;
    }
}

TEST_F(Level71Test, MoxWalksOnAfterATapButNotAfterAPause)
{
    enter(BoosterPotion);
    driver.wait(0.2);
    tap({300, 100});
    driver.wait(0.5);
    EXPECT_LT(mox().distance({300, 100}), 4);

    driver.press({1000, 100});
    pause();
    const Vec2 paused = mox();
    resume();
    driver.wait(0.5);
    EXPECT_EQ(mox(), paused);
}

TEST_F(Level71Test, TheFlowerGivesOneBrainInEachRun)
{
    enter();
    // The restart stands in the loop's head, so the second run shows that the flower has its brain
    // again.
    for (int run = 0; run < 2; ++run, restart()) {
        driver.wait(0.2);
        tap({60, 190});
        tap({60, 190});
        driver.wait(1.5);
        EXPECT_EQ(brainsFound(), 1);
    }
}

TEST_F(Level71Test, TheLastDropWinsFortyCoinsAndFallenOnesAreForgotten)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->dropsLeft() == 1; }));
    EXPECT_LE(level->fallingBees().size(), 5u);
    ASSERT_TRUE(playToWin());
    // Drops come 0.8 seconds apart: the first after 0.8, the other 119 after 95.2 more.
    EXPECT_NEAR(clock(), 0.8 + 95.2, 0.1);
    EXPECT_EQ(level->counterBox()->child<Label>(GVLevel::counterTag)->text(), "Bees Left: 0");
    EXPECT_EQ(GVStorage::getNumCoinsForLevel(32), 40 + 3 * 20) << "with the brains";
    EXPECT_TRUE(look::all<Level71Bee>(level).empty());
}

TEST_F(Level71Test, AStingLosesAndARespawnClearsTheSkyButKeepsTheCount)
{
    enter();
    ASSERT_TRUE(isStung());
    // The blast shows first; the loss follows between 0.15 and 0.25 seconds after the sting.
    driver.wait(0.15);
    EXPECT_FALSE(isLost());
    EXPECT_TRUE(look::showing(level, "Common-BlastEffect.png"));
    driver.wait(0.1);
    ASSERT_TRUE(isLost());

    const int left = level->dropsLeft();
    take(BoosterRespawn);
    EXPECT_TRUE(look::all<Level71Bee>(level).empty());
    EXPECT_FALSE(look::showing(level, "Common-BlastEffect.png"));
    driver.wait(0.8);
    EXPECT_EQ(level->dropsLeft(), left - 1);
}

TEST_F(Level71Test, AShieldTakesOneBeeAndAPotionAllForTenSeconds)
{
    enter(BoosterShield);
    EXPECT_FALSE(handShows());
    ASSERT_TRUE(playUntil([&] { return !level->isShieldActive; }, Player::Aim::lose));
    EXPECT_FALSE(level->isDecided());

    take(BoosterPotion);
    const float taken = clock();
    ASSERT_TRUE(isStung());
    // Ten seconds of potion, then up to two more until a bee reaches him.
    EXPECT_NEAR(clock() - taken, 11, 1);
}

TEST_F(Level71Test, SlowMotionThinsTheRainAndPutsFallingDropsBack)
{
    enter(BoosterPotion);
    driver.wait(0.8 + 1);
    const Kept<Level71Bee> bee = level->fallingBees().front();
    level->addBoosterToLevel(BoosterSlowMo);
    // Has to outlast the five rounds of 9.6 seconds below, in which he stands in the rain without
    // steering.
    level->protect(100);
    driver.steps(1);
    EXPECT_NEAR(bee->position().y, 800 - 900 / 5, 10);

    int drops = 0;
    for (int i = 0; i < 5; ++i) {
        drops += dropsIn(9.6);
        level->enableSloMo();
    }
    // At the usual 0.8 seconds a drop, 48 seconds would bring 60; slow motion leaves 0.4 of them,
    // about 24, with wide room for chance.
    EXPECT_NEAR(drops, 0.4 * 60, 12);
}

TEST_F(Level71Test, ABeeThatSlowMotionPutsOntoHimDoesNotSting)
{
    enter();
    playFor(5);
    const auto meetBee = [&] {
        // Puts the bee right onto him, so a single step is enough to tell whether it stings.
        level->fallingBees().front()->setPosition(level->hitRect().center());
        driver.steps(1);
        return level->isDecided();
    };
    take(BoosterSlowMo);
    EXPECT_FALSE(meetBee());
    playFor(1);
    EXPECT_TRUE(meetBee());
}

TEST_F(Level71Test, TheRocketFliesThroughHalfTheDropsAndFetchesTheBrain)
{
    setWindow({2400, 1080});                    // where least of him reaches a brain from below
    enter();
    driver.wait(0.2);
    take(BoosterRocket);
    EXPECT_FALSE(handShows());
    tap({60, 190});
    // He looks to the left only once he has reached the right end of his flight, at 0.8 of the
    // width.
    ASSERT_TRUE(waitUntil([&] { return level->hero->scaleX() < 0; }, 1.1));
    EXPECT_LT(mox().distance({0.8f * 2400, 0.25f * 1080}), 30);
    // Ten drops in four seconds are one every 0.4, twice the usual pace.
    EXPECT_EQ(dropsIn(4), 10);

    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    EXPECT_EQ(level->dropsLeft(), 120 - 61);
    EXPECT_EQ(brainsFound(), 1);
    driver.wait(1.9);
    EXPECT_LT(mox().distance({1200, 135}), 1);
    EXPECT_TRUE(level->isPotionActive);
    driver.wait(0.2);
    // The protection outlives the rocket by about two seconds, time for two more drops at the
    // usual pace: 61 become 63.
    EXPECT_FALSE(level->isPotionActive);
    EXPECT_EQ(level->dropsLeft(), 120 - 63);
}

}
