/*
 * Tilts the phone afresh before each step, towards the first uncollected brain that is still above
 * the cup, and registers this player with the level's timings and exceptions.
 */
#include "levels/LevelBonus1/LevelBonus1.h"
#include "tests/levels/Player.h"

namespace {

/// Leans the phone towards the next brain that can still be caught.
class LevelBonus1Player : public PlayerOf<LevelBonus1> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        const Vec2 cup = level.cup().position();
        // The lean grows with the distance up to 0.7 g: a brain 100 points to the right gives 0.5,
        // one at 140 or more gives 0.7.
        for (const BrainsCommon* brain : level.brainsInTheAir())
            if (!brain->collected && brain->position().y > cup.y)
                return tilt(std::clamp((brain->position().x - cup.x) / 200, -0.7f, 0.7f));
        tilt(0);
    }
};

const bool isKnown = addPlayer<LevelBonus1Player>(999, {
    .longestRun = 90,
    .midPlay = 4.5f,
    .cannotBeLost = "A brain that is missed only falls into the river.",
    .isBonusLevel = "It is the bonus level.",
    .driftsOn = "Level2-wave",
});

}
