#include "levels/Level36/Level36.h"
#include "tests/levels/Player.h"

namespace {

/// Shoots the foremost monster once it is well inside the window, or at once under a hand.
class Level36Player : public PlayerOf<Level36> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        const Node* monster = level.leftmostMonster();
        if (monster && (level.showsHand() || monster->position().x < 0.75f * window.width))
            tap(monster->position());
    }

    void playToLose() override
    {
        if (level.showsHand())
            play();
    }
};

const bool isKnown = addPlayer<Level36Player>(23, {.longestRun = 70, .takesAllBrains = true, .randomPieces = 8});

}
