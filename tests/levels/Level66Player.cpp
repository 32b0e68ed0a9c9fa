/*
 * Each call throws at one creature at most: the hinted bird if there is one, else the first of the
 * list that play() or playToLose() picks.
 */
#include "levels/Level66/Level66.h"
#include "tests/levels/Player.h"

namespace {

/// Takes each brain and each bird that is up; under a hand, its bird first.
class Level66Player : public PlayerOf<Level66> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override { throwAt(level.brains().empty() ? level.birds() : level.brains()); }
    void playToLose() override { throwAt(level.snakes()); }

    void throwAt(const std::vector<Node*>& creatures)
    {
        const Node* target = level.hintedBird() ? level.hintedBird() : creatures.empty() ? nullptr : creatures.front();
        // A creature still narrower than 0.02 of the window is left for a later call.
        if (target && fullBoundingBox(target).width > 0.02f * window.width)
            tap(fullBoundingBox(target).center());
    }
};

const bool isKnown = addPlayer<Level66Player>(25, {.longestRun = 70, .takesAllBrains = true, .timedOnesAwaitAMove = true});

}
