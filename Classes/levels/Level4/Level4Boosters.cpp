#include "levels/Level4/Level4.h"

namespace {

constexpr float hopSeconds = 0.25f;             // of the rocket

}

// What the base doesn't do. Shield and potion only matter when a fish touches Mox.

/// From the last pillar a rocket only flies back for the first brain.
bool Level4::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterRocket || currentPlatform != lastPlatform || !firstBrain->collected;
}

/// In a jump, the swipe that a hint asks for would count for nothing. A potion from the card would run out under the hand.
bool Level4::canBegin(GVBoosterType type) const
{
    if (type == BoosterPotion)
        return !isHintActive;
    return type != BoosterHint || mox->runningActions() == 0;
}

/// A rescue leaves slow motion the rest of its time.
bool Level4::outlasts(GVBoosterType running, GVBoosterType coming) const
{
    return running == BoosterSlowMo && coming == BoosterRespawn;
}

void Level4::addBoosterToLevel(GVBoosterType type)
{
    if (type == BoosterSkip)
        openShop();
    GVLevel::addBoosterToLevel(type);
}

void Level4::enableRespawn()
{
    currentPlatform = previousPlatform;
    mox->stand(positionByTag(currentPlatform));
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
    jumpTo(next, hopSeconds);
}

void Level4::disableRocket()
{
    GVLevel::disableRocket();
    cancel(&Level4::jumpToNextPlatform);
    grantGrace(hopSeconds);                     // cut short, he is still over the water
}

// The hint: the world waits for the swipe that the hand shows.

void Level4::enableQuestion()
{
    GVLevel::enableQuestion();
    pauseEverthingOnScreen();
    handDirection = brainWaits() ? toLeft : toRight;
    showCue(lake->createHand(handDirection == toRight));
}
