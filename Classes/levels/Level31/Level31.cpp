/*
 * Sets up the ride and its runs, turns swipes into moves and decides the win. Each step reads the
 * gestures first and then, unless a lesson or a hold is on, moves the scenery, looks for hits,
 * collects and checks the coin count. A swipe to the right makes Mox jump in place while the train
 * shifts; one down ducks him. Both start from beginMove, which puts him back on his spot.
 */
#include "levels/Level31/Level31.h"

namespace {

constexpr int moxZ = 36, carZ = 60, itemZ = 61;
constexpr float finishDelay = 1, driveOffTime = 3.5f;

}

bool Level31::init()
{
    if (!GVLevel::init())
        return false;
    options.winJingle = "";                     // it has sounded as the train drove off
    sheets().add("Level31.plist");
    add(carLayer = Layer::create(), carZ);
    add(coinLayer = Layer::create(), itemZ);
    add(brainLayer = Layer::create(), itemZ);
    // The cars come before the cleanup, here and in clearRun, because it sets coins and Mox by
    // their slots.
    loadCarts();
    loadWorldDetails();
    levelCleanup();
    return true;
}

/// All that rides or hangs, as a run finds it.
void Level31::levelCleanup()
{
    coinsCollected = brainsSpawned = 0;
    showCoinsLeft();
    coinLayer->removeChildren();
    brainLayer->removeChildren();
    // Slots 5 and 6, the front end of the train, while Mox stands in slot 2.
    createCoin(carCount - 2);
    createCoin(carCount - 1);
    createObstacleSpike();
    createMox();
}

void Level31::createMox()
{
    if (moxRig)
        moxRig->removeFromParent();
    moxRig = Level31Mox::create();
    // Scaled before he is placed, since his spot depends on his scaled width.
    moxRig->setScale(0.22f * size().height / moxRig->size().height);
    putMoxOnHisSpot();
    add(moxRig, moxZ);
}

/// By the slot's home: its car may be sliding.
void Level31::putMoxOnHisSpot()
{
    const Vec2 car = carHome(moxSlot);
    // A jump or duck still running would carry him off the spot again.
    moxRig->stopActions();
    moxRig->setPosition(car.x + 0.3f * moxRig->boundingBox().width, 2 * car.y);
}

// The run

void Level31::levelStart()
{
    GVLevel::levelStart();
    playEffect("lvl_31_engine.mp3");
    // With a start booster there is no lesson, and the wheels turn at once.
    if (hasStartBooster())
        return turnWheels();
    tutorialStep = Lesson::duck;
    showTippoHand(tutorialStep);
}

void Level31::clearRun()
{
    loadCarts();
    levelCleanup();
}

void Level31::levelLost()
{
    disableAllBoosters();
    loadCarts();
    GVLevel::levelLost();
}

void Level31::update(float)
{
    // Ahead of the return, or the swipe a lesson waits for could go unread.
    checkGestures();
    if (tutorialStep != Lesson::none || isHolding())
        return;
    worldDetailUpdate();
    checkingBoundingBoxes();
    checkCollectItem();
    checkingProgress();
}

void Level31::checkingProgress()
{
    // The count stays at its goal in later steps, so without isDecided the win would be ordered
    // again and again.
    if (coinsCollected < coinsToCollect || isDecided())
        return;
    after(finishDelay, &Level31::showLevelFinished);
    // 1 + 3.5 = 4.5 s, which leaves the train its time to drive off.
    win(finishDelay + driveOffTime);
}

void Level31::showLevelFinished()
{
    playEffect("music_win.mp3");
    putMoxOnHisSpot();
    driveOff();
}

// Swipes

/// Also here, for a flick may be over before the step's update.
void Level31::onTouchMoved(const Touch& touch)
{
    if (finger.move(touch))
        checkGestures();
}

void Level31::checkGestures()
{
    if (isDecided() || !finger.isDown())
        return;
    // On a width of 1000 a swipe needs 50 points, along either axis.
    const float reach = 0.05f * size().width;
    switch (finger.takeSwipe({reach, reach})) {
    case Swipe::left:
        logLine("SWIPED LEFT");
        break;
    case Swipe::right:
        logLine("SWIPED RIGHT");
        // The first lesson takes only a swipe down; this one is used up without a move.
        if (tutorialStep == Lesson::duck)
            break;
        swipeRight();
        removeOpeningHand();
        break;
    case Swipe::down:
        logLine("SWIPED DOWN");
        swipeDown();
        if (tutorialStep == Lesson::duck) {
            // The cave goes on waiting, now for the jump.
            tutorialStep = Lesson::jump;
            showTippoHand(tutorialStep);
        }
        break;
    case Swipe::up:
        logLine("SWIPED UP");
        break;
    case Swipe::none:
        break;
    }
}

void Level31::beginMove()
{
    if (isHintActive)                           // it has asked for one
        disableQuestion();
    putMoxOnHisSpot();
}

void Level31::swipeRight()
{
    beginMove();
    moxRig->startJumpAnimation();
    shiftTrain();
    addNewItem();
}

/// Who is still down goes on from there: his spot may be inside a rock.
void Level31::swipeDown()
{
    // Read before beginMove lifts him to his spot. The lower height wins: from 150 with a spot at
    // 200 he stays at 150, from 260 he drops to 200.
    const float y = moxRig->position().y;
    beginMove();
    moxRig->startDuckAnimation();
    moxRig->setY(std::min(y, moxRig->position().y));
}
