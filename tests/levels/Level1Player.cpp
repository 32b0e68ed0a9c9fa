/*
 * Clears the level by tapping, one action per call. Calls while the level is busy or after the
 * last part change nothing.
 */
#include "levels/Level1/Level1.h"
#include "tests/levels/Player.h"

namespace {

/// Taps the brains, then Mox's parts, looking about for a moment after each.
class Level1Player : public PlayerOf<Level1> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (isBusy() || level.partsLeft.empty())
            return;
        // The flag flips on each call that gets here, so rests and taps alternate, beginning with
        // a rest. A hidden front brain is reached through birdHead.
        if (!std::exchange(hasLooked, !hasLooked))
            rest(0.7f);
        else if (level.brainsLeft.empty())
            tap(look::middleOf(level.item(level.partsLeft.front())));
        else
            tap(look::middleOf(level.brainsLeft.front()->isVisible() ? level.brainsLeft.front() : level.item(Level1::birdHead)));
    }

    bool hasLooked = false;
};

const bool isKnown = addPlayer<Level1Player>(PlayedLevel::noType, {
    .moreWindows = {{1136, 640}, {2048, 1536}},
    .takesAllBrains = true,
    .cannotBeLost = "Nothing in it does harm, and it has no time limit.",
    .hasNoRecord = "It has no type, and no map leads to it.",
});

}
