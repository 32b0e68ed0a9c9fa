/*
 * Handles the finger, the rain and the collisions. Touches only set a target and flags; update
 * then moves Mox a share of the way in each step. rain, on its timer, releases and counts the
 * drops, and puts them into one list for bees and one for brains. Each update first strikes off
 * finished drops, then moves Mox, checks for the win or the rocket's end, and tests the boxes
 * last, so the hits are judged by his newest place.
 */
#include "levels/Level71/Level71.h"

#include "levels/shared/Effects.h"

namespace {

constexpr int dropZ = 36, blastZ = 40;
// Counted from 1 over all drops, so a brain takes the place of a bee and the total stays the same.
constexpr int brainDropNumbers[] = {30, 72};
constexpr float fingerLift = 40;                // points by which Mox stays above a tap

// In shares of the window
constexpr float hitWidth = 35 / 568.0f, hitHeight = 0.125f, hitInset = 5 / 568.0f;

}

// Dragging

bool Level71::onTouchBegan(const Touch& touch)
{
    // In the first tenth of a second a touch doesn't end the tutorial.
    if (isRocketActive || isDecided() || (tutorialRunning && elapsedTime <= 0.1f))
        return false;
    removeOpeningHand();
    // A touch that takes the brain starts no drag, so Mox stays where he is.
    if (takeHiddenBrain(touch.location))
        return false;
    dragAllowed = isInBand(touch.location);
    touchStart = target = lastTouch = touch.location + Vec2{0, fingerLift};
    glide = true;
    moxRig->animateWalk();
    return true;
}

void Level71::onTouchMoved(const Touch& touch)
{
    if (isRocketActive || isDecided())
        return;
    dragAllowed = isInBand(touch.location);
    glide = false;
    turnMox(touch.location.x < lastTouch.x);
    target = lastTouch = touch.location;
}

void Level71::onTouchEnded(const Touch& touch)
{
    target = touch.location;
    if (target.distance(touchStart) > 0.01f * size().width)
        glide = false;
    // dragAllowed is left as it is, so he still covers the rest of the way after the finger has
    // gone. A cancelled touch stops him instead.
    moxRig->stopAnimateWalk();
}

void Level71::onTouchCancelled(const Touch&)
{
    dragAllowed = false;
    moxRig->stopAnimateWalk();
}

bool Level71::isInBand(Vec2 point) const
{
    const auto [width, height] = size();
    // In a window of 568 by 320 the band runs from 78.6 to 454.4 across and from 16 to 118 up.
    return point.x > (0.2f - hitWidth) * width && point.x < 0.8f * width
        && point.y > 0.4f * hitHeight * height && point.y < (0.4f + hitHeight) * height - 50;
}

bool Level71::takeHiddenBrain(Vec2 touch)
{
    const Rect hidingPlace{0, 150, 200, 200};
    if (hiddenBrainTaken || !hidingPlace.contains(touch))
        return false;
    hiddenBrainTaken = true;
    brainCollectAnimation(hidingPlace.origin());
    return true;
}

/// Each step covers a share of what is left of the way.
void Level71::dragMox()
{
    // The same numbers serve as divisor and as threshold. In a window of 1136 by 640 they are 2,
    // so a way of 60 shrinks to 30, then 15; in a glide they are 6, and each step covers a sixth.
    const Vec2 steps = Vec2{size().width / 568, size().height / 320} * (glide ? 3 : 1);
    const Vec2 way = target - moxRig->position();
    if (glide)
        turnMox(way.x <= 0);
    // Either axis is enough to go on; he rests when both are closer than a step.
    if (std::abs(way.x) >= steps.x || std::abs(way.y) >= steps.y)
        moxRig->setPosition(moxRig->position() + Vec2{way.x / steps.x, way.y / steps.y});
}

// The rain

void Level71::rain()
{
    // Skipped ticks aren't counted as drops. In slow motion about 40 of 100 ticks go through, so
    // at 0.8 seconds a tick a drop comes every 2 seconds on average.
    if (tutorialRunning || (isSlowMotionActive && randomNumber() % 100 < 60))
        return;
    ++dropsReleased;
    showBeesLeft();
    // Rounded up: drops 1 to 3 give 1, drop 4 gives 2, and drop 120 gives 40.
    inGameTopBar->setCoinBonusOverride((dropsReleased + 2) / 3);

    const auto [width, height] = size();
    const bool isBrain = std::ranges::count(brainDropNumbers, dropsReleased) > 0;
    Level71Bee* drop = Level71Bee::createWithPosition({getRandomX(), height + 50}, isBrain ? BeeTypeBrain : BeeTypeBee);
    drop->setFallSpeed(isSlowMotionActive);
    logLine("WIDTH SCREEN IS: %f, %f", width, height);
    const bool isLargeScreen = width == 2208 || height == 1536;
    // The box's width is itself a share of the window, so the window cancels out: 0.1 * 568 / 30
    // is about 1.89 at any width. The box used for hits ignores this scale.
    drop->setScaleOnChildren((isLargeScreen ? 0.18f : 0.1f) * width / drop->getBoundingBox().width);
    (isBrain ? brainDrops : bees).push_back(drop);
    if (!isBrain)
        playEffect(randomNumber() % 2 == 1 ? "Common-SFX-BeeBuzzing2.mp3" : "Common-SFX-BeeBuzzing1.mp3");
    add(drop, dropZ);
}

float Level71::getRandomX() const
{
    const auto left = static_cast<uint32_t>(std::ceil(0.1f * size().width));
    // Both ends are whole points and can be drawn: a width of 1136 gives 114 to 1022.
    const auto right = static_cast<uint32_t>(0.9f * size().width);
    return static_cast<float>(left + randomNumber() % (right - left + 1));
}

void Level71::fadeOutAllActiveBees()
{
    // The lists are emptied as the drops go, so no later step tests a drop that has left the
    // scene.
    for (Drops* drops : {&bees, &brainDrops})
        for (Level71Bee* drop : std::exchange(*drops, {}))
            drop->fadeBee();
}

// Each step

void Level71::update(float seconds)
{
    elapsedTime += seconds;
    for (Drops* drops : {&bees, &brainDrops})
        std::erase_if(*drops, [](const Level71Bee* drop) { return drop->isFinished(); });
    if (dragAllowed)
        dragMox();
    checkingProgress();
    checkingBoundingBoxes();
}

void Level71::checkingProgress()
{
    // The release of the last drop is enough; it needn't land.
    if (dropsLeft() <= 0)
        return win();
    if (!isRocketActive)
        return;
    // Brings him to a low brain before the boxes are tested in the same step.
    fetchBrains();
    // A rocket taken after 20 drops has an end count of 20 + 100 / 2 = 70, so it stops once the
    // 71st is out.
    if (dropsReleased > rocketEndCount)
        disableRocket();
}

/// It keeps its distance from his back, which is where his box begins whichever way he looks.
Rect Level71::hitRect() const
{
    const Rect box = moxRig->getBoundingBox();
    const float width = hitWidth * size().width;
    const float inset = hitInset * size().width;
    // With his back at 300 in a window 568 wide, the box spans 305 to 340 when he looks right and
    // 260 to 295 when he looks left.
    return {facesLeft() ? box.x - inset - width : box.x + inset, box.y, width, hitHeight * size().height};
}

void Level71::checkingBoundingBoxes()
{
    const Rect mox = hitRect();
    const bool smashes = isRocketActive || isPotionActive;
    // Grace, potion and rocket rule out a sting but not the brains, which are collected below in
    // any case.
    if (Level71Bee* bee = smashes || hasGrace() ? nullptr : beeAt(mox)) {
        if (isShieldActive) {
            burst(bee);
            // Brains that touch him now are left for the next step.
            return boosterShieldUsed();
        }
        stingMox(mox);
    }
    for (Level71Bee* brain : brainDrops) {
        if (!mox.intersects(brain->getBoundingBox()))
            continue;
        brain->fadeBee();
        brainCollectAnimation(brain->getBoundingBox().origin());
    }
    if (smashes)
        smashBees();
}

Level71Bee* Level71::beeAt(const Rect& mox) const
{
    for (Level71Bee* bee : bees) {
        const Rect box = bee->getBoundingBox();
        logLine("moxBoundingBox = (%f, %f, %f, %f)", mox.x, mox.y, mox.width, mox.height);
        logLine("bee->getBoundingBox() = (%f, %f, %f, %f)", box.x, box.y, box.width, box.height);
        if (mox.intersects(box))
            return bee;
    }
    return nullptr;
}

void Level71::stingMox(const Rect& mox)
{
    // checkingProgress runs earlier in the same step and may have called the win already.
    if (isDecided())
        return;
    dragAllowed = false;
    playBang({mox.x + (facesLeft() ? -0.35f : 0.6f) * mox.width, mox.y + 0.6f * mox.height});
    lose(0.2f);
}

void Level71::burst(Level71Bee* bee)
{
    // The blast takes its place from the drop, so it comes before the drop goes.
    playBang(bee->getBoundingBox().origin());
    bee->fadeBee();
}

void Level71::playBang(Vec2 point)
{
    // The tag lets enableRespawn remove a blast that is still showing.
    effect::blast(this, {.place = point, .width = 0.1f * size().width, .z = blastZ, .tag = blastTag});
}
