#pragma once

#include "engine/draw/Sprite.h"

#include <vector>

namespace engine {

/// Draws what it was last told, until it is cleared. Points in its own space.
class DrawNode : public Node {
public:
    static DrawNode* create() { return make<DrawNode>(); }

    void polygon(const std::vector<Vec2>& points, ColorF fill);     ///< need not be convex
    void segment(Vec2 from, Vec2 to, float radius, ColorF color);   ///< with round ends
    void clear();
    void setBlend(Blend blend) { blending = blend; }

protected:
    void draw(Renderer& renderer, const Transform& world) override;

private:
    struct Corner { Vec2 point; ColorF color; };
    std::vector<Corner> triangles;
    Blend blending = Blend::normal;
};

/// Shows its children only where its stencil has drawn something.
class ClipNode : public Node {
public:
    static ClipNode* create(Node* stencil) { return make<ClipNode>(stencil); }
    bool init(Node* stencil);
    Node* stencil() const { return mask; }

protected:
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

private:
    Kept<Node> mask;
};

/// Shows a share of a sprite's picture, in its own colour and opacity: a bar that grows, or a dial that turns
/// clockwise from the top.
class ProgressMeter : public Node {
public:
    enum class Kind { bar, dial };

    static ProgressMeter* create(Sprite* picture) { return make<ProgressMeter>(picture); }
    bool init(Sprite* picture);

    void setKind(Kind kind) { shape = kind; }
    Kind kind() const { return shape; }
    /// Where a bar starts to grow, or the middle of a dial, in shares of the size.
    void setMidpoint(Vec2 midpoint) { middle = midpoint; }
    /// How much of each direction a bar changes: (1, 0) only its width.
    void setChangeRate(Vec2 rate) { change = rate; }
    void setPercent(float percent);             ///< kept as given; drawn between 0 and 100
    float percent() const { return share; }
    Sprite* picture() const { return sprite; }
    void setPicture(Sprite* picture);

protected:
    void draw(Renderer& renderer, const Transform& world) override;

private:
    Rect bar(float fraction) const;
    std::vector<Vec2> sector(float fraction, const Rect& area) const;

    Kept<Sprite> sprite;
    Kind shape = Kind::dial;
    Vec2 middle{0.5f, 0.5f};
    Vec2 change{1, 1};
    float share = 0;
};

}
