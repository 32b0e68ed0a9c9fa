#pragma once

#include "GVBoosterType.h"
#include "Game.h"

#include <string>

/// Everything that survives the process, each value under its key. What was never written reads 0 or false.
/// Levels go by their type. Times are whole seconds since the epoch.
class GVStorage {
public:
    /// The launch: writes what a first run starts with, and what every run starts with.
    static void initialize();
    static double currentTime() { return static_cast<double>(wallTime() / 1'000'000); }

    // Lives and goods. An increment knows no bounds; LifeManager keeps those of the lives.
    static int getTotalRemainingLives() { return settings().integer("RemainingLives"); }
    static void updateLivesCount(int total) { saveCountForKey(total, "RemainingLives"); }
    static void incrementLivesCount(int delta) { updateLivesCount(getTotalRemainingLives() + delta); }
    static int getMaxPossibleLives() { return settings().integer("MaxPossibleLives"); }
    static void setMaxPossibleLives(int lives) { saveCountForKey(lives, "MaxPossibleLives"); }
    static int getTotalBrainCount() { return settings().integer("TotalBrainCount"); }
    static void updateBrainCount(int total) { saveCountForKey(total, "TotalBrainCount"); }
    static void incrementBrainCount(int delta) { updateBrainCount(getTotalBrainCount() + delta); }
    static int getTotalCoinCount() { return settings().integer("TotalCoinCount"); }
    static void updateCoinCount(int total) { saveCountForKey(total, "TotalCoinCount"); }
    static void incrementCoinCount(int delta) { updateCoinCount(getTotalCoinCount() + delta); }
    static int getBoosterCountForType(GVBoosterType type) { return settings().integer(getBoosterKeyForBoosterType(type)); }
    static void updateBoosterCountForType(int count, GVBoosterType type) { saveCountForKey(count, getBoosterKeyForBoosterType(type)); }
    static void incrementBoosterCountForType(int delta, GVBoosterType type) { updateBoosterCountForType(getBoosterCountForType(type) + delta, type); }
    static void boosterUsedForType(GVBoosterType type) { incrementBoosterCountForType(-1, type); }

    // Levels
    static bool isLevelLocked(int levelType) { return settings().boolean(getLevelKeyForGameLevelType(levelType)); }
    static void setLevelLock(int levelType, bool locked) { save(getLevelKeyForGameLevelType(levelType), locked); }
    /// Unlocks the level that follows on the map, and sends the hero there.
    static void unlockNextLevel(int levelType);
    /// What a won or skipped level opens, and the map shows: the next one, or the one behind a locked bonus level.
    static void openLevelAfter(int levelType);
    // Records: only a better result is kept.
    static int getBestTimeForLevel(int levelType) { return settings().integer(getLevelKeyForGameLevelTypeBestTime(levelType)); }
    static void updateNewTimeForLevel(int time, int levelType);
    static int getNumBrainsForLevel(int levelType) { return settings().integer(getLevelKeyForGameLevelTypeNumBrains(levelType)); }
    static void updateNumBrainsForLevel(int brains, int levelType);
    static int getNumCoinsForLevel(int levelType) { return settings().integer(getLevelKeyForGameLevelTypeNumCoins(levelType)); }
    static void updateNewCoinsForLevel(int coins, int levelType);

    // What the map does next. A false flag clears the level; the getters answer 0 for none.
    static int getRecentUnlockedLevel() { return settings().integer("RecentUnlockedLevel"); }
    static void setRecentUnlockedLevel(int levelType, bool flag) { saveCountForKey(flag ? levelType : 0, "RecentUnlockedLevel"); }
    static int getAutoMoveToLevel() { return settings().integer("AutoMoveMoxToMapLevel"); }
    static void setAutoMoveToNextLevel(int levelType, bool flag) { saveCountForKey(flag ? levelType : 0, "AutoMoveMoxToMapLevel"); }
    static int getAutoOpenLevel() { return settings().integer("AutoOpenMapLevel"); }
    static void setAutoLevelOpen(int levelType, bool flag) { saveCountForKey(flag ? levelType : 0, "AutoOpenMapLevel"); }
    static int getRecentCollectedBrainsLevel() { return settings().integer("RecentBrainCollectionForLevel"); }
    static void setRecentCollectedBrainsLevel(int levelType, bool flag) { saveCountForKey(flag ? levelType : 0, "RecentBrainCollectionForLevel"); }
    /// Where the hero stands: the place in the order of levels, from 1; 0 is the start.
    static int getMoxPositionOnMapLevel();
    static void setMoxPositionOnMapLevel(int position) { saveCountForKey(position, "MoxCurrentLevel"); }

    // Clocks
    static double getLastLifeTime() { return settings().real("LastLifeTime"); }
    static void setLastLifeTime(double time) { save("LastLifeTime", time); }
    static double getBonusBrainLockStartTime() { return settings().real("BonusLevelLock"); }   ///< the title screen's daily brain
    static void setBonusBrainLockStartTime(double time) { save("BonusLevelLock", time); }
    static constexpr double bonusLevelLockSeconds = 21600;
    static double getBonusLevelLockStartTime() { return settings().real("BrainsBonusLevel"); } ///< the bonus level
    static void setBonusLevelLockStartTime(double time) { save("BrainsBonusLevel", time); }
    /// When the clock was set back, the lock starts anew.
    static double getElapsedTimeSinceBonusLevelLock();

    // Switches. Switching off silences at once, switching on starts nothing.
    static bool getMusicOption() { return settings().boolean("MusicOption"); }
    static void setMusicOption(bool on);
    static bool getSoundOption() { return settings().boolean("SoundOption"); }
    static void setSoundOption(bool on);

    // What has happened
    static bool getMenuVideoPlayed() { return settings().boolean("IntroVideoPlayed"); }
    static void setMenuVideoPlayed(bool played) { save("IntroVideoPlayed", played); }
    static bool getMapVideoPlayed() { return settings().boolean("MapVideoPlayed"); }
    static void setMapVideoPlayed(bool played) { save("MapVideoPlayed", played); }
    static bool getBonusVideoPlayed() { return settings().boolean("BonusVideoPlayed"); }
    static void setBonusVideoPlayed(bool played) { save("BonusVideoPlayed", played); }
    static bool isShopActivated() { return settings().boolean("ShopActivation"); }
    static void setShopActivation(bool active) { save("ShopActivation", active); }
    static bool getShopIntroPlay() { return settings().boolean("ShopIntroTutorial"); }
    static void setShopIntroPlay(bool due) { save("ShopIntroTutorial", due); }
    static bool isLivesShopActivated() { return settings().boolean("LivesShopActivation"); }
    static void setLivesShopActivation(bool active) { save("LivesShopActivation", active); }
    static bool getLivesShopIntroPlay() { return settings().boolean("LivesShopIntroTutorial"); }
    static void setLivesShopIntroPlay(bool due) { save("LivesShopIntroTutorial", due); }
    static bool getBlockViewCongrats() { return settings().boolean("BlockCogratulation"); }
    static void setBlockViewCongrats(bool block) { save("BlockCogratulation", block); }
    static bool getShowAllLevelsUnlockGreeting() { return !getBlockViewCongrats() && settings().boolean("AllLevelsUnlockGreeting"); }
    static void setShowAllLevelsUnlockGreeting(bool due) { save("AllLevelsUnlockGreeting", due); }
    static bool getIntroBrainsBonus() { return settings().boolean("IntroductoryBrainsBonus"); }
    static void setIntroBrainsBonus(bool due) { save("IntroductoryBrainsBonus", due); }
    static bool getBoosterHidden() { return settings().boolean("BoostersHiddenForFirstRun"); }
    /// The game was left inside a level and has not come back.
    static bool getLevelActive() { return settings().boolean("IsLevelActive"); }
    static void setLevelActive(bool active) { save("IsLevelActive", active); }

    // Keys
    static void saveCountForKey(int count, const std::string& key) { save(key, count); }
    static std::string createKeyWithStringAndNumber(const std::string& prefix, int number) { return prefix + std::to_string(number); }
    static std::string getLevelKeyForGameLevelType(int type) { return createKeyWithStringAndNumber("LevelType", type); }
    static std::string getLevelKeyForGameLevelTypeBestTime(int type) { return createKeyWithStringAndNumber("LevelTypeBestTime", type); }
    static std::string getLevelKeyForGameLevelTypeNumBrains(int type) { return createKeyWithStringAndNumber("LevelTypeNumBrains", type); }
    static std::string getLevelKeyForGameLevelTypeNumCoins(int type) { return createKeyWithStringAndNumber("LevelTypeNumCoins", type); }
    static std::string getBoosterKeyForBoosterType(GVBoosterType type) { return createKeyWithStringAndNumber("BoosterType", type); }

private:
    template <class T>
    static void save(const std::string& key, T value)
    {
        settings().set(key, value);
        settings().flush();
    }
};
