#pragma once

#include <functional>
#include <map>
#include <string>

/// What the application's Java side may call: outcomes of purchases (with the store index) and of posts (the number
/// means nothing). On any thread, while no other one is in the game: see `Host::run`.
const std::map<std::string, std::function<void(int)>>& nativeCallbacks();
