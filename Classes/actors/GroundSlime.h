#pragma once

#include "actors/CommonNode.h"

/// A patch of slime on the road.
class GroundSlime : public CommonNode {
public:
    static GroundSlime* create() { return make<GroundSlime>(); }

    /// How far it reaches below its position.
    float getBottomOffset() const { return bottomOffset(slimeSprite); }

    int trackIndex = 0;                         ///< for its owner: on which of several roads it lies

    void setupChildSprites() override { slimeSprite = addPart("Common-slow.png", {0.5f, 0.5f}, {0, 0}); }
    void setupInitialScale(float referenceWidth) override { setScale(referenceWidth / 1536); }

private:
    Sprite* slimeSprite = nullptr;
};
