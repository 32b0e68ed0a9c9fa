#pragma once

#include <GLES2/gl2.h>

#include <algorithm>
#include <chrono>
#include <vector>

/// With all that the graphics chip has to do for it.
double secondsOf(const auto& work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    glFinish();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// Taken over pairs of neighbouring frames, it hardly depends on how busy the machine is.
inline double median(std::vector<double> values)
{
    std::sort(values.begin(), values.end());
    return values[values.size() / 2];
}

/// A frame of 10,000 sprites handed ready-made to OpenGL ES, in seconds: the measure of the levels. It leaves the stage empty.
double bareFrameSeconds();
