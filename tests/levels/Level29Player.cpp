/*
 * Keeps the level going with at most one tap per turn: it looks up the next cart for each left
 * junction and sets that junction for the cart's cargo, and only when nothing there needs a tap
 * does it see to the right junctions or the tutorial's hand. The same helpers serve to lose on
 * purpose, by sending the carts one way.
 */
#include "levels/Level29/Level29.h"
#include "tests/levels/Player.h"

namespace {

/// Sorts at the two left junctions, each for the next cart that comes to it, and keeps the right ones straight.
class Level29Player : public PlayerOf<Level29> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        const Minecart* first = nextAfter(nullptr, TrackPiece::right);
        const Minecart* second = nextAfter(level.junctions[0], TrackPiece::down);
        if (first && set(0, first->cargoKind == Minecart::cat ? 0 : 1))
            return;
        if (second && set(2, second->cargoKind == Minecart::brain ? 1 : 2))
            return;
        if (!set(1, 0) && !set(3, 0))
            answerHand();
    }

    /// All to the cats.
    void playToLose() override
    {
        if (!set(0, 0) && !set(1, 0))
            answerHand();
    }

    const Minecart* nextAfter(const TrackPiece* junction, TrackPiece::Way heading) const
    {
        // A waiting cart counts as well, as long as it is on rails. If several match, the first in
        // the level's list is taken.
        for (const Minecart* cart : level.carts())
            if (cart->ride == Minecart::Ride::onRails && cart->lastPiece == junction && cart->heading == heading)
                return cart;
        return nullptr;
    }

    /// Whether that takes a tap.
    bool set(int junction, int setting)
    {
        if (level.junctions[junction]->setting() == setting)
            return false;
        // One tap need not reach the wanted setting; the next turn compares again and taps on.
        tap(level.junctions[junction]->position());
        return true;
    }

    void answerHand()
    {
        if (level.isHintActive)
            tap({0.5f * window.width, 0.4f * window.height});
    }
};

const bool isKnown = addPlayer<Level29Player>(43, {.longestRun = 200, .midPlay = 4, .moreWindows = {{2048, 1536}}, .takesAllBrains = true, .randomPieces = 10});

}
