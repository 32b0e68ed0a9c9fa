#include "levels/Level39/Level39.h"

#include "actors/Cues.h"

namespace {

constexpr float Level39DistanceLimit2 = 0.03f, Level39DistanceLimit3 = 0.06f;       // of the window's width

/// A step onto a line is safe when the nearest thing there lies on the side to which its carts roll, beyond the limit.
struct Advice {
    Swipe goal;
    int row;
    float limit;
    Swipe otherwise;
    bool turnsNearTheEdge = false;              ///< left in place of right
};
constexpr Advice advices[] = {
    {Swipe::up,   0, Level39DistanceLimit2, Swipe::right, true},
    {Swipe::up,   1, Level39DistanceLimit3, Swipe::left},
    {Swipe::up,   2, Level39DistanceLimit3, Swipe::right},
    {Swipe::up,   3, Level39DistanceLimit3, Swipe::left},
    {Swipe::up,   5, Level39DistanceLimit3, Swipe::right, true},
    {Swipe::up,   6, Level39DistanceLimit2, Swipe::left},
    {Swipe::down, 8, Level39DistanceLimit2, Swipe::right, true},
    {Swipe::down, 7, Level39DistanceLimit3, Swipe::right},
    {Swipe::down, 5, Level39DistanceLimit3, Swipe::right},
    {Swipe::down, 4, Level39DistanceLimit3, Swipe::right},
    {Swipe::down, 3, Level39DistanceLimit3, Swipe::right},
    {Swipe::down, 2, Level39DistanceLimit2, Swipe::right},
};

}

// The carts wait while a hand shows.

void Level39::showTutorialLeft()
{
    openingTutorial = true;
    showTippoHand(Swipe::left);
}

void Level39::showTippoHand(Swipe direction)
{
    monsterLayer->stopMovement();
    handDirection = direction;
    Node* hand = cue::swipe(direction == Swipe::up ? -90 : direction == Swipe::down ? 90 : direction == Swipe::left ? -180 : 0);
    hand->setPosition(at(0.5f, 0.3f));
    hand->setScale(0.4f * background->pictureScale().y);
    showCue(hand);
}

void Level39::removeHand()
{
    resumeEverythingOnScreen();
    handDirection = Swipe::none;
    openingTutorial = false;
    monsterLayer->startMovement();
}

// The hint leads up while brains are left, and then down.

void Level39::enableQuestion()
{
    GVLevel::enableQuestion();
    showTippoHand(checkDirection());
}

void Level39::disableQuestion()
{
    GVLevel::disableQuestion();
    removeHand();
}

Swipe Level39::checkDirection() const
{
    const float x = mox->position().x;
    const Node* brain = nextBrain();
    if (brain && currentRow == topRow)
        return brain->position().x < x ? Swipe::left : Swipe::right;
    if (!brain && currentRow == bottomRow)
        return Swipe::right;                    // to the exit

    const Swipe goal = brain ? Swipe::up : Swipe::down;
    const Advice* advice = std::ranges::find_if(advices, [&](const Advice& each) { return each.goal == goal && each.row == currentRow; });
    if (advice == std::end(advices))            // no carts there
        return goal;
    const int target = currentRow + (brain ? 1 : -1);
    if (nearestIn(target) * Level39MonsterLayer::directionOf(target) > advice->limit * size().width)
        return goal;
    return advice->turnsNearTheEdge && x >= 0.8f * size().width ? Swipe::left : advice->otherwise;
}

/// How far to his right the nearest thing in that row lies, be it a coin or hidden.
float Level39::nearestIn(int row) const
{
    float nearest = size().width;
    for (const Node* piece : monsterLayer->piecesIn(row)) {
        const float gap = piece->position().x - mox->position().x;
        if (std::abs(gap) < std::abs(nearest))
            nearest = gap;
    }
    return nearest;
}
