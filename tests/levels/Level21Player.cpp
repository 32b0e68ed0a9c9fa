/*
 * Registers a player that solves the puzzle one drag at a time, from the last misplaced tile to
 * the first empty winning tile, and waits while a rocket or an earlier drag is still at work.
 */
#include "levels/Level21/Level21.h"
#include "tests/levels/Player.h"

namespace {

/// Knows the solution, and drags one diamond after the other to its place.
class Level21Player : public PlayerOf<Level21> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (isBusy() || level.isRocketActive || level.isDecided() || level.misplacedTiles().empty())
            return;
        drag({level.misplacedTiles().back()->position(), level.emptyWinningTiles().front()->position()}, 30);
    }
};

const bool isKnown = addPlayer<Level21Player>(20, {
    .longestRun = 30,
    .midPlay = 1,
    .moreWindows = {{1136, 640}, {2048, 1536}},
    .takesAllBrains = true,
    .cannotBeLost = "a puzzle without an enemy",
});

}
