/*
 * Builds the river's five columns from tables and moves their pieces down, bringing each back to
 * the top once it has left below. Stones and monsters are children of their column, whose tag
 * gives its number; brains lie in a layer of their own, in the window's coordinates, and are moved
 * separately. The lists of stones and creatures point to these children and are rebuilt with them.
 * Coins and brains are handed out while building and on each return to the top, under shared
 * counters. addAllRocks must run before anything that drifts, spins or asks for brains.
 */
#include "levels/Level6/Level6Rocks.h"

#include "GVLevel.h"
#include "actors/Alligator.h"
#include "actors/BrainsCommon.h"
#include "actors/CoinTop.h"
#include "actors/MonsterRed.h"
#include "levels/shared/Pond.h"

#include <span>

namespace {

using enum Level6Rocks::Kind;

constexpr int wavesTag = 2007;
// In a window 1000 wide that is 250 / 1.58, about 158 a second; in slow motion 250 / 6.58, about
// 38.
constexpr float driftSpeed = 1.58f;             // seconds for a quarter of the window's width at full flow
constexpr float slowMotionDelay = 5;            // more of them

/// From the lily pad to the golden rock.
constexpr struct { const char* picture; float scale; } looks[] = {
    {"Level6-lilypad.png", 0.48f}, {"Level6-brownRock.png", 0.41f}, {"Level6-blueRock.png", 0.36f}, {"Level6-goldenRock.png", 0.29f},
};

/// From the column's base: to the right in widths and in heights of the window, and up in heights.
struct Piece { Level6Rocks::Kind kind; float widths, heights, up; };
// The order of pieces, column by column, is also the order of platforms() and monsters(), which
// the searches for a stone go through.
constexpr Piece padColumn[] = {{lilyPad, 0, 0, 0}, {fishMonster, 0, 0, 0.5f}, {brownRock, 0.02f, 0, 1}};
constexpr Piece goldColumn[] = {{goldenRock, 0, 0, 0}, {alligator, 0, 0, 0.5f}, {blueRock, -0.02f, 0.05f, 0.875f}};
constexpr Piece gatorColumn[] = {{alligator, 0, 0, 0}, {goldenRock, 0, 0, 0.4f}, {blueRock, -0.02f, 0, 0.8f}};

/// The base in shares of the window.
constexpr struct { std::span<const Piece> pieces; Vec2 base; } columns[Level6Rocks::lastColumn] = {
    {padColumn, {0.16f, 0.4f}}, {goldColumn, {0.32f, 0.55f}}, {gatorColumn, {0.48f, 0.25f}},
    {padColumn, {0.64f, 0.575f}}, {goldColumn, {0.832f, 0.275f}},
};

}

bool Level6Rocks::init(float riverScale)
{
    if (!Layer::init())
        return false;
    // Kept for the stones' scale; no piece exists until addAllRocks.
    Level6BgScaleY = riverScale;
    return true;
}

// Building

void Level6Rocks::addAllRocks()
{
    removeChildren();
    // The nodes went with removeChildren, so the pointers to them must go too.
    stones.clear();
    creatures.clear();
    brainsPlaced = totalCoinsDrop = 0;
    // Above the columns, which lie at 0, so that a brain shows on top of its rock.
    add(brainLayer = Layer::create(), 10);
    for (int number = 1; number <= lastColumn; ++number)
        addCoulumns(number);
}

void Level6Rocks::addCoulumns(int number)
{
    const auto [width, height] = size();
    Layer* column = Layer::create();
    // Places within a column are 0.11 of the height lower than in the window; placeOf and boxOf
    // add this back.
    column->setY(0.11f * height);
    // columnOf reads the number back from this tag.
    add(column, 0, columnTags + number);

    const auto& [pieces, base] = columns[number - 1];
    for (const auto& [kind, widths, heights, up] : pieces) {
        // The golden rock of column 3 stands at 0.48 of the width and 0.25 + 0.4 = 0.65 of the
        // height, which is 0.76 in the window.
        const Vec2 place{(base.x + widths) * width + heights * height, (base.y + up) * height};
        if (kind == fishMonster)
            addFishMonster(column, place);
        else if (kind == alligator)
            addAlligaor(column, place);
        else
            addPlateform(column, kind, place);
    }
}

void Level6Rocks::addPlateform(Node* column, Kind kind, Vec2 place)
{
    // The table of looks must keep the order of the kinds, since the tag's distance from lilyPad
    // is the index.
    const auto& [picture, scale] = looks[kind - lilyPad];
    Sprite* stone = GVLevel::addPicture(column, picture, 0, place, scale * Level6BgScaleY);
    // Set before addWaves, which sizes the ring by this tag.
    stone->setTag(kind);
    stones.push_back(stone);
    if (kind == lilyPad)
        return addWaves(stone);

    // From 20 to 319 degrees, so the rocks don't turn in step.
    stone->setRotation(20 + randomNumber() % 300);
    if (kind != goldenRock)
        addCoin(stone);
    else if (brainsPlaced == 0)
        checkAndAddBrain(stone);
}

void Level6Rocks::addFishMonster(Node* column, Vec2 place)
{
    addWaves(addMonster(column, MonsterRed::create(), fishMonster, place));
}

void Level6Rocks::addAlligaor(Node* column, Vec2 place)
{
    addMonster(column, Alligator::create(), alligator, place)->setRotation(-90);
}

Node* Level6Rocks::addMonster(Node* column, CommonNode* monster, Kind kind, Vec2 place)
{
    monster->setupInitialScale(0.85f * size().width);
    monster->setPosition(place);
    // The kind serves as the tag, by which watch picks the class to cast to.
    column->add(monster, 0, kind);
    creatures.push_back(monster);
    return monster;
}

void Level6Rocks::addWaves(Node* owner)
{
    const bool isLargeWindow = size().width >= 2048 && size().height >= 1242;
    // Measured before the ring is added, or the ring would count in its own size.
    const Rect box = fullBoundingBox(owner);
    Sprite* ring = GVLevel::addPicture(owner, "Level7-rock_waves.png", -1, {});
    ring->setTag(wavesTag);
    ring->setOpacity(100);                      // in a long window a fish's lies over many stones
    float widths = isLargeWindow ? 2.2f : 3.2f;
    if (owner->tag() == lilyPad) {
        widths = isLargeWindow ? 1.5f : 2.4f;
        ring->setPosition(Vec2{box.width, box.height} * (isLargeWindow ? 0.5f : 0.75f));
    }
    // With a box 100 wide, a ring picture 400 wide and 2.4 widths, the scale is 0.6.
    ring->setScale(widths * box.width / ring->size().width);
}

void Level6Rocks::addCoin(Node* platform)
{
    // Counts coins handed out, not picked up: after the 25th no stone gets another, even if some
    // drifted by untouched.
    if (platform->child(coinTag) || totalCoinsDrop == totalCoins)
        return;
    CoinTop* coin = CoinTop::create();
    // The coin inherits its stone's scale, so dividing by it gives coins one size on all rocks: on
    // a stone at 0.5 the value doubles.
    coin->setupInitialScale(0.45f * size().width / platform->scale());
    const Size stone = platform->size();
    const Rect box = coin->boundingBox();
    coin->setPosition(Vec2{stone.width + box.width, stone.height + box.height} / 2);
    platform->add(coin, 100, coinTag);
    ++totalCoinsDrop;
    logLine("........   Coins Count   =%d", totalCoinsDrop);
}

/// The golden rocks of columns 2, 3 and 5 bring one each, in that order; the last one only after the last coin.
bool Level6Rocks::checkAndAddBrain(const Node* platform)
{
    const int column = columnOf(platform);
    const bool isDue = (brainsPlaced == 0 && column == 2) || (brainsPlaced == 1 && column == 3)
        || (brainsPlaced == 2 && column == 5 && totalCoinsDrop == totalCoins);
    if (!isDue)
        return false;
    // Takes the window's place, for the brain is no child of the stone and goes down by
    // moveBrainOnRock.
    BrainsCommon* brain = BrainsCommon::create(0.7f * size().width, placeOf(platform));
    brain->animateBrainIdle();
    brainLayer->add(brain);
    ++brainsPlaced;
    return true;
}

// In play

Rect Level6Rocks::boxOf(const Node* piece)
{
    Rect box = piece->boundingBox();
    // fullBoundingBox would take in the ring, which is far wider than the piece, so the box is put
    // together from the other children.
    if (piece->child(wavesTag)) {
        for (const Node* part : piece->children())
            if (part->tag() != wavesTag)
                box = box.united(boundingBoxConvertedToNodeSpace(piece, part));
    } else {
        box = fullBoundingBox(piece);
    }
    // So far the box is in the column's coordinates; the column's position brings it into the
    // window's.
    return {box.origin() + piece->parent()->position(), box.size()};
}

float Level6Rocks::getSpeed(float seconds) const
{
    return 0.25f * size().width / (driftSpeed + (slowMotionOn ? slowMotionDelay : 0)) * seconds;
}

void Level6Rocks::drift(float way)
{
    moveBrainOnRock(way);                       // first: one that comes with a stone is in its place already
    moveRocksInColumn(way);
}

void Level6Rocks::moveBrainOnRock(float way)
{
    for (Node* brain : brains())
        brain->setY(brain->position().y - way);
}

void Level6Rocks::moveRocksInColumn(float way)
{
    for (const auto* pieces : {&stones, &creatures}) {
        for (Node* piece : *pieces) {
            piece->setY(piece->position().y - way);
            // At a height of 600 a piece that falls below -60 starts again at 660. Pieces first
            // placed higher than that simply take longer to come down.
            if (piece->position().y < -0.1f * size().height)
                resetRocksOfColumn(piece);
        }
    }
}

void Level6Rocks::resetRocksOfColumn(Node* piece)
{
    piece->setY(1.1f * size().height);
    // A golden rock without a coin tries for a brain first and takes a coin if none is due. Lily
    // pads and monsters come back as they were.
    const bool isBareGold = piece->tag() == goldenRock && !piece->child(coinTag);
    if (piece->tag() == brownRock || piece->tag() == blueRock || (isBareGold && !checkAndAddBrain(piece)))
        addCoin(piece);
}

void Level6Rocks::watch(Vec2 mox)
{
    for (Node* monster : creatures) {
        const Vec2 away = placeOf(monster) - mox;
        const bool isNear = away.length() < 0.35f * size().height;
        const float degrees = pond::PointToDegree(away);
        if (monster->tag() == fishMonster) {
            auto* fish = static_cast<MonsterRed*>(monster);
            isNear ? fish->setupOpenMouth() : fish->setupCloseMouth();
            // The two pictures differ by a quarter turn, hence the 90 for the fish alone.
            fish->setRotation(90 - degrees);
        } else {
            auto* gator = static_cast<Alligator*>(monster);
            isNear ? gator->setupHeadOpen() : gator->setupHeadUnderWater();
            gator->setRotation(-degrees);
        }
    }
}

// Spins

void Level6Rocks::spin(Node* node, float secondsPerQuarter)
{
    // Without this a second spin would add to the first, and he or the stone would turn faster
    // each time.
    node->stopActions(spinTag);
    node->run(act::forever(act::rotateBy(secondsPerQuarter, 90)), spinTag);
}

void Level6Rocks::startRoatateAllRocks()
{
    // In slow motion a lily pad takes 0.6 s for a quarter turn, the rocks still 0.3 s.
    for (Node* stone : stones)
        spin(stone, (slowMotionOn && stone->tag() == lilyPad ? 2 : 1) * Level6RotateSpeed);
}

void Level6Rocks::stopRoatateAllRocks()
{
    for (Node* stone : stones)
        stone->stopActions();
}

void Level6Rocks::speedUpLilypadRotation()
{
    // Holds until another spin replaces it, as startRoatateAllRocks does.
    for (Node* stone : stones)
        if (stone->tag() == lilyPad)
            spin(stone, Level6RotateSpeed / 2);
}

void Level6Rocks::setSlowMotion(bool on)
{
    // Set first, because startRoatateAllRocks reads it. The first stone speaks for all: stones at
    // rest are not set spinning, and the list must not be empty.
    slowMotionOn = on;
    if (stones.front()->isRunning(spinTag))
        startRoatateAllRocks();
}
