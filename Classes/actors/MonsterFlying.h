#pragma once

#include "actors/CommonNode.h"

/// A one-eyed monster that bobs while its wings whir. It looks to the left.
class MonsterFlying : public CommonNode {
public:
    enum MonsterFlyingColor : int { pink, blue };

    static MonsterFlying* create(MonsterFlyingColor color) { return make<MonsterFlying>(color); }
    bool init(MonsterFlyingColor color);

    virtual void animateFlying();
    virtual void animateFlying(float delay, float period);
    void animateBounce();
    void animateWings();
    void animateLeftWing();
    void animateRightWing();

    void setupChildSprites() override;
    void resetPositions() override;             ///< turns them home too, but for the wings
    void setupInitialScale(float referenceWidth) override;

private:
    MonsterFlyingColor color = pink;
    Sprite* head = nullptr;
    Sprite* body = nullptr;
    Sprite* leftWing = nullptr;
    Sprite* rightWing = nullptr;
    Sprite* legs = nullptr;
    float period = 0.8f;                        ///< of the bobbing; the wings beat five times as fast
};
