// Boosters, and the hand that points at the exit.

#include "actors/Cues.h"
#include "levels/Level80/Level80.h"
#include "levels/shared/RocketMox.h"

namespace {

/// Seconds for a stride
constexpr float usualPace = 1, rocketPace = 0.25f, slowPace = 2;

}

/// Once a round is settled, a booster needs rounds to come; the rocket passes half of them.
bool Level80::acceptsBooster(GVBoosterType type) const
{
    const bool isSettled = bumperHit || isRocketActive || verdict == Verdict::passes || verdict == Verdict::replays;
    const int roundsToCome = monstersToPass - level80MonstersCreated;
    return !isSettled || roundsToCome >= (type == BoosterRocket ? 2 : 1);
}

/// The hint waits until a monster is in sight that nobody has answered.
bool Level80::canBegin(GVBoosterType type) const
{
    return type != BoosterHint || (monster && awaitsAnswer() && Rect{{}, size()}.contains(monster->position()));
}

/// A forgiven miss stays forgiven, but its monster is no longer caught.
void Level80::disableAllBoosters()
{
    GVLevel::disableAllBoosters();
    if (verdict == Verdict::replays)
        verdict = Verdict::passes;
}

void Level80::enableRespawn()
{
    GVLevel::enableRespawn();
    if (!monster)                               // a rocket has passed the last one while the loss was on its way
        createSequence();
}

void Level80::setPace(float seconds)
{
    level80ObstacleMoveTime = seconds;
    updateMonsterSpeed();
}

void Level80::enableRocket()
{
    GVLevel::enableRocket();
    RocketMox::flyIn(this, {.height = 0.85f, .shake = 2 * sky->pictureScale()});
    rocketEndCount = level80MonstersCreated + (monstersToPass - level80MonstersCreated) / 2;
    setPace(rocketPace);
}

void Level80::disableRocket()
{
    GVLevel::disableRocket();
    RocketMox::flyOut(this);
    if (monster && verdict == Verdict::open)    // cut short: it has flown too fast for an answer
        verdict = Verdict::passes;
    setPace(usualPace);
}

void Level80::showShield(bool shown)
{
    if (monster && monsterKind != bee)
        shown ? monster->animateShield() : monster->stopAnimateShield();
}

void Level80::showPotion(bool shown)
{
    if (monster)
        shown ? monster->animatePotion(options.potionSeconds) : monster->stopAnimatePotion();
}

void Level80::enableSloMo()
{
    GVLevel::enableSloMo();
    setPace(slowPace);
}

void Level80::disableSloMo()
{
    GVLevel::disableSloMo();
    setPace(usualPace);
}

// The hand

void Level80::enableQuestion()
{
    GVLevel::enableQuestion();
    addHand();
}

/// The monster waits, flapping.
void Level80::addHand()
{
    const auto [width, height] = size();
    addBoosterButtonAnimation(BoosterHint);
    add(hand = cue::tap(exitBox()->position() + Vec2{-0.07f * width, 0.07f * height}, 0.7f * width));
    monster->pause();
}

void Level80::removeHand()
{
    if (!hand)
        return;
    std::exchange(hand, nullptr)->removeFromParent();
    monster->resume();
    disableQuestion();
}

void Level80::removeOpeningHand()
{
    cancel(&Level80::addHand);
    removeHand();
}
