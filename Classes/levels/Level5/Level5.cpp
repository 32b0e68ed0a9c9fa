#include "levels/Level5/Level5.h"

namespace {

constexpr int moxZ = 10;
constexpr float bankHeight = 0.95f;
constexpr int raftZ = 1, pillarZ = 2;           // in the course

constexpr Lake::Water water{.x = 0, .sway = -1 / 12.0f, .scale = 1.25f, .anchorY = 0.3f};

/// In shares of the window's width. A raft glides by its travel and back; the shuttle fills the gap between its neighbours.
constexpr int shuttle = 2;
constexpr struct { const char* picture; float anchorX; float x; float travel; } course[] = {
    {"Level4-kolona1.png",  0,    0,     0},
    {"Level4-kolona2.png",  0.5f, 0.28f, 0},
    {"Level5-plaustas.png", 0.5f, 0,     0},
    {"Level4-kolona3.png",  0.5f, 0.84f, 0},
    {"Level4-kolona2.png",  0.5f, 1.09f, 0},
    {"Level4-kolona4.png",  0.5f, 1.34f, 0},
    {"Level5-plaustas.png", 0.5f, 1.54f, 0.3f},
    {"Level5-plaustas.png", 0.5f, 2.40f, -0.3f},
    {"Level5-plaustas.png", 0.5f, 2.64f, 0.3f},
    {"Level4-kolona5.png",  1,    3.24f, 0},
};

}

bool Level5::init()
{
    if (!GVLevel::init())
        return false;
    loadWorldDetails();
    return true;
}

void Level5::loadWorldDetails()
{
    add(worldLayer = Layer::create());
    worldLayer->add(lake = Lake::create());
    lake->addWater(water, water);
    worldLayer->add(fishLayer = Layer::create(), Lake::fishZ);
    addPlatforms();
    addMox();

    const Rect shore = platforms[lastPlatform]->boundingBox();
    const Rect tree = lake->addTree(shore.x - 0.5f * shore.width, shore);
    lake->addBird(tree.x + 0.2f * tree.width, tree);
    lake->addWaterObjects(0.25f * size().width);
    exitArrow = lake->addExit(shore.maxX());
    addBrain();
    worldLayer->run(act::follow(mox, {0, 0, shore.maxX(), size().height}));
}

// The course

bool Level5::isRaft(int tag)
{
    return tag == shuttle || course[tag].travel != 0;
}

void Level5::addPlatforms()
{
    Layer* courseLayer = Layer::create();
    worldLayer->add(courseLayer, Lake::pillarZ);
    for (int tag = 0; tag <= lastPlatform; ++tag) {
        const Vec2 place{course[tag].x * size().width, isRaft(tag) ? 0.025f * size().height : 0};
        const Vec2 anchor{course[tag].anchorX, 0};
        platforms[tag] = addPicture(courseLayer, course[tag].picture, isRaft(tag) ? raftZ : pillarZ, place, lake->pillarScale(), anchor);
    }
    resetRafts();
}

/// They lie still at their starts until `setPace`.
void Level5::resetRafts()
{
    for (int tag = 0; tag <= lastPlatform; ++tag) {
        if (!isRaft(tag))
            continue;
        Sprite* raft = platforms[tag];
        float start = course[tag].x * size().width;
        float travel = course[tag].travel * size().width;
        if (tag == shuttle) {
            const float half = raft->boundingBox().width / 2;
            start = platforms[tag - 1]->boundingBox().maxX() + half;
            travel = platforms[tag + 1]->boundingBox().minX() - half - start;
        }
        const auto leg = [](float way) { return act::easeInOut(act::moveBy(2, {way, 0}), 2); };
        raft->stopActions();
        raft->setX(start);
        raft->run(act::speed(act::forever(act::sequence(leg(travel), leg(-travel))), 0), speedTag);
    }
}

void Level5::setPace()
{
    const auto set = [](const Node* node, float factor) {
        if (auto* speed = static_cast<Speed*>(node->action(speedTag)))
            speed->setFactor(factor);
    };
    const float pace = isSlowMotionActive ? 0.5f : 1;
    for (const Node* fish : fishLayer->children())
        set(fish, pace);
    for (const Node* raft : platforms)
        set(raft, isRocketActive ? 0 : pace);
}

Vec2 Level5::positionByTag(int tag) const
{
    return mox->placeOn(platforms[tag], bankHeight);
}

bool Level5::isOver(int tag) const
{
    const Rect box = platforms[tag]->boundingBox();
    const float x = mox->position().x;
    return x > box.x + 0.08f * box.width && x < box.x + 0.84f * box.width;
}

// Mox

void Level5::addMox()
{
    hero = mox = LakeMox::create();
    worldLayer->add(mox, moxZ);
    resetMox();
}

void Level5::resetMox()
{
    mox->stand(mox->startOn(platforms[0], bankHeight));
}

// The run

void Level5::levelStart()
{
    GVLevel::levelStart();
    previousPlatform = 0;
    arriveOn(0);
    waitingSwipe.reset();
    lastJumpTime = 0;
    lake->calm();
    addEnemies();
    setPace();
    if (!startsWith(BoosterRocket))
        enableQuestion();
}

void Level5::clearRun()
{
    fishLayer->removeChildren();
    resetMox();
    resetObjects();
    resetRafts();
    exitArrow->setShown(false);
    worldLayer->setX(0);                        // the hand holds the camera, too
}

void Level5::levelLost()
{
    exitArrow->setShown(false);
    disableAllBoosters();
    GVLevel::levelLost();
}
