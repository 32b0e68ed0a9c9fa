#include "levels/Level2/Level2.h"

#include "GVStorage.h"
#include "actors/Cues.h"

// What the base doesn't do. Shield and potion only matter when the jar meets a bad drop.

void Level2::addBoosterToLevel(GVBoosterType type)
{
    if (type == BoosterSkip)
        GVStorage::updateNewCoinsForLevel(1, getLevelType());   // by which the map knows a level as won
    boosterTime = inGameTopBar->currentTime;
    GVLevel::addBoosterToLevel(type);
}

/// A hint waits for a bad drop to warn of.
bool Level2::canBegin(GVBoosterType type) const
{
    if (type == BoosterHint)
        return badDropInSight();
    return type != BoosterRocket || inGameTopBar->currentTime > boosterTime + 0.3f;
}

// Pace

void Level2::changeFallSpeed(const Drops& drops, float factor)
{
    for (Droplet* drop : drops)
        if (Speed* fall = drop->getFallSpeed())
            fall->setFactor(factor * fall->factor());
}

void Level2::enableSloMo()
{
    GVLevel::enableSloMo();
    changeFallSpeed(dropsGood, 0.5f);
    changeFallSpeed(dropsBad, 0.5f);
    startRain();
}

void Level2::disableSloMo()
{
    GVLevel::disableSloMo();
    changeFallSpeed(dropsGood, 2);
    changeFallSpeed(dropsBad, 2);
    startRain();
}

// The rocket catches half of the drops that are missing.

void Level2::enableRocket()
{
    GVLevel::enableRocket();
    rocketGoal = dropsInJar + (dropsToWin - dropsInJar) / 2;
    changeFallSpeed(dropsGood, 2);
    changeFallSpeed(dropsBad, 2);
    startRain();
}

void Level2::disableRocket()
{
    GVLevel::disableRocket();
    rocketTarget = nullptr;
    changeFallSpeed(dropsBad, 2);                // what is left of them clears the way
    startRain();
}

void Level2::steerRocket()
{
    if (!rocketTarget || rocketTarget->finished)
        moveMoxToLowerDrop();
    if (rocketTarget)
        jarVelocity = jar->steerTo(rocketTarget->position().x);
}

void Level2::moveMoxToLowerDrop()
{
    rocketTarget = getLowerDrop(dropsGood, 0.18f * size().height);
    if (rocketTarget)
        changeFallSpeed({rocketTarget}, 2);
    else
        rain();                                 // the next step finds its drop
}

Droplet* Level2::getLowerDrop(const Drops& drops, float above)
{
    Droplet* lowest = nullptr;
    for (Droplet* drop : drops)
        if (drop->position().y > above && (!lowest || drop->position().y < lowest->position().y))
            lowest = drop;
    return lowest;
}

// The hint holds the world before the lowest bad drop, until the player tilts.

const Droplet* Level2::badDropInSight() const
{
    const Droplet* drop = getLowerDrop(dropsBad, 0.05f * size().height);
    return drop && drop->position().y <= size().height ? drop : nullptr;
}

void Level2::enableQuestion()
{
    GVLevel::enableQuestion();
    pauseEverthingOnScreen();
    cancel(&Level2::rain);
    const std::string way = jar->position().x <= badDropInSight()->position().x ? cue::phone::left : cue::phone::right;
    showCue(cue::tiltForever({way, cue::phone::normal, way}));
}

void Level2::disableQuestion()
{
    GVLevel::disableQuestion();
    startRain();
}
