#pragma once

#include "actors/CommonNode.h"

/// A flower whose petals whirl: it draws them back slowly, whistles and lashes out.
class MonsterFlower : public CommonNode {
public:
    static MonsterFlower* create() { return make<MonsterFlower>(); }

    virtual Rect getBoundingBox() const { return hitBox(headSprite, {3, 3}); }    ///< what counts in a collision, in the parent's space

    virtual void animateSpin();
    virtual void stopAnimateSpin();
    bool isSpinning() const;
    virtual void stopAllActions() { stopAnimations(); }

    void setupChildSprites() override;
    void resetPositions() override;             ///< turns the petals back too
    void setupInitialScale(float referenceWidth) override;

private:
    Sprite* petalsSprite = nullptr;
    Sprite* headSprite = nullptr;
};
