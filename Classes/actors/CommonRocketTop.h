#pragma once

#include "actors/CommonNode.h"

/// The rocket booster with its flame, from above. It flies to the right.
class CommonRocketTop : public CommonNode {
public:
    static CommonRocketTop* create() { return make<CommonRocketTop>(); }

    virtual void startAnimation();              ///< the flame flickers
    virtual void stopAnimation();

    void setupChildSprites() override;
    void setupInitialScale(float width) override;   ///< its own width, not a share of it

private:
    Sprite* rocket = nullptr;
};
