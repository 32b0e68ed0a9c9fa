#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

/// A point or a distance, in points, y up.
struct Vec2 {
    float x = 0;
    float y = 0;

    Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    Vec2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    Vec2& operator*=(float factor) { return *this = *this * factor; }
    bool operator==(const Vec2&) const = default;

    float length() const { return std::sqrt(x * x + y * y); }
    float distance(Vec2 other) const { return (*this - other).length(); }
    Vec2 normalized() const { const float l = length(); return l > 0 ? *this / l : *this; }
};

struct Size {
    float width = 0;
    float height = 0;

    Size operator*(float factor) const { return {width * factor, height * factor}; }
    bool operator==(const Size&) const = default;
};

/// An upright rectangle by its lower-left corner. Borders belong to it: touching rectangles meet,
/// and an empty one meets like the point it is.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    Rect() = default;
    Rect(float x, float y, float width, float height) : x(x), y(y), width(width), height(height) {}
    Rect(Vec2 origin, Size size) : x(origin.x), y(origin.y), width(size.width), height(size.height) {}

    Vec2 origin() const { return {x, y}; }
    Size size() const { return {width, height}; }
    float minX() const { return x; }
    float midX() const { return x + width / 2; }
    float maxX() const { return x + width; }
    float minY() const { return y; }
    float midY() const { return y + height / 2; }
    float maxY() const { return y + height; }
    Vec2 center() const { return {midX(), midY()}; }

    bool contains(Vec2 p) const { return p.x >= minX() && p.x <= maxX() && p.y >= minY() && p.y <= maxY(); }
    bool intersects(const Rect& other) const
    {
        return !(maxX() < other.minX() || other.maxX() < minX() || maxY() < other.minY() || other.maxY() < minY());
    }
    /// The smallest rectangle around both.
    Rect united(const Rect& other) const
    {
        const float left = std::min(minX(), other.minX());
        const float bottom = std::min(minY(), other.minY());
        return {left, bottom, std::max(maxX(), other.maxX()) - left, std::max(maxY(), other.maxY()) - bottom};
    }
    /// What lies in both; without width or height when they don't overlap.
    Rect common(const Rect& other) const
    {
        const float left = std::max(minX(), other.minX());
        const float bottom = std::max(minY(), other.minY());
        return {left, bottom, std::max(0.0f, std::min(maxX(), other.maxX()) - left), std::max(0.0f, std::min(maxY(), other.maxY()) - bottom)};
    }
    bool operator==(const Rect&) const = default;
};

/// Turns, scales, skews and moves points: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// The upright rectangle around the transformed one.
    Rect apply(const Rect& rect) const;
    /// This one first, then `outer`.
    Transform then(const Transform& outer) const
    {
        return {outer.a * a + outer.c * b,  outer.b * a + outer.d * b,
                outer.a * c + outer.c * d,  outer.b * c + outer.d * d,
                outer.a * tx + outer.c * ty + outer.tx, outer.b * tx + outer.d * ty + outer.ty};
    }
    /// A flat transform (a scale of 0) has no way back; its inverse sends every point to (0, 0).
    Transform inverted() const;
};

constexpr float pi = 3.14159265358979f;
constexpr float toRadians(float degrees) { return degrees * (pi / 180); }
constexpr float toDegrees(float radians) { return radians * (180 / pi); }

}
