/*
 * Keeps the order of the puzzle's pieces and answers questions about it. A piece's ID is its home
 * cell plus one, and the gap is whichever piece is invisible, so neither is stored separately.
 * Lookups share firstCell, whose noCell must not be used as an index.
 */
#include "levels/Level99/Level99Board.h"

namespace {

template <class Condition>
int firstCell(Condition holds)
{
    for (int cell = 0; cell < Level99Board::cells; ++cell)
        if (holds(cell))
            return cell;
    return Level99Board::noCell;
}

}

int Level99Board::neighbour(int cell, Swipe side)
{
    switch (side) {
    case Swipe::left: return cell % columns > 0 ? cell - 1 : noCell;
    // The column check keeps moves within a row: cell 3 has no right neighbour, although cell 4
    // exists.
    case Swipe::right: return cell % columns < columns - 1 ? cell + 1 : noCell;
    case Swipe::up: return cell >= columns ? cell - columns : noCell;
    case Swipe::down: return cell + columns < cells ? cell + columns : noCell;
    default: return noCell;
    }
}

bool Level99Board::createPieces()
{
    // Filled aside, so that a failure leaves the present pieces untouched.
    decltype(pieces) fresh;
    for (int cell = 0; cell < cells; ++cell) {
        fresh[cell] = Level99PuzzlePiece::create(cell + 1);
        if (!fresh[cell])
            return false;
    }
    pieces = fresh;
    return true;
}

void Level99Board::arrange(const Ids& ids)
{
    // Each swap settles one cell for good, as the IDs still wanted lie further on. This needs
    // every ID from 1 to 12 exactly once.
    for (int cell = 0; cell < cells; ++cell)
        swap(cell, cellOf(ids[cell]));
}

Level99Board::Ids Level99Board::ids() const
{
    Ids found;
    for (int cell = 0; cell < cells; ++cell)
        found[cell] = pieces[cell]->getID();
    return found;
}

int Level99Board::cellOf(int id) const
{
    return firstCell([&](int cell) { return pieces[cell]->getID() == id; });
}

int Level99Board::gap() const
{
    return firstCell([this](int cell) { return !pieces[cell]->isVisible(); });
}

int Level99Board::firstMisplaced() const
{
    return firstCell([this](int cell) { return !isHome(cell); });
}

int Level99Board::countMisplaced() const
{
    int count = 0;
    // When all visible pieces are home the gap is too, so 0 means solved.
    for (int cell = 0; cell < cells; ++cell)
        count += pieces[cell]->isVisible() && !isHome(cell);
    return count;
}
