/*
 * Calls static Java methods that are described by class, name, signature and arguments. call finds
 * the thread's environment and the method, callStatic converts the arguments and picks the JNI
 * function by the return type, and a Java exception ends as a log entry and false. Writing to
 * Android's log is such a call too.
 */
#include "platform/android/VirtualMachine.h"

#include "engine/base/Log.h"

namespace {

/// Calls the method and copies the text that it returns, if it returns one.
void callStatic(JNIEnv* java, jclass owner, jmethodID method, const engine::JavaCall& call, std::string* result)
{
    std::vector<jvalue> arguments(call.arguments.size());
    for (size_t i = 0; i < arguments.size(); ++i) {
        // JNI doesn't check these against the signature; number, order and types have to match it.
        if (const int* number = std::get_if<int>(&call.arguments[i]))
            arguments[i].i = *number;
        else
            arguments[i].l = java->NewStringUTF(std::get<std::string>(call.arguments[i]).c_str());
    }
    // The signature ends with the return type. Besides void and int, whose value is dropped, only
    // a String is provided for.
    if (call.signature.ends_with('V'))
        return java->CallStaticVoidMethodA(owner, method, arguments.data());
    if (call.signature.ends_with('I')) {
        java->CallStaticIntMethodA(owner, method, arguments.data());
        return;
    }
    const auto text = static_cast<jstring>(java->CallStaticObjectMethodA(owner, method, arguments.data()));
    // With an exception pending, the text must not be read.
    if (result && !java->ExceptionCheck())
        *result = textOf(java, text);
}

}

std::string textOf(JNIEnv* java, jstring text)
{
    const char* characters = text ? java->GetStringUTFChars(text, nullptr) : nullptr;
    if (!characters)
        return {};
    const std::string copy = characters;
    java->ReleaseStringUTFChars(text, characters);
    return copy;
}

bool VirtualMachine::call(const engine::JavaCall& call, std::string* result)
{
    void* environment = nullptr;
    if (machine->GetEnv(&environment, JNI_VERSION_1_6) != JNI_OK) {
        logError("%s is called from a thread without Java", call.method.c_str());
        return false;
    }
    auto* java = static_cast<JNIEnv*>(environment);
    constexpr int roomForReferences = 16;
    // Frees the class, the strings and the result together in PopLocalFrame; a native thread that
    // doesn't return to Java would otherwise pile them up.
    java->PushLocalFrame(roomForReferences);
    const jclass owner = java->FindClass(call.className.c_str());
    const jmethodID method = owner ? java->GetStaticMethodID(owner, call.method.c_str(), call.signature.c_str()) : nullptr;
    if (method)
        callStatic(java, owner, method, call, result);
    // A missing class or method leaves an exception as well, so this one test covers the lookups
    // and the call.
    const bool failed = java->ExceptionCheck();
    if (failed) {
        logError("Java: %s.%s%s failed", call.className.c_str(), call.method.c_str(), call.signature.c_str());
        java->ExceptionDescribe();
        java->ExceptionClear();
    }
    java->PopLocalFrame(nullptr);
    return !failed;
}

void VirtualMachine::log(const char* tag, const std::string& text)
{
    call({"android/util/Log", "i", "(Ljava/lang/String;Ljava/lang/String;)I", {tag, text}});
}
