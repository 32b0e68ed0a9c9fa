// The end-game cases: each takes placed pieces out, brings in the one that is stuck, and puts the others back.
// The first rule that fits the board answers.

#include "levels/Level99/Level99Solver.h"

namespace {

using Cells = Level99Solver::Cells;

/// Case 5 lends the middle row to the bottom one, and lets the pieces circle through both.
constexpr int circlingMoves = 28;
// Both ways begin with 9, 10 and 11 shifted in a ring along the bottom row and the gap in 11.
// Their first twelve moves are the same; the next four differ but lead to the same board, from
// which the last twelve are alike again and end with every piece at home.
constexpr struct { Level99Board::Ids start; int moves[circlingMoves][2]; } circlings[] = {
    {{1, 2, 3, 4, 5, 6, 7, 8, 10, 11, 9, 12},
     {{11, 10}, {10, 9}, {9, 8}, {8, 4}, {5, 4}, {5, 6}, {7, 6}, {11, 7}, {11, 10}, {10, 9}, {9, 5}, {5, 6},
      {6, 7}, {7, 11}, {11, 10}, {10, 6},
      {6, 5}, {9, 5}, {9, 10}, {11, 10}, {11, 7}, {7, 6}, {5, 6}, {5, 4}, {4, 8}, {8, 9}, {10, 9}, {10, 11}}},
    {{1, 2, 3, 4, 5, 6, 7, 8, 11, 9, 10, 12},
     {{11, 10}, {10, 9}, {9, 8}, {8, 4}, {5, 4}, {5, 6}, {7, 6}, {11, 7}, {11, 10}, {10, 9}, {9, 5}, {5, 6},
      {6, 10}, {10, 11}, {11, 7}, {7, 6},
      {6, 5}, {9, 5}, {9, 10}, {11, 10}, {11, 7}, {7, 6}, {5, 6}, {5, 4}, {4, 8}, {8, 9}, {10, 9}, {10, 11}}},
};

/// What follows this board on either way; empty for one that lies on neither.
Cells circlingMoveFor(const Level99Board::Ids& board)
{
    // The place on the way isn't remembered: each call replays the lists from their starts until
    // it meets the board. The board after the last move isn't compared, so a solved one gets an
    // empty answer.
    for (const auto& circling : circlings) {
        Level99Board::Ids ids = circling.start;
        for (const auto& [one, other] : circling.moves) {
            if (ids == board)
                return {one, other};
            std::swap(ids[one], ids[other]);
        }
    }
    return {};
}

}

Cells Level99Solver::getCriticalCaseMove()
{
    // computeMove() has locked the wanted piece. This sets the locks by the board alone again, so
    // the rules' own routes may pass through a piece that isn't home yet.
    adjustLock();
    blockedCells.clear();
    switch (criticalCaseNumber) {
    case 1: return isIn(4, 3) ? putBackTopRow() : placeFour();
    case 2: return placeSix();
    case 3: return placeSeven();
    case 4: return placeEight();
    case 5: return placeNine();
    case 6: return gap() == 9 && isIn(10, 10) ? Cells{9, 10} : Cells{};
    case 7: return gap() == 10 && isIn(11, 11) ? Cells{11, 10} : Cells{};
    default: return {};
    }
}

bool Level99Solver::areIn(int firstPiece, std::initializer_list<int> cells) const
{
    for (const int cell : cells)
        if (!isIn(firstPiece++, cell))
            return false;
    return true;
}

Cells Level99Solver::expected(Cells move)
{
    criticalMoveExpected = true;
    return move;
}

Cells Level99Solver::finish()
{
    // The empty move ends the case without naming a step. That is why showNextHint() asks once
    // more, and for the rocket it is one idle beat.
    criticalCaseActive = false;
    adjustLock();
    return {};
}

// Case 1

Cells Level99Solver::placeFour()
{
    // From a top row in order and the gap in 4 the moves are {0, 4}, {0, 1} and {1, 2}: 1 goes
    // down to 4, 2 to 0 and 3 to 1. The gap then steps to 3, and {7, 3} lifts 4 from the cell
    // below into its home.
    if (areIn(1, {0, 1, 2}) && gap() >= 4)
        return gap() == 4 ? expected({0, 4}) : gapStepToward(4);
    if (areIn(1, {4, 1, 2}) && gap() == 0)
        return expected({0, 1});
    if (areIn(1, {4, 0, 2}) && gap() != 3)
        return gap() == 1 ? expected({1, 2}) : gapStepToward(1);
    if (areIn(1, {4, 0, 1}))
        return gap() == 3 ? Cells{7, 3} : gapStepToward(3);
    return {};
}

// Undoes placeFour() backwards: 3, 2 and 1 return in that order, by {2, 1}, {1, 0} and {4, 0}.
Cells Level99Solver::putBackTopRow()
{
    if (areIn(1, {4, 0, 1}))
        return gap() == 2 ? expected({2, 1}) : gapStepToward(2);
    if (areIn(1, {4, 0, 2}))
        return gap() == 1 ? expected({1, 0}) : gapStepToward(1);
    if (areIn(1, {4, 1, 2}))
        return {4, 0};
    return areIn(1, {0, 1, 2}) ? finish() : Cells{};
}

// Case 2

Cells Level99Solver::placeSix()
{
    if (areIn(5, {4, 9}) && gap() == 8)
        return expected({4, 8});
    if (areIn(5, {8, 9}))
        return gap() == 5 ? Cells{5, 9} : gapStepToward(5);
    if (isIn(6, 5) && gap() != 6) {
        criticalCaseStep = true;
        return gapStepToward(6);
    }
    if (areIn(5, {8, 6}) && gap() >= 4)
        return gap() == 4 ? expected({4, 8}) : gapStepToward(gap() == 5 ? 4 : 5);
    if (areIn(5, {4, 6}))
        return gap() == 5 ? Cells{5, 6} : gapStepToward(5);
    if (areIn(5, {4, 5})) {
        criticalCaseStep = false;
        return finish();
    }
    return {};
}

// Case 3

Cells Level99Solver::placeSeven()
{
    // With 7 in 10 and the gap in 9 the moves run {9, 8}, {8, 4}, {4, 5}, {5, 6} and {6, 10}: 5
    // and 6 step aside round the corner, the gap gets past them, and 7 rises into its home.
    if (gap() == 9 && !isIn(7, 6) && !isIn(7, 5))
        return {9, 8};
    if (gap() == 8)
        return areIn(5, {4, 5, 6, 7}) ? gapStepToward(11) : expected({8, 4});
    if (gap() == 4 && !isIn(7, 6))
        return expected({4, 5});
    if (isIn(7, 10))
        return gap() == 6 ? Cells{6, 10} : gapStepToward(6);
    if (isIn(7, 6))
        return putBackAfterSeven();
    return gap() == 5 ? Cells{5, 9} : gapStepToward(5);
}

Cells Level99Solver::putBackAfterSeven()
{
    if (isIn(6, 5) && gap() == 4) {
        // When 6 has just come home by this pair, naming {4, 5} again would only take it back out,
        // so the piece in 8 moves up instead.
        const bool hasJustMovedSix = lastSolverMove == Cells{4, 5} || lastSolverMove == Cells{5, 4};
        return isIn(8, 7) || hasJustMovedSix ? expected({4, 8}) : expected({4, 5});
    }
    if (isIn(6, 5))
        return gap() == 7 || gap() >= 9 ? finish() : Cells{};
    if (gap() != 5)
        return gapStepToward(5);
    if (!isIn(8, 7))
        return expected({5, 6});
    return areIn(5, {8, 4}) ? Cells{4, 5} : expected({5, 4});
}

// Case 4

Cells Level99Solver::placeEight()
{
    if (isIn(8, 9)) {
        // The gap's cell alone tells how far the loosening has come. From 8 it passes to 4, 5 and
        // 6 while 5, 6 and 7 each move on by one cell; then it goes to 10, and {9, 10} takes 8
        // there.
        switch (gap()) {
        case 8: return expected({4, 8});
        case 4: return expected({5, 4});
        case 5: return expected({6, 5});
        case 10: return {9, 10};
        default: return gapStepToward(10);
        }
    }
    if (isIn(8, 5))
        return gap() == 9 ? Cells{9, 5} : gapStepToward(9);
    if (!isIn(8, 10) || isIn(7, 9))
        return raiseEight();

    if (areIn(5, {8, 4, 5}) && gap() == 9)
        return expected({9, 5});
    if (areIn(5, {8, 4, 5}))
        return gap() == 6 ? Cells{6, 10} : gapStepToward(6);
    if (areIn(5, {4, 5, 6}) && gap() == 9)
        return {8, 9};
    if (areIn(5, {4, 5, 6}) && gap() == 8)
        return expected({4, 8});
    if (areIn(5, {8, 5, 6}) && gap() == 4)
        return expected({5, 4});
    if (areIn(5, {8, 4, 6}))
        return gap() == 5 ? expected({6, 5}) : gapStepToward(5);
    return {};
}

Cells Level99Solver::raiseEight()
{
    // This has to stand before the looser rule below, which fits the same board. With 8 at home 7
    // can start back at once; with 8 elsewhere it has to walk home first.
    if (areIn(5, {8, 4, 9, 7}))
        return gap() == 5 ? expected({9, 5}) : gapStepToward(5);
    if (areIn(5, {8, 4, 9}))
        return walkEightHome();
    if (areIn(5, {8, 4, 5, 7}))
        return gap() == 6 ? expected({6, 5}) : gapStepToward(6);
    if (areIn(5, {8, 4, 5, 11}) || areIn(5, {8, 4, 5, 6}))
        return bringToward(board->cellOf(8), 7);
    if (areIn(5, {8, 4, 6}) && gap() != 5)
        return gapStepToward(5);
    if (areIn(5, {8, 4, 6}))
        return isIn(8, 7) ? expected({5, 4}) : expected({5, 6});
    if (areIn(5, {8, 5, 6}))
        return isIn(8, 7) ? expected({4, 8}) : expected({5, 4});
    if (areIn(5, {4, 5, 6, 11}))
        return gap() == 8 ? expected({8, 4}) : gapStepToward(8);
    return areIn(5, {4, 5, 6, 7}) ? finish() : Cells{};
}

Cells Level99Solver::walkEightHome()
{
    const int cell = board->cellOf(8);
    const Cells way = route(cell, 7);
    // The blocked route is returned as it is, since {noCell} keeps the case running where an empty
    // move would end it.
    if (!exists(way))
        return way;
    (*board)[cell]->setLock(true);
    const Cells move = bringToward(cell, way[1]);
    (*board)[cell]->unlock();
    return move;
}

// Case 5

Cells Level99Solver::placeNine()
{
    const Cells move = circlingMoveFor(board->ids());
    // The first move, {11, 10}, touches no locked piece and stays plain. The fourth, {8, 4}, takes
    // 5 from its home and has to be marked as expected, or a player who follows it would end the
    // case.
    const bool takesLockedPiece = std::ranges::any_of(move, [this](int cell) { return (*board)[cell]->checkLock(); });
    return takesLockedPiece ? expected(move) : move;
}
