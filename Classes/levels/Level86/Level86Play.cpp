#include "levels/Level86/Level86.h"

namespace {

constexpr int flightTag = 9988989;

constexpr float degreesPerG = 180;
constexpr float leanFactor = 0.06f;             // small, since the turns of all readings add up
constexpr float leanLimit = 10;                 // degrees
constexpr float calmSeconds = 2;                // on the clock; then the lean feeds on itself
constexpr float walkStep = 0.26f;               // points
constexpr float shrinkPerStep = 0.000025f;

}

void Level86::update(float)
{
    walk();
    if (!isBalancing())
        return;
    checkBrainCollision();
    logLine("mox y             : %f", moxPoint().y);
    if (moxPoint().y >= winLine * size().height)
        win();
}

// Balance and walk

void Level86::onAcceleration(Vec2 gravity)
{
    if (!levelStarted || isRocketActive)
        return;
    if (isBalancing())
        moxMovement(gravity.x);
    const float forward = tiltReference.read(gravity).y;
    driftPerFrame = forward > 0 ? walkStep : forward < 0 ? -walkStep : 0;
}

void Level86::moxMovement(float sideways)
{
    const float push = inGameTopBar->currentTime < calmSeconds ? 0 : std::trunc(lean() / 2);
    if (std::abs(lean()) >= leanLimit)
        moxFell(lean() < 0 ? -1 : 1);
    moxHolder->run(act::rotateBy(0.1f, (sideways * degreesPerG + push) * leanFactor));
}

void Level86::walk()
{
    if (driftPerFrame == 0 || isRocketActive || moxPoint().y + driftPerFrame <= 0)
        return;
    moxRig->setScale(moxRig->scale() + (driftPerFrame > 0 ? -shrinkPerStep : shrinkPerStep));
    moxHolder->setY(moxHolder->position().y + driftPerFrame);
}

void Level86::checkBrainCollision()
{
    if (!nextBrain() || !fullBoundingBox(nextBrain()).contains(moxPoint()))
        return;
    brainCollectAnimation(nextBrain()->position());
    brains[brainsTaken++]->removeFromParent();
    if (nextBrain())
        brains[brainsTaken]->setVisible(true);
}

// The fall

void Level86::moxFell(float side)
{
    fallHeight = moxHolder->position().y;
    fallScale = moxRig->scale();
    playEffect("Common-SFX-falldown.wav");
    moxRig->run(act::together(
        act::rotateBy(1, side * 360), act::scaleTo(0.8f, 0.1f), act::moveBy(0.8f, {side * 100, 50}),
        act::sequence(act::wait(0.7f), act::fadeOut(0.3f))));
    loseUnlessSaved(1, [this] { saveMox(); });
}

void Level86::saveMox()
{
    standMox(fallHeight, fallScale);
    if (isPotionActive)
        moxRig->animatePotion();                // standing him up has stilled the glow
    boosterShieldUsed();
    startCountdown();
}

void Level86::enableRespawn()
{
    standMox(fallHeight, fallScale);
    startCountdown();
    GVLevel::enableRespawn();
}

// The rocket carries him to the next brain, the last of which lies on the win line.

void Level86::enableRocket()
{
    logLine("rocket selected");
    GVLevel::enableRocket();
    moxRig->stopAnimateRocket();                // the flame would point across the rope

    const bool isLastFlight = brainsTaken >= brainCount - 1;
    const float target = isLastFlight ? winLine * size().height : nextBrain()->position().y;
    const auto land = [=, this] {
        removeBoosterButtonAnimation(BoosterRocket);
        if (isLastFlight)                       // a late lean may have left him a hair short
            win();
    };
    moxHolder->run(act::sequence(act::moveBy(0.5f, {0, target - moxPoint().y}), act::call(land), act::wait(0.25f),
                                 act::call([this] { disableRocket(); })), flightTag);
}

void Level86::disableRocket()
{
    GVLevel::disableRocket();
    moxHolder->stopActions(flightTag);
    driftPerFrame = 0;
}
