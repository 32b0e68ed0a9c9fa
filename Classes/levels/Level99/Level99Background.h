#pragma once

#include "Game.h"

/// The tiles behind the puzzle's board.
class Level99Background : public Layer {
public:
    static Level99Background* create() { return make<Level99Background>(); }
    bool init() override;
};
