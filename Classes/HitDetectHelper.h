#pragma once

#include "Game.h"

/// Tells whether a sprite covers a point with a visible pixel.
class HitDetectHelper {
public:
    /// `point` is measured from the sprite's lower-left corner in its parent's units: the sprite's scale counts, its
    /// turn and skew do not. A hidden sprite, or none, is never hit.
    static bool hitTest(Sprite* sprite, Vec2 point);
};
