#include "levels/Level5/Level5.h"

#include "levels/shared/Boxes.h"

namespace {

constexpr int brainPlatform = 4;                // on the way here the first brain falls, far behind him
constexpr int firstNarrowFishTag = 17;

}

// Touches

bool Level5::onTouchBegan(const Touch& touch)
{
    const bool canLeave = moxStands() && currentPlatform == lastPlatform;
    if (canLeave && exitArrow->boundingBox().contains(worldLayer->pointFromWorld(touch.location))) {
        walkOff(1.5f);
        after(0.1f, &Node::stopUpdate);         // only a swipe takes brains along
    }
    if (lake->tapBird(touch.location))
        getBirdBrain();
    return true;
}

void Level5::onTouchEnded(const Touch& touch)
{
    const float way = touch.location.x - touch.start.x;
    if (isHintActive) {
        if ((handDirection == toRight ? way : -way) <= 0.04f * size().width)
            return;
        disableQuestion();
    }
    checkMoxMoveDirection(way);
}

/// In a flight he only turns.
void Level5::checkMoxMoveDirection(float way)
{
    const bool isFree = (moxStands() || phase == Phase::flying) && !isRocketActive;
    if (!isFree || std::abs(way) < std::trunc(0.08f * size().height))
        return;
    logLine(way > 0 ? "Right " : "Left ");
    waitingSwipe = way > 0 ? toRight : toLeft;
    mox->flip(way < 0);
    lastJumpTime = inGameTopBar->currentTime;
    stopWalking();
    playEffect("Common-SFX-jump2.wav");
}

void Level5::update(float seconds)
{
    if (isHintActive)
        return;
    const std::optional<Direction> swipe = std::exchange(waitingSwipe, std::nullopt);
    checkCollisions();
    if (phase == Phase::flying) {
        const std::optional<float> landingY = checkJumpCollision();
        if (phase == Phase::flying)
            moxJumpAnimation(seconds, landingY);
    }
    if (phase == Phase::sinking)
        return;
    if (swipe && moxStands() && !isRocketActive)
        move(*swipe);
    checkBrainCollection();
    if (moxStands() && isRaft(currentPlatform) && !isRocketActive)
        adjustMoxOnMovingPlatform();
}

// Mox's way

void Level5::move(Direction direction)
{
    const int next = currentPlatform + direction;
    previousPlatform = currentPlatform;
    if (next < 0)
        return;
    if (next > lastPlatform) {
        walkOff(3);
    } else if (isRaft(currentPlatform) || isRaft(next)) {
        moxJumpOnSwipe(direction);
    } else {
        logLine("Distand %f : Range %f ", std::abs(positionByTag(next).x - positionByTag(currentPlatform).x), size().width);
        hopTo(next, 0.3f);
    }
    platformEvents();
}

void Level5::hopTo(int tag, float seconds)
{
    phase = Phase::hopping;
    previousPlatform = std::exchange(currentPlatform, tag);
    mox->hopTo(positionByTag(tag), seconds, [=, this] { arriveOn(tag); });
}

void Level5::platformEvents()
{
    if (currentPlatform == brainPlatform && !firstBrain->collected)
        brainDrop();
    if (currentPlatform == lastPlatform - 1)
        exitArrow->setShown(true);
}

void Level5::arriveOn(int tag)
{
    phase = Phase::standing;
    currentPlatform = tag;
    moxWalkingOnRaft = false;
    raftOffsetX = mox->position().x - positionByTag(tag).x;
    if (tag == lastPlatform)
        exitArrow->setShown(true);
}

void Level5::walkOff(float bodies)
{
    if (isHintActive)                           // its hand would hold him
        disableQuestion();
    phase = Phase::walkingOff;
    exitArrow->setShown(false);
    mox->walkOff(bodies);
    win(2);
}

// The free flight

void Level5::moxJumpOnSwipe(Direction direction)
{
    phase = Phase::flying;
    flight = {.start = mox->position(), .way = {(direction == toRight ? 0.32f : -0.32f) * size().width, -mox->position().y}};
    mox->animateJump();
}

/// Lands him, at the height he has. While he is still above a platform, answers its standing height.
std::optional<float> Level5::checkJumpCollision()
{
    for (int tag = 0; tag <= lastPlatform; ++tag) {
        if (tag == currentPlatform || !isOver(tag))
            continue;
        const float deck = positionByTag(tag).y;
        const float depth = deck - mox->position().y;
        if (depth <= 0)
            return deck;
        const Rect box = platforms[tag]->boundingBox();
        logLine("Platform %d  : %f , %f, %f, %f", tag, box.x, box.y, box.width, box.height);
        logLine("MOX : %f %f", mox->position().x, mox->position().y);
        mox->stopAnimateJump(false);
        const bool strikesItsSide = depth > 0.1f * mox->body().height;
        strikesItsSide ? moxJumpOnSwipeEnded() : arriveOn(tag);
        break;
    }
    return std::nullopt;
}

/// Its clock gains the step's time twice. A platform below stops him just deep enough to land in the next step.
void Level5::moxJumpAnimation(float seconds, std::optional<float> landingY)
{
    flight.time += seconds;
    const float part = std::fmod(flight.time, 1.0f);
    Vec2 place = flight.start + flight.way * flight.time + Vec2{0, 0.48f * size().height * 4 * part * (1 - part)};
    const bool isStopped = landingY && place.y < *landingY;
    if (isStopped)
        place.y = *landingY - 1;
    mox->setPosition(place);
    flight.time += seconds;
    if (flight.time > 1 && !isStopped)
        moxJumpOnSwipeEnded();
}

// The raft carries him, and after a second he walks to its middle.

void Level5::adjustMoxOnMovingPlatform()
{
    mox->setX(positionByTag(currentPlatform).x + raftOffsetX);
    const bool isOffTheMiddle = std::abs(raftOffsetX) > 2;
    if (moxWalkingOnRaft) {
        if (isOffTheMiddle)
            raftOffsetX += raftOffsetX < 0 ? 1 : -1;
        else
            stopWalking();
    } else if (isOffTheMiddle && inGameTopBar->currentTime - lastJumpTime > 1) {
        moxWalkingOnRaft = true;
        mox->animateWalk();
        mox->flip(raftOffsetX > 0);
    }
}

void Level5::stopWalking()
{
    moxWalkingOnRaft = false;
    mox->stopAnimateWalk();
}

// Into the water

void Level5::checkCollisions()
{
    const bool ridesRaft = moxStands() && isRaft(currentPlatform);
    const bool isOnHisPlatform = isOver(currentPlatform) && mox->position().y >= positionByTag(currentPlatform).y - 3;
    const bool isSafe = isPotionActive || isRocketActive || hasGrace();
    if (ridesRaft || isOnHisPlatform || isSafe || phase == Phase::sinking || isDecided())
        return;
    const Rect box = partOf(fullBoundingBox(mox), {0.38f, 0.1f, 0.15f, 0.8f});
    for (const Node* fish : fishLayer->children()) {
        Rect body = fish->boundingBox();
        body.width *= fish->tag() >= firstNarrowFishTag ? 0.6f : 0.68f;
        if (!box.intersects(body))
            continue;
        isShieldActive ? boosterShieldUsed(1) : moxGetDown();
        return;
    }
}

/// By a fish.
void Level5::moxGetDown()
{
    logLine(" Collided with Type 1 fish");
    moxMoveDown(0.05f, 0.5f);
}

/// By a flight that missed, or struck a platform's side. Within a grace, as after a hint, he is taken back.
void Level5::moxJumpOnSwipeEnded()
{
    hasGrace() ? putMoxBack() : moxMoveDown(0, 0.2f);
}

void Level5::moxMoveDown(float secondsToHit, float secondsToLoss)
{
    phase = Phase::sinking;
    mox->sink(secondsToHit);
    loseUnlessSaved(secondsToLoss, [this] { save(); });
}
