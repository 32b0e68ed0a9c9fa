/*
 * Stacks a frame, a background and a horizontal meter around the node's origin, then scales the
 * whole so that the meter gets the wanted width.
 */
#include "levels/shared/HealthBar.h"

#include "GVSingleton.h"

bool HealthBar::init(float width, From from)
{
    if (!Node::init())
        return false;
    Sprite* frame = GVSingleton::createCenteredSprite("menu_pointsbg.png");
    add(frame, -1);
    add(GVSingleton::createCenteredSprite("Level54-HealthBarBG.png"));

    meter = ProgressMeter::create(GVSingleton::createCenteredSprite("Level54-HealthBar.png"));
    meter->setKind(ProgressMeter::Kind::bar);
    // The bar shrinks towards its midpoint, so an x of 0 keeps the left end filled.
    meter->setMidpoint({from == From::left ? 0.0f : 1.0f, 0.5f});
    meter->setChangeRate({1, 0});
    meter->setPercent(100);
    add(meter);

    setSize(frame->size());
    setScale(width / meter->size().width);
    return true;
}
