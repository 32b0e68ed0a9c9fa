/*
 * Measures a node together with all its descendants, without changing them. One way walks the tree
 * with a list and converts each box through world space; the other swaps the node's transform for
 * one without turn or mirroring and carries it down recursively.
 */
#include "FullBoundingBox.h"

namespace {

/// Widens the box by two corners of each node below `parent`.
void includeParts(Rect& box, const Node* parent, const Transform& toBox)
{
    for (const Node* part : parent->children()) {
        const Rect own = part->boundingBox();
        const Vec2 low = toBox.apply(own.origin());
        const Vec2 high = toBox.apply(Vec2{own.maxX(), own.maxY()});
        box = box.united({low.x, low.y, high.x - low.x, high.y - low.y});
        // The children's boxes are in the part's own space, so its transform applies first and the
        // way to the box after it.
        includeParts(box, part, part->toParent().then(toBox));
    }
}

}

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

Rect uprightBoundingBox(const Node* node)
{
    const Vec2 pivot{node->anchor().x * node->size().width, node->anchor().y * node->size().height};
    Transform upright{std::abs(node->scaleX()), 0, 0, std::abs(node->scaleY()), 0, 0};
    // Shifts the box so that the anchor stays put. For a size of 100 by 50, a centred anchor at
    // (300, 200) and scales of -2, `upright` alone sends the pivot to (100, 50), so the offset is
    // (200, 150).
    const Vec2 corner = node->toParent().apply(pivot) - upright.apply(pivot);
    upright.tx = corner.x;
    upright.ty = corner.y;

    Rect box = upright.apply(Rect{{}, node->size()});
    includeParts(box, node, upright);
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
