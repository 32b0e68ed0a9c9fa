/*
 * Seats a helmet on a car with wheels, and swells or shrinks the helmet alone.
 */
#include "actors/MonsterHelmet.h"

void MonsterHelmet::setupChildSprites()
{
    helmetSprite = addPart("Common-monster-helmet.png", {0.5f, 0.5f}, {0, 0});
    addPart("Common-car1.png",                          {0.5f, 0.5f}, {-1.52f, -192.62f});
    addWheels(-268);
}

void MonsterHelmet::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(helmetSprite, referenceWidth * 0.12);
}

void MonsterHelmet::scaleUpMonsterHead()
{
    // Read before the swelling starts, so that scaleDownMonsterHead can return to it; the two are
    // to be called in turn.
    helmetScale = helmetSprite->scale();
    helmetSprite->run(act::scaleBy(0.3f, 1.2f));
}

void MonsterHelmet::scaleDownMonsterHead()
{
    helmetSprite->run(act::scaleTo(0.05f, helmetScale));
}
