#pragma once

#include "engine/host/JavaSide.h"
#include "platform/desktop/Game.h"

#include <string>

namespace desktop {

/// Stands in for the application's Java side: it has the same methods and remembers what it was last asked.
class JavaStandIn : public engine::JavaSide {
public:
    enum class Answers { none, afterASecond };

    /// The one that the engine talks to, as long as it lives. It grants every purchase and share, or stays silent.
    JavaStandIn(const Game& game, Answers answers);
    ~JavaStandIn() override;

    bool call(const engine::JavaCall& call, std::string* result) override;
    void log(const char* tag, const std::string& text) override;

    const std::string& lastRequest() const { return request; }  ///< the method and its arguments

private:
    const Game& game;
    Answers answers;
    std::string request;
};

}
