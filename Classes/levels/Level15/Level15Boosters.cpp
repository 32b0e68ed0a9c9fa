/*
 * Decides what boosters change in the fish rain: which drops do no harm, and how the rocket picks
 * a good fish and drives the jar under it. moveMoxToLowerDrop() sets the target, and steerRocket()
 * turns it into the velocity that moves the jar on the next step.
 */
#include "levels/Level15/Level15.h"

// What the base doesn't do. Slow motion only matters to new drops.

void Level15::addBoosterToLevel(GVBoosterType type)
{
    boosterTime = inGameTopBar->currentTime;
    GVLevel::addBoosterToLevel(type);
}

bool Level15::canBegin(GVBoosterType type) const
{
    return type != BoosterRocket || inGameTopBar->currentTime > boosterTime + 0.3f;
}

bool Level15::wardsOff(FishDroplet* drop)
{
    if (!isShieldActive)
        return isPotionActive || isRocketActive || waitingBooster() == BoosterRocket;
    boosterShieldUsed();
    // The shield is used up now, so a drop still armed could strike on the next step while it
    // overlaps.
    drop->armed = false;
    return true;
}

void Level15::enableRespawn()
{
    removeDroplets(FishDropType::rock);
    mox->hideDeathFaceForLevel15();
    GVLevel::enableRespawn();
}

// The rocket steers by itself, until about half of the missing fish are caught.

void Level15::enableRocket()
{
    GVLevel::enableRocket();
    every(0.3f, &Level15::rain);
    // Each division drops its remainder: with 10 caught, 75 / 2 is 37 and 37 * 40 / 100 is 14, so
    // the rocket ends at 24.
    rocketTargetCount = caughtCount + (100 - percentCaught()) / 2 * fishToWin / 100;
    moveMoxToLowerDrop();
}

void Level15::disableRocket()
{
    GVLevel::disableRocket();
    rocketTargetDrop = nullptr;
    every(rainInterval, &Level15::rain);
}

FishDroplet* Level15::getLowerDrop() const
{
    FishDroplet* lowest = nullptr;
    for (FishDroplet* fish : drops(FishDropType::goodFish)) {
        const float y = fish->position().y;
        // New drops start above the window and don't count until they are inside it.
        if (y > 0.25f * size().height && y < (lowest ? lowest->position().y : size().height))
            lowest = fish;
    }
    return lowest;
}

void Level15::steerRocket()
{
    if (!rocketTargetDrop)
        return;
    const auto [x, y] = rocketTargetDrop->position();
    tiltAngle = 0;
    jarVelocity = jar->steerTo(x);
    if (y < 0)
        rocketTargetDrop = nullptr;
}
