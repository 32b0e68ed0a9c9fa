/*
 * Follows one finger through three points: where its way began, where it was before and where it
 * is now. `press` sets all three and `move` shifts the last two. `lift` takes in its final point
 * through `move` before it lets go, so the way can still be read afterwards.
 */
#include "levels/shared/Finger.h"

#include <utility>

bool Finger::press(const Touch& touch)
{
    if (held && held != touch.finger)           // the same one again has been lifted unheard
        return false;
    held = touch.finger;
    origin = previous = place = touch.location;
    spent = false;
    return true;
}

bool Finger::move(const Touch& touch)
{
    if (held != touch.finger)
        return false;
    previous = std::exchange(place, touch.location);
    return true;
}

bool Finger::lift(const Touch& touch)
{
    if (!move(touch))
        return false;
    held.reset();
    return true;
}

bool Finger::cancel(const Touch& touch)
{
    if (held != touch.finger)
        return false;
    cancel();
    return true;
}

Swipe Finger::direction() const
{
    return std::abs(way().x) > std::abs(way().y) ? swipe({.sideways = 0}) : swipe({.upright = 0});
}

Swipe Finger::swipe(Reach reach) const
{
    // With {.upright = 15}, a way of (40, 20) is `up`: the infinite sideways reach is not passed.
    if (std::abs(way().x) > reach.sideways)
        return way().x > 0 ? Swipe::right : Swipe::left;
    if (std::abs(way().y) > reach.upright)
        return way().y > 0 ? Swipe::up : Swipe::down;
    return Swipe::none;
}

Swipe Finger::takeSwipe(Reach reach)
{
    const Swipe found = spent ? Swipe::none : swipe(reach);
    if (found != Swipe::none)
        spend();
    return found;
}

Swipe Finger::takeStep(Reach reach)
{
    const Swipe found = swipe(reach);
    if (found != Swipe::none) {
        spend();
        // The next step counts from here. With a reach of 15, a single move of 40 gives one step,
        // and the rest is dropped.
        measureAnew();
    }
    return found;
}
