/*
 * Makes lists of picture names and endless actions for actors to run. Swinging and bobbing undo
 * their first half in the second, so a node ends each round where it began.
 */
#include "actors/Loops.h"

std::vector<std::string> pictures(const std::string& series, int first, int last)
{
    // The series must contain "%d": without it the place is npos, and replace throws
    // std::out_of_range.
    const size_t place = series.find("%d");
    const int step = first <= last ? 1 : -1;
    std::vector<std::string> names;
    // Stops one step past the last number, so 2 to 0 gives 2, 1, 0, and equal ends give one name.
    for (int number = first; number != last + step; number += step)
        names.push_back(std::string(series).replace(place, 2, std::to_string(number)));
    return names;
}

void runOnAll(const std::vector<Node*>& nodes, Action* action, int tag)
{
    for (Node* node : nodes)
        node->run(action->copy(), tag);
}

namespace loop {

Action* swing(float period, float degrees)
{
    return act::forever(act::sequence(act::rotateBy(period / 2, degrees), act::rotateBy(period / 2, -degrees)));
}

Action* bob(float period, Vec2 distance)
{
    return act::forever(act::sequence(act::moveBy(period / 2, distance), act::moveBy(period / 2, -distance)));
}

Action* blink(float seconds)
{
    return act::forever(act::sequence(act::show(), act::wait(seconds), act::hide(), act::wait(seconds)));
}

Action* frames(const std::vector<std::string>& pictures, float secondsPerFrame)
{
    return act::forever(act::frames(pictures, secondsPerFrame));
}

}
