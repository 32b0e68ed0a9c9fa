#pragma once

#include "Game.h"

/// The meadow, and the tree with its five nests.
class Level66BG : public Layer {
public:
    static constexpr int nestCount = 5;

    static Level66BG* create() { return make<Level66BG>(); }
    bool init() override;

    float pictureScale() const { return measure; }  ///< of every picture of the level
    Vec2 arrayIndexToNestPositon(int nest) const;

private:
    void addTrees();
    void addNests();

    float measure = 1;
};
