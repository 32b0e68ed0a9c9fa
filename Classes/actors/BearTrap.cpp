/*
 * Shows one of two overlaid pictures, so the visibility of the open one is the trap's whole state,
 * which `trapOpen` reads back.
 */
#include "actors/BearTrap.h"

void BearTrap::setupChildSprites()
{
    openSprite = addPart("Common-bear-traps_0.png");
    sprungSprite = addPart("Common-bear-traps_1.png");
    setTrapOpen(true);
    hitNode = Node::create();
    hitNode->setAnchor(0.5f, 0.5f);
    hitNode->setSize({178, 190});
    hitNode->setPosition(0, 39.5f);
    add(hitNode);
}

void BearTrap::setupInitialScale(float referenceWidth)
{
    // A width of 1024 gives a scale of 0.5.
    setScale(referenceWidth / 2048);
    logLine("scale: %f", scale());
}

void BearTrap::reset()
{
    CommonNode::reset();
    setTrapOpen(true);
}

void BearTrap::setTrapOpen(bool open)
{
    openSprite->setVisible(open);
    sprungSprite->setVisible(!open);
}
