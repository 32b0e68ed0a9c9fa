#include "GVSocialManager.h"
#include "GVStorage.h"
#include "GVStoreManager.h"
#include "GooglePlayIAPBridge.h"
#include "SocialSharingAndroid.h"

#include <jni.h>

// What the Java test asks of the game.

#define PROBE(type, method) extern "C" JNIEXPORT type JNICALL Java_com_quillet_grubwick_BridgeTest_##method

namespace {

Kept<Node> observer;
std::string posted;

}

PROBE(void, start)(JNIEnv*, jclass)
{
    GVStorage::initialize();
    observer = Node::create();
    for (const char* name : {"ItemBought", "Facebook_Post", "Twitter_Post", "Facebook_Post_Capacity", "Twitter_Post_Capacity"})
        notifications().observe(observer, name, [=](const Details& details) { posted = name + (' ' + details.begin()->second); });
    stage().step();
}

PROBE(void, step)(JNIEnv*, jclass)
{
    stage().step();
}

PROBE(void, request)(JNIEnv*, jclass, jint number)
{
    auto* social = GVSocialManager::getInstance();
    const std::function<void()> requests[] = {
        [] { GVStoreManager::getInstance()->buyItem("", 9); },
        [] { GooglePlayIAPBridge::restoreItemAtIndex(9); },
        [=] { social->FBButtonClicked("Olé", 1, "a.png", 5); },
        [=] { social->FBButtonClicked("Olé", 2, "a.png", 5); },
        [=] { social->TwitterButtonClicked("Olé", 1, "a.png"); },
        [=] { social->TwitterButtonClicked("Olé", 2, "a.png"); },
        [] { SocialSharingAndroid::connectGoogleApiClient(); },
        [=] { social->GameCenterButtonClicked("Main_", 3, 0, 0, 1); },
        [=] { social->GameCenterButtonClicked("Main_", 3, 0, 0, 0); },
    };
    requests[number]();
}

PROBE(jstring, price)(JNIEnv* java, jclass, jint index)
{
    return java->NewStringUTF(GooglePlayIAPBridge::checkLocalizedPrice(index).c_str());
}

PROBE(jint, coins)(JNIEnv*, jclass)
{
    return GVStorage::getTotalCoinCount();
}

/// The last notification since it was last asked.
PROBE(jstring, posted)(JNIEnv* java, jclass)
{
    return java->NewStringUTF(std::exchange(posted, "").c_str());
}
