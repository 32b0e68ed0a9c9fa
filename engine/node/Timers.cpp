#include "engine/node/Timers.h"

#include "engine/node/Stage.h"

#include <deque>

namespace engine {

namespace {

constexpr double stepSeconds = 1.0 / Stage::stepsPerSecond;
/// A time is over when less than this is missing.
constexpr double tolerance = stepSeconds / 1000;

struct Timer {
    Node* node;                                 ///< null once it is cancelled
    Timers::Operation operation;                ///< null for the node's update
    double interval;
    double due;                                 ///< the elapsed time at which the next call comes
    double elapsed = 0;
    int callsLeft;                              ///< negative for no end
    bool called = false;
    bool held;                                  ///< begins with the next step
};

/// A deque: entries stay where they are while callbacks add more.
std::deque<Timer> timers;
bool holding = false;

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
    if (Timer* pending = find(node, operation)) {
        pending->interval = seconds;
        if (!pending->called)
            pending->due = firstDelay;
        else
            pending->due = seconds;
        return;
    }
    ++node.timers_;
    timers.push_back({&node, operation, seconds, firstDelay, 0, repeats < 0 ? -1 : repeats + 1, false, holding});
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
    if (!has(node, nullptr))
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
    holding = true;
}

void Timers::step()
{
    const size_t count = timers.size();
    for (size_t i = 0; i < count; ++i) {
        Timer& timer = timers[i];
        Node* node = timer.node;
        if (!node || timer.held || !node->onStage_ || node->paused_)
            continue;
        if (!timer.operation) {
            node->update(Stage::stepTime);
            continue;
        }
        timer.elapsed += stepSeconds;
        // A short interval may be over several times in one step; an interval of 0 once.
        while (timer.node && !node->paused_ && node->onStage_ && timer.elapsed + tolerance >= timer.due) {
            timer.elapsed = timer.interval > 0 ? timer.elapsed - timer.due : 0;
            timer.due = timer.interval;
            timer.called = true;
            const Operation operation = timer.operation;
            if (timer.callsLeft > 0 && --timer.callsLeft == 0)
                cancel(*node, operation);
            (node->*operation)();
            if (timer.interval <= 0)
                break;
        }
    }
    std::erase_if(timers, [](const Timer& timer) { return !timer.node; });
    for (Timer& timer : timers)
        timer.held = false;
    holding = false;
}

void Timers::clear()
{
    for (Timer& timer : timers)
        if (timer.node)
            timer.node->timers_ = 0;
    timers.clear();
}

}
