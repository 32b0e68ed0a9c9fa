#pragma once

#include "levels/Level55/Level55BGLayer.h"

/// The brains that still stand on the tower's boards. It scrolls as a whole.
class Level55BrainsLayer : public Layer {
public:
    static Level55BrainsLayer* create(const Level55BGLayer* tower) { return make<Level55BrainsLayer>(tower); }
    bool init(const Level55BGLayer* tower);

    bool isBrainCollidingWithMox(const Rect& wheel);    ///< in the window's points; the brain is then gone
};
