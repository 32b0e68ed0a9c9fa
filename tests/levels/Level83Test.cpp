/*
 * Moves the shaft past him by time or by hand, and checks what starts, slows, hurts or protects
 * him. riseIn() measures the descent by how far the shaft rises under a given tilt, and sinkTo()
 * sets the depth directly, so that a test can begin anywhere. At 60 steps a second the usual fall
 * is 360 points, which the expected distances are built on.
 */
#include "levels/Level83/Level83.h"
#include "tests/levels/LevelFixture.h"

namespace {

/// The parachute. In the usual window a tile is 2100 high, and the shaft rises 6 points a step.
class Level83Test : public LevelTest<Level83> {
protected:
    Level83BG& shaft() const { return *level->shaftWorld; }
    // Puts him so many tiles above the shaft's origin; smaller numbers are farther down.
    void sinkTo(float tiles) { shaft().setY(level->moxRig->position().y - tiles * 2100); }

    float riseIn(double seconds, float tilt = 0)
    {
        const float before = shaft().position().y;
        driver.tilt({tilt, 0});
        driver.wait(seconds);
        // The tilt is taken back, so it doesn't go on working in what the test does next.
        driver.tilt({});
        return shaft().position().y - before;
    }
};

TEST_F(Level83Test, TheFirstRealTiltStartsTheDescentAlsoAfterAPause)
{
    enter();
    pause();
    resume();
    // A tilt of 0.05 is still taken for an unsteady hand, while 0.06 starts the descent.
    EXPECT_EQ(riseIn(1, 0.05f), 0);
    EXPECT_GT(riseIn(0.1, 0.06f), 0);
    EXPECT_TRUE(level->shownCue());
    // 1.05 seconds are 63 steps of 6 points. Slow motion further down makes it 3 points a step.
    EXPECT_NEAR(riseIn(1.05), 63 * 6, 1);
    EXPECT_FALSE(level->shownCue());
    take(BoosterSlowMo);
    EXPECT_NEAR(riseIn(1), 60 * 3, 1);
}

TEST_F(Level83Test, AWayThroughPassesAllThreeBrains)
{
    enter();
    ASSERT_TRUE(playToWin());
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level83Test, TheHintAcceptsItsSideAndEitherWhereNoSpikeIsNext)
{
    enter(BoosterPotion);
    // Side 1 or -1 is the one tilt that the hint accepts at this depth, and 0 stands for either.
    const struct { float tiles; int side; } cases[] = {{7.5f, 0}, {6.9f, 1}, {5.9f, -1}, {1, 0}, {0.6f, 0}};
    for (const auto& [tiles, side] : cases) {
        SCOPED_TRACE(tiles);
        sinkTo(tiles);
        level->addBoosterToLevel(BoosterHint);
        const float bird = shaft().birds.front().node->position().x;
        // Even the right tilt must do nothing during the first 0.9 seconds. After that the wrong
        // side is tried, and only then the right one.
        EXPECT_EQ(riseIn(0.9, side == 0 ? 0.1f : 0.1f * side), 0) << "he still reads it";
        EXPECT_EQ(riseIn(0.2, -0.1f * side), 0);
        EXPECT_GT(riseIn(0.1, side == 0 ? -0.1f : 0.1f * side), 0);
        EXPECT_FALSE(level->isHintActive);
        // The birds have stood still since the hint came, and must not move on at once when it
        // ends.
        EXPECT_EQ(shaft().birds.front().node->position().x, bird);
        driver.wait(0.7);
        EXPECT_FALSE(level->shownCue());
    }
}

TEST_F(Level83Test, ForASecondAfterAHintNoSpikeHurtsHim)
{
    enter();
    riseIn(0.1, 0.1f);
    take(BoosterHint);
    driver.wait(1);
    riseIn(0.1, 0.1f);
    // The same spike is put on him twice: harmless right after the hint, deadly 1.6 seconds later.
    // It has to be placed anew, since the shaft has risen in between.
    for (const bool isHurt : {false, true}) {
        shaft().spikes.front()->setPosition(shaft().pointFromWorld(level->moxRig->position()));
        driver.steps(1);
        EXPECT_EQ(level->isDecided(), isHurt);
        driver.wait(1.6);                       // until the birds fly on, and the second
    }
}

TEST_F(Level83Test, AStartRocketPassesElevenRowsAndProtectsALittleLonger)
{
    enter(BoosterRocket);
    // 30 points a step, five times the usual pace.
    EXPECT_NEAR(riseIn(1), 60 * 30, 1);
    // Below 7 means that the fall is back at its usual 6. The protection goes on after that, for
    // between 0.7 and 0.85 seconds.
    ASSERT_TRUE(waitUntil([&] { return level->fallSpeed() < 7; }));
    EXPECT_EQ(shaft().rowsAbove(level->moxRig), 11);
    driver.wait(0.7);
    EXPECT_TRUE(level->isRocketActive);
    driver.wait(0.15);
    EXPECT_FALSE(level->isRocketActive);
}

TEST_F(Level83Test, ARocketWithoutARowToPassIsReturned)
{
    enter(BoosterPotion);
    riseIn(0.1, 0.1f);
    // At 1.2 tiles the rocket still has a row to pass and is used up, 3 to 2. At 1 tile it has
    // none, so the stock stays at 2.
    sinkTo(1.2f);
    take(BoosterRocket);
    EXPECT_TRUE(level->isRocketActive);
    EXPECT_EQ(stock(BoosterRocket), 2);
    level->disableRocket();
    sinkTo(1);
    take(BoosterRocket);
    EXPECT_FALSE(level->isRocketActive);
    EXPECT_EQ(stock(BoosterRocket), 2);
}

TEST_F(Level83Test, PixelsHitAndSoDoesTheBoxAtTheTopButNotAnEmptyCorner)
{
    enter();
    Node* spike = shaft().spikes.front();
    // Shrunk to a tenth, the spike serves as a probe that touches only a small spot.
    spike->setScale(0.1f);
    const Rect box = fullBoundingBox(level->moxRig);
    const auto hitsAt = [&](Vec2 place) {
        spike->setPosition(shaft().pointFromWorld(place));
        return shaft().checkSpikeCollision(level->moxRig);
    };
    EXPECT_TRUE(hitsAt(level->moxRig->position()));
    EXPECT_TRUE(hitsAt({box.x + 0.2f * box.width, box.maxY()}));
    // This place is inside his box, 4 points from its lower right corner, but there is nothing of
    // him there to hit.
    EXPECT_FALSE(hitsAt({box.maxX() - 4, box.y + 4}));
}

TEST_F(Level83Test, ARespawnTakesTheNextHitLikeAShield)
{
    enter();
    ASSERT_TRUE(playToLose());
    take(BoosterRespawn);
    driver.wait(0.7);
    // The spike that he lost to is still where he is, so the respawn's protection is used up
    // without a further move, and ends within 0.9 seconds.
    EXPECT_TRUE(level->isShieldUsed());
    driver.wait(0.2);
    EXPECT_FALSE(level->isShieldActive);
}

}
