#include "levels/Level5/Level5.h"

namespace {

constexpr float hopSeconds = 0.25f;             // of the rocket

}

bool Level5::acceptsBooster(GVBoosterType type) const
{
    return GVLevel::acceptsBooster(type) && (type != BoosterRocket || currentPlatform < lastPlatform);
}

/// In the air, the swipe that a hint asks for would count for nothing, and a raft that slows down would miss him. A potion
/// from the card would run out under the hand.
bool Level5::canBegin(GVBoosterType type) const
{
    if (type == BoosterPotion)
        return !isHintActive;
    return (type != BoosterHint && type != BoosterSlowMo) || moxStands();
}

// Back onto the platform that he left

void Level5::save()
{
    boosterShieldUsed();
    putMoxBack();
}

void Level5::enableRespawn()
{
    putMoxBack();
    GVLevel::enableRespawn();
}

void Level5::putMoxBack()
{
    mox->stand(positionByTag(previousPlatform));
    arriveOn(previousPlatform);
}

// Slow motion

void Level5::enableSloMo()
{
    GVLevel::enableSloMo();
    setPace();
}

void Level5::disableSloMo()
{
    if (!moxStands())                           // the raft that he had foreseen comes sooner now
        grantGrace(0.5f);
    GVLevel::disableSloMo();
    setPace();
}

// The rocket hops from platform to platform, first back to a brain that waits. The rafts lie still meanwhile.

void Level5::enableRocket()
{
    GVLevel::enableRocket();
    setPace();
    if (phase == Phase::flying)
        putMoxBack();
    if (moxWalkingOnRaft)
        stopWalking();
    moveMoxOnRocket();
}

void Level5::moveMoxOnRocket()
{
    rocketJumpsDone = 0;
    rocketTargetJumps = wayToGo() == toRight ? (14 - currentPlatform) / 2 : (9 + currentPlatform) / 2;
    every(0.4f, &Level5::jumpToNextPlatform);
}

void Level5::jumpToNextPlatform()
{
    const int next = currentPlatform + wayToGo();
    if (rocketJumpsDone == rocketTargetJumps || currentPlatform == lastPlatform || next < 0) {
        disableRocket();
        return;
    }
    ++rocketJumpsDone;
    mox->flip(next < currentPlatform);
    hopTo(next, hopSeconds);
    platformEvents();
}

void Level5::disableRocket()
{
    GVLevel::disableRocket();
    cancel(&Level5::jumpToNextPlatform);
    grantGrace(hopSeconds);                     // cut short, he is still over the water
    setPace();
}

// The hint: the world waits for the swipe that the hand shows.

void Level5::enableQuestion()
{
    GVLevel::enableQuestion();
    hold(worldLayer);
    handDirection = wayToGo();
    showCue(lake->createHand(handDirection == toRight));
}
