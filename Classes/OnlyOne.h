#pragma once

#include "Game.h"

#include <type_traits>

/// The game's one object of a class. It is made when it is first asked for, and lives as long as the process.
template <class T>
T* onlyOne()
{
    if constexpr (std::is_base_of_v<Object, T>) {
        static T* instance = nullptr;
        if (!instance && (instance = T::create()))
            instance->keep();
        return instance;
    } else {
        static T instance;
        return &instance;
    }
}
