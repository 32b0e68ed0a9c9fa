/*
 * Follows the grid level through its phases: the show of the monsters, their hiding, the play and
 * the arrival at the hut. Cells are addressed by grid position and tapped at their centres, and
 * the tests wait for a phase before they act, because taps and boosters work differently in each.
 * Where chance would place the monsters, crowdTheBoard() fills the board, so that the outcome is
 * known.
 */
#include "levels/Level58/Level58.h"
#include "tests/levels/LevelFixture.h"

namespace {

using Phase = Level58Grid::Phase;

class Level58Test : public LevelTest<Level58> {
protected:
    Level58Grid& grid() const { return *level->grid; }
    bool waitFor(Phase phase) { return waitUntil([&] { return grid().phase == phase; }); }
    void tapCell(Vec2 cell) { tap(grid().centerOf(cell)); }
    // Monsters are told from the grid's other children by their z, which gives 4 when divided by
    // 10.
    int monstersOnBoard() const { return std::ranges::count_if(grid().children(), [](Node* node) { return node->z() / 10 == 4; }); }

    /// Mox at (1, 1), the hut at the far corner, and a monster on every cell but those of the corridor.
    void crowdTheBoard()
    {
        // Twenty are more than fit: of the 4 x 4 cells the corridor from (1, 1) to (4, 4) takes 7,
        // which leaves 9. The tests below compare with this number.
        grid().createMonsters(20);
        ASSERT_EQ(monstersOnBoard(), 9);
    }
};

TEST_F(Level58Test, TheSearchHeadsForItsEndAndEndsElsewhereIfItMust)
{
    enter();
    grid().reset();
    grid().setupGrid(6);
    // The way leaves out its start and includes its end, and among equally short ones it goes
    // along x first.
    EXPECT_EQ(grid().findPath({0, 0}, {2, 2}), (std::deque<Vec2>{{1, 0}, {2, 0}, {2, 1}, {2, 2}}));
    EXPECT_TRUE(grid().findPath({3, 3}, {3, 3}).empty());

    grid().reset();
    grid().setupGrid(4);
    // With a size of 4 the cell (5, 5) lies in the dark ring, so the search has to end in another
    // cell, without stepping on a dark one.
    const std::deque<Vec2> path = grid().findPath({1, 1}, {5, 5});
    ASSERT_FALSE(path.empty());
    EXPECT_TRUE(std::ranges::all_of(path, [&](Vec2 cell) { return grid().isActive(cell); })) << "the outer ring is dark again";
}

TEST_F(Level58Test, TheClockAndTheFreeHintWaitForTheShowsEnd)
{
    enter();
    driver.wait(3);
    // Three seconds in, the show is still running, so neither the tap nor the hint may do
    // anything; the clock starts between 7 and 8 seconds.
    tapCell({2, 1});
    take(BoosterHint);                          // and goes back
    driver.wait(4);
    EXPECT_EQ(clock(), 0);
    EXPECT_FALSE(grid().hand->isVisible());
    driver.wait(1);
    EXPECT_GT(clock(), 0);
    EXPECT_TRUE(grid().hand->isVisible());
    EXPECT_EQ(grid().getGridPos(grid().hand->position()), grid().findPath({1, 1}, {4, 4}).front());

    // None of these is a move: a diagonal cell, one in the dark ring, and his own. He stays, yet
    // the tap takes the hand away, and the free hint has cost nothing from the stock.
    for (const Vec2 cell : {Vec2{2, 2}, Vec2{0, 1}, Vec2{1, 1}})
        tapCell(cell);
    driver.wait(1);
    EXPECT_EQ(grid().mox->position(), grid().centerOf({1, 1}));
    EXPECT_FALSE(grid().hand->isVisible());
    EXPECT_EQ(stock(BoosterHint), 3);
}

TEST_F(Level58Test, AHintTakenOnTheWalkShowsTheWayFromItsEnd)
{
    enter();
    ASSERT_TRUE(waitFor(Phase::playing));
    tapCell(grid().findPath({1, 1}, {4, 4}).front());
    take(BoosterHint);
    EXPECT_FALSE(grid().hand->isVisible());
    ASSERT_TRUE(waitUntil([&] { return grid().hand->isVisible(); }, 2));
    // The way is searched anew from where he has arrived, not from (1, 1) where the hint was
    // taken.
    EXPECT_EQ(grid().getGridPos(grid().hand->position()), grid().findPath(grid().getMoxGridPos(), {4, 4}).front());
    tapCell({1, 1});
    EXPECT_TRUE(isOn(BoosterHint)) << "he was tapping on";
}

TEST_F(Level58Test, EachMonsterStandsInTheCellThatItGuards)
{
    enter();
    crowdTheBoard();
    for (const Node* monster : grid().children()) {
        if (monster->z() / 10 != 4)
            continue;
        const Vec2 cell = grid().getGridPos(monster->position());
        EXPECT_TRUE(grid().monsterExists(cell));
        // The cell under its position and the middle of its whole picture must agree, or a monster
        // would seem to stand next to the cell that it guards.
        EXPECT_LT(fullBoundingBox(monster).center().distance(grid().centerOf(cell)), 15) << monster->tag();
    }
}

TEST_F(Level58Test, SlowMotionDrawsOutTheShowWhileItLasts)
{
    enter(BoosterSlowMo);
    // The sum is 13.5 seconds, so 13.3 is just before the end of the hiding and 13.8 just after
    // it.
    driver.wait(13.3);                          // 2 + 3 x 3, and when it is over 1 + 1.5
    EXPECT_EQ(grid().phase, Phase::hiding);
    driver.wait(0.5);
    EXPECT_EQ(grid().phase, Phase::playing);
}

TEST_F(Level58Test, SlowMotionThatComesTooLateForAShowWaitsForTheNextOneAndGoesBackAfterTheLast)
{
    enter();
    ASSERT_TRUE(waitFor(Phase::hiding));
    take(BoosterSlowMo);
    EXPECT_FALSE(isOn(BoosterSlowMo));
    ASSERT_TRUE(playUntil([&] { return isOn(BoosterSlowMo); }));
    EXPECT_EQ(level->currentSubLevel, 1);

    // Sub-levels count from 0, so this is the last of six and no further show will come.
    level->currentSubLevel = 5;
    ASSERT_TRUE(waitFor(Phase::hiding));
    take(BoosterSlowMo);
    // One of the three was used up by the show above; the second has come back.
    EXPECT_EQ(stock(BoosterSlowMo), 2);
}

TEST_F(Level58Test, AShieldDisarmsOneMonsterAndAPotionAll)
{
    enter();
    for (const GVBoosterType booster : {BoosterPotion, BoosterShield}) {
        ASSERT_TRUE(waitFor(Phase::playing));
        crowdTheBoard();
        take(booster);
        // The player walks into monsters on purpose. With the potion this ends when one is gone
        // and nothing is decided; with the shield it goes on until the level is lost, as the
        // shield is spent by then.
        ASSERT_TRUE(playUntil([&] { return monstersOnBoard() < 9 || level->isDecided(); }, Player::Aim::lose));
        EXPECT_EQ(level->isDecided(), booster == BoosterShield);
        EXPECT_EQ(isOn(booster), booster == BoosterPotion);
        // The player's finger must not reach into the restarted level.
        letGo();
        level->levelRestart();
        EXPECT_EQ(monstersOnBoard(), 3) << "nor does a disarmed one stay";
    }
}

TEST_F(Level58Test, ARocketFindsOutOfAPlaceThatMoxHasWalledHimselfInto)
{
    enter();
    ASSERT_TRUE(waitFor(Phase::playing));
    crowdTheBoard();
    take(BoosterPotion);
    // The corner is chosen on the side that the corridor does not pass, so that he ends up among
    // monsters.
    const Vec2 corner = grid().pathExists({2, 3}) || grid().pathExists({2, 4}) ? Vec2{4, 1} : Vec2{1, 4};
    tapCell(corner);
    driver.wait(1.1);
    ASSERT_EQ(grid().getMoxGridPos(), corner);
    ASSERT_TRUE(grid().mox->isAnimateWalk());
    // A distance of up to 1 takes in his own cell and its four neighbours, but not the diagonal
    // ones at 1.41.
    for (const Level58GridTile* tile : look::all<Level58GridTile>(&grid()))
        ASSERT_FALSE(tile->walkable && tile->gridPos.distance(corner) <= 1) << "he is not walled in";
    take(BoosterRocket);
    EXPECT_FALSE(grid().mox->isAnimateWalk());
    EXPECT_TRUE(waitFor(Phase::atHut));
}

TEST_F(Level58Test, ARocketThatIsCutShortStartsTheClockAndForgetsItsWay)
{
    enter(BoosterRocket);
    ASSERT_TRUE(waitFor(Phase::playing));
    driver.wait(0.25);
    pause();
    resume();
    driver.steps(2);
    // The clock stands still as long as the rocket flies, and a pause in between must not start
    // it.
    EXPECT_EQ(clock(), 0);
    take(BoosterPotion);
    driver.wait(0.5);
    EXPECT_GT(clock(), 0);
    // Cut short between two cells, he has to stand in the middle of the one that he counts as
    // being in.
    EXPECT_EQ(grid().mox->position(), grid().centerOf(grid().getMoxGridPos()));

    ASSERT_TRUE(playUntil([&] { return level->currentSubLevel == 1 && grid().phase == Phase::playing; }));
    take(BoosterRocket);
    EXPECT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 60));
    EXPECT_EQ(level->currentSubLevel, 5);
}

TEST_F(Level58Test, TheStartRocketFliesThreeSubLevels)
{
    enter(BoosterRocket);
    EXPECT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 60));
    // Three of the six are left, so it has flown through sub-levels 0, 1 and 2.
    EXPECT_TRUE(shows("SubLevels Left: 3"));
}

TEST_F(Level58Test, ARespawnRepeatsTheSubLevelWithoutItsBrain)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->currentSubLevel == 1; }));
    EXPECT_TRUE(grid().brainExists({3, 2}));
    ASSERT_TRUE(playToLose());
    take(BoosterRespawn);
    // The clock has to run on from here; a respawn that began the level anew would set it back.
    const float before = clock();
    driver.wait(1);
    EXPECT_FALSE(grid().brainExists({3, 2}));
    EXPECT_TRUE(shows("SubLevels Left: 5"));
    EXPECT_GT(clock(), before);
}

TEST_F(Level58Test, AWinPaysByItsTableCountsTheHiddenBrainAndReturnsTheShield)
{
    enter(BoosterShield);
    // The limits lie at full seconds: 60.9 still pays 40, and 61 pays 35.
    for (const auto& [seconds, coins] : {std::pair{60.9f, 40}, {61, 35}, {70.5f, 30}, {75.9f, 25}, {76, 20}, {0, 40}}) {
        level->inGameTopBar->currentTime = seconds;
        EXPECT_EQ(level->calculateCoins(), coins) << seconds;
    }
    // The second tap on the same place must not count the hidden brain twice.
    for (int i = 0; i < 2; ++i)
        tap({267, 206});
    driver.wait(2);
    EXPECT_EQ(brainsFound(), 1);
    ASSERT_TRUE(playToWin());
    EXPECT_EQ(GVStorage::getNumBrainsForLevel(38), 3);
    EXPECT_EQ(stock(BoosterShield), 3);
}

}
