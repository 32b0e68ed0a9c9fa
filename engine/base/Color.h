#pragma once

#include <cstdint>

namespace engine {

/// A colour without opacity, 0 to 255 a channel.
struct Color {
    uint8_t red = 255, green = 255, blue = 255;
    bool operator==(const Color&) const = default;
};

/// A colour with opacity, 0 to 1 a channel, for drawn shapes.
struct ColorF {
    float red = 1, green = 1, blue = 1, alpha = 1;
    bool operator==(const ColorF&) const = default;
};

constexpr Color white{255, 255, 255};
constexpr Color black{0, 0, 0};

}
