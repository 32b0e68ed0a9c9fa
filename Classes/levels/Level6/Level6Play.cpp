/*
 * Turns taps into jumps, carries Mox down the river and tests what he touches. A tap takes the
 * hinted way, the nearest stone he faces, the exit or, failing these, the water. A jump to a stone
 * makes it the current one at takeoff, so drift and column count for it while he is still in the
 * air. Each frame moves the river before the touches are tested, and a loss that gets saved ends
 * in rescue, back on the current stone.
 */
#include "levels/Level6/Level6.h"

#include "GVStorage.h"
#include "levels/shared/Boxes.h"
#include "levels/shared/Pond.h"

namespace {

constexpr float Level6BgSpeed = 2;              // seconds for a quarter of the window's width at full flow
// Tested before the flow is multiplied, so the last step may end a little above it, at most at
// 0.6825.
constexpr float fastestFlow = 0.65f;            // beyond it the river quickens no more
constexpr int bankZ = 200;

}

// Taps

bool Level6::onTouchBegan(const Touch&)
{
    logLine("onTouchBegan");
    // In the air currentPlatform is already the stone ahead, so a second tap must wait for the
    // landing.
    if (isRocketActive || isJumping() || isDecided())
        return false;
    resumeEverythingOnScreen();
    handWaits() ? followHint() : checkMoxMovePossibility();
    return true;
}

void Level6::checkMoxMovePossibility()
{
    logLine("checkMoxMovePossibility");
    if (currentPlatform && faces(currentPlatform))
        logLine("nothing to do");               // with his own stone
    if (const Node* platform = aimedPlatform()) {
        arrow->setVisible(false);
        moveMoxToRock(platform);
        return;
    }
    // The exit comes second: in the last column a stone within reach that he faces wins over it.
    facesExit() ? moveMoxToRock(nullptr) : moveMoxToWater();
    rocks->speedUpLilypadRotation();
}

float Level6::bearingOf(Vec2 point) const
{
    return -pond::PointToDegree(point - moxRig->position());
}

/// Whether it shows, and lies in a fan before him, which is wider along the axes.
bool Level6::faces(const Node* platform) const
{
    const auto [width, height] = size();
    const Vec2 place = placeOf(platform);
    const Vec2 way = place - moxRig->position();
    const float across = std::abs(way.x), along = std::abs(way.y);
    // In a window of 1000 by 600, a stone 80 to the right and 200 up is near the vertical axis (80
    // < 100) and counts within 50 degrees; one 150 to the right and 200 up counts within 30.
    const bool isNearAnAxis = across < along ? across < 0.1f * width : along < 0.1f * height;
    const bool isInSight = place.y > 0.05f * height && place.y < height;
    return isInSight && pond::degreesApart(moxRig->rotation(), bearingOf(place)) < (isNearAnAxis ? 50 : 30);
}

/// The nearest one that he faces.
const Node* Level6::aimedPlatform() const
{
    const Node* best = nullptr;
    // Stones half a window's width away or further are out of reach, however well he faces them.
    float bestDistance = 0.5f * size().width;
    for (const Node* platform : rocks->platforms()) {
        const float distance = placeOf(platform).distance(moxRig->position());
        if (platform != currentPlatform && faces(platform) && distance < bestDistance) {
            best = platform;
            bestDistance = distance;
        }
    }
    return best;
}

bool Level6::facesExit() const
{
    // Only a heading well to the left misses the bank, 110 degrees or more away from straight
    // right.
    return currentColumn() == Level6Rocks::lastColumn && pond::degreesApart(moxRig->rotation(), 0) < 110;
}

// Jumps

bool Level6::isJumping() const
{
    // The hop to the bank takes 0.25 s but reachBank comes after 0.3 s, so the schedule is asked
    // too, or a tap could slip in between.
    return moxRig->isRunning(jumpTag) || isLossOpen() || isScheduled(&Level6::reachBank);
}

/// His drift adds to it, so he comes down on a stone that has moved on.
Action* Level6::hop(float seconds, Vec2 way) const
{
    // The second half scales to a fixed size, not by a factor, so a hop that began at an odd scale
    // still ends at his own.
    return act::together(act::moveBy(seconds, way), act::sequence(act::scaleBy(seconds / 2, 1.25f), act::scaleTo(seconds / 2, moxBaseScale)));
}

void Level6::moveMoxToRock(Target target)
{
    playEffect("Common-SFX-jump2.wav");
    // The river may stand, after a hint or before the first jump.
    startRiver();
    if (target) {
        currentPlatform = target;
    } else {
        moxRig->setZ(bankZ);
        after(0.3f, &Level6::reachBank);        // a monster may still get him on the way
    }

    const auto land = [this] {
        startRotateMox();
        arrow->setVisible(true);
        // A monster met in the air only marks the shield as spent, so it covers him for the rest
        // of the jump and ends here.
        if (shieldSpent)
            disableShield();
    };
    moxRig->stopActions(jumpTag);
    moxRig->run(act::sequence(hop(isRocketActive ? 0.1f : 0.25f, placeOf(target) - moxRig->position()), act::call(land)), jumpTag);
}

void Level6::moveMoxToWater()
{
    // His rotation is clockwise and grows with every turn, so it is negated and cut to one circle:
    // 450 gives -90, which is half a window's height straight down.
    const float angle = toRadians(-static_cast<int>(moxRig->rotation()) % 360);
    const Vec2 way{0.5f * size().width * std::cos(angle), 0.5f * size().height * std::sin(angle)};
    playEffect("Common-SFX-jump2.wav");
    arrow->setVisible(false);
    moxRig->stopActions(Level6Rocks::spinTag);
    moxRig->run(act::sequence(hop(0.2f, way), act::call([this] { moxDrowning(); }), act::scaleTo(0.25f, 0)), jumpTag);
    // The hop and the shrinking take 0.45 s together, so he is gone before the loss falls due.
    // currentPlatform stays as it was, for rescue.
    loseUnlessSaved(0.95f, [this] { rescue(); });
}

void Level6::moxDrowning()
{
    // With a loss open, the standing river also tells update to stop testing touches.
    stopRiver();
    playEffect("Common-SFX-landsinwater.wav");
}

/// Back onto his stone. One that has left below waits above the window, and brings him down again.
void Level6::rescue()
{
    putMox(currentPlatform);
    startRotateMox();
    // On the start point there is no stone to drift with, so the river waits for his next jump.
    if (currentPlatform)
        startRiver();
    boosterShieldUsed(0.25f, {.keepsGlow = true});
}

// The river

void Level6::update(float seconds)
{
    if (riverFlows)
        flow(seconds);
    adjustArrow();
    const bool isSinking = isLossOpen() && !riverFlows;
    if (isDecided() || isSinking)
        return;
    const Rect whole = fullBoundingBox(moxRig);
    checkMoxCollision(whole);
    checkBrainCollision(whole);
    checkCoinCollision(whole);
    if (currentColumn() >= Level6Rocks::lastColumn - 1)
        exitArrow->setShown(true);
    rocks->watch(moxRig->position());
}

/// It quickens only while it carries Mox.
void Level6::flow(float seconds)
{
    const float way = speedDampingFactor * rocks->getSpeed(seconds);
    // This doesn't go through getSpeed, so slow motion leaves the background's pace alone. In a
    // window 1000 wide, a flow of 0.5 moves it 62.5 a second and the stones 79.
    background->scrollBy({0, -0.25f * size().width / Level6BgSpeed * seconds * speedDampingFactor});
    rocks->drift(way);
    if (!currentPlatform)
        return;

    // The same way as the stones', so he stays on his own, and a running hop is shifted along with
    // its goal.
    moxRig->setY(moxRig->position().y - way);
    if (moxRig->position().y < 0)
        isRocketActive ? rescue() : loseUnlessSaved(0, [this] { rescue(); });
    // From 0.5, six steps of 5 percent, half a second apart, lead to 0.67 and end the growth. The
    // rocket's extra flow lies above the limit and so is never multiplied, which lets
    // disableRocket subtract just what was added.
    if (speedDampingFactor <= fastestFlow && speedUpTimer <= 0) {
        speedDampingFactor *= 1.05f;
        speedUpTimer = 0.5f;
    } else {
        speedUpTimer -= seconds;
    }
}

// What he touches

void Level6::checkMoxCollision(const Rect& whole)
{
    const Rect body = middleOf(whole, 0.8f);
    for (const Node* monster : rocks->monsters()) {
        const float y = monster->position().y;
        if (y <= 0.05f * size().height || y >= size().height || !body.intersects(Level6Rocks::boxOf(monster)))
            continue;
        playEffect(monster->tag() == Level6Rocks::alligator ? "Common-SFX-monster_growl.mp3" : "Common-SFX-monster2.wav");
        logLine("collion found in column%d", Level6Rocks::columnOf(monster));
        // The shield is asked first, so it is used up even while a potion or the rocket would have
        // covered him.
        if (isShieldActive)
            shieldSpent = true;
        else if (!isPotionActive && !isRocketActive)
            lose();
    }
}

// Takes one brain a frame at most; a second one within reach follows in the next.
void Level6::checkBrainCollision(const Rect& whole)
{
    const float reach = 50 * background->scaleY();
    for (Node* brain : rocks->brains()) {
        if (!whole.intersects({brain->position(), {reach, reach}}))
            continue;
        brain->removeFromParent();
        brainCollectAnimation(brain->position(), brain->rotation());
        return;
    }
}

void Level6::checkCoinCollision(const Rect& whole)
{
    // Goes over all stones, not just his own, so he also picks up coins that he flies across.
    // Taking the child off its stone keeps a coin from counting twice.
    for (Node* platform : rocks->platforms()) {
        if (!platform->child(Level6Rocks::coinTag) || !whole.intersects(middleOf(Level6Rocks::boxOf(platform), 0.5f)))
            continue;
        playEffect("Common-SFX-not_pos.mp3");
        platform->removeChild(Level6Rocks::coinTag);
        GVStorage::incrementCoinCount(1);
        setCounterText("Coins Left", Level6Rocks::totalCoins - ++coinsPicked);
    }
}
