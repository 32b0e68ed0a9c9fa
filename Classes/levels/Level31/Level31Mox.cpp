/*
 * Puts Mox together from his picture, a helmet and a rocket flame, and moves him. Jump and duck
 * each run a sequence whose last step calls startIdleAnimation, so he goes back to idling without
 * help from the level.
 */
#include "levels/Level31/Level31Mox.h"

#include "GVLevel.h"
#include "levels/Level31/Level31Pieces.h"

namespace {

constexpr int glowTag = 399965307;

}

bool Level31Mox::init()
{
    if (!Sprite::init())
        return false;
    showLevel31Picture(this, "default.png");
    setAnchor(0, 0);
    GVLevel::addPicture(this, "helmet.png", 0, {0, 0}, 1, {0, -1});
    rocketSprite = RocketFlame::create(RocketFlame::slow);
    rocketSprite->setScale(1.5f);
    add(rocketSprite, -1);
    return true;
}

void Level31Mox::startIdleAnimation()
{
    stopActions();
    run(loop::frames({"default.png", "idle1.png", "idle2.png"}, 0.2f));
}

void Level31Mox::startJumpAnimation()
{
    stopActions();
    run(act::frames({"jump1.png", "jump2.png", "jump3.png", "jump1.png"}, 0.2f));
    // Both targets are read now, so a jump has to start from where he stands: begun 60 points up,
    // it would also end there.
    run(act::sequence(act::moveTo(0.2f, position() + Vec2{0, 120}), act::moveTo(0.2f, position()), act::call([this] { startIdleAnimation(); })));
    GVLevel::playEffect("jump2.mp3");
}

void Level31Mox::startDuckAnimation()
{
    const auto [x, y] = position();
    // He sinks fast and rises slowly: from a y of 80 to 40 in 0.1 seconds, and back in a full
    // second.
    run(act::sequence(act::moveTo(0.1f, {x, 0.5f * y}), act::moveTo(1, {x, y}), act::call([this] { startIdleAnimation(); })));
}

void Level31Mox::addMoxBackgroundGlow()
{
    effect::glow(this, {.place = at(0.5f, 0.65f), .height = 1.65f * size().height, .tag = glowTag});
}

void Level31Mox::removeBackgroundGlow()
{
    removeChild(glowTag);
}

void Level31Mox::animateRocket()
{
    rocketSprite->setPosition(0.125f * boundingBox().width, 0.36f * boundingBox().height);
    rocketSprite->light();
}
