#pragma once

#include "actors/BoosterLooks.h"

/// Mox with his helmet, as he rides in the train. He stands on his lower-left corner, and never moves sideways.
class Level31Mox : public Sprite {
public:
    static Level31Mox* create() { return make<Level31Mox>(); }
    bool init() override;

    // Jump and duck come back to where he stands, and then he idles.
    void startIdleAnimation();
    void startJumpAnimation();
    void startDuckAnimation();

    void addMoxBackgroundGlow();                ///< of the shield and the potion
    void removeBackgroundGlow();
    void animateRocket();
    void stopAnimateRocket() { rocketSprite->putOut(); }

private:
    RocketFlame* rocketSprite = nullptr;
};
