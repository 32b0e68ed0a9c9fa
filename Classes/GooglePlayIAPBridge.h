#pragma once

#include <string>

/// The purchase wrapper of the application's Java side, which talks to the store. Products go by their store index.
class GooglePlayIAPBridge {
public:
    /// The wrapper answers through onPurchaseSuccess or onPurchaseFailed. False when there is no wrapper.
    static bool purchaseItemAtIndex(int index);
    static bool restoreItemAtIndex(int index);          ///< counts from 1
    static std::string checkLocalizedPrice(int index);  ///< or empty
};
