#pragma once

#include "characters/BoneRig.h"

/// Mox in his minecart, riding to the right. The cart stands on his origin.
class MoxCart : public BoneRig {
public:
    static MoxCart* create() { return make<MoxCart>(); }
    MoxCart() : BoneRig({.flashTag = 25357}) {}

    // The ride
    virtual void animateCartNormal();           ///< he bobs, the wheels turn fast
    virtual void stopAnimateCartNormal();       ///< the wheels go on
    virtual void animateCartWheels(bool fast);  ///< a turn each half second, or each second
    virtual void stopAnimateCartWheels();
    virtual void animateDuck();                 ///< down and up in 0.6 s, then the ride
    virtual void stopAnimateDuck();
    virtual void animateCartBackThenForward();  ///< he rocks for 0.6 s
    virtual void animateCartForwardThenBack() { animateCartBackThenForward(); }
    bool animatingForwardAndBack() const;
    virtual void stopAnimateCartForwardOrBack();
    virtual void animateLandingUp() { bounce(1); }
    virtual void animateLandingDown() { bounce(-1); }
    virtual void stopAnimateLanding();
    virtual void showSpark();                   ///< a hand reaches down, for 0.6 s
    virtual void stopSpark();

    // Boosters
    void potionFaster(float);                   ///< blinks until `stopAnimatePotion`
    void animateFlashing() override;
    void addMoxBackgroundGlow() override;

    void setupChildSprites() override;
    void setupDefaultPositions() override;
    void setupInitialScale(float referenceWidth) override;
    /// The limbs in the cart are no direct parts: they ride on.
    void reset() override;

private:
    void bounce(float direction);

    Node* bodyNode = nullptr;                   ///< carries him; the cart and its wheels are the rig's own
    GVTBodyPart neck, pants, shirt, handLeft, handRight, sleeveLeft, sleeveRight, head, propeller, eyeLeft, eyeRight;
    GVTBodyPart heart, brain, helmet, cart, wheelLeft, wheelRight, secondHand;
};
