#pragma once

#include "engine/draw/Sprite.h"

#include <functional>
#include <span>
#include <vector>

namespace engine {

struct Vertex {
    Vec2 point;                                 ///< in the window's points
    float u = 0, v = 0;                         ///< in shares of the texture, from its upper-left corner
    uint8_t red = 255, green = 255, blue = 255, alpha = 255;
};

/// Collects what the nodes draw and sends neighbours that share texture, shader and blending in one call.
class Renderer {
public:
    struct Look {
        Texture* texture = nullptr;             ///< null for plain colour
        Shader* shader = nullptr;               ///< null for the standard one
        Blend blend = Blend::normal;
        bool operator==(const Look&) const = default;
    };

    /// Corners in the order lower left, lower right, upper left, upper right.
    void quad(const Look& look, const Vertex corners[4]);
    void triangles(const Look& look, const Vertex* corners, int count);
    /// A convex shape out of a node's own space, in the node's shown colour. `toTexture` leads from there to
    /// shares of the texture.
    void shape(const Node& node, const Transform& world, std::span<const Vec2> outline, const Look& look, const Transform& toTexture = {});
    void rectangle(const Node& node, const Transform& world, const Rect& rect, const Look& look, const Transform& toTexture = {});
    /// Shows of `content` only what lies where `mask` draws something. Both draw when they are called.
    void clip(const std::function<void()>& mask, const std::function<void()>& content);
    /// The node's opacity and colour with all that its parents pass down.
    Color shownColor(const Node& node) const;
    uint8_t shownOpacity(const Node& node) const;
    int drawCalls() const { return frameCalls; }    ///< of the last frame
    const Rect& view() const { return canvas.view; }    ///< the part of the world that is being drawn

    /// What is drawn onto: the surface, or a texture's framebuffer, which has its top row first.
    struct Canvas {
        unsigned framebuffer = 0;
        Size pixels;
        Rect view;                              ///< the part of the world that it shows
        const ColorF* flat = nullptr;           ///< draws every visible pixel in this colour, added to what is there
    };
    /// Draws onto another canvas, then goes on with the one before.
    void onto(const Canvas& canvas, const std::function<void()>& drawing);
    void clear(ColorF color);
    /// Lets go of what belongs to a surface; the next drawing makes it anew.
    void forgetSurface();
    /// A whole picture of the stage.
    void frame(const Rect& view, const std::function<void()>& drawing);

private:
    /// Room for the corners of one shape.
    Vertex* add(const Look& look, size_t count);
    /// Three of a shape's corners make a triangle.
    void join(const Vertex* shape, size_t a, size_t b, size_t c);
    /// A corner in the colour that the shaders expect.
    Vertex shown(Vertex corner, Blend blend) const;
    void flush();
    void take();
    void drawMask(const std::function<void()>& mask, unsigned change);

    static constexpr size_t most = 1 << 16;     ///< corners that 16 bits can number
    std::vector<Vertex> corners = std::vector<Vertex>(most);
    std::vector<uint16_t> order = std::vector<uint16_t>(3 * most);  ///< three corners a triangle
    size_t cornerCount = 0;
    size_t orderCount = 0;
    Look look;
    Canvas canvas;
    int clips = 0;                              ///< how many lie around what is drawn now
    unsigned maskChange = 0;                    ///< what drawing does to the mask; 0 while it draws the picture
    int frameCalls = 0;
    Kept<Shader> standard;
    Kept<Shader> flat;
    Kept<Texture> plain;                        ///< a white pixel
};

Renderer& renderer();

}
