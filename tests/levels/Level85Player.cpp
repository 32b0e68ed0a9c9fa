/*
 * In each turn this steers the jar towards the middle of the falling bird and, when no drag is
 * under way, clears the highest block below it. If that block has no room, a recursive search
 * finds the neighbour that must move first, and only that one is dragged. Nothing is remembered
 * between turns: the next one looks at the blocks afresh and so continues the chain. The blocks of
 * the lesson come before all this.
 */
#include "levels/Level85/Level85.h"
#include "tests/levels/Player.h"

namespace {

/// Tilts the jar under the bird, and drags the blocks out of its way from the top down.
class Level85Player : public PlayerOf<Level85> {
public:
    using PlayerOf::PlayerOf;

private:
    // The way is horizontal and signed, negative to the left.
    struct Move { const Level85Block* block; float way; };

    void play() override
    {
        if (answersHand() || !level.bird())
            return;
        const Rect bird = level.bird()->getBodyBoundingBox();
        steerTo(bird.midX());
        const Level85Block* block = highestUnder(bird);
        if (!block || isBusy())
            return;
        const Rect box = block->boundingBox();
        // The shortest ways that put the block 1 beyond the bird. With the bird at 100 to 140 and
        // the block at 120 to 200, left is -101 and right is 21, so right is tried first.
        const float left = bird.minX() - box.maxX() - 1, right = bird.maxX() - box.minX() + 1;
        for (const float way : {-left < right ? left : right, -left < right ? right : left})
            if (const std::optional<Move> move = firstMove({block, way}))
                return dragBlock(move->block, {move->way + std::copysign(1.0f, way), 0});
    }

    /// Leaves the blocks, and keeps the jar away.
    void playToLose() override
    {
        if (!answersHand() && level.bird())
            steerTo(level.bird()->birdiePosition().x < 0.5f * window.width ? window.width : 0);
    }

    bool answersHand()
    {
        // A block follows only its own axis, so a diagonal drag serves horizontal and vertical
        // ones alike.
        if (level.taughtBlock())
            dragBlock(level.taughtBlock(), {5, 5});
        return level.taughtBlock();
    }

    const Level85Block* highestUnder(const Rect& bird) const
    {
        const Level85Block* highest = nullptr;
        // The column ends at the bird's top, so blocks above it no longer count.
        for (const Level85Block* block : level.allBlocks())
            if (block->boundingBox().intersects({bird.x, 0, bird.width, bird.maxY()}) && (!highest || block->position().y > highest->position().y))
                highest = block;
        return highest;
    }

    /// That move, or one that makes room for it; none where an edge or a vertical block is in the way.
    std::optional<Move> firstMove(Move move) const
    {
        const float x = move.block->position().x + move.way;
        if (move.block->isVertical() || x < 0.05f * window.width + 2 || x > 0.95f * window.width - 2)
            return std::nullopt;
        const Rect box = move.block->boundingBox();
        // The whole path counts and not just its end, with 2 to spare, so that the block cannot be
        // stopped halfway.
        const Rect swept = box.united({box.x + move.way + std::copysign(2.0f, move.way), box.y, box.width, box.height});
        for (const Level85Block* other : level.allBlocks()) {
            const Rect obstacle = other->boundingBox();
            // The obstacle has to leave the path in the same direction. The search therefore runs
            // one way only, and ends at a free place, an edge or a vertical block.
            if (other != move.block && obstacle.intersects(swept))
                return firstMove({other, move.way < 0 ? swept.minX() - obstacle.maxX() - 1 : swept.maxX() - obstacle.minX() + 1});
        }
        return move;
    }

    /// The finger's first move only takes hold.
    void dragBlock(const Node* block, Vec2 way)
    {
        const Vec2 hold = block->position() + Vec2{1, 1};
        drag({block->position(), hold, hold + way}, 1);
    }

    // The tilt grows with the distance and is full from a tenth of the window on: 0.05 of the
    // width gives 0.2.
    void steerTo(float x) { tilt(std::clamp(4 * (x - level.cup().position().x) / window.width, -0.4f, 0.4f)); }
};

const bool isKnown = addPlayer<Level85Player>(26, {.longestRun = 100, .moreWindows = {{2400, 1080}}});

}
