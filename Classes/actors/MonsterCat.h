#pragma once

#include "actors/CommonNode.h"

/// A wild cat seen from above. It looks down the screen.
class MonsterCat : public CommonNode {
public:
    static MonsterCat* create() { return make<MonsterCat>(); }

    virtual void animateWalk();                 ///< on the spot
    virtual void stopWalk();
    virtual void animateHead();                 ///< it opens its mouth after a pause, again and again
    virtual void stopHead();

    void setupChildSprites() override;
    void resetPositions() override {}           ///< parts stay where they stopped
    void setupInitialScale(float referenceWidth) override;

private:
    std::vector<Node*> addLegs(const std::string& picture, Vec2 right);     ///< and its mirror image on the left

    Sprite* body = nullptr;
    Sprite* head = nullptr;
    std::vector<Node*> backLegs;
    std::vector<Node*> frontLegs;
};
