/*
 * Plays the grid level by tapping neighbouring cells. In each call a breadth-first search over the
 * active cells finds the shortest way from Mox to a goal, and its first cell is tapped. To win,
 * the goal is the brain and, when no way leads there, the hut; to lose, it is a monster.
 */
#include "levels/Level58/Level58.h"
#include "tests/levels/Player.h"

namespace {

/// Remembers every monster, and walks cell by cell the shortest way round them: to the brain, then to the hut.
class Level58Player : public PlayerOf<Level58> {
public:
    using PlayerOf::PlayerOf;

private:
    using Test = std::function<bool(Vec2)>;

    void play() override
    {
        const auto isMonster = [this](Vec2 cell) { return grid.monsterExists(cell); };
        const auto isHut = [this](Vec2 cell) { return grid.hutExists(cell); };
        // The hut is an obstacle until the brain is fetched, or he might enter it too early.
        if (!stepTowards([this](Vec2 cell) { return grid.brainExists(cell); }, [&](Vec2 cell) { return isMonster(cell) || isHut(cell); }))
            stepTowards(isHut, isMonster);
    }

    void playToLose() override
    {
        stepTowards([this](Vec2 cell) { return grid.monsterExists(cell); }, [this](Vec2 cell) { return grid.hutExists(cell); });
    }

    bool stepTowards(const Test& isGoal, const Test& isAvoided)
    {
        // While no tap is due this must be true: false would send play() on to the hut.
        if (isBusy() || grid.phase != Level58Grid::Phase::playing || grid.mox->isAnimateWalk() || level.isRocketActive)
            return true;
        struct Way { Vec2 first, last; };
        std::vector<Way> ways{{grid.getMoxGridPos(), grid.getMoxGridPos()}};
        for (size_t i = 0; i < ways.size(); ++i) {
            // A copy, since push_back() below may move the entries.
            const auto [first, last] = ways[i];
            if (isGoal(last)) {
                tap(grid.centerOf(first));
                return true;
            }
            for (const Vec2 step : {Vec2{1, 0}, Vec2{0, 1}, Vec2{-1, 0}, Vec2{0, -1}})
                if (const Vec2 next = last + step; grid.isActive(next) && !isAvoided(next) && std::ranges::count(ways, next, &Way::last) == 0)
                    ways.push_back({i == 0 ? next : first, next});
        }
        return false;
    }

    const Level58Grid& grid = *level.grid;
};

// 38 is also the number under which Level58Test looks up the stored brains.
const bool isKnown = addPlayer<Level58Player>(38, {
    .longestRun = 150,
    .midPlay = 8.5f,
    .returnsUnused = {{BoosterShield, "one that no monster has used up goes back at the win"}},
    .waitAfterPlay = {BoosterShield, BoosterPotion},
    .mayWaitInMidPlay = {BoosterHint, BoosterSlowMo},
    .driftsOn = "Monster",                      // they are drawn from a bag that outlasts the run
});

}
