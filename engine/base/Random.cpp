/*
 * One generator feeds both kinds of draws, so each draw shifts those after it.
 */
#include "engine/base/Random.h"

#include <random>

namespace engine {

namespace {

std::mt19937 source{std::random_device{}()};

}

uint32_t randomNumber()
{
    return static_cast<uint32_t>(source());
}

float randomFraction()
{
    // 24 bits fit a float exactly; more could round up to 1.
    return static_cast<float>(randomNumber() >> 8) / (1 << 24);
}

void seedRandom(uint64_t seed)
{
    source.seed(static_cast<std::mt19937::result_type>(seed));
}

}
