/*
 * Builds a snake's head with two or three feathers and a tongue, then tilts the head once while
 * the feathers wave without end.
 */
#include "actors/SnakeMonster.h"

#include "GVSingleton.h"

bool SnakeMonster::init(SnakeMonsterType type)
{
    // Stored before the base's init, because setupChildSprites decides by it whether the third
    // feather shows.
    this->type = type;
    return CommonNode::init();
}

void SnakeMonster::setupChildSprites()
{
    body     =  addPart("Common-snake_body.png",      {0.5f, 0.5f}, {0, 0});
    feathers = {addPart("Common-snake_feather01.png", {0.5f, 0},    {20, 10}),
                addPart("Common-snake_feather02.png", {1, 0},       {7, 10}),
                addPart("Common-snake_feather03.png", {1, 0},       {-10, -5})};
    feathers.back()->setVisible(type != twoFeathers);

    Sprite* tongue = GVSingleton::createCenteredSprite("Common-snake_tongue.png");
    tongue->setAnchor(1, 1);
    // The tongue is a child of the body, so its place is a share of the body's own size and it
    // turns along with the head.
    tongue->setPosition(0.73f * body->size().width, 0.05f * body->size().height);
    body->add(tongue);
}

void SnakeMonster::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body, referenceWidth * 0.05);
}

void SnakeMonster::animateHead()
{
    // The tilt stands outside the loop. With a period of 0.7 it takes 0.28 seconds, and a pass of
    // the feathers 0.25 + 0.35 + 0.42 + 0.35 = 1.37.
    body->run(act::rotateTo(period * 0.4f, -5));
    runOnAll(feathers, act::forever(act::sequence(act::wait(0.25f),
        act::rotateTo(period * 0.5f, -30), act::rotateTo(period * 0.6f, 50), act::rotateTo(period * 0.5f, -20))));
}

void SnakeMonster::animateHead(float delay, float period)
{
    startLoop(delay, period, this->period, [this] { animateHead(); });
}
