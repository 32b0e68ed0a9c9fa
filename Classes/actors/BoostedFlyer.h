#pragma once

#include "actors/CommonNode.h"

/// A flying enemy on which the player's boosters show: a halo for the potion; for the shield all its parts blink white.
class BoostedFlyer : public CommonNode {
public:
    virtual void animateFlying() = 0;
    /// Seconds; without a period above 0 it keeps its own.
    virtual void animateFlying(float delay, float period);

    virtual void animatePotion(float seconds) { (void)seconds; addBackgroundGlow(); }   ///< until it is stopped
    virtual void stopAnimatePotion() { removeBackgroundGlow(); }
    virtual void animateShield();
    virtual void stopAnimateShield();           ///< ends any blink
    void potionFaster();                        ///< blinks fast in place of the halo
    void addBackgroundGlow();
    void removeBackgroundGlow() { removeChild(glowTag); }

protected:
    using Part = std::vector<Node*>;            ///< the sprite and its white twin

    /// The halo stands beside the body by `glowShift` of the body's width.
    BoostedFlyer(float period, int glowTag, float glowShift = 0) : period(period), glowTag(glowTag), glowShift(glowShift) {}
    /// The picture is named without ".png".
    Part addTwinned(const std::string& picture, Vec2 anchor, Vec2 home, float degrees = 0);

    Part body;
    float period;                               ///< of a beat of the wings, in seconds

private:
    const int glowTag;
    const float glowShift;
    Part twins;
};
