#include "engine/action/Parts.h"

#include "engine/node/Stage.h"

#include <limits>

namespace engine {

Action* Action::own()
{
    Action* free = this;
    if (owned) {
        free = copy();
        free->label = label;
    }
    free->owned = true;
    return free;
}

bool Tween::advance(Node& node, double& seconds)
{
    /// A time is over when less than this is missing.
    constexpr double tolerance = 0.001 / Stage::stepsPerSecond;
    if (!begun) {
        begun = true;
        elapsed = 0;
        begin(node);
    }
    elapsed += seconds;
    if (elapsed + tolerance < span) {
        apply(node, static_cast<float>(elapsed / span));
        return false;
    }
    apply(node, 1);
    seconds = elapsed - span;
    return true;
}

void Tween::show(Node& node, float fraction)
{
    if (!begun) {
        begun = true;
        begin(node);
    }
    apply(node, fraction);
}

void Forward::show(Node& node, float fraction)
{
    double seconds = fraction < 1 ? fraction * duration() - shown : std::numeric_limits<double>::infinity();
    if (ended || !(seconds >= 0))
        return;
    shown += seconds;
    ended = advance(node, seconds);
}

}
