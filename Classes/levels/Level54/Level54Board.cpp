/*
 * Keeps the grid of pieces, finds chains in it and refills it after one is taken. The array of
 * pieces is the truth for the rules, while the holders own the piece nodes and fix their places,
 * so a change of kind always goes through setPiece. commitSelection drops each column onto the
 * cells of the chain, which leaves gaps at the top, and then fills those with random pieces.
 * solveSequnce joins search and removal for play without a finger.
 */
#include "levels/Level54/Level54Board.h"

#include "GVLevel.h"

namespace {

// In the order of Kind, whose first value, none, has no row; hence the kind - 1 in each lookup.
constexpr struct { const char* name; const char* picture; } kinds[] = {
    {"coin",    "Level54_coin.png"},
    {"monster", "Level54-monster.png"},
    {"cap",     "Level54-blueCap.png"},
    {"bird",    "Level54_babyBird.png"},
    {"brain",   "Level54_brain.png"},
};

/// In the order in which the search tries them.
constexpr struct { int dx, dy; } directions[] = {{-1, 0}, {0, -1}, {-1, -1}, {1, -1}, {1, 0}, {0, 1}, {-1, 1}, {1, 1}};

Level54Piece::Kind randomKind()
{
    return static_cast<Level54Piece::Kind>(1 + randomNumber() % std::size(kinds));
}

}

bool Level54Piece::init(Kind kind)
{
    if (kind < coin || kind > brain || !Sprite::init())
        return false;
    this->kind = kind;
    setPicture(kinds[kind - 1].picture);
    setAnchor(0, 0);
    setScale(0.65f);
    return true;
}

std::string Level54Piece::getName() const
{
    return kinds[kind - 1].name;
}

Level54Piece::Kind Level54Piece::getId(const std::string& name)
{
    for (int id = coin; id <= brain; ++id)
        if (name == kinds[id - 1].name)
            return static_cast<Kind>(id);
    return none;
}

bool Level54Board::init()
{
    const float width = stage().windowSize().width;
    for (int cell = 0; cell < cellCount; ++cell) {
        Sprite* tile = GVLevel::addPicture(this, "Level54_Block.png", 0, {}, 1, {0, 0});
        // A tile is 1.04 * 0.7 / 10 = 7.28% of the window's width, so ten columns reach from 14%
        // to 86.8%.
        tile->setScale(1.04f * 0.7f * width / (columns * tile->size().width));
        const Size cellSize = tile->boundingBox().size();
        tile->setPosition(0.14f * width + columnOf(cell) * cellSize.width, rowOf(cell) * cellSize.height);

        Node* holder = holders[cell] = Node::create();
        holder->setSize(tile->size());
        holder->setScale(tile->scale());
        holder->setPosition(tile->position());
        add(holder, 1);
    }
    addPieces();
    return true;
}

void Level54Board::addPieces()
{
    for (int cell = 0; cell < cellCount; ++cell)
        setPiece(cell, randomKind());
}

Level54Board::Cells Level54Board::getNeighbours(int cell)
{
    Cells neighbours;
    for (const auto& [dx, dy] : directions) {
        const int x = columnOf(cell) + dx;
        const int y = rowOf(cell) + dy;
        // Column and row are tested apart, since plain cell numbers run on: 5 is the top of the
        // first column and 6 the bottom of the next. Cell 0 gives 6, 1, 7, in the order of
        // directions, on which nextOnWalk relies.
        if (x >= 0 && x < columns && y >= 0 && y < rows)
            neighbours.push_back(x * rows + y);
    }
    return neighbours;
}

Level54Board::Cells Level54Board::cellsAt(Vec2 point, float side) const
{
    const Rect square{point.x - side / 2, point.y - side / 2, side, side};
    Cells met;
    for (int cell = 0; cell < cellCount; ++cell) {
        // The two bars of the cross are each a fifth of the cell thick and run its full height or
        // width. Cells come out in rising order.
        const auto [x, y, width, height] = boxOf(cell);
        if (square.intersects({x + 0.4f * width, y, 0.2f * width, height}) || square.intersects({x, y + 0.4f * height, width, 0.2f * height}))
            met.push_back(cell);
    }
    return met;
}

bool Level54Board::areAlike(const Cells& cells) const
{
    return std::ranges::all_of(cells, [&](int cell) { return kindAt(cell) == kindAt(cells.front()); });
}

// The search: one greedy walk from each cell, never into a cell that any walk has seen

Level54Board::Cells Level54Board::findSequnce() const
{
    // Shared by all walks, so a cell may start its own walk after another has passed it, but is
    // not entered again. An empty result therefore means that these walks found nothing, not that
    // no chain exists.
    Marks visited;
    for (int start = 0; start < cellCount; ++start) {
        Cells path;
        for (int cell = start; cell >= 0; cell = nextOnWalk(cell, visited)) {
            visited.set(cell);
            path.push_back(cell);
        }
        if (path.size() >= 3)
            return path;
    }
    return {};
}

/// The first that fits; if that is a diagonal step, the last straight one is better.
int Level54Board::nextOnWalk(int cell, const Marks& visited) const
{
    const auto isStraight = [=](int other) { return columnOf(other) == columnOf(cell) || rowOf(other) == rowOf(cell); };
    Cells open = getNeighbours(cell);
    std::erase_if(open, [&](int other) { return visited[other] || kindAt(other) != kindAt(cell); });
    if (open.empty())
        return -1;
    // If cell 7 has alike, unseen neighbours 0, 13 and 8, in this order, the first is diagonal and
    // the last straight one, 8, is taken. With only 0 and 12, both diagonal, it is 0.
    const auto lastStraight = std::find_if(open.rbegin(), open.rend(), isStraight);
    return isStraight(open.front()) || lastStraight == open.rend() ? open.front() : *lastStraight;
}

// Changes

Level54Piece* Level54Board::setPiece(int cell, Level54Piece::Kind kind)
{
    // The holder drops the old node here, so pointers to the former piece must not be used
    // afterwards.
    holders[cell]->removeChildren();
    pieces[cell] = Level54Piece::create(kind);
    holders[cell]->add(pieces[cell]);
    return pieces[cell];
}

void Level54Board::commitSelection(Cells chain)
{
    // The chain must not be empty, as both results are dereferenced.
    const int top = *std::ranges::max_element(chain, {}, rowOf);
    const int bottom = *std::ranges::min_element(chain, {}, rowOf);

    // In the columns of these two, pictures fall as far as the chain reaches there; elsewhere by one cell.
    std::array<int, columns> falls;
    // Only for the pictures: the upright chain 0, 1, 2 gives its column 3, the level chain 0, 6,
    // 12 gives 1 to each.
    falls.fill(1);
    for (const int cell : chain)
        for (const int end : {top, bottom})
            if (columnOf(cell) == columnOf(end))
                falls[columnOf(end)] = std::max(falls[columnOf(end)], std::abs(cell - end) + 1);

    // From the top down, because each drop shifts what lies above. Taking cell 0 of the chain 0,
    // 1, 2 first would move the other two down, and their numbers would then point at the wrong
    // pieces.
    std::ranges::sort(chain, std::greater{}, rowOf);
    for (const int cell : chain)
        dropColumn(cell, falls[columnOf(cell)]);
    for (int cell = 0; cell < cellCount; ++cell)
        if (!pieces[cell])
            addNewPiece(cell, rowOf(top) - rowOf(bottom));
}

/// Onto this cell, whose piece goes.
void Level54Board::dropColumn(int cell, int cellsHigh)
{
    // Pieces are made anew one cell lower rather than moved. A further drop in the same column
    // replaces them again, so cellsHigh has to be the whole fall, not one step of it.
    for (; rowOf(cell) < rows - 1 && pieces[cell + 1]; ++cell) {
        Level54Piece* piece = setPiece(cell, kindAt(cell + 1));
        piece->setY(std::trunc(holders[0]->size().height) * cellsHigh);
        piece->run(act::moveTo(0.5f, {}));
    }
    std::exchange(pieces[cell], nullptr)->removeFromParent();
}

void Level54Board::addNewPiece(int cell, int span)
{
    Level54Piece* piece = setPiece(cell, randomKind());
    piece->setY(std::trunc(holders[0]->size().height * span + stage().windowSize().height - boxOf(0).height * columnOf(cell)));
    piece->run(act::moveTo(1, {}));
}

void Level54Board::solveSequnce()
{
    const Cells path = findSequnce();
    if (!path.empty())
        commitSelection({path.begin(), path.begin() + 3});
}
