/*
 * Grows a bush by popping in one more picture per step. `grown` counts the steps taken and also
 * picks the next picture and the current box.
 */
#include "actors/Bush.h"

bool Bush::init(BushColor color)
{
    this->color = color;
    return CommonNode::init();
}

void Bush::setupChildSprites()
{
    const std::string bush = color == green ? "Common-Bush-Green-" : "Common-Bush-Red-";
    // The largest is added first, so that the smaller steps, which stay visible, are drawn over
    // it.
    large = addPart(bush + "Large.png");
    medium = addPart(bush + "Medium.png");
    small = addPart(bush + "Small.png");
    for (Sprite* step : {large, medium, small})
        step->setVisible(false);
}

void Bush::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(large, referenceWidth * 0.2);
}

bool Bush::growBush()
{
    if (!isFullyGrown()) {
        Sprite* const steps[] = {small, medium, large};
        // From 0 this shows the small picture and leaves 1; the check above keeps the index below
        // 3.
        animateIn(steps[grown++]);
    }
    return isFullyGrown();
}

void Bush::animateIn(Sprite* step)
{
    step->setVisible(true);
    step->setScale(0.1f);
    step->run(act::sequence(act::scaleTo(0.3f, 1.3f), act::scaleTo(0.1f, 1)));
}

Rect Bush::getActualBushBoundingBox() const
{
    const Sprite* const steps[] = {small, medium, large};
    Rect box = grown > 0 ? steps[grown - 1]->boundingBox() : Rect{};
    box.x += position().x;
    box.y += position().y;
    return box;
}
