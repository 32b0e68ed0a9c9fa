#include "GooglePlayIAPBridge.h"

#include "Game.h"

bool GooglePlayIAPBridge::purchaseItemAtIndex(int index)
{
    return javaSide().call({GRUBWICK_PURCHASE_WRAPPER, "purchaseItemAtIndex", "(I)V", {index}});
}

bool GooglePlayIAPBridge::restoreItemAtIndex(int index)
{
    return javaSide().call({GRUBWICK_PURCHASE_WRAPPER, "restoreItemAtIndex", "(I)V", {index - 1}});
}

std::string GooglePlayIAPBridge::checkLocalizedPrice(int index)
{
    std::string price;
    javaSide().call({GRUBWICK_PURCHASE_WRAPPER, "checkLocalizedPrice", "(I)Ljava/lang/String;", {index}}, &price);
    return price;
}
