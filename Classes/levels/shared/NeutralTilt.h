#pragma once

#include "Game.h"

#include <optional>

/// Tilt as the player means it: away from how he held the phone at the first reading.
class NeutralTilt {
public:
    /// From `onAcceleration`: how far the reading is from the neutral one, in g. The neutral one itself gives (0, 0).
    Vec2 read(Vec2 gravity)
    {
        if (!neutral)
            neutral = gravity;
        return gravity - *neutral;
    }
    void takeAnew() { neutral.reset(); }        ///< the next reading is neutral: at a start, after a pause

private:
    std::optional<Vec2> neutral;
};
