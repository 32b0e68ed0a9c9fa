#pragma once

#include "levels/Level99/Level99Board.h"

#include <vector>

/// Names the next move for the hint and the rocket. It brings the pieces home in reading order and locks them there;
/// where that cuts the gap off, an end-game case takes over. It is a rule of thumb: on most boards it ends up going to
/// and fro. Its routes follow the sprites' positions, and it changes nothing on the board but the locks.
class Level99Solver {
public:
    /// A route, or a move: two neighbours that change places. Empty, or with `noCell` in it, when there is none.
    using Cells = std::vector<int>;

    explicit Level99Solver(const Level99Board* board) : board(board) {}

    // Level99Solver.cpp
    Cells getNextMove();
    static bool exists(const Cells& cells);
    void pieceMovedByPlayer(const Level99PuzzlePiece* piece);   ///< a locked one that wasn't asked for ends the case
    void adjustLock();                          ///< locks the pieces before the first misplaced one, and no others
    /// From `to` back to `from`, round locked pieces and `blockedCells`, to which it adds all that it enters.
    Cells findPath(int from, int to);

    Cells blockedCells;
    Cells lastSolverMove;
    bool criticalCaseActive = false;
    int criticalCaseNumber = 0;                 ///< 1 to 7; it stays when the case is over
    bool criticalCaseStep = false;              ///< case 2 is in its second phase
    bool criticalMoveExpected = false;          ///< the last move named takes a piece from its home

private:
    struct Goal { int piece, cell; };

    Cells computeMove(bool mayStartAfresh);
    Goal nextGoal() const;
    Cells normalMove(int source, int target);
    void startCriticalCase();
    bool isInRouteMode() const;
    Cells routeModeMove(int source, int target);
    Cells route(int from, int to);              ///< a fresh search, in the order in which it is walked
    Cells gapStepToward(int cell);
    Cells bringToward(int source, int next);    ///< the gap goes to `next`, then the piece slides into it

    // Level99SolverCases.cpp
    Cells getCriticalCaseMove();
    Cells placeFour();
    Cells putBackTopRow();
    Cells placeSix();
    Cells placeSeven();
    Cells putBackAfterSeven();
    Cells placeEight();
    Cells raiseEight();
    Cells walkEightHome();
    Cells placeNine();
    Cells expected(Cells move);
    Cells finish();

    int gap() const { return board->gap(); }
    bool isIn(int piece, int cell) const { return (*board)[cell]->getID() == piece; }
    bool areIn(int firstPiece, std::initializer_list<int> cells) const;     ///< that one and those after it

    const Level99Board* board;
};
