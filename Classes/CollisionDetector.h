#pragma once

#include "Game.h"

#include <memory>

/// Tells whether two nodes really touch where their rectangles do. It draws both, so a test needs a surface and costs
/// as much as they do. Afterwards they stand where they were, with the standard shader and normal blending.
///
/// Nodes are drawn at their place in the world, but in their own scale and turn: a scaled parent doesn't count.
class CollisionDetector {
public:
    static CollisionDetector* getInstance();
    static void destroyInstance();              ///< frees its memory; the next test makes it anew
    CollisionDetector();

    /// Each rectangle is in the space of its node's parent; only what shows in both of them counts.
    bool ifNodesCollide(Node* nodeA, Node* nodeB, const Rect& rectA, const Rect& rectB);
    /// The same in the full bounding boxes, and stricter at soft edges. Without `pixelPerfect` the boxes decide.
    bool collidesWithNode(Node* nodeA, Node* nodeB, bool pixelPerfect = true);
    /// Whether the node shows any red at this point of its parent's space.
    bool collidesWithPoint(Node* node, Vec2 point);

private:
    bool showsBothColors(Node* nodeA, Node* nodeB, const Rect& overlap, int strength);

    Kept<RenderTexture> renderTexture;          ///< of the window's size
};
