#include "FullBoundingBox.h"

Rect fullBoundingBox(const Node* node)
{
    Rect box = node->boundingBox();
    std::vector<Node*> rest = node->children();
    while (!rest.empty()) {
        const Node* next = rest.back();
        rest.pop_back();
        const Rect part = boundingBoxConvertedToNodeSpace(node, next);
        const float left = std::min(box.minX(), part.minX());
        const float bottom = std::min(box.minY(), part.minY());
        box = {left, bottom, std::max(box.maxX(), part.maxX()) - left, std::max(box.maxY(), part.maxY()) - bottom};
        for (Node* child : next->children())
            rest.push_back(child);
    }
    return box;
}

Rect boundingBoxConvertedToNodeSpace(const Node* space, const Node* node)
{
    const Rect box = node->boundingBox();
    Vec2 low = box.origin();
    Vec2 high{box.maxX(), box.maxY()};
    if (node->parent()) {
        low = node->parent()->pointToWorld(low);
        high = node->parent()->pointToWorld(high);
    }
    if (space->parent()) {
        low = space->parent()->pointFromWorld(low);
        high = space->parent()->pointFromWorld(high);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}
