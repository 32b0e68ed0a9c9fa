#include "levels/Level6/Level6.h"

// What the base doesn't do. Shield and potion matter when a monster touches Mox, and rescue him from the water.

namespace {

constexpr float rocketFlow = 2;                 // more, while it runs

}

bool Level6::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterShield || type == BoosterPotion)
        return true;
    if (isLossOpen() || isScheduled(&Level6::reachBank))
        return false;
    if (type == BoosterHint)
        return isJumping() || getHint();
    return type != BoosterRocket || rocketHops() > 0 || moxRig->position().y > 0.2f * size().height;
}

void Level6::disableShield()
{
    GVLevel::disableShield();
    shieldSpent = false;
}

void Level6::enableSloMo()
{
    GVLevel::enableSloMo();
    rocks->setSlowMotion(true);
}

void Level6::disableSloMo()
{
    GVLevel::disableSloMo();
    rocks->setSlowMotion(false);
}

// A rescue after a loss

void Level6::enableRespawn()
{
    putMox(currentPlatform ? getTopMostPlatform() : nullptr);
    const std::optional<Target> first = currentPlatform ? std::nullopt : getHint();
    first ? face(*first) : startRotateMox();
    if (currentPlatform && moxRig->position().y < 0.15f * size().height)
        isShieldActive = true;                  // unseen, for he is about to drift off again
    startRiver();
    GVLevel::enableRespawn();
}

const Node* Level6::getTopMostPlatform() const
{
    const Node* best = nullptr;
    float bestY = 0;
    for (const Node* platform : rocks->platforms()) {
        const float y = platform->position().y;
        if (y > bestY && y < 0.8f * size().height) {
            best = platform;
            bestY = y;
        }
    }
    return best;
}

// The rocket hops to brains and coins on a racing river, and never to the bank.

int Level6::rocketHops() const
{
    return (6 - currentColumn()) / 2 + (Level6Rocks::totalCoins - coinsPicked) / 2;
}

void Level6::enableRocket()
{
    GVLevel::enableRocket();
    resumeEverythingOnScreen();
    startRiver();
    startRotateMox();
    arrow->setVisible(false);
    rocketRiverBoost = rocketHops() > 0 ? Boost::coming : Boost::none;
    rocketHopsLeft = std::max(1, rocketHops());
    repeat(0.3f, rocketHopsLeft, 0.2f, &Level6::moveMoxWithRocket);
}

void Level6::moveMoxWithRocket()
{
    if (rocketHopsLeft-- == 0) {
        const Node* above = getTopMostPlatform();
        if (above && moxRig->position().y < 0.15f * size().height) {    // he would drift off at once
            protect(0.3f);
            moveMoxToRock(above);
        }
        return disableRocket();
    }
    if (const std::optional<Target> target = getHint(true)) {
        face(*target);
        moveMoxToRock(*target);
        startRotateMox();
    }
    if (rocketRiverBoost == Boost::coming) {
        rocketRiverBoost = Boost::given;
        speedDampingFactor += rocketFlow;
    }
}

void Level6::disableRocket()
{
    GVLevel::disableRocket();
    cancel(&Level6::moveMoxWithRocket);
    arrow->setVisible(true);
    if (std::exchange(rocketRiverBoost, Boost::none) == Boost::given)
        speedDampingFactor -= rocketFlow;
}
