#pragma once

#include "tests/levels/Player.h"

#include <set>

/// For the levels on vines and ropes: thinks two seconds ahead, and makes the boldest move that he survives.
template <class T>
class ClimbingPlayer : public PlayerOf<T> {
public:
    using PlayerOf<T>::PlayerOf;

protected:
    enum Move { leap, up, wait, down };

    /// Mox some steps from now.
    struct Spot { int step, rope; float y; };
    /// Where Mox's own position must not come, along the course; and how far that has moved by a step.
    struct Danger { Rect box; std::function<Vec2(int)> shift; };

    static constexpr int gestureSteps = 2, climbSteps = 12, waitSteps = 6, horizon = 120;

    virtual Spot survey() = 0;                  ///< notes the dangers; gives where he is
    virtual std::optional<Spot> after(Spot spot, Move move) const = 0;  ///< nothing for a move that ends badly

    void play() override
    {
        if (!isReady())
            return;
        dangers.clear();
        const Spot now = survey();
        Move best = this->level.isHolding() ? up : wait;
        int farthest = 0;
        for (const float share : {0.012f, 0.0f, -0.012f}) {     // cornered, he takes a narrower way
            margin = share * this->window.width;
            tried.clear();
            for (const Move move : {leap, up, wait, down}) {
                const bool isPointless = farthest == horizon || (move == wait && this->level.isHolding());
                if (const int steps = isPointless ? 0 : survives(now, move); steps > farthest) {
                    best = move;
                    farthest = steps;
                }
            }
        }
        make(best);
    }

    bool isReady() const { return !this->isBusy() && !this->level.isDecided() && !this->level.isMoving() && !this->level.isRocketActive; }

    void make(Move move)
    {
        const Vec2 middle{0.6f * this->window.width, 0.5f * this->window.height};
        if (move == leap)
            this->tap(middle);
        else if (move == wait)
            this->rest(waitSteps * Stage::stepTime);
        else
            this->swipe(middle, {0, (move == up ? 0.06f : -0.06f) * this->window.height}, 1);
    }

    bool isSafe(int step, Vec2 place) const
    {
        return std::ranges::none_of(dangers, [&](const Danger& danger) {
            const Vec2 offset = place - danger.shift(step) - danger.box.center();
            return std::abs(offset.x) < danger.box.width / 2 + margin && std::abs(offset.y) < danger.box.height / 2 + margin;
        });
    }

    static auto flight(float speed) { return [=](int step) { return Vec2{-speed * step, 0}; }; }

    std::vector<Danger> dangers;

private:
    /// Up to which step, at best.
    int survives(Spot spot, Move move)
    {
        const std::optional<Spot> next = after(spot, move);
        if (!next || !tried.emplace(next->step / 3, next->rope, next->y / 10).second)
            return 0;
        int farthest = std::min(next->step, horizon);
        for (const Move then : {leap, up, wait, down})
            if (farthest < horizon)
                farthest = std::max(farthest, survives(*next, then));
        return farthest;
    }

    float margin = 0;
    std::set<std::tuple<int, int, int>> tried;
};
