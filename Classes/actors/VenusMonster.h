#pragma once

#include "actors/CommonNode.h"

/// A plant with two jaws on a stem. It bobs and bites.
class VenusMonster : public CommonNode {
public:
    static VenusMonster* create() { return make<VenusMonster>(); }

    /// What counts in a collision, in the parent's space: made for a plant that hangs upside down.
    virtual Rect getBoundingBox() const { return hitBox(leftJawSprite, {1.75f, 2}, {0.5f, 0.9f}); }

    // Both end what else the plant itself does. They have their own pace, whatever they are given.
    virtual void animateHungry(float = 0);
    virtual void animateSnapping(float = 0);    ///< twice as fast and far

    void animateUpAndDown(float period, float distance);
    void animateMouthBiting(float period, float degrees, Sprite* jaw);
    /// How far the bobbing has lifted the plant by now.
    float distanceToResetMoveBy() const;

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    Sprite* leftJawSprite = nullptr;
    Sprite* rightJawSprite = nullptr;
};
