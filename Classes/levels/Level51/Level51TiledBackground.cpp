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
}

void Level51TiledBackground::addTile(Sprite* sprite)
{
    add(sprite);
    tiles.push_back(sprite);
}

void Level51TiledBackground::moveTiles()
{
    const float margin = 1.5f * tileSize.width;
    const float span = (tilesInWindow + 3) * tileSize.width;
    grid->scrollBy(speed);
    for (Sprite* tile : tiles) {
        Vec2 place = tile->position() + speed;
        if (place.x >= size().width + margin)
            place.x -= span;
        else if (place.x <= -margin)
            place.x += span;
        tile->setPosition(place);
    }
}
