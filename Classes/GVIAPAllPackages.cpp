/*
 * Holds the shop's whole range in one constant table and answers each query by filtering it.
 * Results are pointers to the table's own rows: they stay valid while the program runs, and the
 * caller must not free them. They keep the table's order, on which the shop's "money first" for
 * boosters rests.
 */
#include "GVIAPAllPackages.h"

#include "GVSingleton.h"
#include "OnlyOne.h"
#include "StorePackage.h"

namespace {

// Rows paid in coins or brains leave out the last two columns, so their id is empty and their
// store index 0. That is also the real index of the rockets sold for money, so look at the id
// before using the index.
const GVIAPPackage packages[] = {
    {200, 4.99, PriceMoney, BoosterNone, TreasureBrains, CategoryTreasures, GRUBWICK_APPLICATION_ID ".TwoHundredBrainsForFiveDollars", 11},
    {500, 9.99, PriceMoney, BoosterNone, TreasureBrains, CategoryTreasures, GRUBWICK_APPLICATION_ID ".FiveHundredBrainsForTenDollars", 12},
    {5000, 4.99, PriceMoney, BoosterNone, TreasureCoins, CategoryTreasures, GRUBWICK_APPLICATION_ID ".FiveThousandCoinsForFiveDollars", 9},
    {12000, 9.99, PriceMoney, BoosterNone, TreasureCoins, CategoryTreasures, GRUBWICK_APPLICATION_ID ".TwelveThousandCoinsForTenDollars", 10},
    {1, 0.99, PriceMoney, BoosterNone, TreasureLives, CategoryTreasures, GRUBWICK_APPLICATION_ID ".SingleLife", 8},
    {5, 0.99, PriceMoney, BoosterNone, TreasureLives, CategoryTreasures, GRUBWICK_APPLICATION_ID ".FullLives1", 7},
    {3, 0.99, PriceMoney, BoosterPotion, TreasureNone, CategoryDefences, GRUBWICK_APPLICATION_ID ".ThreePotionsForDollar", 6},
    {3, 800, PriceCoins, BoosterPotion, TreasureNone, CategoryDefences},
    {3, 0.99, PriceMoney, BoosterRespawn, TreasureNone, CategoryDefences, GRUBWICK_APPLICATION_ID ".ThreeRepawnsForDollar", 3},
    {3, 900, PriceCoins, BoosterRespawn, TreasureNone, CategoryDefences},
    {3, 0.99, PriceMoney, BoosterShield, TreasureNone, CategoryDefences, GRUBWICK_APPLICATION_ID ".ThreeShieldsForDollar", 1},
    {3, 700, PriceCoins, BoosterShield, TreasureNone, CategoryDefences},
    {3, 0.99, PriceMoney, BoosterHint, TreasureNone, CategoryResources, GRUBWICK_APPLICATION_ID ".ThreeHintForDollar", 5},
    {3, 30, PriceBrains, BoosterHint, TreasureNone, CategoryResources},
    {3, 0.99, PriceMoney, BoosterRocket, TreasureNone, CategoryResources, GRUBWICK_APPLICATION_ID ".ThreeRocketForDollar", 0},
    {3, 30, PriceBrains, BoosterRocket, TreasureNone, CategoryResources},
    {3, 0.99, PriceMoney, BoosterSkip, TreasureNone, CategoryResources, GRUBWICK_APPLICATION_ID ".ThreeSkipForDollar", 4},
    {3, 30, PriceBrains, BoosterSkip, TreasureNone, CategoryResources},
    {3, 0.99, PriceMoney, BoosterSlowMo, TreasureNone, CategoryResources, GRUBWICK_APPLICATION_ID ".ThreeSlowMoForDollar", 2},
    {3, 30, PriceBrains, BoosterSlowMo, TreasureNone, CategoryResources},
};

template <class Test>
GVIAPAllPackages::Packages packagesThat(Test test)
{
    GVIAPAllPackages::Packages result;
    // The loop variable has to be a reference: the address of a copy would be worthless after each
    // turn.
    for (const GVIAPPackage& package : packages)
        if (test(package))
            result.push_back(&package);
    return result;
}

}

GVIAPAllPackages* GVIAPAllPackages::getInstance()
{
    return onlyOne<GVIAPAllPackages>();
}

GVIAPAllPackages::Packages GVIAPAllPackages::allPackages() const
{
    return packagesThat([](const GVIAPPackage&) { return true; });
}

GVIAPAllPackages::Packages GVIAPAllPackages::packagesForBoosterType(GVBoosterType type) const
{
    // Treasure rows carry `BoosterNone`, so without the first test asking for it would return the
    // six treasure packages. `BoosterPotion` gives two rows, the one for 0.99 and then the one for
    // 800 coins.
    return packagesThat([=](const GVIAPPackage& package) { return type != BoosterNone && package.boosterType == type; });
}

GVIAPAllPackages::Packages GVIAPAllPackages::packagesForTreasureType(GVTreasureType type) const
{
    // The same guard as for boosters, as each booster row carries `TreasureNone`. `TreasureCoins`
    // gives the 5000 and then the 12000 coins.
    return packagesThat([=](const GVIAPPackage& package) { return type != TreasureNone && package.treasureType == type; });
}

std::optional<StoreGood> GVIAPPackage::getVirtualGood() const
{
    // The id decides here, not `priceType`, so a new money package is offered to the store only
    // once it has one.
    if (productId.empty())
        return std::nullopt;
    // Rows in `CategoryTreasures` name their good in `treasureType`, the others in `boosterType`.
    const std::string title = category == CategoryTreasures ? GVSingleton::getTitleForTreasurerType(treasureType)
                                                            : GVSingleton::getTitleForBoosterType(boosterType);
    return StoreGood{title, std::to_string(amount) + " For $" + std::to_string(price), productId, {productId, 1, price}};
}
