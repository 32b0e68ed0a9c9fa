/*
 * Taps once a second while the level takes taps: on the difference that getHint() names, or beside
 * them all to lose.
 */
#include "levels/Level41/Level41.h"
#include "tests/levels/Player.h"

namespace {

/// He has a good memory, and taps a difference every second.
class Level41Player : public PlayerOf<Level41> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        // getHint() moves on with each find, so the same line taps a new place every time.
        if (isTimeToTap())
            tap(level.playPicture()->getDiffPosition(level.getHint()));
    }

    void playToLose() override
    {
        if (isTimeToTap())
            tap({0.7f * window.width, 0.5f * window.height});
    }

    bool isTimeToTap() const { return level.takesTaps() && stage().stepCount() % 60 == 0; }
};

const bool isKnown = addPlayer<Level41Player>(7, {
    .longestRun = 60,
    .midPlay = 18,
    .hintAsksNothing = "It shows the right picture for a while",
    .waitAfterPlay = {BoosterRocket, BoosterShield, BoosterPotion, BoosterHint},
});

}
