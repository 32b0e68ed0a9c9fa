/*
 * Builds a pink or blue monster and animates it on two levels: the bobbing moves the whole node,
 * while each wing swings as a sprite of its own, so the motions add up. animateFlying starts them
 * together, and its delayed form hands that call to startLoop.
 */
#include "actors/MonsterFlying.h"

bool MonsterFlying::init(MonsterFlyingColor color)
{
    // setupChildSprites chooses the pictures by this colour, so it has to be stored before that
    // runs.
    this->color = color;
    return CommonNode::init();
}

void MonsterFlying::setupChildSprites()
{
    const std::string monster = color == pink ? "Common-pinkmonsterFly" : "Common-bluemonsterFly";
    head = addPart(monster + "_head.png",           {0.5f, 0},      {0, -20});
    addPart("Common-monsterFly_eye.png",            {0.5f, 0.5f},   {-98, 40});
    body = addPart(monster + "_body.png",           {0.5f, 1},      {0, 0});
    leftWing = addPart(monster + "_leftwing.png",   {0.15f, 0.35f}, {85, 35});
    rightWing = addPart(monster + "_rightwing.png", {0.2f, 0.3f},   {100, 30});
    legs = addPart("Common-monsterFly_legs.png",    {0.5f, 1},      {-30, -80});
}

void MonsterFlying::resetPositions()
{
    CommonNode::resetPositions();
    head->setRotation(-5);
    body->setRotation(-10);
    legs->setRotation(-15);
}

void MonsterFlying::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(head, referenceWidth * 0.135);
}

void MonsterFlying::animateFlying()
{
    animateBounce();
    animateWings();
}

void MonsterFlying::animateFlying(float delay, float period)
{
    startLoop(delay, period, this->period, [this] { animateFlying(); });
}

void MonsterFlying::animateBounce()
{
    run(loop::bob(period, {0, 20}));
}

void MonsterFlying::animateWings()
{
    animateLeftWing();
    animateRightWing();
}

void MonsterFlying::animateLeftWing()
{
    // With a period of 0.8 s a beat takes 0.16 s. The right wing turns the opposite way, by -70
    // degrees.
    leftWing->run(loop::swing(period / 5, 90));
}

void MonsterFlying::animateRightWing()
{
    rightWing->run(loop::swing(period / 5, -70));
}
