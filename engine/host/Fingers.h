#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <mutex>
#include <set>
#include <vector>

namespace engine {

/// A platform's fingers on their way to `input()`. Screens and mice report far more often than the game steps, and
/// a swipe is measured between two moves: of a finger's moves before a step only the last one goes on.
class Fingers {
public:
    // From any thread, in the window's points. False for a finger that is not down.
    void down(int finger, Vec2 place);
    bool move(int finger, Vec2 place);
    bool up(int finger, Vec2 place);
    bool cancel(int finger);

    /// On the stage's thread, before each `advance`.
    void handOn();

private:
    enum class Kind { down, move, up, cancel };
    struct Report {
        Kind kind;
        int finger;
        Vec2 place;
    };

    bool end(const Report& report);

    std::mutex lock;
    std::set<int> touching;
    std::vector<Report> waiting;
    int64_t handedAt = -1;                      ///< the stage's step count then
};

}
