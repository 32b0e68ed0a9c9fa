#pragma once

#include "Game.h"

#include <limits>
#include <optional>

enum class Swipe { none, right, left, up, down };

/// The one finger that plays, read as a swipe, a drag or a tap; others are refused while it is down.
/// A level hands it its four touch hooks. A pause cancels the touch, and so ends the gesture.
///
///     bool onTouchBegan(const Touch& touch) override { return finger.press(touch); }
///     void onTouchMoved(const Touch& touch) override { if (finger.move(touch)) climb(finger.takeStep({.upright = 15})); }
///     void onTouchEnded(const Touch& touch) override { if (finger.lift(touch) && finger.isTap()) leap(); }
///     void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }
class Finger {
public:
    /// A swipe goes farther than this, in points. One that passes both is sideways; an axis left out has no swipes.
    struct Reach {
        float sideways = std::numeric_limits<float>::infinity();
        float upright = std::numeric_limits<float>::infinity();
    };

    // Each answers whether the touch is this finger's.
    bool press(const Touch& touch);
    bool move(const Touch& touch);
    bool lift(const Touch& touch);              ///< what it did can still be read
    bool cancel(const Touch& touch);
    void cancel() { *this = {}; }               ///< what is left of the touch counts for nothing

    // A drag or a held finger, in the window's points
    bool isDown() const { return held.has_value(); }
    Vec2 location() const { return place; }
    Vec2 lastMove() const { return place - previous; }
    Vec2 way() const { return place - origin; }     ///< since it came down, or since `measureAnew`
    void measureAnew() { origin = place; }

    // Swipes and taps
    Swipe direction() const;                    ///< of the way, however short, by its longer side; upright when they are equal
    Swipe swipe(Reach reach) const;             ///< what the way amounts to; only looks
    Swipe takeSwipe(Reach reach);               ///< at most one for each touch
    Swipe takeStep(Reach reach);                ///< one for each such stretch of a long drag
    void spend() { spent = true; }              ///< the touch has done something: it is no tap, and has no swipe to take
    bool isTap() const { return !spent; }       ///< after `lift`: no swipe or step was taken

private:
    std::optional<int> held;                    ///< which finger
    Vec2 origin;
    Vec2 previous;
    Vec2 place;
    bool spent = true;
};
