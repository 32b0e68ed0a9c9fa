/*
 * Fills the window with the floor and lays a platform along its lower and upper edge, each
 * stretched by the ratio of window to floor picture.
 */
#include "levels/Level39/Level39BG.h"

#include "GVLevel.h"
#include "levels/shared/Backdrop.h"

bool Level39BG::init()
{
    if (!Layer::init())
        return false;
    addBackground();
    addHeader();
    addFooter();
    return true;
}

void Level39BG::addBackground()
{
    Backdrop* floor = Backdrop::create("Level39-background.jpg");
    // Must be set before header and footer are added, because addPlatform() scales its halves by
    // it.
    measure = {size().width / floor->size().width, floor->fitHeight()};
    add(floor);
}

/// Of two halves that mirror each other.
void Level39BG::addPlatform(const std::string& picture, float y, bool upsideDown)
{
    for (const bool isRight : {false, true}) {
        Sprite* half = GVLevel::addPicture(this, picture, 0, {(isRight ? 0.75f : 0.25f) * size().width, y * size().height});
        half->setScale(measure.x, measure.y);
        half->setFlippedX(isRight);
        half->setFlippedY(upsideDown);
    }
}
