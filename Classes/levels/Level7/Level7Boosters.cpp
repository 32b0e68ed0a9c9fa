#include "levels/Level7/Level7.h"

#include "actors/Cues.h"

bool Level7::acceptsBooster(GVBoosterType type) const
{
    const bool isFrogThrough = round == rounds;
    const bool isLastHop = isFrogThrough && moxOnRockId == sequence.back() && moxCompletedSequence == std::ssize(sequence) - 1;
    if (type == BoosterSlowMo)
        return !isFrogThrough;
    return !isLastHop && GVLevel::acceptsBooster(type);
}

// After a wrong hop he goes on from where he took off, with the rock that he missed.

void Level7::putMoxBack()
{
    rock(moxOnRockId)->scaleUpRock();
    moxOnRockId = moxPreviousOnRockId;
    mox->setPosition(placeOf(moxOnRockId));
    mox->setScale(moxScale);
    phase = Phase::playersTurn;
}

void Level7::activateShield()
{
    if (isShieldActive) {
        disableShield();
    } else {
        mox->stopAnimateShield();               // he is heard under a potion, too
        mox->animatePotion(options.potionSeconds);
    }
    putMoxBack();
    mox->setRotation(0);
    if (moxOnRockId != bank)
        hop(rock(moxOnRockId), [] {});
}

void Level7::enableRespawn()
{
    putMoxBack();
    GVLevel::enableRespawn();
}

// The rocket plays the player's part for half of the rounds that are left.

void Level7::enableRocket()
{
    GVLevel::enableRocket();
    rocketEndRound = round + static_cast<int>(std::ceil((rounds + 1 - round) * 0.5));
    hopDuration = 0.2f;
    hopInterval = 0.25f;                        // from the frog's next turn on
}

/// One that is cut short leaves its long hops behind.
void Level7::disableRocket()
{
    GVLevel::disableRocket();
    paceFrog(usualHopInterval);
}

void Level7::stopRocket()
{
    disableRocket();
    hopDuration = usualHopDuration;
}

// Slow motion

void Level7::enableSloMo()
{
    GVLevel::enableSloMo();
    paceFrog(1);
}

void Level7::disableSloMo()
{
    GVLevel::disableSloMo();
    paceFrog(usualHopInterval);
}

void Level7::paceFrog(float interval)
{
    hopInterval = interval;
    if (phase != Phase::frogsTurn)
        return;
    cancel(&Level7::frogSequenceGenerator);
    every(hopInterval, &Level7::frogSequenceGenerator);
}

// The hint: a hand over the next rock, until the next tap. A free one that is due shows first.

bool Level7::canBegin(GVBoosterType type) const
{
    return type != BoosterHint || (awaitsHop() && !isHintActive);
}

void Level7::enableQuestion()
{
    GVLevel::enableQuestion();
    showCue(cue::tap(rock(nextRockId())->upperLeft(), size().width));
}
