/*
 * Sets the stage for the shell game: a wall with gears and a door, two brains, three heads and
 * passing clouds. `levelStart` begins a run, and after a short wait hands over to the shuffle;
 * `openDoors` ends it with a win and `levelLost` with a loss. `clearRun` builds heads, gears, door
 * and brains anew. Places on the wall are taken from `bgFront`, which therefore has to stand
 * before them.
 */
#include "levels/Level3/Level3.h"

#include "GVSoundManager.h"
#include "levels/shared/Backdrop.h"

namespace {

// One brain lies behind the wall, the other between wall and door. Once open, the door passes in
// front of the gears but stays behind the heads.
constexpr int sceneBrainZ = 10, wallZ = 15, doorBrainZ = 16, gearZ = 20, doorZ = 20, openDoorZ = 23;
constexpr int slotZ[] = {30, 35, 31};

/// In shares of the wall; `turn` is what it does in 10 s once the door opens.
constexpr struct { const char* picture; float width; Vec2 middle; float turn; } gearTable[] = {
    {"Level4-Gear2.png", 0.06f, {0.35f, 0.58f}, 360},
    {"Level4-Gear1.png", 0.07f, {0.39f, 0.51f}, -360},
    {"Level4-Gear3.png", 0.06f, {0.7f,  0.58f}, -360},
    {"Level4-Gear1.png", 0.07f, {0.65f, 0.5f},  360},
};

Sprite* addBackdrop(Node* level, const std::string& sheet, const std::string& picture, int z)
{
    sheets().add(sheet);
    Backdrop* backdrop = Backdrop::create(picture, Backdrop::mirrored, Backdrop::nothing);
    backdrop->fitHeight();
    level->add(backdrop, z);
    return backdrop;
}

void pulse(Node* brain)
{
    // The scale is taken as the one to return to, so a brain should be at rest when this is
    // called.
    const float scale = brain->scale();
    brain->run(act::forever(act::sequence(act::easeElasticInOut(act::scaleTo(0.5f, 0.9f * scale, 1.2f * scale), 1), act::scaleTo(0.5f, scale))));
}

}

bool Level3::init()
{
    if (!GVLevel::init())
        return false;
    options.potionSeconds = 0;                  // it lasts by questions
    addBackdrop(this, "Level4-BG-Back.plist", "Level4BackgroundBack.png", 0);
    bgFront = addBackdrop(this, "Level4-BG-Front.plist", "Level4BackgroundFront.png", wallZ);
    addBrains();
    resetMonsters();
    addDoorsGears();
    return true;
}

void Level3::levelSetup()
{
    GVLevel::levelSetup();
    GVSoundManager::getInstance()->playBackground("Level3-BGM-spookie.mp3");
}

Vec2 Level3::onWall(Vec2 shares) const
{
    const Rect wall = bgFront->boundingBox();
    // Across, the shares are of the wall; up, they are of the window. On a wall 800 wide that
    // starts at -100, a share of 0.35 lies at 180.
    return {wall.x + shares.x * wall.width, shares.y * size().height};
}

/// One shows through a hole in the wall, the other waits behind the door.
void Level3::addBrains()
{
    for (BrainsCommon* brain : brains)
        brain->removeFromParent();
    BrainsCommon* inWall = addBrain({0, 0.55f * size().height}, sceneBrainZ);
    // Replaces the x that `addBrain` has chosen, along with its shift; the height stays.
    inWall->setX(onWall({0.19f, 0}).x);
    BrainsCommon* behindDoor = addBrain(at(0.5f, 0.24f), doorBrainZ);
    behindDoor->setTag(doorBrainTag);
    brains = {inWall, behindDoor};
}

BrainsCommon* Level3::addBrain(Vec2 place, int z)
{
    BrainsCommon* brain = BrainsCommon::create(1.5f * size().width);
    add(brain, z);
    const Rect box = fullBoundingBox(brain);
    brain->setPosition(place + Vec2{0.25f * box.width, 0.8f * box.height});
    return brain;
}

void Level3::resetMonsters()
{
    const float side = 0.18f * size().width;
    for (const Slot slot : {leftSlot, middleSlot, rightSlot}) {
        // A reference, so that the new head takes the old one's entry in `monsters`.
        MonsterHead*& head = monsters[slot];
        if (head)
            head->removeFromParent();
        head = MonsterHead::createWithRect({positionOf(slot), {side, side}});
        head->setScale(scaleIn(slot));
        add(head, slotZ[slot]);
    }
    // The old head is gone, so the pointer has to move to the new one in the middle.
    crystalMonster = monsters[middleSlot];
}

Vec2 Level3::positionOf(Slot slot) const
{
    const auto [width, height] = size();
    // Lower-left corners. In a window 1000 wide the middle head is 180 wide and starts at 410,
    // which centres it on 500.
    const Vec2 corners[] = {{0.22f * width, 0.13f * height}, {(1 - 0.18f) * width / 2, 10}, {0.62f * width, 0.13f * height}};
    return corners[slot];
}

void Level3::updateZorderForMonsterWithPosition(MonsterHead* head, Slot slot)
{
    head->setZ(slotZ[slot]);
}

void Level3::addDoorsGears()
{
    sheets().add("Level4.plist");
    for (size_t i = 0; i < gears.size(); ++i) {
        gears[i] = addPicture(this, gearTable[i].picture, gearZ, onWall(gearTable[i].middle));
        gears[i]->setScale(gearTable[i].width * bgFront->boundingBox().width / gears[i]->size().height);
    }
    // The door fills the gap between the two lower gears, so these have to be placed and scaled
    // first. A gap of 200 scales a door picture 400 wide by 0.5.
    const float left = gears[leftLower]->boundingBox().maxX();
    const float right = gears[rightLower]->boundingBox().minX();
    door = addPicture(this, "Level4-Door.png", doorZ, {left, 0.28f * size().height}, 1, {0, 0});
    door->setScale((right - left) / door->size().width);
}

void Level3::resetDoorAndGears()
{
    // Built anew, since an opened door has moved up and the gears turn without end.
    for (Sprite* gear : gears)
        gear->removeFromParent();
    door->removeFromParent();
    addDoorsGears();
}

void Level3::addClouds()
{
    const auto [width, height] = size();
    for (const char* picture : {"Level3-Cloud1.png", "Level3-Cloud2.png"}) {
        Sprite* cloud = addPicture(this, picture, 0, {1.25f * width, randomFloat(0.8f, 0.9f) * height}, 1, {0, 0.5f});
        // From 1.25 to -0.25 of the window's width. Each cloud has its own time, so the two drift
        // apart.
        cloud->run(act::sequence(act::moveBy(randomFloat(18, 28), {-1.5f * width, 0}), act::removeSelf()));
    }
}

// The run

void Level3::levelStart()
{
    GVLevel::levelStart();
    phase = Phase::judged;
    crystalsFound = 0;
    doorsOpen = false;
    gearBrainTaken = false;
    for (BrainsCommon* brain : brains)
        if (isInReach(brain))
            pulse(brain);
    enableQuestion();                           // the first turn's hint is free
    enableStartBooster();
    // The tag lets this pending start be found and stopped.
    run(act::sequence(act::wait(1.5f), act::call([this] { prepareForShuffle(); })), turnTag);
    // The interval is drawn once here and then holds for these calls.
    every(randomFloat(2, 5), &Level3::addClouds);
}

void Level3::clearRun()
{
    resetMonsters();
    resetDoorAndGears();
    addBrains();
}

void Level3::openDoors()
{
    playEffect("Level3-DoorOpen.mp3");
    doorsOpen = true;
    for (size_t i = 0; i < gears.size(); ++i)
        gears[i]->run(act::forever(act::rotateBy(10, gearTable[i].turn)));
    door->setZ(openDoorZ);
    // Rises by half its height in 5 s, while the gears go round once in 10 s.
    door->run(act::moveBy(5, {0, door->boundingBox().height / 2}));
    crystalMonster->stopActions();
    crystalMonster->closeMouth();
    win(8);
}

void Level3::levelLost()
{
    GVLevel::levelLost();
    // All three heads are stopped, whichever was chosen, as each may still be moving or laughing.
    for (MonsterHead* head : monsters) {
        head->stopAllRunningAnimations();
        head->stopLaughing();
    }
    GVSoundManager::getInstance()->playHitObstacleSound();
}
