/*
 * Makes one tap at a time, and only when the level takes taps and the last one is finished. A
 * hinted alligator comes first, then brains, then the first hungry one in slot order. To lose, he
 * taps a fed alligator, playing normally until there is one.
 */
#include "levels/Level17/Level17.h"
#include "tests/levels/Player.h"

namespace {

using Belly = Level17::Belly;

/// Taps brains and hungry alligators, each when no other alligator is near the finger.
class Level17Player : public PlayerOf<Level17> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (!level.takesTaps() || isBusy())
            return;
        if (level.hintedGator() != Level17::noSlot)
            return tap(level.gatorBox(level.hintedGator()).center());
        for (const Node* brain : level.brainsOnField())
            if (isClear(brain->position()))
                return tap(brain->position());
        // With six alligators in play and a brain still out, he feeds nobody until the brain can
        // be tapped, so that the level isn't won without it.
        if (level.brainsOnField().empty() || level.gatorsInPlay().size() < 6)
            tapOne(Belly::hungry);
    }

    void playToLose() override
    {
        if (!level.takesTaps() || isBusy())
            return;
        if (std::ranges::count(level.gatorsInPlay(), Belly::fed, &Level17::Gator::belly) > 0)
            tapOne(Belly::fed);
        else
            play();
    }

    void tapOne(Belly belly)
    {
        const Rect pond{0, 0, 0.9f * window.width, 0.9f * window.height};    // without the pause button
        for (int slot = 0; slot < std::ssize(level.gatorsInPlay()); ++slot) {
            const Vec2 place = level.gatorBox(slot).center();
            if (level.gatorsInPlay()[slot].belly == belly && pond.contains(place) && isClear(place, slot))
                return tap(place);
        }
    }

    // The slot in but is the target itself, whose own box would always be in the way.
    bool isClear(Vec2 place, int but = Level17::noSlot) const
    {
        // Tests a square of 10 points around the place, a little more than the point he taps.
        const Rect fingertip{place - Vec2{5, 5}, {10, 10}};
        for (int slot = 0; slot < std::ssize(level.gatorsInPlay()); ++slot)
            if (slot != but && level.gatorBox(slot).intersects(fingertip))
                return false;
        return true;
    }
};

const bool isKnown = addPlayer<Level17Player>(19, {
    .midPlay = 6,
    .takesAllBrains = true,
    .waitAfterPlay = {BoosterRocket},
    .mayWaitInMidPlay = {BoosterRocket, BoosterHint},
    .timedOnesAwaitAMove = true,
});

}
