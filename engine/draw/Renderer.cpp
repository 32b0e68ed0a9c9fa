/*
 * Gathers corners and triangle indices in two buffers and sends them to OpenGL in batches. quad(),
 * triangles() and shape() get room from add(), fill it with colours from shown() and number the
 * triangles with join(). flush() draws what is pending when the look changes or the room runs out.
 * Canvas, clip count and mask change hold for a whole batch, so they may change only while nothing
 * is pending; onto() and drawMask() flush on both sides for that reason.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/Shader.h"
#include "engine/draw/Surface.h"

#include <GLES2/gl2.h>

#include <utility>

namespace engine {

namespace {

uint8_t share(int value, int of255)
{
    // Multiplies two channels as shares of 255 and rounds: 128 of 128 gives 64, and a share of 255
    // changes nothing.
    return static_cast<uint8_t>((value * of255 + 127) / 255);
}

/// Paints coverage alone; where there is none it leaves a mask as it is, too.
constexpr const char* flatSource = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_texture;
varying vec2 v_texCoord;
varying vec4 v_color;
void main()
{
    vec4 color = v_color * texture2D(u_texture, v_texCoord).a;
    if (color.a == 0.0)
        discard;
    gl_FragColor = color;
}
)";

}

void Renderer::quad(const Look& look, const Vertex vertices[4])
{
    Vertex* corner = add(look, 4);
    for (int i = 0; i < 4; ++i)
        corner[i] = shown(vertices[i], look.blend);
    // The two triangles share the diagonal between corners 1 and 2.
    join(corner, 0, 1, 2);
    join(corner, 2, 1, 3);
}

void Renderer::triangles(const Look& look, const Vertex* vertices, int count)
{
    // Each triangle asks for room by itself, so a long list can spread over several batches.
    // Corners left over at the end are dropped.
    for (int i = 0; i + 2 < count; i += 3) {
        Vertex* corner = add(look, 3);
        for (int j = 0; j < 3; ++j)
            corner[j] = shown(vertices[i + j], look.blend);
        join(corner, 0, 1, 2);
    }
}

void Renderer::shape(const Node& node, const Transform& world, std::span<const Vec2> outline, const Look& look, const Transform& toTexture)
{
    const Color color = shownColor(node);
    Vertex tinted = shown({{}, 0, 0, color.red, color.green, color.blue, shownOpacity(node)}, look.blend);
    // Adding nothing with zero alpha leaves the picture as it is under either blending. A shader
    // of its own may paint regardless of the corner colour, so it is still run.
    const bool leavesTrace = tinted.red || tinted.green || tinted.blue || tinted.alpha;
    if (!leavesTrace && !look.shader)
        return;
    Vertex* corner = add(look, outline.size());
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vec2 texture = toTexture.apply(outline[i]);
        tinted.point = world.apply(outline[i]);
        tinted.u = texture.x;
        tinted.v = texture.y;
        corner[i] = tinted;
    }
    // A fan around the first corner: five corners give 0 1 2, 0 2 3 and 0 3 4. This is why the
    // whole outline must be in sight of that corner.
    for (size_t i = 2; i < outline.size(); ++i)
        join(corner, 0, i - 1, i);
}

void Renderer::rectangle(const Node& node, const Transform& world, const Rect& rect, const Look& look, const Transform& toTexture)
{
    const Vec2 outline[] = {rect.origin(), {rect.maxX(), rect.y}, {rect.maxX(), rect.maxY()}, {rect.x, rect.maxY()}};
    shape(node, world, outline, look, toTexture);
}

void Renderer::clip(const std::function<void()>& mask, const std::function<void()>& content)
{
    // The mask counts the clips around each pixel; drawing meets only those with all of them.
    drawMask(mask, GL_INCR);
    // Raised only after the mask is drawn, which must still meet the outer clips' count, and
    // lowered only after the second mask has taken its step back.
    ++clips;
    content();
    drawMask(mask, GL_DECR);
    --clips;
}

void Renderer::drawMask(const std::function<void()>& mask, unsigned change)
{
    // What is pending belongs to the old mask state and must go out before the change.
    flush();
    const unsigned before = std::exchange(maskChange, change);
    mask();
    flush();
    maskChange = before;
}

Color Renderer::shownColor(const Node& node) const
{
    Color color = node.color_;
    // The first ancestor that doesn't pass its colour down ends the walk, even if one above it
    // would.
    for (const Node* parent = node.above_; parent && parent->cascadesColor_; parent = parent->above_)
        color = {share(color.red, parent->color_.red), share(color.green, parent->color_.green), share(color.blue, parent->color_.blue)};
    return color;
}

uint8_t Renderer::shownOpacity(const Node& node) const
{
    uint8_t opacity = node.opacity_;
    for (const Node* parent = node.above_; parent && parent->cascadesOpacity_; parent = parent->above_)
        opacity = share(opacity, parent->opacity_);
    return opacity;
}

void Renderer::onto(const Canvas& next, const std::function<void()>& drawing)
{
    flush();
    const Canvas before = std::exchange(canvas, next);
    // The count refers to the stencil of one canvas, so the next canvas begins with no clips.
    const int clipsBefore = std::exchange(clips, 0);
    const unsigned maskBefore = std::exchange(maskChange, 0);
    drawing();
    flush();
    canvas = before;
    clips = clipsBefore;
    maskChange = maskBefore;
}

void Renderer::forgetSurface()
{
    // flush() makes all three together when `standard` is null, so they are dropped together.
    standard = flat = nullptr;
    plain = nullptr;
}

void Renderer::frame(const Rect& view, const std::function<void()>& drawing)
{
    const Surface* surface = Surface::current();
    if (!surface)
        return;
    frameCalls = 0;
    onto({0, surface->pixels(), view}, [&] {
        clear({0, 0, 0, 1});
        drawing();
    });
}

void Renderer::clear(ColorF color)
{
    flush();
    take();
    // glClear obeys the colour mask, which a batch drawn for a mask leaves switched off.
    glColorMask(true, true, true, true);
    glClearColor(color.red, color.green, color.blue, color.alpha);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Renderer::take()
{
    glBindFramebuffer(GL_FRAMEBUFFER, canvas.framebuffer);
    glViewport(0, 0, static_cast<int>(canvas.pixels.width), static_cast<int>(canvas.pixels.height));
}

Vertex* Renderer::add(const Look& next, size_t count)
{
    // flush() sets the counts to 0, so the new corners then start the buffer. A single shape must
    // fit into it whole. The room returned is good until the next add().
    if (look != next || cornerCount + count > corners.size()) {
        flush();
        look = next;
    }
    cornerCount += count;
    return corners.data() + cornerCount - count;
}

void Renderer::join(const Vertex* shape, size_t a, size_t b, size_t c)
{
    // Indices count from the start of the buffer: corner 2 of a shape that begins at 100 becomes
    // 102.
    const size_t first = shape - corners.data();
    for (const size_t corner : {a, b, c})
        order[orderCount++] = static_cast<uint16_t>(first + corner);
}

Vertex Renderer::shown(Vertex corner, Blend blend) const
{
    // The corner's own alpha stays, so a faded node also leaves a fainter flat colour.
    if (canvas.flat) {
        corner.red = static_cast<uint8_t>(canvas.flat->red * 255);
        corner.green = static_cast<uint8_t>(canvas.flat->green * 255);
        corner.blue = static_cast<uint8_t>(canvas.flat->blue * 255);
    }
    // Blending takes the source colour unscaled, so opacity is multiplied in here: red 200 at
    // alpha 128 becomes 100. With addFull the channels keep their strength.
    if (corner.alpha != 255 && blend != Blend::addFull) {
        corner.red = share(corner.red, corner.alpha);
        corner.green = share(corner.green, corner.alpha);
        corner.blue = share(corner.blue, corner.alpha);
    }
    return corner;
}

void Renderer::flush()
{
    if (!cornerCount)
        return;
    take();

    if (!standard) {
        // Empty sources stand for the standard ones; `flat` differs only in its fragment part.
        standard = make<Shader>("", "");
        flat = make<Shader>("", flatSource);
        constexpr uint8_t white[] = {255, 255, 255, 255};
        plain = Texture::create(1, 1, white);
    }
    // Maps the view to -1 to 1. For a view from 0 to 200, across is 0.01 and the shift -1, so x =
    // 200 lands on 1.
    const float across = 2 / canvas.view.width;
    // A texture has its top row first.
    const float up = (canvas.framebuffer ? -2 : 2) / canvas.view.height;
    const float matrix[16] = {across, 0, 0, 0,  0, up, 0, 0,  0, 0, 1, 0,
                              -across * canvas.view.midX(), -up * canvas.view.midY(), 0, 1};
    // Masks need the flat shader's discard, or transparent pixels would be counted as well. A
    // shader that cannot be used gives way to the standard one.
    Shader* wanted = canvas.flat || maskChange ? flat.get() : look.shader;
    if (!wanted || !wanted->use(matrix))
        standard->use(matrix);

    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, (look.texture ? look.texture : plain.get())->handle());
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, look.blend == Blend::normal && !canvas.flat ? GL_ONE_MINUS_SRC_ALPHA : GL_ONE);

    const bool painting = !maskChange;
    glColorMask(painting, painting, painting, painting);
    (clips || maskChange ? glEnable : glDisable)(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, clips, 0xFF);
    // A mask pixel steps from n to n + 1 and then fails the test for n, so overlapping shapes
    // count once.
    glStencilOp(GL_KEEP, GL_KEEP, painting ? GL_KEEP : maskChange);

    // With no buffer bound, OpenGL reads the pointers below as addresses in memory instead of
    // offsets.
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
    const Vertex* first = corners.data();
    glVertexAttribPointer(Shader::position, 2, GL_FLOAT, false, sizeof(Vertex), &first->point);
    glVertexAttribPointer(Shader::color, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), &first->red);
    glVertexAttribPointer(Shader::textureCoordinates, 2, GL_FLOAT, false, sizeof(Vertex), &first->u);
    for (const unsigned attribute : {Shader::position, Shader::color, Shader::textureCoordinates})
        glEnableVertexAttribArray(attribute);
    glDrawElements(GL_TRIANGLES, static_cast<int>(orderCount), GL_UNSIGNED_SHORT, order.data());

    // OpenGL has read the arrays by the time the call returns, so they can be filled again.
    cornerCount = orderCount = 0;
    if (!canvas.framebuffer)
        ++frameCalls;
}

Renderer& renderer()
{
    // Never destroyed: a surface that ends with the program still calls it.
    static auto& instance = *new Renderer;
    return instance;
}

}
