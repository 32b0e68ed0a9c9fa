#include "levels/Level31/Level31.h"
#include "tests/levels/Player.h"

namespace {

/// Ducks just before each hanging rock, and jumps on while none is near.
class Level31Player : public PlayerOf<Level31> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (isBusy() || level.isHolding() || --restSteps > 0)
            return;
        const float way = wayToRock();
        if (level.lesson() == Level31::Lesson::duck || (way > 0 && way < 150))
            flick({0, -1});
        else if (way > 400)
            flick({1, 0});
    }

    void playToLose() override
    {
        if (level.lesson() != Level31::Lesson::none)
            play();
    }

    void flick(Vec2 direction)
    {
        swipe({0.6f * window.width, 0.6f * window.height}, direction * (0.1f * window.width), 1);
        restSteps = 9;
    }

    /// To the nearest that has not passed him; below 0 while it is over him.
    float wayToRock() const
    {
        const Rect mox = level.mox()->boundingBox();
        float way = 10 * window.width;
        for (const Level31::Spike& spike : level.hangingRocks())
            if (spike.hitBox->boundingBox().maxX() >= mox.minX())
                way = std::min(way, spike.hitBox->boundingBox().minX() - mox.maxX());
        return way;
    }

    int restSteps = 0;
};

const bool isKnown = addPlayer<Level31Player>(22, {.midPlay = 1.2f, .takesAllBrains = true, .mayWaitInMidPlay = {BoosterHint}});

}
