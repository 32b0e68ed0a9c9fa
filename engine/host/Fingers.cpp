/*
 * Gathers finger reports from any thread and passes them to `input()` in the order they are kept.
 * `touching` decides at once whether a report makes sense, while `waiting` holds it until
 * `handOn`, which empties the list at most once for each step count of the stage.
 */
#include "engine/host/Fingers.h"

#include "engine/input/Input.h"
#include "engine/node/Stage.h"

#include <algorithm>

namespace engine {

void Fingers::down(int finger, Vec2 place)
{
    const std::lock_guard guard(lock);
    touching.insert(finger);
    waiting.push_back({Kind::down, finger, place});
}

bool Fingers::move(int finger, Vec2 place)
{
    const std::lock_guard guard(lock);
    if (!touching.contains(finger))
        return false;
    // Only the finger's latest report may be overwritten, and only if it is a move: down, move to
    // 1, move to 2 leaves down, move to 2. A move after a new down is added behind it.
    const auto last = std::find_if(waiting.rbegin(), waiting.rend(), [=](const Report& report) { return report.finger == finger; });
    if (last != waiting.rend() && last->kind == Kind::move)
        last->place = place;
    else
        waiting.push_back({Kind::move, finger, place});
    return true;
}

bool Fingers::up(int finger, Vec2 place)
{
    return end({Kind::up, finger, place});
}

bool Fingers::cancel(int finger)
{
    return end({Kind::cancel, finger, {}});
}

bool Fingers::end(const Report& report)
{
    const std::lock_guard guard(lock);
    // The finger is gone at once, so a second up is refused even while the first still waits.
    if (!touching.erase(report.finger))
        return false;
    waiting.push_back(report);
    return true;
}

void Fingers::handOn()
{
    const std::lock_guard guard(lock);
    // A fast screen has frames without a step: what was handed on last has not been heard yet.
    if (waiting.empty() || handedAt == stage().stepCount())
        return;
    handedAt = stage().stepCount();
    for (const auto& [kind, finger, place] : waiting) {
        switch (kind) {
        case Kind::down: input().touchDown(finger, place); break;
        case Kind::move: input().touchMove(finger, place); break;
        case Kind::up: input().touchUp(finger, place); break;
        case Kind::cancel: input().touchCancel(finger); break;
        }
    }
    waiting.clear();
}

}
