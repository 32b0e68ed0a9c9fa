/*
 * Rules on which boosters may be used and when, and the effect of each on the run. The rocket is a
 * chain of sure hops: enableRocket() fixes a target platform, and flyRocket(), asked on each
 * undecided step, sends the next hop once the last has ended. Slow motion restarts the platforms'
 * legs with a new duration.
 */
#include "levels/Level82/Level82.h"

bool Level82::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterSlowMo)
        return currentMoxPlatformPosition < Level82BG::lastSlowPlatform;
    return type != BoosterRocket || rocketTarget() > currentMoxPlatformPosition;
}

/// Slow motion in a jump would hold back the platform that he is about to meet.
bool Level82::canBegin(GVBoosterType type) const
{
    return type == BoosterHint ? isNextAJumpAhead() : type != BoosterSlowMo || !isJumping();
}

void Level82::enableRespawn()
{
    // The stopped jump takes its closing callback with it, which could otherwise still report a
    // miss after he is put back.
    moxRig->stopActions(jumpTag);
    if (currentMoxPlatformPosition == 0)
        platformWorld->resetPosition(slowMoSeconds());
    putBack();
    GVLevel::enableRespawn();
}

void Level82::enableRocket()
{
    GVLevel::enableRocket();
    returnBooster(BoosterHint);
    resumeEverythingOnScreen();
    rocketTargetPlatform = rocketTarget();
}

void Level82::flyRocket()
{
    if (currentMoxPlatformPosition >= rocketTargetPlatform)
        return disableRocket();
    if (isJumping())
        return;
    // The step from 27 to 29 is made here, as nextForHint() only leaps 3 and 6: from 2 it gives 4,
    // from 5 it gives 7.
    const int next = currentMoxPlatformPosition == 27 ? 29 : nextForHint();
    next < lastPlatform ? hopTo(next, 0.15f, 0.2f * size().height) : disableRocket();
}

void Level82::enableSloMo()
{
    GVLevel::enableSloMo();
    platformWorld->startRockActions(slowMoSeconds());
}

void Level82::disableSloMo()
{
    GVLevel::disableSloMo();
    platformWorld->startRockActions(slowMoSeconds());
}

/// Past those with a monster.
int Level82::nextForHint() const
{
    const int next = currentMoxPlatformPosition + 1;
    return next == 3 || next == 6 ? next + 1 : next;
}

/// For the hint, which would else ask for a jump that cannot reach it.
bool Level82::isNextAJumpAhead() const
{
    if (isJumping() || isRocketActive)
        return false;
    const Vec2 target = currentMoxPlatformPosition >= lastPlatform ? finalTarget() : standingPoint(nextForHint());
    // At a play width of 400 the platform must lie 80 to 160 points to the right, around the 120
    // that a plain jump covers.
    const float ahead = (target.x - moxRig->position().x) / playWidth();
    return currentMoxPlatformPosition > lastPlatform || (ahead >= 0.2f && ahead <= 0.4f);
}

void Level82::enableQuestion()
{
    GVLevel::enableQuestion();
    addHand();
}
