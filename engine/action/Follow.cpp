/*
 * Moves a node against its target in every step, so that the target's position comes to the middle
 * of the window, and never ends by itself.
 */
#include "engine/action/Parts.h"
#include "engine/node/Stage.h"

#include <limits>

namespace engine {

namespace {

class Follow : public Forward {
public:
    bool init(Node* target, const Rect& bounds)
    {
        this->target = target;
        this->bounds = bounds;
        return true;
    }
    float duration() const override { return std::numeric_limits<float>::infinity(); }
    Action* copy() const override { return make<Follow>(target.get(), bounds); }
    Action* reversed() const override { return copy(); }
    bool advance(Node& node, double&) override
    {
        const Size window = stage().windowSize();
        Vec2 place = Vec2{window.width, window.height} / 2 - target->position();
        if (bounds != Rect{}) {
            // Keeps the window within the bounds. With a window 800 wide, bounds from 0 to 2000
            // and a target at 100, the place would be 300 and is held at 0. If the bounds are
            // narrower than the window, their minimum edge wins.
            place.x = std::min(std::max(place.x, window.width - bounds.maxX()), -bounds.minX());
            place.y = std::min(std::max(place.y, window.height - bounds.maxY()), -bounds.minY());
        }
        node.setPosition(place);
        return false;
    }

private:
    Kept<Node> target;
    Rect bounds;
};

}

Action* act::follow(Node* target, const Rect& bounds)
{
    return make<Follow>(target, bounds);
}

}
