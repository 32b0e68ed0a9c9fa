/*
 * Answers with the system's time until setTime holds a value; from then on that value rules, since
 * nothing here empties it again.
 */
#include "engine/base/Clock.h"

#include <chrono>
#include <optional>

namespace engine {

namespace {

std::optional<int64_t> setTime;

}

int64_t wallTime()
{
    if (setTime)
        return *setTime;
    return std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void setWallTime(int64_t microseconds)
{
    setTime = microseconds;
}

void passWallTime(int64_t microseconds)
{
    if (setTime)
        *setTime += microseconds;
}

}
