/*
 * Each step of update() sets the cave's speed, scrolls it past Mox, who keeps his place a fifth of
 * the way across the window, and turns the scan of what touches him into a new pace, a brain, a
 * loss or a win. A touch becomes a jump only when it is lifted, and the jump's last action starts
 * the walk again. Cave and rig are replaced for each run, so no pointer to them may outlive
 * clearRun().
 */
#include "levels/Level23/Level23.h"

namespace {

constexpr int moxTag = 98765;

// Speed values
constexpr float normalSpeed = 0.85f, slowMatSpeed = 1.32f, fastMatSpeed = 0.6f;
// These are seconds for a quarter of the window, so a smaller value is a faster run: 0.08 passes
// about 3.1 windows a second, 1.8 only 0.14.
constexpr float slowMotionSpeed = 1.8f, rocketSpeed = 0.08f, landingSpeed = 0.6f;

}

bool Level23::init()
{
    if (!GVLevel::init())
        return false;
    setLevelDetails();
    return true;
}

void Level23::setLevelDetails()
{
    levelNormalMoveSpeed = normalSpeed;
    add(world = Level23BG::create());
    hero = moxRig = Level51GVTSide::create();
    moxRig->setupInitialScale(2 * size().width);
    add(moxRig, 0, moxTag);
    moxRig->setPosition(moxSpot(0.1f) + Vec2{0, 0.5f * fullBoundingBox(moxRig).height});
}

void Level23::purgeLevel()
{
    moxRig->removeFromParent();
    world->removeFromParent();
}

// The run

void Level23::levelStart()
{
    GVLevel::levelStart();
    startWalking();
    if (!hasStartBooster())
        enableQuestion();
}

void Level23::clearRun()
{
    // The old nodes must go first, as setLevelDetails() overwrites the pointers to them.
    purgeLevel();
    setLevelDetails();
}

void Level23::levelLost()
{
    moxRig->stopActions();
    moxRig->resetPositions();                   // ends the pictures of his move
    moxRig->animateDeath();
    playEffect("Common-SFX-hitobstacle.wav");
    GVLevel::levelLost();
}

void Level23::update(float seconds)
{
    world->setSpeed(speedValue());
    world->scroll(seconds);
    const Level23BG::Scan scan = world->checkCollision(moxRig);
    crossMat(scan.mat);
    if (scan.brain)
        brainCollectAnimation(*scan.brain);
    if (scan.shouldDie)
        checkDeathConditions();
    // The touch handled above may just have lost the run, and then the same step must not win it
    // or show a hint.
    if (isDecided())
        return;
    if (isHintActive && !shownCue() && needsHand())
        showHint();
    if (scan.isComplete)
        win();
    else if (isRocketActive && !isLanding() && world->rocksCrossed() >= rocketTargetRocks)
        landRocket();
}

void Level23::checkDeathConditions()
{
    // Grace is tried before the shield, so a touch within it leaves the shield unspent.
    if (hasGrace())
        grantGrace(0);
    else if (isShieldActive)
        boosterShieldUsed();
    else if (!isPotionActive && !isRocketActive)
        lose();
}

// The pace

float Level23::speedValue() const
{
    // Asked before the rocket, whose flag still holds while update() is landing him.
    if (isLanding())
        return landingSpeed;
    if (isRocketActive)
        return rocketSpeed;
    return isSlowMotionActive ? slowMotionSpeed : levelNormalMoveSpeed;
}

void Level23::crossMat(Level23BG::Mat mat)
{
    const float matSpeed = mat == Level23BG::Mat::fast ? fastMatSpeed : slowMatSpeed;
    // A mat's pace stays after he has left it. The test for an equal speed also keeps the sound
    // from starting again at each step on the same mat.
    if (mat == Level23BG::Mat::none || isRocketActive || isSlowMotionActive || levelNormalMoveSpeed == matSpeed)
        return;
    levelNormalMoveSpeed = matSpeed;
    if (mat == Level23BG::Mat::fast)
        playEffect("Common-SFX-speedUp.wav");
}

void Level23::startWalking()
{
    if (!isOnFoot())
        return;
    world->startMovement();
    moxRig->animateWalk();
}

void Level23::stopWalking()
{
    world->stopMovement();
    moxRig->stopAnimateWalk();
}

// Taps

bool Level23::onTouchBegan(const Touch& touch)
{
    const std::optional<Vec2> brain = world->checkCollisionWithBrain(touch.location);
    if (brain)
        brainCollectAnimation(*brain);
    jumpPending = !brain;
    return true;
}

void Level23::onTouchEnded(const Touch&)
{
    if (jumpPending)
        startJump();
}

float Level23::riseSeconds() const
{
    // If this gives 0.5 s, slow motion makes it 0.71 s and a fast mat 0.36 s, since 0.6 is below
    // 0.8; the normal and the slow mat's pace leave it alone.
    const float seconds = 80 * world->pictureScale() / moxRig->getBoundingBox().width;
    if (isSlowMotionActive)
        return seconds / 0.7f;
    return levelNormalMoveSpeed < 0.8f ? 0.72f * seconds : seconds;
}

void Level23::startJump()
{
    if (!isOnFoot() || isHintNew())
        return;
    // This has to come before the jump runs: disableQuestion() calls startWalking(), which does
    // nothing once he is jumping.
    if (isHintActive)
        disableQuestion();
    const float seconds = riseSeconds();
    const Vec2 up{0, 0.375f * size().height};
    moxRig->run(act::sequence(act::wait(0.1f), act::easeQuartOut(act::moveBy(seconds, up)), act::easeQuadIn(act::moveBy(0.8f * seconds, -up)),
                              act::call([this] { moxFall(); })), jumpTag);
    moxRig->animateJump();
    playEffect("Common-SFX-jump2.wav");
}

void Level23::moxFall()
{
    // The call comes from inside the jump's own sequence, so that must be stopped first; otherwise
    // isOnFoot() is still false and startWalking() returns at once.
    moxRig->stopActions(jumpTag);
    moxRig->stopAnimateJump(true);
    startWalking();
}
