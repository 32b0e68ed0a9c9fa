/*
 * Makes the leaping fish and handles the three brains. A fish repeats its leap under a Speed
 * action that setFishSpeed() finds by speedTag, so slow motion can change the pace in mid-leap.
 * The brains are created once and hidden between runs; the first falls when Mox heads for the last
 * pillar but one, the third follows a second after the first is taken, and the bird's drops when
 * the bird is tapped.
 */
#include "levels/Level4/Level4.h"

namespace {

constexpr int brainZ = 2, fallingBrainZ = 50;
constexpr int speedTag = 2283;

/// A wave has a fish for each gap between the pillars. Steps from one to the next are in ninths of the window.
struct Fish { int tag; float step; float delay; };
constexpr Fish waves[2][4] = {
    {{5, 1.6f, 1.0f}, {6, 1.9f, 1.37f}, {7, 1.85f, 0.87f}, {8, 1.68f, 0.534f}},
    {{15, 1.55f, 0.65f}, {16, 1.95f, 1.13f}, {17, 1.95f, 0.567f}, {18, 1.68f, 0.377f}},
};
constexpr float sizes[2] = {0.65f, 0.7f};

}

// Fish

void Level4::addEnemy(int wave)
{
    float x = 0;
    for (const auto& [tag, step, delay] : waves[wave - 1]) {
        // Steps add up and are cut to whole points: 900 points of width put the first wave at 160,
        // 350, 535 and 703.
        x = std::trunc(x + size().width / 9 * step);
        Sprite* fish = addPicture(fishLayer, "Common-fish1.png", 3, {x, 0}, sizes[wave - 1] * lake->pictureScale());
        fish->setY(-fish->size().height);
        fish->setTag(tag);
        jumpingStyle(fish, delay);
    }
}

/// It splashes when it falls back and when it leaps, and turns over at the top.
void Level4::jumpingStyle(Node* fish, float delay)
{
    const float x = fish->position().x;
    const auto splash = [=, this] { return act::call([=, this] { lake->splash(x); }); };
    // The cycle is as long as this part, delay + 1.21 seconds, so the delay comes before every
    // leap and not just the first. The top is reached at delay + 0.61, shortly after the turn
    // begins, and the last half turn sets the fish upright for the next leap.
    Action* leap = act::sequence(act::wait(delay + 0.01f), splash(), act::moveTo(0.6f, {x, 0.55f * size().height}),
                                 act::moveTo(0.6f, {x, -0.1f * size().height}), act::rotateBy(0, 180));
    Action* turn = act::sequence(act::wait(delay + 0.5f), act::rotateTo(0.15f, 180));
    // setFishSpeed() reaches only fish that exist already, so one added during slow motion must
    // start at half pace. The fins run outside the Speed action and keep their own.
    fish->run(act::speed(act::forever(act::together(leap, splash(), turn)), isSlowMotionActive ? 0.5f : 1), speedTag);
    fish->run(Lake::finLoop());
}

void Level4::setFishSpeed(float factor)
{
    // The cast relies on every child of fishLayer having its Speed action under this tag.
    for (const Node* fish : fishLayer->children())
        static_cast<Speed*>(fish->action(speedTag))->setFactor(factor);
}

// Brains

void Level4::addBrain()
{
    for (BrainsCommon** brain : {&firstBrain, &birdBrain, &thirdBrain}) {
        *brain = BrainsCommon::create(1.5f * size().width);
        add(*brain, brainZ);
    }
    resetObjects();
}

void Level4::resetObjects()
{
    for (BrainsCommon* brain : {firstBrain, birdBrain, thirdBrain}) {
        brain->stopActions();
        brain->setVisible(false);
        brain->collected = false;
    }
    firstBrain->setPosition(positionByTag(0).x, size().height);
}

void Level4::takeBrain(BrainsCommon* brain)
{
    brain->stopActions();
    brain->collected = true;
    collectBrain(brain);
    if (brain == firstBrain)
        after(1, &Level4::addThirdBrain);
}

void Level4::brainDrop()
{
    firstBrain->stopActions();                  // he may come by again while it falls
    firstBrain->setVisible(true);
    firstBrain->setZ(fallingBrainZ);
    firstBrain->run(lake->brainFall(positionByTag(0)));
}

void Level4::addThirdBrain()
{
    const float middle = pillars[2]->position().x;
    const float gap = pillars[3]->position().x - middle;
    thirdBrain->setVisible(true);
    // With the pillars 200 apart and the third at 500, it starts at 360 and the leap gets 280,
    // twice the way to the pillar.
    thirdBrain->setPosition(middle - 0.7f * gap, 0);
    thirdBrain->run(lake->brainLeaps(1.4f * gap));
}

void Level4::getBirdBrain()
{
    lake->dropFromBird(birdBrain, positionByTag(lastPlatform).y);
}
