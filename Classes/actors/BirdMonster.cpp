/*
 * Assembles a bird from five twinned parts and animates it in layers. The bob moves the whole
 * node, while wings and beak turn about their own anchors within it. These loops share `period`,
 * so a new one must be set before they start.
 */
#include "actors/BirdMonster.h"

#include "FullBoundingBox.h"

bool BirdMonster::init(BirdMonsterColor color)
{
    this->color = color;
    return CommonNode::init();
}

void BirdMonster::setupChildSprites()
{
    const std::string bird = color == red ? "Common-redbird" : "Common-bluebird";
    // Each wing is anchored at its lower inner corner, so that it turns about its root.
    leftWing  = addTwinned(bird + "_leftwing",   {1, 0},       {-65.25f, -11.75f});
    rightWing = addTwinned(bird + "_rightwing",  {0, 0},       {38.75f, -5.25f});
    body      = addTwinned(bird + "_body",       {0.5f, 0.5f}, {0, 0});
    lowerBeak = addTwinned("Common-beak_bottom", {1, 0.81f},   {-13, -41.25f});
    upperBeak = addTwinned("Common-beak_top",    {1, 0.39f},   {-12.5f, -34.75f});
}

void BirdMonster::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body.front(), referenceWidth * 0.055);
}

Rect BirdMonster::getBoundingBoxBird() const
{
    return fullBoundingBox(this);
}

void BirdMonster::animateFlying()
{
    animateBounce();
    animateWings();
    animateBeak();
}

void BirdMonster::animateBounce()
{
    // `reset` ends the bob where it stands: only the parts have homes, so the owner has to place
    // the bird again.
    run(loop::bob(period, {0, 20}));
}

void BirdMonster::animateWings()
{
    animateLeftWing();
    animateRightWing();
}

void BirdMonster::animateLeftWing()
{
    runOnAll(leftWing, loop::swing(period, 15));
}

void BirdMonster::animateRightWing()
{
    runOnAll(rightWing, loop::swing(period, -15));
}

void BirdMonster::animateTopBeak()
{
    runOnAll(upperBeak, loop::swing(period, 5));
}

void BirdMonster::animateBottomBeak()
{
    runOnAll(lowerBeak, loop::swing(period, -5));
}
