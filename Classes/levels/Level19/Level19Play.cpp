#include "levels/Level19/Level19.h"

namespace {

// In shares of the window. Coming down from the top, the cart rests a little below the middle.
constexpr float laneStep = 0.2f, bottomLane = 0.3f, middleLane = 0.5f, topLane = 0.69f;

constexpr float speedStep = 0.2f;               // of a mat, and of a speed-up
constexpr int rowsBetweenSpeedUps = 25;

}

// Lanes

bool Level19::onTouchBegan(const Touch& touch)
{
    if (isDecided() || isHintNew() || !finger.press(touch))
        return false;
    if (isHintActive)
        disableQuestion();
    return true;
}

void Level19::onTouchMoved(const Touch& touch)
{
    if (!finger.move(touch) || isDecided())
        return;
    const Swipe swipe = finger.takeSwipe({.upright = 0.02f * size().height});
    if (swipe == Swipe::none)
        return;
    if (!isHintActive)
        kShowTutorial = false;
    swipe == Swipe::up ? moveUpcharacters() : moveDownCharacter();
}

/// Both go from where the cart is, so a swipe during a move may end between two lanes.
void Level19::moveUpcharacters()
{
    mox->moveLeft();
    const float target = cart->position().y / size().height + laneStep;
    moveToLane(target >= 0.68f ? topLane : target);
}

void Level19::moveDownCharacter()
{
    mox->moveRight();
    moveToLane(std::clamp(cart->position().y / size().height - laneStep, bottomLane, middleLane));
}

void Level19::moveToLane(float y)
{
    const Vec2 target{0.25f * size().width, y * size().height};
    cart->stopActions(moveTag);
    mox->stopActions(moveTag);
    cart->run(act::moveTo(0.2f, target), moveTag);
    mox->run(act::sequence(act::moveTo(0.2f, target), act::call([this] { moveBacktoRestState(); })), moveTag);
}

// A step

void Level19::update(float)
{
    checkIfShouldShowTutorial();
    checkCollisionWithObstacle();
    if (isDecided())
        return;
    checkBrainAndSpeedMat();
    updateMoveSpeed();
    checkRocketBooster();
    checkFinishLine();
}

void Level19::checkCollisionWithObstacle()
{
    if (!std::exchange(state.collidedWithObstacle, false) || isPotionActive || hasGrace())
        return;
    isShieldActive ? boosterShieldUsed() : lose();
}

void Level19::checkBrainAndSpeedMat()
{
    if (const std::optional<Vec2> place = std::exchange(state.brainCollected, std::nullopt))
        brainCollectAnimation(*place);
    if (std::exchange(state.speedMatslow, false))
        state.levelMoveSpeed += speedStep;
    if (std::exchange(state.speedMatFast, false) && state.canSpeedUp())
        state.levelMoveSpeed -= speedStep;
}

void Level19::updateMoveSpeed()
{
    if (state.obstaclesCreated % rowsBetweenSpeedUps != 0 || state.levelMoveSpeed <= 0.35f)
        return;
    ++state.obstaclesCreated;                   // so that it happens once
    state.levelMoveSpeed -= speedStep;
    animateText("Speeding Up!");
}

/// The world stands, and the cart rolls over the line.
void Level19::checkFinishLine()
{
    if (!state.gameEndedSuccessfully)
        return;
    stopUpdate();
    background->stopMovement();
    for (Level19Obstacles* row : rows()) {
        row->stopMovement();
        row->armed = false;
    }
    for (Node* rider : std::initializer_list<Node*>{cart, mox})
        rider->run(act::moveBy(0.5f, {0.65f * size().width, 0}), moveTag);
    win(0.5f);
}
