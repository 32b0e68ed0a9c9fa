#pragma once

#include "characters/BoneRig.h"

/// Mox from the side, looking to the right.
class GVTSide : public BoneRig {
public:
    static GVTSide* create() { return make<GVTSide>(); }
    GVTSide() : BoneRig(Looks{}) {}

    // Moves
    virtual void animateWalk();
    virtual void stopAnimateWalk();             ///< the limbs stay where they are
    virtual void animateTug();                  ///< he pulls a rope
    virtual void stopAnimateTug();
    virtual void animateJump(float seconds);    ///< head and arm only; whoever owns him moves him through the air
    virtual void stopAnimateJump() {}           ///< a jump runs to its end

    // Boosters
    void stopAnimateShield() override;
    virtual void animatePotion() { addMoxBackgroundGlow(); }
    void animatePotion(float seconds) override; ///< ends by itself
    virtual void animatePotionHead(float seconds);
    void stopAnimatePotion() override;
    void potionFaster(float);                   ///< blinks until the potion ends
    void potionFasterHead(float);
    virtual void animateWhiteBrain() { addMoxBackgroundGlow(); }
    virtual void stopWhiteBrain() { Grubwick::stopAnimateShield(); }
    void addMoxBackgroundGlow() override;

    // Looks
    virtual void showHelmet();
    virtual void hideHelmet();
    virtual void showParachute();               ///< he sways under it
    virtual void hideParachute();
    virtual void animateParachuteSway();
    virtual void stopAnimateParachuteSway();
    using BoneRig::showDeathFace;
    void hideDeathFace() override;
    virtual void showDeathFaceForLevel15() { showDeathFace(); }
    virtual void hideDeathFaceForLevel15();     ///< back to head and torso
    virtual void showOnlyHead();
    virtual void showOnlyHeadAndTorso();

    void setupChildSprites() override;
    void setupDefaultPositions() override;
    void setupInitialScale(float referenceWidth) override;
    void reset() override;

private:
    void endPotionBlink();

    GVTBodyPart neck, leg1, leg2, shoe1, shoe2, pants, shirt, head, propeller, eyeLeft, eyeRight;
    GVTBodyPart handLeft, handRight, sleeveLeft, sleeveRight, heart, brain, helmet;
    GVTBodyPart parachute;
    bool helmetShown = false;
};
