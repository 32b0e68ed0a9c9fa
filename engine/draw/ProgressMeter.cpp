/*
 * Shows a share of a sprite's picture, as a bar or as a sector of a dial. draw() takes the
 * sprite's patch, cuts the bar or sector to the patch's area and has the renderer paint it with
 * the sprite's texture, shader and blending. The outlines are in the node's own points, while
 * middle and change are shares of its size.
 */
#include "engine/draw/Renderer.h"
#include "engine/draw/Shapes.h"

#include <algorithm>

namespace engine {

namespace {

/// Where a ray from inside a rectangle leaves it.
Vec2 borderPoint(const Rect& rect, Vec2 from, Vec2 direction)
{
    const float across = direction.x > 0 ? rect.maxX() - from.x : from.x - rect.x;
    const float up = direction.y > 0 ? rect.maxY() - from.y : from.y - rect.y;
    // Compared without dividing: a direction may have no share of one side.
    const bool leavesSideways = across * std::abs(direction.y) < up * std::abs(direction.x);
    // The nearer border wins. From the centre of a 4 by 2 rectangle towards (1, 1), the top is 1
    // away and the side 2, so the ray ends at the top.
    return from + direction * (leavesSideways ? across / std::abs(direction.x) : up / std::abs(direction.y));
}

}

bool ProgressMeter::init(Sprite* picture)
{
    setAnchor(0.5f, 0.5f);
    setPicture(picture);
    // Without a picture init fails, because draw() uses the sprite unchecked.
    return sprite;
}

void ProgressMeter::setPicture(Sprite* picture)
{
    if (!picture)
        return;
    sprite = picture;
    setSize(picture->size());
}

void ProgressMeter::setPercent(float percent)
{
    share = percent;
}

void ProgressMeter::draw(Renderer& renderer, const Transform& world)
{
    const float fraction = std::clamp(share / 100, 0.0f, 1.0f);
    const Sprite::Patch patch = sprite->patch();
    const Renderer::Look look{patch.texture, sprite->shader(), sprite->blend()};
    if (shape == Kind::bar)
        renderer.rectangle(*this, world, patch.area.common(bar(fraction)), look, patch.toTexture);
    else
        renderer.shape(*this, world, sector(fraction, patch.area), look, patch.toTexture);
}

Rect ProgressMeter::bar(float fraction) const
{
    // A change of 0 keeps that side full. With change.x = 1, middle.x = 0 and a fraction of 0.25,
    // the bar spans 0 to 0.25.
    const float width = 1 - change.x * (1 - fraction);
    const float height = 1 - change.y * (1 - fraction);
    // It grows about the middle until it meets a border, then only the other way.
    const float left = std::max(0.0f, std::min(middle.x - width / 2, 1 - width));
    const float bottom = std::max(0.0f, std::min(middle.y - height / 2, 1 - height));
    return {left * size().width, bottom * size().height, width * size().width, height * size().height};
}

/// An outline that is all in sight of its first corner, the dial's middle.
std::vector<Vec2> ProgressMeter::sector(float fraction, const Rect& area) const
{
    // borderPoint() needs a start inside the area, which may be smaller than the node.
    const Vec2 center{std::clamp(middle.x * size().width, area.minX(), area.maxX()), std::clamp(middle.y * size().height, area.minY(), area.maxY())};
    const float end = fraction * 2 * pi;
    std::vector<float> angles{0, end};
    for (const Vec2 corner : {area.origin(), Vec2{area.maxX(), area.y}, Vec2{area.x, area.maxY()}, Vec2{area.maxX(), area.maxY()}}) {
        const Vec2 way = corner - center;
        // With x as the first argument, angles begin straight up and grow clockwise.
        const float angle = std::atan2(way.x, way.y);
        angles.push_back(angle < 0 ? angle + 2 * pi : angle);
    }
    std::sort(angles.begin(), angles.end());

    // Corners already swept join the outline. Half a square dial about its centre gives centre,
    // top, upper right, lower right, bottom.
    std::vector<Vec2> outline{center};
    for (const float angle : angles)
        if (angle <= end)
            outline.push_back(borderPoint(area, center, {std::sin(angle), std::cos(angle)}));
    return outline;
}

}
