#pragma once

#include "engine/node/Node.h"

namespace engine {

/// All timers and per-step updates, in the order scheduled.
class Timers {
public:
    using Operation = void (Node::*)();

    static void set(Node& node, float seconds, int repeats, float firstDelay, Operation operation);
    static void cancel(Node& node, Operation operation);
    static bool has(const Node& node, Operation operation);
    static void startUpdate(Node& node);
    static void stopUpdate(Node& node);
    static void cancelAll(Node& node);

    /// From here on new timers begin with the next step.
    static void holdNew();
    static void step();
    static void clear();
};

}
