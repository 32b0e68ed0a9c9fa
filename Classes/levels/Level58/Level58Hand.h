#pragma once

#include "actors/HandCommon.h"

/// The upright hand that taps a cell of the maze. Its position is the point that it taps.
class Level58Hand : public HandCommon {
public:
    static Level58Hand* create() { return make<Level58Hand>(); }

    void animateTap(int count) override;        ///< a second each

    void setupChildSprites() override;
    void setupDefaultPositions() override;
};
