#include "levels/Level17/Level17.h"

#include "actors/Cues.h"
#include "levels/shared/RocketMox.h"

namespace {

constexpr int handZ = 88, handTag = 98;
constexpr int rocketZ = 12;
constexpr int rocketEndTag = 8888;
constexpr float rocketRunUp = 0.8f;             // seconds of play before it comes
constexpr float calmPotionSeconds = 7.5f;       // then the alligators blink faster

}

bool Level17::acceptsBooster(GVBoosterType type) const
{
    return type != BoosterHint || (playStarted && hint == Hint::none);
}

/// The rocket waits for the fish in the air and the hint for the next round, both for somebody hungry, and a potion from
/// the card for the tap that ends the first hint.
bool Level17::canBegin(GVBoosterType type) const
{
    const auto isAny = [this](Belly belly) { return std::ranges::count(gators, belly, &Gator::belly) > 0; };
    if (type == BoosterRocket)
        return inGameTopBar->currentTime >= rocketRunUp && !isAny(Belly::fishInFlight) && isAny(Belly::hungry);
    if (type == BoosterPotion)
        return playStarted && hint == Hint::none;
    return type != BoosterHint || (!roundChange && isAny(Belly::hungry));
}

void Level17::enableRespawn()
{
    for (int slot = 0; slot < gatorCount(); ++slot)
        if (gators[slot].node->tag() != leavingTag && gators[slot].belly != Belly::fishInFlight)
            assignGatorMovementWithDirection(slot, generateGatorDirection(slot));
    if (monster && !monster->isRunning(stayTag))    // it has shrunk away while the run was lost
        addRedMonsterAtNewLocation();
    GVLevel::enableRespawn();
}

// The rocket tosses half of the fish that are left, round by round.

void Level17::enableRocket()
{
    GVLevel::enableRocket();
    removeOpeningHand();
    moveMonsterFromRightHalf();
    RocketMox::flyIn(this, {.height = 0.85f, .shake = 2 * bgScale.x, .z = rocketZ});
    rocketFishLeft = (gatorsLeft + 1) / 2;
    tossRocketFish();
}

void Level17::tossRocketFish()
{
    for (int slot = 0; slot < gatorCount() && rocketFishLeft > 0; ++slot) {
        if (gators[slot].belly != Belly::hungry)
            continue;
        feedFish(slot);
        --rocketFishLeft;
    }
    if (rocketFishLeft == 0)
        run(act::sequence(act::wait(0.4f), act::call([this] { disableRocket(); })), rocketEndTag);
}

void Level17::disableRocket()
{
    GVLevel::disableRocket();
    stopActions(rocketEndTag);
    RocketMox::flyOut(this);
}

// Shield and potion forgive a wrong tap. The alligators show them.

void Level17::showShield(bool shown)
{
    for (const Gator& gator : gators)
        shown ? gator.node->animateShield() : gator.node->stopAnimateShield();
}

void Level17::enablePotion()
{
    GVLevel::enablePotion();
    for (const Gator& gator : gators)
        gator.node->animatePotion(calmPotionSeconds);
    after(calmPotionSeconds, &Level17::slowAlligatorGlow);
}

void Level17::slowAlligatorGlow()
{
    for (const Gator& gator : gators)
        gator.node->animatePotion(0.1f);
}

void Level17::disablePotion()
{
    GVLevel::disablePotion();
    cancel(&Level17::slowAlligatorGlow);
    for (const Gator& gator : gators)
        gator.node->stopAnimatePotion();
}

void Level17::showBoostersOn(Alligator* newcomer)
{
    if (isPotionActive)
        newcomer->animatePotion(isScheduled(&Level17::slowAlligatorGlow) ? 10 : 0.1f);
    else if (isShieldActive)
        newcomer->animateShield();
}

// Hints: all stand still, and a hand points at the last hungry one.

void Level17::showInitialTutorial()
{
    playStarted = true;
    showHint(Hint::first);
}

void Level17::enableQuestion()
{
    GVLevel::enableQuestion();
    showHint(Hint::bought);
}

/// Without a hungry alligator nothing changes.
void Level17::showHint(Hint kind)
{
    int slot = gatorCount() - 1;
    while (slot >= 0 && gators[slot].belly != Belly::hungry)
        --slot;
    if (slot < 0)
        return;
    hint = kind;
    hintGatorIndex = slot;
    stopGators();
    if (monster)
        monster->stopActions(stayTag);

    add(cue::tapOn(gators[slot].node->position(), size().width), handZ, handTag);
    addBoosterButtonAnimation(BoosterHint);
}

void Level17::endHint()
{
    const bool hasShown = hintShows();
    hint = Hint::none;
    if (!hasShown)
        return;
    hintGatorIndex = noSlot;
    removeChild(handTag);
    removeBoosterButtonAnimation(BoosterHint);
    for (Gator& gator : gators)
        gator.needsMove = true;
    addRedMonsterAtNewLocation();
}

void Level17::removeOpeningHand()
{
    cancel(&Level17::showInitialTutorial);
    playStarted = true;
    endHint();
}
