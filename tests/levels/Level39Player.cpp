/*
 * Chooses one move at a time from where the hero, the coins and the carts are now, and keeps no
 * plan between calls. play() answers the level's hand first, then asks nextGoal() for a row and an
 * x and turns the difference into a dodge, a step or a drag. isClear() judges the carts for these
 * choices, looking a fraction of a second ahead. A call sends one swipe at most.
 */
#include "levels/Level39/Level39.h"
#include "tests/levels/Player.h"

namespace {

/// Takes the coins from the bottom up: he lines up beside a coin's row, steps in when the carts leave room, and dodges
/// into the next row when one comes close.
class Level39Player : public PlayerOf<Level39> {
public:
    using PlayerOf::PlayerOf;

private:
    struct Goal { int row; float x; };

    void play() override
    {
        if (isBusy() || answersHand())
            return;
        const int row = level.row();
        const Goal goal = nextGoal();
        const int way = goal.row > row ? 1 : -1;
        // Rounds to whole drags, three at most in a swipe. With a dragStep of 13, a coin 100 to
        // the right gives lround(7.69) = 8, cut to 3; one 6 away gives 0, which counts as lined
        // up.
        const int drags = std::clamp(static_cast<int>(std::lround((goal.x - x()) / dragStep)), -3, 3);
        // Rows on the way are entered at any x, the goal's own row only when lined up: from row 1
        // to a coin in row 4, he does his dragging in row 3.
        const bool mayStep = goal.row != row && stands() && (drags == 0 || row + way != goal.row);
        if (!isClear(row, 0, 0.2f))
            dodge(way);
        else if (mayStep && isClear(row + way, 0, 0.6f))
            step(way);
        else if (drags != 0 && isClear(row, drags, 0.4f))
            dragBy(drags);
        else if (goal.row == row && drags != 0 && stands())
            dodge(way);                         // round the cart that is in between
    }

    /// Stands in the way of the carts.
    void playToLose() override
    {
        if (!isBusy() && !answersHand() && Level39MonsterLayer::directionOf(level.row()) == 0)
            step(level.row() == 0 ? 1 : -1);
    }

    bool answersHand()
    {
        const Swipe hand = level.hand();
        const int way = hand == Swipe::up || hand == Swipe::right ? 1 : -1;
        if (hand == Swipe::left || hand == Swipe::right)
            dragBy(way);
        else if (hand != Swipe::none && (!level.rows().isMoving() || isClear(level.row() + way, 0, 0.6f)))
            step(way);
        return hand != Swipe::none;
    }

    Goal nextGoal() const
    {
        for (int row = 0; row <= Level39MonsterLayer::topRow; ++row)
            if (const std::vector<Node*> coins = level.rows().coinsIn(row); !coins.empty())
                return {row, coins.back()->position().x};
        return {0, level.showsExit() && level.row() == 0 ? window.width : 0.85f * window.width};
    }

    void dodge(int way)
    {
        for (const int side : {way, -way}) {
            const int row = level.row() + side;
            if (row >= 0 && row <= Level39MonsterLayer::topRow && isClear(row, 0, 0.5f))
                return step(side);
        }
        // play() also comes here from a row that is clear, and then he stays where he is.
        if (!isClear(level.row(), 0, 0.2f))
            dragBy(Level39MonsterLayer::directionOf(level.row()));
    }

    /// For so many seconds, between where he is and where those drags take him.
    bool isClear(int row, int drags, float seconds) const
    {
        const float roll = Level39MonsterLayer::directionOf(row) * seconds * window.width / 12;
        const float reach = 0.04f * window.height;
        const auto [from, to] = std::minmax({x(), x() + drags * dragStep});
        // At 1334 by 750, a cart rolls 66.7 in 0.6 seconds and reach is 30: one that comes from
        // 100 away ends 33.3 off and leaves the row clear, one from 90 does not.
        return std::ranges::none_of(level.rows().cartsIn(row), [&](const Node* cart) {
            const auto [left, right] = std::minmax({cart->position().x, cart->position().x + roll});
            return left - reach < to && from < right + reach;
        });
    }

    float x() const { return level.hero->position().x; }
    bool stands() const { return level.hero->runningActions() == 0; }
    void step(int way) { swipe(middle, {0, way * 0.1f * window.height}, 1); }
    void dragBy(int drags) { swipe(middle, {drags * dragStep, 0}, std::abs(drags)); }

    const Vec2 middle{window.width / 2, window.height / 2};
    const float dragStep = std::trunc(0.01f * window.width);
};

const bool isKnown = addPlayer<Level39Player>(24, {.longestRun = 90});

}
