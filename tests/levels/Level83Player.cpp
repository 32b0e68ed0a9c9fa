/*
 * Steers by looking ahead: the shaft is divided into lanes one stride wide, and bestMove() finds
 * the cheapest way down through them. dangersAround() tells it where birds and spikes will be at
 * each coming move, and cheapest() compares staying with a step to either side. Only the first
 * move of that way is used, and four steps later the whole search is done again. Where the level
 * waits for a tilt, answerPhone() comes before anything else.
 */
#include "levels/Level83/Level83.h"
#include "levels/shared/Boxes.h"
#include "tests/levels/Player.h"

namespace {

/// Looks ahead down the shaft, and takes the way between spikes and birds that passes the brains.
class Level83Player : public PlayerOf<Level83> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr int stepsPerMove = 4;
    // At a width of 1334 the quotient is 0.49, so the lower limit of 0.6 holds and a stride is 24
    // points; at 2400 it is 0.89, and about 36 points.
    const float lean = std::clamp(window.width / 2700, 0.6f, 1.0f);     ///< in g; a tilt moves him no farther in a wide window
    const float stride = 40 * lean;             ///< points of one move

    void play() override
    {
        slowSteps = level.isSlowMotionActive ? slowSteps + 1 : 0;
        // Steps in which the level waits for a tilt don't count, so the search starts afresh as
        // soon as he falls.
        if (!answerPhone() && steps++ % stepsPerMove == 0)
            tilt(lean * bestMove());
    }

    void playToLose() override
    {
        if (answerPhone())
            return;
        // Looks for the highest spike below him and steers towards it. The tilt grows with the
        // distance: 40 points to the right give 0.4, and 100 or more the full 1. With no spike
        // below, he keeps his place.
        const Vec2 mox = shaft.pointFromWorld(level.moxRig->position());
        Vec2 next{mox.x, 0};
        for (const Node* spike : shaft.spikes)
            if (spike->position().y < mox.y && spike->position().y > next.y)
                next = spike->position();
        tilt(std::clamp((next.x - mox.x) / 100, -1.0f, 1.0f));
    }

    bool answerPhone()
    {
        // A tilt of 0.06 is just enough to be accepted. It goes to the negative side only if the
        // hint's picture asks for that.
        if (level.waitsForTilt())
            tilt(level.isHintActive && look::pictureOf(level.shownCue()) == "device_tilt1.png" ? -0.06f : 0.06f);
        return level.waitsForTilt();
    }

    int bestMove() const
    {
        const Vec2 mox = shaft.pointFromWorld(level.moxRig->position());
        const Rect full = fullBoundingBox(level.moxRig);
        // Slow motion halves the fall, so twice as many moves look equally far down: 45 moves of 4
        // steps at 6 points are 1080, as are 90 at 3.
        const int moves = level.isSlowMotionActive ? 90 : 45;
        const Vec2 toMiddle = full.center() - level.moxRig->position();
        // Wider and higher than he is, as he drifts between the lanes and falls on between two
        // moves.
        const Size body{full.width + 1.5f * stride, full.height + 0.03f * window.width};
        // Counts the lanes that fit to his left, so that lane "here" lies exactly under him. If he
        // is 100 wide and at 667 of 1334, strides of 24 give 25 lanes on either side, 51 in all.
        const int here = static_cast<int>((mox.x - full.width / 2) / stride);
        const int lanes = here + 1 + static_cast<int>((window.width - full.width / 2 - mox.x) / stride);

        std::vector<std::vector<float>> costs;  // by move and lane
        std::vector<Level83BG::Bird> birds = shaft.birds;
        float y = mox.y;
        for (int move = 1; move <= moves; ++move) {
            // The slow motion may run out within the way looked at, after 600 steps; from then on
            // he falls twice as fast.
            const bool isFastAgain = level.isSlowMotionActive && slowSteps + move * stepsPerMove > 600;
            y = std::max(y - stepsPerMove * level.fallSpeed() * (isFastAgain ? 2 : 1), shaft.landingHeight);
            const std::vector<Rect> dangers = dangersAround(y, birds);
            costs.emplace_back();
            for (int lane = 0; lane < lanes; ++lane) {
                const Rect box = boxAround(Vec2{mox.x + (lane - here) * stride, y} + toMiddle, body);
                float cost = 0;
                // A hit costs far more than the 30 that a brain is worth. The overlap is added so
                // that, where no way is free, the one with the slightest touch is taken.
                for (const Rect& danger : dangers)
                    cost += danger.intersects(box) ? 1000 + 20 * danger.common(box).width : 0;
                for (const Node* brain : shaft.brains)
                    cost -= brain->isVisible() && boxAround(box.center(), {stride * 2, 0.7f * full.height}).contains(brain->position()) ? 30 : 0;
                costs.back().push_back(cost);
            }
        }
        // From the bottom up, adds to each lane the cheapest way on from there. Afterwards the
        // first row holds the cost of whole ways, and one comparison around his lane gives the
        // move.
        for (int move = moves - 2; move >= 0; --move)
            for (int lane = 0; lane < lanes; ++lane)
                costs[move][lane] += cheapest(costs[move + 1], lane).first;
        return cheapest(costs.front(), here).second;
    }

    /// One move later: the birds fly on.
    std::vector<Rect> dangersAround(float y, std::vector<Level83BG::Bird>& birds) const
    {
        const auto isNear = [&](const Node* node) { return std::abs(node->position().y - y) < 0.3f * window.width; };
        std::vector<Rect> dangers;
        for (auto& bird : birds) {
            // Birds that are not near must fly on as well, or they would be in the wrong place
            // when he gets down to them. The caller's list is changed, so this has to be called
            // once per move, in order.
            for (int i = 0; i < stepsPerMove; ++i)
                bird.crossing.advance();
            if (isNear(bird.node))
                dangers.push_back(boxAround({bird.crossing.x, bird.node->position().y}, birdSize));
        }
        for (const Node* spike : shaft.spikes)
            if (isNear(spike))
                dangers.push_back(spike->boundingBox());
        return dangers;
    }

    static std::pair<float, int> cheapest(const std::vector<float>& costs, int lane)
    {
        std::pair<float, int> best{1e9f, 0};
        // A step aside costs 1, so he doesn't sway without need. Pairs compare by cost and then by
        // side: with costs 5, 6, 5 and him in the middle, all three come to 6, and -1 is taken.
        for (const int side : {0, -1, 1})
            if (lane + side >= 0 && lane + side < std::ssize(costs))
                best = std::min(best, {costs[lane + side] + std::abs(side), side});
        return best;
    }

    // Has to stand before birdSize, which is initialised from it.
    const Level83BG& shaft = *level.shaftWorld;
    const Size birdSize = uprightBoundingBox(shaft.birds.front().node).size() * 1.2f;
    int steps = 0;
    int slowSteps = 0;
};

const bool isKnown = addPlayer<Level83Player>(83, {
    .moreWindows = {{1136, 640}, {2048, 1536}, {2400, 1080}, {2560, 1600}},
    .hasNoRecord = "The catalogue doesn't know it.",
});

}
