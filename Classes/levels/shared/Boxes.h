#pragma once

#include "Game.h"

// Hit boxes

inline Rect boxAround(Vec2 middle, Size size)
{
    return {middle - Vec2{size.width, size.height} / 2, size};
}

/// So many of the box's widths and heights from its lower left, and so many in size.
inline Rect partOf(const Rect& box, const Rect& shares)
{
    return {box.x + shares.x * box.width, box.y + shares.y * box.height, shares.width * box.width, shares.height * box.height};
}

/// So much of the box's width and height, around its middle.
inline Rect middleOf(const Rect& box, float across, float up)
{
    return boxAround(box.center(), {across * box.width, up * box.height});
}

inline Rect middleOf(const Rect& box, float share)
{
    return middleOf(box, share, share);
}
