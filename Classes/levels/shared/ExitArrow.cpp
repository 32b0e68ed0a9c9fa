/*
 * Runs two actions under separate tags: an endless nudge, begun at the first change of state, and
 * a fade that replaces the one before it.
 */
#include "levels/shared/ExitArrow.h"

namespace {

constexpr int fadeTag = 1, nudgeTag = 2;

}

bool ExitArrow::init()
{
    if (!Sprite::init())
        return false;
    setPicture("Common_exit_arrow.png");
    setAnchor(1, 0.5f);
    setOpacity(0);
    return true;
}

void ExitArrow::setShown(bool shown)
{
    if (std::exchange(this->shown, shown) == shown)
        return;
    // The nudge fixes its distance and scales here, so a later change of scale would be overridden
    // by the running action.
    if (!isRunning(nudgeTag))
        startNudging();
    stopAction(fadeTag);
    run(act::fadeTo(0.3f, shown ? 255 : 0), fadeTag);
}

void ExitArrow::startNudging()
{
    const Vec2 way{boundingBox().width / 4, 0};
    Action* out = act::together(act::moveBy(0.4f, way), act::scaleTo(0.4f, 0.95f * scale(), 1.05f * scale()));
    Action* back = act::together(act::moveBy(0.4f, -way), act::scaleTo(0.4f, scale()));
    run(act::forever(act::sequence(act::easeIn(out, 2), act::easeOut(back, 2))), nudgeTag);
}
