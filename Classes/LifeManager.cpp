#include "LifeManager.h"

#include "GVSingleton.h"
#include "GVStorage.h"
#include "OnlyOne.h"

LifeManager* LifeManager::getInstance()
{
    return onlyOne<LifeManager>();
}

void LifeManager::initialSetup()
{
    lifeLost = lossShowsOnMap = levelLost = maxLivesChanged = false;
    periodStart = wallTime();
    if (!settings().boolean("SetupDone"))
        return;
    periodStart = static_cast<int64_t>(GVStorage::getLastLifeTime()) * 1'000'000;
    logLine("time has been taken from the storage");
}

void LifeManager::startPeriod()
{
    periodStart = wallTime();
    GVStorage::setLastLifeTime(GVStorage::currentTime());
}

void LifeManager::runTiming(float)
{
    const int lives = GVStorage::getTotalRemainingLives();
    if (lives >= getMaxLife())
        return;
    // The player has set the clock back: without this the next life could be years away.
    if (periodStart > wallTime())
        startPeriod();
    elapsedSeconds = static_cast<double>(wallTime() - periodStart) / 1'000'000;
    if (elapsedSeconds <= secondsPerLife) {
        remainingSeconds = secondsPerLife - elapsedSeconds;
        return;
    }
    // A life for each period that is more than over; what has run of the next one is lost.
    const double periods = std::ceil(elapsedSeconds / secondsPerLife) - 1;
    GVStorage::updateLivesCount(static_cast<int>(std::min<double>(lives + periods, getMaxLife())));
    startPeriod();
    logLine("The timer has been reset");
    logLine("The lives count is now: %d", GVStorage::getTotalRemainingLives());
    GVSingleton::getInstance()->livesChanged = true;
    GVSingleton::getInstance()->lifeGained = true;
}

void LifeManager::incrementLife(int change)
{
    const int lives = GVStorage::getTotalRemainingLives();
    if (lives + change < 0 || lives + change > getMaxLife())
        return;
    if (lives == getMaxLife() && change < 0)
        startPeriod();
    logLine("Next life is %d", getMaxLife() + 1);
    GVStorage::incrementLivesCount(change);
    logLine("value of life after changing is %d", lives + change);
    GVSingleton::getInstance()->livesChanged = true;
    if (change < 0)
        lifeLost = true;
    else
        GVSingleton::getInstance()->lifeGained = true;
}

void LifeManager::addAllLives()
{
    GVStorage::updateLivesCount(getMaxLife());
}

int LifeManager::getMaxLife() const
{
    return GVStorage::getMaxPossibleLives();
}

void LifeManager::setMaxLife(int lives)
{
    if (lives > mostLives) {
        logLine("Cannot increase the Maximum lives by more than 10");
        return;
    }
    GVStorage::setMaxPossibleLives(lives);
    GVSingleton::getInstance()->maxLivesChanged = true;
    maxLivesChanged = true;
}
