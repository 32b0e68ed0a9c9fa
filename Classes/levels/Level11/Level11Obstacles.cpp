/*
 * Builds one row of a raft's river and measures its pieces while it drifts. init counts the row in
 * the shared course, then adds either the finish line or a layout, which returns the spot for a
 * brain or else a coin. The course carries the last layout, the last lane count and the next
 * brain's row along, so the rows of a run must be created in order with the same course. In play a
 * piece's tag decides how much of its picture can be hit.
 */
#include "levels/Level11/Level11Obstacles.h"

#include "GVLevel.h"
#include "actors/Alligator.h"
#include "actors/BrainsCommon.h"
#include "actors/CoinTop.h"
#include "actors/MonsterRed.h"

#include <span>

namespace {

constexpr float obstacleSizeFactor = 0.9f;
constexpr float rowWidth = 350, pieceHeight = 100 * obstacleSizeFactor;    // in the river's units
constexpr int noCombo = 7;                          // the layout after the combos
constexpr int removalTag = 1;
// Indexed by OBSTACLE_POSITION, so the order is bottom, top, middle.
constexpr float laneHeights[] = {0.2f, 0.8f, 0.5f};

constexpr const char* rock = "Level11-rock.png";
constexpr const char* rock1 = "Level11-rock1.png";
constexpr const char* shrub = "Level11-shrub.png";
constexpr const char* lilies = "Level11-lilies.png";
constexpr const char* lilypad = "Level11-lilypad.png";
constexpr const char* plank = "Level11-plank.png";

enum Mirror { none = 0, sideways = 1, upright = 2 };

/// In shares of the window: from the row's left edge, and from the combo's bank.
struct Piece { const char* picture; float x, fromBank; float size = 1; int mirror = none; };

constexpr Piece combo1[] = {{rock, 0, 0.15f}, {rock1, 0.14f, 0.25f}, {shrub, 0.16f, 0.26f}, {rock, 0.26f, 0.18f}};
constexpr Piece combo2[] = {{rock, 0, 0.5f}, {rock, 0.16f, 0.5f}, {shrub, 0.18f, 0.5f}, {rock, 0.32f, 0.5f}};
constexpr Piece combo3[] = {{rock1, 0, 0.15f}, {rock1, 0.12f, 0.23f}, {rock1, 0.24f, 0.18f}};
constexpr Piece combo4[] = {{rock1, 0, 0.3f}, {rock1, 0.1f, 0.39f}, {shrub, 0.11f, 0.4f}, {rock1, 0.16f, 0.25f}, {rock1, 0.06f, 0.18f}};
constexpr Piece combo5[] = {
    {rock1, 0, 0.15f}, {rock1, 0.1f, 0.25f}, {rock1, 0.2f, 0.35f}, {rock1, 0.28f, 0.45f},
    {lilies, 0.35f, 0.26f, 1.5f}, {lilies, 0.4f, 0.26f, 1.5f, sideways}, {rock1, 0.24f, 0.15f, 0.7f}, {lilypad, 0.16f, 0.14f, 0.7f},
    {plank, 0.45f, 0.46f, 1, sideways}, {shrub, 0.44f, 0.46f},
};
constexpr Piece combo6[] = {
    {rock1, 0, 0.25f}, {rock1, 0.09f, 0.35f}, {shrub, 0.1f, 0.36f}, {rock1, 0.16f, 0.25f}, {rock1, 0.08f, 0.15f},
    {rock1, 0.2f, 0.46f}, {rock1, 0.29f, 0.54f}, {lilies, 0.39f, 0.27f, 1.5f, sideways}, {lilies, 0.29f, 0.26f, 1.5f},
};
constexpr Piece combo7[] = {
    {rock1, 0, 0.15f}, {rock1, 0.04f, 0.3f}, {shrub, 0.05f, 0.31f}, {rock1, 0.16f, 0.25f}, {plank, 0.52f, 0.33f},
    {lilies, 0.39f, 0.23f, 1.5f, sideways | upright}, {lilies, 0.29f, 0.23f, 1.5f, upright},
};

constexpr struct { std::span<const Piece> pieces; float spotFromBank; bool hasCreature = false; } combos[noCombo] = {
    {combo1, 0.5f}, {combo2, 0.7f}, {combo3, 0.5f}, {combo4, 0.5f}, {combo5, 0.7f}, {combo6, 0.65f}, {combo7, 0.7f, true},
};

// Gives 0 to count - 1; count must not be 0.
int drawBelow(int count)
{
    return static_cast<int>(randomNumber() % count);
}

int getComboPlace()
{
    return drawBelow(2) == 1 ? 1 : -1;
}

}

bool Level11Obstacles::init(Level11Course& course, float unit)
{
    if (!Layer::init())
        return false;
    // Unit and size come before the layout, because addPiece scales by the one and
    // getCorrectPosition places by the other.
    this->unit = unit;
    setX(1.05f * size().width);
    setSize({rowWidth * unit, size().height});
    // The count goes up before it is compared, so rows are numbered from 1 and the 60th is the
    // finish line, without coin or brain.
    if (++course.obstaclesCreated >= Level11Course::finishRow) {
        course.finishLineDisplayed = true;
        addFinishLine();
    } else if (const Vec2 spot = setObstacles(course); !checkAndAddBrain(course, spot)) {
        addCoin(spot);
    }
    return true;
}

// Layouts

/// No combo comes twice running.
Vec2 Level11Obstacles::setObstacles(Level11Course& course)
{
    const int last = course.lastObstacle;
    const bool followsCombo = last >= 0 && last != noCombo;
    // After a combo the draw has one value fewer, and results from the last layout up move on by
    // one. With last at 3, draws 0 to 2 stay and 3 to 6 become 4 to 7, so 3 can't come but the
    // lanes, 7, still can.
    int layout = drawBelow(followsCombo ? noCombo : noCombo + 1);
    if (followsCombo && layout >= last)
        ++layout;
    course.lastObstacle = layout;
    return layout == noCombo ? adjustNoCombo(course) : adjustCombo(layout);
}

Vec2 Level11Obstacles::adjustCombo(int number)
{
    const Size window = stage().windowSize();
    emptyLane = comboLane;
    comboPlace = getComboPlace();
    // Measures from the chosen bank: 0.15 stays 0.15 of the height at the lower bank and becomes
    // 0.85 at the upper. x counts in window widths, not in the row's own.
    const auto placeOf = [&](float x, float fromBank) {
        return Vec2{x * window.width, (comboPlace > 0 ? fromBank : 1 - fromBank) * window.height};
    };

    for (const Piece& piece : combos[number].pieces) {
        Sprite* sprite = addPiece(piece.picture, placeOf(piece.x, piece.fromBank), piece.size);
        sprite->setFlippedX(piece.mirror & sideways);
        sprite->setFlippedY(piece.mirror & upright);
    }
    // At half the height the creature's place is the same for either bank.
    if (combos[number].hasCreature)
        addObstacle(drawBelow(2) == 0 ? OBSTACLE_MONSTER : OBSTACLE_ALLIGATOR, placeOf(0.3f, 0.5f));
    return placeOf(0.5f, combos[number].spotFromBank);
}

/// An obstacle that stands alone is followed by two.
Vec2 Level11Obstacles::adjustNoCombo(Level11Course& course)
{
    const int count = course.lastObstacleCount == 1 ? 2 : 1 + drawBelow(2);
    course.lastObstacleCount = count;

    std::vector<int> freeLanes = {POSITION_BOTTOM, POSITION_TOP, POSITION_MIDDLE};
    const auto takeLane = [&] {
        const int lane = freeLanes[randomNumber() % freeLanes.size()];
        std::erase(freeLanes, lane);
        return lane;
    };
    for (int i = 0; i < count; ++i) {
        // Relies on monster, alligator and rock having consecutive tags, here 8 to 10.
        const auto type = static_cast<OBSTACLE_TYPE>(OBSTACLE_MONSTER + drawBelow(3));
        addObstacle(type, getCorrectPosition(takeLane()));
    }
    // At most two of the three lanes are taken by now, so there is one left to draw.
    emptyLane = takeLane();
    return getCorrectPosition(emptyLane);
}

Vec2 Level11Obstacles::getCorrectPosition(int lane) const
{
    return {0.5f * size().width, laneHeights[lane] * size().height};
}

// Pieces

void Level11Obstacles::addFinishLine()
{
    isFinishLine = true;
    Sprite* line = GVLevel::addPicture(this, "Level19-finish_line.png", 0, at(0.5f, 0.495f));
    line->setScale(0.9f * size().height / line->size().height);
    line->setTag(OBSTACLE_FINISH_LINE);
}

void Level11Obstacles::addObstacle(OBSTACLE_TYPE type, Vec2 place)
{
    if (type == OBSTACLE_ROCK)
        return addPiece(rock, place)->setTag(type);

    CommonNode* creature = nullptr;
    if (type == OBSTACLE_MONSTER) {
        MonsterRed* monster = MonsterRed::create();
        monster->setRotation(90);
        monster->animateHead();
        creature = monster;
    } else {
        Alligator* alligator = Alligator::create();
        alligator->animateUnderWaterWithHead();
        creature = alligator;
    }
    creature->setupInitialScale(stage().windowSize().width);
    creature->setPosition(place);
    add(creature, 0, type);
}

Sprite* Level11Obstacles::addPiece(const std::string& picture, Vec2 place, float times)
{
    Sprite* piece = GVLevel::addPicture(this, picture, 0, place);
    // Sets the height whatever the picture's own size: with unit 2 and times 1.5 it is 1.5 * 90 *
    // 2 = 270 points.
    piece->setScale(times * pieceHeight * unit / piece->size().height);
    return piece;
}

bool Level11Obstacles::checkAndAddBrain(Level11Course& course, Vec2 place)
{
    // The row number must match exactly, so brainObstacle has to stay ahead of the count. After a
    // brain in row 12 the next is due in rows 22 to 26.
    if (course.obstaclesCreated != course.brainObstacle || course.brainsCreated == 3)
        return false;
    course.brainObstacle += 10 + drawBelow(5);
    ++course.brainsCreated;
    BrainsCommon* brain = BrainsCommon::create();
    brain->setPosition(place);
    brain->animateBrainIdle();
    add(brain, 0, OBSTACLE_BRAIN);
    return true;
}

void Level11Obstacles::addCoin(Vec2 place)
{
    CoinTop* coin = CoinTop::create();
    coin->setupInitialScale(stage().windowSize().width);
    coin->setPosition(place);
    coin->startAnimationCoin();
    add(coin, 0, OBSTACLE_COIN);
}

// In play

Rect Level11Obstacles::obstacleBoundingBox(const Node* piece) const
{
    const bool isCreature = piece->tag() == OBSTACLE_MONSTER || piece->tag() == OBSTACLE_ALLIGATOR;
    const Rect whole = isCreature ? uprightBoundingBox(piece) : piece->boundingBox();
    const Size part = isCreature ? Size{0.8f * whole.width, 0.75f * whole.height} : Size{0.4f * whole.width, 0.5f * whole.height};
    // The piece's box is in the row's coordinates, so the row's position is added, and the smaller
    // box keeps the centre. A rock's box 100 wide, centred at 150 in a row at 200, counts from 330
    // to 370.
    Rect box{position() + whole.center() - Vec2{part.width, part.height} / 2, part};
    if (piece->tag() == OBSTACLE_COIN)          // its picture lies lower than its box
        box.y -= 0.81f * box.height;
    return box;
}

void Level11Obstacles::removeWhenGone()
{
    // The row's right edge is now half a row width left of the window, and 1.6 seconds more let
    // pieces beyond its box drift out too. Without the isRunning check each later call would start
    // another wait.
    if (position().x + 1.5f * size().width <= 0 && !isRunning(removalTag))
        run(act::sequence(act::wait(1.6f), act::removeSelf()), removalTag);
}
