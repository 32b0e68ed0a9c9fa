/*
 * Plays the level through swipes, taps and boosters and checks what the board, the hand, the clock
 * and the stock show afterwards. Most tests enter, wait until the shuffle lets touches through,
 * and then lay a board of their own over the shuffled one. The hand is read by the cell on which
 * its arrow stands, so a test can follow a hint by pushing the hinted cell.
 */
#include "levels/Level99/Level99.h"
#include "levels/shared/RocketMox.h"
#include "tests/levels/LevelFixture.h"

namespace {

using Ids = Level99Board::Ids;

constexpr int G = 12;                           // the gap
constexpr Ids oneMoveLeft = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, G, 11};
constexpr Ids threeMovesLeft = {1, 2, 3, 4, 5, 6, 7, 8, G, 9, 10, 11};
constexpr Ids goesToAndFro = {1, 2, 3, 4, 5, 6, 9, 8, G, 7, 10, 11};
constexpr Ids hasNoMove = {1, 2, 3, 4, 5, 6, 7, 8, 9, 11, 10, G};

class Level99Test : public LevelTest<Level99> {
protected:
    void awaitShuffle() { ASSERT_TRUE(waitUntil([&] { return level->takesTouches(); })); }

    /// As if the shuffle had ended so.
    void enterWith(const Ids& ids)
    {
        enter();
        awaitShuffle();
        lay(ids);
    }

    // The level hands out its board as const, hence the cast. The pieces are also put on their
    // places, since touches and the hand are aimed at these.
    void lay(const Ids& ids)
    {
        const_cast<Level99Board&>(board()).arrange(ids);
        for (int cell = 0; cell < Level99Board::cells; ++cell)
            board()[cell]->setPosition(level->cellPosition(cell));
    }

    // Moves a piece only if the cell is next to the gap, as the swipe leads straight from one to
    // the other. The wait lets the piece arrive.
    void push(int cell)
    {
        swipe(level->cellPosition(cell), level->cellPosition(board().gap()) - level->cellPosition(cell));
        driver.wait(0.4);
    }

    /// -1 without a hand.
    int hintedCell() const
    {
        const Node* arrow = look::tagged(level, Level99::arrowTag);
        for (int cell = 0; arrow && cell < Level99Board::cells; ++cell)
            if (level->cellPosition(cell) == arrow->position())
                return cell;
        return -1;
    }

    std::vector<Node*> brains() const { return look::where(level, [](const Node* node) { return node->tag() == Level99::brainTag; }); }
    const Level99Board& board() const { return level->board(); }
};

TEST_F(Level99Test, TheShuffleShowsAndTheClockWaitsForIt)
{
    enter();
    driver.wait(2);
    EXPECT_NEAR(board()[11]->boundingBox().width, 125, 5);
    pause();
    EXPECT_TRUE(look::isShown(look::showing(level, "Level99-PuzzleImage.png")));
    picture("pause");
    resume();
    EXPECT_FALSE(look::isShown(look::showing(level, "Level99-PuzzleImage.png")));

    driver.wait(3.4);
    const Ids shuffled = board().ids();
    EXPECT_FALSE(board().isSolved());
    EXPECT_EQ(board().gap(), 11);
    // Cell 10 is next to the gap at 11, so this swipe would move its piece if the shuffle were
    // over.
    swipe(level->cellPosition(10), {100, 0});
    EXPECT_EQ(board().ids(), shuffled);
    EXPECT_EQ(clock(), 0);

    driver.wait(0.5);
    EXPECT_NEAR(clock(), 0.4, 0.1);
    for (int cell = 0; cell < 12; ++cell)
        EXPECT_EQ(board()[cell]->position(), level->cellPosition(cell));
}

TEST_F(Level99Test, TheFirstHandShowsTheNeighbourThatComesNearestToItsHome)
{
    // With the gap at cell 11 only the pieces on 7 and 10 can move. In the first row piece 7 would
    // then be two steps from its home, cell 6, and piece 1 five steps from cell 0, so the hand is
    // on cell 7. In the third, both would be one step away.
    const struct { Ids ids; int cell; } cases[] = {
        {{11, 2, 3, 4, 5, 6, 8, 7, 9, 10, 1, G}, 7},
        {{8, 2, 3, 4, 5, 6, 11, 1, 9, 10, 7, G}, 10},
        {{1, 2, 3, 4, 5, 6, 7, 11, 9, 10, 8, G}, 10},   // as near: the left one
        {{2, 3, 1, 4, 5, 6, 7, 8, 9, 10, 11, G}, -1},   // both are home
    };
    enter();
    for (const auto& [ids, cell] : cases) {
        driver.wait(5.5);
        lay(ids);
        awaitShuffle();
        driver.wait(0.2);
        picture("hand" + std::to_string(cell));
        EXPECT_EQ(hintedCell(), cell);
        // This piece is pushed even where the hand is on cell 7, so a move other than the one
        // shown ends the hand too.
        push(10);
        driver.wait(1);
        EXPECT_EQ(hintedCell(), -1);
        restart();
    }
}

TEST_F(Level99Test, OnlyASwipeTowardsTheGapMovesThePieceOnWhichItBegan)
{
    const Ids ids = {2, 1, 3, 4, G, 5, 6, 7, 8, 9, 10, 11};
    enterWith(ids);
    // The last number is the gap's cell afterwards, and 4 means that nothing has moved. The two
    // diagonal rows show that the upward part counts when both are equal: from cell 5 it leads
    // away from the gap, from cell 8 into it. Three points are enough for a swipe.
    const struct { Vec2 from, way; int gap; } cases[] = {
        {level->cellPosition(5), {0, 0}, 4},
        {{20, 375}, {-10, 0}, 4},                       // beside the board, after a touch on the gap's neighbour
        {level->cellPosition(5), {60, 0}, 4},
        {level->cellPosition(3), {60, 0}, 4},           // not round the edge
        {level->cellPosition(5), {-60, 60}, 4},
        {level->cellPosition(8), {-60, 60}, 8},
        {level->cellPosition(5), {-3, 0}, 5},
        {level->cellPosition(0), {0, -60}, 0},
    };
    for (const auto& [from, way, gap] : cases) {
        lay(ids);
        swipe(from, way, 1);
        EXPECT_EQ(board().gap(), gap) << from.x << ", " << from.y << " by " << way.x << ", " << way.y;
        driver.wait(0.4);
    }
}

TEST_F(Level99Test, ABrainIsTakenOnlyFromTheGap)
{
    enter();
    awaitShuffle();
    const size_t hidden = brains().size();
    ASSERT_TRUE(hidden > 0 && hidden <= 3);
    const Vec2 place = brains().front()->position();
    tap(place);
    EXPECT_EQ(brains().size(), hidden);

    Ids ids = board().ids();
    // The piece above the brain changes places with the gap, which is at cell 11 after the
    // shuffle. Whether the board can still be solved doesn't matter here.
    for (int cell = 0; cell < 11; ++cell)
        if (level->cellPosition(cell) == place)
            std::swap(ids[cell], ids[11]);
    lay(ids);
    picture("brain");
    tap(place);
    driver.wait(1.2);
    EXPECT_EQ(brains().size(), hidden - 1);
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level99Test, OnTheSolvedBoardTheLastPieceGrowsBackAndTheClockStays)
{
    enterWith(oneMoveLeft);
    push(11);
    const float time = clock();
    take(BoosterHint);
    take(BoosterRocket);
    // There are three of each at the start, so six means that the solved board has taken neither.
    EXPECT_EQ(stock(BoosterHint) + stock(BoosterRocket), 6);
    EXPECT_FALSE(isWon());
    ASSERT_TRUE(waitUntil([&] { return isWon(); }, 2.1));
    EXPECT_EQ(clock(), time);
    EXPECT_TRUE(board()[11]->isVisible());
    EXPECT_EQ(board()[11]->scale(), board()[0]->scale());
}

TEST_F(Level99Test, AHintShowsThreeMovesAlsoAcrossTheEndOfACase)
{
    enterWith({1, 2, 3, 8, G, 6, 7, 4, 9, 11, 10, 5});
    // Four hints of three moves make twelve, so the last one crosses the end of the case. Each
    // round adds one hint and uses one, which leaves the stock at three.
    for (int hint = 0; hint < 4; ++hint) {      // the case has ten moves
        GVStorage::incrementBoosterCountForType(1, BoosterHint);
        take(BoosterHint);
        for (int move = 0; move < 3; ++move) {
            ASSERT_TRUE(isOn(BoosterHint));
            ASSERT_NE(hintedCell(), -1);
            push(hintedCell());
            EXPECT_EQ(hintedCell(), -1);
            driver.wait(0.5);
        }
        EXPECT_FALSE(isOn(BoosterHint));
    }
    EXPECT_TRUE(board().isHome(3));
    EXPECT_EQ(stock(BoosterHint), 3);
}

TEST_F(Level99Test, AHintWithoutAMoveEndsAndCostsOnlyIfItHasShownAHand)
{
    enter();
    awaitShuffle();
    lay(hasNoMove);
    take(BoosterHint);
    EXPECT_FALSE(isOn(BoosterHint));
    EXPECT_EQ(stock(BoosterHint), 3);

    restart();                                  // or the solver would still be in that case
    awaitShuffle();
    // One move leads from here to the board without a move. The hint thus shows a single hand,
    // ends early and still costs one.
    lay({1, 2, 3, 4, 5, 6, 7, 8, 9, 11, G, 10});
    take(BoosterHint);
    ASSERT_EQ(hintedCell(), 11);
    push(11);
    driver.wait(0.5);
    EXPECT_FALSE(isOn(BoosterHint));
    EXPECT_EQ(stock(BoosterHint), 2);
}

TEST_F(Level99Test, ARocketWaitsForTheShuffleAndBringsHalfTheMisplacedPiecesHome)
{
    enter();
    take(BoosterRocket);
    // The shuffle is still running after these five seconds, so the rocket has yet to begin and
    // will work on the board that is laid next.
    driver.wait(5);
    EXPECT_FALSE(look::first<RocketMox>(level));
    lay(threeMovesLeft);
    driver.wait(1.2);
    picture("rocket");
    EXPECT_EQ(hintedCell(), -1);
    EXPECT_FALSE(level->takesTouches());
    awaitShuffle();
    EXPECT_EQ(board().countMisplaced(), 2);
    EXPECT_FALSE(look::first<RocketMox>(level));
}

TEST_F(Level99Test, ARocketThatGetsNowhereEnds)
{
    enter();
    // On the first board the solver moves one piece back and forth without end, on the second it
    // names no move. The rocket must give up on both.
    for (const Ids& ids : {goesToAndFro, hasNoMove}) {
        awaitShuffle();
        lay(ids);
        take(BoosterRocket);
        EXPECT_TRUE(waitUntil([&] { return level->takesTouches(); }, 8));
        EXPECT_FALSE(isOn(BoosterRocket));
        restart();
    }
}

TEST_F(Level99Test, ARocketThatSolvesTheBoardWinsAndALeavingOneDoesNotEndTheNext)
{
    enterWith(threeMovesLeft);
    take(BoosterRocket);
    // The hint takes over from the first rocket, which is still on its way out when the second one
    // starts. Two seconds later the second must still be on.
    take(BoosterHint);
    EXPECT_NE(hintedCell(), -1);
    lay(oneMoveLeft);
    take(BoosterRocket);
    driver.wait(2);
    EXPECT_TRUE(isOn(BoosterRocket));
    EXPECT_FALSE(level->takesTouches());
    EXPECT_TRUE(waitUntil([&] { return isWon(); }, 4));
}

}
