#pragma once

#include "actors/CommonNode.h"

/// A hand that shows where to tap. Hidden unless it taps.
class HandCommon : public CommonNode {
public:
    static HandCommon* create() { return make<HandCommon>(); }
    bool init() override;

    virtual void animateTap(int count);         ///< 0.75 s each; then the hand hides
    Sprite* getTapSprite() const { return tapSprite; }
    Size handSize() const { return hand->boundingBox().size() * scale(); }     ///< without the tap mark

    void setupChildSprites() override;
    void setupDefaultPositions() override;
    void resetPositions() override;
    void setupInitialScale(float referenceWidth) override;

protected:
    Sprite* tapSprite = nullptr;
    Vec2 tapPosition;
    Sprite* hand = nullptr;
    Vec2 handPosition;
};

/// A hand that shows a swipe up and a swipe down beside an arrow. Hidden unless it swipes.
class HandCommonSwipe : public CommonNode {
public:
    static HandCommonSwipe* create() { return make<HandCommonSwipe>(); }
    bool init() override;

    virtual float animateSwipe();               ///< gives its length in seconds

    void setupChildSprites() override;
    void setupDefaultPositions() override;
    void resetPositions() override;
    void setupInitialScale(float referenceWidth) override;

private:
    void hideAtHome();

    Sprite* hand = nullptr;
    Vec2 handPosition;
    Sprite* arrow = nullptr;
    Vec2 arrowPosition;
};
