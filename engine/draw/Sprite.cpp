#include "engine/draw/Sprite.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/file/Files.h"

namespace engine {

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
    const Rect shown{{}, shownPart.size()};
    if (!shownFrame)
        return {nullptr, shown, {}};
    Patch patch{shownFrame->texture(), shownFrame->stored(), shownFrame->toTexture()};
    if (shownPart != Rect{{}, shownFrame->size()}) {
        // The part counts from the top, the frame's points from the bottom.
        const Vec2 corner{shownPart.x, shownFrame->size().height - shownPart.maxY()};
        patch.toTexture = Transform{1, 0, 0, 1, corner.x, corner.y}.then(patch.toTexture);
        const bool isWholePicture = shownFrame->part().size() == shownFrame->texture()->size();
        patch.area = isWholePicture ? shown : shown.common({patch.area.origin() - corner, patch.area.size()});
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
    const Patch patch = this->patch();
    if (patch.area.width > 0 && patch.area.height > 0)
        renderer.rectangle(*this, world, patch.area, {patch.texture, program, blending}, patch.toTexture);
}

bool SpriteBatch::init(const std::string& file)
{
    source = Texture::load(file);
    return source;
}

}
