#include "levels/Level71/Level71.h"

#include "levels/shared/Boxes.h"

// What the base doesn't do. The shield takes one bee; potion and rocket smash all that come near.

namespace {

constexpr int flightTag = 18374;

/// The rocket's round, in shares of the window. Mox turns at the end of each leg.
constexpr struct { Vec2 end; float seconds; bool turnsLeft; } flightPath[] = {
    {{0.5f,  0.1f},  0.05f, false},
    {{0.8f,  0.25f}, 1.0f,  true},
    {{0.26f, 0.15f}, 0.8f,  false},
    {{0.8f,  0.2f},  1.0f,  true},
    {{0.26f, 0.28f}, 0.8f,  false},
    {{0.8f,  0.1f},  0.6f,  true},
    {{0.26f, 0.15f}, 1.0f,  false},
    {{0.8f,  0.25f}, 0.6f,  true},
    {{0.4f,  0.15f}, 0.8f,  false},
};

}

bool Level71::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterHint;
}

void Level71::enableRespawn()
{
    removeChild(blastTag);
    moxRig->stopAnimateWalk();
    fadeOutAllActiveBees();
    GVLevel::enableRespawn();
}

void Level71::enableSloMo()
{
    GVLevel::enableSloMo();
    for (const Drops* drops : {&bees, &brainDrops})
        for (Level71Bee* drop : *drops)
            drop->reduceSpeed();
}

/// Twice as wide and high as where he is hit.
void Level71::smashBees()
{
    const Rect mox = hitRect();
    const Rect reach = middleOf(mox, 2);
    for (Level71Bee* bee : bees)
        if (reach.intersects(bee->getBoundingBox()))
            burst(bee);
}

// The rocket flies round and round through half of the drops that are left, which come twice as fast.

void Level71::enableRocket()
{
    GVLevel::enableRocket();
    dragAllowed = false;
    rocketEndCount = dropsReleased + dropsLeft() / 2;
    std::vector<Action*> round;
    for (const auto& leg : flightPath) {
        round.push_back(act::moveTo(leg.seconds, {leg.end.x * size().width, leg.end.y * size().height}));
        round.push_back(act::call([this, left = leg.turnsLeft] { turnMox(left); }));
    }
    moxRig->run(act::forever(act::sequence(round)), flightTag);
    every(dropInterval / 2, &Level71::rain);
}

void Level71::fetchBrains()
{
    for (const Level71Bee* brain : brainDrops)
        if (brain->position().y <= 0.32f * size().height)
            moxRig->setPosition(brain->getBoundingBox().origin());
}

void Level71::disableRocket()
{
    GVLevel::disableRocket();
    moxRig->stopActions(flightTag);
    moxRig->run(act::moveTo(0.15f, at(0.5f, 0.125f)));
    protect(2);
    every(dropInterval, &Level71::rain);
}
