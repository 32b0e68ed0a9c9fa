#pragma once

#include "Game.h"

/// A bar in a frame that shows health or force; full at first. Its middle is its own origin and stands at its
/// position, so an icon is added at half its `size` to either side. That size is the frame's.
class HealthBar : public Node {
public:
    enum class From { left, right };            ///< the end at which the filled part stays

    /// Scaled so that the bar inside the frame is so wide.
    static HealthBar* create(float width, From from = From::left) { return make<HealthBar>(width, from); }
    bool init(float width, From from);

    void setPercent(float percent) { meter->setPercent(percent); }  ///< drawn between 0 and 100
    float percent() const { return meter->percent(); }

private:
    ProgressMeter* meter = nullptr;
};
