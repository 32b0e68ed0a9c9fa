/*
 * Compares what the player owns and which screens show before and after a step, and words the
 * first change that has no cause. open takes the starting state; each later check swaps in the
 * present one and judges it against the last, so none may be left out between steps. Lives come
 * first, then coins and brains, then boosters. The purse check also books a purchase into the
 * earlier stock, which the booster check relies on.
 */
#include "Ledger.h"

#include "GVIAPAllPackages.h"
#include "GVLevel.h"
#include "GVMainMenu.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

/// Those that last. Respawn and Skip have acted when the step is over.
constexpr struct { GVBoosterType type; bool GVLevel::*isOn; } lasting[] = {
    {BoosterRocket, &GVLevel::isRocketActive}, {BoosterShield, &GVLevel::isShieldActive}, {BoosterPotion, &GVLevel::isPotionActive},
    {BoosterHint, &GVLevel::isHintActive}, {BoosterSlowMo, &GVLevel::isSlowMotionActive},
};

// Looks only at the direct children of the scene, and a class derived from Screen counts too.
template <class Screen>
bool shows()
{
    return std::ranges::any_of(stage().scene()->children(), [](const Node* node) { return node->isVisible() && dynamic_cast<const Screen*>(node); });
}

/// By a hand or a phone.
bool showsMove(const Node* node)
{
    // A hidden node ends the search for its whole subtree. A sprite without a frame gets an empty
    // name, which matches neither word.
    const auto* sprite = dynamic_cast<const Sprite*>(node);
    const std::string picture = sprite && sprite->frame() ? sprite->frame()->name() : "";
    return node->isVisible() && (picture.find("hand") != std::string::npos || picture.find("tilt") != std::string::npos || std::ranges::any_of(node->children(), showsMove));
}

std::string change(const std::string& what, int from, int to)
{
    return what + " from " + std::to_string(from) + " to " + std::to_string(to);
}

}

Ledger::Goods Ledger::Goods::count()
{
    // The values stand in the order of the members, lives, mostLives, coins, brains, and a swap
    // would still compile.
    Goods goods{GVStorage::getTotalRemainingLives(), GVStorage::getMaxPossibleLives(), GVStorage::getTotalCoinCount(), GVStorage::getTotalBrainCount()};
    for (int type = BoosterRespawn; type < BoosterEmpty; ++type)
        goods.boosters[type] = GVStorage::getBoosterCountForType(GVBoosterType(type));
    return goods;
}

Ledger::Sight Ledger::Sight::look()
{
    return {stage().scene(), shows<GVLevelTutorialView>(), shows<GVGamePauseScreen>(), shows<GVLevelQuitScreen>(), shows<GVGameLostScreen>(),
            shows<GVGameWinScreen>(), shows<GVLifeScreen>()};
}

bool Ledger::Sight::isPlay() const
{
    return dynamic_cast<const GVLevel*>(scene.get()) && !(card || pause || quit || lost || won || noLives);
}

void Ledger::open()
{
    // Boosters still awaited are kept when the scene is the same, because the run that owes them
    // may go on.
    if (sight.scene != stage().scene())
        unseen.clear();
    goods = Goods::count();
    sight = Sight::look();
    waitsSince = wallTime();
}

std::string Ledger::findFaultAfter(const std::string& answer, int number)
{
    Goods given;
    for (const GVIAPPackage* package : GVIAPAllPackages::getInstance()->allPackages()) {
        if (answer != "onPurchaseSuccess" || package->productId.empty() || package->storeIndex != number)
            continue;
        switch (package->treasureType) {
        case TreasureNone: given.boosters[package->boosterType] = package->amount; break;
        // A package of more than one life fills them up. Adding the maximum is enough, as the sum
        // is clamped later: 3 + 5 becomes 5 if 5 is the most.
        case TreasureLives: given.lives = package->amount > 1 ? goods.mostLives : 1; break;
        case TreasureCoins: given.coins = package->amount; break;
        case TreasureBrains: given.brains = package->amount; break;
        }
    }
    return findFault(given, answer == "onPostSuccessFB" || answer == "onPostSuccessTW");
}

std::string Ledger::findFault(const Goods& given, bool hasPosted)
{
    // The new state is stored even if a fault is found, so the same change is not told again at
    // the next step.
    Goods before = std::exchange(goods, Goods::count());
    const Sight then = std::exchange(sight, Sight::look());
    before.lives += given.lives;
    before.coins += given.coins;
    before.brains += given.brains;
    for (int type = BoosterRespawn; type < BoosterEmpty; ++type)
        before.boosters[type] += given.boosters[type];

    if (!areLivesExplained(before, then, hasPosted))
        return change("lives", before.lives, goods.lives);
    if (!isPurseExplained(before, then))
        return change("coins", before.coins, goods.coins) + change(", brains", before.brains, goods.brains);
    return findBoosterFault(before, then);
}

/// A loss and a way out cost one, Respawn and more room for lives bring one, and time does the rest.
bool Ledger::areLivesExplained(const Goods& before, const Sight& then, bool hasPosted)
{
    const bool isLost = sight.lost && !then.lost;
    const bool isGivenUp = then.quit && !sight.quit && !sight.pause;
    const bool isRescued = then.lost && goods.boosters[BoosterRespawn] < before.boosters[BoosterRespawn];
    // With 3 lives and the lost screen just come up, 2 are due. If there are still 3, the one too
    // many needs a whole period of waiting behind it.
    const int due = before.lives - isLost - isGivenUp + isRescued + goods.mostLives - before.mostLives;
    const int more = goods.lives - std::clamp(due, 0, goods.mostLives);
    // In one step he may also have said No and gone on.
    const bool isUnsure = hasPosted || (isGivenUp && sight.scene == then.scene);

    // If the clock was set back, the wait starts at the new time instead of being negative.
    waitsSince = std::min(waitsSince, wallTime());
    const double periods = static_cast<double>(wallTime() - waitsSince) / 1e6 / LifeManager::secondsPerLife;
    // A life gained by waiting starts a new wait, and with all lives full there is nothing to wait
    // for. A life that is merely unsure leaves the old start, so the wait may be reckoned too long
    // but not too short.
    if (more > isUnsure || before.lives >= before.mostLives)
        waitsSince = wallTime();
    return more >= 0 && more <= periods + isUnsure;
}

/// Coins come in a run and with its win, brains with the win and from the title's spider. Both go for boosters.
bool Ledger::isPurseExplained(Goods& before, const Sight& then) const
{
    const int coins = goods.coins - before.coins, brains = goods.brains - before.brains;
    if (coins >= 0 && brains >= 0) {
        const bool isWon = sight.won && !then.won;
        const bool isDailyBrain = brains == 1 && dynamic_cast<const GVMainMenu*>(then.scene.get());
        // Skip ends the pause, and the run goes on for the rest of the step.
        const bool isSkipped = then.pause && goods.boosters[BoosterSkip] < before.boosters[BoosterSkip];
        return (coins == 0 || isWon || isSkipped || then.isPlay() || sight.isPlay()) && (brains == 0 || isWon || isDailyBrain);
    }
    for (const GVIAPPackage* package : GVIAPAllPackages::getInstance()->allPackages()) {
        const int price = static_cast<int>(package->price);
        const bool isPaid = package->priceType == PriceCoins ? coins == -price && brains == 0 : coins == 0 && brains == -price;
        int& stock = before.boosters[package->boosterType];
        // With 2 in stock and 3 bought, 5 are expected. 4 are accepted only if the card was
        // showing, where one may have been taken at once.
        const int missing = stock + package->amount - goods.boosters[package->boosterType];
        // On the card a second finger may pick it in the same step.
        if (package->productId.empty() && isPaid && (missing == 0 || (missing == 1 && then.card))) {
            // Booked into the earlier stock, the purchase is no gain to the booster check, and one
            // taken in the same step appears there as a plain loss of 1.
            stock += package->amount;
            return true;
        }
    }
    return false;
}

std::string Ledger::findBoosterFault(const Goods& before, const Sight& then)
{
    bool isOneTaken = false;
    for (int type = BoosterRespawn; type < BoosterEmpty; ++type) {
        const int gain = goods.boosters[type] - before.boosters[type];
        const bool isTaken = gain == -1 && dynamic_cast<const GVLevel*>(then.scene.get());  // pausing takes no step of its own
        // A booster comes back only if it was taken and had not come on, and it is then struck
        // off. Any other gain is a fault.
        const bool isReturned = gain == 1 && unseen.erase(GVBoosterType(type)) > 0;
        if (gain != 0 && !isTaken && !isReturned)
            return change("booster " + std::to_string(type), before.boosters[type], goods.boosters[type]);
        isOneTaken |= isTaken;
        if (isTaken && type != BoosterRespawn && type != BoosterSkip)
            unseen.insert(GVBoosterType(type));
    }

    if (const auto* level = dynamic_cast<const GVLevel*>(sight.scene.get())) {
        for (const auto& [type, isOn] : lasting) {
            // A shield may have saved him in the very step in which it came on.
            const bool hasActed = type == BoosterHint ? showsMove(level) : type == BoosterShield && sight.isPlay();
            // A booster that the level still names as waiting is not on yet, whatever its flag
            // says.
            if (level->waitingBooster() != type && (level->*isOn || hasActed))
                unseen.erase(type);
        }
    }
    const bool isGivenUp = then.quit && goods.lives < before.lives;     // or he has said No and gone on in one step
    // A booster taken in this step, such as Respawn on the lost screen, means that the old run
    // goes on.
    const bool isNewRun = (isGivenUp || then.lost || then.won || then.noLives) && sight.isPlay() && !isOneTaken;
    // Until the scene changes or a new run begins, a booster may still come on, so it is no fault
    // yet.
    if (unseen.empty() || (sight.scene == then.scene && !isNewRun))
        return {};
    return "booster " + std::to_string(*unseen.begin()) + " never came on, and never came back";
}
