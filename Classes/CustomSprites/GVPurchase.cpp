/*
 * Leads a package from the tap to the goods by way of a question to the player. Brains and coins
 * are settled on the spot, while a product with a store id goes to the store and leaves a loader
 * on the screen until endPurchase. The screen's touches go off at the start, and every way out has
 * to turn them on again. The pending package ties the answer to the question.
 */
#include "CustomSprites/GVPurchase.h"

#include "CustomSprites/GVLoader.h"
#include "GVStorage.h"
#include "GVStoreManager.h"

#include <cstdio>

namespace {

struct Currency {
    const char* name;
    const char* lack;
    const char* advice;
    int (*total)();
    void (*increment)(int);
};

constexpr Currency brains = {"brains", "Not Enough Brains", "You can buy brains from Treasure shop!",
                             GVStorage::getTotalBrainCount, GVStorage::incrementBrainCount};
constexpr Currency coins = {"coins", "Not Enough Coins", "You can buy coins from Treasure shop!",
                            GVStorage::getTotalCoinCount, GVStorage::incrementCoinCount};

// Whatever is not priced in brains counts as coins, so packages for money have to be sorted out
// before.
const Currency& currencyOf(const GVIAPPackage& package)
{
    return package.priceType == PriceBrains ? brains : coins;
}

/// The store would take the money, and there would be nothing to fill.
bool isInVain(const GVIAPPackage& package)
{
    return package.treasureType == TreasureLives && GVStorage::getTotalRemainingLives() >= GVStorage::getMaxPossibleLives();
}

/// For brains or coins. The goods first: if the process dies in between, the player has lost nothing.
void purchaseSuccessful(const GVIAPPackage& package)
{
    GVStorage::incrementBoosterCountForType(package.amount, package.boosterType);
    // The price is booked as a negative gain: 25 coins become an increment of -25.
    currencyOf(package).increment(-static_cast<int>(package.price));
    notifications().post("ItemBought", {{"itemID", "1"}});
}

}

void GVPurchase::buyIAPWithPackage(const GVIAPPackage* package)
{
    char number[32];
    // Two decimals for every currency: the question reads "$1.99" or "50.00 coins".
    std::snprintf(number, sizeof number, "%.2f", package->price);
    std::string price = number;
    // Stays null if the purchase is refused. An OK in the refusal box then buys nothing and just
    // turns the touches on again.
    pendingPackage = nullptr;
    screen->removeTouchListener();

    if (package->priceType == PriceMoney) {
        if (isInVain(*package))
            return refuse("Full Bar", "You've already got a full set of lives!");
        price = "$" + price;
    } else {
        const Currency& currency = currencyOf(*package);
        // Having exactly the price is enough: 50 coins buy a package for 50, and 49 are refused.
        if (currency.total() < package->price)
            return refuse(currency.lack, currency.advice);
        price = price + ' ' + currency.name;
    }
    pendingPackage = package;
    GVConfirmationBox::showWithTitleAndMessageInView("Do you want to", "Buy this package for " + price, screen, this);
}

void GVPurchase::refuse(const char* reason, const char* advice)
{
    const Size window = stage().windowSize();
    GVConfirmationBox::showWithTitleAndMessageInViewWithOk(reason, advice, screen, this, false, {window.width / 2, window.height / 2});
}

void GVPurchase::confirmationBoxAcceptSelected()
{
    logLine("confirmation box accept selected");
    // Emptied at once, so that one question can lead to one purchase at most.
    const GVIAPPackage* package = std::exchange(pendingPackage, nullptr);
    if (package && isInVain(*package))
        package = nullptr;                      // time, or an earlier purchase, has filled them meanwhile
    if (package && !package->productId.empty()) {
        GVLoader::createForParent(screen)->setTag(GVLoader::loaderTag);
        GVStoreManager::getInstance()->buyItem(package->productId, package->storeIndex);
        // The touches stay off here, since the store has yet to answer. endPurchase turns them on.
        return;
    }
    screen->addTouchListener();
    if (package)
        purchaseSuccessful(*package);
}

void GVPurchase::confirmationBoxDeclineSelected()
{
    logLine("Confirmation Box decline selected");
    pendingPackage = nullptr;
    screen->addTouchListener();
}

void GVPurchase::endPurchase()
{
    auto* loader = screen->child<GVLoader>(GVLoader::loaderTag);
    // Without a loader no store purchase is waiting, and the touches are left as they are.
    if (!loader)
        return;
    loader->hide();
    screen->addTouchListener();
}

bool GVPurchase::isStoreBusy() const
{
    const Node* loader = screen->child(GVLoader::loaderTag);
    return loader && topOverlay() == loader;
}
