#include "engine/node/Timers.h"

#include "engine/node/Stage.h"

#include <deque>

namespace engine {

namespace {

/// A time is over when less than this share of a step is missing.
constexpr double tolerance = 0.001;

/// All times are in steps.
struct Timer {
    Node* node;                                 ///< null once it is cancelled
    Timers::Operation operation;                ///< null for the node's update
    double interval;                            ///< 0 for every step
    double due;                                 ///< from the last call to the next one, or from the start to the first
    int callsLeft;                              ///< negative for no end
    double elapsed = 0;
};

/// A deque: entries stay where they are while callbacks add more.
std::deque<Timer> timers;
/// The first of them, those that the running step moves.
size_t ready = 0;

double inSteps(float seconds)
{
    const double steps = std::max(0.0, static_cast<double>(seconds) * Stage::stepsPerSecond);
    // 0.1f is a hair more than a tenth; whole steps have no such remainder to add up.
    const double whole = std::round(steps);
    return std::abs(steps - whole) < tolerance ? whole : steps;
}

Timer* find(const Node& node, Timers::Operation operation)
{
    for (Timer& timer : timers)
        if (timer.node == &node && timer.operation == operation)
            return &timer;
    return nullptr;
}

}

void Timers::set(Node& node, float seconds, int repeats, float firstDelay, Operation operation)
{
    Timer* pending = node.timers_ ? find(node, operation) : nullptr;
    if (!pending) {
        ++node.timers_;
        timers.push_back({&node, operation, inSteps(seconds), inSteps(firstDelay), repeats < 0 ? -1 : repeats + 1});
        return;
    }
    // A first delay of its own stays.
    if (pending->due == pending->interval)
        pending->due = inSteps(seconds);
    pending->interval = inSteps(seconds);
    // One that is overdue by its new interval is called once, in the next step.
    if (pending->elapsed > pending->due)
        pending->elapsed = pending->due - 1;
}

void Timers::cancel(Node& node, Operation operation)
{
    Timer* timer = node.timers_ ? find(node, operation) : nullptr;
    if (!timer)
        return;
    timer->node = nullptr;
    --node.timers_;
}

bool Timers::has(const Node& node, Operation operation)
{
    return node.timers_ && find(node, operation);
}

void Timers::startUpdate(Node& node)
{
    set(node, 0, -1, 0, nullptr);
}

void Timers::stopUpdate(Node& node)
{
    cancel(node, nullptr);
}

void Timers::cancelAll(Node& node)
{
    if (!node.timers_)
        return;
    for (Timer& timer : timers)
        if (timer.node == &node)
            timer.node = nullptr;
    node.timers_ = 0;
}

void Timers::holdNew()
{
    ready = timers.size();
}

void Timers::step()
{
    for (size_t i = 0; i < ready; ++i) {
        Timer& timer = timers[i];
        Node* node = timer.node;
        const auto works = [&] { return timer.node && node->onStage_ && !node->isPaused(); };
        if (!works())
            continue;
        if (!timer.operation) {
            node->update(Stage::stepTime);
            continue;
        }
        // A short interval may be over several times in one step; an interval of 0 is so once.
        ++timer.elapsed;
        while (works() && timer.elapsed + tolerance >= timer.due) {
            timer.elapsed = timer.interval > 0 ? timer.elapsed - timer.due : 0;
            timer.due = timer.interval;
            const Operation operation = timer.operation;
            if (timer.callsLeft > 0 && --timer.callsLeft == 0)
                cancel(*node, operation);
            (node->*operation)();
            if (timer.interval == 0)
                break;
        }
    }
    std::erase_if(timers, [](const Timer& timer) { return !timer.node; });
}

void Timers::clear()
{
    for (Timer& timer : timers)
        if (timer.node)
            timer.node->timers_ = 0;
    timers.clear();
}

}
