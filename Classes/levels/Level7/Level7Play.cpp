/*
 * Plays the memory game in turns. createFrogSequence draws a length and starts a timer,
 * frogSequenceGenerator makes one hop per tick, and endFrogsTurn hands over to the player. A tap,
 * or update under a rocket, goes through moveMox and hop to checkLanding, which counts a right
 * rock or lets Mox fall. The last right rock leads back to createFrogSequence. phase tells whose
 * turn it is; sequence and moxCompletedSequence tell which rock is due.
 */
#include "levels/Level7/Level7.h"

#include "GVSoundManager.h"

namespace {

/// By round: a sequence is drawn `least` rocks long, or one of the next `choices` - 1 lengths.
constexpr struct { unsigned least, choices; } lengths[Level7::rounds] = {
    {2, 2}, {2, 2}, {3, 3}, {3, 3}, {3, 5}, {3, 5}, {3, 6}, {3, 6}, {3, 6}, {3, 6},
};

void turnTowards(Node* node, Vec2 place)
{
    node->setRotation(-pond::PointToDegree(place - node->position()));
}

}

// The frog's turn

void Level7::createFrogSequence()
{
    setCounterText("Rounds Left", rounds - round);
    // round goes up when the frog finishes, so it is 10 during the player's last turn. The win
    // comes when Mox has repeated that sequence and this is called again.
    if (round == rounds) {
        win();
        return;
    }
    // A rocket taken while round is 0 has an end round of 0 + 6, so it stops here at round 5,
    // after five sequences. This comes before the timer below, which then gets the usual interval.
    if (isRocketActive && round >= rocketEndRound - 1)
        stopRocket();
    logLine("--------------    Sequence # %d --------------------", round);
    phase = Phase::frogsTurn;
    sequence.clear();
    moxCompletedSequence = 0;
    // In round 4, with {3, 5}, this gives 3 + 0 to 4, so 3 to 7 rocks.
    sequenceRockCount = lengths[round].least + randomNumber() % lengths[round].choices;
    every(hopInterval, &Level7::frogSequenceGenerator);
}

void Level7::frogSequenceGenerator()
{
    const std::vector<int> options = frogsOptions();
    // A dead end hands over early. It can't happen on the first hop, since each rock has at least
    // two neighbours and Mox blocks one at most, so the sequence is not empty when the player's
    // turn begins.
    if (options.empty()) {
        endFrogsTurn();
        return;
    }
    logLine(" ----  Current Sequence: %d  .......   Rock Number : %d ", static_cast<int>(sequence.size()), frogOnRockId);
    // The rock being left is recorded, not the one ahead. After three hops the sequence holds
    // three rocks and the frog is on a fourth.
    sequence.push_back(frogOnRockId);
    moveFrogToRock(options[randomNumber() % options.size()]);
    if (sequence.size() == sequenceRockCount)
        endFrogsTurn();
}

/// Never the rock it came from: that is in the sequence, or Mox stands on it.
std::vector<int> Level7::frogsOptions() const
{
    // A copy, so the rock keeps its full list for later turns.
    std::vector<int> options = rock(frogOnRockId)->neighbours;
    std::erase_if(options, [this](int id) { return id == moxOnRockId || checkIfRockAlreadyUsedInSequence(id); });
    return options;
}

bool Level7::checkIfRockAlreadyUsedInSequence(int id) const
{
    return std::ranges::find(sequence, id) != sequence.end();
}

void Level7::moveFrogToRock(int id)
{
    rock(std::exchange(frogOnRockId, id))->setNormalRock();
    turnTowards(frog, placeOf(id));
    frog->setPicture("Common-frog_green_jump.png");
    playEffect("Common-SFX-frogjump.wav");
    const auto land = [=, this] {
        frog->setPicture("Common-frog_green_normal.png");
        rock(id)->setBlueRock();
        rock(id)->playWaterWaves();
    };
    // The hop is shorter than the interval, 0.1 against 0.5 seconds or 0.2 against 0.25 under a
    // rocket. If it were longer, a rock could turn blue after the frog had left it.
    frog->run(act::sequence(act::moveTo(hopDuration, placeOf(id)), act::call(land)));
}

void Level7::endFrogsTurn()
{
    cancel(&Level7::frogSequenceGenerator);
    phase = Phase::playersTurn;
    // Raised before the brains are placed, which go by the number of finished sequences.
    ++round;
    checkAndAddBrain();
    // The rocket is tested first, so a free hint stays due until a turn that the player has to
    // play himself.
    if (!isRocketActive && std::exchange(autoHint, false))
        enableQuestion();
}

// The player's turn

bool Level7::onTouchBegan(const Touch& touch)
{
    // Tested before the phase, so this brain can be taken during the frog's turn as well.
    if (gatorBrain && uprightBoundingBox(gatorBrain).intersects({touch.location, {100, 100}})) {
        takeBrain(gatorBrain);
        gatorBrainTaken = true;
    }
    if (phase != Phase::playersTurn || isRocketActive)
        return true;
    // The loop needs no break: once a hop starts, awaitsHop is false and moveMox refuses the other
    // rocks under the tap.
    for (const Node* node : rocksLayer->children()) {
        const auto* tapped = static_cast<const Level7Rock*>(node);
        if (!tapped->touchBox().intersects({touch.location, {2, 2}}))
            continue;
        logLine("rock cliked");
        moveMox(tapped->rockId);
    }
    if (isHintActive && (!isHintNew() || !awaitsHop()))
        disableQuestion();
    return true;
}

void Level7::update(float)
{
    // awaitsHop stays false while he is in the air, so the rocket starts one hop at a time.
    if (isRocketActive && awaitsHop())
        moveMox(nextRockId());
    if (gatorBrainTaken)
        watchMox();
}

void Level7::moveMox(int id)
{
    if (!awaitsHop() || id == moxOnRockId)
        return;
    turnTowards(mox, placeOf(id));
    mox->setScale(moxScale);
    // He turns to the frog's rock but doesn't hop there. It is not in the sequence, and such a tap
    // costs nothing.
    if (id == frogOnRockId)
        return;
    moxPreviousOnRockId = std::exchange(moxOnRockId, id);
    hop(rock(id), [this] { checkLanding(); });
}

void Level7::hop(Level7Rock* target, std::function<void()> landed)
{
    const auto ripple = [=] {
        target->setNormalRock();
        target->playWaterWaves();
    };
    // The second half goes to moxScale rather than back by a factor, so he ends at his exact size
    // even if an earlier hop was cut short.
    Action* bounce = act::sequence(act::scaleBy(hopDuration / 2, 1.5f), act::scaleTo(hopDuration / 2, moxScale));
    Action* leap = act::together(act::moveTo(hopDuration, target->position()), bounce);
    playEffect("Common-SFX-jump2.wav");
    mox->stopActions();
    mox->run(act::sequence(leap, act::call(ripple), act::call(std::move(landed))), hopTag);
    // The delay is the length of the hop, so the rock gives way as he lands.
    target->squash(hopDuration);
}

void Level7::checkLanding()
{
    logLine("current Sequence Frog ::: %d", nextRockId());
    logLine("current MOX ::: %d", moxOnRockId);
    if (moxOnRockId != nextRockId()) {
        moxMovedToWrongRock();
        return;
    }
    logLine("Good");
    // The brain lies on the first rock of the sequence, so the first right landing takes it.
    if (rockBrain)
        takeBrain(rockBrain);
    if (++moxCompletedSequence == std::ssize(sequence))
        createFrogSequence();
}

void Level7::moxMovedToWrongRock()
{
    // Neither taps nor the rocket can move him in this phase; putMoxBack ends it after a save.
    phase = Phase::falling;
    rock(moxOnRockId)->scaleDownRock();
    GVSoundManager::getInstance()->playHitObstacleSound();
    mox->run(act::scaleTo(0.25f, 0));
    loseUnlessSaved(0.75f, [this] { activateShield(); });
}

// The brains and the alligator, which harms nobody

void Level7::checkAndAddBrain()
{
    if (round == 1) {
        alligator->setupHeadOpen();
        gatorBrain = BrainsCommon::create();
        gatorBrain->setPosition(at(0.66f, 0.295f));
        gatorBrain->setRotation(-45);
        add(gatorBrain);
    } else if (round == 3 || round == 6) {
        rockBrain = BrainsCommon::create();
        rockBrain->setPosition(placeOf(nextRockId()));
        add(rockBrain);
    }
}

void Level7::takeBrain(BrainsCommon*& brain)
{
    // The place is read before the brain goes. The reference then clears the caller's field, which
    // is how the level knows that none is waiting.
    brainCollectAnimation(brain->position(), brain->rotation());
    std::exchange(brain, nullptr)->removeFromParent();
}

void Level7::watchMox()
{
    const Vec2 fromMox = alligator->position() - mox->position();
    fromMox.length() < 0.35f * size().height ? alligator->setupHeadOpen() : alligator->setupHeadUnderWater();
    alligator->setRotation(-pond::PointToDegree(fromMox));
}
