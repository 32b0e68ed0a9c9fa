#pragma once

#include "engine/action/Actions.h"

namespace engine {

/// All running actions, in the order started.
class ActionRunner {
public:
    /// What an action may set. Of two at a time the later started one wins, even when it ends first.
    enum Value { rotation, scale, skew, opacity, color };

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
    /// Whether it may do more: not once it was stopped. When it has removed its own node, it goes on without time.
    static bool goesOn(double& seconds);
    /// Takes its node out of the tree. That stops it, but for what follows at once.
    static void removeNode(Node& node);
    /// The number of the latest action that began to set a value of the node, after this one has begun to.
    static unsigned beginToSet(Node& node, Value value);
    /// Whether a later started action has begun to set the value since `latest` did.
    static bool givesWay(const Node& node, Value value, unsigned latest) { return node.setBy_[value] != latest; }
    /// Sets the rotation beside what all other turns do: `turned` is what they had done when this one began.
    static void turn(Node& node, float degrees, float turned) { node.degrees_ = degrees + (node.turned_ - turned); }
    static float turned(const Node& node) { return node.turned_; }

private:
    struct Run {
        Kept<Action> action;
        Node* node;                             ///< null once it has ended
        unsigned number;                        ///< grows with each start
    };
    static void end(Run& run);
    static std::vector<Run> runs;
};

}
