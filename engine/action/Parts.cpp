/*
 * Settles who owns an action, and lets forward-only actions follow a fraction by advancing them by
 * the time not yet shown.
 */
#include "engine/action/Parts.h"

#include <limits>

namespace engine {

Action* Action::take()
{
    Action* free = this;
    if (taken) {
        free = copy();
        free->label = label;
    }
    free->taken = true;
    return free;
}

void Forward::show(Node& node, float fraction)
{
    // Infinite time at the end finishes whatever is left. The test below is negated so that it
    // also stops NaN, which 0 times an endless duration gives.
    double seconds = fraction < 1 ? fraction * duration() - shown : std::numeric_limits<double>::infinity();
    if (ended || !(seconds >= 0))
        return;
    shown += seconds;
    ended = advance(node, seconds);
}

}
