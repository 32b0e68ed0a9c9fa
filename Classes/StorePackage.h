#pragma once

#include <string>
#include <vector>

// What an in-app store library would ask of the game. None is linked: purchases go through GVStoreManager.

/// A good that is used up when it is used.
struct StoreGood {
    std::string name;
    std::string description;
    std::string itemId;
    struct MarketItem { std::string productId; int consumable; double price; } purchase;
};

struct StoreAssets {
    int version = 0;
    std::vector<std::string> currencies;
    std::vector<StoreGood> goods;
    std::vector<std::string> currencyPacks;
    std::vector<std::string> categories;
};

enum class StoreEvent {
    billingNotSupported, billingSupported, currencyBalanceChanged, goodBalanceChanged, goodEquipped, goodUnequipped,
    goodUpgraded, itemPurchased, itemPurchaseStarted, marketPurchaseCancelled, marketPurchase, marketPurchaseStarted,
    marketPurchaseVerification, restoreTransactionsFinished, restoreTransactionsStarted, unexpectedError, initialized,
    marketItemsRefreshed, marketItemsRefreshStarted, marketRefund, billingServiceStarted, billingServiceStopped,
};

class StoreEventHandler {
public:
    virtual ~StoreEventHandler() = default;
    /// `item` and `balance` where the event has them.
    virtual void happened(StoreEvent event, const std::string& item = "", int balance = 0) = 0;
};
