/*
 * Shows a gem scaled to its box and lets a sparkle flare up over it. `init` sets the size and
 * colour first, since both pictures are chosen or scaled by them.
 */
#include "levels/Level3/Crystal.h"

#include "GVSingleton.h"

namespace {

constexpr const char* gemPictures[] = {"Level4-Gem1.png", "Level4-Gem3.png", "Level4-Gem2.png"};    // by colour

}

bool Crystal::init(CrystalColor color, Size size)
{
    setSize(size);
    crystalColor = color;
    sheets().add("Level4.plist");
    addCrystal();
    createBlink();
    return true;
}

void Crystal::addCrystal()
{
    // Keeps an unknown colour from reading past the table; the gem then stays null, which
    // `updateFrames` allows for.
    if (crystalColor > CrystalColorThird)
        return;
    gemSprite = GVSingleton::createSpriteWithImageName(gemPictures[crystalColor]);
    gemSprite->setScale(size().width / gemSprite->size().width);
    add(gemSprite);
}

void Crystal::createBlink()
{
    blinkSprite = GVSingleton::createCenteredSprite("Level4-Blink.png");
    blinkSprite->setAnchor(0.5f, 0.6f);
    blinkSprite->setOpacity(0);
    blinkSprite->setScale(0.8f * size().width / blinkSprite->size().width);
    blinkSprite->setPosition(at(0.95f, 0.95f));
    add(blinkSprite, 20);
}

void Crystal::blink()
{
    // Takes 1.05 s in all. The turn isn't undone, so the next sparkle starts 45 degrees further
    // on.
    blinkSprite->run(act::sequence(act::together(act::fadeIn(0.5f), act::rotateBy(0.5f, 45)), act::wait(0.3f), act::fadeOut(0.25f)));
}

void Crystal::updateFrames()
{
    // Width and height are fitted separately: a picture of 100 x 50 in a box of 60 x 60 gets 0.6
    // and 1.2.
    if (gemSprite)
        gemSprite->setScale(size().width / gemSprite->size().width, size().height / gemSprite->size().height);
}
