/*
 * Builds two layers of pond scenery: ripples that scroll left on each update, and plants set once
 * from a table. The ripples stand still until startMovement turns updates on.
 */
#include "levels/Level17/Level17Pond.h"

#include "GVLevel.h"

namespace {

/// Places in shares of the window.
constexpr struct { const char* picture; Vec2 anchor; Vec2 place; } plants[] = {
    {"Level17_Plant1.png",  {1, 0}, {1,       0}},
    {"Level17_Plant2.png",  {0, 0}, {0.6f,    1}},
    {"Level17_Plant3.png",  {0, 1}, {0.36f,   1}},
    {"Level17_Plant4.png",  {0, 0}, {0.055f,  0}},
    {"Level17_Plant5.png",  {0, 1}, {0.26f,   1}},
    {"Level17_Plant6.png",  {1, 0}, {1,       0.44f}},
    {"Level17_Plant7.png",  {0, 1}, {0.38f,   1}},
    {"Level17_Plant8.png",  {1, 1}, {1,       1}},
    {"Level17_Plant9.png",  {0, 1}, {0,       1}},
    {"Level17_Plant10.png", {1, 0}, {1,       0.118f}},
    {"Level17_Plant11.png", {0, 1}, {0.65f,   1}},
    {"Level17_Plant12.png", {0, 1}, {0.8369f, 1}},
    {"Level17_Plant13.png", {0, 0}, {0,       0.07f}},
};

}

bool Level17Waves::init()
{
    if (!Layer::init())
        return false;
    ripples = Backdrop::create("Level17_BrightRipples.png");
    ripples->fitHeight();
    ripples->alignLeft();
    add(ripples);
    return true;
}

void Level17Waves::update(float seconds)
{
    // rippleSpeed is the time for a quarter of the width, so a larger value is slower and zero is
    // not allowed. With a width of 1024 and a value of 2, the ripples go 128 points a second.
    ripples->scrollBy({-0.25f * size().width / rippleSpeed * seconds, 0});
}

bool Level17Shrubbery::init()
{
    if (!Layer::init())
        return false;
    const auto [width, height] = size();
    // The plants are full size in a window 2048 wide and half size at 1024.
    const float plantScale = width / 2048;
    for (const auto& [picture, anchor, place] : plants)
        GVLevel::addPicture(this, picture, 0, {place.x * width, place.y * height}, plantScale, anchor);
    return true;
}
