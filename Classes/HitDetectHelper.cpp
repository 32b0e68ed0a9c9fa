#include "HitDetectHelper.h"

namespace {

/// A member of a batch is tested by its picture alone, at scale 1.
Sprite* drawableAlone(Sprite* sprite)
{
    if (!dynamic_cast<SpriteBatch*>(sprite->parent()))
        return sprite;
    Sprite* copy = Sprite::create(sprite->frame());
    if (!copy)
        return sprite;
    copy->setPart(sprite->part());
    return copy;
}

}

bool HitDetectHelper::hitTest(Sprite* sprite, Vec2 point)
{
    if (!sprite || !sprite->isVisible())
        return false;
    static const Kept<RenderTexture> pixel = RenderTexture::create(1, 1);
    if (!pixel)
        return false;

    sprite = drawableAlone(sprite);
    const Vec2 position = sprite->position();
    const Vec2 anchor = sprite->anchor();
    const float rotation = sprite->rotation();
    const Vec2 skew = sprite->skew();
    sprite->setAnchor(0, 0);
    sprite->setPosition(-point);
    sprite->setRotation(0);
    sprite->setSkew({});

    pixel->clear();
    pixel->draw(sprite);

    sprite->setAnchor(anchor);
    sprite->setPosition(position);
    sprite->setRotation(rotation);
    sprite->setSkew(skew);

    const auto read = pixel->read(0, 0, 1, 1);
    return !read.empty() && (read[0].red || read[0].green || read[0].blue || read[0].alpha);
}
