/*
 * Steers the jar by tilting in proportion to its distance from the next good drop, and tilts by a
 * fixed amount to answer a hint.
 */
#include "levels/Level2/Level2.h"
#include "tests/levels/Player.h"

namespace {

/// Leans the phone towards the lowest good drop that is still above the jar.
class Level2Player : public PlayerOf<Level2> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (level.isHintActive) {
            tilt(0.2f);
            return;
        }
        const Droplet* drop = nextDrop();
        const float way = drop ? drop->position().x - jar->position().x : 0;
        // A drop 50 to the right gives a tilt of 0.25, and from 100 on it stays at 0.5. Without a
        // drop the phone is held level.
        tilt(std::clamp(way / 200, -0.5f, 0.5f));
    }

    const Droplet* nextDrop() const
    {
        const Droplet* lowest = nullptr;
        for (const Droplet* drop : level.goodDrops())
            if (drop->position().y > jar->boundingBox().midY() && (!lowest || drop->position().y < lowest->position().y))
                lowest = drop;
        return lowest;
    }

    const Sprite* jar = look::showing(&level, "Level2-jar.png");
};

const bool isKnown = addPlayer<Level2Player>(1, {
    .longestRun = 180,
    .midPlay = 4.5f,
    .cannotBeLost = "A bad drop only takes a good one back.",
    .waitAfterPlay = {BoosterRocket, BoosterHint},
    .mayWaitInMidPlay = {BoosterRocket, BoosterHint},
    .driftsOn = "Level2-wave",
});

}
