#pragma once

#include "actors/CommonNode.h"

/// The harmless face of a giraffe. Its eyes and feathers twitch every few seconds.
class GiraffeFriend : public CommonNode {
public:
    enum GiraffeFriendType : int { plain };     ///< all look alike
    using GiraffFriendType = GiraffeFriendType;

    static GiraffeFriend* create(GiraffeFriendType) { return make<GiraffeFriend>(); }

    virtual void animateHead();
    virtual void animateHead(float delay, float period);

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    Sprite* mouth = nullptr;
    Sprite* leftEye = nullptr;
    Sprite* rightEye = nullptr;
    std::vector<Node*> leftFeathers;
    std::vector<Node*> rightFeathers;
    float period = 1;                           ///< of a twitch, without the pause before it
};

using GiraffFriend = GiraffeFriend;
