/*
 * Runs a turn from the open mouth to the verdict. prepareForShuffle queues the steps as one chain
 * on the level, ending in askForHead; the tap, or the rocket in its place, goes to
 * checkIfMonsterHasCrystal. A right head sends a copy of its crystal to the wall, after which the
 * doors open or the next turn is queued; a wrong one is forgiven, ignored or loses. The phase
 * decides whether a tap on a head counts, and most waiting steps share turnTag, so that a new turn
 * can drop them together.
 */
#include "levels/Level3/Level3.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "levels/shared/Effects.h"

namespace {

constexpr int sparksZ = 19, placedCrystalZ = 20, crossZ = 35, flyingCrystalZ = 35, lastCrystalZ = 39;
constexpr int shuffleTag = 88988;

/// Seconds of a turn's steps.
struct TurnPace { float open, closed, shuffling, settling, flight; };
// The question comes after 1 + 0.5 + 4 + 1 = 6.5 s as usual, and the rocket's turn is judged after
// 1.45 s.
constexpr TurnPace usualPace{1, 0.5f, 4, 1, 1.25f}, rocketPace{0.35f, 0.25f, 0.6f, 0.25f, 0.3125f};

/// Three crystals of each colour; the jumps get shorter by so many percent.
constexpr int crystalsPerColor = 3;
// Indexed by colour: a jump takes 0.55 s, then 0.3575 s, then 0.275 s.
constexpr float haste[] = {0, 35, 50};

/// In points, from a slot to a slot.
constexpr float jumpHeights[3][3] = {
    {0,   32, -32},
    {-32, 0,  -32},
    {32,  32, 0},
};

/// In shares of the wall.
constexpr struct { Vec2 place; float degrees; } sockets[] = {
    {{0.35f, 0.753f}, 0},   {{0.382f, 0.698f}, 0},   {{0.395f, 0.775f}, 0},
    {{0.478f, 0.7f}, -16},  {{0.513f, 0.765f}, -16}, {{0.552f, 0.709f}, -16},
    {{0.639f, 0.775f}, 16}, {{0.653f, 0.699f}, 16},  {{0.685f, 0.753f}, 16},
};

}

// A turn

/// In place of whatever is left of the last one.
void Level3::prepareForShuffle()
{
    stopActions(turnTag);
    // The jumps renew themselves under a tag of their own, so stopping the turn alone would leave
    // them going.
    stopActions(shuffleTag);
    phase = Phase::shuffling;
    shuffleSpeed = getNewShuffleSpeed();
    for (MonsterHead* head : monsters) {
        // Mouths may be moving and heads may be in mid-jump; without this the old moves would work
        // against the new ones. A head stopped on its way stands in no slot until it lands again.
        head->stopAllRunningAnimations();
        head == crystalMonster ? head->openMouth() : head->closeMouth();
    }
    playEffect("Level3-MonsterOpenmouth.mp3");
    crystalMonster->addCrystal(colorForNextShuffle());

    const auto swallow = [this] {
        playEffect("Level3-MonsterCloseMouth.mp3");
        crystalMonster->closeMouth();
    };
    const TurnPace& pace = isRocketActive ? rocketPace : usualPace;
    // Stopping shuffleTag only keeps the next jump from starting. The present one runs on the
    // heads themselves, and the settling time is there for it to land.
    run(act::sequence(act::wait(pace.open), act::call(swallow),
                      act::wait(pace.closed), act::call([this] { shuffle(); }),
                      act::wait(pace.shuffling), act::call([this] { stopActions(shuffleTag); }),
                      act::wait(pace.settling), act::call([this] { askForHead(); })), turnTag);
}

float Level3::getNewShuffleSpeed() const
{
    // Asked first, so the rocket's pace wins over slow motion.
    if (isRocketActive)
        return 0.2f;
    return isSlowMotionActive ? 1.5f : 0.55f * (1 - haste[colorForNextShuffle()] / 100);
}

CrystalColor Level3::colorForNextShuffle() const
{
    // Whole division: 0 to 2 crystals give the first colour, 3 to 5 the second, 6 to 8 the third.
    // Nine would index past the end of haste, so no turn may be prepared once all are found.
    return static_cast<CrystalColor>(crystalsFound / crystalsPerColor);
}

/// One jump of all heads, and then the next. The one with the crystal never stays where it is.
void Level3::shuffle()
{
    // The first head avoids its last target, the second avoids that choice and its own slot, and
    // the third gets what is left. If the first goes left while the crystal is in the middle, the
    // second must go right and the third takes the middle.
    const Slot first = lastLeftTarget = drawSlotBut(lastLeftTarget);
    const Slot second = drawSlotBut(first, slotOf(crystalMonster));
    const Slot targets[] = {first, second, drawSlotBut(first, second)};
    playEffect("Level3-SlideMonster.mp3");
    for (size_t i = 0; i < monsters.size(); ++i) {
        MonsterHead* head = monsters[i];
        const Slot target = targets[i];
        updateZorderForMonsterWithPosition(head, target);
        head->run(act::easeInOut(act::jumpTo(shuffleSpeed, positionOf(target), getJumpFactor(slotOf(head), target), 1), 1.8f));
        head->run(act::scaleTo(shuffleSpeed, scaleIn(target)));
    }
    // A quarter of the jump's time is left for standing still, 0.6875 s from start to start at
    // 0.55 s a jump, so that slotOf finds the heads landed.
    run(act::sequence(act::wait(1.25f * shuffleSpeed), act::call([this] { shuffle(); })), shuffleTag);
}

std::optional<Level3::Slot> Level3::slotOf(const MonsterHead* head) const
{
    // Compares exactly, so a head in flight or stopped between slots gives none.
    for (const Slot slot : {leftSlot, middleSlot, rightSlot})
        if (head->position() == positionOf(slot))
            return slot;
    return {};
}

Level3::Slot Level3::drawSlotBut(Slot one, std::optional<Slot> other)
{
    std::vector<Slot> open{leftSlot, middleSlot, rightSlot};
    // An empty other equals no slot and rules nothing out. Two exclusions at most leave at least
    // one slot to draw from.
    std::erase_if(open, [=](Slot slot) { return slot == one || slot == other; });
    return open[randomNumber() % open.size()];
}

float Level3::getJumpFactor(std::optional<Slot> from, Slot to)
{
    // The row is where it comes from, the column where it goes. From between two slots it slides
    // without an arc.
    return from ? jumpHeights[*from][to] : 0;
}

/// Which head glances tells nothing.
void Level3::askForHead()
{
    // The phase stays off question here, so taps on heads don't count, and a potion isn't spent on
    // such a turn.
    if (isRocketActive)
        return playRocketTurn();
    if (isPotionActive)
        spendPotion();
    phase = Phase::question;
    const MonsterHead* glancing = monsters[GVSingleton::getRandomIntegerBetween(0, 2)];
    for (MonsterHead* head : monsters)
        head == glancing ? head->animateEyes() : head->animateQuiver();
    if (isHintActive)
        showHand();
}

// The tap

bool Level3::onTouchBegan(const Touch& touch)
{
    // Brains come before the phase check and can be taken during a shuffle too. One behind the
    // closed door ends the search, even if a head is under the finger.
    for (BrainsCommon* brain : brains) {
        if (!fullBoundingBox(brain).contains(touch.location))
            continue;
        if (!isInReach(brain))
            return false;
        flyBrainFrom(brain->position());
        brain->removeFromParent();
        // Erasing spoils the loop's iterators, so the return has to follow at once.
        std::erase(brains, brain);
        return true;
    }
    if (const Node* gear = gearWithBrain(); gear && gear->boundingBox().contains(touch.location)) {
        gearBrainTaken = true;
        flyBrainFrom(gear->position());
        return true;
    }
    if (!waitsForTap())
        return false;
    // Where boxes overlap, the earlier head in the array gets the tap, whichever is drawn on top.
    const auto tapped = std::ranges::find_if(monsters, [&](const Node* head) { return head->boundingBox().contains(touch.location); });
    if (tapped != monsters.end())
        checkIfMonsterHasCrystal(*tapped);
    return true;
}

void Level3::flyBrainFrom(Vec2 place)
{
    Node* brain = brainCollectAnimation(place);
    brain->run(act::sequence(act::wait(1.05f), act::call([] { GVSoundManager::getInstance()->playBrainCollectedSound(); })));   // as it counts
}

void Level3::checkIfMonsterHasCrystal(MonsterHead* head)
{
    // Shield and potion come before the hint: with a hint alone, a wrong tap does nothing and the
    // question stays open.
    if (head == crystalMonster)
        crystalFound();
    else if (isShieldActive || isPotionActive)
        forgive(head);
    else if (!isHintActive)
        laughAt(head);
}

/// It shows its empty mouth, and the player may try again.
void Level3::forgive(MonsterHead* head)
{
    phase = Phase::forgiving;
    playEffect("Level3-MonsterLaugh.mp3");
    head->openMouth();
    const auto askAgain = [=, this] {
        head->closeMouth();
        phase = Phase::question;
    };
    // Under the turn's tag, so a new turn also cancels the return to the question. Until then
    // further taps on heads are ignored.
    run(act::sequence(act::wait(0.5f), act::call(askAgain)), turnTag);
    boosterShieldUsed();
}

void Level3::laughAt(const MonsterHead* head)
{
    phase = Phase::judged;
    for (MonsterHead* monster : monsters)
        monster == crystalMonster ? monster->openMouth() : monster->startLaughing();
    playEffect("Level3-MonsterLaugh.mp3");
    effect::redCross(this, {.place = head->boundingBox().center(), .width = fullBoundingBox(head).width, .z = crossZ});
    lose(2);
}

// The crystal's way to the wall

void Level3::crystalFound()
{
    phase = Phase::judged;
    if (isHintActive)
        disableQuestion();
    crystalMonster->stopAllRunningAnimations();
    // Counted before the flight, because the new count is also the number of the socket: the first
    // crystal goes to number 1.
    const bool isLast = ++crystalsFound == crystalsToWin;

    Crystal* held = crystalMonster->getCurrentCrystal();
    // Only hidden, as the head still owns it until addCrystal replaces it. The copy belongs to the
    // level and can leave the head.
    held->setVisible(false);
    const Rect head = fullBoundingBox(crystalMonster);
    Crystal* copy = Crystal::createWithColor(held->crystalColor, held->size());
    copy->setName(passingName);
    copy->setAnchor(0.5f, 0.5f);
    copy->setPosition(crystalMonster->position() + Vec2{0.5f * head.width, 0.25f * head.height});
    add(copy, isLast ? lastCrystalZ : flyingCrystalZ);

    const float seconds = (isRocketActive ? rocketPace : usualPace).flight;
    copy->run(act::scaleTo(seconds, 0.075f * size().height / copy->size().height));
    copy->run(act::sequence(act::moveTo(seconds, getPositionForCrystal(crystalsFound)), act::call([=, this] { insertCrystal(copy); })));
    copy->run(act::rotateTo(seconds, getRotationForCrystal(crystalsFound)));
    // Half a second after the landing. The pace was read above, so a rocket that ends right after
    // this call doesn't change the flight.
    run(act::sequence(act::wait(seconds + 0.5f), act::call([=, this] { isLast ? openDoors() : prepareForShuffle(); })), turnTag);

    playEffect("Level3-MonsterOpenmouth.mp3");
    crystalMonster->openMouth();
}

void Level3::insertCrystal(Crystal* crystal)
{
    playEffect("Level3-DiamondInsert.mp3");
    // Down from its flying height, to just above the sparks. If the particles can't be loaded, the
    // crystal is in place all the same.
    crystal->setZ(placedCrystalZ);
    Particles* sparks = Particles::create("Crislat_par.plist");
    if (!sparks)
        return;
    sparks->setName(passingName);
    sparks->setPosition(crystal->position());
    sparks->setRemovesItself(true);
    sparks->setDuration(0.1f);
    add(sparks, sparksZ);
}

Vec2 Level3::getPositionForCrystal(int number) const
{
    // Numbers run from 1 to 9; 0 or 10 would read outside the table.
    return onWall(sockets[number - 1].place);
}

float Level3::getRotationForCrystal(int number)
{
    return sockets[number - 1].degrees;
}
