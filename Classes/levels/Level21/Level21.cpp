/*
 * Builds the room and starts, clears and loses its runs. Everything in the world hangs in one
 * layer, which is thrown away and built anew for each further run. Two grids are read from the
 * tables of letters into tiles, and diamonds and brains become children of their tiles. Tiles that
 * hold a diamond are then given to the laser as mirrors, so the grids must be filled before the
 * laser is set up.
 */
#include "levels/Level21/Level21.h"

#include "GVSoundManager.h"
#include "actors/BrainsCommon.h"
#include "levels/shared/Backdrop.h"

namespace {

// The beam passes over tiles, wall and door, but under the gem and the cap.
constexpr int tileZ = 5, fixtureZ = 8, beamZ = 9, gemZ = 10, capZ = 11;
constexpr int moxTag = 99999, gemTag = 99988, capTag = 89999, capFanTag = 889999;
constexpr int diamondsPerGrid = 4;
constexpr const char* blockedName = "AutoPositionOnThisTileBlocked";

/// w: winning, x: no diamond starts here, W: both, g: grey diamond, b: brain.
/// `x` is that of the first column, in tiles from the middle of the window.
constexpr int columns = 5, rows = 4;
// Read as cells[row][column], with row 0 on top. The eight winning tiles match the two times four
// red diamonds, and the three brains are as many as the laser keeps. The left grid has five
// winning tiles and the right one three, so a diamond has to change grids.
constexpr struct { float x; const char* cells[rows]; } grids[] = {
    {-5.5f, {".....",
             ".g.w.",
             "wb.x.",
             ".wwxW"}},
    {1.5f,  {"w..w.",
             "...bg",
             "..b..",
             "..w.."}},
};

}

bool Level21::init()
{
    if (!GVLevel::init())
        return false;
    options.sloMoSeconds = 5;
    setupWorldContent();
    return true;
}

// The order counts: the door is placed by the wall, the gem by the door, and the cap is sized by
// Mox, who must have his own scale first.
void Level21::setupWorldContent()
{
    const auto [width, height] = size();
    add(room = Layer::create());
    const bool isTablet = LaserBeam::isTabletWindow();
    Backdrop* background = Backdrop::create(isTablet ? "Level21-BackgroundIpad.jpg" : "Level21-Background.jpg", Backdrop::smeared);
    isTablet ? background->fitWidth() : background->fitHeight();
    room->add(background, 1, LaserBeam::backgroundTag);

    Sprite* wall = addFixture("Level21-Wall.png", 0.45f, {0.5f, 1}, fixtureZ, LaserBeam::wallTag);
    wall->setPosition(0.51f * width, 1.05f * height);
    door = addFixture("Level21-Door.png", 0.4f, {0.5f, 0}, fixtureZ, LaserBeam::doorTag);
    // Puts the door's right edge on that of the wall.
    door->setPosition(wall->boundingBox().maxX() - 0.5f * door->boundingBox().width, 0.045f * height);
    gem = addFixture("Level21-GemLocked.png", 0.15f, {0.5f, 0.5f}, gemZ, gemTag);
    gem->setPosition(door->boundingBox().maxX(), door->boundingBox().midY());

    hero = mox = Level51GVTSide::create();
    mox->setupInitialScale(1.15f * width);
    room->add(mox, fixtureZ, moxTag);
    mox->setPosition(moxFloorPosition());
    addCap(background);

    addGrid();
    addRedDiamonds();
    room->add(laserBeam = LaserBeam::create(), beamZ);
    initObstacleTiles(wall);
    // The laser has no gem yet, so this first trace cannot win.
    laserBeam->drawBeam();
    laserBeam->setTargetGem(gem);
    initBrainTiles();
}

/// So many windows high.
Sprite* Level21::addFixture(const std::string& picture, float height, Vec2 anchor, int z, int tag)
{
    Sprite* sprite = addPicture(room, picture, z, {}, 1, anchor);
    // At a window height of 640, 0.45 asks for 288 points; a picture 576 high gets a scale of 0.5.
    sprite->setScale(height * size().height / sprite->size().height);
    sprite->setTag(tag);
    return sprite;
}

Vec2 Level21::moxFloorPosition() const
{
    const float floor = LaserBeam::isTabletWindow() ? 0.0501f : 0.056f;
    return {0.35f * size().width, 0.5f * fullBoundingBox(mox).height + floor * size().height};
}

/// It hangs upside down from a place in the background's picture.
void Level21::addCap(const Node* background)
{
    const Vec2 hook = LaserBeam::isTabletWindow() ? Vec2{0.716f, 0.802f} : size() == Size{1136, 640} ? Vec2{0.669f, 0.9f} : Vec2{0.68f, 0.914f};
    // Fractions of the unscaled picture, taken through the background's transform, so the hook
    // stays in place however the picture is fitted.
    const Vec2 place = background->toParent().apply(Vec2{hook.x * background->size().width, hook.y * background->size().height});
    cap = addPicture(room, "Level21-MoxCap.png", capZ, place);
    cap->setScale(0.55f * fullBoundingBox(mox).width / cap->size().width);
    cap->setRotation(180);
    cap->setTag(capTag);
    // A child of the cap, so it turns, moves and flies with it.
    capFan = addPicture(cap, "Level21-MoxCapFan.png", 0, {0.5f * cap->size().width, cap->size().height});
    capFan->setScale(cap->size().width / capFan->size().width);
    capFan->setTag(capFanTag);
}

void Level21::addGrid()
{
    // On a later run these still point into the room that was removed.
    tiles.clear();
    winningTiles.clear();
    for (const auto& [x, cells] : grids) {
        for (int index = 0; index < columns * rows; ++index) {
            // Index 6 is column 1, row 2. The twenty tiles of a grid lie together in the list,
            // which the sharing out of the red diamonds relies on.
            const int column = index / rows, row = index % rows;
            Sprite* tile = addPicture(room, "Level21-Tile.png", tileZ, {});
            // Fourteen tiles would fill the window's width. At 1120 a tile is 80 wide, the columns
            // are 88 apart, and the left grid's first one stands at 560 - 440 = 120.
            tile->setScale(size().width / 14 / tile->size().width);
            const Size box = tile->boundingBox().size();
            tile->setPosition(0.5f * size().width + (x + 1.1f * column) * box.width, 0.5f * size().height + (1.8f - 1.1f * row) * box.height);
            tiles.push_back(tile);

            const char cell = cells[row][column];
            if (cell == 'w' || cell == 'W')
                winningTiles.push_back(tile);
            if (cell == 'x' || cell == 'W')
                tile->setName(blockedName);
            if (cell == 'g')
                addDiamond(tile, greyTag);
            if (cell == 'b')
                addBrain(tile);
        }
    }
}

void Level21::addBrain(Sprite* tile)
{
    BrainsCommon* brain = BrainsCommon::create();
    const float tileWidth = std::min(tile->boundingBox().width, tile->size().width);    // an enlarged tile enlarges it anyway
    brain->setScale(0.8f * tileWidth / fullBoundingBox(brain).width);
    brain->setPosition(0.5f * tile->size().width, 0.5f * tile->size().height);
    brain->animateBrainIdle();
    tile->add(brain, 0, brainTag);
}

void Level21::addRedDiamonds()
{
    for (auto first = tiles.begin(); first != tiles.end(); first += columns * rows) {
        std::vector<Sprite*> open(first, first + columns * rows);
        for (int i = 0; i < diamondsPerGrid; ++i) {
            // Runs before each draw, as the tile just filled must drop out. The left grid has one
            // grey diamond and three blocked tiles, which leaves 16 and, at the fourth draw, 13.
            // The right one has more, so the remainder never divides by zero.
            std::erase_if(open, [](const Sprite* tile) { return !isFree(tile) || tile->name() == blockedName; });
            addDiamond(open[randomNumber() % open.size()], redTag);
        }
    }
}

Sprite* Level21::addDiamond(Sprite* tile, int tag)
{
    Sprite* diamond = addPicture(tile, tag == redTag ? redDiamond : "Level21-DiamondGrey.png", 0, {0, 0}, 1, {0, 0});
    diamond->setTag(tag);
    return diamond;
}

/// A red one that lies on no tile.
Sprite* Level21::addLooseDiamond(Vec2 place, int z)
{
    // It hangs in the room and not in a tile, so it needs the tile's scale to look as large as the
    // others.
    return addPicture(room, redDiamond, z, place, tiles.front()->scale());
}

void Level21::initObstacleTiles(Sprite* wall)
{
    // The tile is the mirror, not the diamond on it. Grey diamonds reflect too, though they cannot
    // be dragged.
    for (Sprite* tile : tiles)
        if (!isFree(tile))
            laserBeam->addObstacleTile(tile);
    laserBeam->addObstacleTile(wall);
    laserBeam->addObstacleTile(door);
}

void Level21::initBrainTiles()
{
    // The order of the tiles gives the brains their index, by which the play code asks for them.
    for (Sprite* tile : tiles)
        if (tile->child(brainTag))
            laserBeam->setBrainTile(tile);
}

// The run

/// Without the click: the laser is heard in its place.
void Level21::levelTutorialViewPlayButtonClicked()
{
    startRun();
    enableStartBooster();
}

void Level21::levelStart()
{
    GVLevel::levelStart();
    GVSoundManager::getInstance()->stopAllEffects();
    // After the silencing, which would otherwise stop the loop as well.
    playEffect("Common-SFX-lazerloop.wav");
    // A run may end while diamonds fly. A count left over would keep the rocket and the hint from
    // beginning.
    flyingDiamonds = 0;
    if (!startsWith(BoosterRocket))
        enableQuestion();
}

void Level21::clearRun()
{
    removeTouchListener();                      // a diamond in the hand drops in the old room
    // Its children go with it, so the pointers to them are stale until the next call has set them
    // again.
    room->removeFromParent();
    setupWorldContent();
}

void Level21::levelLost()
{
    GVSoundManager::getInstance()->stopAllEffects();
    playEffect("Common-SFX-hitobstacle.wav");
    GVLevel::levelLost();
}
