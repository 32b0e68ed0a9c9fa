/*
 * Steers Mox by dragging the slides up and down, one bounded pull at each call. mayDrag() comes
 * first: it taps the start hand away, or lifts the finger while Mox is carried or a rocket or hint
 * runs. Only then is a slide chosen, and pull() moves it by its gap to the wished height.
 */
#include "levels/Level42/Level42.h"
#include "tests/levels/Player.h"

namespace {

/// Holds Mox's slide at mid-height, or by a brain, and shortly before its end brings the next path to him.
class Level42Player : public PlayerOf<Level42> {
public:
    using PlayerOf::PlayerOf;

private:
    void play() override
    {
        if (!mayDrag())
            return;
        const Vec2 mox = level.getMoxCenter();
        const int lane = level.getLaneSlideForPoint(mox);
        // Looks 60 units ahead, so that the next path is already moving to his height before he
        // leaves his own slide.
        const int next = level.getLaneSlideForPoint(mox + Vec2{60 * unit, 0});
        if (next != Level42::noLane && next != lane)
            pull(next, mox.y - look::middleOf(level.slides()[next]->pathNodeA).y);
        else if (lane != Level42::noLane)
            pull(lane, wishedHeight(mox) - mox.y);
    }

    /// Into the spikes that are nearer to the path.
    void playToLose() override
    {
        const int lane = level.getLaneSlideForPoint(level.getMoxCenter());
        if (mayDrag() && lane != Level42::noLane)
            pull(lane, level.slides()[lane]->pathNodeA->position().y);
    }

    bool mayDrag()
    {
        if (isBusy())
            return false;
        if (level.showsStartHand())
            tap({10, window.height / 2});
        else if (level.isMoxCarried() || level.isRocketActive || level.isHintActive)
            lift();
        else
            return true;
        return false;
    }

    float wishedHeight(Vec2 mox) const
    {
        // A brain 200 units above the middle holds him 135 units above it: as near to the middle
        // as the reach of 65 allows.
        const float middle = window.height / 2;
        for (const BrainsCommon* brain : level.allBrains())
            if (!brain->collected && std::abs(brain->position().x - mox.x) < 60 * unit)
                return brain->position().y + std::clamp(middle - brain->position().y, -65 * unit, 65 * unit);
        return middle;
    }

    void pull(int lane, float way)
    {
        const float x = level.slides()[lane]->position().x;
        if (!finger())
            return hold({x, window.height / 2});
        // A lift at another slide or at the screen's edge makes the next call grip anew at
        // mid-height.
        const float y = finger()->y + std::clamp(way, -45 * unit, 45 * unit);
        finger()->x != x || y < 0 || y > 0.85f * window.height ? lift() : hold({x, y});
    }

    const float unit = window.width / 2048;
};

const bool isKnown = addPlayer<Level42Player>(30, {
    .longestRun = 70,
    .midPlay = 4,
    .takesAllBrains = true,
    .hintAsksNothing = "Its hand slides the lanes itself, and puts them back",
});

}
