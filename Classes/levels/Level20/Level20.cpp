/*
 * Builds the shore once in init and resets its moving parts for each run. The ground comes first,
 * because its scale sizes the bushes and the circles, and each layer exists before anything is put
 * on it. levelStart zeroes the counters before it shows them and sends the first cat. clearRun
 * empties the layers of cats and brains, while alligators and circles stay from run to run.
 */
#include "levels/Level20/Level20.h"

#include "actors/Alligator.h"
#include "levels/Level20/Level20BG.h"

namespace {

constexpr int gatorsZ = 1, markersZ = 2, brainsZ = 2, catsZ = 3, bushesZ = 100, moxZ = 101;
constexpr int markerColumns = 7;

}

bool Level20::init()
{
    if (!GVLevel::init())
        return false;
    Level20BG* ground = Level20BG::create();
    level20BgScale = ground->initWithBG();
    add(ground);
    Level20BG* bushes = Level20BG::create();
    bushes->initWithBushes(level20BgScale);
    add(bushes, bushesZ);

    add(gatorsLayer = Layer::create(), gatorsZ);
    add(catsLayer = Layer::create(), catsZ);
    add(markersLayer = Layer::create(), markersZ);
    add(brainsLayer = Layer::create(), brainsZ);

    hero = moxRig = GVTTop::create();
    moxRig->setupInitialScale(0.8f * size().width);
    add(moxRig, moxZ);
    resetMox();
    addAlligators();
    addCircles();
    showCatsLeft();
    addFlower();
    return true;
}

void Level20::addAlligators()
{
    for (const float row : rowHeights) {
        Alligator* alligator = Alligator::create();
        alligator->setupInitialScale(0.75f * size().width);
        alligator->setPosition(0.07f * size().width, row * size().height);
        alligator->setRotation(180);
        gatorsLayer->add(alligator);
    }
    resetAlligators();
}

void Level20::resetAlligators()
{
    for (Node* alligator : gatorsLayer->children())
        static_cast<Alligator*>(alligator)->setupHeadUnderWater();
}

void Level20::addCircles()
{
    // Columns are the outer loop, so row r of column c is marker 5c + r: row 3 of column 2 is
    // number 13. They stand from 0.3 to 0.9 of the width.
    for (int column = 0; column < markerColumns; ++column) {
        for (const float row : rowHeights) {
            Level20Circles* marker = Level20Circles::create(level20BgScale);
            marker->setPosition((0.3f + 0.1f * column) * size().width, row * size().height);
            markersLayer->add(marker);
        }
    }
    // The gap between two neighbours in rowHeights, cut to whole points: 56 at a height of 375.
    rowSpacing = static_cast<int>(0.15f * size().height);
}

void Level20::addFlower()
{
    flowerSprite = addPicture(this, "common-flower1.png", bushesZ, {size().width, 0}, 1.75f, {1, 0});
    flowerSprite->setFlippedX(true);
}

void Level20::addBrainWithFlower()
{
    // Needed anew in each run, since clearRun empties the layer that holds it.
    flowerBrain = BrainsCommon::create(size().width, {size().width, 0});
    flowerBrain->animateBrainIdle();
    brainsLayer->add(flowerBrain, 1);
}

void Level20::resetMox()
{
    moxRig->setupDefaultPositions();
    moxRig->setPosition(at(0.225f, 0.5f));
}

// The run

void Level20::levelStart()
{
    GVLevel::levelStart();
    catsSpawned = catsEaten = level20BrainsFromRight = 0;
    hintDirection = Swipe::up;
    rocketVelocity = rocketSpeed();
    showCatsLeft();
    resetAlligators();
    resetMox();
    // The rocket and the hint cancel this if they come within the five seconds.
    after(5, &Level20::showTutorial);
    brainSpawnBase = 5;
    level20BrainNumber = getRandomNumber();
    // Called directly, as scheduleCats lets a whole interval pass before its first cat.
    addCats();
    scheduleCats(usualInterval);
    addBrainWithFlower();
}

void Level20::levelPause()
{
    GVLevel::levelPause();
    // A hint's hand stays through the pause; only the tutorial's is taken away.
    if (hand == Hand::tutorial)
        endHand();
}

void Level20::clearRun()
{
    catsLayer->removeChildren();
    brainsLayer->removeChildren();
}

void Level20::levelWon()
{
    disableAllBoosters();
    GVLevel::levelWon();
}

void Level20::levelLost()
{
    disableAllBoosters();
    GVLevel::levelLost();
}
