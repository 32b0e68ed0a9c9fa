#include "levels/Level31/Level31.h"

#include "actors/Cues.h"

// What the base doesn't do. Slow motion is in `scrollSpeed`.

namespace {

constexpr float duckSteps = 45;                 // a rock that comes within them passes over a duck

}

void Level31::enableRespawn()
{
    createMox();
    createObstacleSpike();
    turnWheels();
    GVLevel::enableRespawn();
}

void Level31::showShield(bool shown)
{
    shown ? moxRig->addMoxBackgroundGlow() : moxRig->removeBackgroundGlow();
}

void Level31::disableShield()
{
    GVLevel::disableShield();
    shieldedSpike = nullptr;
}

// The rocket jumps by itself, for half of the missing coins.

void Level31::enableRocket()
{
    GVLevel::enableRocket();
    moxRig->animateRocket();
    rocketTargetCoins = coinsCollected + (coinsToCollect - coinsCollected + 1) / 2;
    every(0.41f, &Level31::rocketTick);
}

void Level31::rocketTick()
{
    coinsCollected < rocketTargetCoins ? swipeRight() : disableRocket();
}

void Level31::disableRocket()
{
    GVLevel::disableRocket();
    cancel(&Level31::rocketTick);
    moxRig->stopAnimateRocket();
    grantGrace(1);
}

// The hint: all stands for a second, while a hand shows what to do next.

float Level31::stepsToRock() const
{
    const Rect body = moxRig->boundingBox();
    float way = std::numeric_limits<float>::infinity();
    for (const Spike& spike : spikes)
        if (const Rect rock = spike.hitBox->boundingBox(); rock.maxX() >= body.minX())
            way = std::min(way, rock.minX() - body.maxX());
    return way / (spikePace * scrollSpeed());
}

/// The hint waits for the end of a jump, and while a rock is too far for a duck and too near for a jump.
bool Level31::canBegin(GVBoosterType type) const
{
    const float steps = stepsToRock();
    return type != BoosterHint || steps <= duckSteps || (!isInTheAir() && steps > 2 * duckSteps);
}

void Level31::enableQuestion()
{
    GVLevel::enableQuestion();
    pauseEverthingOnScreen(Clock::stands);
    showTippoHand(stepsToRock() <= duckSteps ? Lesson::duck : Lesson::jump);
    shownCue()->run(act::sequence(act::wait(1), act::call([this] { disableQuestion(); })));
}

// Hands

void Level31::showTippoHand(Lesson move)
{
    const bool isDown = move == Lesson::duck;
    const bool isSmall = size().height <= 750;
    Node* hand = cue::swipe(isDown ? 90 : 0, {.arrow = "Level73Arrow.png",
                                              .arrowScale = isSmall ? Vec2{0.6f, 0.7f} : Vec2{1, 1},
                                              .handScale = isSmall ? 0.5f : 1,
                                              .length = isDown ? 2.0f : 1,
                                              .pace = {.sweep = 0.35f, .rest = 0.1f}});
    hand->setScale(1);
    hand->setPosition((isDown ? 0.532f : 0.428f) * size().width, (isDown ? 0.39f : 0.375f) * size().height);
    showCue(hand);
}

void Level31::removeOpeningHand()
{
    if (std::exchange(tutorialStep, Lesson::none) == Lesson::none)
        return;
    resumeEverythingOnScreen();
    turnWheels();
}
