#pragma once

#include "actors/CommonNode.h"

/// A red monster seen from above, all mouth. It looks down the screen.
class MonsterRed : public CommonNode {
public:
    static MonsterRed* create() { return make<MonsterRed>(); }

    virtual void setupOpenMouth();
    virtual void setupCloseMouth();

    void animateMonsterMouth();                 ///< closes it once, from wide open
    void stopAnimateMonsterMouth();

    virtual void animateHead() { animateHeadShouldRepeat(true); }   ///< opens it after a pause, again and again
    void animateHeadOnce() { animateHeadShouldRepeat(false); }
    void animateHeadShouldRepeat(bool repeat);
    virtual void stopHeadAnimation();

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    Sprite* monster = nullptr;
};
