/*
 * Builds one box from a picture scaled to the wanted width, adds pulsing glows at that same scale,
 * and answers where a tap or a caught monster meets it.
 */
#include "levels/Level80/Level80Box.h"

#include "GVLevel.h"
#include "levels/shared/Boxes.h"

bool Level80Box::init(float width)
{
    if (!Layer::init())
        return false;
    boxSprite = GVLevel::addPicture(this, "Level80-box_normal.png", 0, {0, 0});
    boxSprite->setScale(width / boxSprite->size().width);
    setSize(boxSprite->boundingBox().size());
    return true;
}

Sprite* Level80Box::addGlow()
{
    Sprite* glow = GVLevel::addPicture(this, "Level80-box_glow.png", 0, {0, 0}, pictureScale());
    glow->run(act::forever(act::sequence(act::fadeTo(0.75f, 0), act::fadeTo(0.75f, 200))));
    return glow;
}

void Level80Box::addShield()
{
    Sprite* glow = addGlow();
    glow->setTag(shieldTag);
    glow->setColor({255, 255, 102});
}

Rect Level80Box::tapArea() const
{
    return boxAround(position(), size());
}

Rect Level80Box::catchSquare() const
{
    // A box of 100 by 100 at (200, 200) gives the square from (225, 225) to (275, 275).
    return {position() + Vec2{size().width, size().height} / 4, size() * 0.5f};
}
