/*
 * Lays out a grid of boxes and begins and clears the runs over it. Sky, boxes and the layers for
 * bumpers and brains are made once, in init; levelStart then begins the rounds with
 * createSequence, and clearRun calls resetSequence and empties the brain layer.
 */
#include "levels/Level80/Level80.h"

bool Level80::init()
{
    if (!GVLevel::init())
        return false;
    options.sloMoSeconds = 5;
    add(sky = Level80BG::create());
    adjustBoxes();
    add(bumperLayer = Layer::create());
    add(brainLayer = Layer::create());
    return true;
}

void Level80::adjustBoxes()
{
    const auto [width, height] = size();
    Layer* boxLayer = Layer::create();
    add(boxLayer);
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            Level80Box* box = boxes[row][column] = Level80Box::create(0.85f * width / columns);
            box->setPosition(0.1f * width + column * box->size().width, 0.7f * height - row * box->size().height);
            // The outer ring: 12 in the top and bottom rows and 2 in each row between, 28 of 48
            // boxes.
            if (row == 0 || row == rows - 1 || column == 0 || column == columns - 1)
                box->addGlow();
            boxLayer->add(box);
        }
    }
}

void Level80::resetAllBoxes()
{
    for (const auto& row : boxes) {
        for (Level80Box* box : row) {
            box->showNormalBox();
            box->removeShield();
        }
    }
}

void Level80::showMonstersLeft()
{
    setCounterText("Monsters Left", monstersToPass - level80MonstersCreated);
}

// The run

void Level80::levelStart()
{
    GVLevel::levelStart();
    // Zeroed first, as showMonstersLeft subtracts the rounds begun from the 10 to pass.
    level80MonstersCreated = brainsPlaced = 0;
    enableStartBooster();                       // a rocket counts the first round too
    showMonstersLeft();
    createSequence();
    if (!hasStartBooster())
        after(2 * level80ObstacleMoveTime, &Level80::addHand);
}

void Level80::clearRun()
{
    resetSequence();
    brainLayer->removeChildren();
}

/// A brain that has not reached the top bar is offered again.
void Level80::levelLost()
{
    GVLevel::levelLost();
    // Brains may share this tag, and brainsPlaced goes down by one for each that is removed.
    while (child(flyingBrainTag)) {
        removeChild(flyingBrainTag);
        --brainsPlaced;
    }
}
