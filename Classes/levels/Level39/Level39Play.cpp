#include "levels/Level39/Level39.h"

namespace {

constexpr float Level39MoxMoveTime = 0.3f;      // seconds for a row

}

bool Level39::onTouchBegan(const Touch& touch)
{
    if (!finger.press(touch))
        return false;
    swipeOpen = true;
    handMoveDone = false;
    return true;
}

/// Each move of the finger counts by itself, so a slow one does nothing however far it goes.
void Level39::onTouchMoved(const Touch& touch)
{
    if (!finger.move(touch) || !swipeOpen || isRocketActive || isDecided())
        return;
    const auto [x, y] = finger.lastMove();
    if (std::abs(x) > std::abs(y) && std::abs(x) > 0.005f * size().width)
        dragMox(x < 0 ? Swipe::left : Swipe::right);
    else if (std::abs(y) > 0.035f * size().height)
        stepMox(y > 0 ? Swipe::up : Swipe::down);
}

void Level39::onTouchEnded(const Touch& touch)
{
    if (!finger.lift(touch))
        return;
    mox->setupDefaultPositions();
    if (handDirection == Swipe::none || !handMoveDone)
        return;
    if (std::exchange(openingTutorial, false))
        showTutorialUp();
    else
        disableQuestion();
}

// A hand lets only its own move through. Under the very first one, any other ends the lesson.

void Level39::dragMox(Swipe way)
{
    const float width = size().width;
    const bool isLeft = way == Swipe::left;
    const bool isToHisLeft = isLeft != (mox->rotation() == facingDown);
    isToHisLeft ? mox->moveLeft() : mox->moveRight();

    const float x = std::clamp(mox->position().x + std::trunc((isLeft ? -0.01f : 0.01f) * width), 0.0f, width);
    if (openingTutorial || handDirection == Swipe::none || handDirection == way) {
        noteHandMove();
        openingTutorial &= isLeft;
        if (!openingTutorial || x > 0.2f * width)       // the first step must not lead into a cart
            mox->setX(x);
    }
    if (showsExit() && currentRow == bottomRow && mox->position().x >= exitX * width)
        win();
}

void Level39::stepMox(Swipe way)
{
    swipeOpen = false;
    const bool isAllowed = openingTutorial || handDirection == Swipe::none || handDirection == way;
    if (!isAllowed || currentRow == (way == Swipe::up ? topRow : bottomRow))
        return;
    noteHandMove();
    openingTutorial = false;
    moveMox(way == Swipe::up);
}

/// The hint's own move may lead into a cart that stands beside him.
void Level39::noteHandMove()
{
    handMoveDone = true;
    if (isHintActive)
        grantGrace(1);
}

void Level39::moveMox(bool up)
{
    currentRow += up ? 1 : -1;
    mox->setRotation(up ? facingUp : facingDown);
    const float lift = currentRow == bottomRow ? 0 : currentRow == safeRow ? 0.05f - 0.055f : 0.05f;
    const float y = monsterLayer->getTrackPositionY(currentRow).y + lift * size().height;
    runMove(act::moveTo(Level39MoxMoveTime, {mox->position().x, y}));
    logLine("Line Number %d", currentRow);
}
