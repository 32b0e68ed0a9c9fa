#pragma once

#include "characters/Level51GVTSide.h"

#include <functional>

/// Mox as he crosses the lake from platform to platform, drawn to the window's width.
class LakeMox : public Level51GVTSide {
public:
    static LakeMox* create() { return make<LakeMox>(); }
    bool init() override;

    const Rect& body() const { return bodyBox; }    ///< his full box around (0, 0), looking to the right and without a glow

    // Where he stands, in whole points. The outer platforms are banks, anchored at their outer edges: he stands off their
    // middle, and lower by the level's factor.
    Vec2 placeOn(const Sprite* platform, float bankHeight) const;
    Vec2 startOn(const Sprite* bank, float bankHeight) const;   ///< further back, and whole in sight

    void stand(Vec2 place);                     ///< at once, whatever he was doing, and looks to the right
    void flip(bool left);
    void hopTo(Vec2 place, float seconds, const std::function<void()>& landed = [] {});
    void walkOff(float bodies);                 ///< to the right, so many times his width
    void sink(float secondsToHit = 0);          ///< head first; the hit shows and sounds after so long

private:
    void hit();

    Rect bodyBox;
};
