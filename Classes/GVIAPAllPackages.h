#pragma once

#include "GVBoosterType.h"

#include <optional>
#include <string>
#include <vector>

struct StoreGood;

/// Something that the shop sells.
struct GVIAPPackage {
    int amount = 0;
    double price = 0;                           ///< dollars, or coins or brains
    GVPriceType priceType = PriceNone;
    GVBoosterType boosterType = BoosterNone;    ///< one of these two says what is sold
    GVTreasureType treasureType = TreasureNone;
    GVBoosterCategoryType category = CategoryNone;
    std::string productId{};                    ///< at the store; empty when no money is asked
    int storeIndex = 0;                         ///< the product's number at the purchase wrapper; means nothing without an id

    /// As a store library takes it; nothing when no money is asked.
    std::optional<StoreGood> getVirtualGood() const;
};

/// All that the shop sells: two packages of each good, the one for money first.
class GVIAPAllPackages {
public:
    using Packages = std::vector<const GVIAPPackage*>;

    static GVIAPAllPackages* getInstance();
    Packages allPackages() const;
    Packages packagesForBoosterType(GVBoosterType type) const;      ///< empty when there are none
    Packages packagesForTreasureType(GVTreasureType type) const;
};
