#pragma once

#include "engine/draw/Sprite.h"

#include <functional>

namespace engine {

struct Vertex {
    Vec2 point;                                 ///< in the window's points
    float u = 0, v = 0;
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
    /// Runs in its place between what was drawn before and after it.
    void command(const std::function<void()>& command);
    /// The node's opacity and colour with all that its parents pass down.
    Color shownColor(const Node& node) const;
    uint8_t shownOpacity(const Node& node) const;
    int drawCalls() const;                      ///< of the last frame
};

Renderer& renderer();

}
