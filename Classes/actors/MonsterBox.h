#pragma once

#include "actors/WheeledMonster.h"

/// A box that flaps its lid like a mouth. It looks to the left, and stands on the ground until it gets wheels.
class MonsterBox : public WheeledMonster {
public:
    static MonsterBox* create() { return make<MonsterBox>(); }

    virtual void animateMouth(float period = 1);
    virtual void stopAnimateMouth();
    virtual void showWheels() { addWheels(-158); }              ///< once, before they turn

    /// How far the box reaches below its position.
    float getBottomOffset() const { return bottomOffset(bodySprite); }

    void flipHead();                            ///< looks to the right and stops flapping
    void flipBackHead();                        ///< looks to the left again and flaps

    void setupChildSprites() override;
    void resetPositions() override;             ///< closes the lid too
    void setupInitialScale(float referenceWidth) override;

private:
    Sprite* bodySprite = nullptr;
    Sprite* lidSprite = nullptr;
};
