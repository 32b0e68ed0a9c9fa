/*
 * Turns a tap into hits on whatever dwellers it touches, and hits into speed, victory or defeat.
 * onTouchEnded settles hint and spider first, then tests the dwellers by kind; monsters and birds
 * go through whack, which squashes them and removes them after a short rest. A monster adds to the
 * count at once, while a bird is judged when it has gone.
 */
#include "levels/Level26/Level26.h"

#include "levels/shared/Effects.h"

/// A tap reaches right and up from the finger. Any tap ends the opening hand; the hint's waits for its monster.
void Level26::onTouchEnded(const Touch& touch)
{
    const Rect tap{touch.location, Size{50, 50} * background->pictureScale()};
    // During the hint a tap beside the monster does nothing at all; one that touches it closes the
    // hint and goes on to hit it.
    if (isHintActive) {
        if (!fullBoundingBox(hintMonster).intersects(tap))
            return;
        disableQuestion();
    }
    removeHand();

    if (!spiderBrainTaken && background->spiderBrainCollision(tap)) {
        spiderBrainTaken = true;
        brainCollectAnimation(background->getBlueSpiderPosition());
        return;
    }
    // During a rocket, monsters score when they sink, so tapping them as well would count them
    // twice.
    if (!isRocketActive) {
        checkMonsterCollision(tap);
        checkFriendBirdCollision(tap);
    }
    checkBrainCollision(tap);
}

/// Its hut is free once it has gone: a second tap must not hit a bird that nobody has seen yet.
void Level26::whack(Node* dweller, float rest, std::function<void()> gone)
{
    const float x = dweller->scaleX(), y = dweller->scaleY();
    const auto end = [=] {
        dweller->removeFromParent();
        gone();
    };
    // Ends the dweller's own sequence, which would otherwise sink and remove it in the middle of
    // this one.
    dweller->stopActions();
    dweller->run(act::sequence(act::scaleTo(0.1f, x, 0.3f * y), act::scaleTo(0.1f, x, 1.25f * y), act::wait(rest), act::call(end)), hitTag);
}

void Level26::checkMonsterCollision(const Rect& tap)
{
    bool hasHit = false;
    for (Node* monster : monsters()) {
        if (!fullBoundingBox(monster).intersects(tap))
            continue;
        hasHit = true;
        whack(monster, 0.1f);
        countHit();
        playEffect("Common-SFX-not_pos.mp3");
    }
    // Asked once, after the loop: a win empties the layer, and the loop would go on with monsters
    // already removed.
    if (hasHit)
        checkEndConditions();
}

void Level26::checkFriendBirdCollision(const Rect& tap)
{
    const float scale = background->pictureScale();
    for (Node* bird : birds()) {
        if (!tap.intersects({bird->position(), Size{40, 40} * scale}))
            continue;
        effect::redCross(this, {.place = bird->position(), .width = 80 * scale});
        // Judged 0.45 seconds after the tap (0.1 + 0.1 + 0.25), by the boosters active at that
        // moment.
        whack(bird, 0.25f, [this] { checkLoseConditions(); });
        playEffect("Common-SFX-hitobstacle.wav");
    }
}

void Level26::checkBrainCollision(const Rect& tap)
{
    for (Node* brain : brains()) {
        if (!fullBoundingBox(brain).intersects(tap))
            continue;
        brainCollectAnimation(brain->position(), brain->rotation());
        brain->removeFromParent();
    }
}

void Level26::countHit()
{
    if (++monstersHit % 10 != 0)
        return;
    // Every tenth hit cuts the time by a quarter: after 20 hits it is 0.5625 of what it was.
    usualCreationTime *= 0.75f;
    animateText("Speeding Up!");
}

void Level26::checkEndConditions()
{
    if (!allMonstersCame())
        return;
    monstersLayer->removeChildren();
    win(0.3f);
}

void Level26::checkLoseConditions()
{
    if (isShieldActive)
        boosterShieldUsed();
    else if (!isRocketActive && !isPotionActive)
        lose();
}
