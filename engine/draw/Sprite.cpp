#include "engine/draw/Sprite.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/file/Files.h"

namespace engine {

namespace {

Rect common(const Rect& one, const Rect& other)
{
    const float left = std::max(one.x, other.x);
    const float bottom = std::max(one.y, other.y);
    return {left, bottom, std::max(0.0f, std::min(one.maxX(), other.maxX()) - left), std::max(0.0f, std::min(one.maxY(), other.maxY()) - bottom)};
}

}

Sprite* Sprite::create(const std::string& file)
{
    return create(SpriteFrame::load(file));
}

Sprite* Sprite::create(const std::string& file, const Rect& part)
{
    Sprite* sprite = create(file);
    if (sprite)
        sprite->setPart(part);
    return sprite;
}

Sprite* Sprite::create(SpriteFrame* frame)
{
    if (!frame)
        return nullptr;
    Sprite* sprite = create();
    sprite->setFrame(frame);
    return sprite;
}

Sprite* Sprite::createWithFrame(const std::string& name)
{
    SpriteFrame* frame = sheets().frame(name);
    // Whoever asks for a frame may go on to ask for a file of that name.
    if (!frame && !files().exists(name))
        files().noteMissing(name);
    return create(frame);
}

bool Sprite::init()
{
    setAnchor(0.5f, 0.5f);
    return true;
}

void Sprite::setFrame(SpriteFrame* frame)
{
    if (!frame)
        return;
    shownFrame = frame;
    shownPart = {{}, frame->size()};
    setSize(frame->size());
}

void Sprite::setPicture(const std::string& file)
{
    setFrame(SpriteFrame::find(file));
}

void Sprite::setPart(const Rect& part)
{
    shownPart = part;
    setSize(part.size());
}

void Sprite::setShader(Shader* shader)
{
    program = shader;
}

Sprite::Patch Sprite::patch() const
{
    Patch patch{shownFrame->stored(), shownFrame->toTexture()};
    const Rect shown{{}, shownPart.size()};
    if (shownPart != Rect{{}, shownFrame->size()}) {
        // The part counts from the top, the frame's points from the bottom.
        const Vec2 corner{shownPart.x, shownFrame->size().height - shownPart.maxY()};
        patch.toTexture = Transform{1, 0, 0, 1, corner.x, corner.y}.then(patch.toTexture);
        const bool isWholePicture = shownFrame->part().size() == shownFrame->texture()->size();
        patch.area = isWholePicture ? shown : common({patch.area.origin() - corner, patch.area.size()}, shown);
    }
    if (mirroredX) {
        patch.area.x = shown.width - patch.area.maxX();
        patch.toTexture = Transform{-1, 0, 0, 1, shown.width, 0}.then(patch.toTexture);
    }
    if (mirroredY) {
        patch.area.y = shown.height - patch.area.maxY();
        patch.toTexture = Transform{1, 0, 0, -1, 0, shown.height}.then(patch.toTexture);
    }
    return patch;
}

void Sprite::draw(Renderer& renderer, const Transform& world)
{
    if (!shownFrame) {
        if (shownPart.width > 0 && shownPart.height > 0)
            renderer.rectangle(*this, world, {{}, shownPart.size()}, blending);
        return;
    }
    const Patch patch = this->patch();
    const Rect& area = patch.area;
    const Vec2 corners[] = {area.origin(), {area.maxX(), area.y}, {area.x, area.maxY()}, {area.maxX(), area.maxY()}};
    const Color color = renderer.shownColor(*this);
    const uint8_t opacity = renderer.shownOpacity(*this);
    Vertex vertices[4];
    for (int i = 0; i < 4; ++i) {
        const Vec2 texture = patch.toTexture.apply(corners[i]);
        vertices[i] = {world.apply(corners[i]), texture.x, texture.y, color.red, color.green, color.blue, opacity};
    }
    renderer.quad({shownFrame->texture(), program, blending}, vertices);
}

bool SpriteBatch::init(const std::string& file)
{
    source = Texture::load(file);
    return source;
}

}
