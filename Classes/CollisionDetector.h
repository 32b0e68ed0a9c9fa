#pragma once

#include "OnlyOne.h"

/// Tells whether pictures really touch, where their rectangles do. It draws both nodes anew, so a test costs as much
/// as they do; afterwards they stand where they were, with the standard shader and normal blending.
class CollisionDetector {
public:
    static CollisionDetector* getInstance() { return onlyOne<CollisionDetector>(); }

    /// Each rectangle is in the space of its node's parent; only what shows inside both counts.
    bool ifNodesCollide(Node* nodeA, Node* nodeB, const Rect& rectA, const Rect& rectB);
    /// The same with the full bounding boxes, and stricter at soft edges; or these boxes alone.
    bool collidesWithNode(Node* nodeA, Node* nodeB, bool pixelPerfect = true);
    /// Whether the node shows any red at a point of its parent's space.
    bool collidesWithPoint(Node* node, Vec2 point);
};
