/*
 * Flies one bird from its entry to its end as a chain of timed moves, where the callback at the
 * end of one leg starts the next. The legs go through fly, which drops the leg before it, so two
 * flights can't pull at the bird together. The state in `now` decides whether a new speed may
 * restart the flight, and `isDiving` whether the bird resumes its entry or its fall. The flight
 * runs on this layer, while the picture inside it is mirrored and spun on its own.
 */
#include "levels/Level10/Level10Bird.h"

#include "GVLevel.h"

namespace {

// One above the cliff in Level10Layer.cpp, which would otherwise cover the hand.
constexpr int handZ = 11;

/// A whole number from `low` on, within `range`.
float drawWhole(float low, float range)
{
    // The cast drops the fraction of `range`, and it must leave at least 1, since a remainder by
    // zero is undefined. For startY in a window 720 high, low is 576 and range 93.6, which gives
    // 576 to 668.
    return std::trunc(low) + randomNumber() % static_cast<int>(range);
}

}

bool Level10Bird::init(const Plan& given)
{
    if (!Layer::init())
        return false;
    const auto [width, height] = stage().windowSize();
    plan = given;
    bird = BirdMonster::create(plan.isBlue ? BirdMonster::blue : BirdMonster::red);
    bird->setupInitialScale(width);
    bird->animateFlying();
    measured = bird->getBoundingBoxBird().size();
    setSize(measured);
    setAnchor(0.5f, 0.5f);
    add(bird);
    if (!plan.fromRight)
        bird->setScaleX(-bird->scaleX());

    scaleFactor = width / 1536;
    startY = drawWhole(0.8f * height, 0.13f * height);
    hoverX = plan.isTutorial ? std::trunc(0.5f * width) : drawWhole(0.4f * width, 0.25f * width);
    lavaX = drawWhole(0.2f * width, 0.6f * width);
    // The middle starts one and a half widths beyond the edge, so the whole picture is out of
    // sight at first.
    setPosition(plan.fromRight ? width + 1.5f * measured.width : -1.5f * measured.width, startY);
    fly(1.5f, {hoverX, startY}, [this] { moveTowardsLavaInit(); });
    return true;
}

Rect Level10Bird::saveBox() const
{
    if (!plan.isBlue)
        return {position(), measured};
    return {position() - Vec2{measured.width, measured.height} / 2, measured * 1.5f};
}

// Its flight

void Level10Bird::fly(float seconds, Vec2 goal, const std::function<void()>& arrived)
{
    // This also drops the callback of the unfinished leg, so a flight that was replaced can't
    // start its next leg later.
    stopActions();
    removeHand();
    run(act::sequence(act::moveTo(seconds * plan.speed, goal), act::call(arrived)));
}

void Level10Bird::moveTowardsLavaInit()
{
    const auto [width, height] = stage().windowSize();
    isDiving = true;
    if (plan.isTutorial)
        fly(0.9f, {0.5f * width, 0.65f * height}, [this] { showTippoHand(); });
    else
        moveTowardsLava();
}

// The leg gets its full time whatever distance is left: a bird sent on from halfway down still
// takes 4.5 seconds times its speed, and so falls more slowly than before.
void Level10Bird::moveTowardsLava()
{
    now = State::flying;
    if (isDiving)
        fly(4.5f, {lavaX, 0});
    else
        fly(0.7f, {hoverX, position().y}, [this] { moveTowardsLavaInit(); });
}

void Level10Bird::keepSpeed(float speed)
{
    // The new speed is stored before the flight restarts, so the new leg already uses it. In the
    // other states it is just kept for the next leg.
    if (std::exchange(plan.speed, speed) != speed && now == State::flying)
        moveTowardsLava();
}

/// One that is still entering goes to the left, from whichever side it came.
void Level10Bird::moveBackRespawn(float pause)
{
    const float width = stage().windowSize().width;
    // The state stays sentBack until the pause is over, because moveTowardsLava is what sets it to
    // flying again.
    const auto flyOn = [=, this] { run(act::sequence(act::wait(pause), act::call([this] { moveTowardsLava(); }))); };
    now = State::sentBack;
    // A bird fetched back while it drowned is already shrunk and tilted.
    setScale(1);
    setRotation(0);
    if (isDiving) {
        // The pace of a full dive, used to lift the bird by about two seconds of falling, but not
        // above startY. With startY 600 and speed 0.8 the pace is 166, so a bird at 200 returns to
        // 532.
        const float fall = std::trunc(startY / (4.5f * plan.speed));
        return fly(1.5f, {hoverX, std::min(std::trunc(position().y) + 2 * fall, startY)}, flyOn);
    }
    const float way = width + (plan.fromRight ? -1.5f : 1.5f) * measured.width - hoverX;
    const float pace = std::trunc(way / (1.5f * plan.speed));
    fly(0.8f, {std::trunc(std::trunc(position().x) - 1.5f * pace), startY}, flyOn);
}

// Its end

void Level10Bird::drown()
{
    now = State::drowning;
    stopActions();
    removeHand();
    // For these 0.7 seconds the bird is still a child of the sky, which is what lets enableRespawn
    // find it and send it back.
    run(act::sequence(act::together(act::scaleTo(0.25f, 0.8f * scaleFactor), act::rotateBy(0.25f, 20)), act::wait(0.2f),
                      act::together(act::scaleTo(0.25f, 0.01f * scaleFactor), act::moveTo(0.25f, {position().x, 0})), act::removeSelf()));
}

void Level10Bird::birdSavedSuccessfully()
{
    now = State::saved;
    stopActions();
    removeHand();
    bird->run(act::sequence(act::together(act::scaleTo(0.25f, 0.01f * scaleFactor), act::rotateBy(0.25f, 360)), act::call([this] { remove(); })));
}

void Level10Bird::remove()
{
    removeHand();
    removeFromParent();
}

// The hand

void Level10Bird::showHintBooster()
{
    // Leaving the flying state keeps checkBirds from drowning the bird and keepSpeed from
    // restarting it while it waits.
    now = State::pointedAt;
    stopActions();
    showTippoHand();
}

void Level10Bird::showTippoHand()
{
    removeHand();
    hand = Node::create();
    // The hand hangs two parents up, so the bird must already be in the sky, and the sky in the
    // level. It isn't a child of the bird, so it has to be removed separately.
    hand->setPosition(bird->pointToWorld({}));
    parent()->parent()->add(hand, handZ);

    // A mirrored bird has a negative scale, which would mirror the hand too.
    const float scale = std::abs(bird->scaleX());
    if (plan.isBlue) {
        GVLevel::addPicture(hand, "Common-point.png", 0, {}, 0.7f * scale);
        Sprite* finger = GVLevel::addPicture(hand, "Common-hand.png", 0, {}, scale, {0.2f, 0.98f});
        finger->run(act::forever(act::sequence(act::scaleTo(0.35f, 0.955f * scale), act::scaleTo(0.35f, scale))));
        return;
    }
    const Vec2 way = Vec2{measured.width, measured.height} / 2;
    GVLevel::addPicture(hand, "Common-arrow.png", 0, {}, scale)->setRotation(-toDegrees(std::atan2(way.y, way.x)));
    Sprite* finger = GVLevel::addPicture(hand, "Common-hand.png", 0, {}, scale, {0.2f, 0.8f});
    // The finger goes back hidden, so the player sees strokes in one direction, from the middle to
    // the upper right corner.
    finger->run(act::forever(act::sequence(act::wait(0.1f), act::moveTo(0.15f, way), act::wait(0.5f),
                                           act::hide(), act::moveTo(0.15f, {}), act::show())));
}

void Level10Bird::removeHand()
{
    if (hand)
        hand->removeFromParent();
    hand = nullptr;
}
