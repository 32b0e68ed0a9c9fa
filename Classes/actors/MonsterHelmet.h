#pragma once

#include "actors/WheeledMonster.h"

/// A monster with a helmet that rides in a car. It looks to the left.
class MonsterHelmet : public WheeledMonster {
public:
    static MonsterHelmet* create() { return make<MonsterHelmet>(); }

    /// How far the wheels reach below its position.
    float getBottomOffset() const { return bottomOffset(wheels.front()); }

    void scaleUpMonsterHead();                  ///< it swells when it hits somebody
    void scaleDownMonsterHead();                ///< to what it was before

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    Sprite* helmetSprite = nullptr;
    float helmetScale = 1;
};
