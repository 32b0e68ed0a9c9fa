/*
 * Moves a bird's body and flame as a pair: a fall and a slide run on both, each under its own tag,
 * so that either can be stopped alone. setFallSpeed replaces a running fall, while
 * setFallSpeedForRocket leaves it be. A timer looks for the floor twice a second and sets
 * isFinished; fadeDroplet sets it in the air. Both then cancel the timers, so the floor is noticed
 * only once.
 */
#include "levels/Level85/Birdie.h"

#include "GVLevel.h"

namespace {

constexpr int fallTag = 84958, slideTag = 7844, blinkTag = 1;
constexpr float slowFallSeconds = 16;

}

bool Birdie::init(Vec2 position)
{
    if (!CommonNode::init())
        return false;
    // Needs both sprites, so setupChildSprites must have run by now.
    setBirdiePosition(position);
    animateEyes();
    every(0.5f, &Birdie::checkFloor);
    return true;
}

void Birdie::setupChildSprites()
{
    birdieBody = GVLevel::addPicture(this, "birdbaby.png", 2, {});
    birdieBody->setScale(0.054f * stage().windowSize().width / birdieBody->size().width);
    // The lids are a child of the body and inherit its scale, so their place is half of its
    // unscaled size.
    eyesSprite = GVLevel::addPicture(birdieBody, "birdbaby_eyes.png", 0, {birdieBody->size().width / 2, birdieBody->size().height / 2});
    rocketSprite = RocketFlame::create(RocketFlame::slow);
    rocketSprite->setAnchor(1, 0.5f);
    rocketSprite->setScale(birdieBody->scale());
    add(rocketSprite, 1);
    resetRotate();
}

void Birdie::animateEyes()
{
    eyesSprite->run(act::forever(act::sequence(act::fadeOut(0.1f), act::wait(2.5f), act::fadeIn(0.1f), act::wait(0.25f))));
}

void Birdie::setBirdiePosition(Vec2 position)
{
    birdieBody->setPosition(position);
    rocketSprite->setPosition(position);
}

void Birdie::stopOnBoth(int tag)
{
    birdieBody->stopActions(tag);
    rocketSprite->stopActions(tag);
}

// The fall and the slide are moves by a distance: a move to a place would undo the other one.

void Birdie::setFallSpeed(bool slow, float minSeconds, float maxSeconds)
{
    // The old fall has to stop first, or setFallSpeedForRocket would see it running and return.
    stopFall();
    stopMoveForRocket();
    stopBirdieBlink();
    setFallSpeedForRocket(slow, minSeconds, maxSeconds);
}

void Birdie::setFallSpeedForRocket(bool slow, float minSeconds, float maxSeconds)
{
    if (birdieBody->isRunning(fallTag))
        return;
    const float fallDuration = slow ? slowFallSeconds : randomInteger(static_cast<int>(minSeconds), static_cast<int>(maxSeconds));
    // The time is for the way still left, so the same seconds from lower down make a slower fall.
    runOnBoth(act::moveBy(fallDuration, {0, floorY - birdiePosition().y}), fallTag);
}

void Birdie::stopFall()
{
    stopOnBoth(fallTag);
}

void Birdie::checkFloor()
{
    if (std::floor(birdiePosition().y) > floorY)        // two moves that add up end a hair off
        return;
    GVLevel::playEffect("misc_soundhurt.mp3");
    isFinished = true;
    cancelTimers();
    birdieBody->stopActions();
}

void Birdie::fadeDroplet()
{
    isFinished = true;
    cancelTimers();
    run(act::fadeOut(0.5f));
}

void Birdie::moveForRocket()
{
    if (birdieBody->isRunning(slideTag))
        return;
    const auto [width, height] = stage().windowSize();
    const auto [x, y] = birdiePosition();
    // In a window 1030 high, a bird at 530 has half the way left: 2.5 * 500 / 1000 = 1.25, cut to
    // 1 whole second. A fall already under way keeps its own pace.
    const float seconds = 2.5f * std::max(0.0f, y - floorY) / (height - floorY);
    setFallSpeedForRocket(false, seconds, seconds);
    runOnBoth(act::moveBy(2, {0.5f * width - x, 0}), slideTag);
}

void Birdie::stopMoveForRocket()
{
    stopOnBoth(slideTag);
}

void Birdie::shouldRotate(float degrees)
{
    birdieBody->setRotation(degrees + 180);
    rocketSprite->setRotation(degrees + 90);
}

// Looks

void Birdie::addShield()
{
    effect::glow(birdieBody, {.anchor = {0.25f, 0.26f}, .scale = 1.3f});
}

void Birdie::removeShield()
{
    birdieBody->removeChild(effect::glowTag);
    GVLevel::playEffect("misc_soundhurt.mp3");
}

void Birdie::birdieBlinking(int level)
{
    // Ends the old loop before a new one starts; for a level below 0 this is all that happens.
    stopBirdieBlink();
    const float seconds = level == 9 ? 0.1f : level == 6 ? 0.3f : 0.5f;
    if (level >= 0)
        birdieBody->run(loop::frames({"birdbaby.png", "birdbaby_glow.png"}, seconds), blinkTag);
}

void Birdie::stopBirdieBlink()
{
    birdieBody->stopActions(blinkTag);
    // The loop may have stopped on the glowing picture, so the plain one is put back.
    birdieBody->setPicture("birdbaby.png");
}
