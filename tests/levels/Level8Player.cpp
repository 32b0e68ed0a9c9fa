#include "levels/Level8/Level8.h"
#include "tests/levels/Player.h"

namespace {

constexpr int shore = 0;

/// From each rock to the next: round the alligators, and by the rocks that get brains.
const std::map<int, int> route = {
    {1, 3}, {2, 3}, {3, 5}, {4, 5}, {5, 7}, {6, 11}, {7, 8}, {8, 10}, {9, 8}, {10, 13}, {11, 12},
    {12, 14}, {13, 14}, {14, 16}, {15, 17}, {16, 15}, {17, 22}, {19, 20}, {20, shore}, {21, shore}, {22, shore},
};

/// Taps when the rock faces the next one.
class Level8Player : public PlayerOf<Level8> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        const int id = level.currentRock()->rockId;
        const int next = id == 3 && level.hasBrainOn(2) ? 2 : route.at(id);
        jumpAlong(next == shore ? Vec2{1, 0} : level.rock(next)->position() - level.currentRock()->position());
    }

    /// Towards the nearer edge of the river: above the upper rocks and below the lower ones there is only water.
    void playToLose() override
    {
        const float y = level.currentRock()->position().y / window.height;
        y > 0.4f && y < 0.6f ? play() : jumpAlong({0, y - 0.5f});
    }

    void jumpAlong(Vec2 way)
    {
        const float off = std::remainder(level.currentRock()->getRockRotation() + pond::PointToDegree(way), 360.0f);
        if (level.standsOnRock() && (level.isHintActive || std::abs(off) < 5))
            tap({0.5f * window.width, 0.5f * window.height});
    }
};

const bool isKnown = addPlayer<Level8Player>(4, {.longestRun = 60, .midPlay = 4, .moreWindows = {{2400, 1080}}, .takesAllBrains = true, .mayWaitInMidPlay = {BoosterHint}});

}
