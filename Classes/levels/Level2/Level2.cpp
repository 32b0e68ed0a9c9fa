#include "levels/Level2/Level2.h"

#include "GVSingleton.h"
#include "actors/Cues.h"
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

void Level2::levelSetup()
{
    speedFactor = size().width / 56.8f;
    logLine("Speed factor %f", speedFactor);
    GVLevel::levelSetup();
    sheets().add("Level2.plist");
    Sprite* background = addPicture(this, "Level2Background.png", 0, {0, 0}, 1, {0, 0});
    background->setScale(size().width / background->size().width, size().height / background->size().height);
    worldBatch = Node::create();
    add(worldBatch, worldZ);
    loadWorldDetails();
    scoresLabel();
}

void Level2::loadWorldDetails()
{
    const auto [width, height] = size();
    addWave("Level2-wave0.png", 40, -10, 5);
    const Rect water = addWave("Level2-wave1.png", 24, -20, 8)->boundingBox();
    addJar({0.8f * width, water.minY() + 0.9f * water.height});
    raft = addPicture(worldBatch, "Level2-plaustas.png", 34, {0, 0}, 0.8f * jar->scale(), {0.5f, 1});
    updateRaftPositionWithGlasscup();
    addMox();

    for (int i = 0; i < 5; ++i) {
        const auto& [place, z] = cloudPlaces[i];
        clouds[i] = addPicture(worldBatch, "Level2-cloud" + std::to_string(i) + ".png", z,
                               {place.x * (i < 4 ? width : height), place.y * height}, width * 0.07f / 200, {0, 0});
    }

    Sprite* bottle = addPicture(worldBatch, "Level2-bottle.png", 26, {0.2f * width, 0.02f * height});
    bottle->setScaleY(0.8f);
    bottle->run(act::forever(act::sequence(act::moveTo(1.5f, {0.2f * width, 0.035f * height}), act::moveTo(1.5f, {0.23f * width, 0.02f * height}),
                                           act::moveTo(1.5f, {0.26f * width, 0.035f * height}))));

    const Rect pillar = addPicture(worldBatch, "Level2-kolona0.png", 36, {0, 0}, jar->scale(), {0, 0})->boundingBox();
    addPicture(worldBatch, "Level2-kolona1.png", 36, {width - pillar.width * jar->scale(), 0}, jar->scale(), {0, 0});
}

Sprite* Level2::addWave(const std::string& picture, int z, float y, float period)
{
    Sprite* wave = addPicture(worldBatch, picture, z, {0, y}, 1, {0, 0});
    wave->setScale(1.2f * size().width / wave->size().width);
    wave->run(loop::bob(period, {-100, 0}));
    return wave;
}

void Level2::addJar(Vec2 place)
{
    jar = addPicture(this, "Level2-jar.png", jarZ, place, 1, {0.5f, 0});
    const auto [width, height] = jar->size();
    jar->setScale(0.07f * size().width / width);

    for (int i = 0; i < 5; ++i) {
        waterStages[i] = addPicture(jar, "Level2-water" + std::to_string(i) + ".png", 0, {0.5f * width, 0.09f * height}, 0.75f, {0.5f, 0});
        waterStages[i]->setOpacity(0);
    }
    addPicture(jar, "Level2-reflector.png", 20, {0.5f * width, 0.5f * height});
}

void Level2::addMox()
{
    hero = mox = GVTSide::create();
    mox->setScale(0.67f * jar->scale());
    add(mox, moxZ);
    mox->setY(jar->position().y - 8 + 0.25f * fullBoundingBox(mox).height);
    mox->showOnlyHead();
    updateMoxPositionWithGlasscup();
}

void Level2::scoresLabel()
{
    const auto [width, height] = jar->size();
    percentLabel = GVSingleton::createAppLabel("0%", 0.4f * height);
    percentLabel->setAnchor(0.5f, 0.5f);
    percentLabel->setBox(1.5f * width, 0.9f * height);
    percentLabel->setPosition(0.5f * width, 0.4f * height);
    percentLabel->setColor(black);
    jar->add(percentLabel, 19);
}

// The run

/// The first run begins with a lesson, a restart doesn't.
void Level2::levelTutorialViewPlayButtonClicked()
{
    GVLevel::levelTutorialViewPlayButtonClicked();
    showTiltTutorial({cue::phone::right, cue::phone::left, cue::phone::normal}, false);
}

void Level2::levelStart()
{
    GVLevel::levelStart();
    dropsInJar = 0;
    brainsDropped = 0;
    checkingProgress();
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
    brains.clear();                             // what still falls is out of play
    levelStart();
}

void Level2::levelWon()
{
    fadeOutAllActiveDroplets();
    GVLevel::levelWon();
}
