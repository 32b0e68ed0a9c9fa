/*
 * Builds the lake scene once and puts it back to its start for each run. loadWorldDetails() needs
 * its order: the lake comes first because it gives the scale and makes bird, tree and arrow, and
 * the pillars come before Mox, who is placed on one of them. levelStart() then sets Mox on the
 * first pillar and sends the first wave of fish, while clearRun() removes the fish and hides
 * brains and arrow.
 */
#include "levels/Level4/Level4.h"

#include "GVStorage.h"
#include "levels/shared/PlayWidth.h"

namespace {

constexpr int moxZ = 200;
constexpr float bankHeight = 0.92f;

constexpr Lake::Water frontWater{.x = 0.5f, .sway = 1 / 12.0f, .scale = 1.25f, .anchorY = 0.3f};
constexpr Lake::Water backWater{.x = 0.5f, .sway = 1 / 12.0f, .scale = 1, .anchorY = 0.2f};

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
    lake = Lake::create();
    add(lake);
    lake->addWater(frontWater, backWater);
    fishLayer = Layer::create();
    add(fishLayer, Lake::fishZ);
    addPlatforms();
    addMox();
    addBird();
    lake->addWaterObjects(0.5f * size().width);
    exitArrow = lake->addExit(size().width);
    // Last, because the first brain is placed above the first pillar through positionByTag(),
    // which needs both pillars and Mox.
    addBrain();
}

void Level4::addPlatforms()
{
    for (int i = 0; i <= lastPlatform; ++i) {
        const auto& [picture, anchorX, x] = course[i];
        pillars[i] = addPicture(this, picture, Lake::pillarZ, {x * size().width, 0}, lake->pillarScale(), {anchorX, 0});
    }
}

void Level4::addMox()
{
    hero = mox = LakeMox::create();
    add(mox, moxZ);
    resetMox();
}

/// The bank grows with the window's height, so in a long one tree and bird keep near the right edge.
void Level4::addBird()
{
    const float extra = size().width - playWidth();
    // With a window of 1000 points and a play width of 800, extra is 200 and the tree gets x = 200
    // + 615 = 815.
    const Rect tree = lake->addTree(extra + playWidth() / 1.3f, pillars[lastPlatform]->boundingBox());
    lake->addBird(extra + playWidth() / 1.22f, tree);
}

Vec2 Level4::positionByTag(int tag) const
{
    return mox->placeOn(pillars[tag], bankHeight);
}

// The run

void Level4::levelStart()
{
    GVLevel::levelStart();
    currentPlatform = previousPlatform = 0;
    resetMox();
    // Left set, it would keep jumpTo() from sending the second wave in this run.
    secondWaveAdded = false;
    lake->calm();
    addEnemy(1);
    if (!startsWith(BoosterRocket) && !startsWith(BoosterShield))
        enableQuestion();
}

void Level4::clearRun()
{
    fishLayer->removeChildren();
    resetObjects();
    exitArrow->setShown(false);
}

void Level4::resetMox()
{
    mox->stand(mox->startOn(pillars[0], bankHeight));
}

void Level4::levelWon()
{
    openShop();
    GVLevel::levelWon();
}

/// The first time that the level is behind the player.
void Level4::openShop()
{
    // Winning and skipping both lead here. Either flag ends the method, so the 30 brains are not
    // given again while one is set.
    if (GVStorage::isShopActivated() || GVStorage::getShopIntroPlay())
        return;
    GVStorage::setShopIntroPlay(true);
    GVStorage::setShopActivation(true);
    GVStorage::incrementBrainCount(30);
}
