/*
 * Answers the game's calls to Java from a fixed table of method names. A known call is written
 * down as the last request; when answers are on, it may also schedule a callback on the stage,
 * which finds the game's function by name. The object registers itself with the engine when made
 * and withdraws when destroyed.
 */
#include "platform/desktop/JavaStandIn.h"

#include "engine/base/Log.h"
#include "engine/node/Stage.h"

#include <algorithm>
#include <iterator>

namespace desktop {

namespace {

struct Method {
    const char* name;
    const char* answer;                         ///< the callback that grants it, or null
};

constexpr Method methods[] = {
    {"purchaseItemAtIndex", "onPurchaseSuccess"},
    {"restoreItemAtIndex", nullptr},
    {"checkLocalizedPrice", nullptr},
    {"shareOnFB", "onPostSuccessFB"},
    {"shareOnFBCapacity", "onPostSuccessFBCapacity"},
    {"shareOnTW", "onPostSuccessTW"},
    {"shareOnTWCapacity", "onPostSuccessTWCapacity"},
    {"connectGoogleApiClient", nullptr},
    {"showLeaderBoard", nullptr},
    {"sendScoreUpdate", nullptr},
};

// Joins name and arguments with blanks: purchaseItemAtIndex with the number 2 becomes
// "purchaseItemAtIndex 2".
std::string written(const engine::JavaCall& call)
{
    std::string result = call.method;
    for (const auto& argument : call.arguments) {
        const int* number = std::get_if<int>(&argument);
        result += ' ' + (number ? std::to_string(*number) : std::get<std::string>(argument));
    }
    return result;
}

int firstNumber(const engine::JavaCall& call)
{
    for (const auto& argument : call.arguments)
        if (const int* number = std::get_if<int>(&argument))
            return *number;
    return 0;
}

// Chains deferred jobs: with 3, the first two just pass the count on and the third runs the work.
void afterSteps(int steps, const std::function<void()>& work)
{
    engine::stage().later([=] { steps > 1 ? afterSteps(steps - 1, work) : work(); });
}

}

JavaStandIn::JavaStandIn(const Game& game, Answers answers) : game(game), answers(answers)
{
    engine::setJavaSide(this);
}

JavaStandIn::~JavaStandIn()
{
    engine::setJavaSide(nullptr);
}

bool JavaStandIn::call(const engine::JavaCall& call, std::string* result)
{
    const Method* method = std::find_if(std::begin(methods), std::end(methods), [&](const Method& known) { return call.method == known.name; });
    if (method == std::end(methods)) {
        logError("The Java side has no method %s", call.method.c_str());
        return false;
    }
    // Stored after the lookup, so an unknown method leaves the earlier request standing.
    request = written(call);
    if (result)
        result->clear();
    if (answers == Answers::none)
        return true;

    engine::writeLog("Java side: %s", request.c_str());
    // The callback gets the call's first number, or 0 without one. Its name must be among the
    // game's callbacks, because at throws for a missing key.
    if (method->answer)
        afterSteps(engine::Stage::stepsPerSecond, [this, answer = method->answer, number = firstNumber(call)] {
            engine::writeLog("Java side: %s %d", answer, number);
            game.callbacks.at(answer)(number);
        });
    return true;
}

void JavaStandIn::log(const char* tag, const std::string& text)
{
    logLine("%s: %s", tag, text.c_str());
}

}
