/*
 * Sets brains on the boards of three steps and takes one away when the wheel reaches it.
 */
#include "levels/Level55/Level55BrainsLayer.h"

#include "FullBoundingBox.h"
#include "actors/BrainsCommon.h"

namespace {

constexpr struct { float x; int step; } brainTable[] = {{0.65f, 3}, {0.5f, 25}, {0.68f, 27}};

}

bool Level55BrainsLayer::init(const Level55BGLayer* tower)
{
    if (!Layer::init())
        return false;
    for (const auto& [x, step] : brainTable) {
        BrainsCommon* brain = BrainsCommon::create(size().width);
        // The centre goes half a brain above the boards, so that it stands on them.
        brain->setPosition(x * size().width, tower->rowY(step) + tower->platformHeight() + fullBoundingBox(brain).height / 2);
        add(brain);
    }
    return true;
}

bool Level55BrainsLayer::isBrainCollidingWithMox(const Rect& wheel)
{
    // The middle 64 by 80 percent of the wheel; only y is shifted, since the layer scrolls
    // upright.
    const Rect reach{wheel.x + 0.18f * wheel.width, wheel.y - position().y + 0.1f * wheel.height, 0.64f * wheel.width, 0.8f * wheel.height};
    for (Node* brain : children()) {
        if (fullBoundingBox(brain).intersects(reach)) {
            // Returning at once matters, as the removal changes the list being walked.
            brain->removeFromParent();
            return true;
        }
    }
    return false;
}
