/*
 * Lets one finger drag a block along its single axis, in whole points and within fixed shares of
 * the window. Each accepted move first stores the position, so that undoMove can take back that
 * one step when the level finds an overlap.
 */
#include "levels/Level85/Level85Block.h"

namespace {

constexpr const char* blockPictures[] = {
    "block1.png", "block2.png", "block3.png", "block4.png",
    "block_horizontal_long.png", "block_horizontal_short.png", "block_vertical_long.png", "block_vertical_short.png",
};

// Its middle stays strictly between these shares of the window.
constexpr float minX = 0.05f, maxX = 0.95f, minY = 0.2f, maxY = 0.95f;

}

bool Level85Block::init(Vec2 position, BlockType type)
{
    if (!Sprite::init())
        return false;
    blockType = type;
    setPicture(blockPictures[type]);
    setName("birdieblock");
    setPosition(position);
    return true;
}

bool Level85Block::touchMoveEvent(const Touch& touch)
{
    if (!finger.move(touch))
        return false;
    previousPosition = position();
    // The first move after a press counts as zero. Later ones lose their fractions: 3.7 gives 3,
    // and -3.7 gives -3.
    const Vec2 way = std::exchange(isFollowing, true) ? finger.lastMove() : Vec2{};
    const auto [width, height] = stage().windowSize();
    const auto [x, y] = position() + Vec2{std::trunc(way.x), std::trunc(way.y)};
    // A step past a limit is dropped whole, not shortened to reach it.
    if (isVertical() && y > minY * height && y < maxY * height)
        setY(y);
    else if (!isVertical() && x > minX * width && x < maxX * width)
        setX(x);
    return true;
}

void Level85Block::touchEndEvent(const Touch& touch)
{
    if (finger.lift(touch))
        isFollowing = false;
}
