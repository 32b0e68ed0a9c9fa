#pragma once

/// What helps in a level. The numbers stand in stored keys and at the store: they never change.
enum GVBoosterType : int {
    BoosterNone,
    BoosterRespawn,
    BoosterRocket,
    BoosterShield,
    BoosterPotion,
    BoosterHint,
    BoosterSkip,
    BoosterSlowMo,
    BoosterEmpty,                               ///< an empty or locked slot
};

/// Goods that are no boosters.
enum GVTreasureType : int { TreasureNone, TreasureLives, TreasureCoins, TreasureBrains };

/// Where the shop shows a package.
enum GVBoosterCategoryType : int { CategoryNone, CategoryResources, CategoryTreasures, CategoryDefences };

/// What a package is paid in.
enum GVPriceType : int { PriceNone, PriceCoins, PriceBrains, PriceMoney };
