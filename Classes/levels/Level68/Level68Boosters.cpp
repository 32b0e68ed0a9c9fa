// Shield, potion and Respawn turn a fall into a rescue; the rocket taps for the player.

#include "levels/Level68/Level68.h"

namespace {

constexpr int rocketTally = 70;                 // a second of potion or slow motion counts one

}

/// From the start on, the monsters need longer to win than a potion lasts: it waits until they are half way.
bool Level68::canBegin(GVBoosterType type) const
{
    return type != BoosterPotion || ropeSteps >= stepsToLine / 2;
}

void Level68::enableRespawn()
{
    GVLevel::enableRespawn();
    playerFallIntoPitComplete();
}

void Level68::enableRocket()
{
    GVLevel::enableRocket();
    rocketTargetSteps = (ropeSteps - stepsToLine) / 2.0f;       // half way to the win
    boosterTally += rocketTally;
}

void Level68::enableQuestion()
{
    GVLevel::enableQuestion();
    hand->animateTap(5);
}

/// A potion that was on when the fall began still saves.
void Level68::boosterTimeIsUp(GVBoosterType type)
{
    if (type == BoosterPotion && isLossOpen())
        isPotionOverdue = true;
    else
        GVLevel::boosterTimeIsUp(type);
}

void Level68::spendProtection()
{
    boosterShieldUsed();
    if (isPotionOverdue)
        disablePotion();
}

void Level68::disablePotion()
{
    GVLevel::disablePotion();
    isPotionOverdue = false;
    tallyTimer.resetValues();
}

void Level68::disableSloMo()
{
    GVLevel::disableSloMo();
    tallyTimer.resetValues();
}

void Level68::tallyBoosterSeconds()
{
    if (isPotionActive || isSlowMotionActive)
        boosterTally += static_cast<int>(tallyTimer.secondsPassedForCurrentSeconds(std::trunc(inGameTopBar->currentTime)));
}
