#include "levels/Level24/Level24.h"
#include "tests/levels/Player.h"

namespace {

/// Jumps as soon as he stands, and steers to the middle of the next rock, or of his own while a brain hangs over it.
class Level24Player : public PlayerOf<Level24> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (level.isDecided())
            return;
        const int rock = level.state().currentRock;
        jumpTowards(level.field().placeOf(level.field().brainWaitsOver(rock) ? rock : rock + 1).x);
    }

    /// From high enough, along the wall, where no rock is.
    void playToLose() override
    {
        level.state().currentRock < 12 ? play() : jumpTowards(2 * window.width);
    }

    void jumpTowards(float x)
    {
        const Vec2 middle{0.5f * window.width, 0.5f * window.height};
        if (level.state().flight != Level24Climb::Flight::none)
            return tilt(std::clamp(6 * (x - level.hero->position().x) / window.width, -0.7f, 0.7f));
        tilt(0);
        if (level.shownLesson() == Level24::Lesson::drop)
            swipe(middle, {0, -0.2f * window.height}, 1);
        else
            tap(middle);
    }
};

const bool isKnown = addPlayer<Level24Player>(35, {.longestRun = 90, .midPlay = 5, .takesAllBrains = true});

}
