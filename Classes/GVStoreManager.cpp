#include "GVStoreManager.h"

#include "GVIAPAllPackages.h"
#include "GVStorage.h"
#include "GooglePlayIAPBridge.h"
#include "LifeManager.h"
#include "OnlyOne.h"

namespace {

void credit(const GVIAPPackage& package)
{
    switch (package.treasureType) {
    case TreasureNone:
        GVStorage::incrementBoosterCountForType(package.amount, package.boosterType);
        break;
    case TreasureLives:
        package.amount == 1 ? LifeManager::getInstance()->incrementLife(1) : LifeManager::getInstance()->addAllLives();
        break;
    case TreasureCoins:
        GVStorage::incrementCoinCount(package.amount);
        break;
    case TreasureBrains:
        GVStorage::incrementBrainCount(package.amount);
        break;
    }
}

/// The screens that hear of it live on the stage's thread.
void announce(int purchaseNumber)
{
    stage().hand([=] { notifications().post("ItemBought", {{"itemID", std::to_string(purchaseNumber)}}); });
}

}

GVStoreManager* GVStoreManager::getInstance()
{
    return onlyOne<GVStoreManager>();
}

void GVStoreManager::buyItem(const std::string&, int storeIndex)
{
    // The selling screen waits for an answer, and must be ready for it.
    if (!GooglePlayIAPBridge::purchaseItemAtIndex(storeIndex))
        stage().later([] { getInstance()->itemPurchaseFailed(); });
}

void GVStoreManager::itemPurchased(int purchaseNumber)
{
    for (const GVIAPPackage* package : GVIAPAllPackages::getInstance()->allPackages())
        if (!package->productId.empty() && package->storeIndex + 1 == purchaseNumber)
            credit(*package);
    settings().flushToDisk();
    announce(purchaseNumber);
}

void GVStoreManager::itemPurchaseFailed()
{
    logLine("Purchase Failed itemPurchaseFailed()");
    announce(0);
}
