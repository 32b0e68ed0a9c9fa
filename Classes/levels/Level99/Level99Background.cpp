#include "levels/Level99/Level99Background.h"

#include "GVLevel.h"

/// Places are cut to whole points, so the tiles overlap a little and leave no seams.
bool Level99Background::init()
{
    if (!Layer::init())
        return false;
    const float width = size().width;
    const float side = 0.1f * width;
    for (float y = 0; y < width; y = std::trunc(y + side)) {
        for (float x = 0; x < width; x = std::trunc(x + side)) {
            Sprite* tile = GVLevel::addPicture(this, "Level99-BackgroundPiece.png", 0, {x, y}, 1, {0, 0});
            tile->setScale(side / tile->size().width);
        }
    }
    return true;
}
