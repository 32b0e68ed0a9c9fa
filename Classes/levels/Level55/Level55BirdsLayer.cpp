/*
 * Places birds from a table under the tower's rows, flies them and reports when one comes to touch
 * the wheel. Each bird moves itself: its update asks its Flight for the next place, unless it has
 * been paused. The layer measures and scales a bird before it sets out the flight, because the
 * length of the way comes from the scaled size. Contacts are remembered in the birds, so the
 * collision test changes state, and asking twice does not give the same answer.
 */
#include "levels/Level55/Level55BirdsLayer.h"

#include "FullBoundingBox.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

using enum Level55MovingBird::Movement;

/// Each flies under the boards of its step. A patrol to and fro sets out the way it faces.
constexpr struct { BirdMonster::BirdMonsterColor color; Level55MovingBird::Movement movement; float x; int step; bool facesRight; } birdTable[] = {
    {BirdMonster::red,  toAndFro,  0.1f, 1,  true},
    {BirdMonster::red,  hover,     0.9f, 2,  false},
    {BirdMonster::red,  toAndFro,  0.1f, 3,  true},
    {BirdMonster::red,  hover,     0.1f, 4,  true},
    {BirdMonster::red,  toAndFro,  0.4f, 5,  false},
    {BirdMonster::red,  toAndFro,  0.6f, 6,  false},
    {BirdMonster::red,  hover,     0.1f, 7,  true},
    {BirdMonster::red,  toAndFro,  0.5f, 8,  false},
    {BirdMonster::red,  hover,     0.1f, 11, true},
    {BirdMonster::red,  toAndFro,  0.5f, 12, false},
    {BirdMonster::red,  hover,     0.9f, 15, false},
    {BirdMonster::red,  toAndFro,  0.1f, 15, true},
    {BirdMonster::red,  hover,     0.1f, 16, true},
    {BirdMonster::red,  toAndFro,  0.6f, 17, false},
    {BirdMonster::red,  hover,     0.9f, 18, false},
    {BirdMonster::red,  toAndFro,  0.5f, 19, false},
    {BirdMonster::red,  hover,     0.9f, 20, false},
    {BirdMonster::red,  toAndFro,  0.1f, 20, true},
    {BirdMonster::red,  hover,     0.1f, 21, true},
    {BirdMonster::red,  toAndFro,  0.5f, 22, false},
    {BirdMonster::red,  hover,     0.1f, 25, true},
    {BirdMonster::red,  toAndFro,  0.5f, 26, false},
    {BirdMonster::blue, upAndDown, 0.2f, 2,  true},
    {BirdMonster::blue, upAndDown, 0.8f, 4,  false},
    {BirdMonster::blue, circle,    0.2f, 5,  true},
    {BirdMonster::blue, upAndDown, 0.8f, 7,  false},
    {BirdMonster::blue, circle,    0.2f, 9,  true},
    {BirdMonster::blue, upAndDown, 0.8f, 10, false},
    {BirdMonster::blue, circle,    0.2f, 13, true},
    {BirdMonster::blue, upAndDown, 0.8f, 16, false},
    {BirdMonster::blue, circle,    0.2f, 17, true},
    {BirdMonster::blue, circle,    0.2f, 23, true},
    {BirdMonster::blue, upAndDown, 0.8f, 24, false},
    {BirdMonster::blue, circle,    0.2f, 27, true},
};

}

Vec2 Level55MovingBird::Flight::next(Vec2 place, bool slow)
{
    // Points for one step: a quarter of the window's width takes 2.5 seconds, or 12.5 when slow. A
    // window 400 wide gives 40 points a second, or 8.
    const float speed = 0.25f * stage().windowSize().width / (slow ? 12.5f : 2.5f) * Stage::stepTime;
    // Turning uses up a step without a move. A bird may pass its limit by less than one step
    // before it turns.
    const auto patrol = [&](float& value, float low, float high) {
        if (heading > 0 ? value < high : value > low)
            value += heading * speed;
        else
            heading = -heading;
    };
    switch (movement) {
    case upAndDown:
        if (heading == 0)
            heading = -1;
        // The low end lies as far below path as start lies above it: with start.y = 100 and path.y
        // = 80 the bird flies between 100 and 60.
        patrol(place.y, 2 * path.y - start.y, start.y);
        break;
    case toAndFro:
        if (heading == 0) {
            heading = place.x < path.x ? 1 : -1;
            place.x += heading * speed;
        } else {
            // A bird that starts at 0.1 of the window's width, faces right and is 0.075 wide has
            // path.x at 0.175, and so patrols between 0.1 and 0.35.
            patrol(place.x, start.x, 2 * path.x);
        }
        break;
    case circle:
        // The angle counts clockwise from the top, and the radius is the height of start above
        // path. At 4 degrees a step a round takes 90 steps; slow motion halves this speed, while
        // it cuts the patrols to a fifth.
        circleAngle = (circleAngle >= 360 ? 0 : circleAngle) + (slow ? 2 : 4);
        return path + Vec2{std::sin(toRadians(circleAngle)), std::cos(toRadians(circleAngle))} * (start.y - path.y);
    case hover:
        break;
    }
    return place;
}

void Level55MovingBird::update(float)
{
    if (!isMoving)
        return;
    setPosition(flight.next(position(), slowMovement));
    // The picture faces left at a positive scale, so heading right needs a negative one. The first
    // step of a patrol has already made heading 1 or -1.
    if (flight.movement == toAndFro)
        setScaleX(std::copysign(scaleX(), -flight.heading));
}

Rect Level55MovingBird::hitBox() const
{
    const bool isMirrored = scaleX() < 0;       // its full box is then too narrow
    return middleOf(isMirrored ? Rect{position() - Vec2{restingSize.width, restingSize.height} / 2, restingSize} : fullBoundingBox(this), 0.8f);
}

bool Level55BirdsLayer::init(const Level55BGLayer* tower)
{
    if (!Layer::init())
        return false;
    for (const auto& [color, movement, x, step, facesRight] : birdTable) {
        Level55MovingBird* bird = Level55MovingBird::create(color);
        const Size unscaled = fullBoundingBox(bird).size();
        // Makes the full box 0.075 of the window's width: a picture 200 wide in a window of 400
        // gets 0.15.
        const float birdScale = 0.075f * size().width / unscaled.width;
        bird->restingSize = unscaled * birdScale;
        bird->setScale(facesRight ? -birdScale : birdScale, birdScale);

        const Vec2 start{x * size().width, tower->rowY(step) - tower->platformHeight() - 0.25f * unscaled.height};
        const auto [width, height] = bird->restingSize;
        // From start to path: one bird's width ahead for a patrol, one height down for the others.
        const Vec2 way = movement == toAndFro ? Vec2{facesRight ? width : -width, 0} : Vec2{0, -height};
        bird->setPosition(start);
        // Leaves heading at 0 and circleAngle at 90, their defaults, so that next sees the first
        // move.
        bird->flight = {movement, start, start + way};
        bird->animateFlying();
        bird->startUpdate();
        add(bird);
    }
    return true;
}

std::vector<Level55MovingBird*> Level55BirdsLayer::birds() const
{
    std::vector<Level55MovingBird*> flying;
    for (Node* node : children())
        if (!effect::isBeaten(node))
            flying.push_back(static_cast<Level55MovingBird*>(node));
    return flying;
}

std::optional<Vec2> Level55BirdsLayer::isBirdCollidingWithMox(const Rect& wheel, bool protect)
{
    // Only the middle half of the wheel counts, brought into the layer's space.
    const Rect mox = middleOf({wheel.origin() - position(), wheel.size()}, 0.5f);
    for (Level55MovingBird* bird : birds()) {
        const Vec2 place = bird->position();
        const bool touches = std::abs(place.y - mox.midY()) < 2 * wheel.height && bird->hitBox().intersects(mox);
        // Stored before anything is skipped, so a lasting contact is reported once and a new one
        // only after the bird has let go. The first new contact ends the loop; birds further on
        // keep their old mark and get their turn at the next call.
        const bool touchedBefore = std::exchange(bird->touchesMox, touches);
        if (!touches || touchedBefore)
            continue;
        if (protect) {
            // Towards the window's edge on the bird's own side, away from Mox.
            const float edge = place.x < mox.midX() ? 0 : size().width;
            effect::knockAway(bird, {.way = {edge - place.x, 0}, .height = size().height / 4, .seconds = 0.5f});
        }
        return place + position();
    }
    return {};
}

void Level55BirdsLayer::setMoving(bool moving)
{
    for (Level55MovingBird* bird : birds())
        bird->isMoving = moving;
}

void Level55BirdsLayer::setSlowMovement(bool slow)
{
    for (Level55MovingBird* bird : birds())
        bird->slowMovement = slow;
}
