/*
 * Plays Level54 in pairs of calls: the first looks and rests, the second drags. The cells come
 * from the hint if there is one, else from a search that starts a chain at each cell of the board
 * and grows it through neighbours of the same kind. Played to lose, he drags hinted chains alone.
 */
#include "levels/Level54/Level54.h"
#include "tests/levels/Player.h"

namespace {

/// Drags the longest chain that he sees, up to five pieces, and waits for the board to settle.
class Level54Player : public PlayerOf<Level54> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (isBusy() || level.isRocketActive || level.monsterHealth < 1)
            return;
        if (!std::exchange(hasLooked, true))
            return rest(1.3f);
        hasLooked = false;
        std::vector<Vec2> points;
        for (const int cell : level.hintedCells().empty() ? longestChain() : level.hintedCells())
            points.push_back(level.board->boxOf(cell).center());
        drag(points, 3);
    }

    void playToLose() override
    {
        if (!level.hintedCells().empty())
            play();
    }

    Level54::Cells longestChain() const
    {
        Level54::Cells best;
        for (int cell = 0; cell < Level54Board::cellCount; ++cell)
            extend({cell}, best);
        return best;
    }

    void extend(Level54::Cells chain, Level54::Cells& best) const
    {
        if (chain.size() > best.size())
            best = chain;
        for (const int next : Level54Board::getNeighbours(chain.back())) {
            // Once a chain of five is found no other grows, which keeps the search short. A cell
            // that the chain already holds is not taken twice.
            if (best.size() >= 5 || level.board->kindAt(next) != level.board->kindAt(chain.front()) || std::ranges::count(chain, next) > 0)
                continue;
            chain.push_back(next);
            extend(chain, best);
            chain.pop_back();
        }
    }

    bool hasLooked = false;
};

const bool isKnown = addPlayer<Level54Player>(34, {.longestRun = 60, .midPlay = 2.8f, .timedOnesAwaitAMove = true});

}
