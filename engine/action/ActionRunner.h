#pragma once

#include "engine/action/Actions.h"

namespace engine {

/// All running actions, in the order started.
class Actions {
public:
    /// Moves every action on whose node is on stage and not paused. What is started meanwhile begins with the next step.
    static void step();
    static void stopAll(Node& node);
    /// An action that pauses its own node doesn't hold back that node's other actions in this step.
    static void nodePaused(Node& node);
    static void clear();
};

}
