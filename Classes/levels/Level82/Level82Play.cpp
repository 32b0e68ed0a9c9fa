/*
 * Carries Mox from platform to platform. A plain jump is aimed below the window and ends as a miss
 * unless checkLanding() stops it on the way, while hopTo() counts him as arrived at once. Each
 * step moves the platforms, then looks for a landing, then for brains and monsters, and only then
 * lets the rocket hop. A hit or a miss goes through survivesHit(), and putBack() returns him to
 * the platform whose number is current.
 */
#include "levels/Level82/Level82.h"

#include "levels/shared/Boxes.h"

namespace {

constexpr float restSeconds = 0.25f;            // between a jump's end and what it leads to

}

void Level82::onTouchEnded(const Touch&)
{
    if (!isJumping())
        moveMox();
}

void Level82::moveMox()
{
    const float height = size().height;
    const Vec2 mox = moxRig->position();
    lastMoxY = mox.y;
    isMovingDown = false;
    isSureJump = false;
    playEffect("Common-SFX-jump2.wav");

    // Read before disableQuestion(), as the kind of jump depends on the hint at the moment of the
    // touch.
    const bool isHinted = isHintActive;
    disableQuestion();
    if (isHinted ? currentMoxPlatformPosition >= lastPlatform : currentMoxPlatformPosition == lastPlatform && mox.y > 0.5f * height)
        return jumpToTheEnd();
    if (isHinted)
        return hopTo(nextForHint(), 0.2f, 0.15f * height);

    const auto missed = [this] {
        if (survivesHit())
            putBack();
    };
    const Vec2 target{adjustedRockBackgroundPostion(mox.x + 0.3f * playWidth()), -0.1f * height};
    // The fall, the rest and the callback are one action under one tag, so a landing that stops it
    // also takes away the miss. Without a landing the miss comes after 0.7 seconds.
    moxRig->run(act::sequence(act::jumpTo(0.45f, target, 0.4f * height, 1), act::wait(restSeconds), act::call(missed)), jumpTag);
}

void Level82::jumpToTheEnd()
{
    Action* jump = act::jumpTo(0.25f, finalTarget(), 0.2f * size().height, 1);
    moxRig->run(act::sequence(jump, act::wait(restSeconds), act::call([this] { win(); })), jumpTag);
}

/// It cannot miss: he counts as there from now on, and no monster harms him before his own next jump.
void Level82::hopTo(int number, float seconds, float height)
{
    previousMoxPlatformPosition = std::exchange(currentMoxPlatformPosition, number);
    isSureJump = true;
    Vec2 target = standingPoint(number);
    // The world scrolls while he is in the air, so he must aim at where the platform will be after
    // the scroll.
    target.x = adjustedRockBackgroundPostion(target.x);
    moxRig->run(act::sequence(act::jumpTo(seconds, target, height, 1), act::call([this] { playLandSound(); })), jumpTag);
}

float Level82::scrollFor(float x) const
{
    const float threshold = 0.45f * size().width;
    // In a window 1000 wide, x 600 asks for a shift of -150 to bring it to 450. If the world's
    // right edge is at 1100, the shift stops at -100, so that no gap opens there.
    return x <= threshold ? 0 : std::max(threshold - x, size().width - platformWorld->boundingBox().maxX());
}

/// Scrolls, and gives where that point of the world will be.
float Level82::adjustedRockBackgroundPostion(float x)
{
    const float shift = scrollFor(x);
    platformWorld->run(act::moveBy(0.2f, {shift, 0}));
    return x + shift;
}

Vec2 Level82::standingPoint(int number) const
{
    const float moxHeight = fullBoundingBox(moxRig).height;
    if (number == 0)
        return {0.75f * platformWorld->startPlatformWidth, platformWorld->startPlatformTop + 0.15f * moxHeight};
    return platformWorld->pointToWorld(platformWorld->platform(number)->position()) + Vec2{0, 0.35f * moxHeight};
}

Vec2 Level82::finalTarget() const
{
    return platformWorld->pointToWorld(platformWorld->endPoint) - Vec2{0, 0.1f * platformWorld->endPlatformTop};
}

void Level82::update(float)
{
    if (!shownCue())
        platformWorld->movePlatforms();
    if (isJumping())
        checkLanding();
    if (!isJumping())
        adjustMoxPosititionRock();
    checkContacts();
    // The contacts may have just lost the run, and then no further hop may start.
    if (isDecided())
        return;
    if (isRocketActive)
        flyRocket();
}

void Level82::checkLanding()
{
    const Vec2 mox = moxRig->position();
    // Uses the direction found on an earlier step, so he can land one step after he is first seen
    // to sink. While he still rises the number is 0, and he passes through platforms from below.
    const int number = isMovingDown ? platformWorld->platformThatTakes(platformWorld->pointFromWorld(mox), currentMoxPlatformPosition) : 0;
    isMovingDown |= mox.y < std::exchange(lastMoxY, mox.y);
    if (number == 0)
        return;
    previousMoxPlatformPosition = std::exchange(currentMoxPlatformPosition, number);
    playLandSound();
    moxRig->stopActions(jumpTag);
}

void Level82::checkContacts()
{
    const Rect full = fullBoundingBox(moxRig);
    const Rect mox = middleOf({platformWorld->pointFromWorld(full.origin()), full.size()}, 0.45f);
    for (int taken = platformWorld->checkBrainCollision(mox); taken > 0; --taken) {
        inGameTopBar->newBrainFound();
        playEffect("Common-SFX-brainpickup.wav");
    }
    if (isRocketActive || isSureJump || !platformWorld->checkMonsterCollision(mox))
        return;
    // Must come before putBack(), which places him by this number.
    currentMoxPlatformPosition = previousMoxPlatformPosition;
    if (survivesHit() && !isJumping())
        putBack();
}

/// After a miss or a monster. If not, the run is lost.
bool Level82::survivesHit()
{
    // A rocket passes without sound or cost. Otherwise a shield is used up first, a potion costs
    // nothing here, and without either the run is lost.
    if (isRocketActive)
        return true;
    playEffect("Level83-brickHit.mp3");
    if (isShieldActive)
        boosterShieldUsed(1);
    else if (!isPotionActive)
        lose();
    return !isDecided();
}

/// Onto his platform, which stays in the window wherever it moves.
void Level82::putBack()
{
    currentMoxPlatformPosition = std::min(currentMoxPlatformPosition, lastPlatform);
    const float leftEnd = currentMoxPlatformPosition == 0 ? 0 : platformWorld->platform(currentMoxPlatformPosition)->leftEnd();
    // A scroll still running would go on moving the world after it is set here.
    platformWorld->stopActions();
    // With a left end of 500, a world at -620 comes back to -500, which puts the platform's
    // farthest left reach at the window's edge.
    platformWorld->setX(std::max(platformWorld->position().x, -leftEnd));
    adjustMoxPosititionRock();
}
