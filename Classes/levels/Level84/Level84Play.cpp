#include "levels/Level84/Level84.h"

#include "levels/shared/Boxes.h"

namespace {

constexpr float jumpSeconds = 0.5f;
constexpr float secondsAfterMiss = 0.25f;
constexpr float shieldSecondsAfterHit = 1;
constexpr float aimRadius = 20;                 // pixels of the world's pictures
constexpr ColorF aimColor{0.91f, 0.76f, 0.18f, 0.75f};

}

bool Level84::onTouchBegan(const Touch& touch)
{
    if (isInTheAir() || isRocketActive || finger.isDown())
        return true;
    moxBox = fullBoundingBox(moxRig);
    if (partOf(moxBox, {-1, -1, 2, 2}).contains(touch.location)) {
        finger.press(touch);
        aimPoint = moxRig->position();
        trailSprite->setPosition(aimPoint);
    }
    return true;
}

void Level84::onTouchMoved(const Touch& touch)
{
    if (!finger.move(touch))
        return;
    aimPoint = touch.location;
    showTrail(aimPoint - moxRig->position());
}

void Level84::onTouchEnded(const Touch& touch)
{
    if (!finger.lift(touch))
        return;
    aimLayer->clear();
    disableQuestion();
    const Vec2 drag = touch.location - moxRig->position();
    if (trailSprite->isVisible())
        showTrail(drag);
    moveMox(drag);
}

void Level84::onTouchCancelled(const Touch& touch)
{
    if (finger.cancel(touch))
        aimLayer->clear();
}

/// A drag downwards gives the arc its height; one upwards throws him straight down.
void Level84::moveMox(Vec2 drag)
{
    moxMovingDown = false;
    playEffect("Level84-SFX-slide.mp3");
    scrollWorld->normalSpeed();
    const Vec2 way = drag * -dragFactor;
    face(way.x >= 0);
    lastMoxPosition = moxRig->position();
    const Vec2 end = lastMoxPosition + Vec2{way.x, std::min(way.y, 0.0f)};
    moxRig->run(act::sequence(act::jumpTo(jumpSeconds, end, std::max(way.y, 0.0f), 1), act::wait(secondsAfterMiss),
                              act::call([this] { checkIfLevelShouldEnd(); })), jumpTag);
}

/// The world has made its step before.
void Level84::update(float)
{
    if (moxRig->isRunning(jumpTag) && moxMovingDown)
        checkLanding();
    if (moxRig->isRunning(jumpTag))
        followJump();
    if (finger.isDown())
        drawAim();
    if (std::exchange(scrollWorld->brainFound, false)) {
        inGameTopBar->newBrainFound();
        playEffect("Common-SFX-brainpickup.wav");
    }
    if (std::exchange(scrollWorld->birdHit, false) && !hasGrace())
        checkLoseConditions(true);
    if (moxRig->position().y < -0.5f * moxBox.height)
        checkLoseConditions(false);
    if (isRocketActive)
        flyRocket();
}

/// The platform that he left does not take him back.
void Level84::checkLanding()
{
    const float feet = fullBoundingBox(moxRig).y - scrollWorld->position().y;
    for (int number = 1; number <= Level84BG::lastPlatform; ++number) {
        if (number != currentMoxRock && scrollWorld->platform(number)->takes(moxRig->position().x, feet)) {
            currentMoxRock = number;
            moxRig->stopActions(jumpTag);
            playLandSound();
            moxRig->setPosition(correctedMoxPosition());
            return;
        }
    }
}

void Level84::followJump()
{
    const Vec2 place = moxRig->position();
    if (place.y >= std::exchange(lastMoxPosition, place).y)
        return;
    moxMovingDown = true;
    if (scrollWorld->pointFromWorld(place).y > scrollWorld->finishHeight && place.x > 0.5f * size().width) {
        moxRig->stopActions(jumpTag);
        win();
    }
}

/// A dot on Mox, until the finger draws it out into a line.
void Level84::drawAim()
{
    aimLayer->clear();
    aimLayer->segment(moxRig->position(), aimPoint, aimRadius * scrollWorld->level84BgScale, aimColor);
}

/// Where he stands on his platform; on the ground, where he is.
Vec2 Level84::correctedMoxPosition() const
{
    if (isRocketActive)
        logLine("ROCKET BOOSTER   :::::  %d", currentMoxRock);
    if (currentMoxRock == 0)
        return moxRig->position();
    return scrollWorld->pointToWorld(scrollWorld->platform(currentMoxRock)->position()) + Vec2{0, 0.35f * moxBox.height};
}

/// After a jump that no platform took. Only the ground forgives that.
void Level84::checkIfLevelShouldEnd()
{
    const float x = moxRig->position().x / size().width;
    if (x < -0.01f || x > 1.01f || currentMoxRock != 0)
        checkLoseConditions(false);
}

void Level84::checkLoseConditions(bool byBird)
{
    if (isRocketActive || isDecided())
        return;
    playEffect("Level83-brickHit.mp3");
    if (!isShieldActive && !isPotionActive && !hasGrace())
        return lose();
    boosterShieldUsed(shieldSecondsAfterHit);
    if (!byBird)
        resetMoxShield();
}

/// Back onto his platform, well inside the window. Without one, all begins again and waits for the next jump.
void Level84::resetMoxShield()
{
    stopJumps();
    disableQuestion();
    if (currentMoxRock == 0) {
        scrollWorld->moveBack(scrollWorld->size().height);
        putMoxOnTheGround();
        return addHand();
    }
    if (correctedMoxPosition().y < 0.25f * size().height)
        scrollWorld->moveBack(0.45f * size().height);
    moxRig->setPosition(correctedMoxPosition());
    scrollWorld->normalSpeed();
}
