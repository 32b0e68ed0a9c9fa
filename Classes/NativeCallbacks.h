#pragma once

#include <functional>
#include <map>
#include <string>

/// What the application's Java side may call, from any thread: outcomes of purchases (with the store index) and
/// of posts (the number means nothing).
const std::map<std::string, std::function<void(int)>>& nativeCallbacks();
