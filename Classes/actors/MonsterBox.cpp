#include "actors/MonsterBox.h"

namespace {

constexpr int mouthTag = 4583;
constexpr float closed = -5;                    // degrees of the lid

constexpr Vec2 hinge{0.9f, 0};
constexpr Vec2 flippedHinge{0, 0};

}

void MonsterBox::setupChildSprites()
{
    body = addPart("Common-monster-box0.png", {0.5f, 0.5f}, {0, 0});
    lid = addPart("Common-monster-box1.png", hinge, {49.9f, 140.68f});
}

void MonsterBox::resetPositions()
{
    CommonNode::resetPositions();
    lid->setRotation(closed);
}

void MonsterBox::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(body, referenceWidth * 0.12);
}

void MonsterBox::animateMouth(float period)
{
    lid->run(loop::swing(period, 15), mouthTag);
}

void MonsterBox::stopAnimateMouth()
{
    lid->stopActions(mouthTag);
    lid->setRotation(closed);
}

void MonsterBox::flipHead()
{
    stopAnimateMouth();
    lid->setScaleX(-lid->scaleX());
    lid->setAnchor(flippedHinge);
}

void MonsterBox::flipBackHead()
{
    lid->setScaleX(-lid->scaleX());
    lid->setAnchor(hinge);
    animateMouth();
}
