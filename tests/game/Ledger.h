#pragma once

#include "GVBoosterType.h"
#include "Game.h"

#include <array>
#include <set>

/// Holds what the player owns against what he sees. Each change needs its cause on the screen, and a booster that he
/// has taken comes on in that run, or comes back.
class Ledger {
public:
    void open();                                ///< from what there is now
    /// After each step: tells what has no cause, or nothing.
    std::string findFault() { return findFault({}, false); }
    /// After an answer of the application's Java side, which acts at once.
    std::string findFaultAfter(const std::string& answer, int number);

private:
    struct Goods {
        int lives = 0, mostLives = 0, coins = 0, brains = 0;
        std::array<int, BoosterEmpty> boosters{};       ///< by type
        static Goods count();
    };
    struct Sight {
        Kept<Scene> scene;
        bool card = false, pause = false, quit = false, lost = false, won = false, noLives = false;
        static Sight look();
        bool isPlay() const;                    ///< a level under none of these
    };

    std::string findFault(const Goods& given, bool hasPosted);
    bool areLivesExplained(const Goods& before, const Sight& then, bool hasPosted);
    bool isPurseExplained(Goods& before, const Sight& then) const;
    std::string findBoosterFault(const Goods& before, const Sight& then);

    Goods goods;
    Sight sight;
    int64_t waitsSince = 0;                     ///< for his next life, or longer
    std::set<GVBoosterType> unseen;             ///< taken, but not yet on
};
