/*
 * Turns touches and tilt into the climb and decides in each frame how the run stands. A finger on
 * the screen makes the cliff move and tilting shifts Mox sideways; his place is kept in the
 * background, and the rig only follows it. The update places the rig, collects brains, and then
 * looks for the win, for a hit or for the end of the rocket's flight. After a stop that sets
 * waitsForTouch, hits don't count until the next touch, which also starts a short grace.
 */
#include "levels/Level35/Level35.h"

#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

// In a window 1000 wide, a reading of 0.5 moves him by about 16.
constexpr float steering = 0.03169014084507042f;    // widths of the window for each g and reading
constexpr float graceSeconds = 2;

}

bool Level35::onTouchBegan(const Touch&)
{
    if (isDecided())
        return false;
    removeChild(handTag);
    hasTouched = true;
    ++fingersDown;
    // Only the touch that ends the wait grants grace; further fingers don't renew it.
    if (std::exchange(waitsForTouch, false))
        grantGrace(graceSeconds);
    // Under the rocket, fingers are counted but leave its speed alone.
    if (!isRocketActive) {
        isSlowMotionActive ? background->sloDownSpeed() : background->normalSpeed();
        moxRig->animateBoost();
    }
    return true;
}

void Level35::onTouchEnded(const Touch&)
{
    removeChild(handTag);
    // Only the last finger to lift stops the climb: with two down, lifting one leaves a count of
    // 1.
    if (--fingersDown > 0 || isRocketActive)
        return;
    background->stopMovement();
    if (!isDecided())
        moxRig->stopAnimateBoost();
}

void Level35::onAcceleration(Vec2 gravity)
{
    if (isDecided() || isRocketActive || !hasTouched || !background->hasClimbed())
        return;
    float& x = background->moxActualPosition.x;
    x = std::clamp(x + gravity.x * steering * size().width, 0.0f, size().width);
}

/// The cliff has made its step before. A Mox who is hit coasts on.
void Level35::update(float)
{
    // Must come first, as the brain check uses the rig's box.
    placeMox();
    checkBrainCollision();
    if (isDecided())
        return;
    const float height = background->moxActualPosition.y;
    // Tested before any hit, so an enemy touched in the frame of the finish can't cost the win.
    if (height > winHeight()) {
        background->stopMovement();
        background->moxActualPosition.y = background->size().height;
        win();
    } else if (!isRocketActive) {
        checkLoseConditions();
    } else if (height > rocketTargetHeight && !background->checkCollisionsRocket()) {
        // Past the target height the rocket flies on until he is clear of obstacles, so he isn't
        // dropped into one.
        disableRocket();
    }
}

void Level35::placeMox()
{
    moxRig->setPosition(background->rigPosition());
}

void Level35::checkBrainCollision()
{
    const Rect box = middleOf(fullBoundingBox(moxRig), 0.25f);
    const Rect onCliff{background->pointFromWorld(box.origin()), box.size()};
    for (Node* brain : background->brains) {
        if (!brain->isVisible() || !fullBoundingBox(brain).intersects(onCliff))
            continue;
        brainCollectAnimation(background->pointToWorld(brain->position()), brain->rotation());
        // Hidden brains are skipped above, so each is collected once.
        brain->setVisible(false);
    }
}

void Level35::checkLoseConditions()
{
    if (waitsForTouch || hasGrace() || isPotionActive || isShieldUsed())
        return;
    const auto hit = background->checkCollisions();
    if (!hit)
        return;
    playEffect("Level83-brickHit.mp3");
    if (isShieldActive)
        return boosterShieldUsed(2, {.keepsIcon = false});
    // enableRespawn reads this: after an enemy's hit he is put lower down, otherwise a free place
    // beside him is tried first.
    lastHitKind = *hit;
    effect::blast(moxRig, {.scale = 1.5f, .z = 100, .tag = bangTag});
    moxRig->stopAnimateBoost();
    moxRig->animateDeath();
    lose(0.35f);
}
