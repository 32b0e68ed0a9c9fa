/*
 * Builds the shaft in units of its sky tile, and answers what Mox touches in it. The shaft moves
 * only up and down, from far below zero to 0, while Mox stays a child of its parent; heights must
 * therefore be converted before they are compared, but x is the same in both. resetPosition()
 * readies the shaft, birds and brains for a run, after which the level asks for each move and each
 * test.
 */
#include "levels/Level83/Level83BG.h"

#include "CollisionDetector.h"
#include "GVLevel.h"
#include "actors/BirdMonster.h"
#include "levels/shared/Backdrop.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Clouds.h"

namespace {

constexpr int tiles = 8;
constexpr int birdZ = 10000;
constexpr float birdCrossingTime = 4;

// Each x is in widths of the window, each height in tiles above the shaft's foot.

constexpr Vec2 singleSpikes[] = {
    {0.8f, 3.3f}, {0.2f, 2.65f}, {0.15f, 0.75f}, {0.4f, 0.75f},
    {0.8f, 7.2f}, {0.2f, 6.65f}, {0.15f, 4.75f}, {0.4f, 4.75f}, {0.75f, 3.65f},
};
constexpr Vec2 doubleSpikes[] = {
    {0.5f, 3.3f}, {0.8f, 2.8f}, {0.25f, 1.3f}, {0.8f, 0.75f},
    {0.5f, 7.2f}, {0.8f, 6.8f}, {0.25f, 5.3f}, {0.8f, 4.75f}, {0.75f, 3.95f},
};
constexpr Vec2 largeSpikes[] = {
    {0.15f, 3.3f}, {0.5f, 2.3f}, {0.65f, 1.8f}, {0.8f, 1.15f}, {0.25f, 3.65f},
    {0.15f, 7.2f}, {0.5f, 6.3f}, {0.65f, 5.8f}, {0.8f, 5.15f}, {0.8f, 4.4f}, {0.3f, 4.15f},
};
constexpr struct { const char* picture; std::span<const Vec2> places; } spikeTable[] = {
    {"Level83-singleSpike.png", singleSpikes}, {"Level83-doubleSpike.png", doubleSpikes}, {"Level83-largeSpike.png", largeSpikes},
};

constexpr Vec2 upperBrain{0.2f, 6.98f}, middleBrain{0.8f, 2};

/// By tile, from the foot: where the upper of its two birds starts. The lower one starts at the other side.
constexpr int birdSides[] = {-1, 1, -1, 1, -1, -1, -1};

// Must fall from first to last: rowsAbove() counts the rows above Mox, and checkHint() takes that
// count as the index of the next row below him.
constexpr float laneArray[Level83BG::laneRows] = {
    7.3f, 7.05f, 6.65f, 6.3f, 6, 5.8f, 5.3f, 5.15f, 4.75f, 4.4f, 4.15f, 3.95f, 3.65f, 3.3f, 3.05f, 2.8f, 2.65f, 2.3f, 2, 1.8f, 1.3f, 1.15f, 0.75f,
};

constexpr DriftingClouds::Cloud cloudTable[] = {
    {{-0.3f, 0.85f}, 1, 1}, {{-0.4f, 0.45f}, 0.8f, 1.5f}, {{-0.55f, 0.5f}, 0.65f, 2}, {{-0.2f, 0.35f}, 0.5f, 2.25f},
};

}

void Level83BG::Crossing::advance()
{
    const float width = stage().windowSize().width;
    x += speed;
    const bool isBeyondRight = x >= 1.14f * width;
    if (!isBeyondRight && x > -0.14f * width)
        return;
    // Set just inside the turning line, or the next step could turn the bird again. The speed of 1
    // or -1 only gives retime() a direction; the real pace follows from it.
    x = (isBeyondRight ? 1.13f : -0.13f) * width;
    speed = isBeyondRight ? -1 : 1;
    retime(birdCrossingTime);
}

void Level83BG::Crossing::retime(float seconds)
{
    // Spreads the way left over the given time. In a window 1000 wide, a bird turned at 1130 heads
    // for -150, so it has 1280 points for its 4 seconds. The goal lies beyond the turning line at
    // -140, so the turn is sure to come. A bird with speed 0 has no direction yet and is left
    // alone.
    if (speed != 0)
        speed = ((speed < 0 ? -0.15f : 1.15f) * stage().windowSize().width - x) / (seconds * Stage::stepsPerSecond);
}

bool Level83BG::init()
{
    if (!Layer::init())
        return false;
    const float width = size().width;
    Backdrop* sky = Backdrop::create("Level83-background.jpg", Backdrop::nothing, Backdrop::repeated);
    level83BgScale = sky->fitWidth();
    sky->alignBottom();
    // Taken after the picture is fitted, since every height in the tables is multiplied by this
    // scaled one.
    tileHeight = sky->boundingBox().height;
    add(sky);
    add(DriftingClouds::create("level73_Cloud2.png", cloudTable, {width, tiles * sky->size().height}, 0.15f, level83BgScale));
    addBirds();

    const Size platform = GVLevel::addPicture(this, "Level83-platform.png", 0, {width / 2, 0}, level83BgScale, {0.5f, 0})->boundingBox().size();
    landingHeight = 0.42f * platform.height;
    for (const auto& [picture, places] : spikeTable)
        for (const Vec2 place : places)
            spikes.push_back(GVLevel::addPicture(this, picture, 0, {place.x * width, place.y * tileHeight}, level83BgScale));
    for (const Vec2 place : {upperBrain, middleBrain})
        addBrain({place.x * width, place.y * tileHeight});
    addBrain({0.22f * platform.width, 0.54f * platform.height});
    resetPosition();
    return true;
}

void Level83BG::addBirds()
{
    for (int tile = std::size(birdSides) - 1; tile >= 0; --tile) {
        for (const auto& [side, height] : {std::pair{birdSides[tile], 1.05f}, {-birdSides[tile], 0.55f}}) {
            BirdMonster* bird = BirdMonster::create(tile % 2 == 0 ? BirdMonster::blue : BirdMonster::red);
            bird->setupInitialScale(size().width);
            bird->animateWings();
            bird->animateBeak();
            // Tile 6 gets its birds at 7.05 and 6.55 tiles, so an upper bird flies just inside the
            // tile above its own.
            bird->setY((tile + height) * tileHeight);
            add(bird, birdZ);
            birds.push_back({bird, side, {}});
        }
    }
}

void Level83BG::addBrain(Vec2 place)
{
    BrainsCommon* brain = BrainsCommon::create(size().width, place);
    brain->animateBrainIdle();
    add(brain);
    brains.push_back(brain);
}

void Level83BG::resetPosition()
{
    // With tiles 800 high and a window of 600 this is -5800, where the window's top meets the
    // shaft's top at 6400. A window taller than a tile starts at the foot of the top tile.
    setY(-((tiles - 1) * tileHeight + std::max(tileHeight - size().height, 0.0f)));
    for (Bird& bird : birds) {
        // The speed becomes 0 until the first advance(), which finds the bird beyond a turning
        // line, sets it near the window's edge and sends it inwards.
        bird.crossing = {bird.side * 1.15f * size().width};
        bird.node->setX(bird.crossing.x);
    }
    for (Node* brain : brains)
        brain->setVisible(true);
}

void Level83BG::moveBirds()
{
    for (Bird& bird : birds) {
        bird.crossing.advance();
        bird.node->setX(bird.crossing.x);
        // Keeps the size and takes only the sign: positive for a flight to the left, mirrored to
        // the right.
        bird.node->setScaleX(std::copysign(bird.node->scaleX(), -bird.crossing.speed));
    }
}

void Level83BG::updateBirdMovement(float seconds)
{
    for (Bird& bird : birds)
        bird.crossing.retime(seconds);
}

/// By the box at the top of his parachute, or by any pixel.
bool Level83BG::touches(Node* enemy, Node* mox) const
{
    const bool isFar = std::abs(pointToWorld(enemy->position()).y - mox->position().y) > size().width / 2;
    if (isFar)                                  // spares most of them their full boxes
        return false;
    const Rect box = fullBoundingBox(mox), enemyBox = fullBoundingBox(enemy);
    // For a box 100 wide and 200 high the head starts 20 from the left and 140 up, and is 48 wide
    // and 60 high. Its width comes from the box's height, so a change of pose that widens the box
    // doesn't widen it.
    const Rect head{pointFromWorld(box.origin()) + Vec2{0.2f * box.width, 0.7f * box.height}, {0.24f * box.height, 0.3f * box.height}};
    // The pixel test runs only if the boxes don't already settle it.
    return enemyBox.intersects(head) || CollisionDetector::getInstance()->ifNodesCollide(enemy, mox, enemyBox, box);
}

bool Level83BG::checkSpikeCollision(Node* mox) const
{
    return std::ranges::any_of(spikes, [&](Node* spike) { return touches(spike, mox); });
}

bool Level83BG::checkBirdCollision(Node* mox) const
{
    return std::ranges::any_of(birds, [&](const Bird& bird) { return touches(bird.node, mox); });
}

int Level83BG::checkBrainCollision(const Node* mox)
{
    const Rect box = fullBoundingBox(mox);
    const Rect reach = middleOf({pointFromWorld(box.origin()), box.size()}, 0.25f, 0.75f);
    int taken = 0;
    for (Node* brain : brains) {
        // A brain taken is only hidden, so this check keeps it from counting again on the next
        // step, and a new run can show it once more.
        if (brain->isVisible() && fullBoundingBox(brain).intersects(reach)) {
            brain->setVisible(false);
            ++taken;
        }
    }
    return taken;
}

int Level83BG::rowsAbove(const Node* mox) const
{
    const float y = pointFromWorld(mox->position()).y;
    // At 5.5 tiles there are six rows above him, and index 6 is the row at 5.3, the next he will
    // meet.
    return std::ranges::count_if(laneArray, [&](float row) { return row * tileHeight > y; });
}

int Level83BG::checkHint(const Node* mox) const
{
    const int row = rowsAbove(mox);
    // Beside or below the last row there is nothing left to steer for; this also keeps the index
    // within the table.
    if (row >= laneRows - 1)
        return 0;
    std::optional<float> nearest;               // from Mox to it
    for (const Node* spike : spikes) {
        const float way = spike->position().x - mox->position().x;
        // Compared with a margin of 10 points, as both heights are products of floats.
        const bool isInRow = std::abs(spike->position().y - laneArray[row] * tileHeight) < 10;
        if (isInRow && (!nearest || std::abs(way) < std::abs(*nearest)))
            nearest = way;
    }
    // A spike to his right sends him left. One exactly at his x sends him right, and a row without
    // spikes gives 0.
    return !nearest ? 0 : *nearest > 0 ? -1 : 1;
}
