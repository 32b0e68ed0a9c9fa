/*
 * Makes a rocket flicker by swapping its whole picture, under a tag so that stopping spares other
 * actions on the sprite.
 */
#include "actors/CommonRocketTop.h"

namespace {

constexpr int flameTag = 10901;

}

void CommonRocketTop::setupChildSprites()
{
    rocket = addPart("Common-rocket_top1.png");
}

void CommonRocketTop::setupInitialScale(float width)
{
    scaleToPartWidth(rocket, width);
}

void CommonRocketTop::startAnimation()
{
    rocket->run(loop::frames(pictures("Common-rocket_top%d.png", 1, 6), 0.1f), flameTag);
}

void CommonRocketTop::stopAnimation()
{
    rocket->stopActions(flameTag);
}
