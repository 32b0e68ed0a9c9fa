/*
 * Writes the starting values at launch, keeps the best results and decides what a finished level
 * opens. The order of levels comes from GVSingleton, the values live in the settings. Lock flags,
 * the recent level and the level to move to are written here as notes that the map reads later.
 * initialize should run before the rest, as unwritten lock flags read as open.
 */
#include "GVStorage.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"

namespace {

/// The hero's fortune at the very beginning: every level but the first is locked.
void writeFirstRun()
{
    for (const char* key : {"LivesShopActivation", "LivesShopIntroTutorial", "ShopIntroTutorial", "ShopActivation"})
        settings().set(key, false);
    settings().set("RemainingLives", 5);
    settings().set("MaxPossibleLives", 5);
    settings().set("MusicOption", true);
    settings().set("SoundOption", true);
    settings().set("TotalBrainCount", 15);
    settings().set("TotalCoinCount", 30);
    for (int type = BoosterNone; type <= BoosterSlowMo; ++type)
        settings().set(GVStorage::getBoosterKeyForBoosterType(static_cast<GVBoosterType>(type)), 3);
    // The lock is dated back by its full length of 21600 seconds, so on a first run that time has
    // already passed.
    settings().set("BrainsBonusLevel", GVStorage::currentTime() - GVStorage::bonusLevelLockSeconds);

    // The first level gets no lock flag, and a missing flag reads false, which means open. The
    // list must not be empty here.
    const auto& levels = GVSingleton::getInstance()->levels;
    settings().set("RecentUnlockedLevel", levels.front()->levelId);
    for (const GVLevelData* level : levels)
        if (level != levels.front())
            settings().set(GVStorage::getLevelKeyForGameLevelType(level->levelId), true);

    for (const char* key : {"IsFirstRunSetupStore", "BoostersHiddenForFirstRun", "ShowBoostersForSecondRun"})
        settings().set(key, true);
}

}

void GVStorage::initialize()
{
    if (!settings().boolean("SetupDone") || !settings().boolean("IsFirstRunSetupStore"))
        writeFirstRun();
    // Reset at every launch, so a move or opening still pending from the last run is dropped.
    settings().set("AllLevelsUnlockGreeting", true);
    settings().set("AutoMoveMoxToMapLevel", 0);
    settings().set("AutoOpenMapLevel", 0);
    settings().set("SetupDone", true);
    // All in one: a launch that dies on the way leaves nothing half written.
    settings().flush();
}

void GVStorage::unlockNextLevel(int levelType)
{
    const int next = GVSingleton::getInstance()->nextLevelId(levelType);
    if (next < 0)
        return;
    // The lock has to be read before it is lifted below, or the level would never count as newly
    // unlocked. A level already open only gets the move.
    if (isLevelLocked(next))
        setRecentUnlockedLevel(next, true);
    setAutoMoveToNextLevel(next, true);
    setLevelLock(next, false);
}

// Take the order A, bonus, C. After A with the bonus level locked, levelType becomes the bonus
// level, so C is unlocked and marked as recent. With the bonus level open, nothing is unlocked and
// the bonus level itself is marked.
void GVStorage::openLevelAfter(int levelType)
{
    const auto after = [](int type) { return GVSingleton::getInstance()->nextLevelId(type); };
    if (after(levelType) == GVLevelData::bonusLevelId && isLevelLocked(GVLevelData::bonusLevelId))
        levelType = GVLevelData::bonusLevelId;
    if (after(levelType) != GVLevelData::bonusLevelId)
        unlockNextLevel(levelType);
    setRecentUnlockedLevel(after(levelType), true);
}

void GVStorage::updateNewTimeForLevel(int time, int levelType)
{
    // 0 means no time yet, so the first result is stored. After that only a smaller one counts: 35
    // replaces 40, another 40 does not.
    const int best = getBestTimeForLevel(levelType);
    if (best == 0 || time < best)
        saveCountForKey(time, getLevelKeyForGameLevelTypeBestTime(levelType));
}

void GVStorage::updateNumBrainsForLevel(int brains, int levelType)
{
    if (brains > getNumBrainsForLevel(levelType))
        saveCountForKey(brains, getLevelKeyForGameLevelTypeNumBrains(levelType));
}

void GVStorage::updateNewCoinsForLevel(int coins, int levelType)
{
    if (coins > getNumCoinsForLevel(levelType))
        saveCountForKey(coins, getLevelKeyForGameLevelTypeNumCoins(levelType));
}

int GVStorage::getMoxPositionOnMapLevel()
{
    const int position = settings().integer("MoxCurrentLevel");
    // Places count from 1, so the number of levels is itself a valid place. With 10 levels, a
    // stored 11 or -1 reads as 0, the start.
    return position >= 0 && position <= GVSingleton::getInstance()->levelCount() ? position : 0;
}

double GVStorage::getElapsedTimeSinceBonusLevelLock()
{
    // The stored start is in seconds, wallTime in microseconds. A start in the future is replaced
    // by the present time, so this getter may write, and the result then begins again near 0.
    if (std::trunc(getBonusLevelLockStartTime()) * 1e6 > wallTime())
        setBonusLevelLockStartTime(currentTime());
    return wallTime() / 1e6 - std::trunc(getBonusLevelLockStartTime());
}

void GVStorage::setMusicOption(bool on)
{
    save("MusicOption", on);
    if (!on)
        GVSoundManager::getInstance()->stopBackground();
}

void GVStorage::setSoundOption(bool on)
{
    save("SoundOption", on);
    if (!on)
        GVSoundManager::getInstance()->stopAllEffects();
}
