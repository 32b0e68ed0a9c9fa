#include "actors/VenusMonster.h"

namespace {

constexpr int bobTag = 10;

}

void VenusMonster::setupChildSprites()
{
    addPart("Common-monster0.png",              {0.5f, 0.5f}, {0, 0});
    leftJaw = addPart("Common-monster1.png",    {1, 0},       {-21.5f, 227});
    rightJaw = addPart("Common-monster2 2.png", {0.11f, 0},   {-26.5f, 226});
    bobbing = Node::create();
    add(bobbing);
}

void VenusMonster::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(leftJaw, referenceWidth * 0.04);
}

void VenusMonster::animateHungry(float)
{
    animateUpAndDown(0.8f, 20);
    animateMouthBiting(0.8f, -10, leftJaw);
    animateMouthBiting(0.8f, 10, rightJaw);
}

void VenusMonster::animateSnapping(float)
{
    animateUpAndDown(0.4f, 40);
    animateMouthBiting(0.4f, -20, leftJaw);
    animateMouthBiting(0.4f, 20, rightJaw);
}

void VenusMonster::animateUpAndDown(float period, float distance)
{
    setY(position().y - distanceToResetMoveBy());
    stopActions();
    bobbing->stopActions();
    bobbing->setPosition(0, 0);
    runOnAll({this, bobbing}, loop::bob(period, {0, distance}), bobTag);
}

float VenusMonster::distanceToResetMoveBy() const
{
    return isRunning(bobTag) ? bobbing->position().y : 0;
}

void VenusMonster::animateMouthBiting(float period, float degrees, Sprite* jaw)
{
    jaw->run(act::forever(act::sequence(act::rotateTo(period / 2, degrees), act::rotateTo(period / 2, -degrees))));
}
