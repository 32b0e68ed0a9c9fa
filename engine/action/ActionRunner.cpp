/*
 * Keeps the list of running actions and moves them on, one step at a time. A run that ends only
 * loses its node and action; its place stays until a step is over, so indices hold while actions
 * start and stop others. The variables below tell an action in progress which run is its own and
 * whether it may go on.
 */
#include "engine/action/ActionRunner.h"

#include "engine/node/Stage.h"

namespace engine {

namespace {

constexpr size_t none = static_cast<size_t>(-1);

unsigned started = 0;                           ///< actions so far
size_t current = none;                          ///< the run that is going on
Node* removed = nullptr;                        ///< its node, when it has taken that out of the tree itself
bool gaps = false;                              ///< some runs have ended
std::vector<Node*> pausedThemselves;            ///< nodes that finish the step nevertheless

}

std::vector<ActionRunner::Run> ActionRunner::runs;

void ActionRunner::step()
{
    const size_t count = runs.size();
    for (size_t i = 0; i < count; ++i) {
        Node* node = runs[i].node;
        if (!node || !node->onStage_)
            continue;
        if (node->isPaused() && std::find(pausedThemselves.begin(), pausedThemselves.end(), node) == pausedThemselves.end())
            continue;
        current = i;
        removed = nullptr;
        // Set anew for each action, as `advance` turns it into the time left over.
        double seconds = 1.0 / Stage::stepsPerSecond;
        // Looked up by index again, as an action that starts another may make `runs` move in
        // memory. The node is null if the action was stopped meanwhile; ending it twice would
        // count down through a null pointer.
        if (runs[i].action->advance(*node, seconds) && runs[i].node)
            end(runs[i]);
    }
    current = none;
    pausedThemselves.clear();
    // Erasing keeps the order of starting. It also clears the gaps left by stops between two
    // steps.
    if (gaps)
        std::erase_if(runs, [](const Run& run) { return !run.node; });
    gaps = false;
}

Action* ActionRunner::run(Node& node, Action* action, int tag)
{
    action = action->take();
    if (tag != Node::noTag)
        action->setTag(tag);
    action->start();
    // Numbers begin at 1 and follow the order of starting, which `beginToSet` relies on.
    runs.push_back({action, &node, ++started});
    ++node.actions_;
    return action;
}

Action* ActionRunner::find(const Node& node, int tag)
{
    // The node's own count spares the search when nothing runs on it.
    if (node.actions_ && tag != Node::noTag)
        for (const Run& run : runs)
            if (run.node == &node && run.action->tag() == tag)
                return run.action;
    return nullptr;
}

void ActionRunner::stop(Node& node, Action* action)
{
    for (Run& run : runs)
        if (run.node == &node && run.action == action)
            return end(run);
}

void ActionRunner::stopAll(Node& node)
{
    // Otherwise `goesOn` would still let an action continue that had removed this node before.
    if (&node == removed)
        removed = nullptr;
    for (size_t i = 0; node.actions_ && i < runs.size(); ++i)
        if (runs[i].node == &node)
            end(runs[i]);
}

void ActionRunner::end(Run& run)
{
    // The count goes first, while the run still knows its node.
    --run.node->actions_;
    run.node = nullptr;
    run.action->giveBack();
    run.action = nullptr;
    gaps = true;
}

void ActionRunner::nodePaused(Node& node)
{
    if (current != none && runs[current].node == &node)
        pausedThemselves.push_back(&node);
}

void ActionRunner::clear()
{
    for (Run& run : runs)
        if (run.node)
            end(run);
}

bool ActionRunner::goesOn(double& seconds)
{
    // Valid only during a step, when `current` is an index.
    if (runs[current].node)
        return true;
    seconds = 0;
    return removed;
}

void ActionRunner::removeNode(Node& node)
{
    node.removeFromParent();
    // Set only after the removal, and only if that ended the run, so a `stopAll` during the
    // removal can't reset it.
    if (!runs[current].node)
        removed = &node;
}

unsigned ActionRunner::beginToSet(Node& node, Value value)
{
    // The higher number stays: if run 5 begins after run 7, both hold 7. Once run 9 begins, the
    // value is 9 and `givesWay` is true for both.
    return node.setBy_[value] = std::max(node.setBy_[value], runs[current].number);
}

Action* Node::run(Action* action, int tag)
{
    return ActionRunner::run(*this, action, tag);
}

Action* Node::action(int tag) const
{
    return ActionRunner::find(*this, tag);
}

int Node::runningActions() const
{
    return actions_;
}

void Node::stopAction(int tag)
{
    // Stops just one, the earliest started with this tag.
    if (Action* found = action(tag))
        stopAction(found);
}

void Node::stopAction(Action* action)
{
    ActionRunner::stop(*this, action);
}

void Node::stopActions(int tag)
{
    // Ends because a stopped run is no longer found; with Node::noTag nothing is found at all.
    while (Action* found = action(tag))
        stopAction(found);
}

void Node::stopActions()
{
    ActionRunner::stopAll(*this);
}

}
