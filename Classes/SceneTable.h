#pragma once

#include "Game.h"

#include <functional>
#include <map>

/// How every scene is made. What is missing here cannot be entered.
struct SceneTable {
    std::function<Scene*()> title;
    std::function<Scene*()> map;
    std::map<int, std::function<Scene*()>> levels;  ///< by level type
};

/// The game's own. Tests put scenes of theirs in.
SceneTable& sceneTable();
