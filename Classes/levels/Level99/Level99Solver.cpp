/*
 * Works out one move at a time from the board as it stands. getNextMove() locks what is already
 * placed, picks the piece to bring home next, and searches a route for it and one that takes the
 * gap in front of it. When the gap can't get there an end-game case starts, which stays active
 * across calls until it finishes, is given up, or the player moves a locked piece unasked. The
 * searches go round the locks, so these have to be set before a route is asked for.
 */
#include "levels/Level99/Level99Solver.h"

namespace {

constexpr int noCell = Level99Board::noCell;

/// By the first misplaced cell.
constexpr int criticalCases[Level99Board::cells] = {0, 0, 0, 1, 0, 2, 3, 4, 5, 6, 7, 0};
constexpr int firstLastingCase = 6;             // from here on a case is never given up

bool isOnBoard(int cell)
{
    return cell >= 0 && cell < Level99Board::cells;
}

bool holds(const Level99Solver::Cells& cells, int cell)
{
    return std::ranges::find(cells, cell) != cells.end();
}

}

bool Level99Solver::exists(const Cells& cells)
{
    return !cells.empty() && !holds(cells, noCell);
}

void Level99Solver::pieceMovedByPlayer(const Level99PuzzlePiece* piece)
{
    // The flag is used up by whichever move comes next, so one expected move excuses one locked
    // piece.
    if (!std::exchange(criticalMoveExpected, false) && piece->checkLock())
        criticalCaseActive = criticalCaseStep = false;
}

void Level99Solver::adjustLock()
{
    bool isPlaced = true;
    for (int cell = 0; cell < Level99Board::cells; ++cell) {
        isPlaced = isPlaced && board->isHome(cell);
        (*board)[cell]->setLock(isPlaced);
    }
}

// Routes

Level99Solver::Cells Level99Solver::findPath(int from, int to)
{
    // An entered cell stays blocked even when it leads nowhere, which is what ends the recursion.
    // The route is therefore the first one found and not necessarily the shortest.
    blockedCells.push_back(from);
    if (from == to)
        return {from};
    if (!isOnBoard(from) || !isOnBoard(to))
        return {noCell};

    // The nearest first, and of two that are as near the later one: the end-game cases count on these routes.
    const auto distance = [&](int cell) { return (*board)[cell]->position().distance((*board)[to]->position()); };
    Cells candidates;
    for (const Swipe side : {Swipe::left, Swipe::right, Swipe::up, Swipe::down}) {
        const int cell = Level99Board::neighbour(from, side);
        if (cell != noCell && !holds(blockedCells, cell) && !(*board)[cell]->checkLock())
            candidates.push_back(cell);
    }
    for (int i = 0; i < std::ssize(candidates); ++i)
        for (int j = i - 1; j >= 0; --j)
            if (distance(candidates[j + 1]) <= distance(candidates[j]))
                std::swap(candidates[j], candidates[j + 1]);

    for (const int candidate : candidates) {
        Cells path = findPath(candidate, to);
        if (!exists(path))
            continue;
        path.push_back(from);
        return path;
    }
    return {noCell};
}

Level99Solver::Cells Level99Solver::route(int from, int to)
{
    blockedCells.clear();
    const Cells path = findPath(from, to);
    return {path.rbegin(), path.rend()};
}

Level99Solver::Cells Level99Solver::gapStepToward(int cell)
{
    const Cells way = route(gap(), cell);
    // A route of one cell means that the gap is there already or that there is no way, and both
    // give no move.
    return way.size() > 1 ? Cells{way[0], way[1]} : Cells{noCell};
}

// A piece in 6 that is bound for 5 slides at once, as {5, 6}, when the gap is in 5. With the gap
// in 4 the move is {4, 5}, and the slide follows at the next call.
Level99Solver::Cells Level99Solver::bringToward(int source, int next)
{
    return gap() == next ? Cells{next, source} : gapStepToward(next);
}

// The next move

Level99Solver::Cells Level99Solver::getNextMove()
{
    // putBackAfterSeven() reads the previous move from lastSolverMove while the new one is worked
    // out, so it is overwritten only afterwards.
    lastSolverMove = computeMove(true);
    return lastSolverMove;
}

Level99Solver::Cells Level99Solver::computeMove(bool mayStartAfresh)
{
    adjustLock();
    const Goal goal = nextGoal();
    const int source = goal.cell == noCell ? noCell : board->cellOf(goal.piece);
    if (source != noCell)
        (*board)[source]->setLock(true);        // so that the gap goes round it

    Cells move;
    if (source != noCell && !criticalCaseActive)
        move = normalMove(source, goal.cell);
    // normalMove() may have just started a case, so this is asked after it and not instead of it.
    if (criticalCaseActive && criticalCaseNumber != 0)
        move = source != noCell && isInRouteMode() ? routeModeMove(source, goal.cell) : getCriticalCaseMove();
    if (exists(move) && !holds(move, gap()))    // a rule that met a board which it was not made for
        move.clear();

    // An empty move means that no rule fitted, and gives the case up for one fresh try. A {noCell}
    // means that a route was blocked, and leaves the case running.
    if (move.empty() && criticalCaseActive && criticalCaseNumber < firstLastingCase) {
        criticalMoveExpected = criticalCaseActive = false;
        adjustLock();
        if (mayStartAfresh)
            move = computeMove(false);
    }
    if (source != noCell)
        (*board)[source]->unlock();
    return move;
}

Level99Solver::Goal Level99Solver::nextGoal() const
{
    const auto unlessReached = [this](Goal goal) { return isIn(goal.piece, goal.cell) ? Goal{0, noCell} : goal; };
    switch (criticalCaseActive ? criticalCaseNumber : 0) {
    case 1: return unlessReached({4, 3});
    // In the second phase piece 6 is sent to cell 6, one to the right of its home in 5.
    case 2: return unlessReached({6, criticalCaseStep ? 6 : 5});
    case 3: return unlessReached({7, 6});
    default: return {board->firstMisplaced() + 1, board->firstMisplaced()};
    }
}

Level99Solver::Cells Level99Solver::normalMove(int source, int target)
{
    const Cells pieceRoute = route(source, target);
    if (!exists(pieceRoute))
        return {};
    const Cells move = bringToward(source, pieceRoute[1]);
    if (exists(move))
        return move;
    startCriticalCase();
    return {};
}

void Level99Solver::startCriticalCase()
{
    criticalCaseActive = true;
    // With cells 0 to 2 right and piece 4 shut out of cell 3 this gives case 1. A 0 stands for no
    // case, and computeMove() then ends without a move.
    criticalCaseNumber = criticalCases[board->firstMisplaced()];
}

/// Whether the wanted piece has yet to come to where the case's rules begin.
bool Level99Solver::isInRouteMode() const
{
    switch (criticalCaseNumber) {
    case 1: return !isIn(4, 7);
    case 2: return !isIn(6, 9) && !isIn(5, 4) && !isIn(6, 5);
    case 3: return !isIn(1, 0) && gap() > 3 && !isIn(7, 9) && !isIn(7, 6) && !isIn(7, 10);
    default: return false;
    }
}

Level99Solver::Cells Level99Solver::routeModeMove(int source, int target)
{
    const Cells pieceRoute = route(source, target);
    if (!exists(pieceRoute))
        return {noCell};
    const bool waitsInCellFive = isIn(5, 8) && (isIn(6, 5) || areIn(6, {4, 5}));
    if (gap() == 6 && pieceRoute[1] == 6 && waitsInCellFive)
        return {5, 6};
    return bringToward(source, pieceRoute[1]);
}
