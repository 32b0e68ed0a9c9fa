#pragma once

#include "characters/TopFlipbook.h"

/// Mox from above, walking on the ground.
class GVTTopAlt : public TopFlipbook {
public:
    static GVTTopAlt* create() { return make<GVTTopAlt>(); }
    GVTTopAlt() : TopFlipbook({27384, pictures("top_%d.png", 0, 2), 0.15f, 0.06}) {}

    void animateWalk() override                 ///< a second call begins it anew
    {
        stopAnimateWalk();
        TopFlipbook::animateWalk();
    }
    void addMoxBackgroundGlow() override { addGlow(looks.glowTag, headSprite->position())->setScale(1.75f * headSprite->scale()); }
};
