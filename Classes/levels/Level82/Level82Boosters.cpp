#include "levels/Level82/Level82.h"

bool Level82::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterRocket || rocketTarget() > currentMoxPlatformPosition;
}

void Level82::enableRespawn()
{
    moxRig->stopActions(jumpTag);
    if (currentMoxPlatformPosition == 0)
        platformWorld->resetPosition(slowMoSeconds());
    putBack();
    GVLevel::enableRespawn();
}

void Level82::enableRocket()
{
    GVLevel::enableRocket();
    removeChild(handTag);
    platformsWait = false;
    rocketTargetPlatform = rocketTarget();
}

void Level82::flyRocket()
{
    if (currentMoxPlatformPosition >= rocketTargetPlatform)
        return disableRocket();
    if (isJumping())
        return;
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

/// The hand comes when the next place is a jump ahead.
void Level82::checkQuestionBooster()
{
    if (child(handTag))
        return;
    const Vec2 target = currentMoxPlatformPosition >= lastPlatform ? finalTarget() : standingPoint(nextForHint());
    const float ahead = (target.x - moxRig->position().x) / playWidth();
    if (currentMoxPlatformPosition > lastPlatform || (ahead >= 0.2f && ahead <= 0.4f))
        addHand();
}
