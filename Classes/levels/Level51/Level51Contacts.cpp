// How each kind of object moves, and what touching it does. What is not in the scene is too far away to touch.

#include "levels/Level51/Level51.h"

#include "levels/shared/Boxes.h"
#include "levels/shared/Effects.h"

namespace {

constexpr int blastTag = 374847;
constexpr int firstDebugTag = 313;

}

/// In view, a bee flies towards him.
void Level51::moveBees()
{
    // Bees move before `moveSlowPatches` runs, so a slow patch does not hold them back in the step
    // in which it slows the rest.
    for (BeeMonster* bee : bees) {
        moveMapObject(bee, 1);
        if (!bee->parent())
            continue;
        // How far the bee's left edge has come in past the right edge of the window. At a steady
        // speed the buzz sounds once: with a `runSpeed` of 8, the step that brings the bee in
        // leaves this between 0 and 8, below the limit of 10. The extra half step and the next
        // full one then add 12, which is past it.
        const float wayIn = size().width - bee->getBoundingBox().minX();
        if (wayIn > 0 && wayIn < 1.25f * runSpeed)
            playEffect("Common-SFX-BeeBuzzing1.mp3");
        if (wayIn > 0)
            moveMapObject(bee, 0.5f);
        // The order matters, because `isFirstHit` records the tag as it asks. Asked first, it
        // would use up the bee's one hit while the bee is still far away. A touch that `moxHit`
        // ignores, as during grace, uses it up too.
        if (checkCollisionForBee(bee->getBoundingBox()) && isFirstHit(bee))
            moxHit();
    }
}

void Level51::moveSlowPatches()
{
    for (Sprite* patch : slowPatches) {
        // The halving does not build up from step to step, since `updateSpeed` measures `runSpeed`
        // afresh. Two patches touched in the same step do leave a quarter.
        if (patch->parent() && checkCollision(patch->boundingBox())) {
            runSpeed *= 0.5f;
            setBackgroundSpeed();
        }
        moveMapObject(patch, 1);
    }
}

/// An even tag and the odd one after it are a pair, which hits only once.
void Level51::moveSpikeBlocks()
{
    for (Sprite* block : spikeBlocks) {
        moveMapObject(block, 1);
        if (block->parent() && checkCollision(middleOf(block->boundingBox(), 0.6f)) && isFirstHit(block)) {
            // Marks the partner as having hit already: a hit by 12 also records 13, and one by 13
            // records 12. The map must therefore number a pair with the even tag first.
            hitTags.insert(block->tag() % 2 == 0 ? block->tag() + 1 : block->tag() - 1);
            moxHit();
        }
    }
}

void Level51::moveFlowers()
{
    for (MonsterFlower* flower : flowers) {
        moveMapObject(flower, 1);
        if (!flower->parent())
            continue;
        const Rect box = flower->getBoundingBox();
        if (box.x > 0 && box.x < size().width && !flower->isSpinning())
            flower->animateSpin();
        else if (box.x < -1.25f * runSpeed && flower->isSpinning())
            flower->stopAllActions();
        // The share of 1.15 stretches the box before `checkCollision` cuts it down again, so the
        // two shares work together.
        if (checkCollision(middleOf(box, 1, 1.15f)) && isFirstHit(flower))
            moxHit();
    }
}

/// They wait above the window, and let themselves down as they come in.
void Level51::moveVenusTraps()
{
    for (VenusMonster* trap : venusTraps) {
        moveMapObject(trap, 1);
        if (!trap->parent())
            continue;
        const Rect box = trap->getBoundingBox();
        if (checkCollision(box) && isFirstHit(trap))
            moxHit();
        const auto [x, y] = trap->position();
        // The descent goes by steps and not by seconds. It begins when half the trap's width still
        // separates its position from the window's right edge, and ends with that position about a
        // quarter of its height above the window.
        if (x < size().width + box.width / 2 && y > size().height + 0.245f * box.height)
            trap->setY(y - (isSlowMotionActive ? 0.02f : 0.03f) * box.height);
    }
}

void Level51::moveBrains()
{
    for (BrainsCommon* brain : brains) {
        // A taken brain no longer moves with the world, as the action started in `takeBrain`
        // carries it, and it cannot be taken twice.
        if (brain->collected)
            continue;
        moveMapObject(brain, 1);
        const bool isSwept = isRocketActive && boundingBox().contains(brain->position());
        if (isSwept || checkCollision(brain->boundingBox()))
            takeBrain(brain);
    }
}

void Level51::takeBrain(BrainsCommon* brain)
{
    brain->collected = true;
    takenBrains.insert(brain->tag());
    // This needs the place where the brain was found, so it comes before the brain is set on Mox.
    brainCollectAnimation(brain->position(), brain->rotation());
    brain->animateBrainTap();
    brain->setPosition(mox->position());
    brain->run(act::moveBy(1, at(-0.5f, 0.25f)));
}

// Who touches whom

bool Level51::checkCollision(const Rect& objectBox) const
{
    // Both boxes are cut down, so a graze at the edges does not count. While he ducks, his own
    // last share falls from 1 to 0.5.
    return meetInOneHalf(middleOf(objectBox, 0.5f, 0.85f), middleOf(mox->getBoundingBox(), 0.5f, isDucking() ? 0.5f : 1));
}

bool Level51::checkCollisionForBee(const Rect& beeBox) const
{
    const Rect whole = mox->getBoundingBox();
    // Leaves out the first eighth and the last three eighths of his width. Ducking takes 35
    // percent off the top and leaves the lower edge where it is.
    const Rect body{whole.x + whole.width / 8, whole.y, whole.width / 2, (isDucking() ? 0.65f : 1) * whole.height};
    return meetInOneHalf(middleOf(beeBox, 0.7f), body);
}

/// What stands in the upper half of the window has nothing to do with what stands in the lower one.
bool Level51::meetInOneHalf(const Rect& one, const Rect& other) const
{
    const float middle = size().height / 2;
    // The lower edges decide, not the middles. In a window 640 high, boxes that begin at 310 and
    // 330 never meet, even if they overlap, and one that begins at exactly 320 meets nothing.
    const bool isSameHalf = (one.y > middle && other.y > middle) || (one.y < middle && other.y < middle);
    return isSameHalf && one.intersects(other);
}

bool Level51::checkCollisionGround(const Sprite* ground) const
{
    Rect body = mox->getBoundingBox();
    // Lowered a little, his box also reaches ground that he hovers just above.
    body.y -= 0.03f * size().height;
    return body.intersects(topBand(ground));
}

bool Level51::checkCollisionDebug(const Rect& objectBox, int index)
{
    const Rect box = middleOf(objectBox, 0.7f);
    const bool touches = checkCollision(box);
    ColorLayer* mark = ColorLayer::create(touches ? Color{255, 0, 0} : Color{0, 0, 255}, 80, box.size());
    mark->setPosition(box.origin());
    // Takes away the mark of the previous call with this index, so calling it at each step does
    // not pile up layers.
    removeChild(firstDebugTag + index);
    add(mark, 0, firstDebugTag + index);
    return touches;
}

// A hit

void Level51::moxHit()
{
    if (isPotionActive)
        logLine("potion hit");
    if (isPotionActive || isRocketActive || hasGrace() || isDecided())
        return;
    addBangAnimation({0.5f, 0});
    if (isShieldActive) {
        // The shield is spent on this hit and the run goes on.
        boosterShieldUsed();
        return;
    }
    stopUpdate();
    // The action that ends a duck would otherwise start the walk again in the middle of his death.
    mox->stopActions(duckTag);
    mox->stopAnimateWalk();
    mox->animateDeath();
    lose(0.25f);
}

void Level51::addBangAnimation(Vec2 anchor)
{
    effect::blast(mox, {.anchor = anchor, .z = 100, .tag = blastTag});
}
