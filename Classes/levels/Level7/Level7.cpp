/*
 * Sets up the pond scene once and puts it back for each run. The rocks come before the frog, whose
 * place is looked up from them; layout gives each rock its spot and the rocks that the frog can
 * reach from it. clearRun tidies what a run left in the scene, while levelStart resets the
 * counters and starts the first sequence. clearRun reads moxOnRockId, which levelStart sets to
 * bank, so in the other order a sunken rock would stay down.
 */
#include "levels/Level7/Level7.h"

#include "levels/Level7/Level7BG.h"

namespace {

constexpr int moxZ = 101;

/// Places in shares of the window. A tap is tested in this order.
const struct { int id; float x, y; std::vector<int> neighbours; } layout[] = {
    {3,  0.2f,   0.7f,   {1, 2, 6, 5}},
    {5,  0.5f,   0.7f,   {2, 3, 4, 6, 7, 9}},
    {2,  0.32f,  0.52f,  {1, 4, 3, 5, 6}},
    {6,  0.365f, 0.88f,  {3, 2, 5}},
    {1,  0.25f,  0.23f,  {4, 2, 3}},
    {4,  0.49f,  0.4f,   {1, 2, 5, 7, 8}},
    {7,  0.65f,  0.54f,  {4, 5, 8, 9}},
    {9,  0.8f,   0.68f,  {7, 8, 5, 11}},
    {11, 0.94f,  0.8f,   {10, 9}},
    {8,  0.8f,   0.4f,   {4, 7, 9, 10}},
    {10, 0.95f,  0.225f, {11, 8}},
};

}

bool Level7::init()
{
    if (!GVLevel::init())
        return false;
    add(Level7BG::create());
    adjustWorldrocks();
    addMox();
    addFrog();
    addAlligator();
    return true;
}

void Level7::adjustWorldrocks()
{
    rocksLayer = Layer::create();
    add(rocksLayer);
    for (const auto& [id, x, y, neighbours] : layout) {
        // Index 0 stays null, as bank has no rock, so code that may hold bank checks for it before
        // it uses rock().
        rocks[id] = Level7Rock::create(id, neighbours);
        rocks[id]->setPosition(at(x, y));
        rocksLayer->add(rocks[id]);
    }
}

void Level7::addMox()
{
    hero = mox = GVTTop::create();
    mox->setupInitialScale(0.75f * size().width);
    mox->setPosition(placeOf(bank));
    moxScale = mox->scale();
    add(mox, moxZ);
}

void Level7::addFrog()
{
    frog = addPicture(this, "Common-frog_green_normal.png", 0, placeOf(frogOnRockId), 0.7f * pond::pictureScale());
}

void Level7::addAlligator()
{
    alligator = Alligator::create();
    alligator->setupInitialScale(size().width);
    alligator->setPosition(at(0.68f, 0.25f));
    alligator->setRotation(45);
    add(alligator);
}

// The run

void Level7::levelStart()
{
    GVLevel::levelStart();
    round = 0;
    frogOnRockId = 1;
    moxOnRockId = moxPreviousOnRockId = bank;
    // A rocket that was cut short leaves its 0.2 seconds behind, so each run sets this anew.
    hopDuration = usualHopDuration;
    gatorBrainTaken = false;
    autoHint = !hasStartBooster();
    enableStartBooster();                       // a rocket paces the first sequence already
    createFrogSequence();
}

void Level7::clearRun()
{
    alligator->removeFromParent();
    addAlligator();
    // Pointers to the fields, so that the fields themselves become null and a later tap finds no
    // brain to take.
    for (BrainsCommon** brain : {&gatorBrain, &rockBrain})
        if (*brain)
            std::exchange(*brain, nullptr)->removeFromParent();

    for (Node* rock : rocksLayer->children())
        static_cast<Level7Rock*>(rock)->setNormalRock();
    if (moxOnRockId != bank)
        rock(moxOnRockId)->scaleUpRock();
    // A hop still under way would go on moving and scaling him after the reset.
    mox->stopActions();
    mox->setScale(moxScale);
    mox->setRotation(0);
    mox->setPosition(placeOf(bank));
    frog->stopActions();
    frog->setPicture("Common-frog_green_normal.png");
    frog->setRotation(0);
    frog->setPosition(placeOf(1));
}

void Level7::levelWon()
{
    GVLevel::levelWon();
    disableAllBoosters();
}
