/*
 * Holds the one Java side that the engine talks to; while none is set, a default logs each call
 * and answers false.
 */
#include "engine/host/JavaSide.h"

#include "engine/base/Log.h"

namespace engine {

namespace {

class NoJavaSide : public JavaSide {
public:
    bool call(const JavaCall& call, std::string*) override
    {
        logError("No Java class %s for %s%s", call.className.c_str(), call.method.c_str(), call.signature.c_str());
        return false;
    }
    void log(const char* tag, const std::string& text) override { logLine("%s: %s", tag, text.c_str()); }
};

// Not owned: it must be set to null before it dies, as the host's destructor does.
JavaSide* current = nullptr;

}

JavaSide& javaSide()
{
    static NoJavaSide none;
    return current ? *current : none;
}

void setJavaSide(JavaSide* side)
{
    current = side;
}

}
