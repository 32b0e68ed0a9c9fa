/*
 * Steers Mox with a held finger through the rain of bees. Each play() first works out every
 * falling bee's step from its last two places, then wishes for a brain or a low place in the band,
 * and goes there only if a forecast over the next steps meets no bee; otherwise it takes the best
 * place of a grid. Bees' steps and forecast are both counted in calls, so play() has to run once
 * in each step of the game.
 */
#include "levels/Level71/Level71.h"
#include "tests/levels/Player.h"

namespace {

/// Keeps his finger where no bee will come for a while, and goes to meet the brains.
class Level71Player : public PlayerOf<Level71> {
public:
    using PlayerOf::PlayerOf;

private:
    struct Flight { Rect box; Vec2 step; };

    static constexpr int foresight = 20;        // steps

    void play() override
    {
        watchBees();
        if (level.isRocketActive || level.isDecided())
            return lift();
        if (!finger() && level.dropsLeft() > 110 && level.isBrainHidden())
            return tap({60, 190});
        // At 120 no drop has fallen yet, so there is nothing to steer clear of.
        if (level.dropsLeft() == 120)
            return;
        const Vec2 wish = wishedPlace();
        const Vec2 place = safeSteps(wish) == foresight ? wish : safestPlaceNear(wish);
        if (finger() != place || !isDragging)
            steerTo(place);
    }

    void playToLose() override
    {
        for (const Level71Bee* bee : level.fallingBees())
            if (bee->position().y > 0.15f * window.height && bee->position().y < 0.4f * window.height)
                return steerTo(inBand(bee->position()));
    }

    void steerTo(Vec2 place)
    {
        isDragging = finger().has_value();      // a finger that only comes down makes him stroll
        // The first call only puts the finger down on Mox himself; play() then calls again,
        // because isDragging is still false, and that call drags.
        hold(isDragging ? place : mox->position());
    }

    void watchBees()
    {
        flights.clear();
        std::map<const Node*, Vec2> now;
        for (const Level71Bee* bee : level.fallingBees()) {
            now[bee] = bee->position();
            // A new bee has no earlier place, so 8 down a step is assumed until the next call.
            const Vec2 step = seen.contains(bee) ? bee->position() - seen[bee] : Vec2{0, -8};
            if (bee->position().y < 0.8f * window.height)
                flights.push_back({bee->getBoundingBox(), step});
        }
        seen = now;
    }

    Vec2 inBand(Vec2 place) const
    {
        return {std::clamp(place.x, 0.21f * window.width, 0.79f * window.width), std::clamp(place.y, 0.08f * window.height, 0.42f * window.height)};
    }

    Vec2 wishedPlace() const
    {
        for (const Level71Bee* brain : level.fallingBrains())
            return inBand(brain->position());
        return inBand({finger().value_or(mox->position()).x, 0.15f * window.height});
    }

    /// How long nothing hits him when he is dragged there, whichever way he looks.
    int safeSteps(Vec2 place) const
    {
        const Rect now = level.hitRect();
        // He is mirrored when he turns, so the farther side stands for both, with 8 to spare.
        const float reach = std::max(now.maxX() - mox->position().x, mox->position().x - now.minX()) + 8;
        Vec2 at = mox->position();
        for (int step = 1; step < foresight; ++step) {
            // Each step covers a share of what is left, 568 / 1334 or about 0.43 across, so he
            // slows down as he comes near.
            at += {(place.x - at.x) * 568 / window.width, (place.y - at.y) * 320 / window.height};
            const Rect box{at.x - reach, now.y + at.y - mox->position().y - 8, 2 * reach, now.height + 16};
            for (const Flight& flight : flights)
                if (box.intersects({flight.box.origin() + flight.step * step, flight.box.size()}))
                    return step;
        }
        return foresight;
    }

    Vec2 safestPlaceNear(Vec2 wish) const
    {
        Vec2 best;
        float bestWorth = -1e9;
        for (float x = 0.21f; x < 0.8f; x += 0.04f) {
            for (const float y : {0.15f, 0.28f, 0.41f}) {
                const Vec2 place{x * window.width, y * window.height};
                // One more step without a hit outweighs the whole way: at width 1334, 15 steps at
                // a distance of 800 give 19210, but 14 steps with no way to go only 18676.
                const float worth = safeSteps(place) * window.width - place.distance(wish);
                if (worth > bestWorth) {
                    bestWorth = worth;
                    best = place;
                }
            }
        }
        return best;
    }

    const Node* mox = level.hero;
    std::map<const Node*, Vec2> seen;           ///< where each bee was a step ago
    std::vector<Flight> flights;
    bool isDragging = false;
};

const bool isKnown = addPlayer<Level71Player>(32, {.longestRun = 130, .midPlay = 6, .takesAllBrains = true});

}
