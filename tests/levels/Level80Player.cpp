/*
 * On a step that isn't busy, taps a brain within reach first, and otherwise the box where the
 * monster will leave the grid. foreseeExit() walks the grid cell by cell from the side where the
 * monster enters, and asks bumperAt() where to turn. Nothing is remembered between steps: the
 * answer is worked out anew from the level's nodes.
 */
#include "levels/Level80/Level80.h"
#include "tests/levels/Player.h"

namespace {

/// Follows the slants of the bumpers with its eyes, and taps where they lead out of the grid.
class Level80Player : public PlayerOf<Level80> {
public:
    using PlayerOf::PlayerOf;

private:
    using Cell = Level80::Cell;

    void play() override
    {
        const Node* monster = level.flyingMonster();
        const Node* brain = level.pterodactylBrain();
        if (isBusy() || !monster)
            return;
        if (brain && brain->position().x < 0.98f * window.width && brain->position().x > 0)
            return tap({brain->position().x, std::max(brain->position().y, 1.0f)});
        const bool isInSight = std::abs(monster->position().x / window.width - 0.5f) < 0.45f && monster->scaleY() > 0;
        if (level.showsHand() || (level.awaitsAnswer() && isInSight && !level.isRocketActive))
            tap(level.box(foreseeExit(monster))->position());
    }

    void playToLose() override
    {
        // The hand holds the monster until a tap, so that one has to be made. Later rounds get no
        // answer, and that loses.
        if (level.showsHand())
            play();
    }

    Cell foreseeExit(const Node* monster) const
    {
        int down = 0, right = monster->scaleX() < 0 ? 1 : -1;
        const float rowsDown = (level.box({0, 0})->position().y - monster->position().y) / level.box({0, 0})->size().height;
        Cell cell{std::clamp<int>(std::lround(rowsDown), 0, Level80::rows - 1), right > 0 ? 0 : Level80::columns - 1};
        while (true) {
            if (const Sprite* bumper = bumperAt(cell)) {
                const int slant = bumper->isFlippedX() == bumper->isFlippedY() ? -1 : 1;    // "/" or its mirror image
                // Swaps the two directions, with the sign of the slant. Flying right (right 1,
                // down 0) into "/" (slant -1) gives down -1 and right 0, so the way leads up.
                down = slant * std::exchange(right, slant * down);
            }
            const Cell next{cell.row + down, cell.column + right};
            if (next.row < 0 || next.row == Level80::rows || next.column < 0 || next.column == Level80::columns)
                return cell;
            cell = next;
        }
    }

    const Sprite* bumperAt(Cell cell) const
    {
        // The positions must be exactly equal; a bumper slightly off its box would be overlooked.
        for (const Node* bumper : level.bumpers())
            if (bumper->position() == level.box(cell)->position())
                return static_cast<const Sprite*>(bumper);
        return nullptr;
    }
};

const bool isKnown = addPlayer<Level80Player>(11, {.longestRun = 60, .takesAllBrains = true, .randomPieces = 12,
                                                 .waitAfterPlay = {BoosterHint}, .mayWaitInMidPlay = {BoosterHint}});

}
