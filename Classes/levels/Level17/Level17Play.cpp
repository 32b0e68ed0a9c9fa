/*
 * Lets gators swim about at random and turns taps into fish for the hungry ones, while a tap on a
 * fed one can lose the run. Two values drive a gator. needsMove is set when a swim ends or a fish
 * lands, and cleared once a new swim is given. belly goes from hungry to fishInFlight in feedFish
 * and on to fed in landFish. Swims run under moveTag, so stopping that tag also drops the callback
 * at their end, and the gator rests until needsMove is set again.
 */
#include "levels/Level17/Level17.h"

#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

constexpr float degreesOf[] = {0, 180, 90, -90};    // by direction
constexpr float fishSpeed = 500;
constexpr float doubleTap = 0.4f;               // seconds in which a second tap is no answer of its own
constexpr int fishZ = 10, fishTag = 88888888;
constexpr int flashTag = 8811;

}

// Swimming

void Level17::checkIfGatorNeedsNewMovement()
{
    logLine("Inside, checkIfGatorNeedsNewMovement()");
    for (int slot = 0; slot < gatorCount() && !hintShows(); ++slot) {
        Gator& gator = gators[slot];
        // A gator with a fish on the way must stand still, because the fish flies to the place
        // noted at the throw.
        if (!gator.needsMove || gator.belly == Belly::fishInFlight)
            continue;
        assignGatorMovementWithDirection(slot, generateGatorDirection(slot));
        gator.needsMove = false;
    }
    logLine("Exiting, checkIfGatorNeedsNewMovement()");
}

/// Any of the three in which it doesn't look.
Level17::Direction Level17::generateGatorDirection(int slot) const
{
    // Adding 1 to 3 and wrapping at 4 can't give the old heading: from 2 it gives 3, 0 or 1.
    return static_cast<Direction>((gators[slot].heading + 1 + randomNumber() % 3) % 4);
}

void Level17::assignGatorMovementWithDirection(int slot, Direction direction, float extra)
{
    Gator& gator = gators[slot];
    gator.heading = direction;
    gator.node->setRotation(degreesOf[direction]);

    const auto [x, y] = gator.node->position();
    if (direction == left || direction == right) {
        // The target lies between the gator and a line a fifth in from the edge ahead; extra
        // pushes it further out. At x = 600 in a width of 1000, left gives 200 to 600.
        const float toX = direction == left ? randomFloat(0.2f * size().width, x) - extra : randomFloat(x, 0.8f * size().width) + extra;
        swimTo(slot, {toX, y}, calculateSpeed(x, toX));
    } else {
        const float toY = direction == down ? randomFloat(0.2f * size().height, y) - extra : randomFloat(y, 0.8f * size().height) + extra;
        swimTo(slot, {x, toY}, calculateSpeed(y, toY));
    }
}

// The result is a duration in seconds, not a speed: 300 points at a gatorSpeed of 100 take 3, or 9
// in slow motion. It is fixed when the swim starts.
float Level17::calculateSpeed(float from, float to) const
{
    return std::abs(from - to) / gatorSpeed * (isSlowMotionActive ? 3 : 1);
}

void Level17::swimTo(int slot, Vec2 target, float seconds)
{
    Alligator* node = gators[slot].node;
    // The old swim has to go first, or two moves would pull at the node and the older would ask
    // for a new one too early.
    node->stopActions(moveTag);
    node->run(act::sequence(act::moveTo(seconds, target), act::call([=, this] { gators[slot].needsMove = true; })), moveTag);
}

void Level17::stopGators()
{
    for (const Gator& gator : gators)
        gator.node->stopActions(moveTag);
}

// Taps

Rect Level17::gatorBox(int slot) const
{
    const Gator& gator = gators[slot];
    // The probe is measured for a gator lying level, so its sides swap when it faces up or down.
    const Size box = gator.heading == up || gator.heading == down ? Size{probe.height, probe.width} : probe;
    return boxAround(gator.node->position(), box);
}

bool Level17::onTouchBegan(const Touch& touch)
{
    if (!takesTaps())
        return true;
    if (hint == Hint::bought)
        disableQuestion();                      // the hand stays until its alligator is fed
    if (!isRocketActive)
        checkIfGatorClicked(touch.location);
    // Asked only after the gators, since a tap on a fed one may just have decided the run.
    if (!isDecided())
        tapBrains(touch.location);
    return true;
}

void Level17::checkIfGatorClicked(Vec2 touch)
{
    // During a bought hint just the hinted gator answers; taps elsewhere, even on a fed one, do
    // nothing.
    if (hint == Hint::bought) {
        if (gatorBox(hintGatorIndex).contains(touch)) {
            feedFish(hintGatorIndex);
            awardThirdBrain(hintGatorIndex);
            endHint();
        }
        return;
    }
    if (const int slot = gatorUnder(touch); slot != noSlot && gators[slot].belly == Belly::hungry) {
        feedFish(slot);
        awardThirdBrain(slot);
    } else if (slot != noSlot && gators[slot].belly == Belly::fed) {
        tapFedGator(slot);
    }
    // The first hint goes with any tap that gets here, hit or miss.
    if (hint == Hint::first)
        endHint();
}

/// Where several lie under one finger, it means the hungry one, and a fed one only if all are fed.
int Level17::gatorUnder(Vec2 touch) const
{
    // A gator waiting for its fish ranks before a fed one; the caller does nothing with it, so a
    // tap on both costs nothing.
    for (const Belly belly : {Belly::hungry, Belly::fishInFlight, Belly::fed})
        for (int slot = 0; slot < gatorCount(); ++slot)
            if (gators[slot].belly == belly && gatorBox(slot).contains(touch))
                return slot;
    return noSlot;
}

void Level17::tapFedGator(int slot)
{
    if (isPotionActive || isShieldActive) {
        playEffect("Common-SFX-alligatorgrowl.wav");
        tintGator(slot);
        boosterShieldUsed();
        return;
    }
    stopGators();
    effect::redCross(this, {.place = gators[slot].node->position(), .width = probe.width, .seconds = 0.23f, .z = gatorLayer->z() + 1});
    lose(0.28f);
}

void Level17::tintGator(int slot)
{
    Alligator* node = gators[slot].node;
    node->setCascadesColor(true);
    // Two rounds of red and white take 0.4 seconds and end on white, which is no tint. The tag of
    // its own keeps stopGators from cutting the flash off while red.
    node->run(act::repeat(act::sequence(act::tintTo(0.1f, {255, 0, 0}), act::tintTo(0.1f, {255, 255, 255})), 2), flashTag);
}

// Fish

void Level17::feedFish(int slot)
{
    logLine("Inside, feedFish()");
    Gator& gator = gators[slot];
    const auto [x, y] = gator.node->position();
    tapsLocked = true;
    // The lock depends on the height above the gator, whichever edge the fish comes from: 500
    // points give 1 second, 100 points give the minimum of 0.4.
    run(act::sequence(act::wait(std::max(doubleTap, (size().height - y) / fishSpeed)), act::call([this] { tapsLocked = false; })));

    const struct { Vec2 start; Direction side; float way; } edges[] = {
        {{x + probe.width, 0},             down,  y},
        {{0, y + probe.height},            left,  x},
        {{size().width, y + probe.height}, right, size().width - x},
    };
    const auto& [start, side, way] = edges[randomNumber() % 3];
    gator.belly = Belly::fishInFlight;
    gator.heading = side;
    gator.node->stopActions(moveTag);
    gator.node->setRotation(degreesOf[side]);
    gator.node->setupHeadOpen();

    Sprite* fish = addPicture(this, "Level17_fish.png", fishZ, start);
    fish->setScale(bgScale.x / 2, bgScale.y / 2);
    fish->setTag(fishTag);
    fish->setName(passingName);
    // A gator past the edge would have a negative way, hence the floor of zero. A way of 500 gives
    // 0.8 seconds.
    const float seconds = 0.8f * std::max(0.0f, way) / fishSpeed;
    fish->run(act::sequence(act::together(act::jumpTo(seconds, {x, y}, 8.8f, 1), act::rotateBy(seconds, -360)),
                            act::call([=, this] { landFish(slot); }), act::removeSelf()));
    logLine("Exiting, feedFish()");
}

void Level17::landFish(int slot)
{
    playEffect("Common-SFX-monster_growl.mp3");
    Gator& gator = gators[slot];
    gator.belly = Belly::fed;
    // feedFish stopped the swim along with its callback, so without this the gator would never
    // move again.
    gator.needsMove = true;
    gator.node->setupHeadUnderWater();
    setCounterText("Gators Left", --gatorsLeft);
}
