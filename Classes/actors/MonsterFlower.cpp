#include "actors/MonsterFlower.h"

#include "GVSoundManager.h"

namespace {

constexpr int spinTag = 5100;

}

void MonsterFlower::setupChildSprites()
{
    petals = addPart("Common-monsterflowerpetals.png", {0.5f, 0.5f}, {0, 0});
    head = addPart("Common-monsterflowerhead.png", {0.5f, 0.5f}, {0, 0});
}

void MonsterFlower::resetPositions()
{
    CommonNode::resetPositions();
    petals->setRotation(0);
}

void MonsterFlower::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(head, referenceWidth * 0.05);
}

void MonsterFlower::animateSpin()
{
    petals->run(act::forever(act::sequence(
        act::rotateBy(3, -180),
        act::call([] { GVSoundManager::getInstance()->playSoundEffect("misc_Fast zing.mp3"); }),
        act::rotateBy(1, -360))), spinTag);
}

void MonsterFlower::stopAnimateSpin()
{
    petals->stopActions(spinTag);
}

bool MonsterFlower::isSpinning() const
{
    return petals->isRunning(spinTag);
}
