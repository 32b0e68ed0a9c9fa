/*
 * Lets Java tests look into the running game and set off requests in it. The natives hand their
 * work to the host's run, and ask brings an answer back from there. What the game announces after
 * listen gathers in one shared string, which Java collects through posted.
 */
#include "GVSocialManager.h"
#include "GVStoreManager.h"
#include "Game.h"
#include "GooglePlayIAPBridge.h"
#include "SocialSharingAndroid.h"
#include "platform/android/Library.h"
#include "platform/android/VirtualMachine.h"
#include "platform/desktop/Screen.h"

// What the Java tests ask of the running game.

#define PROBE(type, method) extern "C" JNIEXPORT type JNICALL Java_com_quillet_grubwick_Probe_##method

namespace {

Kept<Node> observer;
std::string posted;

// The work writes into a local variable by reference, so run must have finished it before
// returning. The answer type needs a default value, such as 0, null or an empty string.
template <class Question>
auto ask(const Question& question)
{
    decltype(question()) answer{};
    host().run([&] { answer = question(); });
    return answer;
}

// Looks at the direct children of the scene only and takes the first match. Since just the end of
// the name counts, "a.png" also finds "banana.png".
Node* nodeWithPicture(const std::string& picture)
{
    for (Node* node : stage().scene()->children()) {
        const auto* sprite = dynamic_cast<Sprite*>(node);
        if (sprite && sprite->frame() && sprite->frame()->name().ends_with(picture))
            return node;
    }
    return nullptr;
}

}

PROBE(jstring, scene)(JNIEnv* java, jclass)
{
    return java->NewStringUTF(ask([] { return desktop::className(stage().scene()); }).c_str());
}

PROBE(jint, stored)(JNIEnv* java, jclass, jstring key)
{
    return ask([&] { return settings().integer(textOf(java, key)); });
}

// Gives null when nothing matches. A name ending in ".png" is sought among the sprites, anything
// else among the texts.
PROBE(jfloatArray, place)(JNIEnv* java, jclass, jstring textOrPicture)
{
    return ask([&]() -> jfloatArray {
        const std::string name = textOf(java, textOrPicture);
        const Node* node = name.ends_with(".png") ? nodeWithPicture(name) : desktop::nodeWithText(name);
        if (!node)
            return nullptr;
        const Vec2 middle = node->pointToWorld({node->size().width / 2, node->size().height / 2});
        // The world's y grows upward and the result's downward: with a window 750 high, a middle
        // at y 100 becomes 650.
        const float pixel[] = {middle.x, stage().windowSize().height - middle.y};
        const jfloatArray result = java->NewFloatArray(2);
        java->SetFloatArrayRegion(result, 0, 2, pixel);
        return result;
    });
}

PROBE(void, listen)(JNIEnv*, jclass)
{
    host().run([] {
        observer = Node::create();
        // Notes the name and the first detail, so a notice needs at least one. Nothing parts two
        // notices in the string.
        for (const char* name : {"ItemBought", "Facebook_Post", "Twitter_Post", "Facebook_Post_Capacity", "Twitter_Post_Capacity"})
            notifications().observe(observer, name, [=](const Details& details) { posted += name + (' ' + details.begin()->second); });
    });
}

PROBE(jstring, posted)(JNIEnv* java, jclass)
{
    // Empties the string while taking it, so a notice is told once.
    return java->NewStringUTF(ask([] { return std::exchange(posted, ""); }).c_str());
}

PROBE(void, request)(JNIEnv*, jclass, jint number)
{
    const auto social = GVSocialManager::getInstance;
    // The number is a place in this table, from 0 to 8, so inserting a request shifts the numbers
    // of those after it.
    const std::function<void()> requests[] = {
        [] { GVStoreManager::getInstance()->buyItem("", 9); },
        [] { GooglePlayIAPBridge::restoreItemAtIndex(9); },
        [=] { social()->FBButtonClicked("Olé", 1, "a.png", 5); },
        [=] { social()->FBButtonClicked("Olé", 2, "a.png", 5); },
        [=] { social()->TwitterButtonClicked("Olé", 1, "a.png"); },
        [=] { social()->TwitterButtonClicked("Olé", 2, "a.png"); },
        [] { SocialSharingAndroid::connectGoogleApiClient(); },
        [=] { social()->GameCenterButtonClicked("Main_", 3, 0, 0, 1); },
        [=] { social()->GameCenterButtonClicked("Main_", 3, 0, 0, 0); },
    };
    host().run(requests[number]);
}

PROBE(jstring, price)(JNIEnv* java, jclass, jint index)
{
    return java->NewStringUTF(ask([=] { return GooglePlayIAPBridge::checkLocalizedPrice(index); }).c_str());
}
