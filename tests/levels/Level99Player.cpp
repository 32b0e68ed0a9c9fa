/*
 * Plays the level by itself, one touch per call of play. A brain that lies on the gap's place is
 * tapped first. Otherwise the next cell is taken from the plan, and an empty plan is refilled by a
 * breadth-first search for the first group that isn't home. Plans are stored backwards, so play
 * takes their cells from the end.
 */
#include "levels/Level99/Level99.h"
#include "tests/levels/Player.h"

#include <set>

namespace {

using Ids = Level99Board::Ids;
constexpr int gapId = Level99Board::cells;

/// Each group can be brought home without moving those before it.
const std::vector<int> groups[] = {{1, 2}, {3, 4}, {5, 9}, {6, 7, 8, 10, 11}};

bool areHome(const Ids& ids, const std::vector<int>& group)
{
    return std::ranges::all_of(group, [&](int id) { return ids[id - 1] == id; });
}

/// The cells that the gap goes to, the first one last, on a shortest way that brings the next group home.
std::vector<int> planNextGroup(Ids ids)
{
    const auto* group = std::ranges::find_if(groups, [&](const auto& group) { return !areHome(ids, group); });
    constexpr int other = 0, fixed = -1;
    // Earlier groups become fixed and later ones all alike, so that boards that differ only in
    // later pieces count as one and the search stays small. For the group 5 and 9, the ids 1 to 4
    // turn into -1 and 6, 7, 8, 10 and 11 into 0.
    for (int& id : ids) {
        const auto* own = std::ranges::find_if(groups, [&](const auto& group) { return std::ranges::count(group, id) > 0; });
        if (id != gapId && own != group)
            id = own < group ? fixed : other;
    }

    struct Reached { Ids ids; int gap; size_t from; };
    std::vector<Reached> reached{{ids, static_cast<int>(std::ranges::find(ids, gapId) - ids.begin()), 0}};
    std::set<Ids> seen{ids};
    size_t at = 0;
    // The list is both queue and record of the ways, so the first fitting board ends a shortest
    // one.
    for (; !areHome(reached.at(at).ids, *group); ++at) {
        for (const Swipe side : {Swipe::left, Swipe::right, Swipe::up, Swipe::down}) {
            Reached next{reached[at].ids, Level99Board::neighbour(reached[at].gap, side), at};
            if (next.gap == Level99Board::noCell || next.ids[next.gap] == fixed)
                continue;
            std::swap(next.ids[next.gap], next.ids[reached[at].gap]);
            if (seen.insert(next.ids).second)
                reached.push_back(next);
        }
    }
    std::vector<int> way;
    for (; at != 0; at = reached[at].from)
        way.push_back(reached[at].gap);
    return way;
}

/// Solves the puzzle by a search of its own, and picks up the brains that it uncovers.
class Level99Player : public PlayerOf<Level99> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (isBusy() || !level.takesTouches() || board.isSolved() || board[board.gap()]->runningActions() > 0)
            return;
        const Vec2 gap = level.cellPosition(board.gap());
        if (liesBrainAt(gap))
            return tap(gap);
        // The search needs a group that isn't home, which the check for a solved board above
        // ensures.
        if (plan.empty())
            plan = planNextGroup(board.ids());
        const Vec2 piece = level.cellPosition(plan.back());
        plan.pop_back();
        swipe(piece, (gap - piece) / 2, 1);
    }

    bool liesBrainAt(Vec2 place) const
    {
        const auto liesThere = [&](const Node* node) { return node->tag() == Level99::brainTag && node->position() == place; };
        return std::ranges::any_of(board[0]->parent()->children(), liesThere);
    }

    const Level99Board& board = level.board();
    std::vector<int> plan;
};

const bool isKnown = addPlayer<Level99Player>(14, {.longestRun = 120, .midPlay = 7, .cannotBeLost = "Nothing threatens, and the clock has no limit",
                                                 .waitAfterPlay = {BoosterRocket, BoosterShield, BoosterPotion, BoosterHint, BoosterSlowMo}});

}
