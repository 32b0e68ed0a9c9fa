/*
 * Lays out the board once and prepares each sub-level on it, with the pieces at opacity 0 until
 * play shows them. No piece stores its cell: getGridPos derives it from the node's position, so to
 * move a node is to change its cell. createBrain and createHut reserve a corridor in
 * reservedPathTiles, and the monsters are then drawn onto cells beside it. That is why setupGrid
 * comes before the pieces and createMonsters last.
 */
#include "levels/Level58/Level58Grid.h"

#include "GVLevel.h"
#include "actors/BeeMonster.h"
#include "actors/BirdMonster.h"
#include "actors/MonsterMouth.h"

namespace {

constexpr int hutZ = 34, moxZ = 35, brainZ = 36, monsterZ = 40, handZ = 51;

}

bool Level58Grid::init(Level58* level)
{
    if (!Layer::init())
        return false;
    this->level = level;
    createGrid();

    hut = GVLevel::addPicture(this, "Common-hut.png", hutZ, {});
    hut->setScale(0.1f * size().width / hut->size().width);
    mox = GVTTopAlt::create();
    mox->setupInitialScale(size().width);
    add(mox, moxZ);
    brain = BrainsCommon::create(1.1f * size().width);
    add(brain, brainZ);
    for (Node* piece : std::initializer_list<Node*>{hut, mox, brain})
        placeUnseen(piece, {0, 0});

    hand = Level58Hand::create();
    hand->setupInitialScale(size().width);
    add(hand, handZ);
    return true;
}

// Cells

void Level58Grid::createGrid()
{
    const auto [width, height] = size();
    const Size cell{199 * width / 2726, 200 * height / 1536};
    for (int column = 0; column < gridSize; ++column) {
        for (int row = 0; row < gridSize; ++row) {
            Level58GridTile* tile = gridTiles[column][row] = Level58GridTile::create(cell);
            tile->gridPos = {static_cast<float>(column), static_cast<float>(row)};
            tile->setPosition(0.28f * width + column * cell.width, 0.083f * height + row * cell.height);
            add(tile);
        }
    }
}

Vec2 Level58Grid::getGridPos(Vec2 point) const
{
    for (const auto& column : gridTiles)
        for (const Level58GridTile* tile : column)
            if (Rect(tile->position(), tile->size()).contains(point))
                return tile->gridPos;
    return noCell;
}

bool Level58Grid::isActive(Vec2 cell) const
{
    // Relies on contains counting the far edge: side 4 gives offset 1 and extent 3, so columns and
    // rows 1 to 4 pass.
    return Rect(activeOffset.x, activeOffset.y, activeSize - 1, activeSize - 1).contains(cell);
}

bool Level58Grid::monsterExists(Vec2 cell) const
{
    return std::ranges::any_of(monsters, [&](const Node* monster) { return getGridPos(monster->position()) == cell; });
}

// A sub-level

void Level58Grid::reset()
{
    phase = Phase::showing;
    // This also ends a show that still waits to call showMonsters, which would index the list
    // emptied below.
    stopActions();
    stopMox();
    reservedPathTiles.clear();
    brainWaits = false;
    placeUnseen(brain, {0, 0});
    for (Node* monster : std::exchange(monsters, {}))
        monster->removeFromParent();
    // Their removeSelf may have run already; Kept holds them so that the pointers are still good
    // here.
    for (Node* monster : std::exchange(disarmedMonsters, {}))
        monster->removeFromParent();
    for (const auto& column : gridTiles) {
        for (Level58GridTile* tile : column) {
            tile->walkable = false;
            tile->stopActions();
            tile->run(act::fadeTo(0.5f, Level58GridTile::darkOpacity));
        }
    }
}

void Level58Grid::setupGrid(int side)
{
    // Whole numbers: 1 for side 4 and 0 for side 6. An odd side would sit nearer the lower left.
    const float margin = (gridSize - side) / 2;
    activeOffset = {margin, margin};
    activeSize = side;
    for (const auto& column : gridTiles) {
        for (Level58GridTile* tile : column) {
            if (!isActive(tile->gridPos))
                continue;
            tile->walkable = true;
            tile->stopActions();
            tile->run(act::fadeOut(0.5f));
        }
    }
}

void Level58Grid::placeUnseen(Node* piece, Vec2 cell) const
{
    piece->stopActions();
    piece->setCascadesOpacity(true);
    piece->setOpacity(0);
    piece->setPosition(centerOf(cell));
}

void Level58Grid::createMox(Vec2 cell)
{
    placeUnseen(mox, cell + activeOffset);
}

void Level58Grid::createBrain(Vec2 cell)
{
    // Tested before the offset is added, which would turn noCell into {0, 0} on a side of 4, a
    // real cell.
    const Vec2 place = cell == noCell ? getAvailableCell() : cell + activeOffset;
    if (place == noCell)
        return;
    placeUnseen(brain, place);
    brainWaits = true;
    createPath(getMoxGridPos(), place);
}

void Level58Grid::createHut(Vec2 cell)
{
    placeUnseen(hut, cell + activeOffset);
    mox->setRotation(rotationTowards(hut->position()));
    // A waiting brain splits the corridor in two, from Mox to it and from it to the hut, so
    // brainWaits must be settled first.
    createPath(brainWaits ? getGridPos(brain->position()) : getMoxGridPos(), cell + activeOffset);
}

float Level58Grid::rotationTowards(Vec2 point) const
{
    const Vec2 way = point - mox->position();
    // atan2(x, y) is clockwise from up, so after the 90 is taken off, right is about 0, up -90 and
    // down about 90.
    return std::atan2(way.x, way.y) / 3.14f * 180 - 90;
}

// Monsters

std::vector<Vec2> Level58Grid::getAvailableSections() const
{
    std::vector<Vec2> free;
    for (const auto& column : gridTiles)
        for (const Level58GridTile* tile : column)
            if (const Vec2 cell = tile->gridPos; tile->walkable && !pathExists(cell) && cell != getMoxGridPos())
                free.push_back(cell);
    return free;
}

Vec2 Level58Grid::getAvailableCell() const
{
    const std::vector<Vec2> free = getAvailableSections();
    return free.empty() ? noCell : free[randomNumber() % free.size()];
}

void Level58Grid::createMonsters(int count)
{
    while (count-- > 0)
        createRandomMonster();
}

void Level58Grid::createRandomMonster()
{
    // Filled again only when empty, so eight draws from a full bag bring each kind twice.
    if (monsterKindBag.empty())
        monsterKindBag = {redBird, blueBird, bee, mouth};
    const auto drawn = monsterKindBag.begin() + randomNumber() % monsterKindBag.size();
    createMonster(*drawn);
    monsterKindBag.erase(drawn);
}

void Level58Grid::createMonster(Kind kind)
{
    const Vec2 cell = getAvailableCell();
    if (cell == noCell)
        return;
    CommonNode* monster = nullptr;
    if (kind == mouth) {
        MonsterMouth* head = MonsterMouth::create();
        head->animateMouth();
        head->setHelmetVisibility(false);
        monster = head;
    } else {
        const auto color = kind == redBird ? BirdMonster::red : BirdMonster::blue;
        BoostedFlyer* flyer = kind == bee ? static_cast<BoostedFlyer*>(BeeMonster::create()) : BirdMonster::create(color);
        flyer->animateFlying();
        monster = flyer;
    }
    monster->setupInitialScale(0.8f * size().width);
    monster->setCascadesOpacity(true);
    monster->setOpacity(0);
    monster->setPosition(centerOf(cell));
    fitIntoCell(monster, tileAt(cell)->boundingBox());
    // Lower rows stand in front: 46 for row 0, 41 for row 5, all below the hand. The kind is the
    // tag by which playMonsterSound picks its sound.
    add(monster, monsterZ + gridSize - static_cast<int>(cell.y), kind);
    monsters.push_back(monster);
    // Keeps the cell from a second monster and from the first search of findPath, and stays false
    // after disarm.
    tileAt(cell)->walkable = false;
}

/// Some are drawn larger than a cell, and beside their origin.
void Level58Grid::fitIntoCell(Node* monster, const Rect& cell)
{
    const Size size = fullBoundingBox(monster).size();
    // The 1 keeps small ones as they are; one twice as wide as its cell gets half its scale.
    monster->setScale(monster->scale() * std::min({1.0f, cell.width / size.width, cell.height / size.height}));
    monster->setPosition(monster->position() + cell.center() - fullBoundingBox(monster).center());
}
