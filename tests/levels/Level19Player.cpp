/*
 * Steers the cart row by row: nextRow() finds the row that still matters, play() or playToLose()
 * picks a height from it, and steerTo() turns that height into one gesture at most. With no such
 * row the target is the cart's own height, so no swipe follows.
 */
#include "levels/Level19/Level19.h"
#include "tests/levels/Player.h"

namespace {

/// Makes for the free lane of the next row that he has not passed.
class Level19Player : public PlayerOf<Level19> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        // Indexed by freeLane, so the order must match its values.
        constexpr float lanes[] = {0.3f, 0.69f, 0.5f};
        const Level19Obstacles* row = nextRow();
        steerTo(row ? lanes[row->freeLane] * window.height : cart->position().y);
    }

    /// A row's first child is never a mat.
    void playToLose() override
    {
        const Level19Obstacles* row = nextRow();
        steerTo(row ? row->children().front()->position().y : cart->position().y);
    }

    const Level19Obstacles* nextRow() const
    {
        for (const Level19Obstacles* row : level.rows()) {
            for (const Node* thing : row->children()) {
                const bool isAhead = row->position().x + thing->position().x > cart->boundingBox().minX();
                if (row->armed && isAhead && thing->tag() != Level19Obstacles::OBSTACLE_BRAIN)
                    return row;
            }
        }
        return nullptr;
    }

    // A gap of up to a tenth of the window height counts as arrived; in a window 750 high, a gap
    // of 142 leads to a swipe of 75.
    void steerTo(float y)
    {
        const Vec2 middle{0.5f * window.width, 0.5f * window.height};
        const float way = y - cart->position().y;
        if (level.isHintActive)
            tap(middle);
        else if (std::abs(way) > 0.1f * window.height && !level.isChangingLane())
            swipe(middle, {0, std::copysign(0.1f * window.height, way)}, 1);
    }

    const Node* cart = level.child(Level19::cartTag);
};

const bool isKnown = addPlayer<Level19Player>(27, {.longestRun = 150, .midPlay = 6, .randomPieces = 12});

}
