#pragma once

#include "levels/shared/Backdrop.h"

/// The stone column with a flickering torch on each side, unscaled. The torches' places are in shares of it;
/// `stagger` lowers the left one and lifts the right one until they are so many of its points further apart.
Sprite* createTorchColumn(Vec2 leftTorch = {0.3f, 0.5f}, Vec2 rightTorch = {0.8f, 0.75f}, float stagger = 0);

/// What a cart rides past: a wall, five rocks that hang and stand, and now and then the torch column. Each passes at a
/// pace of its own, which gives depth. It may be turned about its lower-left corner.
class Cave : public Node {
public:
    struct Plan {
        float rockScale;                        ///< of the large ones
        float columnScale;
        float ceiling;                          ///< where rocks hang, in heights of the window
        float columnFoot;                       ///< likewise
        float wallPace, rockPace, columnPace;   ///< shares of the cart's way
    };

    /// The wall comes scaled; the cave places and keeps it.
    static Cave* create(Backdrop* wall, const Plan& plan) { return make<Cave>(wall, plan); }
    bool init(Backdrop* wall, const Plan& plan);

    /// The cart has gone so far to the right. A column that has passed comes again only if it may.
    void advance(float way, bool columnReturns = true);
    void reset();                               ///< all to where it began

private:
    Plan plan{};
    Backdrop* wall = nullptr;
    std::vector<Sprite*> rocks;
    Sprite* column = nullptr;
};
