#pragma once

#include "Game.h"

class GVBrainRobot {
public:
    void initContent() {}
};

/// A brain badge that can bob and sparkle.
class GVBrainBonus : public Sprite {
public:
    static GVBrainBonus* createWithRect(const Rect& rect) { return make<GVBrainBonus>(rect); }  ///< at its origin; null without its picture
    bool init(const Rect& rect);

    void moveUpDownParticles(bool withParticles);   ///< up and down once, in a second
    void upDownParticles();

private:
    bool addBrainBatchNodeWithSprite();
};
