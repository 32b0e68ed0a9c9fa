#pragma once

#include "actors/BoostedFlyer.h"

/// A bee that flaps on the spot. It looks to the left.
class BeeMonster : public BoostedFlyer {
public:
    static BeeMonster* create() { return make<BeeMonster>(); }
    BeeMonster() : BoostedFlyer(0.1f, 898989) {}

    virtual Rect getBoundingBox() const;        ///< what counts in a collision: the body, upright, in the parent's space

    using BoostedFlyer::animateFlying;
    void animateFlying() override;

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    Part wing, lowerBody;
};
