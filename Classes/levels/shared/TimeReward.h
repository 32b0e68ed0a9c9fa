#pragma once

#include <span>

/// A row of a level's table of coins, from the fastest run to the slowest.
struct TimeReward { int upToSeconds, coins; };

/// Only whole seconds count.
inline int coinsForTime(float seconds, std::span<const TimeReward> rewards, int least = 0)
{
    for (const auto& [upToSeconds, coins] : rewards)
        if (static_cast<int>(seconds) <= upToSeconds)
            return coins;
    return least;
}
