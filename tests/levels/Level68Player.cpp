/*
 * play() counts its own calls and taps the middle of the window on the first and then after each
 * fifth of a second's worth of steps.
 */
#include "levels/Level68/Level68.h"
#include "tests/levels/Player.h"

namespace {

/// Taps five times a second.
class Level68Player : public PlayerOf<Level68> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (steps++ % (Stage::stepsPerSecond / 5) == 0)
            tap({0.5f * window.width, 0.5f * window.height});
    }

    int steps = 0;
};

const bool isKnown = addPlayer<Level68Player>(12, {.longestRun = 60, .takesAllBrains = true, .waitAfterPlay = {BoosterPotion}, .mayWaitInMidPlay = {BoosterPotion}});

}
