/*
 * Drives the run step by step and turns swipes into moves. Each `update` measures the speed,
 * shifts the map's objects to the left with their contact checks, and then settles Mox's height. A
 * swipe sets no height itself: it starts a jump, whose state `moxRise` and `moxFall` carry on in
 * later steps, or a duck, which lasts as long as its tagged action. `runSpeed` links the parts,
 * and setting it to 0 at the hut halts the world while the updates can go on.
 */
#include "levels/Level51/Level51.h"

namespace {

constexpr float slowMotion = 1.5f;              // all takes so many times as long

}

void Level51::update(float seconds)
{
    if (isHolding())
        return;
    adjustWorldContent();
    // The 0 set at the hut must stay, as measuring again would set the world moving.
    if (runSpeed > 0)
        updateSpeed(seconds);
    if (isRocketActive && distanceCovered > rocketEndDistance)
        disableRocket();

    moveBees();
    // Comes before the distance is counted, so that the distance and the ground advance by the
    // same slowed speed.
    moveSlowPatches();
    distanceCovered += runSpeed;
    moveSpikeBlocks();
    for (Node* ground : groundObjects)
        moveMapObject(ground, 1);
    moveFlowers();
    moveVenusTraps();
    for (Node* palm : palms)
        moveMapObject(palm, 0.8f);
    for (Node* plant : plants)
        moveMapObject(plant, 1);
    moveBrains();

    if (tiledMap) {
        const MapObject& hut = tiledMap->object("hut", "344");
        // True once the hut's place on the map reaches the middle of the window: at 10000 points
        // and a width of 960, from a distance of just over 9520.
        if (!hut.name.empty() && hut.box.x * mapScale < distanceCovered + size().width / 2)
            endLevelSequence();
    }
    // Rising goes first, so the step that finds the top reached already begins the fall.
    moxRise();
    moxFall();
}

void Level51::updateSpeed(float seconds)
{
    // A fixed way for each step, whatever time it took, while `fallStep` follows the seconds. If
    // he is 100 wide, this is 6.8, about 4.5 in slow motion and 40.8 with the rocket. Slow motion
    // wins if both are active, and then the rocket does not steer him.
    runSpeed = 0.068f * mox->getBoundingBox().width;
    fallStep = 0.8f * size().height * seconds;
    if (isSlowMotionActive) {
        runSpeed /= slowMotion;
        fallStep /= slowMotion;
    } else if (isRocketActive) {
        runSpeed *= 6;
        rocketReaction();
    }
    setBackgroundSpeed();
}

/// A long drag makes several moves.
void Level51::onTouchMoved(const Touch& touch)
{
    // The finger is followed first, even while a rocket makes the swipe count for nothing.
    if (!finger.move(touch) || isRocketActive || isDecided())
        return;
    const Swipe swipe = finger.takeStep({.upright = 0.015f * size().height});
    if (swipe != Swipe::none && leaveLesson(swipe))
        swipe == Swipe::up ? moxJump() : moxDuck();
}

// Jumping and ducking

void Level51::moxJump()
{
    // The wind-up counts as jumping, so a second swipe cannot start another one.
    if (isJumping())
        return;
    jump = Jump::windUp;
    playEffect("Common-SFX-jump2.wav");
    mox->animateJump();
    run(act::sequence(act::wait(0.05f), act::call([this] {
        jump = Jump::rising;
        jumpStartY = mox->position().y;
    })), windUpTag);
}

void Level51::moxRise()
{
    if (jump != Jump::rising)
        return;
    const float risen = mox->position().y - jumpStartY;
    // The rise slows from 1.5 units at the start to nearly 0.45 at the top. The height is tested
    // before the move, so the last step may go a little beyond it.
    if (risen < jumpHeight())
        mox->setY(mox->position().y + fallStep * (1.5f - 1.05f * risen / jumpHeight()));
    else
        jump = Jump::falling;
}

/// Ground has no sides: he meets it only from above, and only that ends a jump.
void Level51::moxFall()
{
    // Also runs when he is not jumping, which keeps him on the ground and drops him where it ends.
    // With a rocket, `rocketReaction` sets his height.
    if (isRocketActive || jump == Jump::rising)
        return;
    const float step = fallStep * (0.6f + 0.4f * mox->position().y / (jumpStartY + jumpHeight()));
    const float drop = isSlowMotionActive ? 0.9f * step : step;
    const Rect body = mox->getBoundingBox();
    // Reaches from the drop below his lower edge to about a step above it, so that a quick fall
    // does not skip the thin top of the ground. With an edge at 100 and a step of 10, it spans 90
    // to 110.
    const Rect feet{body.x, body.y - drop, body.width, 2 * step};

    const auto ground = std::ranges::find_if(groundObjects, [&](const Node* piece) { return piece->parent() && topBand(piece).intersects(feet); });
    const bool isCarried = ground != groundObjects.end();
    mox->setY(std::max(groundLevelY, isCarried ? standingY(*ground) : mox->position().y - drop));
    if (isCarried && jump == Jump::falling) {
        jump = Jump::none;
        jumpStartY = -1;
        if (!isDecided() || runSpeed == 0)      // not out of his death
            mox->stopAnimateJump(true);
    }
}

Rect Level51::topBand(const Node* ground)
{
    const Rect box = ground->boundingBox();
    return {box.x, box.y + 0.9f * box.height, box.width, 0.1f * box.height};
}

void Level51::moxDuck()
{
    if (isDucking())
        return;
    // A duck takes 1 second, 1.5 in slow motion, and two thirds with a rocket.
    const float seconds = (isSlowMotionActive ? slowMotion : 1) / (isRocketActive ? 1.5f : 1);
    mox->animateDuck(seconds);
    // This action is what `isDucking` looks for. Stopping it by its tag ends the duck and also
    // drops the return to walking.
    mox->run(act::sequence(act::wait(seconds), act::call([this] {
        if (!isRocketActive)
            mox->animateWalk();
    })), duckTag);
}

// The hut

void Level51::endLevelSequence()
{
    const Node* hut = groundObject(hutTag);
    if (isDecided() || !hut)
        return;
    runSpeed = 0;
    setBackgroundSpeed();
    const auto enter = [this] {
        mox->stopAnimateWalk();
        mox->stopAnimateShield();
        mox->stopAnimatePotion();
        mox->stopAnimateRocket();
        GVSoundManager::getInstance()->stopBackground();
        playEffect("Common-SFX-music_win.wav");
        inGameTopBar->pauseTime();
        mox->fadeOut(0.1f);
    };
    const Vec2 door = hut->position() - Vec2{hut->boundingBox().width / 4, 0};
    mox->run(act::sequence(act::moveTo(0.5f, door), act::call(enter)));
    // Just after the walk of 0.5 and the fade of 0.1 are over.
    win(0.61f);
}
