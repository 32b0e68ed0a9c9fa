#include "levels/Level19/Level19.h"

#include "actors/Cues.h"

namespace {

constexpr int blinkTag = 9110;
constexpr float rocketMoveSpeed = 0.08f;
constexpr int rocketRows = 30;                  // that it brings
constexpr int rocketRunUp = 20;                 // it counts from so many rows back, one in each step
constexpr float slowMotionStep = 0.4f;

}

void Level19::enableRespawn()
{
    mox->animateRespawn();
    GVLevel::enableRespawn();
}

void Level19::enableSloMo()
{
    GVLevel::enableSloMo();
    savedMoveSpeed = state.levelMoveSpeed;
    state.levelMoveSpeed += slowMotionStep;
}

/// It also undoes the mats and speed-ups of its time.
void Level19::disableSloMo()
{
    GVLevel::disableSloMo();
    state.levelMoveSpeed = savedMoveSpeed;
}

// The potion

void Level19::enablePotion()
{
    GVLevel::enablePotion();
    mox->animateShield();
    const auto blink = [](float seconds) { return act::sequence(act::show(), act::wait(seconds), act::hide(), act::wait(seconds)); };
    whiteCart->run(act::sequence(act::repeat(blink(0.25f), 14), act::repeat(blink(0.125f), 12)), blinkTag);
}

void Level19::disablePotion()
{
    GVLevel::disablePotion();
    whiteCart->stopActions(blinkTag);
    whiteCart->setVisible(false);
    mox->stopAnimateShield();
}

// The rocket

void Level19::enableRocket()
{
    GVLevel::enableRocket();
    kShowTutorial = false;
    savedMoveSpeed = std::exchange(state.levelMoveSpeed, rocketMoveSpeed);
    state.boosterSaveFromKill = true;
    rocketEndRow = state.obstaclesCreated + rocketRows;
    const bool haveRowsBegun = state.lastObstaclesLayer > 0;    // else `levelStart` makes the first one next
    if (haveRowsBegun)
        addObstaclesLayer();
    state.obstaclesCreated -= rocketRunUp;
    rocketSprite->setVisible(true);
}

void Level19::checkRocketBooster()
{
    if (!isRocketActive)
        return;
    ++state.obstaclesCreated;
    if (state.takeDueBrain())
        brainCollectAnimation(cart->position());
    if (state.obstaclesCreated >= rocketEndRow)
        disableRocket();
}

/// What is near the cart then does no harm.
void Level19::disableRocket()
{
    GVLevel::disableRocket();
    for (Level19Obstacles* row : rows())
        row->armed = row->position().x >= 0.5f * size().width;
    state.levelMoveSpeed = savedMoveSpeed;
    state.boosterSaveFromKill = false;
    rocketSprite->setVisible(false);
    nextRowIn(2 * state.levelMoveSpeed);
}

// The hand: the world stands until the next touch. It comes by itself at two early rows, unless he has swiped before.

void Level19::checkIfShouldShowTutorial()
{
    if (!kShowTutorial || isHintActive || (state.obstaclesCreated != 2 && state.obstaclesCreated != 4))
        return;
    adviceForNextRow() == Advice::none ? disarmPassedRows() : enableQuestion();
}

void Level19::disarmPassedRows()
{
    for (Level19Obstacles* row : rows())
        if (row->position().x < cart->position().x)
            row->armed = false;
}

Level19::Advice Level19::adviceForNextRow() const
{
    const Level19Obstacles* next = nullptr;
    float nearest = size().width;
    for (const Level19Obstacles* row : rows()) {
        const float way = row->position().x - cart->position().x;
        if (way > 0 && way < nearest) {
            next = row;
            nearest = way;
        }
    }
    if (!next)
        return Advice::none;
    if (next->freeLane != Level19Obstacles::POSITION_MIDDLE)
        return next->freeLane == Level19Obstacles::POSITION_TOP ? Advice::up : Advice::down;

    // The middle lane has two heights, and the cart rattles about both.
    const float y = cart->position().y, slack = background->bgScale();
    logLine("cart position y: %f", y);
    if (y > 0.5f * size().height + slack)
        return Advice::down;
    if (y < 0.49f * size().height - slack)
        return Advice::up;
    return next->obstacleCount == 2 ? Advice::stay : Advice::none;
}

void Level19::enableQuestion()
{
    GVLevel::enableQuestion();
    disarmPassedRows();
    cancel(&Level19::addObstaclesLayer);
    pauseEverthingOnScreen(Clock::stands);
    showTippoHand(adviceForNextRow());
}

/// For staying in the middle, it swings to and fro.
void Level19::showTippoHand(Advice advice)
{
    const float degrees = advice == Advice::up ? -90 : 90;
    const bool stays = advice == Advice::stay;
    Node* hand = cue::swipe(degrees, {.length = stays ? 2.0f : 1.0f, .pace = {.rest = stays ? 0.8f : 0.5f}, .twoWay = stays});
    hand->setScale(0.4f * background->bgScale());
    showCue(hand);
}

/// The lesson's hands leave a second of grace, too: the row is close by then, and the touch may have been a tap.
void Level19::disableQuestion()
{
    GVLevel::disableQuestion();
    if (comingBooster == BoosterNone)
        grantGrace(1);
    ++state.obstaclesCreated;
    nextRowIn((comingBooster == BoosterNone ? 2 : 2.4f) * state.levelMoveSpeed);
}
