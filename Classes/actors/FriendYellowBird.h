#pragma once

#include "actors/CommonNode.h"

/// A small harmless bird that rocks on the spot. It looks to the left.
class FriendYellowBird : public CommonNode {
public:
    static FriendYellowBird* create() { return make<FriendYellowBird>(); }

    virtual void animateRocking();
    virtual void animateRocking(float delay, float period);

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    Sprite* bird = nullptr;
    float period = 1;
};
