#include "levels/Level2/Level2.h"

#include "GVSingleton.h"
#include "actors/Loops.h"

namespace {

constexpr int worldZ = 2, moxZ = 33, jarZ = 35;

/// Places in shares of the window; the last cloud counts its x in heights.
constexpr struct { Vec2 place; int z; } cloudPlaces[] = {
    {{0.02f, 0.9f}, 10},
    {{0.1f, 0.8f}, 12},
    {{0.3f, 0.7f}, 14},
    {{0.5f, 0.8f}, 16},
    {{0.7f, 0.9f}, 18},
};

}

bool Level2::init()
{
    if (!GVLevel::init())
        return false;
    sheets().add("Level2.plist");
    Sprite* background = GVSingleton::createSpriteWithImageName("Level2Background.png");
    background->setScale(size().width / background->size().width, size().height / background->size().height);
    add(background);
    worldBatch = Node::create();
    add(worldBatch, worldZ);
    loadWorldDetails();
    return true;
}

void Level2::loadWorldDetails()
{
    const auto [width, height] = size();
    addWave("Level2-wave0.png", 40, -10, 5);
    const Rect water = addWave("Level2-wave1.png", 24, -20, 8)->boundingBox();
    addJar({0.8f * width, water.minY() + 0.9f * water.height});
    raft = addToWorld("Level2-plaustas.png", 34, {0.5f, 1}, 0.8f * jar->scale());
    addMox();

    for (int i = 0; i < 5; ++i) {
        const auto& [place, z] = cloudPlaces[i];
        clouds[i] = addToWorld("Level2-cloud" + std::to_string(i) + ".png", z, {0, 0}, width * 0.07f / 200);
        clouds[i]->setPosition(place.x * (i < 4 ? width : height), place.y * height);
    }

    Sprite* bottle = addToWorld("Level2-bottle.png", 26, {0.5f, 0.5f}, 1);
    bottle->setScaleY(0.8f);
    bottle->setPosition(0.2f * width, 0.02f * height);
    bottle->run(act::forever(act::sequence(act::moveTo(1.5f, {0.2f * width, 0.035f * height}), act::moveTo(1.5f, {0.23f * width, 0.02f * height}),
                                           act::moveTo(1.5f, {0.26f * width, 0.035f * height}))));

    const Sprite* pillarLeft = addToWorld("Level2-kolona0.png", 36, {0, 0}, jar->scale());
    Sprite* pillarRight = addToWorld("Level2-kolona1.png", 36, {0, 0}, jar->scale());
    pillarRight->setX(width - pillarLeft->boundingBox().width * jar->scale());
}

Sprite* Level2::addToWorld(const std::string& picture, int z, Vec2 anchor, float scale)
{
    Sprite* sprite = GVSingleton::createCenteredSprite(picture);
    sprite->setAnchor(anchor);
    sprite->setScale(scale);
    worldBatch->add(sprite, z);
    return sprite;
}

Sprite* Level2::addWave(const std::string& picture, int z, float y, float period)
{
    Sprite* wave = addToWorld(picture, z, {0, 0}, 1);
    wave->setScale(1.2f * size().width / wave->size().width);
    wave->setY(y);
    wave->run(loop::bob(period, {-100, 0}));
    return wave;
}

void Level2::addJar(Vec2 place)
{
    jar = GVSingleton::createCenteredSprite("Level2-jar.png");
    const auto [width, height] = jar->size();
    jar->setAnchor(0.5f, 0);
    jar->setScale(0.07f * size().width / width);
    jar->setPosition(place);
    add(jar, jarZ);

    for (int i = 0; i < 5; ++i) {
        waterStages[i] = GVSingleton::createCenteredSprite("Level2-water" + std::to_string(i) + ".png");
        waterStages[i]->setAnchor(0.5f, 0);
        waterStages[i]->setPosition(0.5f * width, 0.09f * height);
        waterStages[i]->setScale(0.75f);
        waterStages[i]->setOpacity(0);
        jar->add(waterStages[i]);
    }
    percentLabel = GVSingleton::createAppLabel("0%", 0.4f * height);
    percentLabel->setAnchor(0.5f, 0.5f);
    percentLabel->setBox(1.5f * width, 0.9f * height);
    percentLabel->setPosition(0.5f * width, 0.4f * height);
    percentLabel->setColor(black);
    jar->add(percentLabel, 19);
    Sprite* reflector = GVSingleton::createCenteredSprite("Level2-reflector.png");
    reflector->setPosition(0.5f * width, 0.5f * height);
    jar->add(reflector, 20);
}

void Level2::addMox()
{
    hero = mox = GVTSide::create();
    mox->setScale(0.67f * jar->scale());
    add(mox, moxZ);
    const Size whole = fullBoundingBox(mox).size();
    moxShift = 0.05f * whole.width;
    mox->setY(jar->position().y - 8 + 0.25f * whole.height);
    mox->showOnlyHead();
    updateRaftAndMoxPosition();
}

void Level2::updateRaftAndMoxPosition()
{
    raft->setPosition(jar->position().x, jar->boundingBox().minY() + 15);
    mox->setX(jar->position().x - moxShift);
}

// The run

/// The first run begins with a lesson, a restart doesn't.
void Level2::levelTutorialViewPlayButtonClicked()
{
    GVLevel::levelTutorialViewPlayButtonClicked();
    showTiltTutorial({"right", "left", "normal"}, false);
}

void Level2::levelStart()
{
    GVLevel::levelStart();
    dropsInJar = 0;
    brainsDropped = 0;
    showProgress();
    addMonster();
    addTouchListener();
    addAccelerometerListener();
    startUpdate();
    startRain();
}

void Level2::levelRestart()
{
    GVLevel::levelRestart();
    fadeOutAllActiveDroplets();
    while (child(brainTag))
        child(brainTag)->setTag(noTag);         // what still falls is out of play
    levelStart();
}

void Level2::levelWon()
{
    fadeOutAllActiveDroplets();
    GVLevel::levelWon();
}
