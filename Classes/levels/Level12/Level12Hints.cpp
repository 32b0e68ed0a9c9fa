/*
 * Shows the level's cues and takes the neutral tilt. While the phone cue is up, isHintActive holds
 * update() still; the cue's callback then ends the hint through disableHint(), which takes the
 * tilt anew, so that the phone's movements during the cue don't steer the bird.
 */
#include "levels/Level12/Level12.h"

#include "GVSingleton.h"
#include "actors/Cues.h"

namespace {

constexpr int hintPhoneTag = 98788;

}

void Level12::showHint()
{
    pauseEverthingOnScreen(Clock::stands);
    showCue(cue::swipe(0, {.arrow = "Level73Arrow.png"}), guideZ);
}

void Level12::addHand()
{
    HandCommon* hand = cue::tap(pinkPad->position() + Vec2{-0.06f, 0.06f} * size().width, size().width, 7);
    hand->run(act::sequence(act::wait(5), act::removeSelf()));
    // A hand still there from an earlier call gives way to the new one.
    removeChild(padHandTag);
    add(hand, 40, padHandTag);
}

void Level12::enableHint()
{
    using namespace cue::phone;
    if (isRocketActive)
        return;
    isHintActive = true;
    removeChild(hintPhoneTag);
    add(cue::tiltOnce({left, right, up, down, normal}, {}, [this] { disableHint(); }), guideZ, hintPhoneTag);
}

void Level12::disableHint()
{
    isHintActive = false;
    removeChild(hintPhoneTag);
    takeNeutralTilt();
}

void Level12::calibrate()
{
    takeNeutralTilt();
    // The last known acceleration is read at once, without waiting for the next event.
    tilt.read(acceleration);
}

float Level12::getRandomX() const
{
    return GVSingleton::getRandomIntegerBetween(static_cast<int>(0.15f * size().width), static_cast<int>(0.85f * size().width));
}

Rect Level12::getBabyBirdBoundingBox(Vec2 centre) const
{
    // Half the size is taken off, as a Rect starts at its corner.
    return {centre - Vec2{birdSize.width, birdSize.height} / 2, birdSize};
}
