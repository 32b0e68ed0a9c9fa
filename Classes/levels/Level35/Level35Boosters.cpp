#include "levels/Level35/Level35.h"

/// A potion's time is for the climb.
bool Level35::canBegin(GVBoosterType type) const
{
    return type != BoosterPotion || (hasTouched && !waitsForTouch);
}

void Level35::enableRespawn()
{
    moxRig->stopAnimateDeath();
    background->stopMovement();
    waitsForTouch = true;
    if (lastHitKind == Level35BG::Hit::enemy || !findFreePlaceSideways())
        findFreePlaceBelow();
    placeMox();
    GVLevel::enableRespawn();
}

/// Away from the nearer wall. When the whole row is closed, Mox is left in its middle.
bool Level35::findFreePlaceSideways()
{
    const float width = size().width;
    float& x = background->moxActualPosition.x;
    const float step = (x < 0.5f * width ? 0.04f : -0.04f) * width;
    for (x += step; x >= 0 && x <= width; x += step)
        if (!background->checkCollisionsRocket())
            return true;
    x = 0.5f * width;
    return false;
}

/// The foot of the cliff is always free.
void Level35::findFreePlaceBelow()
{
    do
        background->lowerMox(0.15f * size().height);
    while (background->checkCollisionsRocket());
}

void Level35::enableRocket()
{
    GVLevel::enableRocket();
    const float height = background->moxActualPosition.y;
    rocketTargetHeight = static_cast<int>(height + 0.5f * (winHeight() - height));
    background->increaseSpeed();
}

void Level35::disableRocket()
{
    GVLevel::disableRocket();
    background->stopMovement();
    waitsForTouch = true;
}

void Level35::enableSloMo()
{
    GVLevel::enableSloMo();
    background->stopMovement();
    background->enableSlowMoOnMonsters();
}

void Level35::disableSloMo()
{
    GVLevel::disableSloMo();
    background->stopMovement();
    background->disableSlowMoOnMonsters();
}

/// It is over at once, and so has no flag and no icon. The enemies fly on while he hangs and watches.
void Level35::enableQuestion()
{
    background->stopMovement();
    waitsForTouch = true;
    showTiltTutorial();
}
