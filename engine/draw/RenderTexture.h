#pragma once

#include "engine/draw/Sprite.h"

#include <cstdint>
#include <vector>

namespace engine {

/// A picture that nodes are drawn into at once, outside the running frame, and read back from.
/// It works on any surface; without one it stays empty.
class RenderTexture : public Object {
public:
    struct Pixel { uint8_t red, green, blue, alpha; };

    static RenderTexture* create(int width, int height) { return make<RenderTexture>(width, height); }
    bool init(int width, int height);

    void clear();                               ///< to nothing: all four channels 0
    /// Draws a node with everything below it at its own place, as if its parent stood unmoved at (0, 0); the
    /// picture's lower-left corner shows `corner`.
    void draw(Node* node, Vec2 corner = {});
    /// The same, every visible pixel in one plain colour added to what is there; a pixel's coverage is its alpha.
    void drawFlat(Node* node, ColorF color, Vec2 corner = {});
    /// Rows from the bottom up. What lies outside the picture is left out: the result is smaller.
    std::vector<Pixel> read(int x, int y, int width, int height);
    Texture* texture() const { return picture; }

protected:
    ~RenderTexture() override;

private:
    /// False without a surface.
    bool prepare();
    void draw(Node* node, Vec2 corner, const ColorF* flat);

    Kept<Texture> picture;
    unsigned framebuffer = 0;
    unsigned stencil = 0;
    int generation = 0;                         ///< of the surface that both belong to
};

}
