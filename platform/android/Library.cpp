/*
 * Connects the application's Java side with the engine's host. Loading the library creates the
 * host, and the engine's natives pass their arguments straight on to it. The callbacks for
 * purchases and posts take another way: they give the host a task that looks up a function by name
 * and calls it with the number from Java. All of them go through host(), which must not be called
 * before JNI_OnLoad has run.
 */
#include "platform/android/Library.h"

#include "AppDelegate.h"
#include "NativeCallbacks.h"
#include "platform/android/VirtualMachine.h"

// What the application's Java side finds in the library. The names follow from the classes that declare the natives.

#define NATIVE(type, owner, method) extern "C" JNIEXPORT type JNICALL Java_##owner##_##method
#define ENGINE(type, method) NATIVE(type, com_quillet_grubwick_Engine, method)
// `number` is declared here, and the bodies below use it. Passing `owner` on through this macro
// expands it first if it is a macro itself; NATIVE alone would paste its bare name.
#define CALLBACK(owner, method) NATIVE(void, owner, method)(JNIEnv*, jclass, jint number)

namespace {

/// Lives as long as the process.
engine::Host* theHost = nullptr;

void answer(const char* callback, int number)
{
    // The task holds the pointer, not a copy of the text, so `callback` has to outlive this call,
    // as the literals below do.
    host().run([=] { nativeCallbacks().at(callback)(number); });
}

void answerPurchase(const char* callback, int number, const char* exportedName)
{
    engine::javaSide().log("Debugging Social Bridge", std::string("Inside ") + exportedName + "()");
    answer(callback, number);
}

}

engine::Host& host()
{
    return *theHost;
}

extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*)
{
    // Java finds this function again in every library that is linked with this one.
    if (theHost)
        return JNI_VERSION_1_6;
    // Never deleted, as the host goes on using it.
    auto& java = *new VirtualMachine(machine);
    java.log("main", "The library is loaded");
    theHost = new engine::Host(appDelegate(), java);
    return JNI_VERSION_1_6;
}

// Engine.java

ENGINE(jboolean, start)(JNIEnv* java, jclass, jstring assetFolder, jstring dataFolder, jint width, jint height)
{
    // A jstring is valid only during this call, so the host gets copies.
    return host().start(textOf(java, assetFolder), textOf(java, dataFolder), width, height);
}

ENGINE(void, renewContext)(JNIEnv*, jclass) { host().renewContext(); }
ENGINE(jboolean, frame)(JNIEnv*, jclass, jlong nanoseconds) { return host().frame(nanoseconds); }
ENGINE(void, touchDown)(JNIEnv*, jclass, jint finger, jfloat x, jfloat y) { host().touchDown(finger, {x, y}); }
ENGINE(void, touchMove)(JNIEnv*, jclass, jint finger, jfloat x, jfloat y) { host().touchMove(finger, {x, y}); }
ENGINE(void, touchUp)(JNIEnv*, jclass, jint finger, jfloat x, jfloat y) { host().touchUp(finger, {x, y}); }
ENGINE(void, touchCancel)(JNIEnv*, jclass, jint finger) { host().touchCancel(finger); }
ENGINE(void, accelerate)(JNIEnv*, jclass, jfloat x, jfloat y) { host().accelerate({x, y}); }
ENGINE(void, pressBack)(JNIEnv*, jclass) { host().pressBack(); }
ENGINE(void, enterBackground)(JNIEnv*, jclass) { host().enterBackground(); }
ENGINE(void, enterForeground)(JNIEnv*, jclass) { host().enterForeground(); }

// The application's own classes

CALLBACK(GRUBWICK_PURCHASE_WRAPPER_JNI, onPurchaseSuccess) { answerPurchase("onPurchaseSuccess", number, __func__); }
CALLBACK(GRUBWICK_PURCHASE_WRAPPER_JNI, onPurchaseFailed) { answerPurchase("onPurchaseFailed", number, __func__); }

// One word makes both the exported name and the key for the lookup, so the two cannot drift apart.
#define POST_CALLBACK(method) CALLBACK(GRUBWICK_ACTIVITY_JNI, method) { answer(#method, number); }
POST_CALLBACK(onPostSuccessFB)
POST_CALLBACK(onPostFailedFB)
POST_CALLBACK(onPostSuccessTW)
POST_CALLBACK(onPostFailedTW)
POST_CALLBACK(onPostSuccessFBCapacity)
POST_CALLBACK(onPostFailedFBCapacity)
POST_CALLBACK(onPostSuccessTWCapacity)
POST_CALLBACK(onPostFailedTWCapacity)
POST_CALLBACK(setGoogleLogInStatus)
