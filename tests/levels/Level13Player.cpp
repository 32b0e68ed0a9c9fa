/*
 * Shoots by tapping one fixed spot, as the direction comes from Mox's own turning.
 */
#include "levels/Level13/Level13.h"
#include "tests/levels/Player.h"

namespace {

/// Taps whenever Mox faces something that is in sight.
class Level13Player : public PlayerOf<Level13> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        const auto isFaced = [this](const Node* target) { return faces(target->position()); };
        if (level.isHintActive || std::ranges::any_of(level.liveGators(), isFaced) || std::ranges::any_of(level.brains(), isFaced))
            tap({0.2f * window.width, 0.5f * window.height});
    }

    bool faces(Vec2 target) const
    {
        const Vec2 way = target - level.hero->position();
        // Rotation grows clockwise and atan2 counterclockwise, so their sum is 0 when he faces the
        // target. The remainder keeps it within ±180: 358 becomes -2, which counts as facing.
        const float off = std::remainder(toDegrees(std::atan2(way.y, way.x)) + level.hero->rotation(), 360.0f);
        return Rect({}, window).contains(target) && std::abs(off) < 4;
    }
};

const bool isKnown = addPlayer<Level13Player>(6, {
    .midPlay = 7,
    .takesAllBrains = true,
    .waitAfterPlay = {BoosterHint},
    .mayWaitInMidPlay = {BoosterHint},
    .driftsOn = "water_swirl",
});

}
