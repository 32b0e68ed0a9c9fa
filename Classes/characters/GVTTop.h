#pragma once

#include "characters/BoneRig.h"

/// Mox from above, looking to the right.
class GVTTop : public BoneRig {
public:
    static GVTTop* create() { return make<GVTTop>(); }
    GVTTop() : BoneRig({.rocketTag = 23358, .alwaysHurts = true}) {}

    virtual void animateWalk() {}
    virtual void stopAnimateWalk() {}
    virtual void moveLeft() { setupRightPositions(); }      ///< the poses are named crosswise
    virtual void moveRight() { setupLeftPositions(); }
    void setupRightPositions();
    void setupLeftPositions();
    void setupDefaultPositions() override;      ///< straight on again

    void stopAnimatePotion() override;          ///< with the sound of a hit
    void potionFaster(float);                   ///< blinks until `stopAnimatePotion`
    void addMoxBackgroundGlow() override;
    virtual void animateRespawn();
    virtual void stopAnimateRespawn() {}
    virtual void showLaser() { laserSprite->setVisible(true); }
    virtual void hideLaser() { laserSprite->setVisible(false); }

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    GVTBodyPart handLeft, handRight, body, brain;
    Sprite* laserSprite = nullptr;
};
