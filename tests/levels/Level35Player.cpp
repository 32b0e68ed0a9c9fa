/*
 * Climbs the cliff by looking ahead: in each step it notes where the enemies are and which way
 * they go, then chooses a tilt and whether a finger is down. A brain at his height comes first,
 * then a lane in which he can get to the next resting place, and failing both he waits. The plan
 * rests on enemies staying calm for a while after turning back to their wall. watch() must run
 * before the choices, because they read the dangers that it rebuilds.
 */
#include "levels/Level35/Level35.h"
#include "tests/levels/Player.h"

namespace {

/// Waits where no enemy ever comes, and crosses their paths in a lane that they have just left.
class Level35Player : public PlayerOf<Level35> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr int restSteps = 56;        ///< an enemy stays at its wall a little longer

    struct Danger {
        Rect ever;                              ///< all that it sweeps
        Rect soon;                              ///< and what it does in its calm steps
        int calmSteps;
    };
    // Kept from step to step for one enemy, because its direction shows only in the change of x.
    struct Watched {
        std::optional<float> x;
        int calmSteps = 0;
        std::optional<Rect> extent;             ///< from its x: the most that snapping and bobbing have taken
    };

    void play() override
    {
        watch();
        const Vec2 mox = cliff.moxActualPosition;
        if (const auto x = wayToBrain(mox))
            return move(*x, false);
        // Lanes are tried from the middle outwards, to the right and left in turn: 0.5, 0.505,
        // 0.49, 0.515 and so on, as far as 0.31 and 0.695 of the width.
        for (int i = 0; i < 40; ++i) {
            const float lane = (0.5f + (i % 2 ? 0.005f : -0.005f) * i) * window.width;
            // He first goes sideways to the lane without climbing. He climbs at once if he is
            // already in it, if he has not climbed yet, as tilt does not steer before that, or if
            // he cannot stay where he is.
            if (mayCross({lane, mox.y}))
                return move(lane, std::abs(lane - mox.x) < 0.01f * window.width || !cliff.hasClimbed() || !isRestPlace(mox));
        }
        move(mox.x, !isRestPlace(mox));
    }

    void playToLose() override { move(0, true); }

    void move(float x, bool climbs)
    {
        // The tilt shrinks as he gets near, so he does not swing past. In a window 1334 wide it is
        // at its full 0.8 from 34 points away.
        tilt(std::clamp((x - cliff.moxActualPosition.x) / (0.032f * window.width), -0.8f, 0.8f));
        // If the climb has stopped under a finger, holding on does not start it again. The finger
        // lifts for one step and can press anew in the next.
        const bool wasStopped = finger() && !cliff.isMoving();
        climbs && !wasStopped ? hold({window.width / 2, window.height / 3}) : lift();
    }

    void watch()
    {
        slowSteps = level.isSlowMotionActive ? slowSteps + 1 : 0;
        // Slow motion lasts 600 steps, and at its end the enemies begin their paths again. From
        // step 545 on no calm can be relied on for the full 56 steps.
        const bool pathsStartAnew = slowSteps > 600 - restSteps;
        dangers.clear();
        for (size_t i = 0; i < cliff.enemies.size(); ++i) {
            const auto& enemy = cliff.enemies[i];
            const Vec2 place = enemy.node->position();
            // A path is given in shares of the width. One from 0.1 to 0.4 has its middle at 0.25
            // and belongs to the left wall: 0.1 is its wall end and 0.4 its inner end.
            const float middle = (enemy.path.first + enemy.path.second) / 2;
            const auto [low, high] = std::minmax(enemy.path.first, enemy.path.second);
            const float wall = (middle < 0.5f ? low : high) * window.width;
            const float inner = (middle < 0.5f ? high : low) * window.width;

            Watched& seen = watched[i];
            const float retreat = seen.x ? std::abs(*seen.x - wall) - std::abs(place.x - wall) : -1;
            // Moving towards the wall renews the calm, standing still uses it up by one a step,
            // and moving inwards ends it. An enemy seen for the first time counts as moving
            // inwards.
            seen.calmSteps = retreat > 0 ? restSteps : retreat == 0 ? seen.calmSteps - 1 : 0;
            seen.x = place.x;
            // Those far above or below are no danger yet, but their calm has been noted above and
            // is known when he gets there.
            if (std::abs(place.y - cliff.moxActualPosition.y) > 1.5f * window.height)
                continue;
            for (const Rect& box : cliff.boxesOf(enemy)) {
                const Rect own{box.origin() - Vec2{place.x, 0}, box.size()};
                seen.extent = seen.extent.value_or(own).united(own);
            }
            const Rect box{seen.extent->origin() + Vec2{place.x, 0}, seen.extent->size()};
            // The union of the box here and the box at the wall covers the whole way between them.
            const Rect soon = widened(box, 0).united(widened(box, wall - place.x));
            dangers.push_back({soon.united(widened(box, inner - place.x)), soon, pathsStartAnew ? 0 : seen.calmSteps});
        }
    }

    Rect widened(const Rect& box, float shift) const
    {
        const Vec2 margin{0.015f * window.width, 0.04f * window.height};
        return {box.x + shift - margin.x, box.y - margin.y, box.width + 2 * margin.x, box.height + 2 * margin.y};
    }

    bool isFree(Vec2 place, int stepsAhead) const
    {
        const Rect body = cliff.climbBox(place);
        return std::ranges::none_of(dangers, [&](const Danger& danger) {
            return body.intersects(stepsAhead < danger.calmSteps ? danger.soon : danger.ever);
        });
    }

    // Calm is never more than restSteps, so asking that far ahead tests against the full sweep:
    // here he can stay for any time.
    bool isRestPlace(Vec2 place) const { return isFree(place, restSteps); }

    /// From here to a place to rest at, some steps further up.
    bool mayCross(Vec2 place) const
    {
        const float step = (window.height >= 1242 ? 0.0218f : level.isSlowMotionActive ? 0.0101f : 0.0125f) * window.height;
        for (int steps = 0; steps < restSteps; ++steps, place.y += step) {
            if (!isFree(place, steps))
                return false;
            // The place two steps higher has to be free as well, so that stopping a little late
            // does no harm.
            if (steps >= 3 && isRestPlace(place) && isRestPlace(place + Vec2{0, 2 * step}))
                return true;
        }
        return false;
    }

    std::optional<float> wayToBrain(Vec2 mox) const
    {
        for (const Node* brain : cliff.brains) {
            // The brain has to be level with him, from 22.5 points below to 7.5 above in a window
            // 750 high.
            const float above = cliff.pointToWorld(brain->position()).y - cliff.rigPosition().y;
            if (!brain->isVisible() || above > 0.01f * window.height || above < -0.03f * window.height)
                continue;
            const Vec2 next{mox.x + std::clamp(brain->position().x - mox.x, -0.01f * window.width, 0.01f * window.width), mox.y};
            if (isRestPlace(next) && !cliff.checkRockCollision(cliff.rockBox(next)))
                return next.x;
        }
        return {};
    }

    const Level35BG& cliff = *level.background;
    // One entry for each enemy, found by its index, so the enemies must keep their number and
    // order during the run.
    std::vector<Watched> watched{cliff.enemies.size()};
    std::vector<Danger> dangers;
    int slowSteps = 0;
};

const bool isKnown = addPlayer<Level35Player>(36, {
    .longestRun = 180,
    .moreWindows = {{1136, 640}, {2048, 1536}},
    .takesAllBrains = true,
    .actsAtOnce = {{BoosterHint, "It only stops the climb and plays the lesson again."}},
    .waitAfterPlay = {BoosterPotion},
    .timedOnesAwaitAMove = true,
    .driftsOn = "VenusMonster",
});

}
