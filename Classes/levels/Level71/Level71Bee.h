#pragma once

#include "Game.h"

enum BeeType { BeeTypeBee, BeeTypeBrain };

/// One drop of the bee dodge: a bee or a brain that falls through the window, slanting towards its middle, and then goes.
class Level71Bee : public Node {
public:
    static Level71Bee* createWithPosition(Vec2 position, BeeType type) { return make<Level71Bee>(position, type); }
    bool init(Vec2 position, BeeType type);

    void setScaleOnChildren(float scale) { setScale(scale); }
    void setFallSpeed(bool slow);               ///< starts the fall
    void reduceSpeed();                         ///< it jumps back up to where a slower fall would be by now
    void fadeBee();                             ///< it goes at once

    bool isFinished() const { return finished; }
    Rect getBoundingBox() const;                ///< what counts in a collision, whatever the picture's size

private:
    void initialize();
    void checkEndOfFall();
    void leanTowards(float landingX);

    BeeType beeType = BeeTypeBee;
    Node* bee = nullptr;                        ///< null in a brain's drop
    bool finished = false;
};
