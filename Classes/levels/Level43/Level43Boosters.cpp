#include "levels/Level43/Level43.h"

/// During the last leap no vine is left to read or to fly to.
bool Level43::acceptsBooster(GVBoosterType type) const
{
    return currentVine < lastVine || (type != BoosterHint && type != BoosterRocket);
}

// Protection. A vine that has hit Mox lets him be until it ends.

void Level43::disableShield()
{
    GVLevel::disableShield();
    isRespawnActive = false;
    enableCollisions();
}

void Level43::disablePotion()
{
    GVLevel::disablePotion();
    enableCollisions();
}

void Level43::enableCollisions()
{
    for (Level43Obstacles* vine : vines)
        vine->collisionsEnabled = true;
}

void Level43::enableRespawn()
{
    resetMoxShield();
    GVLevel::enableRespawn();
}

/// One vine back. Where that one has left to the left, the world comes back with it.
void Level43::resetMoxShield()
{
    isRespawnActive = true;
    isShieldActive = true;                      // without glow and icon
    boosterShieldUsed(2);
    hangMoxUpright();
    if (currentVine == 0)
        return mox->setPosition(moxHome());

    const float vineX = worldXOf(vines[--currentVine]);
    const float x = std::max(vineX, moxHome().x);
    runOnAll({vineLayer, beeLayer}, act::moveBy(0.15f, {x - vineX, 0}));
    mox->run(act::jumpBy(0.25f, Vec2{x, moxHome().y} - mox->position(), 0.1f * size().height, 1), leapTag);
}

// The rocket leaps over half of the vines that are left, and sets him down where no spike is.

void Level43::enableRocket()
{
    GVLevel::enableRocket();
    rocketTargetVine = currentVine + (lastVine - currentVine + 1) / 2;
}

void Level43::flyRocket()
{
    if (currentVine < rocketTargetVine || vines[currentVine]->hasObstacle)
        return moveMoxForward();
    disableRocket();
}

void Level43::disableRocket()
{
    GVLevel::disableRocket();
    grantGrace(1);
}

void Level43::enableSloMo()
{
    GVLevel::enableSloMo();
    updateMonsterSpeed();
}

void Level43::disableSloMo()
{
    GVLevel::disableSloMo();
    updateMonsterSpeed();
}

// The hint shows how to meet the next vine; bees and flowers wait for any move.

void Level43::enableQuestion()
{
    GVLevel::enableQuestion();
    checkForHint();
}

void Level43::checkForHint()
{
    const Level43Obstacles* next = vines[currentVine + 1];
    if (!next->hasObstacle)
        return addHand(jungle::Move::tap);
    logLine("Obstacle Height ::::  %f", next->obstacleHeight);
    const float height = size().height;
    const float body = grip->position().y + 0.05f * height;     // Mox reaches further up than down from where he hangs
    addHand(next->obstacleHeight > std::max(0.4f * height, body) ? jungle::Move::swipeDown : jungle::Move::swipeUp);
}

/// The layers are not held: a leap that is under way comes to its end. The rest of a wave doesn't come.
void Level43::addHand(jungle::Move move)
{
    for (const Layer* layer : {vineLayer, beeLayer})
        for (Node* node : layer->children())
            hold(node);
    cancel(&Level43::addBee);
    holdTimers();
    showCue(jungle::createHand(move, 0.75f, 0.7f * bgScale));
}

void Level43::dismissHint()
{
    isHintActive ? disableQuestion() : resumeEverythingOnScreen();
}
