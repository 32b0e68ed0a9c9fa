#include "AppDelegate.h"
#include "NativeCallbacks.h"
#include "platform/android/VirtualMachine.h"

// What the application's Java side finds in the library. The names follow from the classes that declare the natives.

#define EXPORTED(owner, method) Java_##owner##_##method
#define NATIVE(owner, method) extern "C" JNIEXPORT void JNICALL EXPORTED(owner, method)(JNIEnv*, jclass, [[maybe_unused]] jint number)

/// The application starts when its activity loads the library.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*)
{
    static VirtualMachine java(machine);
    engine::setJavaSide(&java);
    java.log("main", "The library is loaded");
    appDelegate();
    return JNI_VERSION_1_6;
}

namespace {

void answer(const char* callback, int number, const char* exportedName)
{
    engine::javaSide().log("Debugging Social Bridge", std::string("Inside ") + exportedName + "()");
    nativeCallbacks().at(callback)(number);
}

}

NATIVE(GRUBWICK_PURCHASE_WRAPPER_JNI, onPurchaseSuccess) { answer("onPurchaseSuccess", number, __func__); }
NATIVE(GRUBWICK_PURCHASE_WRAPPER_JNI, onPurchaseFailed) { answer("onPurchaseFailed", number, __func__); }

#define POST_NATIVE(method) NATIVE(GRUBWICK_ACTIVITY_JNI, method) { nativeCallbacks().at(#method)(number); }
POST_NATIVE(onPostSuccessFB)
POST_NATIVE(onPostFailedFB)
POST_NATIVE(onPostSuccessTW)
POST_NATIVE(onPostFailedTW)
POST_NATIVE(onPostSuccessFBCapacity)
POST_NATIVE(onPostFailedFBCapacity)
POST_NATIVE(onPostSuccessTWCapacity)
POST_NATIVE(onPostFailedTWCapacity)
POST_NATIVE(setGoogleLogInStatus)
