#include "levels/Level13/Level13.h"

#include "actors/Cues.h"
#include "levels/shared/Pond.h"

// What the base doesn't do. Shield and potion only matter when an alligator bites.

bool Level13::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterHint || !liveGators().empty();
}

/// The hint's shot would not reach one that is still out of sight.
bool Level13::canBegin(GVBoosterType type) const
{
    const auto isInSight = [this](const Node* gator) { return Rect({}, size()).contains(gator->position()); };
    return type != BoosterHint || std::ranges::any_of(liveGators(), isInSight);
}

/// Also when none was on, every swim begins anew: that is what gives a rescued Mox his time.
void Level13::disableAllBoosters()
{
    GVLevel::disableAllBoosters();
    ceaseFire();
    resetGatorMoveSpeed();
    resetmoxAndRockMoveSpeed();
}

void Level13::enableRespawn()
{
    for (Alligator* gator : liveGators())
        if (isOnRock(gator))                    // it came with the biter, and would bite in the first step
            kill(gator);
    showGatorsLeft();
    moxRig->animateRespawn();
    GVLevel::enableRespawn();
    addAlligator();
}

// The rocket fires by itself, until half of what is still to be done has come.

void Level13::enableRocket()
{
    GVLevel::enableRocket();
    const int toDo = obstaclesCreated == 0 ? gatorsInAll + brainsInAll : gatorsInAll - gatorsKilled();
    rocketEndsAt = obstaclesCreated + (toDo + 1) / 2;
    fireBurstsEvery(0.15f);
    resetGatorMoveSpeed();
    resetmoxAndRockMoveSpeed();
}

void Level13::disableRocket()
{
    GVLevel::disableRocket();
    ceaseFire();
    resetGatorMoveSpeed();
    resetmoxAndRockMoveSpeed();
}

// Slow motion leaves the turning as it is.

void Level13::enableSloMo()
{
    GVLevel::enableSloMo();
    resetGatorMoveSpeed();
}

void Level13::disableSloMo()
{
    GVLevel::disableSloMo();
    resetGatorMoveSpeed();
}

// The hint: Mox faces an alligator until the next shot. They all swim on.

void Level13::enableQuestion()
{
    GVLevel::enableQuestion();
    checkHintForGator();
    showCue(cue::tap(at(0.2f, 0.6f), size().width));
}

void Level13::disableQuestion()
{
    GVLevel::disableQuestion();
    resetmoxAndRockMoveSpeed();
}

void Level13::checkHintForGator()
{
    const std::vector<Alligator*> gators = liveGators();
    if (gators.empty())
        return;
    const auto wayTo = [this](const Node* gator) { return gator->position() - moxRig->position(); };
    const auto offAxis = [&](const Node* gator) { return std::min(std::abs(wayTo(gator).x), std::abs(wayTo(gator).y)); };
    const Node* nearest = *std::ranges::min_element(gators, {}, offAxis);
    for (Node* node : std::initializer_list<Node*>{moxRig, rock}) {
        node->stopActions();
        node->setRotation(-pond::PointToDegree(wayTo(nearest)));
    }
}
