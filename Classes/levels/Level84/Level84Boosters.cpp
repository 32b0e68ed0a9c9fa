#include "levels/Level84/Level84.h"

namespace {

constexpr float hopSeconds = 0.35f;
constexpr float hopHeight = 0.2f;               // of the window
constexpr float trailFadeSeconds = 1.5f;
constexpr float graceAfterRespawn = 1;          // the bird that hit him is still there

}

/// Slow motion ends with the next jump: a world that waits for one has no use for it, nor for a second hand. One that
/// lags behind the rocket would let Mox fly out of the window.
bool Level84::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterRocket)
        return halfWayUp() > currentMoxRock;
    if (type == BoosterSlowMo)
        return !isRocketActive && !shownCue();
    return type != BoosterHint || !shownCue();
}

/// The hint waits until he stands in the window: a world that stopped with him above it would never bring him into reach.
bool Level84::canBegin(GVBoosterType type) const
{
    return type != BoosterHint || (!isRocketActive && !isInTheAir() && moxRig->position().y < size().height);
}

void Level84::enableRespawn()
{
    GVLevel::enableRespawn();
    resetMoxShield();
    grantGrace(graceAfterRespawn);
}

void Level84::enableRocket()
{
    returnBooster(BoosterHint);
    resumeEverythingOnScreen();
    GVLevel::enableRocket();
    scrollWorld->increaseSpeed();
    rocketTargetRock = halfWayUp();
}

void Level84::disableRocket()
{
    GVLevel::disableRocket();
    scrollWorld->normalSpeed();
}

/// From platform to platform. It ends as the last hop begins.
void Level84::flyRocket()
{
    if (currentMoxRock >= rocketTargetRock)
        return disableRocket();
    if (moxRig->isRunning(hopTag))
        return;
    ++currentMoxRock;
    const Vec2 end = correctedMoxPosition();
    face(end.x > moxRig->position().x);
    trailSprite->setPosition(moxRig->position());
    showTrail(moxRig->position() - end);
    trailSprite->run(act::fadeOut(trailFadeSeconds));
    stopJumps();
    moxRig->run(act::sequence(act::jumpTo(hopSeconds, end, hopHeight * size().height, 1), act::call([this] { playLandSound(); })), hopTag);
}

/// The next jump brings the normal speed back.
void Level84::enableSloMo()
{
    GVLevel::enableSloMo();
    scrollWorld->sloDownSpeed();
}

void Level84::disableSloMo()
{
    GVLevel::disableSloMo();
    if (scrollWorld->scrollSpeed() > 0 && !isRocketActive)
        scrollWorld->normalSpeed();
}

/// Until the next jump.
void Level84::enableQuestion()
{
    GVLevel::enableQuestion();
    addHand();
}
