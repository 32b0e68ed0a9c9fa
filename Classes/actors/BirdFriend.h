/*
 * Declares a two-part bird whose colour is fixed at creation, before its parts are built.
 */
#pragma once

#include "actors/CommonNode.h"

/// A harmless bird that sits and rocks its head.
class BirdFriend : public CommonNode {
public:
    enum BirdFriendColor : int { plain, second };

    static BirdFriend* create(BirdFriendColor color) { return make<BirdFriend>(color); }
    bool init(BirdFriendColor color);

    virtual void animateBobbingHead();
    // Seconds. A period of 0 or less keeps the present one; a delay of 0 or less starts at once.
    virtual void animateBobbingHead(float delay, float period);

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    BirdFriendColor color = plain;
    Sprite* body = nullptr;
    Sprite* head = nullptr;
    float period = 1.7f;
};
