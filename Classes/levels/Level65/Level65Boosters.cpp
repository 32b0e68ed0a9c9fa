#include "levels/Level65/Level65.h"

bool Level65::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterRocket)
        return currentMoxOnRope < lastRope - 1;
    return type != BoosterHint || currentMoxOnRope < lastRope || !isInAir();
}

/// Any booster that is taken in play also calls the monsters.
void Level65::disableAllBoosters()
{
    GVLevel::disableAllBoosters();
    if (comingBooster != BoosterNone)
        startMonsters();
}

/// For a second he flashes, and has a shield without glow and icon.
void Level65::enableRespawn()
{
    stopScrolling();
    resetMoxShield();
    updateMoxPosition(0);
    isShieldActive = true;
    boosterShieldUsed(1);
    mox->animateFlash();
    GVLevel::enableRespawn();
}

void Level65::disableShield()
{
    GVLevel::disableShield();
    mox->stopAnimateFlash();
}

void Level65::enableSloMo()
{
    GVLevel::enableSloMo();
    updateMonsterSpeed();
}

void Level65::disableSloMo()
{
    GVLevel::disableSloMo();
    updateMonsterSpeed();
}

// The rocket hops over half of the ropes that are left.

void Level65::enableRocket()
{
    GVLevel::enableRocket();
    rocketTargetRope = currentMoxOnRope + (lastRope - currentMoxOnRope) / 2;
}

/// It may leave him in a monster.
void Level65::disableRocket()
{
    GVLevel::disableRocket();
    grantGrace(1);
}

void Level65::rocketMovement()
{
    const float gap = gapAhead();
    if (!courseEndInView)
        runOnAll(scrollingNodes(), act::moveBy(0.25f, {-gap, 0}));
    playEffect("Common-SFX-jump2.wav");
    mox->setRotation(0);
    mox->run(act::sequence(act::moveBy(0.3f, {courseEndInView ? gap : 0, 0}), act::call([this] {
        playEffect("Common-SFX-Vine.mp3");
        restMox();
        ++currentMoxOnRope;
    })), hopTag);
}

// Hands: ropes and monsters wait for any move.

/// A finger that came down in the leap for whose end the hint waited has not seen it.
void Level65::enableQuestion()
{
    GVLevel::enableQuestion();
    finger.cancel();
    pauseActionsMonster();
    addHand(checkForHint());
}

/// Away from the nearest monster, as far as there is room.
jungle::Move Level65::checkForHint() const
{
    using enum jungle::Move;
    if (currentMoxOnRope == lastRope - 1)
        return tap;
    if (currentMoxOnRope == 0 || monsterLayer->childCount() == 0)
        return swipeUp;
    const auto distance = [this](const Node* monster) { return monsterLayer->pointToWorld(monster->position()).distance(mox->position()); };
    const float monsterY = std::ranges::min(monsters(), {}, distance)->position().y;
    const float moxY = mox->position().y;
    const float middle = 0.55f * size().height;
    if (std::abs(monsterY - moxY) < fullBoundingBox(mox).height / 2)
        return moxY <= middle ? swipeUp : swipeDown;
    if (monsterY < moxY)
        return monsterY <= middle ? swipeUp : swipeDown;
    return monsterY >= middle ? swipeDown : swipeUp;
}

void Level65::addHand(jungle::Move move)
{
    showCue(jungle::createHand(move, 0.7f, 0.5f * bgScale));
}

void Level65::pauseActionsMonster()
{
    for (const Layer* layer : {ropeLayer, monsterLayer})
        for (Node* node : layer->children())
            hold(node);
    cancel(&Level65::addMonsters);
}

/// The first lesson leads to the second, under which no monster comes.
void Level65::endHold()
{
    if (!isHolding())
        return;
    const bool isLesson = isFirstLesson();
    disableQuestion();
    isLesson ? addHand(jungle::Move::tap) : startMonsters();
}
