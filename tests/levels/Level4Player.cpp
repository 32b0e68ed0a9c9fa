#include "levels/Level4/Level4.h"
#include "tests/levels/Player.h"

namespace {

/// Jumps while the fish of the next gap are under water, and turns back for the brain that falls behind him.
class Level4Player : public PlayerOf<Level4> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        const int way = level.brainWaits() ? -1 : 1;
        if (level.isHintActive || highestFish(way) < -0.09f * window.height)
            jump(way);
    }

    /// To and fro over the first gaps, whenever a fish is up.
    void playToLose() override
    {
        const int way = mox->position().x < 0.4f * window.width ? 1 : -1;
        if (level.isHintActive)
            play();
        else if (highestFish(way) > 0.3f * window.height)
            jump(way);
    }

    void jump(int way)
    {
        if (level.isHintActive || mox->runningActions() == 0)
            swipe({0.5f * window.width, 0.75f * window.height}, {way * 0.15f * window.width, 0}, 1);
    }

    /// In the gap on that side of Mox.
    float highestFish(int way) const
    {
        float highest = -window.height;
        for (const Node* fish : level.fishes()) {
            const float ahead = way * (fish->position().x - mox->position().x);
            if (ahead > 0 && ahead < 0.2f * window.width)
                highest = std::max(highest, fish->position().y);
        }
        return highest;
    }

    const Node* mox = level.hero;
};

const bool isKnown = addPlayer<Level4Player>(2, {
    .longestRun = 60,
    .midPlay = 3,
    .mayWaitInMidPlay = {BoosterHint},
    .timedOnesAwaitAMove = true,
    .driftsOn = "Common-waterwave",
});

}
