/*
 * Checks the solver's choices without a level: boards are laid by hand, and the moves it names are
 * compared or carried out. The fixture gives each board a fresh solver, if wanted with a case
 * already running, and keeps the pieces' positions in step with their cells. The tests go from
 * single routes over whole sequences and the end of a case to random boards.
 */
#include "levels/Level99/Level99Solver.h"
#include "tests/game/GameTest.h"

namespace {

using Cells = Level99Solver::Cells;
using Moves = std::vector<Cells>;
using Ids = Level99Board::Ids;

constexpr int G = 12;                           // the gap
constexpr Ids solved = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, G};
constexpr Size square{256, 256}, wide{256, 192};

class Level99SolverTest : public GameTest {
protected:
    // The solver is replaced last, so that no locked route or case of an earlier board remains in
    // it. A running case of 0 means none.
    void lay(const Ids& ids, Size cell = square, int runningCase = 0)
    {
        ASSERT_TRUE(board.createPieces());
        board[G - 1]->setVisible(false);
        board.arrange(ids);
        cellSize = cell;
        settle();
        solver = Level99Solver(&board);
        solver.criticalCaseActive = runningCase != 0;
        solver.criticalCaseNumber = runningCase;
    }

    // An answer without a move is recorded too, but leaves the board as it is. Hence the empty
    // moves at the end of expected lists, and the loop still ends after count answers.
    Moves play(size_t count)
    {
        Moves moves;
        while (moves.size() < count) {
            const Cells& move = moves.emplace_back(solver.getNextMove());
            if (Level99Solver::exists(move))
                board.swap(move[0], move[1]);
            settle();
        }
        return moves;
    }

    Cells path(int from, int to)
    {
        solver.blockedCells.clear();
        return solver.findPath(from, to);
    }

    Level99Board board;
    Level99Solver solver{&board};

private:
    void settle()
    {
        for (int cell = 0; cell < Level99Board::cells; ++cell)
            board[cell]->setPosition(cell % 4 * cellSize.width, -(cell / 4) * cellSize.height);
    }

    Size cellSize;
};

TEST_F(Level99SolverTest, RoutesTakeTheLaterOfTwoEqualWaysAndGoRoundLockedPieces)
{
    lay(solved);
    // A route is listed from its goal back to its start. From 11 to 0 it takes three columns and
    // two rows, so five steps and six cells.
    EXPECT_EQ(path(11, 0), (Cells{0, 4, 5, 6, 10, 11}));
    EXPECT_EQ(path(5, 5), Cells{5});
    EXPECT_EQ(path(-1, 3), Cells{-1});
    EXPECT_EQ(path(2, 12), Cells{-1});
    EXPECT_EQ(solver.blockedCells, Cells{2});

    for (const int cell : {0, 1, 2})
        board[cell]->setLock(true);
    EXPECT_EQ(path(11, 1), Cells{-1});
    EXPECT_EQ(path(11, 3), (Cells{3, 7, 11}));
}

TEST_F(Level99SolverTest, TheCasesPlayTheirSequences)
{
    // One cell of each move is the gap, but not always the same one: the first in {11, 10}, the
    // second in {5, 4}. The ending makes the opening's swaps in reverse order. Between them the
    // gap circles once through the square of 6, 7, 10 and 11, one way round or the other, and so
    // only the last three pieces end up exchanged.
    const Moves opening = {{11, 10}, {10, 9}, {9, 8}, {8, 4}, {5, 4}, {5, 6}, {7, 6}, {11, 7}, {11, 10}, {10, 9}, {9, 5}, {5, 6}};
    const Moves ending = {{6, 5}, {9, 5}, {9, 10}, {11, 10}, {11, 7}, {7, 6}, {5, 6}, {5, 4}, {4, 8}, {8, 9}, {10, 9}, {10, 11}, {}};
    const auto circling = [&](Moves middle) {
        middle.insert(middle.begin(), opening.begin(), opening.end());
        middle.insert(middle.end(), ending.begin(), ending.end());
        return middle;
    };
    const struct { Ids ids; Size cell; int number; Moves moves; int placed; bool goesOn; } cases[] = {
        {{1, 2, 3, 8, 5, 6, 7, 4, 9, 11, 10, G}, square, 1,
         {{11, 10}, {10, 9}, {9, 5}, {5, 4}, {0, 4}, {0, 1}, {1, 2}, {2, 3}, {7, 3}, {7, 6}, {6, 2}, {2, 1}, {1, 0}, {4, 0}, {}}, 4, false},
        {{1, 2, 3, 4, 5, 6, 9, 8, G, 7, 10, 11}, square, 3, {{8, 4}, {4, 5}, {5, 9}, {9, 5}, {5, 9}, {9, 5}, {5, 9}}, 4, true},
        {{1, 2, 3, 4, 5, 6, 10, 8, G, 9, 7, 11}, wide, 3, {{8, 4}, {4, 5}, {5, 6}, {6, 10}, {10, 9}, {9, 5}, {4, 5}, {4, 8}, {8, 9}, {}}, 8, false},
        {{1, 2, 3, 4, 5, 6, 7, 8, 10, 11, 9, G}, square, 5, circling({{6, 7}, {7, 11}, {11, 10}, {10, 6}}), 12, false},
        {{1, 2, 3, 4, 5, 6, 7, 8, 11, 9, 10, G}, wide, 5, circling({{6, 10}, {10, 11}, {11, 7}, {7, 6}}), 12, false},
        {{1, 2, 3, 4, 5, 6, 7, 8, 9, 11, 10, G}, square, 6, {{}, {}, {}}, 9, true},
    };
    for (const auto& [ids, cell, number, moves, placed, goesOn] : cases) {
        SCOPED_TRACE(testing::PrintToString(ids));
        lay(ids, cell);
        EXPECT_EQ(play(moves.size()), moves);
        EXPECT_EQ(solver.criticalCaseNumber, number);
        EXPECT_EQ(solver.criticalCaseActive, goesOn);
        // The first so many cells must hold their own pieces, and these must be locked.
        for (int i = 0; i < placed; ++i)
            EXPECT_TRUE(board.isHome(i) && board[i]->checkLock()) << i;
    }
}

TEST_F(Level99SolverTest, ARunningCaseAnswersFromTheBoard)
{
    const struct { const char* what; Ids ids; int number; Cells move; bool isExpected, goesOn; } cases[] = {
        {"on the way to the case's start", {1, 2, 3, 8, 5, 6, 4, G, 9, 10, 11, 7}, 1, {7, 6}, false, true},
        {"without a last move", {1, 2, 3, 4, G, 6, 7, 9, 5, 8, 10, 11}, 3, {4, 5}, true, true},
        {"a locked piece in case 5", {1, 2, 3, 4, 5, 6, 7, 8, G, 10, 11, 9}, 5, {8, 4}, true, true},
        {"a board that case 5 doesn't know", {1, 2, 3, 4, 5, 6, 7, 8, 10, G, 9, 11}, 5, {9, 10}, false, false},
        {"a rule's move without the gap", {5, 2, 3, 4, 1, G, 7, 8, 9, 10, 11, 6}, 1, {5, 1}, false, false},
        {"the fresh start is stuck as well", {1, 2, 3, 4, 5, 6, 7, 8, 10, 9, 11, G}, 5, {}, false, false},
    };
    for (const auto& [what, ids, number, move, isExpected, goesOn] : cases) {
        lay(ids, square, number);
        EXPECT_EQ(solver.getNextMove(), move) << what;
        EXPECT_EQ(solver.criticalMoveExpected, isExpected) << what;
        EXPECT_EQ(solver.criticalCaseActive, goesOn) << what;
    }
}

TEST_F(Level99SolverTest, OnlyAMoveOfALockedPieceThatWasNotAskedForEndsACase)
{
    // The board stays as it is between the calls, so both times it is the same piece: the first
    // call is the move that the solver asked for, the second is not.
    lay({1, 2, 3, 8, G, 6, 7, 4, 9, 11, 10, 5});
    ASSERT_EQ(solver.getNextMove(), (Cells{0, 4}));
    solver.pieceMovedByPlayer(board[0]);
    solver.pieceMovedByPlayer(board[5]);
    EXPECT_TRUE(solver.criticalCaseActive);
    solver.pieceMovedByPlayer(board[0]);
    EXPECT_FALSE(solver.criticalCaseActive);
}

TEST_F(Level99SolverTest, OnAnyBoardItNamesOnlyRealMovesAndFinishesAboutOneInSeven)
{
    seedRandom(1);
    int finished = 0;
    for (int round = 0; round < 140; ++round) {
        Ids ids = solved;
        for (int swaps = 0; swaps < 40; ++swaps) {  // an even number leaves it solvable
            const int one = randomNumber() % 11;
            // The second index is 1 to 10 places further round the eleven, so never the same one.
            // A swap of a piece with itself would spoil the even count.
            std::swap(ids[one], ids[(one + 1 + randomNumber() % 10) % 11]);
        }
        lay(ids);
        for (int moves = 0; moves < 160 && !board.isSolved(); ++moves) {
            const int gap = board.gap();
            if (!Level99Solver::exists(play(1).front()))
                continue;
            // Counted in columns and rows, so that a jump round the edge is noticed: from cell 3
            // to cell 4 it would be 3 + 1 = 4.
            const int way = std::abs(gap % 4 - board.gap() % 4) + std::abs(gap / 4 - board.gap() / 4);
            ASSERT_EQ(way, 1) << testing::PrintToString(ids);
        }
        finished += board.isSolved();
    }
    EXPECT_NEAR(finished, 20, 10);
}

}
