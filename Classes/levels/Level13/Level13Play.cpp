/*
 * Sends alligators and brains from the corners to the rock and settles what they meet.
 * addAlligator() schedules itself again until all have come; update() then clears stray beams and
 * checks alligators against beams, alligators against the rock, and brains. Counts aren't kept for
 * kills: they follow from what was created and which alligators still carry the live tag.
 * moveSpeed() sets the pace of spawns, swims and turning alike.
 */
#include "levels/Level13/Level13.h"

#include "actors/BrainsCommon.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Pond.h"

namespace {

constexpr float usualMoveSpeed = 0.68f, rocketMoveSpeed = 0.25f;
constexpr const char* growl = "Common-SFX-alligatorgrowl.wav";

/// In shares of the window.
constexpr Vec2 corners[] = {{-0.15f, -0.15f}, {-0.15f, 1.15f}, {1.15f, 1.15f}, {1.15f, -0.15f}};

/// Whether it lies between these shares of the window, either way.
bool isInBand(const Node* node, float from, float to)
{
    const auto [x, y] = node->position();
    const auto [width, height] = stage().windowSize();
    // Either direction is enough, so the area is a cross reaching beyond the window, not a square
    // in its middle.
    return (x > from * width && x < to * width) || (y > from * height && y < to * height);
}

}

// Pace

float Level13::moveSpeed() const
{
    // The rocket goes before slow motion: with both on, the pace is 0.25, not 1.36.
    return isRocketActive ? rocketMoveSpeed : isSlowMotionActive ? 2 * usualMoveSpeed : usualMoveSpeed;
}

void Level13::resetmoxAndRockMoveSpeed()
{
    // An earlier turn left running would add to the new one. Both get the same turn, so Mox stays
    // in step with his rock.
    rock->stopActions();
    moxRig->stopActions();
    runOnAll({rock, moxRig}, act::forever(act::rotateBy(moveSpeed(), -135)));
}

/// Each gets the whole time of a swim for what is left of its way.
void Level13::resetGatorMoveSpeed()
{
    for (Alligator* gator : liveGators()) {
        gator->stopActions();
        swimToRock(gator);
    }
}

void Level13::swimToRock(Node* obstacle)
{
    // A swim takes 8.16 s as a rule, 3 s under the rocket and 16.32 s in slow motion, from
    // wherever it starts.
    obstacle->run(act::moveTo(12 * moveSpeed(), rock->position()));
}

// What swims in

void Level13::addAlligator()
{
    // A respawn calls this while a spawn may still be waiting; without the cancel two chains would
    // run side by side.
    cancel(&Level13::addAlligator);
    // Becomes true one interval after the 48th obstacle, when there is nothing left to add.
    allSpawned = obstaclesCreated == gatorsInAll + brainsInAll;
    if (allSpawned)
        return;
    // Set before the choice, so the chain goes on after a brain as well. A change of pace shows
    // from the next spawn on.
    after(2 * moveSpeed(), &Level13::addAlligator);
    if (checkAndAddBrain())
        return;

    ++obstaclesCreated;
    Alligator* gator = Alligator::create();
    gator->setupInitialScale(size().width);
    gator->setPosition(getCorrectPositionGator());
    gator->setRotation(-pond::PointToDegree(gator->position() - rock->position()));
    gator->animateUnderWaterWithHead();
    gatorLayer->add(gator, 0, liveGatorTag);
    swimToRock(gator);
}

bool Level13::checkAndAddBrain()
{
    // Equality is enough, as the count rises by one at a time. The third brain comes after 27
    // obstacles at the latest, so all three fit among the 48.
    if (obstaclesCreated != nextBrainAt || brainsCreated == brainsInAll)
        return false;
    ++obstaclesCreated;
    ++brainsCreated;
    // If the first brain came after 6 alligators, the count is now 7 and the next is due at 12 to
    // 16.
    nextBrainAt = obstaclesCreated + 5 + randomNumber() % 5;

    BrainsCommon* brain = BrainsCommon::create(2 * size().width, getCorrectPositionGator());
    brainLayer->add(brain);
    brain->animateBrainIdle();
    swimToRock(brain);
    return true;
}

Vec2 Level13::getCorrectPositionGator() const
{
    const Vec2 corner = corners[randomNumber() % std::size(corners)];
    return at(corner);
}

std::vector<Alligator*> Level13::liveGators() const
{
    // A list of its own, so callers can kill alligators while they go through it.
    std::vector<Alligator*> gators;
    for (Node* gator : gatorLayer->children())
        if (gator->tag() == liveGatorTag)
            gators.push_back(static_cast<Alligator*>(gator));
    return gators;
}

int Level13::gatorsKilled() const
{
    // With 20 created, 2 of them brains, and 4 still live, 14 are killed. Those still shrinking
    // count as killed.
    return obstaclesCreated - brainsCreated - static_cast<int>(liveGators().size());
}

void Level13::kill(Alligator* gator)
{
    gator->stopActions();
    // From here on it is out of liveGators(): it can't be hit again or bite, and the counter drops
    // at once.
    gator->setTag(dyingGatorTag);
    gator->stopUnderWaterAnimation();
    gator->setupHeadUnderWater();
    gator->run(act::sequence(act::scaleTo(0.2f, 0), act::removeSelf()));
}

// What it meets

void Level13::update(float)
{
    if (allSpawned && liveGators().empty())
        return win();
    clearOutOfScreenLaser();
    // Beams come before bites, so an alligator shot in this step no longer bites.
    checkGatorAndLaserCollision();
    checkGatorAndRockCollision();
    checkBrainCollision();
    if (isRocketActive && obstaclesCreated >= rocketEndsAt)
        disableRocket();
}

bool Level13::isInRocketBand(const Node* obstacle) const
{
    return isRocketActive && isInBand(obstacle, 0.25f, 0.75f);
}

void Level13::checkGatorAndLaserCollision()
{
    for (Alligator* gator : liveGators()) {
        Node* beam = beamThatMeets(boxAround(gator->position(), gatorHitSize));
        if (!beam)
            continue;
        kill(gator);
        showGatorsLeft();
        playEffect(growl);
        // Each beam takes one alligator; the next in the loop needs another.
        beam->removeFromParent();
    }
}

bool Level13::isOnRock(const Node* gator) const
{
    return boxAround(rock->position(), rock->boundingBox().size() * 0.75f).contains(gator->position());
}

void Level13::checkGatorAndRockCollision()
{
    for (Alligator* gator : liveGators()) {
        // Asked before the bite: under the rocket an alligator dies on its way in, without a beam.
        if (isInRocketBand(gator)) {
            playEffect("Common-SFX-lazerPick.wav");
            kill(gator);
            showGatorsLeft();
        } else if (isOnRock(gator)) {
            // Killed before bite(), so the counter shown there already leaves it out.
            kill(gator);
            return bite();                      // one in a step
        }
    }
}

void Level13::bite()
{
    if (isShieldActive) {
        boosterShieldUsed(0.26f, {.keepsIcon = false});
        showGatorsLeft();
        return;
    }
    playEffect(growl);
    // Under a potion the bite just takes the alligator off the counter.
    isPotionActive ? showGatorsLeft() : lose();
}

/// One from the upper right crosses neither band in which brains sink: it waits on the rock.
void Level13::checkBrainCollision()
{
    const auto collect = [this](Node* brain) {
        brainCollectAnimation(brain->position(), brain->rotation());
        brain->removeFromParent();
    };
    if (isDecided())
        return;
    for (Node* brain : brains()) {
        if (isInRocketBand(brain)) {
            collect(brain);
        } else if (isInBand(brain, 0.4f, 0.45f)) {
            // The brain is lost. The return leaves the other brains to the next step.
            return brain->removeFromParent();
        } else if (Node* beam = beamThatMeets(brain->boundingBox())) {
            collect(brain);
            beam->removeFromParent();
        }
    }
}
