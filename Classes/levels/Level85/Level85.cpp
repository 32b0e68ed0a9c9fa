/*
 * Builds the scene once and refills it for each run. The sky, raft, jar and spawn markers stay,
 * while blocks, brains and the bird are removed by levelCleanup. clearRun then lays new blocks
 * with brains behind them, and levelStart resets the counters. The markers are measured from the
 * first set of blocks and stay valid because each set follows the same layout.
 */
#include "levels/Level85/Level85.h"

#include "levels/shared/Backdrop.h"

namespace {

using enum Level85Block::BlockType;

constexpr int sceneryZ = 2, brainZ = 23, blockZ = 25, moxZ = 33, jarZ = 35;
// A window 1000 wide scales the blocks by 1000 / 4000 = 0.25, so 400 pixels of picture take 100
// points.
constexpr float blockPixelsPerWindow = 4000;

/// Places in shares of the window. The lesson moves the last one, and then the one before it.
constexpr struct { Vec2 place; Level85Block::BlockType type; } layout[] = {
    {{0.15f, 0.58f},  block1},
    {{0.15f, 0.47f},  horizontalShort},
    {{0.23f, 0.74f},  verticalShort},
    {{0.40f, 0.74f},  horizontalLong},
    {{0.90f, 0.72f},  horizontalLong},
    {{0.67f, 0.74f},  horizontalLong},
    {{0.75f, 0.63f},  horizontalLong},
    {{0.75f, 0.52f},  block1},
    {{0.90f, 0.54f},  block3},
    {{0.90f, 0.38f},  horizontalShort},
    {{0.07f, 0.38f},  verticalShort},
    {{0.45f, 0.573f}, verticalLong},
    {{0.43f, 0.37f},  block2},
    {{0.54f, 0.38f},  verticalShort},
};

}

bool Level85::init()
{
    if (!GVLevel::init())
        return false;
    options.winJingle.clear();                  // the last catch plays its own
    sheets().add("Level2.plist");
    sheets().add("Level85.plist");
    Backdrop* background = Backdrop::create("Level2Background.png");
    background->stretchOverWindow();
    add(background);
    loadWorldDetails();
    return true;
}

void Level85::loadWorldDetails()
{
    clouds = ParallaxClouds::create("Level2-cloud%d.png", {0.02f, 0.1f, 0.4f, 0.7f, 0.8f}, {4, 6, 3, 2, 5});
    add(clouds, sceneryZ);
    addRaft();

    jar = Jar::create({.width = 0.065f});
    jar->setPosition(0.2f * size().width, Birdie::floorY);
    jar->addLabel(0.45f * 0.9f, {1.05f, 0.9f}, 0.3f);
    add(jar, jarZ);
    moxRig = jar->addMox(0.645f, moxZ);
    // The clouds take their shift from the jar, so it must have its place by now.
    clouds->setShift(jar->position().x);

    createBlocks();
    addSpawnMarkers();
}

void Level85::addRaft()
{
    constexpr float overlap = 20;
    // Each piece starts 20 before the last one ends: with a picture 220 wide, at -30, 170, 370 and
    // so on. The picture must be wider than the overlap, or x would never advance.
    for (float x = -30; x < size().width;)
        x += addPicture(this, "plaustas.png", sceneryZ, {x, -10}, 1, {0, 0})->size().width - overlap;
}

/// Three of them hide a brain, but never the last.
void Level85::createBlocks()
{
    const auto [width, height] = size();
    for (const auto& [place, type] : layout) {
        blocks.push_back(Level85Block::create({place.x * width, place.y * height}, type));
        blocks.back()->setScale(width / blockPixelsPerWindow);
        add(blocks.back(), blockZ);
    }
    std::vector<Level85Block*> covers(blocks.begin(), blocks.end() - 1);
    while (brains.size() < 3) {
        const auto cover = covers.begin() + randomNumber() % covers.size();
        brains.push_back(Level85Brain::createWithPosition((*cover)->position()));
        brains.back()->setScale(0.35f);
        add(brains.back(), brainZ);
        // A chosen cover leaves the list, so no two brains share a block.
        covers.erase(cover);
    }
}

/// On the upper edge, over each vertical block and 1.3 times as large.
void Level85::addSpawnMarkers()
{
    for (const Level85Block* block : blocks) {
        const Size marker = block->boundingBox().size() * 1.3f;
        // The marker's middle lies on the window's upper edge: a block 20 by 100 at x = 300 gives
        // one 26 by 130 that starts at x = 287 and 65 below the edge.
        if (block->isVertical())
            spawnMarkers.emplace_back(Vec2{block->position().x - marker.width / 2, size().height - marker.height / 2}, marker);
    }
}

// The run

void Level85::levelStart()
{
    GVLevel::levelStart();
    caughtCount = 0;
    lastSpawnX = previousSpawnX = 0;
    hasSpawnedBirdie = isRespawned = false;
    // tutorialStep is not reset here, so a lesson that is over stays over in later runs. A start
    // booster ends it before the hand is considered.
    if (hasStartBooster())
        endTutorial();
    if (tutorialStep == Tutorial::vertical)
        showTippoHandVertical();
}

void Level85::clearRun()
{
    // Both lists must be empty before createBlocks: it appends blocks, and it adds brains only
    // until there are three, so a leftover brain would take the place of a new one.
    levelCleanup();
    createBlocks();
}

void Level85::levelWon()
{
    GVLevel::levelWon();
    levelCleanup();
}

void Level85::levelCleanup()
{
    removeBirdie();
    // The exchange empties the member before the nodes go, so the list never holds a removed one.
    for (Node* brain : std::exchange(brains, {}))
        brain->removeFromParent();
    for (Node* block : std::exchange(blocks, {}))
        block->removeFromParent();
}
