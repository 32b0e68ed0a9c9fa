/*
 * Moves the cloud and the lava from their own updates, without help from the level. The cloud is
 * scenery, but the lava's bounding box decides when a bird drowns, so changes to its scale or
 * position also change the difficulty.
 */
#include "levels/Level10/Level10Scenery.h"

#include "GVLevel.h"

// The cloud

bool Level10Cloud::init(float scale)
{
    if (!Sprite::init())
        return false;
    const auto [width, height] = stage().windowSize();
    setPicture("Level10-Cloud2.png");
    setScale(scale);
    direction = randomNumber() % 2 == 0 ? 1 : -1;
    setPosition(direction > 0 ? 0 : width, 0.95f * height);
    startUpdate();
    return true;
}

void Level10Cloud::update(float seconds)
{
    const Rect box = boundingBox();
    if (box.minX() >= stage().windowSize().width)
        direction = -1;
    else if (box.maxX() <= 0)
        direction = 1;
    setX(position().x + 10 * seconds * direction);
}

// The lava

bool Level10Lava::init()
{
    if (!Sprite::init())
        return false;
    const float width = stage().windowSize().width;
    setPicture("Level10-Lava.png");
    baseScale = width / size().width;
    setScale(2 * baseScale, 1.2f * baseScale);
    setAnchor(0.5f, 0);
    // Read after scaling, so a tenth of the scaled height shows at the start.
    setPosition(width / 2, -0.9f * boundingBox().height);
    return true;
}

void Level10Lava::update(float seconds)
{
    const auto [width, height] = stage().windowSize();
    const float breath = std::cos(2 * phase);
    // Between the two limits the direction stays as it was. The phase swings between about 0.16
    // and 0.21, roughly 0.8 seconds each way.
    if (breath < 0.91f || breath > 0.95f)
        phaseFalling = breath < 0.91f;
    phase += (phaseFalling ? -seconds : seconds) / 15;
    setScaleY(1.2f * baseScale * breath);

    // It is two windows wide, so between these ends it covers the one.
    const auto [x, y] = position();
    if (x <= 0 || x >= width)
        driftDirection = x <= 0 ? 1 : -1;
    const float rise = (height > 720 ? 8 : 4) * seconds;
    // The clamp puts the lava exactly on an end, where the test above turns it round, and the
    // upper limit of 0 keeps its lower edge from rising into view.
    setPosition(std::clamp(x + 10 * rise * driftDirection, 0.0f, width), std::min(y + rise, 0.0f));
}

Sprite* Level10Lava::addGlow()
{
    // Shield and potion share one place for a glow, so a new one replaces the old.
    removeGlow();
    return GVLevel::addPicture(this, "Level10-WhiteGlowLava.png", 0, {0, size().height}, 1, {0, 1});
}

void Level10Lava::enableShieldBooster()
{
    addGlow()->run(act::forever(act::sequence(act::fadeOut(0.25f), act::fadeIn(0.25f))));
}

void Level10Lava::enablePotionBooster()
{
    // 9.5 + 3 * 0.35 + 0.2 makes the 10.75 of potionSeconds; change them together.
    addGlow()->run(act::sequence(act::wait(9.5f), act::repeat(act::sequence(act::fadeOut(0.2f), act::fadeIn(0.15f)), 3), act::fadeOut(0.2f)));
}
