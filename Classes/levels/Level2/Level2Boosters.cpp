#include "levels/Level2/Level2.h"

#include "GVStorage.h"
#include "actors/Cues.h"

// What the base doesn't do. Shield and potion only matter when the jar meets a bad drop.

void Level2::addBoosterToLevel(GVBoosterType type)
{
    if (type == BoosterSkip)
        GVStorage::updateNewCoinsForLevel(1, getLevelType());   // by which the map knows a level as won
    GVLevel::addBoosterToLevel(type);
}

void Level2::disableAllBoosters()
{
    GVLevel::disableAllBoosters();
    if (isScheduled(&Level2::launchRocket))
        returnBooster(BoosterRocket);
    cancel(&Level2::launchRocket);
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
    after(0.3f, &Level2::launchRocket);
}

void Level2::launchRocket()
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

// The hint

void Level2::showTiltTutorial(const std::vector<std::string>& ways, bool endless)
{
    removeChild(tiltCueTag);
    add(endless ? cue::tiltForever(ways) : cue::tiltOnce(ways), 100, tiltCueTag);
}

/// Holds the world before the lowest bad drop, until the player tilts. As long as none is in sight, the update asks again.
void Level2::warnOfBadDrop()
{
    const Droplet* drop = getLowerDrop(dropsBad, 0.05f * size().height);
    if (!drop || drop->position().y > size().height)
        return;
    pauseEverthingOnScreen();
    cancel(&Level2::rain);
    const std::string way = jar->position().x <= drop->position().x ? cue::phone::left : cue::phone::right;
    showTiltTutorial({way, cue::phone::normal, way}, true);
}

void Level2::disableQuestion()
{
    GVLevel::disableQuestion();
    removeChild(tiltCueTag);
    resumeEverythingOnScreen();
    startRain();
}
