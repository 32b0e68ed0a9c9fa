/*
 * Turns swipes into jumps and ducks, and moves the world beneath the cart in each step. Progress
 * is the track layer's x, which starts near 0 and falls as he rides. update sets the pace, slides
 * the layers, puts the cart on its road and only then tests for hazards, the end of the road and
 * lessons, so these see the new positions. The flags for jumping, descending and the upper track
 * decide together who may set the cart's height.
 */
#include "levels/Level27/Level27.h"

#include "actors/Cues.h"

namespace {

constexpr int dropTag = 83792;

// Of the usual pace, which is half a window a second
constexpr float slimePace = 0.45f, slowMotionPace = 0.69f, rocketPace = 10;

}

// Swipes

bool Level27::onTouchBegan(const Touch& touch)
{
    if (isDecided())
        return false;
    if (!isHintActive)                          // who plays before a hand shows needs none
        lesson = Swipe::none;
    return finger.press(touch);
}

void Level27::onTouchEnded(const Touch& touch)
{
    // lift comes first so that the finger is released even when the level is decided. In a window
    // 800 high, a way of less than 40 up or down is no swipe.
    if (!finger.lift(touch) || isDecided() || std::abs(finger.way().y) < std::trunc(0.05f * size().height))
        return;
    const bool up = finger.way().y > 0;
    if (isHintActive) {
        // The wrong swipe is ignored, and the hand stays.
        if (lesson != (up ? Swipe::up : Swipe::down))
            return;
        disableQuestion();
        // Has to follow disableQuestion, which sets the lesson to none. The delay outlasts the
        // jump of 0.6 seconds.
        if (up)
            after(0.8f, &Level27::teachDucking);
    }
    swiped(up);
}

void Level27::swiped(bool up)
{
    if (up) {
        // Before the test for a jump, so a swipe up frees him even if one is still running.
        leaveRock();
        if (!jumping)
            jumpAnimation();
        return;
    }
    stopActions(duckTag);
    // This wait is the duck itself: isDucking asks whether it runs. Another swipe down starts the
    // half second anew.
    run(act::wait(0.5f), duckTag);
    cart->animateDuck();
}

void Level27::jumpAnimation()
{
    jumping = true;
    const Vec2 rise = ofWindow(0, isSlowMotionActive ? 0.3f : 0.25f);
    const auto takeOff = [this] { cart->animateLandingUp(); };
    // Set at the top, so an upper track can catch the cart on its way down but not on its way up.
    const auto turnOver = [this] { descending = true; };
    const auto land = [this] {
        cart->animateLandingDown();
        cart->showSpark();
        jumping = descending = false;
    };
    Action* jump = act::sequence(act::call(takeOff), act::moveBy(0.3f, rise), act::call(turnOver), act::moveBy(0.3f, -rise), act::call(land));
    cart->run(act::easeInOut(jump, 0.6f), jumpTag);
    playEffect("Common-SFX-jump2.wav");
}

void Level27::stopJump()
{
    // The jump's landing call is dropped with it, so jumping stays set; whoever lets the ride go
    // on must clear it.
    cart->stopActions(jumpTag);
    descending = false;
}

// Each step

void Level27::update(float seconds)
{
    if (isHintActive)
        return;
    adjustMoxOnTracks();
    const float pace = isRocketActive ? rocketPace : isSlowMotionActive ? slowMotionPace : isSlowed() ? slimePace : 1;
    // At 60 steps a second and a width of 1200 this is 10 a step, 4.5 on slime and 100 with a
    // rocket.
    const float averageMoveRate = pace * 0.5f * size().width * seconds;
    // The width cancels out: at the usual pace the boulder turns 160 degrees a second. It stands
    // before the test for a decided level, so it keeps rolling afterwards.
    boulder->setRotation(boulder->rotation() + averageMoveRate / 60 * (isSlowMotionActive ? 32 : 40) * 480 / size().width);
    if (isRocketActive && trackX() < static_cast<float>(rocketEndX))
        disableRocket();
    if (isDecided())
        return;
    updateWorld(averageMoveRate, seconds);
    changeMoxYPosition();
    checkingBoundingBoxes();
    checkEndOfTrack();
    checkStartTutorials();
}

bool Level27::isSlowed() const
{
    return onSlime && !isSlowMotionActive && !isRocketActive && !isPotionActive && !isShieldActive;
}

void Level27::updateWorld(float rate, float seconds)
{
    // While he is stuck, slime costs nothing either; the ticks at the rock do the counting.
    if (collidedWithGoldenRock)
        return;
    for (Node* layer : worldLayer->children())
        layer->setX(layer->position().x - rate);
    caveBackLayer->setX(trackX());
    background->advance(rate);
    stepBoulderOnSlime(seconds);
}

void Level27::changeMoxYPosition()
{
    // A jump, an upper track and a fall set the height themselves, and this would pull the cart
    // back to the road.
    if (!cart->isRunning(jumpTag) && !onUpperTrack && !moxIsDead())
        cart->setPosition(moxOffsetX, roadHeight);
}

void Level27::checkEndOfTrack()
{
    // trackX() is negative on the way: with a road of 10000 and a cave road of 500, he wins once
    // it reaches -10005.
    if (isDecided() || -trackX() - 0.01f * caveRoadWidth < totalTrackWidth)
        return;
    const float seconds = 2 * caveRoadWidth / (size().width * level27BgScale * 1.8f);
    cart->run(act::moveBy(seconds, downhill(size().width, 0.28f * size().width)));
    boulder->run(act::moveBy(1, ofWindow(0.2f, -0.5f)));
    win(seconds);
}

// The upper tracks catch a cart that comes down within their box.

void Level27::adjustMoxOnTracks()
{
    if (isDecided())
        return;
    for (UpperTrack& track : upperTracks) {
        if (track.passed)
            continue;
        const Rect box{track.holder->position() + track.box.origin(), track.box.size()};
        // While one landing is still running, the next track waits its turn to be marked as
        // passed.
        if (box.maxX() < moxOffsetX && !leavingUpperTrack) {
            track.passed = true;
            leaveUpperTrack();
        } else if (descending && !onUpperTrack && box.contains(cart->position())) {
            moveToUpperTrack();
        }
    }
}

void Level27::moveToUpperTrack()
{
    stopJump();
    jumping = false;
    onUpperTrack = true;
    cart->setPosition(upperRidePosition());
}

/// Also when he has passed beneath it: that ends a jump too.
void Level27::leaveUpperTrack()
{
    stopJump();
    leavingUpperTrack = true;
    const auto land = [this] { onUpperTrack = leavingUpperTrack = jumping = false; };
    cart->run(act::sequence(act::moveTo(0.3f, groundRidePosition()), act::call(land)), dropTag);
}

// The lessons: before the first box and the first spikes the world waits for the swipe that a hand shows.

void Level27::checkStartTutorials()
{
    if (lesson == Swipe::none || isDecided())
        return;
    // front() needs a box and a spike to exist as long as a lesson is pending.
    const Node* obstacle = lesson == Swipe::up ? objects.boxes.front() : objects.spikes.front();
    if (distanceTo(obstacle) <= 0.15f * size().width)
        showStartTutorial();
}

void Level27::showStartTutorial()
{
    // This flag stops update, and with it the world, until the hint is closed.
    isHintActive = true;
    pauseEverthingOnScreen();
    Node* hand = cue::swipe(lesson == Swipe::up ? -90 : 90);
    hand->setPosition(ofWindow(0.7f, 0.5f));
    hand->setScale(0.8f * level27BgScale);
    showCue(hand);
}

/// Any booster ends the lessons, also those that are still to come.
void Level27::removeOpeningHand()
{
    lesson = Swipe::none;
    // Clearing the lesson isn't enough: a call still waiting would set it to ducking again.
    cancel(&Level27::teachDucking);
}

void Level27::disableQuestion()
{
    GVLevel::disableQuestion();
    // Otherwise the next step would bring the same hand back, since the obstacle is still as near.
    lesson = Swipe::none;
}
