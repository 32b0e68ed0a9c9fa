#include "levels/Level65/Level65.h"

namespace {

constexpr float crawlStep = 0.2f, highest = 0.7f, lowest = 0.25f;      // in heights of the window

}

void Level65::onTouchMoved(const Touch& touch)
{
    if (!finger.move(touch) || isDecided())
        return;
    const Swipe step = finger.takeStep({.upright = 0.04f * size().height});
    if (step == Swipe::none)
        return;
    endHold();
    step == Swipe::up ? moveMoxUp() : moveMoxDown();
}

void Level65::onTouchEnded(const Touch& touch)
{
    if (!finger.lift(touch) || !finger.isTap() || isDecided())
        return;
    const bool onlyLeadsOn = isFirstLesson();
    endHold();
    if (onlyLeadsOn)
        return;
    if (shownCue()) {                           // the second lesson's tap
        resumeEverythingOnScreen();
        grantGrace(1);
    }
    moveMoxForward();
}

void Level65::update(float)
{
    checkCatch();
    if (isHolding())                            // the ropes stand, but may still be scrolling
        updateMoxPosition(0);
    else if (currentMoxOnRope == 2)
        startMonsters();
    extendCourse();
    checkBrainCollision();
    checkMonsterCollision();
    if (isRocketActive)
        currentMoxOnRope < rocketTargetRope ? moveMoxForward() : disableRocket();
}

// On a rope

/// Only his x follows the swing; it runs ahead by what he would make in `step`.
void Level65::updateMoxPosition(float step)
{
    if (isRocketActive || isDecided() || isInAir())
        return;
    const Level65Rope* rope = ropes[currentMoxOnRope];
    const Vec2 old = mox->position();
    const Vec2 moxTarget = ropeLayer->pointToWorld(rope->getPositionforMox(old));
    mox->setRotation(rope->getRotationForMox(old));
    mox->setPosition(moxTarget + (moxTarget - old) * step);
}

void Level65::moveMoxUp()
{
    crawlTo(std::min(mox->position().y + crawlStep * size().height, highest * size().height));
}

void Level65::moveMoxDown()
{
    crawlTo(std::max(mox->position().y - crawlStep * size().height, lowest * size().height));
}

void Level65::crawlTo(float y)
{
    mox->stopActions(crawlTag);
    mox->run(act::sequence(act::moveBy(0.2f, {0, y - mox->position().y}), act::call([this] { restMox(); })), crawlTag);
    mox->startCrawling(0.2f);
}

void Level65::restMox()
{
    mox->stopCrawling();
    mox->resetPositions();
}

// The leap: he rises and falls on the spot while the course passes, down to below the window unless a rope catches him.

void Level65::moveMoxForward()
{
    if (isInAir())
        return;
    const auto [width, height] = size();
    if (currentMoxOnRope == lastRope) {
        mox->run(act::sequence(act::jumpBy(0.25f, {0.25f * width, -0.1f * height}, 0.1f * height, 1), act::call([this] { win(); })), leapTag);
    } else if (isRocketActive) {
        return rocketMovement();
    } else {
        runOnAll(scrollingNodes(), act::moveBy(0.4f, {-gapAhead(), 0}));
        playEffect("Common-SFX-jump2.wav");
        const Vec2 end{mox->position().x + (courseEndInView ? 0.4f * width : 0), -0.35f * height};
        mox->run(act::sequence(act::jumpTo(0.6f, end, 0.35f * height, 1), act::call([this] { leapMissed(); })), leapTag);
    }
    mox->startJump(0.5f);
}

void Level65::checkCatch()
{
    if (!mox->isRunning(leapTag))
        return;
    const auto catches = [this](const Level65Rope* rope) { return rope->catches(mox->position()); };
    const auto rope = std::find_if(ropes.begin() + currentMoxOnRope + 1, ropes.end(), catches);
    if (rope == ropes.end())
        return;
    currentMoxOnRope = (*rope)->tag();
    playEffect("Common-SFX-Vine.mp3");
    mox->stopActions(leapTag);
    restMox();
    if (isRocketActive && currentMoxOnRope >= rocketTargetRope)     // the leap has left it no hop
        returnBooster(BoosterRocket);
}

void Level65::leapMissed()
{
    const bool isSafe = isRocketActive || hasGrace();
    if (!isSafe && !isShieldActive && !isPotionActive) {
        playEffect("Common-SFX-hitobstacle.wav");
        return lose();
    }
    if (!isSafe)
        hurtMox();
    resetMoxShield();
}

void Level65::hurtMox()
{
    playEffect("misc_soundhurt.mp3");
    boosterShieldUsed(1);
}

/// Back on his rope, which comes back into the window. No monster that happens to be there hurts him.
void Level65::resetMoxShield()
{
    grantGrace(0.5f);
    placeMox();
    const float x = 0.3f * size().width - ropes[currentMoxOnRope]->position().x;
    ropeLayer->setX(x);
    monsterLayer->setX(x);
}
