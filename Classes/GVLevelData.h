#pragma once

#include "GVBoosterType.h"

#include <algorithm>
#include <array>
#include <span>
#include <string>

/// What the screens show and use of one level.
struct GVLevelData {
    static constexpr int bonusLevelId = 999;
    static const std::span<const GVLevelData> catalogue;        ///< in the order in which they stand on the map

    using BoostersAvailable = std::array<GVBoosterType, 3>;     ///< what a screen offers, in display order
    using BoostersLocked = std::array<GVBoosterType, 8>;        ///< `BoosterNone` for an empty entry
    using TutorialImages = std::array<std::string, 10>;         ///< the empty ones hold "-1" and stand last

    static constexpr BoostersAvailable defaultStartBoosters() { return {BoosterRocket, BoosterShield, BoosterPotion}; }
    static constexpr BoostersAvailable defaultEndBoosters() { return {BoosterRespawn, BoosterSkip, BoosterNone}; }

    int getLevelId() const { return levelId; }                  ///< the level type
    std::string getLevelTitle() const { return levelTitle; }
    std::string getMenuImageName() const { return menuImageName; }
    std::string getLevelInstructionsImageName() const { return levelInstructionsImageName; }
    float getBestPossibleTime() const { return bestPossibleTime; }  ///< seconds; 0 for none
    float getSlomoDuration() const { return slomoDuration; }    ///< seconds; 0 where the level has its own
    float getPotionDuration() const { return potionDuration; }
    BoostersAvailable getStartBoosters() const { return startBoosters; }
    BoostersAvailable getEndBoosters() const { return endBoosters; }
    BoostersLocked getLockedBoosters() const { return lockedBoosters; }
    bool isBoosterLocked(GVBoosterType type) const { return std::find(lockedBoosters.begin(), lockedBoosters.end(), type) != lockedBoosters.end(); }
    const char* getBackgroundMusic() const { return backgroundMusic; }
    std::string getLevelTip() const { return levelTip; }
    std::string getLevelName() const { return levelName; }      ///< for shared posts
    std::string getLeaderBoardId() const { return leaderBoardId; }  ///< the beginning of the level's board ids
    /// A level without tutorial pictures shows its instructions in the first slot.
    TutorialImages getTutorialImages() const;

    /// Pictures that differ only in a number: "Level4_Tutorial1.png" to "Level4_Tutorial4.png".
    struct Series { const char* name = ""; int first = 1; int last = 0; };

    int levelId = 0;
    const char* levelTitle = "";
    const char* menuImageName = "";
    const char* levelInstructionsImageName = "";
    float bestPossibleTime = 0;
    float slomoDuration = 0;
    float potionDuration = 0;
    BoostersAvailable startBoosters{BoosterEmpty, BoosterEmpty, BoosterEmpty};
    BoostersAvailable endBoosters = defaultEndBoosters();
    BoostersLocked lockedBoosters{};
    const char* backgroundMusic = "";
    const char* levelTip = "";
    const char* levelTipLine2 = "";                             ///< empty for most
    const char* levelName = "";
    const char* leaderBoardId = "";
    Series tutorialImages[2];
};
