#pragma once

#include "levels/Level99/Level99PuzzlePiece.h"
#include "levels/shared/Finger.h"

#include <array>

/// Which piece is in which cell. The gap is a piece too, a hidden one. The cells are
///
///     0  1  2  3
///     4  5  6  7
///     8  9 10 11
class Level99Board {
public:
    static constexpr int columns = 4, rows = 3, cells = columns * rows;
    static constexpr int noCell = -1;
    using Ids = std::array<int, cells>;         ///< by cell

    static int neighbour(int cell, Swipe side); ///< `noCell` beyond the edge

    bool createPieces();                        ///< new ones, each at home; false when a picture is missing
    void swap(int one, int other) { std::swap(pieces[one], pieces[other]); }    ///< their sprites stay where they are
    void arrange(const Ids& ids);

    Level99PuzzlePiece* operator[](int cell) const { return pieces[cell]; }
    Ids ids() const;
    int cellOf(int id) const;
    int gap() const;                            ///< `noCell` while all pieces show
    bool isHome(int cell) const { return pieces[cell]->getID() == cell + 1; }
    int firstMisplaced() const;                 ///< `noCell` on the solved board
    bool isSolved() const { return firstMisplaced() == noCell; }
    int countMisplaced() const;                 ///< without the gap

private:
    std::array<Kept<Level99PuzzlePiece>, cells> pieces;
};
