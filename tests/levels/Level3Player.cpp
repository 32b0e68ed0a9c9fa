#include "levels/Level3/Level3.h"
#include "tests/levels/Player.h"

namespace {

/// Never loses sight of the head with the crystal, and taps the brains in between.
class Level3Player : public PlayerOf<Level3> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (level.waitsForTap())
            return tapHead(level.headWithCrystal());
        if (const Node* gear = level.gearWithBrain())
            return tap(gear->position());
        for (const BrainsCommon* brain : level.waitingBrains())
            if (level.isInReach(brain))
                tap(brain->position());
    }

    void playToLose() override
    {
        if (level.waitsForTap())
            tapHead(level.isHintActive ? level.headWithCrystal() : level.heads().front());
    }

    /// Low: the door's brain takes the taps above.
    void tapHead(const Node* head)
    {
        const Rect box = head->boundingBox();
        tap({box.midX(), box.y + 0.2f * box.height});
    }
};

const bool isKnown = addPlayer<Level3Player>(28, {
    .midPlay = 9,
    .takesAllBrains = true,
    .randomPieces = 12,                         // clouds drift on through a restart
    .returnsUnused = {{BoosterHint, "the first turn has a free one, so one from the card goes back"}},
    .mayWaitInMidPlay = {BoosterHint, BoosterSlowMo},
    .driftsOn = "Cloud",
});

}
