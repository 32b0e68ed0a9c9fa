#pragma once

#include "actors/BrainsCommon.h"

/// A brain that lies under a block, in a box that takes the tap.
class Level85Brain : public Node {
public:
    static Level85Brain* createWithPosition(Vec2 position) { return make<Level85Brain>(position); }

    bool init(Vec2 position)
    {
        BrainsCommon* brainArt = BrainsCommon::create();
        const Rect body = brainArt->getBody()->boundingBox();
        brainArt->setScale(1.35f);
        brainArt->setPosition(body.width, body.height);
        brainArt->animateBrainIdle();
        add(brainArt);

        const auto [width, height] = stage().windowSize();
        setSize({width * 70 / 568, height * 50 / 320});
        setAnchor(0.5f, 0.5f);
        setPosition(position);
        return true;
    }
};
