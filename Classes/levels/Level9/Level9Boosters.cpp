#include "levels/Level9/Level9.h"

#include "actors/Cues.h"
#include "levels/shared/RocketMox.h"

// What the base doesn't do. Under shield and potion the snake flashes, passes over itself and turns at the edge.

namespace {

constexpr int rocketTag = 99999;

}

/// At the edge, one that doesn't protect would only end the one that does.
bool Level9::acceptsBooster(GVBoosterType type) const
{
    if (type == BoosterShield || type == BoosterPotion)
        return true;
    if (isAtEdge())
        return false;
    return type == BoosterSlowMo || !hasEatenAll();
}

void Level9::enableRespawn()
{
    GVLevel::enableRespawn();
    protect(2);
    snake->setFlashing(true);
}

/// Also the time after a rescue, of which the base shows nothing.
void Level9::disablePotion()
{
    GVLevel::disablePotion();
    snake->setFlashing(false);
}

// The rocket pulls half of the coins that are left to the snake, which stands meanwhile.

void Level9::enableRocket()
{
    GVLevel::enableRocket();
    RocketMox::flyIn(this, {.height = 0.8f, .from = {0, -0.5f}, .to = {1, 1}, .seconds = 1, .z = handZ});
    const int pulls = (coinsToWin - coinsCollected + 1) / 2;
    Action* pull = act::sequence(act::call([this] { coin->run(act::moveTo(0.5f, snake->headPosition())); }), act::wait(0.8f));
    run(act::sequence(act::repeat(pull, pulls), act::call([this] { disableRocket(); })), rocketTag);
}

void Level9::disableRocket()
{
    GVLevel::disableRocket();
    stopActions(rocketTag);
    RocketMox::flyOut(this);
    grantGrace(1);                              // who has watched the coins must find the snake again
}

// Slow motion ends with a speed-up, which gives the snake its full speed again.

void Level9::enableSloMo()
{
    GVLevel::enableSloMo();
    if (std::exchange(slowMotionRestorePending, false))
        --pendingSpeedUps;
    snake->speed = std::min(snake->speed, snakeSpeed / 2);
}

void Level9::disableSloMo()
{
    GVLevel::disableSloMo();
    slowMotionRestorePending = true;
    ++pendingSpeedUps;
}

// The hint: the snake waits for a tap, and a hand points at the coin.

void Level9::enableQuestion()
{
    GVLevel::enableQuestion();
    showCue(cue::tapOn(coin->position(), size().width), handZ);
}
