/*
 * Whirls the petals in an endless tagged action while the head keeps still, with a sound just
 * before the fast turn.
 */
#include "actors/MonsterFlower.h"

#include "GVSoundManager.h"

namespace {

constexpr int spinTag = 5100;

}

void MonsterFlower::setupChildSprites()
{
    petalsSprite = addPart("Common-monsterflowerpetals.png", {0.5f, 0.5f}, {0, 0});
    headSprite = addPart("Common-monsterflowerhead.png", {0.5f, 0.5f}, {0, 0});
}

void MonsterFlower::resetPositions()
{
    CommonNode::resetPositions();
    // Stopping the spin leaves the petals at whatever angle they have reached.
    petalsSprite->setRotation(0);
}

void MonsterFlower::setupInitialScale(float referenceWidth)
{
    scaleToPartWidth(headSprite, referenceWidth * 0.05);
}

void MonsterFlower::animateSpin()
{
    // A round turns them by -540 degrees in 4 s, so it ends half a turn on, and two rounds bring
    // them back upright.
    petalsSprite->run(act::forever(act::sequence(
        act::rotateBy(3, -180),
        act::call([] { GVSoundManager::getInstance()->playSoundEffect("misc_Fast zing.mp3"); }),
        act::rotateBy(1, -360))), spinTag);
}

void MonsterFlower::stopAnimateSpin()
{
    petalsSprite->stopActions(spinTag);
}

bool MonsterFlower::isSpinning() const
{
    return petalsSprite->isRunning(spinTag);
}
