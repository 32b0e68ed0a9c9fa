/*
 * Flaps the lid of a box about its hinge, and can mirror the lid alone to make it face the other
 * way.
 */
#include "actors/MonsterBox.h"

namespace {

constexpr int mouthTag = 4583;
constexpr float closed = -5;                    // degrees of the lid

constexpr Vec2 hinge{0.9f, 0};
constexpr Vec2 flippedHinge{0, 0};

}

void MonsterBox::setupChildSprites()
{
    bodySprite = addPart("Common-monster-box0.png", {0.5f, 0.5f}, {0, 0});
    lidSprite = addPart("Common-monster-box1.png", hinge, {49.9f, 140.68f});
}

void MonsterBox::resetPositions()
{
    CommonNode::resetPositions();
    lidSprite->setRotation(closed);
}

void MonsterBox::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(bodySprite, referenceWidth * 0.12);
}

void MonsterBox::animateMouth(float period)
{
    lidSprite->run(loop::swing(period, 15), mouthTag);
}

void MonsterBox::stopAnimateMouth()
{
    lidSprite->stopActions(mouthTag);
    // The flapping may be cut short with the lid open, so it is shut here.
    lidSprite->setRotation(closed);
}

void MonsterBox::flipHead()
{
    stopAnimateMouth();
    // This toggles the sign, so flipHead and flipBackHead must take turns. The anchor changes with
    // it, as the mirrored lid hangs on its other side.
    lidSprite->setScaleX(-lidSprite->scaleX());
    lidSprite->setAnchor(flippedHinge);
}

void MonsterBox::flipBackHead()
{
    lidSprite->setScaleX(-lidSprite->scaleX());
    lidSprite->setAnchor(hinge);
    animateMouth();
}
