/*
 * Makes a piece from an id between 1 and the number of cells, failing without its picture, and
 * slides it by whole cells in half a second.
 */
#include "levels/Level99/Level99PuzzlePiece.h"

#include "levels/Level99/Level99Board.h"

bool Level99PuzzlePiece::init(int id)
{
    this->id = id;
    if (id < 1 || id > Level99Board::cells || !Sprite::init())
        return false;
    setPicture(getImageName());
    return frame() != nullptr;
}

void Level99PuzzlePiece::moveByCells(float right, float up)
{
    const auto [width, height] = stage().windowSize();
    run(act::moveBy(0.5f, {right * width / Level99Board::columns, up * height / Level99Board::rows}));
}
