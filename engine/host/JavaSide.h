#pragma once

#include <string>
#include <variant>
#include <vector>

namespace engine {

/// A call of a static method of the application's Java side.
struct JavaCall {
    std::string className;                      ///< with slashes
    std::string method;
    std::string signature;
    std::vector<std::variant<int, std::string>> arguments;
};

/// The application's Java side as the running platform offers it: a Java VM, or a stand-in.
class JavaSide {
public:
    virtual ~JavaSide() = default;
    /// False when there is no such class or method. `result` takes the text that the method returns, if it is given.
    virtual bool call(const JavaCall& call, std::string* result = nullptr) = 0;
    /// A line for the system's log, at info priority.
    virtual void log(const char* tag, const std::string& text) = 0;
};

/// The one in use; never null (an absent one finds no class).
JavaSide& javaSide();
void setJavaSide(JavaSide* side);               ///< not owned; null for none

}
