#pragma once

#include "GVSoundManager.h"

#include <string>

/// Where a level's manners differ from the usual ones. It sets them in `init`.
struct GVLevelOptions {
    std::string music;                          ///< of a level that the catalogue doesn't know
    bool pausesMusic = false;                   ///< while it is paused
    bool keepsMusicAtLoss = false;
    std::string winJingle = GVSoundManager::usualWinJingle;     ///< empty for none: what sounds at the win sounds on

    float potionSeconds = 10;                   ///< 0: until the level disables it; the meter waits for `setPotionProgress`
    float sloMoSeconds = 10;
    bool boostersFollowClock = false;           ///< those two count on the top bar's clock, from its last whole second
    bool boostersSideBySide = false;            ///< none ends another, and they have no icons
};

/// How a shield spends the moments that are left to it after a hit.
struct ShieldEnding {
    bool keepsGlow = false;
    bool keepsIcon = true;
    bool renews = false;                        ///< each further hit starts them anew
};
