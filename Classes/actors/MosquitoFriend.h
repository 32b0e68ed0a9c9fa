#pragma once

#include "actors/CommonNode.h"

/// A harmless mosquito that sits and shakes its head. It looks to the left.
class MosquitoFriend : public CommonNode {
public:
    enum MosquitoFriendColor : int { first, plain };

    static MosquitoFriend* create(MosquitoFriendColor color) { return make<MosquitoFriend>(color); }
    bool init(MosquitoFriendColor color);

    virtual void animateBobbingHead();
    virtual void animateBobbingHead(float delay, float period);

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    MosquitoFriendColor color = first;
    Sprite* body = nullptr;
    Sprite* head = nullptr;
    float period = 1;
};
