/*
 * Steers the wheel of Level55 by simulating it. In each step ride() compares the wheel with the
 * plan, thinks again if the two differ, and sends the next tilt and touch. think() notes where
 * birds, brain and gaps are, then search() tries moves on copies of the wheel with advance(),
 * which has to match the level's own physics. follow() turns the chosen branch into the plan.
 * Played to lose, the same search looks for a bird to hit.
 */
#include "levels/Level55/Level55.h"
#include "tests/levels/Player.h"

#include <queue>
#include <set>

namespace {

/// Thinks two steps ahead: tries rolls, hops and waits against the birds' ways, and follows the best until it goes otherwise.
class Level55Player : public PlayerOf<Level55> {
public:
    using PlayerOf::PlayerOf;

private:
    static constexpr int moveSteps = 4, hopSteps = 48, horizon = 480;
    static constexpr int lastStep = Level55BGLayer::lastStep;

    struct Wheel {
        float x = 0, floor = 0;                 ///< its lower-left corner, but for a hop
        // How far it still has to fall to the platform of its step. The step is counted up as soon
        // as the fall begins, so this is above zero only on the way down.
        float dropLeft = 0;
        int step = 0;
        int hop = 0;                            ///< steps since it took off
        int time = 0;
        bool hasBrain = false;
    };
    struct Move { int side = 0; bool hops = false; };
    // One node of the search tree. The index before leads to its parent, and the start has -1.
    struct Try { Wheel wheel; Move move; int before; };
    struct Planned { Move move; float x; };
    struct Brain { float x; int step; };

    void play() override { ride(false); }
    void playToLose() override { ride(true); }

    void ride(bool seeksBirds)
    {
        // The bookkeeping up to lift() runs in every step, even when he does not steer, or the
        // count of the hop and the rhythm of the tilt would be lost.
        const Rect box = level.rider->wheelBox();
        // A wheel that moved on the ground shows that the last step read the tilt, so the flip
        // below marks the coming one as deaf. Hops and falls are left out, as a post can push the
        // wheel there in either kind of step.
        if (lastX && box.x != *lastX && !level.rider->isMoxInJump() && !level.rider->getMoveDown())
            readsTilt = true;                   // in the step before this one
        readsTilt = !readsTilt;
        lastX = box.x;
        hopTime = level.rider->isMoxInJump() ? hopTime + 1 : 0;
        // Until he has seen it out of a jump once, hopTime may have begun in the middle of a hop
        // and would mislead the simulation.
        sawTheGround |= hopTime == 0;
        lift();
        if (level.isRocketActive || level.isDecided() || !sawTheGround)
            return tilt(0);
        if (const Node* phone = level.child(Level55::phoneTag))
            return tilt(level.isHintActive && look::pictureOf(phone) == "device_tilt1.png" ? -0.06f : 0.06f);

        // Kept from the take-off during a hop, because boxOf() adds the height of the hop to it.
        if (hopTime == 0)
            floor = box.y;
        // A hundredth of the wheel's width is allowed. Slow motion changes the birds' ways, so
        // starting or ending it makes the plan stale as well.
        const bool isOffCourse = !plan.empty() && std::abs(plan.front().x - box.x) > 0.01f * box.width;
        if (plan.empty() || isOffCourse || isSlow != level.isSlowMotionActive)
            think(seeksBirds);
        tilt(0.3f * plan.front().move.side);
        // The finger goes up again with the lift() of the next step.
        if (plan.front().move.hops)
            hold({window.width / 2, window.height / 3});
        plan.pop_front();
    }

    void think(bool seeksBirds)
    {
        isSlow = level.isSlowMotionActive;
        const Rect box = level.rider->wheelBox();
        Wheel now{box.x, floor, 0, level.rider->getCurrentStep(), hopTime};
        if (level.rider->getMoveDown())
            now.dropLeft = box.y - tower.position().y - tower.rowY(now.step) - tower.platformHeight();
        const int goal = std::min(now.step + 2, lastStep);
        // Has to come before the search, which reads the birds, the brain and the gaps from here.
        lookAround(now, goal);
        for (const float room : {0.25f, 0.06f})         // in a small window the birds fly low
            if (search(now, goal, room, seeksBirds))
                return;
    }

    /// Keeps so many wheels of room from the birds. False when it has found no way; the plan is then the last one tried.
    bool search(const Wheel& now, int goal, float room, bool seeksBirds)
    {
        std::vector<Try> tries{{now, {}, -1}};
        std::priority_queue<std::pair<float, int>> open;
        std::set<std::array<int, 5>> known;
        int best = 0;
        // The queue gives the greatest first, so costs are stored negative. The limit on tries
        // keeps a hopeless search from going on for long.
        for (open.push({0, 0}); !open.empty() && tries.size() < 20000;) {
            best = open.top().second;
            open.pop();
            const Wheel from = tries[best].wheel;
            // Done when it lies on the goal's platform, or at the right end of the last step. Only
            // the first 24 steps are followed, then he thinks again.
            if (from.time > 0 && stepsToGo(from, goal) <= 0) {
                follow(tries, best, 24);
                return true;
            }
            const bool mayHop = from.hop == 0 && from.dropLeft <= 0;
            for (const Move move : {Move{1}, Move{-1}, Move{0}, Move{1, true}, Move{-1, true}, Move{0, true}}) {
                // The horizon is also the last index of the birds' ways, so a move beyond it would
                // read past their end.
                if ((move.hops && !mayHop) || from.time + moveSteps > horizon)
                    continue;
                Wheel wheel = from;
                bool isHit = false;
                for (int i = 0; i < moveSteps; ++i) {
                    advance(wheel, {move.side, move.hops && i == 0});
                    // The margin grows with time, as small errors add up: 0.078 wheels after 4
                    // steps, and the full 0.25 from step 19 on. When he seeks birds it is
                    // negative, so that only a clear hit counts.
                    isHit |= meetsBird(wheel, seeksBirds ? -0.1f : std::min(room, 0.03f + 0.012f * wheel.time));
                }
                if (isHit && seeksBirds) {
                    tries.push_back({wheel, move, best});
                    follow(tries, tries.size() - 1, horizon);
                    return true;
                }
                // The wheel cannot climb back, so a branch that leaves the brain's step without it
                // is dropped.
                const bool missesBrain = brain && !wheel.hasBrain && wheel.step > brain->step;
                const int phase = wheel.hop > 0 ? wheel.hop : -static_cast<int>(10 * wheel.dropLeft / size.height);
                const int place = static_cast<int>(10 * wheel.x / size.width);
                // Wheels in the same tenth of a width, with equal step, phase, time and brain,
                // count as one. Without this the tries would multiply sixfold with each move.
                if (isHit || missesBrain || !known.insert({place, wheel.step, phase, wheel.time, wheel.hasBrain}).second)
                    continue;
                tries.push_back({wheel, move, best});
                // The guess weighs four times as much as the time spent, which finds a way quickly
                // but not always the shortest.
                open.push({-(wheel.time + 4 * stepsToGo(wheel, goal)), tries.size() - 1});
            }
        }
        follow(tries, best, 24);
        return false;
    }

    void follow(const std::vector<Try>& tries, int last, size_t mostSteps)
    {
        std::deque<Move> moves;
        for (; last > 0; last = tries[last].before)
            moves.push_front(tries[last].move);
        // Keeps the plan from being empty, as ride() reads its front right after thinking.
        if (moves.empty())
            moves.push_back({});
        plan.clear();
        Wheel wheel = tries.front().wheel;
        // Replays the moves from the start to note where the wheel should be before each step. A
        // hop is asked for only in the first of its four steps.
        for (size_t i = 0; i < std::min(mostSteps, moves.size() * moveSteps); ++i) {
            const Move move{moves[i / moveSteps].side, moves[i / moveSteps].hops && i % moveSteps == 0};
            plan.push_back({move, wheel.x});
            advance(wheel, move);
        }
    }

    void lookAround(const Wheel& now, int goal)
    {
        const float scroll = tower.position().y;
        birds.clear();
        for (const Level55MovingBird* bird : level.birdsLayer->birds()) {
            const float below = now.floor - bird->position().y - scroll;
            // Birds more than 1.5 steps above the wheel or 3.2 below it are left out.
            if (below < -1.5f * tower.stepHeight() || below > 3.2f * tower.stepHeight())
                continue;
            // A copy, so that flying ahead does not disturb the real bird.
            Level55MovingBird::Flight flight = bird->flight;
            const Size body = bird->restingSize * 0.8f;
            Vec2 place = bird->position();
            birds.emplace_back();
            for (int time = 0; time <= horizon; ++time, place = flight.next(place, isSlow))
                birds.back().push_back({place + Vec2{-body.width / 2, scroll - body.height / 2}, body});
        }
        brain.reset();
        for (const Node* node : level.brainsLayer->children()) {
            // A brain 1.3 step heights below the top counts as step 2. The first one between here
            // and the goal is taken, its x moved from the middle to the wheel's left corner.
            const int step = static_cast<int>(std::ceil((window.height - node->position().y) / tower.stepHeight()));
            if (!brain && step >= now.step && step < goal)
                brain = {node->position().x - size.width / 2, step};
        }
        for (int step = now.step; step < goal; ++step)
            for (float x = gaps[step].empty() ? 0 : window.width; x <= window.width - size.width; x += size.width / 5)
                if (tower.checkIfGap({{x, 0}, size}, step))
                    gaps[step].push_back(x);
    }

    /// A guess.
    float stepsToGo(const Wheel& wheel, int goal) const
    {
        // A roll of 0.099 widths in every second step makes about 0.05 a step.
        const float pace = 0.05f * size.width;
        if (wheel.step == lastStep)
            return (window.width - 2 * size.width - wheel.x) / pace;
        // Each step still to go counts 100, and the 300 allow for the roll to the right end that
        // waits on the last one.
        const float rest = (goal == lastStep ? 300 : 0) + 100 * (goal - wheel.step) + wheel.dropLeft / (0.14f * size.height);
        if (wheel.step >= goal)
            return wheel.step == goal ? rest : 0;
        if (brain && !wheel.hasBrain && wheel.step <= brain->step)
            return rest + 60 + std::abs(brain->x - wheel.x) / pace / 2;
        float way = window.width;
        for (const float x : gaps[wheel.step])
            way = std::min(way, std::abs(x - wheel.x));
        return rest + std::min(70.0f, way / pace) + (wheel.hop > 0 ? (hopSteps - wheel.hop) / 4 : 0);
    }

    Rect boxOf(const Wheel& wheel) const
    {
        const float share = static_cast<float>(wheel.hop) / hopSteps;
        // A parabola that peaks in the middle: at hop 24 of 48 it is 2.4 * 0.25 = 0.6 step
        // heights.
        return {{wheel.x, wheel.floor + 2.4f * tower.stepHeight() * share * (1 - share)}, size};
    }

    /// One step, as he has learnt that the wheel behaves.
    void advance(Wheel& wheel, Move move) const
    {
        const auto roll = [&](float widths) { wheel.x = std::clamp(wheel.x + widths * size.width, 0.0f, window.width - size.width); };
        if (move.side != 0 && readsTilt == (wheel.time % 2 == 0)) {
            const Rect box = boxOf(wheel);
            const auto post = tower.checkIfBlockade({box.origin() + Vec2{move.side * 0.04f * size.height, 0}, size});
            // Only a post on the side he rolls to stops him. One behind him does not.
            if (!post || move.side * (post->x - box.midX()) <= 0)
                roll(move.side * 0.099f);
        }
        ++wheel.time;
        if (move.hops || wheel.hop > 0)
            wheel.hop = (wheel.hop + 1) % hopSteps;
        // A wheel in a hop passes over a gap and drops only if it lands on one.
        if (wheel.hop == 0 && wheel.dropLeft <= 0 && tower.checkIfGap(boxOf(wheel), wheel.step)) {
            wheel.dropLeft = tower.stepHeight();
            ++wheel.step;
        }
        const bool isInTheAir = wheel.hop > 0 || wheel.dropLeft > 0;
        if (wheel.dropLeft > 0 && !tower.checkIfBlockade({{wheel.x, wheel.floor - 0.18f * size.height}, size}, true)) {
            // The last piece of the fall is cut short, so the floor ends exactly on the platform.
            const float distance = std::min(wheel.dropLeft, 0.14f * size.height);
            wheel.floor -= distance;
            wheel.dropLeft -= distance;
        }
        const Rect box = boxOf(wheel);
        // A post touched in the air throws the wheel back by 0.55 of its width.
        if (const auto post = isInTheAir ? tower.checkIfBlockade(box) : std::nullopt; post && post->y <= box.maxY())
            roll(std::copysign(0.55f, box.midX() - post->x));
        wheel.hasBrain |= brain && wheel.step == brain->step && !isInTheAir && std::abs(wheel.x - brain->x) < 0.35f * size.width;
    }

    bool meetsBird(const Wheel& wheel, float margin) const
    {
        // With a margin of 0.25 the square is as wide as the whole wheel.
        const float reach = (0.25f + margin) * size.width;
        const Rect body{boxOf(wheel).center() - Vec2{reach, reach}, {2 * reach, 2 * reach}};
        return std::ranges::any_of(birds, [&](const std::vector<Rect>& way) { return way[wheel.time].intersects(body); });
    }

    const Level55BGLayer& tower = *level.tower;
    const Size size = level.rider->wheelBox().size();
    // Kept from one thought to the next, unlike the birds and the brain.
    std::array<std::vector<float>, lastStep + 1> gaps;      ///< by step: where the wheel drops
    std::vector<std::vector<Rect>> birds;       ///< where each will be, step by step
    std::optional<Brain> brain;
    std::deque<Planned> plan;
    std::optional<float> lastX;
    float floor = 0;
    int hopTime = 0;
    bool sawTheGround = false;
    bool readsTilt = false;                     ///< in the coming step: the phone is read in every second one
    bool isSlow = false;
};

const bool isKnown = addPlayer<Level55Player>(37, {
    .moreWindows = {{800, 480}, {1136, 640}, {2048, 1536}},
    .takesAllBrains = true,
    .waitAfterPlay = {BoosterPotion, BoosterSlowMo},
    .timedOnesAwaitAMove = true,
});

}
