#pragma once

#include "actors/CommonNode.h"

/// A harmless spider that hangs from a thread.
class SpiderFriend : public CommonNode {
public:
    enum SpiderFriendColor { plain, green };

    static SpiderFriend* create(SpiderFriendColor color) { return make<SpiderFriend>(color); }
    bool init(SpiderFriendColor color);

    virtual void hideString() { thread->setVisible(false); }    ///< for good
    virtual void animateBounce();               ///< up and down on its thread
    virtual void animateBounce(float delay, float period);
    virtual void animateSwing();                ///< to and fro with its thread; a period is the time to one side
    virtual void animateSwing(float delay, float period);

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    SpiderFriendColor color = plain;
    Sprite* body = nullptr;
    Sprite* thread = nullptr;
    float bouncePeriod = 1;
    float swingPeriod = 1;
};
