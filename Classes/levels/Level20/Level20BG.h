#pragma once

#include "Game.h"

/// The scenery of the gators' shore: one layer holds the ground, another the bushes from which the cats come.
class Level20BG : public Layer {
public:
    static Level20BG* create() { return make<Level20BG>(); }

    float initWithBG();                         ///< gives the scale of the level's pictures
    void initWithBushes(float level20BgScale);
};

/// A faint circle on a row. A cat that comes by turns towards Mox.
class Level20Circles : public Sprite {
public:
    static Level20Circles* create(float level20BgScale) { return make<Level20Circles>(level20BgScale); }
    bool init(float level20BgScale);
};
