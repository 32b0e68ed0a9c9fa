#pragma once

#include "Game.h"

#include <functional>
#include <memory>
#include <type_traits>

/// Ends every `onlyOne`, as the end of the process would; the next launch starts afresh.
void endGame();
void whenGameEnds(std::function<void()> work);

/// The one object of a class that lives as long as the game, made when it is first asked for.
template <class T>
T* onlyOne()
{
    constexpr bool isShared = std::is_base_of_v<Object, T>;
    static std::conditional_t<isShared, Kept<T>, std::unique_ptr<T>> instance;
    if (!instance.get()) {
        if constexpr (isShared)
            instance = T::create();
        else
            instance = std::make_unique<T>();
        whenGameEnds([] { instance = {}; });
    }
    return instance.get();
}
