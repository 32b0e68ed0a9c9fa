#include "levels/Level4/Level4.h"

#include "GVStorage.h"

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
    loadWorldDetails();
    return true;
}

void Level4::loadWorldDetails()
{
    Level4BG* background = Level4BG::create();
    background->initWithBG();
    add(background);
    addSwayingLayer(frontWaterZ, 2)->addWater1();
    addSwayingLayer(backWaterZ, 3)->addWater2();
    fishLayer = Layer::create();
    add(fishLayer, fishZ);
    addPlatforms();
    addMox();
    addBird();
    addWaterObjects();
    addBrain();
}

Level4BG* Level4::addSwayingLayer(int z, float seconds)
{
    Level4BG* layer = Level4BG::create();
    const Vec2 way{size().width / 12, 0};
    layer->run(act::forever(act::sequence(act::moveTo(seconds, way), act::moveTo(seconds, -way))));
    add(layer, z);
    return layer;
}

void Level4::addPlatforms()
{
    const auto [width, height] = size();
    const float scale = 1.5f * Level4BgScale * Level4HeightRation;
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
    collisionProbe = fullBoundingBox(mox).size();
    moxStartPosition = {0.3f * pillars[0]->size().width, positionYByTag(0)};
    resetMox();
}

void Level4::addBird()
{
    const Rect crown = tree->boundingBox();
    bird = addPicture(this, "Level57-bird1.png", 0, {size().width / 1.22f, crown.maxY() - 0.12f * crown.width}, Level4BgScale, {0.1f, 0});
    bird->setFlippedX(true);
    bird->run(act::forever(act::sequence(act::rotateBy(0.5f, 5), act::wait(0.5f), act::rotateBy(0.5f, -5))));
}

void Level4::addWaterObjects()
{
    const auto hop = [](float way) { return act::jumpBy(1.5f, {way, 0}, 5, 2); };
    Sprite* bottle = addPicture(this, "Common-bottle.png", pillarZ, {0.5f * size().width, 0}, Level4BgScale, {0, 0});
    const float width = bottle->boundingBox().width;
    bottle->run(act::forever(act::sequence(hop(width), hop(-width))));
    addPicture(this, "Common-wheel.png", pillarZ, {size().width / 1.5f, 0}, Level4BgScale, {0, 0})->run(act::forever(hop(0)));
}

/// The outer pillars are banks: Mox stands off their middle, and lower.
float Level4::positionXByTag(int tag) const
{
    const Rect pillar = pillars[tag]->boundingBox();
    return std::trunc(tag == 0 ? 0.65f * pillar.width : tag == lastPlatform ? pillar.maxX() - pillar.width / 2.5f : pillar.midX());
}

float Level4::positionYByTag(int tag) const
{
    const float y = pillars[tag]->boundingBox().maxY() + 0.4f * collisionProbe.height;
    return std::trunc(tag == 0 || tag == lastPlatform ? 0.92f * y : y);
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
    while (child(splashTag))
        removeChild(splashTag);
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
    mox->setPosition(moxStartPosition);
    flipMox(false);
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
