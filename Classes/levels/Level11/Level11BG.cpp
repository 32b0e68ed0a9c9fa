/*
 * Draws a river from two tiled pictures that each update moves by the same step, one right and the
 * other left.
 */
#include "levels/Level11/Level11BG.h"

bool Level11BG::init()
{
    if (!Layer::init())
        return false;
    background = addTiles("Level11-background.png");
    overlay = addTiles("Level11-backgroundOverlay.png");
    return true;
}

Backdrop* Level11BG::addTiles(const std::string& picture)
{
    Backdrop* tiles = Backdrop::create(picture, Backdrop::repeated);
    tiles->fitHeight();
    tiles->alignLeft();
    add(tiles);
    return tiles;
}

void Level11BG::update(float seconds)
{
    // At speed 2 in a window 800 wide this is 100 points a second.
    const float step = 0.25f * size().width / speed * seconds;
    background->scrollBy({step, 0});
    overlay->scrollBy({-step, 0});
}
