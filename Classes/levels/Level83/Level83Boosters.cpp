#include "levels/Level83/Level83.h"

namespace {

constexpr float normalCrossing = 4, slowCrossing = 8;   // seconds for what is left of the birds' ways

}

/// A rocket in the last rows would have none to pass.
bool Level83::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterRocket || rocketRows() > 0;
}

/// A shield without glow takes the next hit.
void Level83::enableRespawn()
{
    isShieldActive = true;
    GVLevel::enableRespawn();
}

void Level83::enableRocket()
{
    removeHint();
    cancel(&Level83::endRocket);
    GVLevel::enableRocket();
    rocketEndRow = shaftWorld->rowsAbove(moxRig) + rocketRows();
}

/// Flame and speed go first; he is safe a little longer.
void Level83::checkRocketEnd()
{
    if (shaftWorld->rowsAbove(moxRig) < rocketEndRow)
        return;
    shaftWorld->updateBirdMovement(normalCrossing);
    if (!isRocketFlying())
        return;
    moxRig->stopAnimateRocket();
    after(0.8f, &Level83::endRocket);
}

void Level83::disableRocket()
{
    GVLevel::disableRocket();
    shaftWorld->updateBirdMovement(normalCrossing);
}

void Level83::enableSloMo()
{
    GVLevel::enableSloMo();
    shaftWorld->updateBirdMovement(slowCrossing);
}

void Level83::disableSloMo()
{
    GVLevel::disableSloMo();
    shaftWorld->updateBirdMovement(normalCrossing);
}

void Level83::enableQuestion()
{
    GVLevel::enableQuestion();
    showTiltTutorial(shaftWorld->checkHint(moxRig));
    wait = Wait::hint;
    targetX = moxRig->position().x;
}
