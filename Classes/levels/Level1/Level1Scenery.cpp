// What moves by itself. None of it matters to the rules.

#include "levels/Level1/Level1.h"

namespace {

constexpr int smokeTag = 88899;

/// Black squares over the eyes in the tree: whenever one blinks, they look out.
constexpr struct { int tag; Vec2 classic, wide; float blinkSeconds, thirdDelay; } eyeTable[] = {
    {30, {0.758f, 0.546f}, {0.719f, 0.617f}, 0.4f, 2},
    {31, {0.77f, 0.327f},  {0.729f, 0.371f}, 0.5f, 1},
};

// The way back undoes the way out, so endless rounds add up to no shift.
Action* thereAndBack(Action* there)
{
    return act::forever(act::sequence(there, there->reversed()));
}

/// Three double blinks of so many seconds, again and again.
void addBlink(Node* square, float seconds, float thirdDelay)
{
    // With blinks of 0.4 s and a third delay of 2 s a cycle lasts 7.2 s; with 0.5 s and 1 s it
    // lasts 6.5 s. The two pairs of eyes thus drift out of step.
    std::vector<Action*> cycle;
    for (const float delay : {2.0f, 2.0f, thirdDelay})
        cycle.push_back(act::sequence(act::wait(delay), act::blink(seconds, 2)));
    square->run(act::forever(act::sequence(cycle)));
}

}

void Level1::animateScenery()
{
    // The items and the world must be built by now, as these calls give them their actions and
    // children.
    addBirdHeadAnimation();
    addTrunkAnimation();
    addPlaustasAction();
    addSmokeTOHouse();
    addTwoEyesInHoleBlink();
    addHandsAnimation();
}

void Level1::addBirdHeadAnimation()
{
    Node* bird = item(birdHead);
    // A nod of half a second each way: a head 50 high sinks by 5 while it turns 10 degrees.
    bird->run(thereAndBack(act::together(act::moveBy(0.5f, {0, -0.1f * bird->boundingBox().height}), act::rotateBy(0.5f, 10))));
}

void Level1::addTrunkAnimation()
{
    Node* log = item(trunk);
    // Hangs the log by its upper end. The top must be read while the old anchor and no rotation
    // are in force; then the anchor moves there and the log stays in place. It swings between 1
    // and 5 degrees.
    log->setY(log->boundingBox().maxY());
    log->setAnchor(0.5f, 1);
    log->setRotation(1);
    log->run(thereAndBack(act::easeSineInOut(act::rotateBy(1, 4))));
}

void Level1::addPlaustasAction()
{
    const auto [width, height] = item(raft)->boundingBox().size();
    const Vec2 drift{width / 4.5f, -height / 20};
    // Two actions run side by side: one slow drift out and back, done once in 20 s, and an endless
    // bob of 3 points. A raft 90 x 40 drifts 20 right and 2 down.
    item(raft)->run(act::sequence(act::moveBy(10, drift), act::moveBy(10, -drift)));
    item(raft)->run(thereAndBack(act::easeSineInOut(act::moveBy(1, {0, 3}))));
}

void Level1::addSmokeTOHouse()
{
    Particles* smoke = Particles::create("smoke_1.plist");
    // The smoke is mere decoration, so the level goes on without it.
    if (!smoke)
        return;
    smoke->setPosition(onBackground(silhouette::isClassicLayout() ? Vec2{0.91f, 0.62f} : Vec2{0.84f, 0.7f}));
    smoke->setRemovesItself(true);
    world->add(smoke, 10, smokeTag);
}

void Level1::addTwoEyesInHoleBlink()
{
    const bool isClassic = silhouette::isClassicLayout();
    // The two background pictures need squares of different size. Scaling them like the background
    // keeps the eyes covered at any window height.
    const float side = isClassic ? 30 : 15;
    for (const auto& [tag, classic, wide, blinkSeconds, thirdDelay] : eyeTable) {
        Sprite* square = Sprite::create();
        square->setPart({0, 0, side, side});
        square->setColor(black);
        square->setScale(background->scale());
        square->setPosition(onBackground(isClassic ? classic : wide));
        world->add(square, 0, tag);
        addBlink(square, blinkSeconds, thirdDelay);
    }
}

void Level1::addHandsAnimation()
{
    // The hands are anchored at their upper edge, so they dangle from there, 10 degrees in
    // opposite directions.
    item(hand0)->run(thereAndBack(act::easeSineInOut(act::rotateBy(3, 10))));
    item(hand1)->run(thereAndBack(act::easeSineInOut(act::rotateBy(3, -10))));
}
