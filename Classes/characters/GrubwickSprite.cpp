/*
 * Three factories that hand on to one another, so that position and size are set in one place,
 * while the sender and the number of brains are dropped on the way.
 */
#include "characters/GrubwickSprite.h"

GrubwickSprite* GrubwickSprite::createWithPositionAndSize(Vec2 position, Size size)
{
    return createWithPositionAndSizeAndSender(position, size, nullptr);
}

GrubwickSprite* GrubwickSprite::createWithPositionAndSizeAndSender(Vec2 position, Size size, Node* sender)
{
    return createWithPositionAndSizeAndSenderAndNumBrains(position, size, sender, 0);
}

GrubwickSprite* GrubwickSprite::createWithPositionAndSizeAndSenderAndNumBrains(Vec2 position, Size size, Node*, int)
{
    auto* sprite = make<GrubwickSprite>();
    sprite->setPosition(position);
    sprite->setSize(size);
    return sprite;
}
