#pragma once

#include "actors/CommonNode.h"

/// A flying reptile that flaps on the spot. It looks to the left.
class Pterodactyl : public CommonNode {
public:
    static Pterodactyl* create() { return make<Pterodactyl>(); }

    virtual void animateFlying();
    virtual void animateFlying(float delay, float period);
    void animateWings();
    void animateBackWing();
    void animateFrontWing();

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    Sprite* backWing = nullptr;
    Sprite* body = nullptr;
    Sprite* frontWing = nullptr;
    float period = 0.8f;
};
