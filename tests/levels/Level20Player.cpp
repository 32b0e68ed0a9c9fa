/*
 * Guides Mox between the rows of cats with a finger that stays down. Each call of play() first
 * answers a waiting hand, and otherwise makes one small step towards the row that safestHeight()
 * rates best. That rating adds the danger from each cat, judged by where the cat is and where
 * headedFor() expects it, to the distance from the wanted height.
 */
#include "levels/Level20/Level20.h"
#include "tests/levels/Player.h"

namespace {

/// Lets each cat make its last turn and then steps aside, towards a running brain where that is safe.
class Level20Player : public PlayerOf<Level20> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (isBusy() || answersHand())
            return;
        if (!std::exchange(hasTriedFlower, true))
            return tap({window.width - 40, 40});
        level.isRocketActive ? lift() : dragTowards(safestHeight());
    }

    void playToLose() override { answersHand(); }

    bool answersHand()
    {
        if (!level.isHolding())
            return false;
        // The drag goes up and back to its start, so finger and target end where they began.
        const Vec2 from{0.5f * window.width, 0.5f * window.height};
        drag({from, from + Vec2{0, 0.05f * window.height}, from}, 1);
        return true;
    }

    void dragTowards(float y)
    {
        // Without a finger down, the first call only places it on Mox. Later calls move it by at
        // most a twenty-fifth of the height, 30 points of 750, and in whole points.
        const float fastest = 0.04f * window.height;
        hold(finger() ? *finger() + Vec2{0, std::trunc(std::clamp(y - mox->position().y, -fastest, fastest))} : mox->position());
    }

    float safestHeight() const
    {
        float wanted = 0.5f * window.height;    // in an outer row two cats can corner him
        for (const Node* brain : level.brains())
            if (ahead(brain) > 0 && ahead(brain) < 0.06f)
                wanted = brain->position().y;

        float best = mox->position().y, leastCost = INFINITY;
        // The distance is a fraction of the height and stays below 1, while danger comes in steps
        // of 10 or more. Distance therefore decides only between rows of equal danger.
        for (const float row : Level20::rowHeights) {
            const float y = std::clamp(row, 0.21f, 0.79f) * window.height;
            const float cost = danger(y) + std::abs(y - wanted) / window.height;
            if (cost < leastCost) {
                leastCost = cost;
                best = y;
            }
        }
        return best;
    }

    /// Of going there, and of standing there.
    float danger(float y) const
    {
        float sum = 0;
        for (const Node* cat : level.cats()) {
            const float catY = cat->position().y;
            const float comingY = headedFor(cat);
            const float reach = (cat->rotation() == 90 ? 0.06f : 0.08f) * window.width;    // both grow with the width; a slanting cat is taller
            const bool isAbreast = ahead(cat) > -0.038f && ahead(cat) < 0.055f;
            const bool isNear = ahead(cat) > -0.038f && ahead(cat) < 0.09f;
            // The product is negative when the cat is between Mox and y: with the cat at 400, y at
            // 500 and Mox at 300 it is -100 * 100. Going there would cross the cat.
            if (isAbreast && (catY - y) * (catY - mox->position().y) < 0)
                sum += 100;
            if (isNear && std::min(std::abs(catY - y), std::abs(comingY - y)) < reach)
                sum += isAbreast ? 50 : 10;
        }
        return sum;
    }

    /// The height at which its turn will end.
    float headedFor(const Node* cat) const
    {
        // Rows are 0.15 of the height apart, from 0.2 up. A cat at row 2.5 with rotation 45 gives
        // 2.5 - 0.47 = 2.03, hence row 2. With 0.47 instead of a half, a cat that has just
        // overshot to 1.98 still rounds to 2 and not to 1.
        const float row = (cat->position().y / window.height - 0.2f) / 0.15f;
        const float direction = (cat->rotation() - 90) / 45;
        return (0.2f + 0.15f * std::round(row + 0.47f * direction)) * window.height;
    }

    float ahead(const Node* node) const { return (node->position().x - mox->position().x) / window.width; }

    const Node* mox = level.hero;
    bool hasTriedFlower = false;
};

const bool isKnown = addPlayer<Level20Player>(13, {.longestRun = 110, .midPlay = 8, .moreWindows = {{2400, 1080}}});

}
