#pragma once

#include "Game.h"

/// Would animate a `GrubwickSprite`; none of its animations shows anything.
class GVRobotSprite {
public:
    void initContent() {}
    void moxWalk() {}
    void moxWalkSpeed(float) {}
    void moxJumpForLevel4() {}
    void moxJumpForLevel6() {}
    void moxJumpUp() {}
    void moxJumpDown() {}
    void moxJumpMenu(float) {}
    void moxIdle() {}
    void moxIdleMenu() {}
    void moxIdleCustom(float) {}
    void moxHangingLeft() {}
    void moxHangingRight() {}
    void moxHangingDown() {}
    void moxHangingDown2() {}
};

/// A sprite without picture that holds a place for the hero.
class GrubwickSprite : public Sprite {
public:
    static GrubwickSprite* createWithPositionAndSize(Vec2 position, Size size);
    // Neither the sender nor the brains matter.
    static GrubwickSprite* createWithPositionAndSizeAndSender(Vec2 position, Size size, Node* sender);
    static GrubwickSprite* createWithPositionAndSizeAndSenderAndNumBrains(Vec2 position, Size size, Node* sender, int brains);

    GVRobotSprite* getMox() const { return nullptr; }   ///< check it: nobody gives him one
};
