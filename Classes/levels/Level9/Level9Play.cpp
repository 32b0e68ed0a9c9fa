#include "levels/Level9/Level9.h"

#include "GVStorage.h"
#include "levels/shared/Effects.h"

namespace {

constexpr float biteReach = 64;
constexpr int coinsPerStage = 5;                // each stage brings a brain, and more speed

}

bool Level9::onTouchBegan(const Touch& touch)
{
    if (isHintNew())
        return false;
    if (isHintActive)
        disableQuestion();
    if (tapBrainPad(touch.location))
        return false;
    if (!isRocketActive && !isDecided())
        snake->changeSnakeDirection(touch.location);
    return true;
}

void Level9::update(float)
{
    if (isDecided())
        return;
    if (coinsCollected == coinsToWin)           // the last one was counted while the run seemed lost
        return win();
    if (isSnakeMoving()) {
        checkSegmentsAgainstGrid();
        snake->moveSnake();
    }
    checkCollisions();
}

// Speed

void Level9::checkSegmentsAgainstGrid()
{
    if (!snake->isOnGridPoint())
        return;
    for (; pendingSpeedUps > 0; --pendingSpeedUps)
        speedUpSnake();
    slowMotionRestorePending = false;
    snake->turnSegments();
}

void Level9::speedUpSnake()
{
    if (snakeSpeed < topSpeed)
        snakeSpeed *= 2;
    if (!isSlowMotionActive)
        snake->speed = snakeSpeed;
}

void Level9::slowDownSnake()
{
    if (snakeSpeed > startSpeed)
        snakeSpeed /= 2;
    snake->speed = std::min(snake->speed, snakeSpeed);
}

// What the head meets

void Level9::checkCollisions()
{
    const Vec2 head = snake->headPosition();
    const Vec2 toCoin = coin->position() - head;
    if (coin->isVisible() && std::abs(toCoin.x) <= biteReach && std::abs(toCoin.y) <= biteReach)
        eatCoin();
    checkBrain();
    isTurnedBack = isProtected() && isAtEdge();
    checkOwnBody();
    if (isInEdgeZone(head)) {
        if (isProtected())
            turnFromEdge();
        touchHazard();
    }
    if (touchesBush())
        touchHazard();
}

void Level9::eatCoin()
{
    coin->stopActions();                        // the rocket's pull
    playEffect("lvl13_monster2.mp3");
    if (snake->length() % coinsPerStage == 0) {
        if (snake->length() < coinsToWin && snakeSpeed < topSpeed && !isSlowMotionActive && !isRocketActive) {
            run(act::sequence(act::wait(1), act::call([this] { ++pendingSpeedUps; })));
            animateText("Speeding Up!");
        }
        introduceBrain();
    }
    snake->eat();
    playCoinCollectAnimation(coin->position());
    createCoin();
    if (snake->length() == coinsToWin)
        coin->setScale(1.4f * coin->scale());
    if (hasEatenAll()) {
        coin->setPosition(0, 0);
        coin->setVisible(false);
    }
}

void Level9::playCoinCollectAnimation(Vec2 position)
{
    effect::flyingCoin(this, {.place = position, .anchor = {0, 0}, .scale = 0.5f, .z = coinZ}, onArrival([this] {
        ++coinsCollected;
        setCounterText("Coins Left", coinsToWin - coinsCollected);
        GVStorage::incrementCoinCount(1);
        if (snake && hasEatenAll())             // a coin of the same step may have won already
            win();
    }));
}

/// It costs no shield. A contact that has begun under protection does no harm, however long it lasts.
void Level9::checkOwnBody()
{
    const int segment = snake->touchedSegment();
    isTangled = segment != 0 && (isTangled || isProtected());
    if (segment == 0 || isTangled)
        return;
    snake->flashHit(segment);
    lose(0.54f);
}

/// Also in the first cell on the way back, where the snake has yet to pass its own body.
bool Level9::isAtEdge() const
{
    const Vec2 heading = Level9Snake::unit(snake->segments().front().getDirection());
    return isInEdgeZone(snake->headPosition()) || isInEdgeZone(snake->headPosition() - heading * Level9Snake::cell);
}

/// Towards the middle, unless the next grid point lies off the edge already.
void Level9::turnFromEdge()
{
    const Vec2 heading = Level9Snake::unit(snake->segments().front().getDirection());
    if (isInEdgeZone(snake->headPosition() + heading * Level9Snake::cell))
        snake->changeSnakeDirection(at(0.5f, 0.5f));
}

/// In each step of the contact, so that a shield outlasts it.
void Level9::touchHazard()
{
    if (isShieldActive)
        boosterShieldUsed(0.5f, {.keepsGlow = true, .renews = true});
    else if (!isProtected())
        lose();
}
