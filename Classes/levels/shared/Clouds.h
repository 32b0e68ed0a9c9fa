#pragma once

#include "Game.h"

#include <array>
#include <span>

/// Clouds that sail across a world by themselves. One that is its own width beyond the far edge starts again.
class DriftingClouds : public Node {
public:
    struct Cloud {
        Vec2 start;                             ///< in shares of the world
        float scale;
        float seconds;                          ///< for one drift
    };

    /// `drift` is in shares of the world's width, to the left if negative; `scale` multiplies each cloud's own.
    static DriftingClouds* create(const std::string& picture, std::span<const Cloud> table, Size world, float drift, float scale)
    {
        return make<DriftingClouds>(picture, table, world, drift, scale);
    }
    bool init(const std::string& picture, std::span<const Cloud> table, Size world, float drift, float scale);

protected:
    void update(float seconds) override;

private:
    struct Sailing { Sprite* sprite; float startX, speed; };

    std::vector<Sailing> clouds;
};

/// The five clouds over a jar, which move against it, each by a share of its own, and never come round.
class ParallaxClouds : public Node {
public:
    using Five = std::array<float, 5>;

    /// `series` has "%d" for 0 to 4; `x` is in shares of the window.
    static ParallaxClouds* create(const std::string& series, const Five& x, const Five& divisors) { return make<ParallaxClouds>(series, x, divisors); }
    bool init(const std::string& series, const Five& x, const Five& divisors);

    void setShift(float points);                ///< each stands left of its place by this over its divisor
    void shiftBy(float points) { setShift(shift + points); }

private:
    struct Cloud { Sprite* sprite; float homeX, divisor; };

    std::vector<Cloud> clouds;
    float shift = 0;
};
