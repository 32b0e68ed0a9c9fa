/*
 * Draws nodes into a texture through a framebuffer and reads the pixels back. The framebuffer and
 * its stencil belong to one surface, so prepare() has to come before any use of them: it makes
 * both anew when the surface's generation has changed. Drawing goes through Renderer::onto(),
 * which returns to the earlier canvas afterwards.
 */
#include "engine/draw/RenderTexture.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Surface.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

#include <algorithm>

namespace engine {

bool RenderTexture::init(int width, int height)
{
    if (width <= 0 || height <= 0)
        return false;
    // The vector's bytes are all 0, so the picture starts out transparent.
    picture = Texture::create(width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4).data());
    return true;
}

RenderTexture::~RenderTexture()
{
    // After a change of surface the old numbers may name somebody else's objects, so they are not
    // deleted.
    if (!framebuffer || generation != Surface::generation())
        return;
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteRenderbuffers(1, &stencil);
}

bool RenderTexture::prepare()
{
    if (!Surface::current()) {
        logError("Nothing can be drawn without a surface");
        return false;
    }
    if (generation == Surface::generation())
        return true;
    generation = Surface::generation();
    const Size size = picture->size();
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, static_cast<int>(size.width), static_cast<int>(size.height));
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture->handle(), 0);
    // Phones have no stencil without depth.
    for (const unsigned use : {GL_DEPTH_ATTACHMENT, GL_STENCIL_ATTACHMENT})
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, use, GL_RENDERBUFFER, stencil);
    // New stencil storage has undefined content, while clips count up from 0. The colours are
    // wiped too: a new surface starts with an empty picture.
    renderer().onto({framebuffer, size, {{}, size}}, [] { renderer().clear({0, 0, 0, 0}); });
    return true;
}

void RenderTexture::clear()
{
    if (prepare())
        renderer().onto({framebuffer, picture->size(), {{}, picture->size()}}, [] { renderer().clear({0, 0, 0, 0}); });
}

void RenderTexture::draw(Node* node, Vec2 corner)
{
    draw(node, corner, nullptr);
}

void RenderTexture::drawFlat(Node* node, ColorF color, Vec2 corner)
{
    // The canvas holds only a pointer to this argument. That suffices, as onto() flushes before it
    // returns.
    draw(node, corner, &color);
}

void RenderTexture::draw(Node* node, Vec2 corner, const ColorF* flat)
{
    if (node && prepare())
        renderer().onto({framebuffer, picture->size(), {corner, picture->size()}, flat}, [&] { node->visit(renderer(), {}); });
}

std::vector<RenderTexture::Pixel> RenderTexture::read(int x, int y, int width, int height)
{
    const Size size = picture->size();
    const int left = std::max(x, 0);
    const int bottom = std::max(y, 0);
    // Counts from the asked edge, not the cut one: x = -2 with a width of 5 leaves columns 0 to 2.
    const int columns = std::min(x + width, static_cast<int>(size.width)) - left;
    const int rows = std::min(y + height, static_cast<int>(size.height)) - bottom;
    if (columns <= 0 || rows <= 0)
        return {};
    // Without a surface the result keeps its size and is all zeros.
    std::vector<Pixel> pixels(static_cast<size_t>(columns) * rows);
    if (!prepare())
        return pixels;
    // A texture has its top row first.
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    // In a picture 10 high, 3 rows from bottom 2 start at row 10 - 2 - 3 = 5 counted from the top.
    glReadPixels(left, static_cast<int>(size.height) - bottom - rows, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // Swaps the first row with the last and so on inwards; with an odd number the middle row
    // stays.
    for (int row = 0; row < rows / 2; ++row)
        std::swap_ranges(pixels.begin() + row * columns, pixels.begin() + (row + 1) * columns, pixels.end() - (row + 1) * columns);
    return pixels;
}

}
