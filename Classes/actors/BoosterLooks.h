#pragma once

#include "Game.h"

// How boosters show on any node: an egg, a bird, a brain. Mox's rigs bring their own.

namespace effect {

constexpr int glowTag = 9899001;

struct Glow {
    Vec2 place = {};
    Vec2 anchor = {0.5f, 0.5f};
    float scale = 1;
    float height = 0;                           ///< in the wearer's points; above 0 it decides in place of the scale
    int z = -1;
    int tag = glowTag;
};
/// The halo of the shield and the potion, in place of an earlier one with its tag. `removeChild` ends it.
Sprite* glow(Node* wearer, const Glow& look = {});

}

/// The rocket's flame, which points to the left and is hidden while it is out. Its owner anchors, turns and adds it.
class RocketFlame : public Sprite {
public:
    static constexpr float fast = 0.04167f, slow = 0.1f;    ///< seconds a picture

    static RocketFlame* create(float secondsPerFrame) { return make<RocketFlame>(secondsPerFrame); }
    bool init(float secondsPerFrame);

    void light();                               ///< one that burns already just goes on
    void putOut();

private:
    float secondsPerFrame = fast;
};
