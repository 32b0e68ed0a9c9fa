/*
 * Places Mox on the lake's platforms and plays his hops, his walk off and his fall into the water.
 * `placeOn` and `startOn` only compute a place; `stand` and `hopTo` take him there. Distances that
 * depend on his size use `bodyBox`.
 */
#include "levels/shared/LakeMox.h"

#include "FullBoundingBox.h"
#include "GVSoundManager.h"

bool LakeMox::init()
{
    if (!Level51GVTSide::init())
        return false;
    setupInitialScale(1.3f * stage().windowSize().width);
    // Measured once, before he is flipped or moved, so that his pose and direction don't alter the
    // places worked out later.
    bodyBox = fullBoundingBox(this);
    return true;
}

/// In a small window the left bank reaches far out: there he keeps off the fish beside it.
Vec2 LakeMox::placeOn(const Sprite* platform, float bankHeight) const
{
    const Rect box = platform->boundingBox();
    Vec2 place{platform->position().x, box.maxY() + 0.4f * bodyBox.height};
    // The anchor tells a bank from a pillar: 0 is the left bank, 1 the right. For a left bank 200
    // wide in a window 1000 wide, x is the smaller of 130 and 110.
    if (platform->anchor().x == 0)
        place = {std::min(0.65f * box.width, 0.11f * stage().windowSize().width), bankHeight * place.y};
    else if (platform->anchor().x == 1)
        place = {box.maxX() - 0.4f * box.width, bankHeight * place.y};
    return {std::trunc(place.x), std::trunc(place.y)};
}

Vec2 LakeMox::startOn(const Sprite* bank, float bankHeight) const
{
    const float wholeInSight = 0.044f * stage().windowSize().width;     // he grows with the window, his place in the picture doesn't
    return {std::max(0.3f * bank->size().width, wholeInSight), placeOn(bank, bankHeight).y};
}

void LakeMox::stand(Vec2 place)
{
    // Also drops the landing call of a hop in progress, so its `landed` doesn't run after he has
    // been put elsewhere.
    stopActions();
    stopAnimateWalk();
    setupDefaultPositions();
    setRotation(0);
    setPosition(place);
    flip(false);
}

void LakeMox::flip(bool left)
{
    // Replaces only the sign, so turning him to the side he already faces changes nothing.
    setScaleX(std::copysign(scaleX(), left ? -1.0f : 1.0f));
}

void LakeMox::hopTo(Vec2 place, float seconds, const std::function<void()>& landed)
{
    const auto land = [=, this] {
        stopAnimateJump(false);
        landed();
    };
    animateJump();
    run(act::sequence(act::jumpTo(seconds, place, 0.2f * stage().windowSize().height, 1), act::call(land)));
}

void LakeMox::walkOff(float bodies)
{
    flip(false);
    animateWalk();
    run(act::moveBy(3, {bodies * bodyBox.width, 0}));
}

void LakeMox::sink(float secondsToHit)
{
    // A hop cut off here never calls its `landed`, so a level can't take the fall for a landing.
    stopActions();
    run(act::sequence(act::wait(secondsToHit), act::call([this] { hit(); })));
    run(act::together(act::moveTo(0.4f, {position().x, -0.1f * stage().windowSize().height}), act::rotateTo(0.4f, 180)));
}

void LakeMox::hit()
{
    resetPositions();                           // ends the pictures of his jump
    animateDeath();
    GVSoundManager::getInstance()->playHitObstacleSound();
}
