/*
 * Adds two wheels at a given height and turns them without end, a full turn in 3 seconds, the
 * direction's sign choosing the way.
 */
#include "actors/WheeledMonster.h"

void WheeledMonster::addWheels(float height)
{
    for (const float x : {-93.34f, 101.25f})
        wheels.push_back(addPart("Common-wheel1.png", {0.5f, 0.5f}, {x, height}));
}

void WheeledMonster::animateWheels(BoxMoveDirection direction)
{
    runOnAll(wheels, act::forever(act::rotateBy(0.75f, 90 * direction)));
}
