#pragma once

#include "Game.h"

/// The window's width, but no more than that of a 16:9 window as high. For what is measured by the width and must
/// fit a world that is measured by the height.
inline float playWidth()
{
    const Size window = stage().windowSize();
    return std::min(window.width, 1.78f * window.height);
}
