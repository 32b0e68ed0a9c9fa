// The course: which column holds what, and how each piece is built.

#include "levels/Level25/Level25.h"

#include "GVSingleton.h"
#include "actors/GroundSlime.h"
#include "actors/MonsterBox.h"
#include "actors/MonsterHelmet.h"
#include "actors/MonsterMouth.h"
#include "levels/shared/Cave.h"

namespace {

// Torch columns lie behind roads, roads behind rocks, and monsters, slime and brains in front of
// them all.
constexpr int kolonaZ = 2, roadZ = 5, rockZ = 8, actorZ = 10;

using Columns = std::initializer_list<int>;

constexpr int columnCount = 62;
// A column named here gets no bottom road, and the others do. 24, 25, 42 to 46 and 61 have a
// middle road instead, so a change here needs a look at `middleRoads` too.
const Columns bottomGaps = {4, 8, 17, 24, 25, 29, 42, 43, 44, 45, 46, 48, 53, 56, 60, 61};
const Columns middleRoads = {24, 25, 35, 42, 43, 44, 45, 46, 61};
constexpr int slopeColumn = 19, raisedColumn = 20;
const Columns topRoads = {36, 37};

// On the bottom road
const Columns slimes = {2, 18, 21, 32, 38, 40, 50, 54, 58};
const Columns flappingBoxes = {6, 10, 12, 14, 22};
const Columns stillBoxes = {51};
const Columns mouths = {27};
const Columns helmets = {30, 36};

// Each of these needs its column in `middleRoads`, or the box would hang in the air.
const Columns middleBoxes = {43, 44, 46};
const Columns groundRocks = {8, 29};
const Columns hangingRocks = {1, 18, 22, 26, 28, 33, 47, 51, 56, 58};
const Columns brains = {8, 34, 47};

// Stone columns, by how far apart their torches are
const Columns closeTorches = {2, 4, 11, 12, 28, 31, 35, 37, 47, 50, 53, 55};
const Columns farTorches = {0, 7, 9, 16, 19, 23, 27, 32, 39, 41, 42, 44, 57, 59};

}

void Level25::addTracks()
{
    const float height = size().height, middle = height / 3;
    for (int column = 0; column < columnCount; ++column) {
        if (std::ranges::count(bottomGaps, column) == 0)
            addTrackAt(straight, column, 0);
    }
    for (const int column : middleRoads)
        addTrackAt(straight, column, middle);
    // Both get the same `y`, because for a slope it means the road it leads up to; the ramp's top
    // then meets that road without a step.
    addTrackAt(slope, slopeColumn, 0.35f * height);
    addTrackAt(straight, raisedColumn, 0.35f * height);
    for (const int column : topRoads)
        addTrackAt(straight, column, 2 * middle);

    // The cave stands half a column behind the last road; on two tablets, at that road's beginning.
    const bool isTablet = isWindow(1024, 768) || isWindow(2048, 1536);
    // Set before the brains are added, since addBrain compares with it. It lies 62.5 column widths
    // from the start, or 61 on the two tablets, where the last column begins.
    endPoint = {(columnCount + (isTablet ? -1 : 0.5f)) * columnWidth(), height / 2};

    const struct { Obstacle kind; Columns columns; float y; } obstacles[] = {
        {slime, slimes, 0}, {flappingBox, flappingBoxes, 0}, {stillBox, stillBoxes, 0}, {mouth, mouths, 0}, {helmet, helmets, 0},
        {flappingBox, middleBoxes, middle}, {groundRock, groundRocks, 0}, {hangingRock, hangingRocks, 0},
    };
    for (const auto& [kind, columns, y] : obstacles)
        for (const int column : columns)
            addObstacle(kind, column, y);
    for (const int column : closeTorches)
        addKolona(column, 0.5f * height);
    for (const int column : farTorches)
        addKolona(column, height);
    for (const int column : brains)
        addBrain(column);
}

/// `y` is the lower edge of a straight road, and of the one that a slope leads up to.
void Level25::addTrackAt(Track kind, int column, float y)
{
    const float middle = (column + 0.5f) * columnWidth();
    const float thickness = roadSize.height * columnWidth() / roadSize.width;
    if (kind == straight) {
        addRoad({middle, y + thickness / 2})->setTag(roadTag);
        return;
    }

    Sprite* ramp = GVSingleton::createCenteredSprite("Common-road4.png");
    ramp->setScale(0.1f * size().height / ramp->size().height);
    // The tag lets jumps end on the ramp as on a road, and the name makes meetRoad brake the wheel
    // there.
    ramp->setName(slopeName);
    worldLayer->add(ramp, roadZ, roadTag);
    const auto [width, height] = ramp->size() * ramp->scale();
    // Its right end is flush with the column's, its upper right corner at `y + thickness`, the top
    // of the next road. In a window 640 high the ramp is 64 high, and its upper edge climbs from
    // -0.2 to 0.5 of that, about 45 points.
    b2Body* body = addStaticBody({(column + 1) * columnWidth() - width / 2, y + thickness - height / 2}, ramp);
    addPolygon(body, {{-0.5f, -0.5f}, {0.5f, 0.2f}, {0.5f, 0.5f}, {-0.5f, -0.2f}});
    addRoad({middle - width, y + 1.18f * thickness - height});      // untagged: no jump ends on it
}

// `place` is the road's middle. The scale makes it one column wide, so neighbours join. It comes
// back untagged: passCourse and backUpSafePlace pass it over unless the caller sets roadTag.
Sprite* Level25::addRoad(Vec2 place)
{
    Sprite* road = addPicture(worldLayer, roadPicture, roadZ, place, columnWidth() / roadSize.width);
    addPolygon(addStaticBody(place, road), {{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}});
    return road;
}

/// In the middle of the column; its height is in shares of the window.
template <class Actor>
Actor* Level25::addActor(int column, float height, Tag tag)
{
    Actor* actor = Actor::create();
    // Measured before it is scaled: 0.2 of a window 640 high is 128 points, so an actor that
    // measures 256 gets scale 0.5. Its y is left to the caller.
    actor->setScale(height * size().height / fullBoundingBox(actor).height);
    actor->setX((column + 0.5f) * columnWidth());
    worldLayer->add(actor, actorZ, tag);
    return actor;
}

/// `y` is the lower edge of its road.
void Level25::addObstacle(Obstacle kind, int column, float y)
{
    constexpr float monsterHeight = 0.2f;
    const float foot = y + 0.5f * roadSize.height;
    if (kind == slime) {
        auto* patch = addActor<GroundSlime>(column, isWindow(2048, 1536) ? 0.045f : 0.065f, slimeTag);
        patch->setY(y + patch->getBottomOffset());
    } else if (kind == flappingBox || kind == stillBox) {
        auto* box = addActor<MonsterBox>(column, monsterHeight, monsterTag);
        box->setY(foot + box->getBottomOffset());
        // turnBox casts to MonsterBox by this name alone, so nothing else may bear it.
        box->setName(boxName);
        if (kind == flappingBox)
            box->animateMouth();
    } else if (kind == mouth) {
        auto* head = addActor<MonsterMouth>(column, monsterHeight, monsterTag);
        head->setY(roadSize.height);
        head->animateMouth();
    } else if (kind == helmet) {
        auto* driver = addActor<MonsterHelmet>(column, monsterHeight, monsterTag);
        driver->setY(foot + driver->getBottomOffset());
    } else {
        addRock(column, kind == hangingRock);
    }
}

/// It takes the left half of its column.
void Level25::addRock(int column, bool hangs)
{
    Sprite* rock = GVSingleton::createCenteredSprite("Level25-rock.png");
    rock->setScale(0.25f * size().width / rock->size().width);
    rock->setFlippedY(hangs);
    // Both kinds share the tag. ifMoxOnRock tells them apart by their middle, which is below half
    // the window's height for a ground rock as long as rocks are lower than the window.
    worldLayer->add(rock, rockZ, rockTag);

    const auto [width, height] = rock->size() * rock->scale();
    b2Body* body = addStaticBody({column * columnWidth() + width / 2, hangs ? size().height - height / 2 : height / 2}, rock);
    // Turns the outline over along with the picture: the peak at (0, 0.5) becomes a tip at (0,
    // -0.5).
    const float up = hangs ? -1 : 1;
    addPolygon(body, {{-0.5f, -0.5f * up}, {0, 0.5f * up}, {0.05f, 0.49f * up}, {0.5f, -0.5f * up}});
}

void Level25::addKolona(int column, float offset)
{
    Sprite* kolona = createTorchColumn({0.3f, 0.5f}, {0.69f, 0.5f}, offset);
    kolona->setScale(size().height / kolona->size().height);
    // Counted in widths of the road's picture, so column 0 stands at one such width.
    kolona->setPosition((column + 1) * roadSize.width, 0.5f * size().height);
    worldLayer->add(kolona, kolonaZ);
}

/// Brains go by the road's picture, not by the columns; one that would lie beyond the cave takes its column's middle.
void Level25::addBrain(int column)
{
    const float shift = size().width / pointsPerMetre;
    const float x = (roadSize.width - shift) * (column + 0.5f) - shift;
    BrainsCommon* brain = BrainsCommon::create(size().width, {x < endPoint.x ? x : (column + 0.5f) * columnWidth(), 0.5f * size().height});
    brain->animateBrainIdle();
    // meetBrain casts whatever has this tag to BrainsCommon, and changes the tag as it takes the
    // brain, so none is taken twice.
    worldLayer->add(brain, actorZ, brainTag);
    logLine("brain added: %d", column);
}
