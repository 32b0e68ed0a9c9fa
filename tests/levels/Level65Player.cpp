/*
 * Plans climbs and leaps by predicting where the swinging ropes and the flying monsters will be.
 * survey() turns each monster into a moving danger and gives the spot to plan from; after() tells
 * where a move from a spot ends, or nothing if it fails, walking it step by step. A leap goes
 * through landing(), which follows his arc towards the next rope, and both rest on ropeX() for the
 * sway.
 */
#include "levels/Level65/Level65.h"
#include "levels/shared/Boxes.h"
#include "tests/levels/ClimbingPlayer.h"

namespace {

/// Climbs, and leaps when the next rope will be in his way even a frame or two of its swing sooner or later.
class Level65Player : public ClimbingPlayer<Level65> {
public:
    using ClimbingPlayer::ClimbingPlayer;

private:
    static constexpr int scrollSteps = 24;

    /// Leaps when it will not.
    void playToLose() override
    {
        if (!isReady())
            return;
        dangers.clear();
        const Spot now{0, level.currentMoxOnRope, level.hero->position().y};
        if (level.isHolding() || now.y > 0.31f * window.height)
            make(down);
        else if (now.rope < Level65::lastRope && isSettled() && !landing(now, -1) && !landing(now, 1))
            make(leap);
    }

    Spot survey() override
    {
        const auto [width, height] = window;
        const float speed = (level.isSlowMotionActive ? 133 : 400) * height / 640 / 60;
        for (const Node* monster : level.monsters()) {
            const Rect body = middleOf(fullBoundingBox(monster), 0.6f);
            const float reach = 0.06f * width;  // Mox's, sideways and up
            // Grown by the reach to the left, right and below, so that Mox can be tested as a
            // single point; in a window 1334 wide it is 80 units.
            dangers.push_back({{body.x - reach, body.y - reach, body.width + 2 * reach, body.height + reach}, flight(speed)});
        }
        return {0, level.currentMoxOnRope, level.hero->position().y};
    }

    float ropeX(Spot spot, int framesOff = 0) const
    {
        const Level65Rope* rope = level.ropes[spot.rope];
        const int ticks = std::lround(spot.step * Stage::stepTime / rope->frameInterval) + framesOff;
        // Frames run from 1 to 40. Adding 39 instead of subtracting 1 keeps the remainder from
        // going negative: frame 1 with -1 tick gives 39 % 40 + 1 = 40, and frame 40 with 1 tick
        // gives 1.
        return rope->position().x + rope->swayAt((rope->swingFrame + 39 + ticks) % 40 + 1, spot.y);
    }

    /// Where a leap ends, unless in a fall or a monster.
    std::optional<Spot> landing(Spot start, int framesOff, int ownFramesOff = 0) const
    {
        const auto [width, height] = window;
        start.step += gestureSteps;
        const Level65Rope* next = level.ropes[start.rope + 1];
        const float gap = next->position().x - level.ropes[start.rope]->position().x;
        const float forward = level.courseEndInView ? 0.4f * width : 0;
        for (int step = 1; step < 36; ++step) {
            const float t = step / 36.0f;
            // From 0.3 of the height the arc peaks near 0.4 and is back under 0.26 at step 22, so
            // a catch has to come before that.
            const Spot spot{start.step + step, start.rope + 1, start.y + (-0.35f * height - start.y) * t + 1.4f * height * t * (1 - t)};
            const float x = ropeX(start, ownFramesOff) + gap * std::min(1.0f, static_cast<float>(step) / scrollSteps) + forward * t;
            if (spot.y < 0.26f * height || !isSafe(spot.step, {x, spot.y}))
                break;
            const bool isInBox = std::abs(x - next->position().x) < 0.48f * next->size().width;
            if (isInBox && spot.y < 0.79f * height && std::abs(x - ropeX(spot, framesOff)) < 0.04f * width)
                return spot;
        }
        return {};
    }

    std::optional<Spot> after(Spot spot, Move move) const override
    {
        const float height = window.height;
        if (move == leap && spot.step == 0 && !isSettled())
            return {};
        if (move == leap && spot.rope == Level65::lastRope) {
            for (int step = 0; step <= 15; ++step) {
                const float t = step / 15.0f;
                const Vec2 way{0.25f * window.width * t, height * t * (0.3f - 0.4f * t)};
                if (!isSafe(spot.step + gestureSteps + step, Vec2{ropeX(spot), spot.y} + way))
                    return {};
            }
            return Spot{horizon, spot.rope, spot.y};
        }
        if (move == leap) {
            // The rope count is checked first, because landing() reads the next rope. The four
            // calls pair his own rope a frame off either way with the next one two frames behind
            // or one ahead; the exact landing counts only if all four catch.
            const bool isSure = spot.rope + 1 < std::ssize(level.ropes)
                && landing(spot, -2, -1) && landing(spot, -2, 1) && landing(spot, 1, -1) && landing(spot, 1, 1);
            std::optional<Spot> caught = isSure ? landing(spot, 0) : std::nullopt;
            // A catch before the scroll is over is followed by waits, each checked for danger, so
            // that no next move is planned while the course is still in motion.
            while (caught && caught->step < spot.step + gestureSteps + scrollSteps)
                caught = after(*caught, wait);
            return caught;
        }
        const float y = move == wait ? spot.y : std::clamp(spot.y + (move == up ? 0.2f : -0.2f) * height, 0.25f * height, 0.7f * height);
        // A climb covers 0.2 of the height but stops at 0.25 and 0.7; at the limit nothing is left
        // to climb, and the move is refused.
        if (move != wait && std::abs(y - spot.y) < 1)
            return {};
        const int steps = move == wait ? waitSteps : gestureSteps + climbSteps;
        Spot next = spot;
        for (int step = 1; step <= steps; ++step) {
            next = {spot.step + step, spot.rope, spot.y + (y - spot.y) * step / steps};
            if (!isSafe(next.step, {ropeX(next), next.y}))
                return {};
        }
        return next;
    }

    /// While the course still scrolls he lags behind his rope, and after a rocket or a rescue he is not yet on it.
    bool isSettled() const
    {
        const Level65Rope* rope = level.ropes[level.currentMoxOnRope];
        const Vec2 mox = level.hero->position();
        return rope->parent()->runningActions() == 0 && rope->parent()->pointToWorld(rope->getPositionforMox(mox)).distance(mox) < 5;
    }
};

const bool isKnown = addPlayer<Level65Player>(41, {.longestRun = 90, .mayWaitInMidPlay = {BoosterHint}});

}
