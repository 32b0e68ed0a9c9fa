/*
 * Builds a bee from three parts with white twins and scales it by its body; both loops take their
 * pace from `period`.
 */
#include "actors/BeeMonster.h"

void BeeMonster::setupChildSprites()
{
    wing      = addTwinned("Common-bee_wing0", {0.5f, 0.5f}, {64.25f, 141.25f});
    body      = addTwinned("Common-bee_0",     {0.5f, 0.5f}, {0, 0});
    lowerBody = addTwinned("Common-bee_1",     {0.5f, 0.5f}, {-2.75f, -123.25f}, -8.77f);
}

void BeeMonster::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body.front(), referenceWidth * 0.12);
}

void BeeMonster::animateFlying()
{
    runOnAll(wing, loop::swing(period, -30));
    // A round lasts 1.25 periods: at 0.1 seconds, 0.05 to shrink, 0.05 of waiting, 0.025 to
    // stretch again.
    runOnAll(lowerBody, act::forever(act::sequence(
        act::scaleTo(period / 2, 1, 0.9f), act::wait(period / 2), act::scaleTo(period / 4, 1, 1))));
}

Rect BeeMonster::getBoundingBox() const
{
    return hitBox(body.front());
}
