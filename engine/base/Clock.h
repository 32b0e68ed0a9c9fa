#pragma once

#include <cstdint>

namespace engine {

/// The wall clock, in microseconds since the epoch.
int64_t wallTime();
/// From here on the wall clock stands still at this time and moves only with the steps (tests, play scripts).
void setWallTime(int64_t microseconds);
/// Moves a wall clock that was set.
void passWallTime(int64_t microseconds);

}
