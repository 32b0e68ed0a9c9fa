#pragma once

#include "actors/CommonNode.h"

#include <optional>

/// A hand that shows where to tap. Hidden unless it taps.
class HandCommon : public CommonNode {
public:
    static HandCommon* create() { return make<HandCommon>(); }
    bool init() override;

    static constexpr int endless = 1000000;
    /// 0.75 s each; then the hand hides. Taps that are under way make room: it may be placed anew and started at any time.
    virtual void animateTap(int count = endless);
    void stopAnimateTap();                      ///< hides it at once, back at its place, and ends all its actions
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

private:
    void endTaps();

    std::optional<Vec2> restPosition;           ///< from which its taps set out
};

/// A hand that shows a swipe up and a swipe down beside an arrow. Hidden unless it swipes.
class HandCommonSwipe : public CommonNode {
public:
    static HandCommonSwipe* create() { return make<HandCommonSwipe>(); }
    bool init() override;

    virtual float animateSwipe();               ///< gives its length in seconds
    void stopAnimateSwipe();                    ///< hides it at once, and ends all its actions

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
