/*
 * Builds actions out of other actions: one after another, side by side, repeated, or at another
 * speed. Time flows through advance(): a child takes what it needs from the seconds and leaves the
 * rest, which the compound spends on the next child or returns to its own caller. After a child
 * has run, ActionRunner::goesOn decides whether to continue; on a no, the compound returns at once
 * without touching its members. Children are taken over through take(), and start() has to come
 * before the first advance().
 */
#include "engine/action/ActionRunner.h"
#include "engine/action/Parts.h"

#include <limits>

namespace engine {

namespace {

constexpr float endless = std::numeric_limits<float>::infinity();

using List = std::vector<Kept<Action>>;

// An action that already belongs somewhere is replaced by a copy in take(), so the same pointer
// may stand in a list twice.
List listOf(const std::vector<Action*>& actions)
{
    List result;
    for (Action* action : actions)
        result.push_back(action->take());
    return result;
}

/// Copies of all, or their ways back; nothing when one has no way back.
std::vector<Action*> each(const List& actions, Action* (Action::*made)() const)
{
    std::vector<Action*> result;
    for (const auto& action : actions)
        result.push_back((action->*made)());
    // An emptied list is the signal for failure: callers compare its size with that of their own
    // list. An empty compound still has a way back, as both sizes are 0.
    if (std::find(result.begin(), result.end(), nullptr) != result.end())
        result.clear();
    return result;
}

class Sequence : public Forward {
public:
    bool init(const std::vector<Action*>& actions)
    {
        steps = listOf(actions);
        return true;
    }
    float duration() const override
    {
        // Summed in double so that many short steps do not pile up rounding errors.
        double sum = 0;
        for (const auto& step : steps)
            sum += step->duration();
        return static_cast<float>(sum);
    }
    Action* copy() const override { return make<Sequence>(each(steps, &Action::copy)); }
    Action* reversed() const override
    {
        std::vector<Action*> back = each(steps, &Action::reversed);
        // The way back runs the last step first: A, B becomes B back, A back.
        std::reverse(back.begin(), back.end());
        return back.size() == steps.size() ? make<Sequence>(back) : nullptr;
    }
    void start() override
    {
        Forward::start();
        next = 0;
        // Only the first step starts here. The others start when their turn comes, in advance().
        if (!steps.empty())
            steps[0]->start();
    }
    bool advance(Node& node, double& seconds) override
    {
        // One call may finish several steps. With steps of 0.3 s and 0.5 s, a call with 0.4 s ends
        // the first and gives the remaining 0.1 s to the second. The rest can be slightly
        // negative, since a tween ends within the tolerance; the next step then makes up for it.
        while (next < steps.size()) {
            if (!steps[next]->advance(node, seconds) || !ActionRunner::goesOn(seconds))
                return false;
            if (++next < steps.size())
                steps[next]->start();
        }
        return true;
    }

private:
    List steps;
    size_t next = 0;
};

class Together : public Action {
public:
    bool init(const std::vector<Action*>& actions)
    {
        parts = listOf(actions);
        return true;
    }
    float duration() const override
    {
        float longest = 0;
        for (const auto& part : parts)
            longest = std::max(longest, part->duration());
        return longest;
    }
    Action* copy() const override { return make<Together>(each(parts, &Action::copy)); }
    Action* reversed() const override
    {
        const std::vector<Action*> back = each(parts, &Action::reversed);
        return back.size() == parts.size() ? make<Together>(back) : nullptr;
    }
    void start() override
    {
        for (const auto& part : parts)
            part->start();
        // advance() indexes this list by part, so it must have its full size before the first
        // step.
        ended.assign(parts.size(), false);
    }
    bool advance(Node& node, double& seconds) override
    {
        // The time left over is that of the part that ends last. If parts of 0.2 s and 0.5 s get
        // 0.6 s, they leave 0.4 s and 0.1 s, and 0.1 s is handed on. Parts that ended in earlier
        // calls have no say in it.
        double leftOver = seconds;
        bool allEnded = true;
        for (size_t i = 0; i < parts.size(); ++i) {
            if (ended[i])
                continue;
            // Each part gets the whole step in a copy of its own, because advance() changes it.
            double rest = seconds;
            const bool over = parts[i]->advance(node, rest);
            if (!ActionRunner::goesOn(rest))
                return false;
            ended[i] = over;
            if (over)
                leftOver = std::min(leftOver, rest);
            else
                allEnded = false;
        }
        seconds = leftOver;
        return allEnded;
    }
    void show(Node& node, float fraction) override
    {
        const float longest = duration();
        double time = 0;                        // all of it is in the fraction
        for (const auto& part : parts) {
            const float own = part->duration();
            // A shorter part gets its share of the common time: next to one of 4 s, a part of 1 s
            // is at its end from fraction 0.25 on. The longest gets the fraction as it is, which
            // keeps an overshoot beyond 1 and avoids dividing infinity by infinity. A part without
            // duration goes straight to its end.
            part->show(node, own == longest ? fraction : own > 0 ? std::min(1.0f, fraction * longest / own) : 1);
            if (!ActionRunner::goesOn(time))
                return;
        }
    }

private:
    List parts;
    std::vector<bool> ended;
};

class Repeat : public Forward {
public:
    // The round counter stays at 0 in this case and so never meets this value, which keeps the
    // loop in advance() open.
    static constexpr int forever = -1;

    bool init(Action* repeated, int rounds)
    {
        action = repeated->take();
        this->rounds = rounds;
        return true;
    }
    float duration() const override { return rounds == forever ? endless : rounds * action->duration(); }
    Action* copy() const override { return make<Repeat>(action->copy(), rounds); }
    Action* reversed() const override
    {
        Action* back = action->reversed();
        return back ? make<Repeat>(back, rounds) : nullptr;
    }
    void start() override
    {
        Forward::start();
        round = 0;
        action->start();
    }
    bool advance(Node& node, double& seconds) override
    {
        // Time left over from one round goes into the next: rounds of 0.3 s given 0.7 s finish
        // twice and enter the third with 0.1 s. Starting the action again makes it read the node
        // afresh, so a relative move goes further with each round.
        while (round != rounds) {
            const double before = seconds;
            if (!action->advance(node, seconds) || !ActionRunner::goesOn(seconds))
                return false;
            action->start();
            if (rounds != forever)
                ++round;
            else if (before - seconds < tolerance)
                return false;                   // a round that takes no time comes once a step
        }
        return true;
    }

private:
    Kept<Action> action;
    int rounds = 0;
    int round = 0;
};

class Pace : public Speed {
public:
    bool init(Action* paced, float factor)
    {
        action = paced->take();
        pace = factor;
        return true;
    }
    float factor() const override { return pace; }
    void setFactor(float factor) override { pace = factor; }
    // At a factor of 0 or less the action stands still, so it has no end.
    float duration() const override { return pace > 0 ? action->duration() / pace : endless; }
    Action* copy() const override { return make<Pace>(action->copy(), pace); }
    Action* reversed() const override
    {
        Action* back = action->reversed();
        return back ? make<Pace>(back, pace) : nullptr;
    }
    void start() override { action->start(); }
    bool advance(Node& node, double& seconds) override
    {
        const float factor = pace;              // a callback inside may change it
        if (factor <= 0)
            return false;
        // The child lives in its own time, and the rest is converted back. At factor 2, a step of
        // 0.1 s becomes 0.2 s; if the child needs 0.15 s of it, the caller gets 0.025 s back.
        seconds *= factor;
        const bool ended = action->advance(node, seconds);
        seconds /= factor;
        return ended;
    }
    // A fraction of the way is the same at any speed, so the pace plays no part here.
    void show(Node& node, float fraction) override { action->show(node, fraction); }

private:
    Kept<Action> action;
    float pace = 1;
};

}

namespace act {

Action* sequence(const std::vector<Action*>& steps) { return make<Sequence>(steps); }
Action* together(const std::vector<Action*>& parts) { return make<Together>(parts); }
// Negative counts become 0, which ends at once; otherwise -1 would mean forever.
Action* repeat(Action* action, int times) { return make<Repeat>(action, std::max(0, times)); }
Action* forever(Action* action) { return make<Repeat>(action, Repeat::forever); }
Speed* speed(Action* action, float factor) { return make<Pace>(action, factor); }

}

}
