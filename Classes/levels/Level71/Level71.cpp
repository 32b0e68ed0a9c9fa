/*
 * Builds the scene of the bee rain and carries it from run to run. levelStart zeroes the counters,
 * puts Mox back, begins with either a booster or the tutorial, and then starts the rain timer. The
 * timer ticks during the tutorial too, but rain lets nothing fall while tutorialRunning is set. A
 * run's end clears the falling drops, whether it is won or reset.
 */
#include "levels/Level71/Level71.h"

#include "GVSoundManager.h"
#include "levels/shared/Backdrop.h"

namespace {

// Drops fall at 36, in front of Mox and behind the foreground.
constexpr int moxZ = 35, foregroundZ = 37;

}

bool Level71::init()
{
    if (!GVLevel::init())
        return false;
    sheets().add("Level71.plist");
    addScenery("Level71-Beedazzled-BG.png", 0);
    addScenery("Level71-Beedazzled-FG.png", foregroundZ);
    showBeesLeft();
    loadWorldDetails();
    return true;
}

void Level71::addScenery(const std::string& picture, int z)
{
    Backdrop* scenery = Backdrop::create(picture);
    scenery->stretchOverWindow();
    add(scenery, z);
}

void Level71::loadWorldDetails()
{
    hero = moxRig = Level51GVTSide::create();
    moxRig->setupInitialScale(1.1f * size().width);
    // Kept before he first turns: turnMox mirrors him by the sign of this value, and resetMox
    // below already needs it.
    moxScaleX = moxRig->scaleX();
    add(moxRig, moxZ);
    resetMox();

    // A child of Mox, so it travels with him without an action of its own.
    tutorialHand = addPicture(moxRig, "hand.png", 2, {0, -0.125f * size().height}, 2, {0.2f, 0.7f});
    tutorialHand->setVisible(false);

    Sprite* gestureSprite = addPicture(this, "Level10-GestureSprite.png", 0, {0, 150}, 1, {0, 0});
    gestureSprite->setScale(0.1f * size().width / gestureSprite->size().width, 0.1f * size().height / gestureSprite->size().height);
}

// The run

void Level71::levelStart()
{
    GVLevel::levelStart();
    dragAllowed = false;
    hiddenBrainTaken = false;
    elapsedTime = 0;
    dropsReleased = 0;
    showBeesLeft();
    resetMox();
    hasStartBooster() ? enableStartBooster() : startTutorialAnimation();
    every(dropInterval, &Level71::rain);        // after the booster: a rocket from the card doesn't hurry the rain
}

void Level71::resetMox()
{
    moxRig->stopActions();
    moxRig->stopAnimateWalk();
    moxRig->setPosition(at(0.5f, 0.2f));
    turnMox(false);
}

void Level71::levelPause()
{
    GVLevel::levelPause();
    // Without this he would go on towards the old target after the pause.
    dragAllowed = false;
}

void Level71::clearRun()
{
    fadeOutAllActiveBees();
    playEffect("Common-SFX-LevelLose.mp3");
}

void Level71::levelWon()
{
    disableAllBoosters();
    fadeOutAllActiveBees();
    GVLevel::levelWon();
}

void Level71::levelLost()
{
    GVLevel::levelLost();
    GVSoundManager::getInstance()->playHitObstacleSound();
}

// The tutorial: a hand leads Mox to and fro, and the rain waits.

void Level71::startTutorialAnimation()
{
    tutorialRunning = true;
    tutorialHand->setVisible(true);
    moxRig->animateWalk();
    // The moves add up to -100 + 200 - 100 = 0, so a tutorial that runs to its end leaves him
    // where he began.
    moxRig->run(act::sequence(act::moveBy(0.7f, {-100, 0}), act::moveBy(1.4f, {200, 0}), act::moveBy(0.7f, {-100, 0}),
                              act::call([this] { stopTutorialAnimation(); })));
}

void Level71::stopTutorialAnimation()
{
    tutorialRunning = false;
    tutorialHand->setVisible(false);
    moxRig->stopAnimateWalk();
    moxRig->stopActions();
}

void Level71::removeOpeningHand()
{
    // The check matters, since stopping the tutorial stops all of Mox's actions, whatever started
    // them.
    if (tutorialRunning)
        stopTutorialAnimation();
}
