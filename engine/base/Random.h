#pragma once

#include <cstdint>

namespace engine {

/// A uniform number of 32 bits: the one source of all random draws in the game.
uint32_t randomNumber();
/// 0 up to but not including 1.
float randomFraction();
/// Makes the draws that follow repeatable. Without it they differ from run to run.
void seedRandom(uint64_t seed);

}
