/*
 * Draws the cave, scrolls it and tests Mox against its two hanging spikes. worldDetailUpdate moves
 * the background, the scenery and the spikes and then sets an unseen hit box on each spike;
 * checkingBoundingBoxes compares those boxes with his. createObstacleSpike has to run before the
 * first update, which reads the spikes' sprites.
 */
#include "levels/Level31/Level31.h"

#include "GVSoundManager.h"

namespace {

constexpr int floorRockZ = 1, roadZ = 2, ceilingRockZ = 36, spikeZ = 40, hitBoxZ = 100;

/// x in shares of the window; `more` is added to the usual scale.
constexpr struct { bool hangs; float x; float more; } scenery[] = {
    {true,  0.25f, 0},
    {true,  0.5f,  -0.3f},
    {true,  0.75f, 0},
    {false, 0.22f, 0.1f},
    {false, 0.48f, 0.2f},
    {false, 0.82f, 0.05f},
};

// The cast drops the fraction: 2 to 4 gives 2 or 3, and 4 only if the draw lands exactly on its
// upper end.
int drawSlot(float low, float high)
{
    return static_cast<int>(GVLevel::randomFloat(low, high));
}

}

void Level31::loadWorldDetails()
{
    const auto [width, height] = size();
    background = Backdrop::create("Level31Background.png", Backdrop::repeated);
    background->stretchOverWindow();
    add(background);
    Sprite* road = addPicture(this, "road_long.png", roadZ, {0, -10}, 1, {0, 0});
    road->setScale(width / road->size().width);

    // loadCarts measures carSize, so the cars come first. A car's width is a share of the
    // window's, so the scale is the same everywhere: 1000 and 190 give 0.53, and so do 2000 and
    // 380.
    const float scale = 0.1f * width / carSize.width;
    for (const auto& [hangs, x, more] : scenery) {
        rocks.push_back(addPicture(this, "rock0.png", hangs ? ceilingRockZ : floorRockZ, {x * width, hangs ? height : 0}, scale + more, {0, 0}));
        rocks.back()->setRotation(hangs ? 180 : 0);
    }
}

void Level31::createObstacleSpike()
{
    for (Spike& spike : spikes) {
        if (spike.rock) {
            spike.rock->removeFromParent();
            spike.hitBox->removeFromParent();
        }
        spike.rock = Level31Spike::create({drawSlot(2, 5) * size().width, size().height});
        spike.rock->setScale(0.64f * size().height / spike.rock->size().height);
        add(spike.rock, spikeZ);
        spike.hitBox = addPicture(this, "kolona.png", hitBoxZ, {});
        spike.hitBox->setScale(0.1f, 0.55f * spike.rock->scaleY());
        spike.hitBox->setVisible(false);
    }
    const auto& [first, second] = spikes;
    // Places are whole windows, so an exact comparison finds two equal draws. One width of room is
    // enough here, since the first moveSpikes widens it to two.
    if (second.rock->position() == first.rock->position())
        second.rock->setX(first.rock->position().x + first.rock->boundingBox().width);
    placeHitBoxes();
}

void Level31::worldDetailUpdate()
{
    background->scrollBy({-scrollSpeed(), 0});
    for (Sprite* rock : rocks) {
        const float x = rock->position().x - scrollSpeed();
        rock->setX(x < -rock->boundingBox().width ? 1.25f * size().width : x);
    }
    moveSpikes();
    placeHitBoxes();
}

/// One that has left comes in again, never closer to the other than twice its width.
void Level31::moveSpikes()
{
    auto& [first, second] = spikes;
    const float window = size().width;
    const float rockWidth = first.rock->boundingBox().width;
    float firstX = first.rock->position().x - spikePace * scrollSpeed();
    float secondX = second.rock->position().x - spikePace * scrollSpeed();
    // A rock lies to the left of its position, so below 0 it is wholly out of sight.
    if (firstX < 0) {
        first.slot = drawSlot(2, 4);
        firstX = first.slot * window;
    }
    if (secondX < 0) {
        second.slot = drawSlot(2, 4);
        // With a window of 1000 and rocks of 150, slot 2 for both gives 2000 and 2225, which the
        // spacing below widens to 2300.
        secondX = second.slot == first.slot && firstX >= window ? firstX + 1.5f * rockWidth : second.slot * window;
    }
    if (secondX > firstX)
        secondX = std::max(secondX, firstX + 2 * rockWidth);
    else if (firstX > secondX)
        firstX = std::max(firstX, secondX + 2 * rockWidth);
    first.rock->setX(firstX);
    second.rock->setX(secondX);
}

void Level31::placeHitBoxes()
{
    for (const Spike& spike : spikes) {
        const Rect box = spike.rock->boundingBox();
        spike.hitBox->setPosition(spike.rock->position() + Vec2{-0.55f * box.width, 0.05f * box.height});
    }
}

void Level31::checkingBoundingBoxes()
{
    if (isPotionActive || isRocketActive || hasGrace())
        return;
    const Rect body = moxRig->boundingBox();
    const auto hit = std::ranges::find_if(spikes, [&](const Spike& spike) { return spike.hitBox->boundingBox().intersects(body); });
    // A shield that has taken a hit lasts until Mox is clear of the spikes, and ends here.
    if (hit == spikes.end() || isDecided()) {
        if (shieldedSpike)
            disableShield();
        return;
    }
    // The spike that he is passing overlaps him for many steps, but must count once.
    if (&*hit == shieldedSpike)
        return;

    GVSoundManager::getInstance()->stopAllEffects();
    playEffect("lvl31_hitobstacle.mp3");
    if (!isShieldActive || shieldedSpike)
        return lose();
    // The glow goes at once, while the shield itself stays on and shieldedSpike marks the rock
    // that he may pass.
    shieldedSpike = &*hit;
    showShield(false);
    removeBoosterButtonAnimation(BoosterShield);
}
