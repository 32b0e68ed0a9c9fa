/*
 * Builds a pond two windows wide and starts, clears and ends the runs on it. Background,
 * alligators, rocks, brains and hand are children of world, which scrolls; Mox is a child of the
 * level, so his position is in window coordinates and theirs are in world coordinates. The scene
 * is made once, in init. Each run then relies on clearRun to bring world and Mox back to rest
 * before levelStart puts him on rock 1.
 */
#include "levels/Level8/Level8.h"

#include "levels/Level8/Level8BG.h"

namespace {

constexpr int moxZ = 101;
constexpr bool grey = false, blue = true;

/// Places in shares of the window: x counts from 0.05 for rocks 1 to 11, and from 0.95 for the others.
/// Of two neighbours that lie in the same direction, Mox jumps to the first.
const struct { int id; float x, y; bool isBlue; std::vector<int> neighbours; } field[] = {
    {1,  0.09f, 0.21f, grey, {3, 4}},
    {2,  0.08f, 0.75f, grey, {3, 5}},
    {3,  0.15f, 0.52f, grey, {2, 5, 4, 1}},
    {4,  0.30f, 0.30f, grey, {5, 3, 1, 6, 7}},
    {5,  0.30f, 0.65f, grey, {7, 3, 4, 2}},
    {6,  0.48f, 0.22f, grey, {11, 4, 7, 8, 10}},
    {7,  0.45f, 0.62f, blue, {8, 6, 4, 5, 9}},
    {8,  0.60f, 0.55f, grey, {10, 7, 9, 6, 11}},
    {9,  0.66f, 0.76f, grey, {7, 8, 13, 10, 12}},
    {10, 0.79f, 0.44f, blue, {12, 8, 9, 11, 13}},
    {11, 0.72f, 0.20f, grey, {12, 8, 6, 10, 13}},
    {12, 0.09f, 0.21f, grey, {14, 15, 13, 10, 11}},
    {13, 0.08f, 0.75f, grey, {14, 16, 10, 9, 11, 15}},
    {14, 0.15f, 0.45f, grey, {16, 13, 12, 10, 15}},
    {15, 0.32f, 0.32f, blue, {17, 12, 14, 16, 19, 13}},
    {16, 0.32f, 0.65f, grey, {15, 17, 19, 13, 14}},
    {17, 0.50f, 0.22f, grey, {19, 22, 21, 15, 16}},
    {19, 0.62f, 0.55f, grey, {20, 21, 22, 17, 16}},
    {20, 0.77f, 0.78f, grey, {21, 19, 19}},
    {21, 0.80f, 0.51f, grey, {22, 20, 19, 17}},
    {22, 0.78f, 0.20f, blue, {21, 17, 19}},
};

/// In shares of the window, and how they lie until they see Mox.
constexpr struct { float x, y, degrees; } lairs[] = {
    {0.48f, 0.42f, 0},
    {0.85f, 0.75f, 0},
    {0.25f, 0.75f, -125},
    {0.95f, 0.35f, 0},
    {1.18f, 0.82f, -125},
    {1.40f, 0.45f, -125},
    {1.43f, 0.63f, -125},
};

}

bool Level8::init()
{
    if (!GVLevel::init())
        return false;
    add(world = Node::create());
    world->add(background = Level8BG::create());
    addAlligators();
    setupWorldRocks();
    world->add(brainsLayer = Layer::create());
    // After the rocks, since addMox takes his place and angle from currentRock().
    addMox();
    addHand();
    return true;
}

void Level8::addAlligators()
{
    for (const auto& [x, y, degrees] : lairs) {
        Alligator* alligator = Alligator::create();
        alligator->setupInitialScale(0.75f * size().width);
        alligator->setPosition(x * size().width, y * size().height);
        alligator->setRotation(degrees);
        alligator->setupHeadUnderWater();
        alligator->playWaterWaves();
        world->add(alligator);
        alligators.push_back(alligator);
    }
}

void Level8::setupWorldRocks()
{
    for (const auto& [id, x, y, isBlue, neighbours] : field) {
        rocks[id] = Level8Rock::create(id, neighbours, isBlue);
        // Rock 12 with x 0.09 lands at 1.04 windows, just beyond the first window's right edge,
        // while rock 1 with the same x lands at 0.14.
        rocks[id]->setPosition((x + (id <= 11 ? 0.05f : 0.95f)) * size().width, y * size().height);
        world->add(rocks[id]);
    }
}

void Level8::addMox()
{
    hero = mox = GVTTop::create();
    mox->setupInitialScale(0.55f * size().width);
    mox->setPosition(currentRock()->position());
    mox->setRotation(currentRock()->getRockRotation() + Level8Rock::arrowDegrees);
    // Jumps swell him and drowning shrinks him to 0, so the resting scale is kept to go back to.
    moxScale = mox->scale();
    add(mox, moxZ);
    currentRock()->showArrow();
}

void Level8::addHand()
{
    hand = HandCommon::create();
    hand->setupInitialScale(size().width);
    world->add(hand);
}

// The run

void Level8::levelStart()
{
    GVLevel::levelStart();
    currentRockId = previousRockId = 1;
    // A world position serves as a window position only while world stands at 0, 0.
    mox->setPosition(currentRock()->position());
    startRotation();
    jumpCount = 0;
    checkAndAddBrain();
    if (std::exchange(showTutorialHand, false)) {
        hand->setPosition(at(0.05f, 0.5f));
        hand->animateTap(5);
    }
}

void Level8::clearRun()
{
    // Stops the rock in currentRockId, so this must come before levelStart sets that to 1, or the
    // last rock would go on turning.
    stopRotationonRock();
    // Slots 0 and 18 have no rock and stay null.
    for (Level8Rock* rock : rocks)
        if (rock)
            rock->calmWaves();
    brainsLayer->removeChildren();
    mox->stopActions();
    mox->setScale(moxScale);
    // A scroll still under way would move world off 0, 0 again.
    world->stopActions();
    world->setPosition(0, 0);
}

void Level8::levelWon()
{
    disableAllBoosters();
    GVLevel::levelWon();
}

void Level8::levelLost()
{
    disableAllBoosters();
    GVLevel::levelLost();
}
