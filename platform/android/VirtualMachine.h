#pragma once

#include "engine/host/JavaSide.h"

#include <jni.h>

/// The Java side in a real Java virtual machine. Calls come from threads that the machine knows.
class VirtualMachine : public engine::JavaSide {
public:
    explicit VirtualMachine(JavaVM* machine) : machine(machine) {}

    bool call(const engine::JavaCall& call, std::string* result = nullptr) override;
    void log(const char* tag, const std::string& text) override;

private:
    JavaVM* machine;
};

std::string textOf(JNIEnv* java, jstring text); ///< empty for null
