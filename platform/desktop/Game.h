#pragma once

#include "engine/host/Application.h"

#include <functional>
#include <map>
#include <string>

namespace desktop {

/// What this platform cannot know of the game that it runs.
struct Game {
    std::function<engine::Application&()> application;  ///< the game's one, made at the first call

    // Ways through the game, as its own screens go them
    std::function<void(int type)> goToLevel;            ///< makes it the current level first
    std::function<void()> goToMap;
    std::function<void()> goToTitle;

    /// What the application's Java side calls, by name.
    std::map<std::string, std::function<void(int)>> callbacks;
};

/// The game that the program is linked with.
const Game& theGame();

}
