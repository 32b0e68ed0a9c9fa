#pragma once

#include "Game.h"

/// A platform of the slingshot climb. It stands by its middle, and its tag is its number.
class Level84Platform : public Node {
public:
    static Level84Platform* create(float scale) { return make<Level84Platform>(scale); }
    bool init(float scale);

    /// Whether one who comes down at `x`, with the bottom of his box at `feet`, lands here. In the world's space.
    bool takes(float x, float feet) const;
};
