#include "NativeCallbacks.h"

#include "GVStoreManager.h"
#include "Game.h"

#include <climits>

namespace {

using Callback = std::function<void(int)>;

void purchased(int storeIndex)
{
    GVStoreManager::getInstance()->itemPurchased(storeIndex < INT_MAX ? storeIndex + 1 : 0);
}

/// The screens that hear of it live on the stage's thread.
Callback shared(const char* notification, const char* hasShared)
{
    return [=](int) { stage().hand([=] { notifications().post(notification, {{"has_shared", hasShared}}); }); };
}

}

const std::map<std::string, std::function<void(int)>>& nativeCallbacks()
{
    static const std::map<std::string, Callback> callbacks = {
        {"onPurchaseSuccess", purchased},
        {"onPurchaseFailed", [](int) { GVStoreManager::getInstance()->itemPurchaseFailed(); }},
        {"onPostSuccessFB", shared("Facebook_Post", "1")},
        {"onPostFailedFB", shared("Facebook_Post", "0")},
        {"onPostSuccessTW", shared("Twitter_Post", "1")},
        {"onPostFailedTW", shared("Twitter_Post", "0")},
        {"onPostSuccessFBCapacity", shared("Facebook_Post_Capacity", "1")},
        {"onPostFailedFBCapacity", shared("Facebook_Post_Capacity", "0")},
        {"onPostSuccessTWCapacity", shared("Twitter_Post_Capacity", "1")},
        {"onPostFailedTWCapacity", shared("Twitter_Post_Capacity", "0")},
        {"setGoogleLogInStatus", [](int) {}},
    };
    return callbacks;
}
