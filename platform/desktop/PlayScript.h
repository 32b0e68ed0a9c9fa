#pragma once

#include "platform/desktop/Game.h"

#include <string>

namespace desktop {

/// Plays a script of commands, one a line (tests/plays/README.md), and prints what it asks for.
/// Gives the program's exit status: 1 after a line that failed or says nothing known, which is then named.
int playScript(const Game& game, const std::string& file);

}
