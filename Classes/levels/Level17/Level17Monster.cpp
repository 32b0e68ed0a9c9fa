#include "levels/Level17/Level17.h"

#include "levels/shared/Boxes.h"
#include "levels/shared/Pond.h"

namespace {

constexpr int monsterZ = 8, monsterTag = 80;
constexpr int furtherCandidates = 100;
constexpr float meetingReach = 1.25f;           // times the size of monster and alligator
constexpr Level17::Direction reverseOf[] = {Level17::right, Level17::left, Level17::down, Level17::up};

// Names of nodes
constexpr const char* turnedAway = "CollidedWithMonster";
constexpr const char* clearOfMonster = "Free";
constexpr const char* monsterBrain = "MonsterBrain";

/// In shares of the window.
struct Range { float low = 0.1f, high = 0.9f; };

/// On the other side of an old place, and a quarter of the window from it.
Range awayFrom(float old, Range range)
{
    if (old > 0.5f)
        range.high = old - 0.25f;
    else if (old > 0 && old < 0.5f)
        range.low = old + 0.25f;
    return range;
}

}

// The monster

void Level17::addRedMonsterAtNewLocation(bool inLeftHalf)
{
    logLine("Inside, addRedMonsterAtNewLocation()");
    if (isDecided() || brainLayer->child(monsterBrain))
        return;
    const std::optional<Vec2> place = findMonsterPlace(monster ? monster->position() : Vec2{}, inLeftHalf);
    monsterLayer->removeChildren();
    monster = place ? MonsterRed::create() : nullptr;
    if (!monster)
        return;

    const Vec2 toMiddle = Vec2{size().width, size().height} / 2 - *place;
    monster->setRotation(-pond::PointToDegree(toMiddle) - 90);
    monster->setPosition(*place);
    monster->setupInitialScale(size().width);
    monster->run(act::scaleTo(0.2f, monster->scale()));
    monster->setScale(0);
    monster->run(act::sequence(act::wait(randomFloat(2, 8)), act::scaleTo(0.2f, 0), act::call([this] { addRedMonsterAtNewLocation(); })), stayTag);
    monster->animateHead();
    monsterLayer->add(monster, monsterZ, monsterTag);
    logLine("Exiting, addRedMonsterAtNewLocation()");
}

/// One that is clear of all alligators. Only the first candidate keeps to its part of the pond.
std::optional<Vec2> Level17::findMonsterPlace(Vec2 old, bool inLeftHalf) const
{
    const auto [width, height] = size();
    Range across = inLeftHalf ? Range{.high = 0.5f} : awayFrom(old.x / width, playStarted ? Range{} : Range{.high = 0.3f});
    Range upright = awayFrom(old.y / height, {});
    for (int tried = 0; tried <= furtherCandidates; ++tried) {
        if (tried > 0)
            logLine("Inside While, For Monster Red Position");
        const Vec2 place{randomFloat(across.low, across.high) * width, randomFloat(upright.low, upright.high) * height};
        bool isFree = true;
        for (int slot = 0; slot < gatorCount() && isFree; ++slot)
            isFree = !checkGatorMonsterCollision(slot, place);
        if (isFree)
            return place;
        across = upright = {};
    }
    return std::nullopt;
}

/// Out of the way of those who come in from the right.
void Level17::moveMonsterFromRightHalf()
{
    if (monster && monster->position().x > 0.5f * size().width)
        addRedMonsterAtNewLocation(true);
}

bool Level17::checkGatorMonsterCollision(int slot, Vec2 monsterPlace) const
{
    logLine("Inside, checkGatorMonsterCollision()");
    if (middleOf(gatorBox(slot), meetingReach).intersects(boxAround(monsterPlace, monsterSize * meetingReach)))
        return true;
    logLine("Exiting, checkGatorMonsterCollision()");
    return false;
}

/// One that has turned round doesn't turn again before it has been clear of the monster.
void Level17::checkGatorMonsterOverlap()
{
    logLine("Inside, checkGatorMonsterOverlap()");
    if (!monster || !playStarted || hintShows())
        return;
    for (int slot = 0; slot < gatorCount(); ++slot) {
        const Gator& gator = gators[slot];
        if (gator.node->tag() == leavingTag)
            continue;
        const bool meets = checkGatorMonsterCollision(slot, monster->position());
        const bool hasTurned = gator.node->name() == turnedAway;
        if (meets && !hasTurned && gator.belly != Belly::fishInFlight) {
            assignGatorMovementWithDirection(slot, reverseOf[gator.heading], 0.5f * probe.width);
            gator.node->setName(turnedAway);
        } else if (!meets && hasTurned) {
            gator.node->setName(clearOfMonster);
        }
    }
    logLine("Exiting, checkGatorMonsterOverlap()");
}

// The brains: one in the corner, one on the monster, one for feeding the sixth alligator

void Level17::checkForIntroducingNewBrain()
{
    if (brainStage < 2 && gatorCount() >= 2 * (brainStage + 1))
        introduceBrain();
}

void Level17::introduceBrain()
{
    const bool ridesOnMonster = brainStage == 1;
    if (ridesOnMonster && (!monster || monster->position().x > 0.5f * size().width))
        return addRedMonsterAtNewLocation(true);    // the next step looks again

    BrainsCommon* brain = BrainsCommon::create(size().width);
    if (ridesOnMonster) {
        brain->setName(monsterBrain);
        brain->setPosition(monster->position());
        brain->setRotation(monster->rotation());
        monster->stopActions(stayTag);
        monster->setupInitialScale(size().width);
    } else {
        const Rect box = fullBoundingBox(brain);
        brain->setPosition(box.width, size().height - 2 * box.height);
    }
    brainLayer->add(brain);
    ++brainStage;
}

void Level17::tapBrains(Vec2 touch)
{
    for (Node* brain : brainLayer->children()) {
        const bool ridesOnMonster = brain->name() == monsterBrain;
        const Rect box = uprightBoundingBox(brain);
        const Rect reach = ridesOnMonster ? Rect{box.origin(), monsterBrainReach} : middleOf(box, 3);
        if (!reach.contains(touch))
            continue;
        brainCollectAnimation(brain->position(), brain->rotation());
        brain->removeFromParent();
        if (ridesOnMonster)
            addRedMonsterAtNewLocation();
    }
}

/// The last slot is fed once in a run, so there is no second one.
void Level17::awardThirdBrain(int fedSlot)
{
    if (fedSlot == mostGators - 1)
        brainCollectAnimation(gators[fedSlot].node->position());
}
