#pragma once

#include "levels/shared/Finger.h"

/// A block that a finger drags along one axis. The level hands it the touches, and keeps it off the other blocks.
class Level85Block : public Sprite {
public:
    enum BlockType { block1, block2, block3, block4, horizontalLong, horizontalShort, verticalLong, verticalShort };

    static Level85Block* create(Vec2 position, BlockType type) { return make<Level85Block>(position, type); }
    bool init(Vec2 position, BlockType type);

    bool isVertical() const { return blockType == block3 || blockType == verticalLong || blockType == verticalShort; }

    bool touchBeganEvent(const Touch& touch) { return finger.press(touch); }    ///< false while another finger has it
    bool touchMoveEvent(const Touch& touch);    ///< whether it is the one that this finger drags
    void touchEndEvent(const Touch& touch);
    void undoMove() { setPosition(previousPosition); }

private:
    BlockType blockType = block1;
    Finger finger;
    bool isFollowing = false;                   ///< from the finger's second move on
    Vec2 previousPosition;
};
