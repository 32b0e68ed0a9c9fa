/*
 * Sets up the scene once and resets it for each run. The sky holds birds and brains, while cloud
 * and lava are replaced between runs, so that their position and glow start afresh. levelStart
 * expects a sky that is already empty: it resets the counters, starts the lava and adds the first
 * tutorial bird.
 */
#include "levels/Level10/Level10Layer.h"

#include "GVSingleton.h"

namespace {

constexpr int cloudZ = 1, skyZ = 2, lavaZ = 5, cliffZ = 10;

}

Scene* Level10Layer::createScene()
{
    Scene* scene = Scene::create();
    scene->add(create());
    return scene;
}

bool Level10Layer::init()
{
    if (!GVLevel::init())
        return false;
    options.potionSeconds = Level10Lava::potionSeconds;
    options.winJingle = "music_win.mp3";

    const auto [width, height] = size();
    Sprite* background = addPicture(this, "Level10-BG.jpg", 0, {width / 2, 0}, 1, {0.5f, 0.01f});
    background->setScale(pictureScale = width / background->size().width);
    Sprite* cliff = addPicture(this, "Level10-Cliff.png", cliffZ, {width / 2, height}, 1, {0.5f, 0.95f});
    cliff->setScale(cliffScale = width / cliff->size().width);
    fingerSize = GVSingleton::createCenteredSprite("Level10-GestureSprite.png")->size() * pictureScale;
    add(sky = Layer::create(), skyZ);
    // This needs cliffScale, which is set just above, for the size of the cloud.
    addCloudAndLava();
    showBirdsLeft();
    return true;
}

void Level10Layer::addCloudAndLava()
{
    add(cloud = Level10Cloud::create(0.7f * cliffScale), cloudZ);
    add(lava = Level10Lava::create(), lavaZ);
    lava->setVisible(false);
}

void Level10Layer::clearSky()
{
    // Each bird is removed by its own method first, because its hand stands in the level and
    // removeChildren wouldn't reach it.
    for (Level10Bird* bird : birds())
        bird->remove();
    sky->removeChildren();
}

void Level10Layer::showBirdsLeft()
{
    const int left = std::max(0, birdsToSave - birdsSaved);
    setCounterText(left > 1 ? "Birds Left" : "Bird Left", left);
}

// The run

void Level10Layer::levelStart()
{
    GVLevel::levelStart();
    lesson = Lesson::blueBird;
    kinds = {.last = false, .secondLast = true};        // as the tutorial leaves them
    sides = {};
    birdsSaved = brainsDroped = nextSpeedUp = 0;
    nextBrain = GVSingleton::getRandomIntegerBetween(5, 14);
    showBirdsLeft();
    enableStartBooster();
    lava->setVisible(true);
    lava->startMovingUp();
    // This comes last because addBird reads the lesson, the sides and the speed that a start
    // booster may have changed.
    tutorialBird = addBird(true);
}

void Level10Layer::clearRun()
{
    GVSoundManager::getInstance()->stopAllEffects();
    clearSky();
    cloud->removeFromParent();
    lava->removeFromParent();
    // The new lava is invisible and at rest until levelStart shows it and sets it moving.
    addCloudAndLava();
}

void Level10Layer::levelWon()
{
    clearSky();
    GVLevel::levelWon();
}
