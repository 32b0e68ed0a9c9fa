/*
 * Turns tilts into a place to steer for, and steps into a fall. onAcceleration() only sets
 * targetX; update() eases Mox towards it while the shaft scrolls up past him, and once the shaft
 * has reached its end he sinks himself to the landing height. The wait state gates this: during
 * the first tilt cue or a hint update() does nothing, until an accepted tilt moves the state on.
 */
#include "levels/Level83/Level83.h"

#include "actors/Cues.h"
#include "levels/shared/PlayWidth.h"

namespace {

constexpr float deadZone = 0.05f;               // in g
constexpr float steering = 60;                  // points for each g and reading
constexpr Vec2 start{0.5f, 0.65f};              // in shares of the window

}

bool Level83::init()
{
    if (!GVLevel::init())
        return false;
    options.music = "Level83-BGM.mp3";
    options.boostersSideBySide = true;
    add(shaftWorld = Level83BG::create());
    hero = moxRig = GVTSide::create();
    moxRig->setupInitialScale(playWidth());    // or his parachute would reach beyond a long window's top
    moxRig->setPosition(start.x * size().width, start.y * size().height);
    moxRig->showParachute();
    add(moxRig);
    return true;
}

void Level83::levelStart()
{
    GVLevel::levelStart();
    moxRig->setPosition(start.x * size().width, start.y * size().height);
    targetX = moxRig->position().x;
    shaftWorld->resetPosition();
    showTiltTutorial(0);
    wait = Wait::firstTilt;
}

void Level83::showTiltTutorial(int side)
{
    // A removal still due from an earlier cue would take away the new one too early.
    cancel(&Level83::removeHint);
    requiredTilt = side;
    Sprite* phone = side == 0 ? cue::tiltForever({cue::phone::normal, "device_tilt0.png", "device_tilt1.png"}, {.fade = 0, .rest = 0.1f})
                              : cue::tilt(side > 0 ? "device_tilt0.png" : "device_tilt1.png");
    phone->setScale(shaftWorld->level83BgScale);
    showCue(phone);
}

void Level83::removeHint()
{
    disableQuestion();
    if (std::exchange(wait, Wait::none) == Wait::birds)
        grantGrace(1);                          // the hint's second, for those who have only now set out again
}

void Level83::onAcceleration(Vec2 gravity)
{
    const float tilt = gravity.x;
    // With -1 required, a tilt of 0.3 gives -0.3 and is ignored. A required 0 makes the product 0,
    // so either side will do.
    const bool isWrong = wait == Wait::hint && (requiredTilt * tilt < 0 || isHintNew());
    if (std::abs(tilt) <= deadZone || isWrong)
        return;
    // The first tilt sets everything going at once and leaves the cue for a second. After a hint
    // the birds stay still for 0.6 seconds more, until removeHint() clears the state.
    if (wait == Wait::firstTilt) {
        wait = Wait::none;
        after(1, &Level83::removeHint);
    } else if (wait == Wait::hint) {
        wait = Wait::birds;
        disableQuestion();
        after(0.6f, &Level83::removeHint);
    }
    const float half = fullBoundingBox(moxRig).width / 2;
    // Counted from where he is, not from the old target, so readings don't add up: a tilt of 0.2
    // aims 12 points ahead. Only the edge he steers towards can limit it.
    const float x = moxRig->position().x + steering * tilt;
    targetX = tilt > 0 ? std::min(x, size().width - half) : std::max(x, half);
}

float Level83::fallSpeed() const
{
    return (isRocketFlying() ? 30 : isSlowMotionActive ? 3 : 6) * shaftWorld->level83BgScale;
}

void Level83::update(float)
{
    if (waitsForTilt())
        return;
    shaftWorld->moveBackground(fallSpeed());
    if (wait != Wait::birds)
        shaftWorld->moveBirds();

    Vec2 place = moxRig->position();
    // Covers a fifth of what is left: of 50 points first 10, then 8.
    place.x += (targetX - place.x) / 5;
    if (shaftWorld->hasReachedEnd())
        place.y = std::max(place.y - fallSpeed(), shaftWorld->landingHeight);
    moxRig->setPosition(place);

    for (int taken = shaftWorld->checkBrainCollision(moxRig); taken > 0; --taken) {
        inGameTopBar->newBrainFound();
        playEffect("Common-SFX-brainpickup.wav");
    }
    // Landing is tested first, so a spike or bird touched on that same step no longer counts.
    // While the rocket is active, neither is tested.
    if (shaftWorld->hasReachedEnd() && place.y <= shaftWorld->landingHeight)
        win();
    else if (isRocketActive)
        checkRocketEnd();
    else
        checkLoseConditions();
}

void Level83::checkLoseConditions()
{
    // With a shield active, only its state counts, not the potion: a fresh one lets the hit
    // through to be used up below, and one already used keeps further hits off.
    const bool isSafe = hasGrace() || (isShieldActive ? isShieldUsed() : isPotionActive);
    if (isSafe)
        return;
    const bool spikeHit = shaftWorld->checkSpikeCollision(moxRig);
    if (!spikeHit && !shaftWorld->checkBirdCollision(moxRig))
        return;
    if (isShieldActive)
        return boosterShieldUsed(0.8f);
    lose();
    playEffect(spikeHit ? "Common-SFX-hitobstacle.wav" : "Level83-brickHit.mp3");
}
