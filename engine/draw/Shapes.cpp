#include "engine/draw/Shapes.h"

#include "engine/draw/Renderer.h"

#include <algorithm>

namespace engine {

namespace {

/// Twice the area of a triangle; positive when its corners go round to the left.
float turn(Vec2 a, Vec2 b, Vec2 c)
{
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

bool holdsNone(Vec2 a, Vec2 b, Vec2 c, const std::vector<Vec2>& points)
{
    return std::none_of(points.begin(), points.end(), [=](Vec2 p) { return turn(a, b, p) > 0 && turn(b, c, p) > 0 && turn(c, a, p) > 0; });
}

uint8_t channel(float share, int of255)
{
    return static_cast<uint8_t>(std::clamp(share, 0.0f, 1.0f) * of255 + 0.5f);
}

}

void DrawNode::polygon(const std::vector<Vec2>& points, ColorF fill)
{
    std::vector<Vec2> left = points;
    float area = 0;
    for (size_t i = 2; i < left.size(); ++i)
        area += turn(left[0], left[i - 1], left[i]);
    if (area < 0)
        std::reverse(left.begin(), left.end());

    // Cut off one corner after another that juts out and holds no other one.
    while (left.size() > 2) {
        const auto corner = [&](size_t i) { return left[i % left.size()]; };
        size_t cut = 0;
        for (size_t i = 0; i < left.size(); ++i) {
            const float jut = turn(corner(i), corner(i + 1), corner(i + 2));
            if (jut == 0 || (jut > 0 && holdsNone(corner(i), corner(i + 1), corner(i + 2), left))) {
                cut = i;
                break;
            }
        }
        for (const size_t i : {cut, cut + 1, cut + 2})
            triangles.push_back({corner(i), fill});
        left.erase(left.begin() + static_cast<int>((cut + 1) % left.size()));
    }
}

void DrawNode::segment(Vec2 from, Vec2 to, float radius, ColorF color)
{
    constexpr int steps = 16;                   // a half circle
    const float right = std::atan2(to.y - from.y, to.x - from.x) - pi / 2;
    std::vector<Vec2> outline;
    for (const auto& [end, start] : {std::pair{to, right}, std::pair{from, right + pi}})
        for (int i = 0; i <= steps; ++i)
            outline.push_back(end + Vec2{std::cos(start + pi * i / steps), std::sin(start + pi * i / steps)} * radius);
    for (size_t i = 2; i < outline.size(); ++i)
        for (const size_t corner : {size_t{0}, i - 1, i})
            triangles.push_back({outline[corner], color});
}

void DrawNode::clear()
{
    triangles.clear();
}

void DrawNode::draw(Renderer& renderer, const Transform& world)
{
    const Color tint = renderer.shownColor(*this);
    const uint8_t opacity = renderer.shownOpacity(*this);
    std::vector<Vertex> vertices;
    vertices.reserve(triangles.size());
    for (const auto& [point, color] : triangles)
        vertices.push_back({world.apply(point), 0, 0, channel(color.red, tint.red), channel(color.green, tint.green), channel(color.blue, tint.blue), channel(color.alpha, opacity)});
    renderer.triangles({nullptr, nullptr, blending}, vertices.data(), static_cast<int>(vertices.size()));
}

bool ClipNode::init(Node* stencil)
{
    mask = stencil;
    return mask;
}

void ClipNode::visit(Renderer& renderer, const Transform& parentToWorld)
{
    if (!isVisible())
        return;
    const Transform world = shownPlace().then(parentToWorld);
    renderer.clip([&] { mask->visit(renderer, world); }, [&] { Node::visit(renderer, parentToWorld); });
}

}
