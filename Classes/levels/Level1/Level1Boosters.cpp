/*
 * Lets the hint point at the next part and the rocket collect about half of those left. Both take
 * the front of `partsLeft`, and the rocket sends parts by the same route as a tap. A repeating
 * timer brings the hint back when the player has been idle.
 */
#include "levels/Level1/Level1.h"

#include "actors/Cues.h"
#include "levels/shared/RocketMox.h"

namespace {

constexpr int boosterZ = 99;
constexpr int rocketTag = 89898;
constexpr float rocketSeconds = 0.81f;          // in, out, and for each part
constexpr float hintSeconds = 15;

}

/// Nothing here harms Mox, or is too fast.
bool Level1::acceptsBooster(GVBoosterType type) const
{
    return (type == BoosterHint || type == BoosterRocket) && !partsLeft.empty();
}

void Level1::enableQuestion()
{
    GVLevel::enableQuestion();
    // Either hand takes the other along, so one can stand for both. The list must not be empty
    // here; `autoEnableQuestion` checks that before it calls.
    const GameItemTypeLevel1 type = partsLeft.front() == hand0 ? hand1 : partsLeft.front();
    const float halfHeight = item(type)->boundingBox().height / 2;
    // Hands are anchored at the top and the head at the bottom, so half a height leads to the
    // middle: 40 down or up for a box 80 high.
    const Vec2 target = item(type)->position() + Vec2{0, type == hand1 ? -halfHeight : type == head ? halfHeight : 0};
    showCue(cue::tapOn(target, size().width), boosterZ);
}

/// The opening one has held the clock.
void Level1::disableQuestion()
{
    GVLevel::disableQuestion();
    if (!isDecided())
        inGameTopBar->startTime();
}

void Level1::restartHintTimer()
{
    // Without the cancelling, the old timer would go on and the 15 s would not start afresh.
    cancel(&Level1::autoEnableQuestion);
    every(hintSeconds, &Level1::autoEnableQuestion);
}

void Level1::autoEnableQuestion()
{
    if (!isHintActive && !isRocketActive && !partsLeft.empty())
        enableQuestion();
}

void Level1::enableRocket()
{
    GVLevel::enableRocket();
    RocketMox::flyIn(this, {.height = 0.8f, .from = {-0.05f}, .to = {1.05f}, .seconds = rocketSeconds, .z = boosterZ});
    // Half, rounded up: 7 parts give 4 rounds, 1 gives 1.
    const int rounds = (partsLeft.size() + 1) / 2;
    const int goal = fillCharacter->collectedPartsCount + rounds;
    Action* round = act::sequence(act::wait(rocketSeconds), act::call([=, this] { autoCollectBodyPart(goal); }));
    run(act::sequence(act::repeat(round, rounds), act::call([this] { disableRocket(); })), rocketTag);
}

void Level1::autoCollectBodyPart(int goal)
{
    // The hands count as two in one round. From a fresh scene the goal is 4 and the count goes 1,
    // 3, 4, 5, the last round still passing because 4 equals the goal.
    if (fillCharacter->collectedPartsCount <= goal && !partsLeft.empty())
        moveBodyPartToFillCharacter(partsLeft.front());
}

void Level1::disableRocket()
{
    GVLevel::disableRocket();
    // Also drops rounds still to come when the rocket is ended early.
    stopActions(rocketTag);
    RocketMox::flyOut(this);
}
