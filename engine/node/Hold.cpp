/*
 * Counts each hold on its node and keeps the node alive meanwhile, so a node added twice is also
 * let go twice.
 */
#include "engine/node/Hold.h"

#include "engine/action/ActionRunner.h"

namespace engine {

void Hold::add(Node* node)
{
    if (!node)
        return;
    if (!node->isPaused())
        ActionRunner::nodePaused(*node);
    ++node->holds_;
    nodes.emplace_back(node);
}

void Hold::addAll(Node* node)
{
    if (!node)
        return;
    add(node);
    for (Node* child : node->below_)
        addAll(child);
}

void Hold::letGo()
{
    // Emptied first, so a second call takes nothing off.
    for (Node* node : std::exchange(nodes, {}))
        --node->holds_;
}

}
