/*
 * Builds the river with its swirls, the rock and Mox, and starts, clears and ends the runs.
 * Alligators, beams and brains each have a layer, so a run is cleared by emptying the three.
 * levelStart() first resets the counters, then applies a start booster, and lets the first
 * alligator in last, at the pace that booster has set.
 */
#include "levels/Level13/Level13.h"

#include "levels/shared/Backdrop.h"

bool Level13::init()
{
    if (!GVLevel::init())
        return false;
    addBackground();
    add(gatorLayer = Layer::create());
    add(laserLayer = Layer::create());
    add(brainLayer = Layer::create());
    addRock();
    addMox();

    // Made just to be measured; it is never added to the scene.
    Alligator* referenceGator = Alligator::create();
    referenceGator->setupInitialScale(size().width);
    gatorHitSize = fullBoundingBox(referenceGator).size() * 0.3f;
    return true;
}

void Level13::addBackground()
{
    Backdrop* river = Backdrop::create("Level13-background.png");
    pictureScale = river->fitHeight();
    add(river);
    addSwirl({1, 0.58f}, 0.5f, false);
    // The same swirl turned over both ways, on the opposite side.
    addSwirl({0, 0.42f}, 0.48f, true);
}

void Level13::addSwirl(Vec2 anchor, float x, bool turnedOver)
{
    const std::vector<std::string> frames = pictures("Common-water_swirl%d.png", 1, 25);
    Sprite* swirl = addPicture(this, frames.front(), 0, {x * size().width, 0.5f * size().height}, 4 * pictureScale, anchor);
    swirl->setFlippedX(turnedOver);
    swirl->setFlippedY(turnedOver);
    swirl->setOpacity(80);
    swirl->run(loop::frames(frames, 10.0f / frames.size()));
}

void Level13::addRock()
{
    rock = addPicture(this, "Level13-rock.png", 0, at(0.5f, 0.5f), 1.4f * pictureScale);
    rock->setRotation(-80);
}

void Level13::addMox()
{
    hero = moxRig = GVTTop::create();
    moxRig->setupInitialScale(0.75f * size().width);
    moxRig->setPosition(rock->position());
    moxRig->showLaser();
    add(moxRig, 101);
}

// The run

void Level13::levelStart()
{
    GVLevel::levelStart();
    // Comes before the start booster: a rocket takes zero obstacles as the sign of a fresh run
    // when it works out its end.
    obstaclesCreated = brainsCreated = 0;
    allSpawned = false;
    // The first brain comes after 5 to 7 alligators.
    nextBrainAt = 5 + randomNumber() % 3;
    showGatorsLeft();
    resetmoxAndRockMoveSpeed();
    if (hasStartBooster())
        enableStartBooster();
    else
        after(1, &Level13::enableQuestion);
    addAlligator();
}

void Level13::clearRun()
{
    for (Layer* layer : {gatorLayer, laserLayer, brainLayer})
        layer->removeChildren();
}

void Level13::levelWon()
{
    disableAllBoosters();
    gatorLayer->removeChildren();
    laserLayer->removeChildren();
    GVLevel::levelWon();
}

void Level13::levelLost()
{
    disableAllBoosters();
    // Several may be shrinking at once under the same tag.
    while (gatorLayer->child(dyingGatorTag))
        gatorLayer->removeChild(dyingGatorTag);
    GVLevel::levelLost();
}
