#pragma once

/// Times a booster on the top bar's clock.
struct BoosterDurationEffect {
    float startTime = -1;                       ///< seconds on the clock; −1 while it is inactive
    float lastTickTime = -1;                    ///< the next whole-second mark; −1 while unset

    void resetValues() { *this = {}; }
    bool active() const { return startTime >= 0; }
    bool exceedDuration(float now, float duration) const { return now >= startTime + duration; }
    /// How many whole-second marks have passed since the last call; 1 at the first.
    float secondsPassedForCurrentSeconds(float now)
    {
        if (lastTickTime < 0)
            lastTickTime = now;
        float count = 0;
        for (; lastTickTime <= now; ++lastTickTime)
            ++count;
        return count;
    }
};
