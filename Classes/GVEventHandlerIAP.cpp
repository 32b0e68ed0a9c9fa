/*
 * Logs each store event and passes changes of balance, equipment or upgrade on as notifications,
 * with the row for each event taken from a table.
 */
#include "GVEventHandlerIAP.h"

#include "Game.h"

namespace {

// A row without a notification name is logged and goes no further.
struct Report { const char* text; const char* notification = nullptr; };

/// In the order of `StoreEvent`.
constexpr Report reports[] = {
    {"BillingNotSupported"},
    {"BillingSupported"},
    {"CurrencyBalanceChanged", "onCurrencyBalanceChanged"},
    {"GoodBalanceChanged", "onGoodBalanceChanged"},
    {"GoodEquipped", "onGoodEquipped"},
    {"GoodUnEquipped", "onGoodUnEquipped"},
    {"GoodUpgrade", "onGoodUpgrade"},
    {"ItemPurchased"},
    {"ItemPurchaseStarted"},
    {"MarketPurchaseCancelled"},
    {"MarketPurchase"},
    {"MarketPurchaseStarted"},
    {"MarketPurchaseVerification"},
    {"RestoreTransactionsFinished"},
    {"RestoreTransactionsStarted"},
    {"UnexpectedErrorInStore"},
    {"StoreContorllerInitialized"},
    {"onMarketItemsRefreshed"},
    {"MarketItemsRefreshStarted"},
    {"MarketRefund"},
    {"IabServiceStarted"},
    {"IabServiceStopped"},
};

}

void GVEventHandlerIAP::happened(StoreEvent event, const std::string& item, int balance)
{
    // The event's number is the row, so a new event needs its row at the same place, or those
    // after it are reported under the wrong name.
    const Report& report = reports[static_cast<int>(event)];
    logLine("ExampleEventHandler >>> %s", report.text);
    if (report.notification)
        notifications().post(report.notification, {{"item", item}, {"balance", std::to_string(balance)}});
}
