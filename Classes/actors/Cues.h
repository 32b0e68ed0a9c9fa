#pragma once

#include "Game.h"

#include <string>
#include <vector>

/// Pictures that show the player what to do. The level adds them over its world, and removes the endless ones.
namespace cue {

/// A hand that sweeps along an arrow, around the node's origin: swipe this way. 0 degrees point right, 90 down.
Node* swipe(float degrees);

/// The phone in the middle of the window, held in turn as named: "normal", "left", "right", "up" or "down".
/// Unless it is endless, it does so once and goes.
Node* tilt(const std::vector<std::string>& ways, bool endless);

}
