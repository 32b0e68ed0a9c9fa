/*
 * Builds the layers of the huts level once, then resets the counts and starts each run, with a
 * rocket or else the tapping hand.
 */
#include "levels/Level26/Level26.h"

bool Level26::init()
{
    if (!GVLevel::init())
        return false;
    add(background = Level26BG::create());
    add(monstersLayer = Layer::create());
    add(birdsLayer = Layer::create());
    add(brainsLayer = Layer::create());
    showMonstersLeft();
    return true;
}

void Level26::levelStart()
{
    GVLevel::levelStart();
    usualCreationTime = 1.5f;
    // Before the rocket, which reckons its end from these: (40 - 0 + 1) / 2 = 20 monsters.
    monstersCreated = monstersHit = birdsInARow = brainsGiven = 0;
    spiderBrainTaken = false;
    if (startsWith(BoosterRocket))
        enableStartBooster();                   // it rushes the first monster, too
    // Comes before addHand, which needs a monster to point at.
    addObstacles();
    if (!isRocketActive)
        addHand();
}

void Level26::clearRun()
{
    for (Layer* layer : {monstersLayer, birdsLayer, brainsLayer})
        layer->removeChildren();
}

void Level26::update(float)
{
    checkAndAddBrain();
}

void Level26::levelWon()
{
    inGameTopBar->setCoinBonusOverride(monstersHit);
    GVLevel::levelWon();
}

void Level26::levelLost()
{
    GVLevel::levelLost();
    playEffect("Common-Monster_Laugh.mp3");
}
