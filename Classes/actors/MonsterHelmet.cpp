#include "actors/MonsterHelmet.h"

void MonsterHelmet::setupChildSprites()
{
    helmet = addPart("Common-monster-helmet.png", {0.5f, 0.5f}, {0, 0});
    addPart("Common-car1.png",                    {0.5f, 0.5f}, {-1.52f, -192.62f});
    addWheels(-268);
}

void MonsterHelmet::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(helmet, referenceWidth * 0.12);
}

void MonsterHelmet::scaleUpMonsterHead()
{
    helmetScale = helmet->scale();
    helmet->run(act::scaleBy(0.3f, 1.2f));
}

void MonsterHelmet::scaleDownMonsterHead()
{
    helmet->run(act::scaleTo(0.05f, helmetScale));
}
