#pragma once

#include "engine/action/Actions.h"

namespace engine {

/// All running actions, in the order started.
class Actions {
public:
    /// Moves every action on whose node is on stage and not paused. What is started meanwhile begins with the next step.
    static void step();
    static Action* run(Node& node, Action* action, int tag);
    static Action* find(const Node& node, int tag);
    static void stop(Node& node, Action* action);
    static void stopAll(Node& node);
    /// An action that pauses its own node doesn't hold back that node's other actions in this step.
    static void nodePaused(Node& node);
    static void clear();

    // For the action that is going on
    /// Whether it was stopped meanwhile and must do no more.
    static bool isStopped();
    /// Takes its node out of the tree. That stops it too, but what follows at once is still done.
    static void removeNode(Node& node);

private:
    struct Run {
        Kept<Action> action;
        Node* node;                             ///< null once it has ended
    };
    static void end(Run& run);
    static std::vector<Run> runs;
};

}
