#include "levels/Level4/Level4.h"

#include "GVStorage.h"
#include "actors/Loops.h"

namespace {

constexpr int backWaterZ = 1, treeZ = 1, fishZ = 2, pillarZ = 3, frontWaterZ = 4, moxZ = 200;

/// x in shares of the window.
constexpr struct { const char* picture; float anchorX; float x; } course[] = {
    {"Level4-kolona1.png", 0,    0},
    {"Level4-kolona2.png", 0.5f, 0.28f},
    {"Level4-kolona3.png", 0.5f, 0.5f},
    {"Level4-kolona4.png", 0.5f, 0.686f},
    {"Level4-kolona5.png", 1,    1},
};

}

bool Level4::init()
{
    if (!GVLevel::init())
        return false;
    Sprite* background = addPicture(this, "Level4-background.jpg", 0, {size().width / 2, size().height / 2});
    bgScale = size().width / background->size().width;
    background->setScale(bgScale, std::max(bgScale, size().height / background->size().height));
    addWater("Common-waterwave_2.png", backWaterZ, 0.2f, 1, 120, 6);
    addWater("Common-waterwave_1.png", frontWaterZ, 0.3f, 1.25f, 255, 4);

    fishLayer = Layer::create();
    add(fishLayer, fishZ);
    addPlatforms();
    addMox();
    addBird();
    addWaterObjects();
    addBrain();
    return true;
}

/// A strip along the lower edge that sways to both sides.
void Level4::addWater(const std::string& picture, int z, float anchorY, float scale, uint8_t opacity, float period)
{
    const float sway = size().width / 12;
    Sprite* water = addPicture(this, picture, z, {size().width / 2 - sway, 0}, scale * bgScale, {0.5f, anchorY});
    water->setOpacity(opacity);
    water->run(loop::bob(period, {2 * sway, 0}));
}

void Level4::addPlatforms()
{
    const auto [width, height] = size();
    const float scale = 1.5f * bgScale * height / width;
    for (int i = 0; i <= lastPlatform; ++i) {
        const auto& [picture, anchorX, x] = course[i];
        pillars[i] = addPicture(this, picture, pillarZ, {x * width, 0}, scale, {anchorX, 0});
    }
    const Rect shore = pillars[lastPlatform]->boundingBox();
    tree = addPicture(this, "Common-tree.png", treeZ, {width / 1.3f, shore.maxY() - 0.2f * shore.width}, scale, {0, 0});
}

void Level4::addMox()
{
    hero = mox = Level51GVTSide::create();
    mox->setupInitialScale(1.3f * size().width);
    moxScaleX = mox->scaleX();
    add(mox, moxZ);
    moxSize = fullBoundingBox(mox).size();
    resetMox();
}

void Level4::addBird()
{
    const Rect crown = tree->boundingBox();
    bird = addPicture(this, "Level57-bird1.png", 0, {size().width / 1.22f, crown.maxY() - 0.12f * crown.width}, bgScale, {0.1f, 0});
    bird->setFlippedX(true);
    bird->run(act::forever(act::sequence(act::rotateBy(0.5f, 5), act::wait(0.5f), act::rotateBy(0.5f, -5))));
}

void Level4::addWaterObjects()
{
    const auto hop = [](float way) { return act::jumpBy(1.5f, {way, 0}, 5, 2); };
    Sprite* bottle = addPicture(this, "Common-bottle.png", pillarZ, {0.5f * size().width, 0}, bgScale, {0, 0});
    const float width = bottle->boundingBox().width;
    bottle->run(act::forever(act::sequence(hop(width), hop(-width))));
    addPicture(this, "Common-wheel.png", pillarZ, {size().width / 1.5f, 0}, bgScale, {0, 0})->run(act::forever(hop(0)));
}

Vec2 Level4::standingPoint(int platform) const
{
    const Rect pillar = pillars[platform]->boundingBox();
    const float y = pillar.maxY() + 0.4f * moxSize.height;
    // The outer ones are banks: he stands off their middle, and lower.
    if (platform == 0)
        return {std::trunc(0.65f * pillar.width), std::trunc(0.92f * y)};
    if (platform == lastPlatform)
        return {std::trunc(pillar.maxX() - pillar.width / 2.5f), std::trunc(0.92f * y)};
    return {std::trunc(pillar.midX()), std::trunc(y)};
}

// The run

void Level4::levelStart()
{
    GVLevel::levelStart();
    currentPlatform = previousPlatform = 0;
    resetMox();
    secondWaveAdded = false;
    quietSplashesLeft = 4;
    addEnemy(1);
    addTouchListener();
    startUpdate();
    if (!startsWith(BoosterRocket) && !startsWith(BoosterShield))
        enableQuestion();
}

void Level4::levelRestart()
{
    GVLevel::levelRestart();
    fishLayer->removeChildren();
    resetObjects();
    levelStart();
}

void Level4::resetMox()
{
    mox->stopActions();
    mox->stopAnimateWalk();
    mox->setupDefaultPositions();
    mox->setRotation(0);
    mox->setScaleX(moxScaleX);
    mox->setPosition(0.3f * pillars[0]->size().width, standingPoint(0).y);
}

void Level4::levelWon()
{
    openShop();
    GVLevel::levelWon();
}

/// The first time that the level is behind the player.
void Level4::openShop()
{
    if (GVStorage::isShopActivated() || GVStorage::getShopIntroPlay())
        return;
    GVStorage::setShopIntroPlay(true);
    GVStorage::setShopActivation(true);
    GVStorage::incrementBrainCount(30);
}
