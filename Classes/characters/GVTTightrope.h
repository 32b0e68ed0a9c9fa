/*
 * Plays a 28-picture walk seen from above, where asking again for a walk already running is
 * harmless, and fits the glow to the head.
 */
#pragma once

#include "characters/TopFlipbook.h"

/// Mox from above, walking on a tightrope.
class GVTTightrope : public TopFlipbook {
public:
    static GVTTightrope* create() { return make<GVTTightrope>(); }
    GVTTightrope() : TopFlipbook({9899, pictures("MoxRopeWalk%d.png", 1, 28), 0.05f, 0.23}) {}

    void animateWalk() override                 ///< a second call changes nothing
    {
        if (!isAnimateWalk())
            TopFlipbook::animateWalk();
    }
    void addMoxBackgroundGlow() override
    {
        Sprite* glow = addGlow(looks.glowTag, headSprite->position());
        // Dividing by the glow's own height makes it 1.25 times as tall as the head's box.
        glow->setScale(1.25f * headSprite->boundingBox().height / glow->size().height);
    }
};
