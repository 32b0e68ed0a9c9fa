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
    grantGrace(0);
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

void Level65::enableQuestion()
{
    GVLevel::enableQuestion();
    every(0.25f, &Level65::showHintOnceHeHangs);
    showHintOnceHeHangs();
}

void Level65::showHintOnceHeHangs()
{
    if (isInAir() || isDecided())
        return;
    cancel(&Level65::showHintOnceHeHangs);
    pauseActionsMonster();
    addHand(checkForHint());
}

void Level65::disableQuestion()
{
    GVLevel::disableQuestion();
    cancel(&Level65::showHintOnceHeHangs);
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
    add(jungle::createHand(move, 0.7f, 0.5f * bgScale), 100, handTag);
}

void Level65::pauseActionsMonster()
{
    for (const Layer* layer : {ropeLayer, monsterLayer})
        for (Node* node : layer->children())
            hold(node);
    cancel(&Level65::addMonsters);
}

/// The opening lesson goes on from a swipe to the tap. Its tap, and any move under a hint, is safe for half a second.
void Level65::leaveHand(bool byTap)
{
    if (!child(handTag))
        return;
    removeOpeningHand();
    resumeEverythingOnScreen();
    startMonsters();
    if (!byTap && !isHintActive)
        return addHand(jungle::Move::tap);
    disableQuestion();
    grantGrace(0.5f);
}

void Level65::removeOpeningHand()
{
    removeChild(handTag);
}
