/*
 * Builds the rider and moves him when the level says so. Two nodes split the work: hub carries the
 * place that counts, so rolls, hops and drops move it, while looks carries the pictures and the
 * landing bounce, which the tests must not see. A drop is begun by setMoveDown and then advanced
 * by repeated calls of moveDown until dropLeft is used up.
 */
#include "levels/Level55/Level55MoxRideLayer.h"

#include "GVLevel.h"

bool Level55MoxRideLayer::init(const Level55BGLayer* tower)
{
    if (!Layer::init())
        return false;
    stepHeight = tower->stepHeight();
    add(hub = Node::create());
    hub->add(looks = Node::create());
    looks->add(moxRig = Level51GVTSide::create());
    Sprite* seat = addWithFlash("Level55-MoxRide", {0, 0});
    wheelSprite = addWithFlash("Level55-Wheel", {0.5f, 0.5f});

    // The wheel becomes 0.4 of a step high: with a step of 200 and a picture of 160, the scale is
    // 0.5 and the wheel 80.
    const float rideScale = 0.4f * stepHeight / wheelSprite->size().height;
    wheelSprite->setScale(rideScale);
    wheelSize = wheelSprite->size() * rideScale;
    const auto [w, h] = wheelSize;
    hub->setPosition(0.5f * size().width + 0.25f * w, tower->rowY(1) + tower->platformHeight() + 0.5f * h);
    seat->setScale(rideScale);
    seat->setPosition(-0.42f * w, -0.41f * h);
    moxRig->setScale(1.1f * rideScale);
    moxRig->setPosition(0.005f * size().width + 0.18f * h - 0.25f * w, 0.12f * h);
    return true;
}

Sprite* Level55MoxRideLayer::addWithFlash(const std::string& name, Vec2 anchor)
{
    Sprite* sprite = GVLevel::addPicture(looks, name + ".png", 0, {}, 1, anchor);
    // As the sprite's child, the flash turns and scales with it.
    Sprite* flash = GVLevel::addPicture(sprite, name + "Flash.png", 0, {}, 1, {0, 0});
    flash->setOpacity(128);
    flash->setVisible(false);
    flashes.push_back(flash);
    return sprite;
}

Rect Level55MoxRideLayer::wheelBox() const
{
    return {hub->position() - Vec2{wheelSize.width, wheelSize.height} / 2, wheelSize};
}

void Level55MoxRideLayer::roll(float widths)
{
    const float half = wheelSize.width / 2;
    hub->setX(std::clamp(hub->position().x + widths * wheelSize.width, half, size().width - half));
    // Each call adds 30 degrees on top of the distance's share, so that even small rolls show: 0.1
    // widths turn the wheel by 33.
    wheelSprite->setRotation(wheelSprite->rotation() + 30 * widths + std::copysign(30.0f, widths));
    moxRig->setScaleX(std::copysign(moxRig->scaleX(), widths));
}

void Level55MoxRideLayer::jump()
{
    if (!getMoveDown())
        hub->run(act::jumpBy(0.8f, {}, 0.6f * stepHeight, 1), hopTag);
}

void Level55MoxRideLayer::setMoveDown()
{
    if (getMoveDown() || isMoxInJump())
        return;
    // A bounce cut off midway would leave the pictures beside the hub, so their height is reset
    // too.
    looks->stopActions();
    looks->setY(0);
    dropLeft = stepHeight;
    // Counted at the start, so during a drop this is already the row below.
    ++currentStep;
}

float Level55MoxRideLayer::moveDown()
{
    // Call only during a drop. The last stride is cut, so the sum is one step and dropLeft ends at
    // 0: with a step of 200 and a wheel of 80, 17 strides of 11.2 and one of 9.6.
    const float distance = std::min(0.14f * wheelSize.height, dropLeft);
    moveUp(-distance);
    dropLeft -= distance;
    if (getMoveDown())
        return distance;
    GVLevel::playEffect("Common-SFX-dirtlanding_half.wav");
    if (landingBounceEnabled) {
        const Vec2 bounce{0, 0.25f * wheelSize.height};
        looks->run(act::sequence(act::moveBy(0.1f, bounce), act::moveBy(0.1f, -bounce)));
    }
    return distance;
}

void Level55MoxRideLayer::animatePotion(float seconds)
{
    stopAnimatePotion();
    blink(0.3f);
    after(0.75f * seconds, &Level55MoxRideLayer::potionFaster);
}

void Level55MoxRideLayer::blink(float seconds)
{
    for (Sprite* flash : flashes) {
        flash->stopActions();
        flash->run(act::forever(act::sequence(act::show(), act::wait(seconds), act::hide(), act::wait(seconds))));
    }
}

void Level55MoxRideLayer::stopAnimatePotion()
{
    // Otherwise the pending speed-up would start the blinking again.
    cancel(&Level55MoxRideLayer::potionFaster);
    for (Sprite* flash : flashes) {
        flash->stopActions();
        flash->setVisible(false);
    }
}
