/*
 * Checks the raft level's steering, its course of sixty rows and its boosters, partly with the
 * scripted player and partly with staged collisions. wayAt() measures steering, runIntoARow()
 * forces a hit without waiting for one, and expectAWayThrough() proves that a careful player can
 * pass every row. Tests change the level's own fields where playing up to a state would take too
 * long. Rows are counted by the course's counter of rows made, not by the rows now on the water.
 */
#include "actors/Cues.h"
#include "levels/Level11/Level11.h"
#include "tests/levels/LevelFixture.h"

#include <set>

namespace {

class Level11Test : public LevelTest<Level11> {
protected:
    float raftY() const { return level->craftBox().midY(); }
    int rowCount() const { return level->course.obstaclesCreated; }

    /// How far the raft goes in ten readings.
    float wayAt(float tilt)
    {
        // The level reads the tilt every second step, hence 20 steps for ten readings.
        const float before = raftY();
        driver.tilt({0, tilt});
        driver.steps(20);
        return raftY() - before;
    }

    /// The newest row, with all its obstacles on the raft's way, in the step in which it has reached the raft.
    void runIntoARow()
    {
        const int count = rowCount();
        waitUntil([&] { return rowCount() > count; });
        Level11Obstacles* row = level->rows().back();
        // Obstacles go to the raft's height and pickups out of its reach, so that the step below
        // brings a hit and nothing else.
        for (Node* piece : row->children())
            piece->setPosition(0, Level11Obstacles::isPickup(piece) ? -100 : raftY());
        row->setX(level->craftBox().midX());
        driver.steps(1);
    }

    /// Follows, through a whole run, every height that a raft can be at unharmed when it is tilted by at most so much.
    void expectAWayThrough(Size window, float tilt)
    {
        setWindow(window);
        enter();
        // The real raft stays where it is and would be hit; the protection keeps the run going
        // while the possible heights are tracked apart from it.
        level->protect(1000);
        const Rect raft = level->craftBox();
        const float lowest = 0.75f * raft.height, highest = window.height - lowest;
        std::vector<float> heights{raftY()};
        for (int step = 0; !level->isDecided(); ++step) {
            driver.steps(1);
            // Between readings a raft can't change its height. At a tilt of 0.3, speed 0.9 and
            // height 750 the reach is about 9.4 points, and it grows as the river speeds up.
            if (step % 2 == 0)                  // a reading
                heights = spread(heights, tilt * 0.68f * 30 / level->Level11MoveSpeed * window.height / 540, lowest, highest);
            for (const Level11Obstacles* row : level->rows()) {
                if (row->isFinishLine || !row->boundingBox().intersects(raft))
                    continue;
                for (const Node* piece : row->children()) {
                    const Rect box = row->obstacleBoundingBox(piece);
                    // Tests a raft of full size at each height, and drops those where it would be
                    // hit.
                    if (!Level11Obstacles::isPickup(piece))
                        std::erase_if(heights, [&](float y) { return box.intersects({{raft.x, y - raft.height / 2}, raft.size()}); });
                }
            }
            // An empty set means that no steering within this tilt gets past the row.
            ASSERT_FALSE(heights.empty()) << "with " << rowCount() << " rows made";
        }
        EXPECT_EQ(rowCount(), 60);
    }

    /// The whole points that lie within `reach` of one of these, which ascend.
    static std::vector<float> spread(const std::vector<float>& heights, float reach, float lowest, float highest)
    {
        std::vector<float> reached;
        // Carried on from one height to the next, so overlapping ranges give no point twice and
        // the result ascends again. With a reach of 9.4, height 100 gives 91 to 109, and 101 then
        // adds only 110.
        float next = std::ceil(lowest);
        for (const float y : heights)
            for (next = std::max(next, std::ceil(y - reach)); next <= std::min(y + reach, highest); ++next)
                reached.push_back(next);
        return reached;
    }
};

TEST_F(Level11Test, ItSteersFromTheNeutralTiltAndKeepsOffTheBanks)
{
    // The tilt held at the start becomes the neutral one, so -0.5 must not move the raft, nor must
    // -0.43, which is just 0.07 away from it.
    driver.tilt({0, -0.5f});
    openCard();
    driver.tilt({0, -0.5f});
    pressPlay();
    EXPECT_EQ(wayAt(-0.5f), 0);
    EXPECT_EQ(wayAt(-0.43f), 0);
    EXPECT_TRUE(level->shownCue());
    // From -0.5 to -0.2 is a tilt of 0.3, which over ten readings makes 94.4 points.
    EXPECT_NEAR(wayAt(-0.2f), 10 * 30 / 0.9 * 750 / 540 * 0.3 * 0.68, 0.1);
    wayAt(1);
    // The raft's middle stops 0.75 of its height from the bank, at 645.8.
    EXPECT_NEAR(raftY(), 750 - 0.75 * 138.9, 0.1);
    EXPECT_FALSE(level->shownCue());

    pause();
    // Tilted anew during the pause: resuming must take -0.9 as neutral.
    driver.tilt({0, -0.9f});
    resume();
    EXPECT_EQ(wayAt(-0.9f), 0);
    restart();
    EXPECT_FALSE(level->shownCue()) << "the lesson is given once";
}

TEST_F(Level11Test, SixtyRowsComeAtOnePaceWhileTheRiverSpeedsUpFourTimes)
{
    enter();
    std::set<int> layouts;
    std::map<int, int> rowBySpeed;
    int row = 0, lastLayout = -1;
    // The condition is also the observer: it runs again and again during play and notes each new
    // row and speed.
    ASSERT_TRUE(playUntil([&] {
        // Keeps the first row seen at each speed, since try_emplace leaves an existing entry
        // alone.
        rowBySpeed.try_emplace(std::lround(100 * level->Level11MoveSpeed), rowCount());
        if (std::exchange(row, rowCount()) != rowCount() && row < 60) {
            // A layout may not follow itself, except for number 7.
            EXPECT_TRUE(level->course.lastObstacle != lastLayout || lastLayout == 7);
            layouts.insert(lastLayout = level->course.lastObstacle);
        }
        return row == 60;
    }));
    EXPECT_NEAR(clock(), 169.9, 0.1);
    EXPECT_EQ(layouts.size(), 8u);
    // The speed steps come 13 rows apart: at 13, 26, 39 and 52.
    EXPECT_EQ(rowBySpeed, (std::map<int, int>{{90, 1}, {75, 13}, {60, 26}, {45, 39}, {30, 52}}));
    // Rows that have gone by must be removed and not pile up.
    EXPECT_LE(level->rows().size(), 3u);
    ASSERT_TRUE(playToWin());
    EXPECT_EQ(level->coinsCollected, 56) << "one in each row but those of the brains";
    EXPECT_TRUE(shows("Coins Gained: 56"));
}

TEST_F(Level11Test, AGentleTiltPassesEveryRowOnAPhone) { expectAWayThrough({1334, 750}, 0.3f); }
TEST_F(Level11Test, AGentleTiltPassesEveryRowOnATablet) { expectAWayThrough({1024, 768}, 0.3f); }

TEST_F(Level11Test, ARowHitsOnceAndThatCostsTheShieldOrTheRun)
{
    enter(BoosterShield);
    // Without the level's own first row, the staged one is the only one that can hit.
    level->rows().front()->removeFromParent();
    forgetSounds();
    runIntoARow();
    // Long enough for a row that hit again on each step to be heard more than once.
    driver.wait(1);
    EXPECT_EQ(timesHeard("Common-SFX-hitobstacle.wav"), 1);
    EXPECT_FALSE(level->isShieldActive || level->isDecided());

    level->addBoosterToLevel(BoosterPotion);
    for (int i = 0; i < 3; ++i)
        runIntoARow();
    EXPECT_FALSE(level->isDecided());
    runIntoARow();                              // after 11.5 s
    EXPECT_TRUE(isLost());
}

TEST_F(Level11Test, ARescueKeepsTheSpeedAndSlowMotionWhereOtherBoostersResetThem)
{
    enter();
    level->rows().front()->removeFromParent();
    // Makes the next row the 13th, the one at which the speed goes from 0.9 to 0.75.
    level->course.obstaclesCreated = 12;
    runIntoARow();
    take(BoosterRespawn);
    driver.wait(0.5);
    EXPECT_FLOAT_EQ(level->Level11MoveSpeed, 0.75f);
    EXPECT_FALSE(level->isDecided());

    level->addBoosterToLevel(BoosterSlowMo);
    runIntoARow();
    take(BoosterRespawn);
    EXPECT_TRUE(level->isSlowMotionActive);
    EXPECT_FLOAT_EQ(level->Level11MoveSpeed, 1.4f);
    ASSERT_TRUE(playUntil([&] { return !level->isSlowMotionActive; }));
    // The end of slow motion goes back to the opening 0.9, not to the 0.75 reached before it.
    EXPECT_FLOAT_EQ(level->Level11MoveSpeed, 0.9f);
}

TEST_F(Level11Test, TheRocketSweepsHalfOfTheRowsLeftAndCollectsWhatTheyCarry)
{
    // Taken at row 10, the rocket leaves 50 rows and sweeps 25 of them, so it ends at row 35.
    const struct { bool isFromTheCard; int endRow; float speed; } cases[] = {{true, 31, 1.9f}, {false, 35, 0.9f}};
    for (const auto& [isFromTheCard, endRow, speed] : cases) {
        enter(isFromTheCard ? BoosterRocket : BoosterNone);
        if (!isFromTheCard) {
            playUntil([&] { return rowCount() == 10; });
            take(BoosterRocket);
        }
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
        EXPECT_EQ(rowCount(), endRow);
        EXPECT_FLOAT_EQ(level->Level11MoveSpeed, speed);
        for (const Level11Obstacles* row : level->rows())
            EXPECT_EQ(row->canCollide, row->position().x >= 667);
        driver.wait(1.1);
        EXPECT_GE(brainsFound(), 2);
        // Nearly every swept row must have yielded its coin or brain; two may be missing.
        EXPECT_GE(level->coinsCollected + brainsFound(), endRow - 2);
        EXPECT_FALSE(level->isDecided());
    }
}

TEST_F(Level11Test, TheHintPointsToTheOpenWaterAndNoRowComesUntilTheTilt)
{
    // For most lanes the empty lane alone decides the picture; in the combo lane the sign of
    // comboPlace does.
    const struct { int lane, comboPlace; const char* picture; } cases[] = {
        {POSITION_TOP, 0, cue::phone::up},
        {POSITION_BOTTOM, 0, cue::phone::down},
        {Level11Obstacles::comboLane, 1, cue::phone::up},
        {Level11Obstacles::comboLane, -1, cue::phone::down},
        {POSITION_MIDDLE, 0, cue::phone::normal},
    };
    enter();
    for (const auto& [lane, comboPlace, picture] : cases) {
        driver.tilt({});
        level->levelRestart();
        driver.wait(1);
        Level11Obstacles* row = level->rows().front();
        // Set before the hint is taken, which chooses its picture from them.
        row->emptyLane = lane;
        row->comboPlace = comboPlace;
        level->addBoosterToLevel(BoosterHint);
        EXPECT_EQ(look::pictureOf(level->shownCue()), picture);

        const float x = row->position().x;
        pause();
        resume();
        // Without a tilt the row has to stay put, even after a pause and however long the player
        // reads.
        driver.wait(5.5);
        EXPECT_EQ(row->position().x, x);
        driver.tilt({0, 0.1f});
        driver.wait(0.6);
        EXPECT_LT(row->position().x, x - 200);
        EXPECT_EQ(rowCount(), 1);
        EXPECT_FALSE(level->isHintActive || level->shownCue());
    }
}

TEST_F(Level11Test, WhoLeansAsHeTakesTheHintHasASecondToReadIt)
{
    enter();
    // The tilt is already there when the hint comes, so it must not dismiss it at once: the cue
    // still stands after 0.9 seconds and is gone after 1.1.
    driver.wait(1);
    driver.tilt({0, 0.3f});
    driver.wait(0.1);
    level->addBoosterToLevel(BoosterHint);
    const float y = raftY();
    driver.wait(0.9);
    EXPECT_TRUE(level->isHintActive);
    EXPECT_EQ(raftY(), y);
    driver.wait(0.2);
    EXPECT_FALSE(level->isHintActive || level->shownCue());
}

TEST_F(Level11Test, RowsKeepTheirDistanceAsSlowMotionComesAndGoes)
{
    enter();
    playUntil([&] { return rowCount() == 3; });
    level->addBoosterToLevel(BoosterSlowMo);
    while (rowCount() < 8) {
        const int count = rowCount();
        ASSERT_TRUE(playUntil([&] { return rowCount() > count; }));
        const auto rows = level->rows();
        // 0.79 * 1334 is about 1054 points between the two newest rows, whichever speed each was
        // made at.
        EXPECT_GE(rows.back()->position().x - rows[rows.size() - 2]->position().x, 0.79f * 1334) << count;
    }
}

TEST_F(Level11Test, ACoinInFlightAtARestartIsNotCounted)
{
    enter();
    const int coins = GVStorage::getTotalCoinCount();
    // Stops while a coin is on its way to the counter, collected but not yet added.
    ASSERT_TRUE(playUntil([&] { return level->child(GVLevel::passingName); }));
    letGo();
    level->levelRestart();
    // Gives the coin time to land, had the restart not removed it.
    driver.wait(1);
    EXPECT_EQ(GVStorage::getTotalCoinCount(), coins);
    EXPECT_TRUE(shows("Coins Gained: 0"));
}

}
