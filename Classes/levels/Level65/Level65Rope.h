#pragma once

#include "Game.h"

#include <functional>

/// A rope that swings from the top of the window in 40 frames. It stands on the middle of its box's lower edge, in a
/// parent at height 0.
class Level65Rope : public Layer {
public:
    static constexpr int frameCount = 40;

    /// It hangs as in that frame until it swings. `period` is in seconds.
    static Level65Rope* create(float scale, int swingFrame, float period) { return make<Level65Rope>(scale, swingFrame, period); }
    bool init(float scale, int swingFrame, float period);

    void startAnimation(std::function<void(float)> swung);  ///< told after each frame how long one lasts

    // For Mox at a point of the world
    float getRotationForMox(Vec2 point) const;
    Vec2 getPositionforMox(Vec2 point) const;   ///< on the rope at his height, in the parent's space
    bool catches(Vec2 point) const;
    float swayAt(int frame, float y) const;     ///< how far right of the rope's x he hangs
    /// A height that rises from `bottom` towards `top` and falls again, twice in a swing, in the measure of y to `top`.
    static float getMoxPositionY(int frame, float y, float top, float bottom);

    int swingFrame = 1;                         ///< 1 to 40
    float frameInterval = 0;

private:
    void animateRope();
    std::string frameName() const { return "SwingRope" + std::to_string(swingFrame) + ".png"; }

    Sprite* ropeSprite = nullptr;
    std::function<void(float)> swung;
};
