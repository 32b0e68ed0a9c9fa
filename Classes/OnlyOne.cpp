#include "OnlyOne.h"

#include <vector>

namespace {

std::vector<std::function<void()>> endings;

}

void whenGameEnds(std::function<void()> work)
{
    endings.push_back(std::move(work));
}

void endGame()
{
    // The youngest first: it may still use an older one.
    while (!endings.empty()) {
        const auto ending = std::move(endings.back());
        endings.pop_back();
        ending();
    }
}
