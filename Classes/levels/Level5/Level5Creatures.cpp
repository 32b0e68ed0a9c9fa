#include "levels/Level5/Level5.h"

#include "GVSingleton.h"
#include "levels/shared/Boxes.h"

namespace {

constexpr int brainZ = 20, fallingBrainZ = 50;

}

// Fish. They come in pairs, one shortly after the other.

void Level5::addEnemies()
{
    const float width = size().width;
    const float x5 = std::trunc(1.6f * width / 9);
    const float x6 = std::trunc(x5 + 0.01f * width);
    const float x7 = std::trunc(x6 + 1.8f * width / 9);
    const float aside = 1.1f * GVSingleton::createCenteredSprite("Common-fish1.png")->size().width;
    const Rect shore = platforms[lastPlatform]->boundingBox();
    const struct { int tag; float x, delay, rest; } leapers[] = {
        {5,  x5,                                                     1.0f,  0.3f},
        {6,  x6,                                                     1.25f, 0.3f},
        {7,  x7,                                                     0.6f,  2.8f},
        {8,  std::trunc(x7 + 0.025f * width),                        0.85f, 2.8f},
        {13, positionByTag(5).x + aside,                              1.0f,  2.8f},
        {14, std::trunc(positionByTag(5).x + 0.01f * width) + aside,  1.25f, 2.8f},
        {15, std::trunc(positionByTag(6).x + 0.3f * width) + aside,   0.1f,  2.8f},
        {16, std::trunc(positionByTag(6).x + 0.31f * width) + aside,  0.35f, 2.8f},
        {17, std::trunc(shore.maxX() - 1.17f * shore.width),         0.1f,  2.8f},
        {18, std::trunc(shore.maxX() - 1.22f * shore.width),         0.3f,  2.8f},
    };
    for (const auto& [tag, x, delay, rest] : leapers)
        addLeaper(tag, x, delay, rest);
    logLine("Platform MIN : %f MAX : %f width : %f", shore.minX(), shore.maxX(), shore.width);

    const float twoGaps = platforms[5]->position().x - platforms[3]->position().x;
    const float gap = positionByTag(5).x - positionByTag(4).x;
    const float beyond3 = platforms[3]->position().x + 0.425f * twoGaps;
    const float beyond4 = positionByTag(4).x + 0.7f * gap;
    const struct { int tag; float x, way, delay, rest, turnRest; } divers[] = {
        {9,  beyond3, -0.85f * twoGaps, 0.6f,  1.2f, 0.2f},
        {10, beyond3, -0.85f * twoGaps, 0.85f, 1.2f, 0.2f},
        {11, beyond4, -1.4f * gap,      1.6f,  1.0f, 0.4f},
        {12, beyond4, -1.4f * gap,      1.85f, 1.0f, 0.4f},
    };
    for (const auto& [tag, x, way, delay, rest, turnRest] : divers)
        addDiver(tag, x, way, delay, rest, turnRest);
}

Sprite* Level5::addEnemy(int tag)
{
    Sprite* fish = addPicture(fishLayer, "Common-fish1.png", 3, {0, 0}, 0.65f * lake->pictureScale());
    fish->setTag(tag);
    return fish;
}

/// Straight up and down, turning over at the top.
void Level5::addLeaper(int tag, float x, float delay, float rest)
{
    Sprite* fish = addEnemy(tag);
    fish->setPosition(x, -fish->size().height);
    Action* leap = act::sequence(splash(fish), act::moveTo(0.6f, {x, 0.6f * size().height}), act::moveTo(0.6f, {x, -0.1f * size().height}),
                                 act::rotateBy(0, -180), splash(fish), act::wait(rest));
    Action* turn = act::sequence(act::wait(0.4f), act::rotateTo(0.3f, -180));
    startLeaping(fish, delay, act::together(leap, turn));
}

/// In an arc over a pillar, and back.
void Level5::addDiver(int tag, float x, float way, float delay, float rest, float turnRest)
{
    Sprite* fish = addEnemy(tag);
    fish->setPosition(x, -fish->boundingBox().height);
    const auto leap = [=, this](float by, float degrees) {
        Action* arc = act::jumpBy(1.3f, {by, 0}, 0.85f * size().height, 1);
        return act::sequence(splash(fish), act::together(arc, act::rotateTo(1.3f, degrees)), splash(fish));
    };
    Action* back = act::sequence(act::flipY(true), leap(-way, 0), act::flipY(false));
    startLeaping(fish, delay, act::sequence(act::wait(rest), leap(way, -180), act::wait(turnRest), back));
}

/// Slow motion doesn't stretch the delay.
void Level5::startLeaping(Sprite* fish, float delay, Action* round)
{
    const auto start = [=, this, round = Kept<Action>(round)] {
        fish->run(Lake::finLoop());
        fish->run(act::speed(act::forever(round), isSlowMotionActive ? 0.5f : 1), speedTag);
    };
    fish->run(act::sequence(act::wait(delay), act::call(start)));
}

Action* Level5::splash(const Node* fish)
{
    return act::call([=, this] { lake->splash(fish->position().x); });
}

// Brains

void Level5::addBrain()
{
    for (BrainsCommon** brain : {&firstBrain, &thirdBrain, &birdBrain}) {
        *brain = BrainsCommon::create(1.1f * size().width);
        worldLayer->add(*brain, brainZ);
    }
    resetObjects();
}

void Level5::resetObjects()
{
    for (BrainsCommon* brain : {firstBrain, thirdBrain, birdBrain}) {
        brain->reset();
        brain->setVisible(false);
        brain->animateBrainIdle();
    }
    firstBrain->setPosition(positionByTag(0).x, size().height);
}

void Level5::brainDrop()
{
    constexpr int dropTag = 1;
    firstBrain->stopAction(dropTag);            // he may come by again while it falls
    firstBrain->setVisible(true);
    firstBrain->setZ(fallingBrainZ);
    firstBrain->run(lake->brainFall(positionByTag(0)), dropTag);
}

void Level5::addThirdBrain()
{
    const float gap = positionByTag(5).x - positionByTag(4).x;
    thirdBrain->setVisible(true);
    thirdBrain->setPosition(positionByTag(4).x + 0.7f * gap, 0);
    thirdBrain->run(lake->brainLeaps(-1.4f * gap));
}

void Level5::getBirdBrain()
{
    lake->dropFromBird(birdBrain, positionByTag(lastPlatform).y);
}

void Level5::checkBrainCollection()
{
    const Rect box = partOf({mox->position() + mox->body().origin(), mox->body().size()}, {0.5f, 0.3f, 0.25f, 0.4f});
    if (firstBrain->isVisible() && box.contains(firstBrain->position())) {
        takeBrain(firstBrain);
        after(1, &Level5::addThirdBrain);
    }
    if (birdBrain->isVisible() && box.intersects(partOf(fullBoundingBox(birdBrain), {0.3f, 0.3f, 0.4f, 0.4f})))
        takeBrain(birdBrain);
    if (thirdBrain->isVisible() && box.intersects(partOf(fullBoundingBox(thirdBrain), {0.375f, 0.4f, 0.25f, 0.2f})))
        takeBrain(thirdBrain);
}

void Level5::takeBrain(BrainsCommon* brain)
{
    brain->stopAnimations();
    brain->collected = true;
    collectBrain(brain);
}
