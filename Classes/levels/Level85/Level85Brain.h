#pragma once

#include "actors/BrainsCommon.h"

/// A brain that lies under a block, which hides it as long as it doesn't pulse. Its box takes the tap.
class Level85Brain : public Node {
public:
    static Level85Brain* createWithPosition(Vec2 position) { return make<Level85Brain>(position); }

    bool init(Vec2 position)
    {
        const auto [width, height] = stage().windowSize();
        setSize({width * 70 / 568, height * 50 / 320});
        setAnchor(0.5f, 0.5f);
        setPosition(position);
        add(brainArt = BrainsCommon::create(3.3f * width, {size().width / 2, size().height / 2}));
        return true;
    }

    void setPulsing(bool pulsing)
    {
        if (pulsing == (brainArt->runningActions() > 0))
            return;
        pulsing ? brainArt->animateBrainIdle() : brainArt->reset();
    }

private:
    BrainsCommon* brainArt = nullptr;
};
