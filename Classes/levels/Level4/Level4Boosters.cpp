#include "levels/Level4/Level4.h"

// What the base doesn't do. Shield and potion only matter when a fish touches Mox.

void Level4::addBoosterToLevel(GVBoosterType type)
{
    if (type == BoosterSkip)
        openShop();
    GVLevel::addBoosterToLevel(type);
}

void Level4::enableRespawn()
{
    resetMox();
    currentPlatform = previousPlatform;
    mox->setPosition(positionByTag(currentPlatform));
    exitArrow->setShown(currentPlatform == lastPlatform);
    GVLevel::enableRespawn();
}

void Level4::enableSloMo()
{
    GVLevel::enableSloMo();
    setFishSpeed(0.5f);
}

void Level4::disableSloMo()
{
    GVLevel::disableSloMo();
    setFishSpeed(1);
}

// The rocket hops from pillar to pillar, first back to a brain that waits.

bool Level4::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterRocket || currentPlatform != lastPlatform || !firstBrain->collected;
}

void Level4::enableRocket()
{
    GVLevel::enableRocket();
    moveMoxOnRocket();
}

void Level4::moveMoxOnRocket()
{
    rocketJumpsDone = 0;
    if (firstBrain->collected)
        rocketTargetJumps = (5 - currentPlatform) / 2;
    else if (!brainWaits())
        rocketTargetJumps = (10 - currentPlatform) / 2;
    else
        rocketTargetJumps = currentPlatform == lastPlatform ? 4 : (3 + currentPlatform) / 2;
    every(0.5f, &Level4::jumpToNextPlatform);
}

void Level4::jumpToNextPlatform()
{
    const int next = currentPlatform + (brainWaits() ? -1 : 1);
    if (isDecided() || rocketJumpsDone == rocketTargetJumps || next < 0 || next > lastPlatform) {
        disableRocket();
        return;
    }
    ++rocketJumpsDone;
    mox->stopActions();
    jumpTo(next, 0.25f);
}

void Level4::disableRocket()
{
    GVLevel::disableRocket();
    cancel(&Level4::jumpToNextPlatform);
}

// The hint: the world waits for the swipe that the hand shows.

void Level4::enableQuestion()
{
    GVLevel::enableQuestion();
    pauseEverthingOnScreen();
    showTippoHand(brainWaits() ? toLeft : toRight);
}

void Level4::disableQuestion()
{
    GVLevel::disableQuestion();
    removeTippoHand();
    resumeEverythingOnScreen();
}

void Level4::showTippoHand(Direction direction)
{
    handDirection = direction;
    add(lake->createHand(direction == toRight), 48, handTag);
}
