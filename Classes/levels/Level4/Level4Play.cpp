/*
 * Turns swipes into jumps and checks in each update what Mox touches. A swipe is judged when the
 * finger lifts and counts only while Mox has no action running. jumpTo() changes currentPlatform
 * at take-off, so the rest of the level already works with the pillar he is heading for. Once the
 * run is decided, neither swipes nor touches have an effect.
 */
#include "levels/Level4/Level4.h"

#include "levels/shared/Boxes.h"

// Swipes

bool Level4::onTouchBegan(const Touch& touch)
{
    if (lake->tapBird(touch.location))
        getBirdBrain();
    return true;
}

void Level4::onTouchEnded(const Touch& touch)
{
    const float way = touch.location.x - touch.start.x;
    if (isHintActive) {
        // Measured along the hand's direction: if it points left, a way of -60 counts as 60. A
        // swipe against it is negative and leaves the hint open.
        if ((handDirection == toRight ? way : -way) <= 0.04f * size().width)
            return;
        disableQuestion();
    }
    checkMoxMoveDirection(way);
}

void Level4::checkMoxMoveDirection(float way)
{
    // The least way depends on the height: at 600 points, a swipe of 48 counts and a shorter one
    // doesn't.
    if (isDecided() || isRocketActive || mox->runningActions() > 0 || std::abs(way) < std::trunc(0.08f * size().height))
        return;
    logLine(way > 0 ? "Right " : "Left ");
    playEffect("Common-SFX-jump2.wav");
    if (way > 0 && currentPlatform == lastPlatform)
        walkOff();
    else
        jumpTo(currentPlatform + (way > 0 ? 1 : -1), 0.5f);
}

// Mox's way

void Level4::jumpTo(int platform, float seconds)
{
    // Must come before the clamp: a swipe to the left on the first pillar asks for -1, which is
    // below 0 and turns him, while the clamped 0 would not. The upper end is not clamped, so
    // callers must not pass more than lastPlatform.
    mox->flip(platform < currentPlatform);
    platform = std::max(0, platform);           // on the first pillar he hops on the spot
    // enableRespawn() puts him back on previousPlatform.
    previousPlatform = std::exchange(currentPlatform, platform);
    mox->hopTo(positionByTag(platform), seconds);

    if (platform == lastPlatform - 1) {
        // An uncollected brain falls anew at each arrival here, from either side, but the second
        // wave comes once in a run.
        if (!firstBrain->collected)
            brainDrop();
        if (!std::exchange(secondWaveAdded, true))
            addEnemy(2);
    }
    // A jump back from the last pillar hides the arrow; further left it is hidden already.
    if (platform >= lastPlatform - 1)
        exitArrow->setShown(platform == lastPlatform);
}

void Level4::walkOff()
{
    exitArrow->setShown(false);
    mox->walkOff(1.5f);
    win(2);
}

// What touches him

void Level4::update(float)
{
    if (isDecided())
        return;
    const Rect whole = fullBoundingBox(mox);
    checkBrains(whole);
    checkCollisions(whole);
}

void Level4::checkBrains(const Rect& whole)
{
    Rect box = partOf(whole, {0.3f, 0, 0.6f, 0.7f});
    if (mox->scaleX() < 0) {                    // a mirrored rig's full box has next to no width
        box.width = mox->body().width;
        box.x = mox->position().x - box.width / 2;
    }
    for (BrainsCommon* brain : {firstBrain, birdBrain, thirdBrain})
        if (brain->isVisible() && box.intersects(brain->boundingBox()))
            takeBrain(brain);
}

void Level4::checkCollisions(const Rect& whole)
{
    if (isPotionActive || isRocketActive || isHintActive || hasGrace())
        return;
    const Rect box = partOf(whole, {0.38f, 0.1f, 0.4f, 0.8f});
    for (const Node* fish : fishLayer->children()) {
        const bool isSecondWave = fish->tag() >= secondWaveTag;
        if (!box.intersects(partOf(fish->boundingBox(), {0, 0, isSecondWave ? 0.8f : 1, 1})))
            continue;
        // Returning after the first hit charges the shield once per update, even if two fish touch
        // him.
        if (isShieldActive)
            return boosterShieldUsed(1);
        logLine(isSecondWave ? "Collided with Type 2 fish" : "Collided with Type 1 fish");
        return moxGetDown();
    }
}

void Level4::moxGetDown()
{
    mox->sink(0.05f);
    exitArrow->setShown(false);
    lose(1);
}
