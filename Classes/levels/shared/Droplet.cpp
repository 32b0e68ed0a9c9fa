/*
 * Shows a pulsing drop that moves down to a fixed height, then splashes and removes itself. The
 * fall is an action started by setFallSpeed, while update merely watches the height. The picture
 * is a child, so the splash frames run on it while the drop goes on pulsing and falling.
 */
#include "levels/shared/Droplet.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "actors/Loops.h"

namespace {

constexpr float waterLevel = 30;
constexpr const char* looks[] = {"Level2-dropgood.png", "Level2-dropbad.png", "IconBrain.png"};

}

bool Droplet::init(Vec2 position, DropType type)
{
    if (!Sprite::init())
        return false;
    logLine("Droplet Position - X : %f  Y : %f", position.x, position.y);
    setAnchor(0, 0);
    setPosition(position);
    dropType = type;
    sheets().add("Level2.plist");
    picture = GVSingleton::createCenteredSprite(looks[type]);
    add(picture);
    run(act::forever(act::sequence(act::easeElasticInOut(act::scaleTo(0.5f, 0.9f, 1.2f), 1), act::scaleTo(0.5f, 1))));
    startUpdate();
    return true;
}

void Droplet::setScaleOnChildren(float scale)
{
    setScale(scale);
    // The endless pulse from init keeps setting the drop's own scale, so the picture's is the one
    // that lasts.
    picture->setScale(scale);
}

void Droplet::setFallSpeed(bool slow, bool fast)
{
    // Slow wins if both are set.
    const float seconds = slow ? 12 : fast ? 1.5f : GVSingleton::getRandomIntegerBetween(2, 5);
    setSize(picture->size());
    run(act::speed(act::moveTo(seconds, {position().x, waterLevel}), 1), fallTag);
}

void Droplet::update(float)
{
    if (finished || position().y > waterLevel)
        return;
    // Set before the splash, or the following updates would start it again while it plays.
    finished = true;
    playSplashAnimation();
    GVSoundManager::getInstance()->playSoundEffect("Level2-DropFall.mp3");
}

void Droplet::playSplashAnimation()
{
    picture->run(act::sequence(act::frames(pictures("Level2-splash%d.png", 0, 8), 0.03f), act::call([this] { fadeDroplet(); })));
}

void Droplet::fadeDroplet()
{
    finished = true;
    removeFromParent();
}
