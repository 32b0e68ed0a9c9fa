#include "NativeCallbacks.h"

#include "GVStoreManager.h"
#include "Game.h"

namespace {

using Callback = std::function<void(int)>;

/// The screens that hear of it live on the stage's thread.
Callback handed(const Callback& work)
{
    return [=](int number) { stage().hand([=] { work(number); }); };
}

Callback shared(const char* notification, const char* hasShared)
{
    return handed([=](int) { notifications().post(notification, {{"has_shared", hasShared}}); });
}

}

const std::map<std::string, std::function<void(int)>>& nativeCallbacks()
{
    static const std::map<std::string, Callback> callbacks = {
        {"onPurchaseSuccess", handed([](int index) { GVStoreManager::getInstance()->itemPurchased(index + 1); })},
        {"onPurchaseFailed", handed([](int) { GVStoreManager::getInstance()->itemPurchaseFailed(); })},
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
