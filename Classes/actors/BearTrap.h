#pragma once

#include "actors/CommonNode.h"

/// A trap for bears, seen from above: open, or sprung.
class BearTrap : public CommonNode {
public:
    static BearTrap* create() { return make<BearTrap>(); }

    void setTrapOpen(bool open);
    bool trapOpen() const { return openSprite->isVisible(); }

    Node* hitNode = nullptr;                    ///< its box catches who gets into it

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;
    void reset() override;                      ///< opens it

private:
    Sprite* openSprite = nullptr;
    Sprite* sprungSprite = nullptr;
};
