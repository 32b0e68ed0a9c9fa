/*
 * Turns taps, swipes and tilt into jumps and drops, and carries the climb on step by step until
 * Mox wins or dies. Touches only set a flight and its speed; update does the moving, in an order
 * that lets the field see a new rock before Mox is put on it. All landings go through stand, which
 * ends the flight. The field reports brains and spike hits in flags that update clears as it reads
 * them.
 */
#include "levels/Level24/Level24.h"

#include "levels/shared/Effects.h"

namespace {

// In shares of the window, for each step
constexpr float jumpSpeed = 0.03125f;
// In a window 640 high a jump starts at 20 points a step and loses 0.65 in each; a fall from rest
// passes the deadly 39 in its 61st step.
constexpr float gravityPull = 0.001015625f;
constexpr float deadlySpeed = 0.0609375f;
constexpr float driftPerG = 0.03125f;

constexpr int noRock = -1;
constexpr const char* jumpSound = "Common-SFX-jump2.wav";

}

// Touch and tilt

bool Level24::onTouchBegan(const Touch& touch)
{
    return !isDecided() && !isRocketActive && finger.press(touch);
}

void Level24::onTouchEnded(const Touch& touch)
{
    // The finger is lifted first, even when the outcome is decided, so the press doesn't stay
    // open.
    if (!finger.lift(touch) || isDecided())
        return;
    const bool isDown = finger.swipe({.upright = 0.08f * size().height}) == Swipe::down;
    switch (lesson) {
    case Lesson::tap:
        showTiltTutorial();
        [[fallthrough]];
    case Lesson::tilt:
        takeOff(Flight::jump);
        break;
    case Lesson::drop:
        if (!isDown)
            break;
        removeOpeningHand();
        resumeEverythingOnScreen();
        // The skipped rock is still the one he stands on, so he falls through it.
        climb.flight = Flight::drop;
        break;
    case Lesson::none:
        instructionTextAnimation();
        // In the air takeOff changes nothing, so this just ends the rise: the flight stays a jump
        // and is caught as one.
        if (isDown)                             // also in the air
            climb.moxJumpSpeed = 0;
        takeOff(isDown ? Flight::drop : Flight::jump);
        break;
    }
}

void Level24::takeOff(Flight flight)
{
    if (climb.flight != Flight::none)
        return;
    moxRig->animateJump();
    playEffect(jumpSound);
    climb.flight = flight;
    if (flight == Flight::drop)
        return;
    climb.moxJumpSpeed = jumpSpeed * size().height;
    // After a jump any rock may catch him, also the one he left.
    climb.skippedRock = noRock;
}

void Level24::onAcceleration(Vec2 gravity)
{
    const float reading = neutral.read(gravity).x;
    if (climb.flight == Flight::none)
        return;
    tilt = reading;
    faceRight(gravity.x > 0);
}

// A step: the rocks, the field, and then what follows from them

void Level24::update(float)
{
    // Looked up before the field moves, with positions that still belong together. The new rock is
    // set at once, so that scrolling and spike triggers already go by it.
    const int landing = climb.moxHasDied || isRocketActive ? 0 : rockField->findLanding(moxRig, climb);
    if (landing > 0)
        climb.currentRock = landing;
    rockField->step(moxRig, climb);

    if (rockField->isFirstTimeUnderSpike && std::exchange(jumpOffTextPending, false))
        animateInstructionText("Quick jump off!");
    fly();
    if (landing > 0)
        land(landing);
    moxRig->setX(std::clamp(moxRig->position().x, 0.0f, size().width));
    if (isDecided())
        return;

    checkGround();
    // Each flag is cleared as it is read, or one touch would count again in the next step.
    if (std::exchange(rockField->brainTouched, false))
        brainCollectAnimation(moxRig->position());
    if (std::exchange(rockField->spikeHit, false))
        checkLoseConditions(true);
    // A spike may have decided the level just before; he must not lose twice.
    if (!isDecided() && climb.moxJumpSpeed < -deadlySpeed * size().height)
        checkLoseConditions(false);
    if (isRocketActive)
        flyRocket();
}

void Level24::fly()
{
    if (climb.flight == Flight::none)
        return;
    climb.moxJumpSpeed -= gravityPull * size().height;
    // With a width of 320 and a tilt of 0.5 he drifts 5 points a step, or 3.75 in slow motion.
    const float drift = tilt * driftPerG * size().width * (isSlowMotionActive ? 0.75f : 1);
    moxRig->setPosition(moxRig->position() + Vec2{drift, climb.moxJumpSpeed});
}

void Level24::land(int rock)
{
    logLine("CURRENT ROCK NO: %d", rock);
    stand(rock);
    if (lesson == Lesson::tilt)
        return addSwipeHand();
    // His x stays where he came down; on a sliding rock the next scroll puts him in its middle.
    moxRig->setY(correctedMoxPosition(rock).y);
    if (rock == Level24BG::lastRock)
        walkOff();
}

/// The ground doesn't break a fall that has just become too fast.
void Level24::checkGround()
{
    if (isRocketActive || moxRig->position().y >= rockField->position().y + rockField->startHeight())
        return;
    rockField->stopMovement();
    rockField->setY(0);
    const float speed = climb.moxJumpSpeed;
    stand(0);
    // stand clears the speed, but update has yet to compare it with the deadly one.
    climb.moxJumpSpeed = speed;
    moxRig->setPosition(correctedMoxPosition(0));
}

void Level24::stand(int rock)
{
    climb.currentRock = climb.skippedRock = rock;
    climb.flight = Flight::none;
    climb.moxJumpSpeed = 0;
    moxRig->stopAnimateJump(false);
}

Vec2 Level24::correctedMoxPosition(int rock) const
{
    // On the ground he keeps his x; on a rock he goes to its middle.
    if (rock == 0)
        return {moxRig->position().x, rockField->position().y + rockField->startHeight() + 0.1f * moxBox.height};
    return rockField->placeOf(rock) + Vec2{0, 0.65f * moxBox.height};
}

// The outcome

void Level24::walkOff()
{
    moxRig->setPosition(moxRig->position() + Vec2{0.3f * moxBox.width, -0.3f * moxBox.height});
    moxRig->animateWalk();
    // The way is reckoned from where the shift above has put him, so he ends at 0.065 of the
    // width.
    moxRig->run(act::moveBy(0.9f, {0.065f * size().width - moxRig->position().x, 0}));
    faceRight(false);
    lockPauseButton();
    win(1);
}

void Level24::checkLoseConditions(bool isSpikeHit)
{
    // A spike that meets him on his way up does nothing, and since it has then collided it doesn't
    // hit again.
    if (isRocketActive || climb.moxJumpSpeed > 0)
        return;
    playEffect("Level83-brickHit.mp3");
    if (!isShieldActive && !isPotionActive)
        return die(isSpikeHit && climb.moxJumpSpeed == 0);
    boosterShieldUsed(1);
    // After a fall he goes back to his last rock; after a spike he stays where he is.
    if (!isSpikeHit)
        resetMoxShield();
}

/// Unless he stands, his flight goes on.
void Level24::die(bool isStanding)
{
    // From here on no rock catches him and the field stops following.
    climb.moxHasDied = true;
    lockPauseButton();
    lose(1);
    if (!isStanding)
        return playEffect("Common-SFX-falldown.wav");
    moxRig->stopActions();
    moxRig->resetPositions();                   // ends the pictures of his landing
    moxRig->animateDeath();
    const Rect box = moxRig->getBoundingBox();
    effect::splash(this, {.place = moxRig->position() + Vec2{0.5f * box.width, 1.1f * box.height}});
}
