#pragma once

#include "actors/CommonNode.h"

/// The head of a snake with a crest of feathers that waves. It does no harm, and looks to the left.
class SnakeMonster : public CommonNode {
public:
    enum SnakeMonsterType : int { twoFeathers, threeFeathers };

    static SnakeMonster* create(SnakeMonsterType type) { return make<SnakeMonster>(type); }
    bool init(SnakeMonsterType type);

    virtual void animateHead();
    virtual void animateHead(float delay, float period);

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    SnakeMonsterType type = twoFeathers;
    Sprite* body = nullptr;
    std::vector<Node*> feathers;
    float period = 0.7f;
};
