/*
 * Carries rectangles through a transform and finds the transform that undoes one, both straight
 * from the six coefficients.
 */
#include "engine/base/Geometry.h"

namespace engine {

Rect Transform::apply(const Rect& rect) const
{
    // Nothing turned: the size stays exact wherever the rectangle goes.
    if (b == 0 && c == 0)
        return {std::min(a * rect.minX(), a * rect.maxX()) + tx, std::min(d * rect.minY(), d * rect.maxY()) + ty,
                std::abs(a * rect.width), std::abs(d * rect.height)};
    // Any corner may end up outermost after a turn, so all four are compared: a quarter turn makes
    // a 4 by 2 rectangle 2 by 4.
    const Vec2 corners[] = {apply(rect.origin()), apply(Vec2{rect.maxX(), rect.minY()}),
                            apply(Vec2{rect.minX(), rect.maxY()}), apply(Vec2{rect.maxX(), rect.maxY()})};
    Vec2 low = corners[0];
    Vec2 high = corners[0];
    for (const Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Transform Transform::inverted() const
{
    const float determinant = a * d - b * c;
    // Dividing by 0 would fill the result with infinities. A scale of 2 with tx = 6 has
    // determinant 4 and yields a = 0.5, tx = -3.
    if (determinant == 0)
        return {0, 0, 0, 0, 0, 0};
    return {d / determinant, -b / determinant, -c / determinant, a / determinant,
            (c * ty - d * tx) / determinant, (b * tx - a * ty) / determinant};
}

}
