/*
 * Swings a rope by stepping through its pictures, and works out from the current frame where Mox
 * hangs on it and how far he tilts. Level65 asks for position and rotation while he holds on, and
 * for catches during a leap. Picture and grip agree because both follow swingFrame.
 */
#include "levels/Level65/Level65Rope.h"

#include "GVLevel.h"

namespace {

constexpr float pivot = 0.8f;                   // in heights of the window; above it the rope hangs still
constexpr int straightPhase = 10;

}

bool Level65Rope::init(float scale, int swingFrame, float period)
{
    if (!Layer::init())
        return false;
    this->swingFrame = swingFrame;
    frameInterval = period / frameCount;
    ropeSprite = GVLevel::addPicture(this, frameName(), 0, {0, size().height}, scale, {0, 1});
    setSize(ropeSprite->boundingBox().size());
    setPlacedByCorner(false);
    setAnchor(0.5f, 0);
    return true;
}

void Level65Rope::startAnimation(std::function<void(float)> swung)
{
    this->swung = std::move(swung);
    every(frameInterval, &Level65Rope::animateRope);
}

void Level65Rope::animateRope()
{
    // Frame 40 gives 40 % 40 + 1 = 1, so the number stays within 1 to 40.
    swingFrame = swingFrame % frameCount + 1;
    ropeSprite->setFrame(SpriteFrame::find(frameName()));
    swung(frameInterval);
}

float Level65Rope::getRotationForMox(Vec2 point) const
{
    // Folds the swing: frames 1 and 40 give 1, frames 20 and 21 give 20. At 0.3 of the height
    // depth is 4, so phase 20 turns him by (10 - 20) * 4 = -40.
    const int phase = std::min(swingFrame, frameCount + 1 - swingFrame);
    const float depth = (pivot - point.y / stage().windowSize().height) / ((pivot - 0.3f) / 4);
    return (straightPhase - phase) * depth;
}

float Level65Rope::swayAt(int frame, float y) const
{
    const auto [width, height] = stage().windowSize();
    // The clamp holds him still around both turning points: frames 17 to 23 all give 17.
    const int phase = std::clamp(std::min(frame, frameCount - frame), 3, 17);
    const float reach = y < 0.4f * height ? 0.515f : 0.41f;
    const float depth = (pivot - y / height) / ((pivot - 0.35f) / reach);
    return (phase - straightPhase) * (1.01f * size().width * depth) / 10 - 0.015f * width;
}

Vec2 Level65Rope::getPositionforMox(Vec2 point) const
{
    const float y = parent()->pointFromWorld(point).y;
    return {position().x + swayAt(swingFrame, y), y};
}

bool Level65Rope::catches(Vec2 point) const
{
    const auto [width, height] = stage().windowSize();
    const Vec2 place = parent()->pointFromWorld(point);
    return boundingBox().contains(place) && place.y > 0.25f * height && place.y < pivot * height
        && std::abs(getPositionforMox(point).x - place.x) < 0.05f * width;
}

float Level65Rope::getMoxPositionY(int frame, float y, float top, float bottom)
{
    // With top 100, bottom 60 and y 50, frame 6 gives way 20 and returns 0.5 * 80 = 40.
    const float way = (top - bottom) * ((frame - 1) % 10) / 10;
    const bool rises = (frame - 1) / 10 % 2 == 0;
    return y / top * (rises ? bottom + way : top - way);
}
