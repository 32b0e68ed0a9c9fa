#pragma once

#include "actors/BoostedFlyer.h"

/// A bird that flaps and bobs. It looks to the left.
class BirdMonster : public BoostedFlyer {
public:
    enum BirdMonsterColor : int { blue, red };

    static BirdMonster* create(BirdMonsterColor color) { return make<BirdMonster>(color); }
    BirdMonster() : BoostedFlyer(0.8f, 98989, -0.18f) {}
    bool init(BirdMonsterColor color);

    virtual Rect getBoundingBoxBird() const;    ///< around all its parts and its halo, in the parent's space

    using BoostedFlyer::animateFlying;
    void animateFlying() override;              ///< all that follows but the lower beak
    void animateBounce();
    void animateWings();
    void animateLeftWing();
    void animateRightWing();
    void animateBeak() { animateTopBeak(); }
    void animateTopBeak();
    void animateBottomBeak();

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    BirdMonsterColor color = blue;
    Part leftWing, rightWing, lowerBeak, upperBeak;
};
