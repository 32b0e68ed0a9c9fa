#pragma once

#include "platform/desktop/Game.h"

namespace desktop {

/// Plays the game in a window until it is closed. Gives the program's exit status.
int playInWindow(const Game& game);

}
