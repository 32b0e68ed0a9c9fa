// What stands on the cliff, and how its enemies move.

#include "GVLevel.h"
#include "actors/MonsterFlying.h"
#include "actors/VenusMonster.h"
#include "levels/Level35/Level35BG.h"
#include "levels/shared/Backdrop.h"

namespace {

using Path = Level35BG::Path;

// The rocks lie in front of the traps, so a trap slides out from behind its wall, while the flying
// monsters and the brains pass in front of everything.
constexpr int backgroundZ = 1, sceneryZ = 2, venusZ = 3, rockZ = 4, flyingZ = 5;
// Marks only the path actions, so that a trap's path can be stopped while its snapping runs on.
constexpr int pathTag = 749418;
// Slow motion multiplies travel times by this: a trap's way out takes 0.75 * 3.5 = 2.625 seconds.
// The rests between legs keep their length.
constexpr float slowFactor = 3.5f;
constexpr float restSeconds = 1;

constexpr int rockRows = 54;
// Repeated up the wall by row % 5: row 7 has index 2 and so shows picture 0. The number becomes
// part of the file name.
constexpr int rockCycle[] = {0, 1, 0, 2, 1};
// Rows that also get a piece of rock behind them, the same on both walls.
constexpr int backgroundRockRows[] = {2, 6, 9, 12, 16, 19, 22, 26, 29, 32, 36, 39, 42, 46, 49, 52};

// Heights are in units: three quarters of the first rock.
constexpr int finishHeight = 54;

// Shares of the window's width: out to the first, back to the second, which lies beyond the edge.
// The right trap mirrors the left one: 1 - 0.2 = 0.8 and 1 + 0.34 = 1.34.
constexpr Path leftTrap{0.2f, -0.34f}, rightTrap{0.8f, 1.34f};
// Heights may repeat: at 30 and at 33 a trap comes from each side.
constexpr struct { int height; bool isLeft; } venusTable[] = {
    {4, true},   {10, false}, {15, true}, {17, false}, {22, true},
    {30, true},  {30, false}, {33, true}, {33, false}, {46, true},
    {47, false}, {48, true},  {50, false}, {51, true}, {52, false},
};

// The third value is the tilt in degrees on the way to the first place; on the way back its sign
// is turned.
constexpr Path fromLeft{0.48f, 0.02f, 5}, shortFromLeft{0.24f, 0.02f, 5}, pairLeft{0.38f, 0.02f, 5};
constexpr Path fromRight{0.52f, 0.8f, -5}, lateFromRight{0.8f, 0.52f, -5}, pairRight{0.62f, 0.8f, -5};
// The x is only where a monster starts. Its path has absolute goals, so {26, 0.02f, false,
// lateFromRight} crosses from 0.02 to 0.8 once and from then on moves between 0.8 and 0.52. The
// two of a pair turn at 0.38 and 0.62, which keeps their goals 0.24 of the width apart.
constexpr struct { int height; float x; bool isMirrored; Path path; } flyingTable[] = {
    {3,  0.8f,  false, fromRight},
    {7,  0.07f, true,  fromLeft},
    {11, 0.07f, true,  fromLeft},
    {13, 0.8f,  false, fromRight},
    {17, 0.07f, true,  shortFromLeft},
    {22, 0.76f, false, fromRight},
    {26, 0.07f, true,  shortFromLeft},
    {26, 0.02f, false, lateFromRight},
    {28, 0.07f, true,  fromLeft},
    {28, 0.02f, false, lateFromRight},
    {35, 0.8f,  false, pairRight},
    {35, 0.07f, true,  pairLeft},
    {39, 0.8f,  false, pairRight},
    {39, 0.07f, true,  pairLeft},
    {40, 0.07f, true,  fromLeft},
    {41, 0.8f,  false, fromRight},
    {43, 0.8f,  false, pairRight},
    {43, 0.07f, true,  pairLeft},
    {44, 0.07f, true,  fromLeft},
};

constexpr Vec2 brainPlaces[] = {{0.15f, 0.25f}, {0.81f, 0.5f}, {0.5f, 0.785f}};     // in shares of the cliff

Action* toAndFro(Action* first, Action* second)
{
    return act::forever(act::sequence(first, act::wait(restSeconds), second, act::wait(restSeconds)));
}

}

// The order matters: the face yields the scale for the pictures, the walls yield the size of the
// cliff and the first rock yields the unit. Enemies, finish line and brains are placed by these.
bool Level35BG::init()
{
    if (!Layer::init())
        return false;
    Backdrop* face = Backdrop::create("level35-background-01.png", Backdrop::nothing, Backdrop::repeated);
    level35BgScale = face->fitWidth();
    face->alignBottom();
    add(face, backgroundZ);

    const Sprite* platform = GVLevel::addPicture(this, "level35-platform.png", sceneryZ, {0.5f * window.width, 0}, level35BgScale);
    // He starts above the middle of the platform, by a small share of the window's height.
    startHeight = 0.5f * platform->boundingBox().height + 0.026f * window.height;

    const float leftHeight = addWall(left);
    const float rightHeight = addWall(right);
    // The cliff is as high as the taller wall. The brains are placed in shares of this size, so it
    // must be set before addBrains.
    setSize({window.width, std::max(leftHeight, rightHeight)});
    startUpdate();

    // The first rock is the lowest of the left wall, since that wall is built first. With a rock
    // 100 high the unit is 75, and the finish line stands at 54 * 75 = 4050.
    const float unit = 0.75f * rocks.front().sprite->boundingBox().height;
    addVenusMonsters(unit);
    addFlyingMonsters(unit);
    GVLevel::addPicture(this, "level35-finish-line.png", sceneryZ, {0.5f * window.width, finishHeight * unit}, level35BgScale)->setRotation(90);
    addBrains();
    resetPosition();
    return true;
}

// Stacks the rocks from the bottom up, each on the top edge of the one before, and returns the
// height reached.
float Level35BG::addWall(Wall wall)
{
    const auto addAtWall = [&](const std::string& name, int z, float y) {
        Sprite* sprite = GVLevel::addPicture(this, (wall == left ? "level35-left-" : "level35-right-") + name, z, {0, y}, level35BgScale, {0, 0});
        // Pictures are anchored at their lower left corner, so on the right each is moved in by
        // its own width to end flush with the window.
        if (wall == right)
            sprite->setX(window.width - sprite->boundingBox().width);
        return sprite;
    };
    float y = 0;
    for (int row = 0; row < rockRows; ++row) {
        const int picture = rockCycle[row % std::size(rockCycle)];
        Sprite* rock = addAtWall("rock" + std::to_string(picture) + ".png", rockZ, y);
        rocks.push_back({rock, wall, picture});
        const float height = rock->boundingBox().height;
        // Starts at half the height of its rock and lies behind it, so y must still be the foot of
        // this row here.
        if (std::ranges::count(backgroundRockRows, row) > 0)
            addAtWall("background-rock.png", sceneryZ, y + height / 2);
        y += height;
    }
    return y;
}

void Level35BG::addVenusMonsters(float unit)
{
    for (const auto& [height, isLeft] : venusTable) {
        VenusMonster* trap = VenusMonster::create();
        trap->setupInitialScale(2.5f * window.width);
        trap->animateSnapping(0.4f);            // before its path, which this would stop
        trap->setRotation(isLeft ? 90 : 270);
        // Measured after scaling and turning. Half the width puts the trap's side on the window's
        // edge.
        const float inset = trap->getBoundingBox().width / 2;
        trap->setPosition(isLeft ? inset : window.width - inset, height * unit);
        add(trap, venusZ, venusTag);
        // The path is kept beside the node, because restartPaths builds the actions again from it
        // when the speed changes.
        enemies.push_back({trap, isLeft ? leftTrap : rightTrap});
        createVenusMovementAnim(enemies.back(), false);
    }
}

void Level35BG::addFlyingMonsters(float unit)
{
    for (const auto& [height, x, isMirrored, path] : flyingTable) {
        MonsterFlying* monster = MonsterFlying::create(MonsterFlying::pink);
        monster->setupInitialScale(window.width);
        monster->animateFlying();
        // Turns the sign of the scale that setupInitialScale has set, and so has to come after it.
        if (isMirrored)
            monster->setScaleX(-monster->scaleX());
        monster->setPosition(x * window.width, height * unit);
        add(monster, flyingZ, flyingTag);
        enemies.push_back({monster, path});
        createBugMovementAnim(enemies.back(), false);
    }
}

void Level35BG::addBrains()
{
    // brainPlaces needs an entry for each element of brains.
    for (size_t i = 0; i < brains.size(); ++i) {
        brains[i] = BrainsCommon::create(size().width, at(brainPlaces[i]));
        brains[i]->animateBrainIdle();
        add(brains[i], flyingZ);
    }
}

/// Each from where it is. Traps keep snapping; flying monsters bob no more.
void Level35BG::restartPaths(bool slow)
{
    for (const Enemy& enemy : enemies) {
        if (enemy.node->tag() == venusTag) {
            enemy.node->stopActions(pathTag);
            createVenusMovementAnim(enemy, slow);
        } else {
            // Stops the flapping as well as the path, unlike the branch for traps.
            enemy.node->stopActions();
            createBugMovementAnim(enemy, slow);
        }
    }
}

// One round takes 0.75 + 1 + 1 + 1 = 3.75 seconds, in slow motion 2.625 + 1 + 3.5 + 1 = 8.125. The
// goals are absolute, so it can begin anywhere; only the first leg then differs in length. The
// height stays as it is.
void Level35BG::createVenusMovementAnim(const Enemy& trap, bool slow) const
{
    const float factor = slow ? slowFactor : 1;
    const float y = trap.node->position().y;
    Action* out = act::easeInOut(act::moveTo(0.75f * factor, {trap.path.first * window.width, y}), slow ? 2.575f : 0.7f);
    trap.node->run(toAndFro(out, act::moveTo(factor, {trap.path.second * window.width, y})), pathTag);
}

// Each leg moves and tilts together, for 1 second or 3.5 in slow motion. With a rest after each
// leg, a round takes 4 or 9 seconds.
void Level35BG::createBugMovementAnim(const Enemy& monster, bool slow) const
{
    const float seconds = slow ? slowFactor : 1;
    const float y = monster.node->position().y;
    const auto [first, second, tilt] = monster.path;
    Action* out = act::together(act::easeInOut(act::moveTo(seconds, {first * window.width, y}), slow ? 3.5f : 1), act::rotateTo(seconds, tilt));
    Action* back = act::together(act::moveTo(seconds, {second * window.width, y}), act::rotateTo(seconds, -tilt));
    monster.node->run(toAndFro(out, back), pathTag);
}
