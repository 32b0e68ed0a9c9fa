#include "levels/Level31/Level31.h"

#include "actors/Cues.h"

// What the base doesn't do. Slow motion is in `scrollSpeed`.

namespace {

constexpr int handZ = 100;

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

void Level31::enablePotion()
{
    GVLevel::enablePotion();
    moxRig->addMoxBackgroundGlow();
}

void Level31::disablePotion()
{
    GVLevel::disablePotion();
    moxRig->removeBackgroundGlow();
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
    if (comingBooster == BoosterHint)           // it lets his last jump end
        after(0.4f, &Level31::showHint);
}

// The hint: all stands for a second, while a hand shows what to do next.

void Level31::enableQuestion()
{
    GVLevel::enableQuestion();
    if (!isScheduled(&Level31::showHint))
        showHint();
}

void Level31::showHint()
{
    const auto isAhead = [this](const Spike& spike) {
        const float x = spike.hitBox->position().x;
        return x >= moxRig->position().x && x <= size().width;
    };
    inGameTopBar->pauseTime();
    pauseEverthingOnScreen();
    showTippoHand(std::ranges::any_of(spikes, isAhead) ? Lesson::duck : Lesson::jump);
    after(1, &GVLevel::disableQuestion);
}

void Level31::disableQuestion()
{
    GVLevel::disableQuestion();
    cancel(&Level31::showHint);
    cancel(&GVLevel::disableQuestion);
    removeChild(handTag);
    inGameTopBar->resumeTime();
    resumeEverythingOnScreen();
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
    removeChild(handTag);
    add(hand, handZ, handTag);
}

void Level31::removeOpeningHand()
{
    if (std::exchange(tutorialStep, Lesson::none) == Lesson::none)
        return;
    removeChild(handTag);
    turnWheels();
}
