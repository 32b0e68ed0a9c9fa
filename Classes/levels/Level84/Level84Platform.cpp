/*
 * Takes its size from the scaled picture, so the landing test follows the scale.
 */
#include "levels/Level84/Level84Platform.h"

#include "GVLevel.h"

bool Level84Platform::init(float scale)
{
    setSize(GVLevel::addPicture(this, "Level84-Platform.png", 0, {}, scale)->boundingBox().size());
    return true;
}

bool Level84Platform::takes(float x, float feet) const
{
    if (std::abs(x - position().x) >= size().width / 2)
        return false;
    logLine("IN WIDTH RANGE");
    // A platform 40 high at 1000 takes feet above 1000 and below 1060.
    if (feet <= position().y || feet >= position().y + 1.5f * size().height)
        return false;
    logLine("IN HEIGHT RANGE");
    return true;
}
