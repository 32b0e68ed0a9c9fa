/*
 * Scrolls a repeated picture by the speed last given to it, and carries along any sprites handed
 * to `addTile`. `init` lays the picture and schedules `moveTiles`, which shifts both by the same
 * amount and brings a sprite that has gone too far out on one side back in from the other.
 */
#include "levels/Level51/Level51TiledBackground.h"

namespace {

constexpr float tilesInWindow = 4;

}

bool Level51TiledBackground::init(const std::string& fileName)
{
    if (!Layer::init())
        return false;
    createTiles(fileName);
    every(0, &Level51TiledBackground::moveTiles);
    return true;
}

void Level51TiledBackground::createTiles(const std::string& fileName)
{
    grid = Backdrop::create(fileName, Backdrop::repeated, Backdrop::repeated);
    grid->fitWidth(1 / tilesInWindow);
    grid->setPosition(0, 0);
    add(grid);
    tileSize = grid->boundingBox().size();
    logLine("tileamount x %f y %f tilesize x %f y %f", tilesInWindow, size().height / tileSize.height, tileSize.width, tileSize.height);
}

void Level51TiledBackground::addTile(Sprite* sprite)
{
    add(sprite);
    tiles.push_back(sprite);
}

void Level51TiledBackground::moveTiles()
{
    const float margin = 1.5f * tileSize.width;
    // Seven tiles, which is the window's four and a margin of one and a half on either side. With
    // tiles of 240 the margin is 360 and the span 1680, so a sprite at -360 comes back at 1320,
    // just as far out on the right.
    const float span = (tilesInWindow + 3) * tileSize.width;
    grid->scrollBy(speed);
    for (Sprite* tile : tiles) {
        const Vec2 old = tile->position();
        Vec2 place = old + speed;
        if (place.x >= size().width + margin) {
            place.x -= span;
            logLine("Update1 Positions: Old(%f, %f), New(%f, %f) with Speed = (%f, %f)", old.x, old.y, place.x, place.y, speed.x, speed.y);
        } else if (place.x <= -margin) {
            place.x += span;
            logLine("Update2 Positions: Old(%f, %f), New(%f, %f) with Speed = (%f, %f)", old.x, old.y, place.x, place.y, speed.x, speed.y);
        }
        tile->setPosition(place);
    }
}
