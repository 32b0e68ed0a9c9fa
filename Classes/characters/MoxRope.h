#pragma once

#include "characters/BoneRig.h"

/// Mox on a rope or vine.
class MoxRope : public BoneRig {
public:
    static MoxRope* create() { return make<MoxRope>(); }
    MoxRope() : BoneRig(Looks{}) {}

    // Moves; each ends the one before. Seconds from pose to pose.
    virtual void startCrawling(float seconds);
    virtual void stopCrawling();
    virtual void startJump(float seconds);
    virtual void stopJump() { stopCrawling(); }

    // Boosters
    virtual void animateWhiteBrain() { addMoxBackgroundGlow(); }    ///< the shield
    virtual void stopWhiteBrain() { removeBackgroundGlow(); }
    void stopAnimateShield() override { stopWhiteBrain(); }         ///< silently: his levels play the hit
    void potionFaster();                        ///< blinks until `stopAnimatePotion`
    void addMoxBackgroundGlow() override;
    void animateFlash();                        ///< after a respawn, until it is stopped: by itself it ends hidden
    void stopAnimateFlash();
    void setVisibility(bool visible);           ///< of his limbs; flame and death face stay as they are
    using BoneRig::showDeathFace;
    using BoneRig::hideDeathFace;

    void setupChildSprites() override;
    void setupDefaultPositions() override;
    void setupInitialScale(float referenceWidth) override;

private:
    GVTBodyPart legRight, legLeft, footLeft, footRight, shorts, shirt, armRight, head, fullHead;
};
