/*
 * Builds the tracks and the six lines of carts and coins from one table, rolls the carts and
 * answers what lies in a row. Each line is a layer tagged with its row, and names tell its coins,
 * carts and derailed copies apart. A cart that is knocked off is only hidden and rolls on unseen,
 * while a copy of it flies away; it shows again when it wraps round at the far side. Taken coins
 * stay away until the lines are rebuilt.
 */
#include "levels/Level39/Level39MonsterLayer.h"

#include "GVLevel.h"
#include "actors/CoinTop.h"
#include "actors/MonsterBox.h"
#include "actors/MonsterHelmet.h"
#include "actors/TrackCreator.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

#include <string_view>

/// Places and gaps are in shares of the window's width.
struct Level39MonsterLayer::Line {
    int row;
    WheeledMonster::BoxMoveDirection direction;
    float firstX;
    std::string_view carts;                     ///< from the left: B a box, H a helmet; a blank parts two groups
    float groupGap;
    std::vector<float> coins;
};

// Rows 0, 5 and 8 have no entry, which is why directionOf() gives 0 and piecesIn() nothing for
// them.
const Level39MonsterLayer::Line Level39MonsterLayer::lines[] = {
    {1, WheeledMonster::left,  0.10f, "BB BB BB BB", 0.25f, {0.68f}},
    {2, WheeledMonster::right, 0.15f, "HHH HHH HHH", 0.35f, {0.90f, 0.20f}},
    {3, WheeledMonster::left,  0.15f, "BH BHB HB",   0.30f, {0.45f}},
    {4, WheeledMonster::right, 0.15f, "HHB HHB HHB", 0.35f, {0.35f, 0.64f}},
    {6, WheeledMonster::left,  0.15f, "HB HBH BH",   0.30f, {0.10f, 0.50f, 0.81f}},
    {7, WheeledMonster::right, 0.10f, "HB HB HB HB", 0.25f, {0.68f}},
};

namespace {

constexpr float cartGap = 0.07f;                // within a group
constexpr int lineTag = 1000;                   // plus its row
constexpr const char* coinName = "coin";
constexpr const char* boxName = "MonsterBox";
constexpr const char* helmetName = "MonsterHelmet";
constexpr const char* derailedName = "DerailedMonster";

/// In shares of the window.
constexpr Vec2 rowPoints[] = {{0.5f, 0.04f}, {0, 0.11f}, {0, 0.22f}, {0, 0.33f}, {0, 0.44f}, {0.5f, 0.615f}, {0, 0.65f}, {0, 0.77f}, {0, 0.9f}};

}

bool Level39MonsterLayer::init(Vec2 pictureScale)
{
    if (!Layer::init())
        return false;
    // Stored before the lines are built, since carts and coins take their size from it.
    this->pictureScale = pictureScale;
    addRoadTracks();
    addallMonsters();
    startUpdate();
    return true;
}

Vec2 Level39MonsterLayer::getTrackPositionY(int row) const
{
    if (row < bottomRow || row > topRow)
        return {};
    return at(rowPoints[row]);
}

int Level39MonsterLayer::directionOf(int row)
{
    const Line* line = std::ranges::find(lines, row, &Line::row);
    return line == std::end(lines) ? 0 : line->direction;
}

// Building

void Level39MonsterLayer::addRoadTracks()
{
    for (int row = bottomRow + 1; row < topRow; ++row) {
        if (row == safeRow) {
            GVLevel::addPicture(this, "Level39-safeLine.png", 0, getTrackPositionY(row))->setScale(pictureScale.y, pictureScale.x);
            continue;
        }
        Layer* road = Layer::create();
        road->setPosition(getTrackPositionY(row));
        add(road);
        createTrackSequence(road);
    }
}

void Level39MonsterLayer::createTrackSequence(Node* parent) const
{
    std::vector<float> trackStartXs;
    std::vector<MinecartTrack*> tracks;
    TrackCreator().createTrackSequence(parent, size().height, 0, std::vector(3, MinecartTrack::flat6w), trackStartXs, tracks);
}

void Level39MonsterLayer::addallMonsters()
{
    for (const Line& line : lines)
        addLine(line);
}

void Level39MonsterLayer::removeAllLines()
{
    for (const Line& line : lines)
        removeChild(lineTag + line.row);
}

void Level39MonsterLayer::addLine(const Line& plan)
{
    const auto [width, height] = size();
    const float helmetY = getTrackPositionY(plan.row).y - 0.025f * height;
    const float boxY = helmetY - 0.02f * height;
    Layer* line = Layer::create();
    // The whole line is raised, so a piece's own y is 0.11 of the height lower than where it
    // shows, and boxOf() is needed to compare it with Mox. Its x is not shifted and can be
    // compared directly.
    line->setY(0.11f * height);
    add(line, 0, lineTag + plan.row);

    float x = plan.firstX;
    for (const char kind : plan.carts) {
        if (kind == ' ') {
            // The cart before the blank has already added cartGap, so it is taken off again. In
            // row 1 the second cart stands at 0.17 and x has moved on to 0.24; adding 0.25 - 0.07
            // gives 0.42, which is 0.25 from that cart.
            x += plan.groupGap - cartGap;
            continue;
        }
        WheeledMonster* cart = createCart(kind == 'B');
        cart->setPosition(x * width, kind == 'B' ? boxY : helmetY);
        cart->animateWheels(plan.direction);
        line->add(cart);
        x += cartGap;
    }
    for (const float coinX : plan.coins) {
        CoinTop* coin = CoinTop::create();
        coin->setName(coinName);
        coin->setScale(0.35f * pictureScale.y);
        coin->setPosition(coinX * width, boxY);
        coin->startAnimationCoin();
        line->add(coin, -1);
    }
}

WheeledMonster* Level39MonsterLayer::createCart(bool isBox) const
{
    WheeledMonster* cart = nullptr;
    if (isBox) {
        MonsterBox* box = MonsterBox::create();
        box->showWheels();
        cart = box;
    } else {
        cart = MonsterHelmet::create();
    }
    cart->setName(isBox ? boxName : helmetName);
    cart->setScale(0.12f * pictureScale.y);
    return cart;
}

// Rolling

void Level39MonsterLayer::update(float seconds)
{
    if (!moving)
        return;
    // Speed is the time for a quarter of the window, so a larger value is slower. At 1200 wide, 3
    // gives 100 points a second and 6 gives 50.
    const float step = 0.25f * size().width / speed * seconds;
    for (const Line& line : lines)
        for (Node* piece : piecesIn(line.row))
            if (piece->name() != coinName)
                line.direction == WheeledMonster::left ? moveTowardsLeft(piece, step) : moveTowardsRight(piece, step);
}

void Level39MonsterLayer::moveTowardsLeft(Node* cart, float step) const
{
    cart->setX(cart->position().x - step);
    // The way round is 1.13 + 0.15 = 1.28 widths, just the four groups of row 1 at 0.32 each, so
    // its gaps stay even. Showing the cart again out of sight brings back one that was derailed.
    if (cart->position().x < -0.15f * size().width) {
        cart->setVisible(true);
        cart->setX(1.13f * size().width);
    }
}

void Level39MonsterLayer::moveTowardsRight(Node* cart, float step) const
{
    cart->setX(cart->position().x + step);
    // Rows 2 and 4 place their last cart at 1.27 widths, so a limit below that would throw it to
    // the left side in the first frame.
    if (cart->position().x > 1.31f * size().width) {
        cart->setVisible(true);
        cart->setX(-0.13f * size().width);
    }
}

void Level39MonsterLayer::setMoving(bool moving)
{
    this->moving = moving;
    // The carts' own motion stops with the flag, but their parts run actions of their own and have
    // to be paused one by one.
    for (const Line& line : lines)
        for (const Node* piece : piecesIn(line.row))
            for (Node* part : piece->children())
                moving ? part->resume() : part->pause();
}

// What is in a row

std::vector<Node*> Level39MonsterLayer::piecesIn(int row) const
{
    // A row without a line gives an empty list, so callers may ask for any row.
    const Node* line = child(lineTag + row);
    return line ? line->children() : std::vector<Node*>{};
}

std::vector<Node*> Level39MonsterLayer::cartsIn(int row) const
{
    std::vector<Node*> carts = piecesIn(row);
    // Hidden carts are left out here but not in piecesIn(), so update() still moves them.
    std::erase_if(carts, [](const Node* piece) { return piece->name() == coinName || piece->name() == derailedName || !piece->isVisible(); });
    return carts;
}

std::vector<Node*> Level39MonsterLayer::coinsIn(int row) const
{
    std::vector<Node*> coins = piecesIn(row);
    std::erase_if(coins, [](const Node* piece) { return piece->name() != coinName; });
    return coins;
}

Rect Level39MonsterLayer::boxOf(const Node* piece)
{
    // The box is in the line's coordinates. Only its origin needs converting, as the line is moved
    // but not scaled.
    const Rect box = fullBoundingBox(piece);
    return {piece->parent()->pointToWorld(box.origin()), box.size()};
}

std::optional<Vec2> Level39MonsterLayer::checkCoinCollision(const Rect& playerBox)
{
    const Rect reach = middleOf(playerBox, 0.6f);
    for (const Line& line : lines) {
        for (Node* coin : coinsIn(line.row)) {
            if (!middleOf(boxOf(coin), 0.9f).intersects(reach))
                continue;
            // The place is read while the coin still hangs in its line. One coin at most is taken
            // in a call, and a second under him waits for the next frame.
            const Vec2 place = placeOf(coin);
            coin->removeFromParent();
            return place;
        }
    }
    return std::nullopt;
}

void Level39MonsterLayer::derailCart(Node* cart)
{
    const bool isBox = cart->name() == boxName;
    Node* line = cart->parent();
    WheeledMonster* copy = createCart(isBox);
    // Replaces the name that createCart() gave, or cartsIn() would count the copy as a cart that
    // can hit Mox.
    copy->setName(derailedName);
    copy->setPosition(cart->position());
    line->add(copy);
    cart->setVisible(false);

    // Sideways against the roll, and down to 0.05 of the height below the window: from a height of
    // 0.3 the way is -0.35. The tag gives the row back, 1003 - 1000 = 3.
    const Vec2 way{-0.2f * size().width * directionOf(line->tag() - lineTag), -placeOf(cart).y - 0.05f * size().height};
    effect::knockAway(copy, {.way = way, .seconds = 1.25f, .degrees = isBox ? 180.0f : -180.0f, .turnSeconds = 1.25f});
}
