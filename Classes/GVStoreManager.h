#pragma once

#include <string>

/// Sells for money: asks the Java side, credits what was bought, and posts "ItemBought" with the purchase number
/// as "itemID": the store index plus one, or 0 for a failed purchase. Every request ends with one.
class GVStoreManager {
public:
    static GVStoreManager* getInstance();
    bool init() { return true; }

    void buyItem(const std::string& productId, int storeIndex);
    /// Stores the goods at once, on whichever thread: the player has paid, and no step may ever follow. When it returns,
    /// not even a power failure takes them; only while the disk is full they live in memory.
    void itemPurchased(int purchaseNumber);
    void itemPurchaseFailed();

    // The selling screens have loaders of their own.
    void showLoader() {}
    void hideLoader() {}
};
