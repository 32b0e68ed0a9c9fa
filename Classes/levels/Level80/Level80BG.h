#pragma once

#include "Game.h"

/// The sky behind the bumper grid. It loads the sheet that the boxes need too.
class Level80BG : public Layer {
public:
    static Level80BG* create() { return make<Level80BG>(); }
    bool init() override;

    float pictureScale() const { return level80BgScale; }

private:
    void addClouds();

    float level80BgScale = 1;
};
