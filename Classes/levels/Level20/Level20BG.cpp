/*
 * Lays out the shore's pictures by one common scale, found by fitting the ground to the window's
 * width. initWithBG returns it, and the caller must pass it on to the bushes and circles.
 */
#include "levels/Level20/Level20BG.h"

#include "GVLevel.h"
#include "levels/shared/Backdrop.h"

float Level20BG::initWithBG()
{
    Backdrop* ground = Backdrop::create("Level20-background.png");
    const float scale = ground->fitWidth();
    ground->setAnchor(0.025f * scale, 0.5f);
    ground->setPosition(at(0.015f, 0.5f));
    add(ground);
    return scale;
}

void Level20BG::initWithBushes(float level20BgScale)
{
    const auto [width, height] = size();
    Sprite* side = GVLevel::addPicture(this, "Level20-sideBushes.png", 0, {width, height / 2}, 1, {1, 0.5f});
    // Fitted to the window's height instead: a picture 300 points high gets 2 in a window of 600.
    side->setScale(height / side->size().height);
    GVLevel::addPicture(this, "Level20-topBushes.png", 0, {width, height}, 0.75f * level20BgScale, {1, 1});
    GVLevel::addPicture(this, "Level20-bottomBushes.png", 0, {width, 0}, 0.75f * level20BgScale, {1, 0});
}

bool Level20Circles::init(float level20BgScale)
{
    if (!Sprite::init())
        return false;
    Sprite* circle = GVLevel::addPicture(this, "Level20-smallcircle.png", 0, {0, 0}, level20BgScale, {0.5f, 0});
    circle->setOpacity(100);
    // The picture is a child, so its scaled size must be passed on to the circle itself.
    setSize(circle->boundingBox().size());
    return true;
}
