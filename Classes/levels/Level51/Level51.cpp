#include "levels/Level51/Level51.h"

#include "GVSingleton.h"

namespace {

constexpr int moxZ = 10;

constexpr struct { int seconds; int coins; } rewards[] = {{112, 40}, {114, 35}, {118, 30}, {122, 25}};
constexpr int leastCoins = 20;

Sprite* createPicture(const std::string& name, float height)
{
    Sprite* sprite = GVSingleton::createCenteredSprite(name);
    sprite->setScale(height / sprite->size().height);
    return sprite;
}

float mapScaleFor(Size window)
{
    Vec2 ratio{window.width / 960, window.height / 640};
    float scale = ratio.x * ratio.y;
    while (ratio.x > 2 || ratio.y > 2) {
        scale /= 2;
        ratio *= 0.5f;
    }
    return scale;
}

}

bool Level51::init()
{
    if (!GVLevel::init())
        return false;
    options.winJingle = "";                     // it plays at the hut's door
    screenSpan = std::floor(size().width / 960) * 960;
    mapScale = mapScaleFor(size());
    logLine("w:%f,h:%f", size().width, size().height);
    loadWorldDetails();
    return true;
}

void Level51::loadWorldDetails()
{
    runSpeed = 1;
    distanceCovered = 0;
    jump = Jump::none;
    jumpStartY = -1;
    addBackground();
    addMox();
    loadMap();
}

void Level51::addBackground()
{
    const auto [width, height] = size();
    background = Level51TiledBackground::create("Level51-Background.png");
    add(background);

    Sprite* mosquito = createPicture("Level51-mosquitohead.png", 0.3f * height);
    mosquito->setPosition(0.1f * width, 0.4f * height);
    mosquito->setRotation(45);
    background->addTile(mosquito);

    Sprite* eye = createPicture("Level51-background_eye.png", 0.275f * height);
    eye->setPosition(1.1f * width, 0.65f * height);
    background->addTile(eye);
}

void Level51::addMox()
{
    hero = mox = Level51GVTSide::create();
    mox->setVisible(false);
    mox->setupInitialScale(2.5f * size().height);
    mox->setPosition(at(0.2f, 0.2f));
    mox->animateWalk();
    add(mox, moxZ);
}

/// Takes the world down and builds it anew.
void Level51::levelReset()
{
    for (Node* node : mapObjects())
        node->removeFromParent();
    for (Objects<Sprite>* sprites : {&groundObjects, &spikeBlocks, &slowPatches, &plants, &palms})
        sprites->clear();
    flowers.clear();
    bees.clear();
    venusTraps.clear();
    brains.clear();
    hitTags.clear();
    for (Node* node : std::initializer_list<Node*>{background, tiledMap, mox})
        if (node)
            node->removeFromParent();
    stopActions(windUpTag);
    loadWorldDetails();
}

// The run

void Level51::levelStart()
{
    GVLevel::levelStart();
    mox->setVisible(true);
    if (!hasStartBooster())
        after(1, &Level51::showTutorialJump);
}

void Level51::clearRun()
{
    takenBrains.clear();
    levelReset();
}

void Level51::levelLost()
{
    playEffect("Common-SFX-hitobstacle.wav");
    GVLevel::levelLost();
}

int Level51::calculateCoins() const
{
    const int elapsed = static_cast<int>(inGameTopBar->currentTime);
    for (const auto& [seconds, coins] : rewards)
        if (elapsed <= seconds)
            return coins;
    return leastCoins;
}
