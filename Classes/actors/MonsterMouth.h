#pragma once

#include "actors/CommonNode.h"

/// A monster's head that snaps, on request with a helmet. It looks to the left.
class MonsterMouth : public CommonNode {
public:
    static MonsterMouth* create() { return make<MonsterMouth>(); }

    virtual void animateMouth();
    virtual void stopAnimateMouth();            ///< closes it
    virtual void setHelmetVisibility(bool visible) { helmet->setVisible(visible); }

    void setupChildSprites() override;
    void resetPositions() override;             ///< straightens the upper head too
    void setupInitialScale(float referenceWidth) override;

private:
    void stopLoops();

    Sprite* headTop = nullptr;
    Sprite* helmet = nullptr;
};
