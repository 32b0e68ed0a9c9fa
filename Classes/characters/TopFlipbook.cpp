/*
 * Shows the figure from above as one sprite whose pictures change, with a shield and a potion
 * picture stacked over it at zero opacity. Walking runs three loops side by side, one on each
 * sprite, and idling runs one on the head sprite only. Each loop has its own tag, so it can be
 * stopped without touching the others.
 */
#include "characters/TopFlipbook.h"

namespace {

constexpr int idleTag = 580;
constexpr int walkTag = 581;
constexpr int potionTag = 585;
constexpr int shieldTag = 586;

}

// The book is copied into the member, so the caller may pass a temporary one.
TopFlipbook::TopFlipbook(const Book& book)
    : Grubwick({.rocketTag = 584, .flashTag = 25357, .glowTag = book.glowTag, .flashesEndlessly = true, .alwaysHurts = true})
    , book(book)
{
}

void TopFlipbook::setupChildSprites()
{
    sheets().add("GVTTop.plist");
    headSprite = addPart(book.walk.front());
    headSprite->setZ(2);
    shieldSprite = addOverlay("top_shield_0.png", 3);
    potionSprite = addOverlay("top_potion_0.png", 4);
    addRocket(1, {0.5f, 0.5f});
    // The flame sits behind him and one layer below: a head 100 wide puts it at x = -95.
    rocketSprite->setPosition(-0.95f * headSprite->size().width, 0);
    rocketSprite->setZ(1);
}

Sprite* TopFlipbook::addOverlay(const std::string& picture, int z)
{
    Sprite* overlay = addPart(picture);
    overlay->setZ(z);
    overlay->setOpacity(0);
    return overlay;
}

void TopFlipbook::resetPositions()
{
    setPosition(initialPosition);
}

void TopFlipbook::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(headSprite, referenceWidth * book.width);
}

void TopFlipbook::animateWalk()
{
    // The walk keeps the book's pace, the overlays a fixed 0.15 s a picture. Idling uses the same
    // sprite under another tag and neither stops the other, so end one before starting the other.
    headSprite->run(loop::frames(book.walk, book.secondsPerFrame), walkTag);
    potionSprite->run(loop::frames(pictures("top_potion_%d.png", 0, 2), 0.15f), potionTag);
    shieldSprite->run(loop::frames(pictures("top_shield_%d.png", 0, 2), 0.15f), shieldTag);
}

bool TopFlipbook::isAnimateWalk() const
{
    return headSprite->isRunning(walkTag);
}

void TopFlipbook::stopAnimateWalk()
{
    headSprite->stopActions(walkTag);
    potionSprite->stopActions(potionTag);
    shieldSprite->stopActions(shieldTag);
}

void TopFlipbook::animateIdle()
{
    headSprite->run(loop::frames(pictures("top_idle_%d.png", 0, 2), 0.2f), idleTag);
}

void TopFlipbook::stopAnimateIdle()
{
    headSprite->stopActions(idleTag);
}

void TopFlipbook::animateFlashing()
{
    // Repeated calls let the running flash go on.
    if (!isRunning(looks.flashTag))
        Grubwick::animateFlashing();
}
