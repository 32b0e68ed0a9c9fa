/*
 * Gives at most one tap a turn, to whatever matters most: the monster under the hand, then a
 * brain, then a monster that is out, and once the spider's place.
 */
#include "levels/Level26/Level26.h"
#include "tests/levels/Player.h"

namespace {

/// Whacks each monster once it is out, and takes the brains.
class Level26Player : public PlayerOf<Level26> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (level.pointedMonster())
            return tap(level.pointedMonster()->position());
        if (!level.brains().empty())
            return tap(level.brains().front()->position());
        if (!level.monsters().empty() && level.monsters().front()->scale() > 0)
            return tap(level.monsters().front()->position());
        if (!std::exchange(triedSpider, true))
            tap({0.7f * window.width, 0.35f * window.height});
    }

    void playToLose() override
    {
        // While a hand points, play() goes straight to that monster; after that, birds are hit to
        // lose.
        if (level.pointedMonster())
            play();
        else if (!level.birds().empty())
            tap(level.birds().front()->position());
    }

    bool triedSpider = false;
};

const bool isKnown = addPlayer<Level26Player>(8, {.midPlay = 7, .timedOnesAwaitAMove = true});

}
