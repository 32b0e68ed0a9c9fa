/*
 * Finds out in each step what the cart touches and turns it into hits, with the boulder moving
 * closer as they add up. Monsters, slime and golden rocks all report to countHit, and the fourth
 * hit starts the fall and the defeat there. Monsters and slime cost one hit at a time, while a
 * rock holds the cart and goes on counting until leaveRock is called.
 */
#include "levels/Level27/Level27.h"

#include "GVSoundManager.h"
#include "levels/shared/Effects.h"

namespace {

constexpr int advanceTag = 7393, fallTag = 1200, flashTag = 7300;
// Stretches left edges but not widths, so boxes must lie closer to touch: a cart 100 wide has a
// box of 50, which reaches an object starting less than about 38 to the right of the cart's own
// edge.
constexpr float stretchX = 1.3f;

void playHit()
{
    GVSoundManager::getInstance()->playHitObstacleSound();
}

}

// Boxes

Rect Level27::moxBox() const
{
    const Rect full = fullBoundingBox(cart);
    return {stretchX * full.x, 0.9f * full.y, 0.5f * full.width, 0.7f * full.height};
}

Rect Level27::courseBox(const Node* object, Vec2 shares, float stretchY) const
{
    const Rect full = fullBoundingBox(object);
    // Adding trackX() turns a place on the road into one on the cart's axis.
    return {stretchX * (trackX() + full.x), stretchY * full.y, shares.x * full.width, shares.y * full.height};
}

Rect Level27::monsterBox(const Node* monster) const
{
    return courseBox(monster, {0.5f, 0.6f});
}

Rect Level27::spikeBox(const Node* spike) const
{
    Rect box = monsterBox(spike);
    box.y -= 0.2f * spike->boundingBox().height;
    return box;
}

Rect Level27::slimeBox(const Node* slime) const
{
    return courseBox(slime, {0.8f, 2}, 1.3f);
}

Rect Level27::rockBox(const Node* rock) const
{
    const Rect own = rock->boundingBox();
    // Just a strip inside the rock: for one 100 wide, from 60 to 80 behind its left edge.
    return {trackX() + own.x + 0.6f * own.width, 0.9f * own.y, 0.2f * own.width, 0.8f * own.height};
}

// What touches him

void Level27::checkingBoundingBoxes()
{
    if (moxIsDead())
        return;
    const Rect mox = moxBox();
    for (const Node* rock : goldenRocks)
        checkRockCollision(rock, mox);
    for (BrainsCommon* brain : objects.brains)
        checkBrainCollision(brain, mox);
    checkMonsterCollision(mox);
    // Worked out afresh in each step. The next update reads it for the pace and for the hits that
    // slime costs.
    onSlime = std::ranges::any_of(objects.slimes, [&](const Node* slime) { return isNear(slime) && mox.intersects(slimeBox(slime)); });
}

void Level27::checkBrainCollision(BrainsCommon* brain, const Rect& mox)
{
    if (brain->collected || !isNear(brain) || !mox.intersects(courseBox(brain, {0.5f, 0.7f})))
        return;
    brain->collected = true;
    brain->animateBrainTap();
    brainCollectAnimation(trackLayer->pointToWorld(brain->position()), brain->rotation());
}

Node* Level27::touchingMonster(const Rect& mox) const
{
    // One contact lasts for many steps, so the last monster is left out; hidden ones are those
    // that have already been knocked away.
    const auto counts = [this](const Node* monster) { return isNear(monster) && monster->isVisible() && monster != lastMonster; };
    for (const auto* kind : {&objects.boxes, &objects.helmets, &objects.flyers})
        for (Node* monster : *kind)
            if (counts(monster) && mox.intersects(monsterBox(monster)))
                return monster;
    // Ducking helps against spikes alone, which is why the other kinds are tested before this.
    if (isDucking())
        return nullptr;
    for (Node* spike : objects.spikes)
        if (counts(spike) && mox.intersects(spikeBox(spike)))
            return spike;
    return nullptr;
}

void Level27::checkMonsterCollision(const Rect& mox)
{
    Node* monster = touchingMonster(mox);
    if (!monster || isRocketActive || isPotionActive)
        return;
    if (isShieldActive)
        return boosterShieldUsed(0.5f);
    // Grace spares him the boulder's lunge and is spent on it.
    hasGrace() ? grantGrace(0) : doBoulderAnimation();      // it counts either way
    logLine("Monster hit!");
    playHit();
    lastMonster = monster;
    tintMonster(monster);
    countHit();
    cart->animateCartWheels(false);
}

void Level27::tintMonster(Node* monster)
{
    monster->setCascadesColor(true);
    monster->run(act::repeat(act::sequence(act::tintTo(0.1f, {255, 0, 0}), act::tintTo(0.1f, {255, 255, 255})), 10), flashTag);
    monster->run(act::sequence(act::easeIn(act::moveBy(0.6f, ofWindow(0.8f, 0)), 0.7f), act::hide()));
}

// Golden rocks stop the cart, and the hits come one after the other until he jumps.

void Level27::checkRockCollision(const Node* rock, const Rect& mox)
{
    if (isRocketActive || collidedWithGoldenRock || rock == lastRock)
        return;
    const Rect box = rockBox(rock);
    // A cart whose left edge has reached the strip is past the rock and isn't stopped.
    if (!mox.intersects(box) || mox.x >= box.x)
        return;
    lastRock = rock;
    if (!isPotionActive && !isShieldActive && !hasGrace())
        moxStuckAtRock();
    boosterShieldUsed();
}

void Level27::moxStuckAtRock()
{
    collidedWithGoldenRock = true;
    // Saved before the boulder advances, for leaveRock to send it back there.
    boulderRestPosition = boulder->position();
    // Four hits in half a second: an unhurt cart falls at 0.5 seconds, one with two hits already
    // at 0.25.
    Action* ticks = act::repeat(act::sequence(act::wait(0.125f), act::call([this] { countHit(); })), 4);
    boulder->run(act::together(act::moveBy(0.5f, downhill(4, 2) * boulderStep), ticks), advanceTag);
    playHit();
}

void Level27::leaveRock()
{
    // Does nothing unless he is stuck, so callers needn't ask. The boulder goes back, but the hits
    // already counted remain.
    if (!std::exchange(collidedWithGoldenRock, false))
        return;
    boulder->stopActions(advanceTag);
    boulder->run(act::moveTo(0.5f, boulderRestPosition));
}

// The boulder

/// It backs off, and lunges.
void Level27::doBoulderAnimation()
{
    // The two moves add up to downhill(0.8, 0.5), the same gain as one step on slime: about 0.75
    // of boulderStep to the right.
    boulder->run(act::sequence(act::moveBy(0.1f, downhill(-1, -0.5f) * boulderStep), act::moveBy(0.1f, downhill(1.8f, 1) * boulderStep)));
}

void Level27::stepBoulderOnSlime(float seconds)
{
    constexpr float stepSeconds = 0.28f;
    // The timer also runs down off the slime. The first contact counts at once and then one hit
    // follows about every 0.28 seconds, so an unhurt cart that stays on it falls after some 0.84
    // seconds.
    if (!isSlowed() || boulderStepTimer > 0) {
        boulderStepTimer -= seconds;
        return;
    }
    boulderStepTimer = stepSeconds;
    boulder->run(act::moveBy(stepSeconds, downhill(0.8f, 0.5f) * boulderStep));
    countHit();
}

void Level27::countHit()
{
    // Tests for equality so that the fall starts once: the ticks at a rock can carry the count on,
    // from 2 up to 6.
    if (++hitCount != deadlyHits)
        return;
    // Has to run before stopJump, which clears the descending flag that decides how he falls.
    fallMox();
    moveBoulderOverMox();
    stopJump();
}

/// Out of a jump he tumbles off the road; else he is flattened.
void Level27::fallMox()
{
    if (descending) {
        cart->run(act::together(act::moveBy(2, ofWindow(0.2f, -0.5f)), act::rotateBy(2, 270)), fallTag);
        return lose(2);
    }
    const auto bleed = [this] {
        effect::splash(this, {.place = cart->position(), .tag = bloodTag});
        playEffect("Level2-DropFallGlass.mp3");
    };
    cart->run(act::sequence(act::scaleTo(0.15f, cartScale, 0.01f), act::call(bleed)), fallTag);
    // The 0.15 seconds of flattening, and half a second to see the result.
    lose(0.15f + 0.5f);
}

void Level27::moveBoulderOverMox()
{
    playHit();
    boulder->run(act::moveBy(2, downhill(2 * size().width, 1.1f * size().height)));
}
