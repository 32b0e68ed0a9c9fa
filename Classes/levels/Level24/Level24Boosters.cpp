#include "levels/Level24/Level24.h"

// What the base doesn't do. Shield and potion only matter at a spike or a fall.

namespace {

constexpr int longHopsFrom[] = {3, 4, 16, 20, 21};      // these pass over a rock

}

bool Level24::acceptsBooster(GVBoosterType type) const
{
    return type == BoosterRocket ? rocketGoal() > climb.currentRock : type != BoosterHint;
}

void Level24::enableRespawn()
{
    climb.moxHasDied = false;
    rockField->spikeHit = false;
    moxRig->stopAnimateDeath();
    resetMoxShield();
    removeInstructionText();
    GVLevel::enableRespawn();
}

/// Back onto the rock that he last stood on.
void Level24::resetMoxShield()
{
    stand(climb.currentRock);
    moxRig->stopActions();
    moxRig->setPosition(correctedMoxPosition(climb.currentRock));
    rockField->normalSpeed();
}

void Level24::enableSloMo()
{
    GVLevel::enableSloMo();
    rockField->spikeSpeed = 0.65f * Level24BG::normalSpikeFallSpeedValue;
    rockField->setPlatformMovementSpeed(true);
}

void Level24::disableSloMo()
{
    GVLevel::disableSloMo();
    rockField->spikeSpeed = Level24BG::normalSpikeFallSpeedValue;
    rockField->setPlatformMovementSpeed(false);
}

// The rocket hops from rock to rock, half of the way to the last but one.

void Level24::enableRocket()
{
    if (!acceptsBooster(BoosterRocket))         // the lost screen doesn't ask
        return returnBooster(BoosterRocket);
    stand(climb.currentRock);
    if (climb.currentRock > 0)
        moxRig->setPosition(correctedMoxPosition(climb.currentRock));
    rocketTargetRock = rocketGoal();
    GVLevel::enableRocket();
}

void Level24::flyRocket()
{
    if (moxRig->isRunning(Level24Climb::hopTag)) {      // his rock slides on meanwhile
        const float goal = rockField->placeOf(std::max(climb.currentRock, 1)).x;
        moxRig->setX(moxRig->position().x + goal - std::exchange(hopGoal, goal));
        return;
    }
    if (climb.currentRock >= rocketTargetRock)
        return disableRocket();

    // The field stands until he is well off the ground.
    if (climb.currentRock == 0 && moxRig->position().y > 0.25f * size().height)
        climb.currentRock = 1;
    const int next = climb.currentRock + 1 + static_cast<int>(std::ranges::count(longHopsFrom, climb.currentRock));
    if (climb.currentRock > 0)
        climb.currentRock = next;

    logLine("ROCKET BOOSTER   :::::  %d", next);
    const Vec2 target = correctedMoxPosition(next);
    hopGoal = target.x;
    faceRight(target.x > moxRig->position().x);
    Action* playLandSound = act::call([] { playEffect("Level66-EggHit.mp3"); });
    moxRig->run(act::sequence(act::jumpTo(0.35f, target, 0.25f * size().height, 1), playLandSound, act::wait(0.1f)), Level24Climb::hopTag);
}

void Level24::disableRocket()
{
    GVLevel::disableRocket();
    moxRig->stopActions(Level24Climb::hopTag);
    stand(climb.currentRock);
    moxRig->setPosition(correctedMoxPosition(climb.currentRock));
}
