/*
 * Moves a chain of segments over a grid of 32 points, steers it and lets it grow at its end. A tap
 * merely stores a requested direction; on the next grid point turnSegments hands directions down
 * the chain, and moveSnake then shifts each segment by the same distance. The list runs from head
 * to tail, and each picture carries a hidden flash as a child, which blinking and hits show.
 */
#include "levels/Level9/Level9Snake.h"

#include "GVLevel.h"

namespace {

constexpr int headZ = 99;
constexpr int flashTag = 88889, blinkTag = 88888, hitTag = 898989;
constexpr int firstHarmfulSegment = 4;          // those before it touch the head in any tight turn

/// By direction.
constexpr struct { Vec2 unit; float degrees; } headings[] = {{{0, 1}, 180}, {{1, 0}, 270}, {{0, -1}, 0}, {{-1, 0}, 90}};

void addFlash(Node* segment, const std::string& picture, Vec2 anchor, bool shown)
{
    // A tail that becomes a body segment already has a flash, which must go before the tag is used
    // again.
    segment->removeChild(flashTag);
    Sprite* flash = GVLevel::addPicture(segment, picture, 0, {}, 1, anchor);
    flash->setTag(flashTag);
    flash->setVisible(shown);
}

}

void Level9SnakeSegment::setDirection(Level9Direction newDirection)
{
    direction = newDirection;
    sprite->setRotation(headings[static_cast<int>(direction)].degrees);
}

Vec2 Level9Snake::unit(Level9Direction direction)
{
    return headings[static_cast<int>(direction)].unit;
}

bool Level9Snake::init()
{
    const auto [width, height] = stage().windowSize();
    // In a window of 1024 by 768 this gives 11 and 8.875 cells, rounded up to 11 and 9, so the
    // head starts at (512, 388).
    const Vec2 cells = (Vec2{0.5f * width, 0.5f * height} - gridOrigin) / cell;
    head = MonsterRed::create();
    head->setupInitialScale(0.69f * width);
    head->setPosition(gridOrigin + Vec2{std::ceil(cells.x), std::ceil(cells.y)} * cell);
    addFlash(head, "Level9-MonsterRedFlash.png", {0.5f, 0.5f}, false);
    add(head, headZ);
    links.emplace_back(head, Level9Direction::down);
    return true;
}

// Its way

bool Level9Snake::isOnGridPoint() const
{
    const Vec2 place = headPosition() - gridOrigin;
    // Steps must divide the cell: at speed 4 the snake moves 2 points and meets a grid point every
    // 16 steps. Going from 2 to 4 points at place 2 would lead over 30 to 34 and miss it.
    return static_cast<int>(place.x) % cell == 0 && static_cast<int>(place.y) % cell == 0;
}

void Level9Snake::changeSnakeDirection(Vec2 point)
{
    using enum Level9Direction;
    // The direction now travelled counts, not the one requested. Several taps within a cell thus
    // replace each other and can't add up to a reversal into the body.
    const Level9Direction heading = links.front().getDirection();
    if (heading == up || heading == down)
        requestedDirection = point.x < headPosition().x ? left : right;
    else
        requestedDirection = point.y < headPosition().y ? down : up;
}

void Level9Snake::turnSegments()
{
    // From the tail forwards, so that each still reads the old direction of the one before it. The
    // other way round, the head's direction would spread through the whole body at once.
    for (int i = length() - 1; i > 0; --i)
        links[i].setDirection(links[i - 1].getDirection());
    links.front().setDirection(requestedDirection);
}

void Level9Snake::moveSnake()
{
    for (const Level9SnakeSegment& segment : links)
        segment.getSprite()->setPosition(segment.position() + unit(segment.getDirection()) * (0.5f * speed));
}

int Level9Snake::touchedSegment() const
{
    for (int i = firstHarmfulSegment; i < length(); ++i) {
        const Vec2 way = links[i].position() - headPosition();
        // A segment exactly one cell away counts as touched, diagonally too.
        if (std::abs(way.x) <= cell && std::abs(way.y) <= cell)
            return i;
    }
    // Index 0 is the head itself, so it is free to mean none.
    return 0;
}

// Growth

void Level9Snake::eat()
{
    head->stopAnimateMonsterMouth();
    head->animateMonsterMouth();
    addSnakeSegment();
}

void Level9Snake::addSnakeSegment()
{
    const Level9SnakeSegment last = links.back();
    // New pictures join in the phase the head is in and so blink together with the rest.
    const bool flashes = head->child(flashTag)->isVisible();
    if (auto* body = dynamic_cast<Sprite*>(last.getSprite())) {
        body->setPicture("Level9-MonsterSegment.png");
        body->setAnchor(0.5f, 0.6f);
        addFlash(body, "Level9-MonsterSegmentFlash.png", {0, 0}, flashes);
    }

    // One whole cell back keeps the new tail in step with the grid: behind a segment at x 192 that
    // heads right, it stands at 160.
    const Vec2 behind = last.position() - unit(last.getDirection()) * cell;
    // Each new tail lies one layer lower, the first at 98, so segments nearer the head cover those
    // behind.
    Sprite* tail = GVLevel::addPicture(this, "Level9-MonsterSegmentEnd.png", headZ - length(), behind);
    tail->setScale(0.069f * stage().windowSize().width / tail->size().width);
    addFlash(tail, "Level9-MonsterSegmentEndFlash.png", {0, 0}, flashes);
    links.emplace_back(tail, last.getDirection());
}

// Flashes

void Level9Snake::setFlashing(bool flashing)
{
    stopActions(blinkTag);
    // The blinking may have been stopped while the flashes were lit.
    showFlashes(false);
    if (!flashing)
        return;
    const auto flash = [this](bool shown) { return act::call([=, this] { showFlashes(shown); }); };
    run(act::forever(act::sequence(flash(true), act::wait(0.5f), flash(false), act::wait(0.5f))), blinkTag);
}

void Level9Snake::showFlashes(bool shown)
{
    for (const Level9SnakeSegment& segment : links)
        segment.getSprite()->child(flashTag)->setVisible(shown);
}

void Level9Snake::flashHit(int segment)
{
    // Twice a quarter of a second, ending hidden.
    Action* once = act::sequence(act::show(), act::wait(0.125f), act::hide(), act::wait(0.125f));
    links[segment].getSprite()->child(flashTag)->run(act::repeat(once, 2), hitTag);
}
