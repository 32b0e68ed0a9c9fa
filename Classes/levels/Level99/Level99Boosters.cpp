// The hands that show a move, and the rocket that plays the solver's.

#include "levels/Level99/Level99.h"
#include "levels/shared/RocketMox.h"

namespace {

constexpr int noCell = Level99Board::noCell;
constexpr int movesOfAHint = 3;
constexpr int mostVisitsOfABoard = 4;           // then the solver is going round in circles

/// The hand's way is in shares of the window. Up and down it comes from the outer side of the board.
struct HandPose { float degrees; Vec2 anchor; };
// The arrow picture points right at 0 degrees and turns clockwise, so -90 points it up. With the
// piece in cell 5 and the gap in cell 6 the first row applies: the arrow stays unturned and the
// hand travels a fifth of the window's width to the right.
constexpr struct { Swipe direction; float arrowDegrees; Vec2 way; HandPose inLeftHalf, inRightHalf; } handLooks[] = {
    {Swipe::right, 0,   {0.2f, 0},  {0, {2, 1}},     {0, {2, 1}}},
    {Swipe::left,  180, {-0.2f, 0}, {0, {-1.5f, 1}}, {0, {-1.5f, 1}}},
    {Swipe::up,    -90, {0, 0.3f},  {-90, {2, 1}},   {90, {-1, 1}}},
    {Swipe::down,  90,  {0, -0.3f}, {-90, {-1, 1}},  {90, {2, 1}}},
};

}

// Hands

/// The first move: of the gap's misplaced neighbours the one that it brings nearest to its home.
void Level99::showHint()
{
    const int gap = puzzlePieces.gap();
    const auto distanceTo = [&](int cell) { return cellPosition(gap).distance(cellPosition(cell)); };
    // A homecoming piece is one whose home lies nearer to the gap than one step, as when the gap
    // is its home and toHome is 0. It goes before an ordinary one, however near that one gets.
    struct Choice { int cell = noCell; float distance = 0; } homecoming, ordinary;
    for (const Swipe side : {Swipe::left, Swipe::right, Swipe::down, Swipe::up}) {
        const int cell = Level99Board::neighbour(gap, side);
        if (cell == noCell || puzzlePieces.isHome(cell))
            continue;
        const float toHome = distanceTo(puzzlePieces[cell]->getID() - 1);
        Choice& best = toHome < distanceTo(cell) ? homecoming : ordinary;
        // The stored distance loses its fraction, so a near tie stays with the side that was
        // looked at first: once 240.6 is kept as 240, a later 240.3 does not replace it.
        if (best.cell == noCell || toHome < best.distance)
            best = {cell, std::trunc(toHome)};
    }
    const int cell = homecoming.cell != noCell ? homecoming.cell : ordinary.cell;
    if (cell != noCell)
        showTippoHand(cell);
}

void Level99::enableQuestion()
{
    GVLevel::enableQuestion();
    showNextHint();
}

void Level99::disableQuestion()
{
    GVLevel::disableQuestion();
    cancel(&Level99::showNextHint);
    removeTippoHand();
    hintMovesShown = 0;
}

void Level99::showNextHint()
{
    Level99Solver::Cells move = solver.getNextMove();
    if (!Level99Solver::exists(move))           // as at the end of every end-game case
        move = solver.getNextMove();
    // A booster that could not show a single move is given back; one that runs dry after a move or
    // two just ends.
    if (!Level99Solver::exists(move))
        return hintMovesShown == 0 ? returnBooster(BoosterHint) : disableQuestion();
    ++hintMovesShown;
    showTippoHand(move[0] == puzzlePieces.gap() ? move[1] : move[0]);
}

/// After any move, not only the one that was shown.
void Level99::followHint()
{
    if (!puzzleLayer->child(handTag))
        return;
    removeTippoHand();
    // The third move finds the count at 3, which leaves no remainder and ends the booster. After
    // the first and the second the next hand comes 0.8 seconds later.
    if (hintMovesShown % movesOfAHint != 0)
        after(0.8f, &Level99::showNextHint);
    else
        disableQuestion();
}

// The cell has to lie beside the gap, because the look is taken from the search without a test for
// having found one.
void Level99::showTippoHand(int cell)
{
    removeTippoHand();
    const auto [width, height] = size();
    const Vec2 place = cellPosition(cell);
    const auto leadsToGap = [&](const auto& look) { return Level99Board::neighbour(cell, look.direction) == puzzlePieces.gap(); };
    const auto& look = *std::ranges::find_if(handLooks, leadsToGap);

    Sprite* arrow = addPicture(puzzleLayer, "Common-arrow.png", 0, place);
    arrow->setScale(0.15f * width / arrow->size().width);
    arrow->setRotation(look.arrowDegrees);
    arrow->setTag(arrowTag);

    const HandPose& pose = place.x > width / 2 ? look.inRightHalf : look.inLeftHalf;
    const Vec2 way{look.way.x * width, look.way.y * height};
    Sprite* hand = addPicture(puzzleLayer, "Common-hand.png", 0, place, 1, pose.anchor);
    hand->setScale(0.15f * height / hand->size().height);
    hand->setRotation(pose.degrees);
    hand->setTag(handTag);
    // The way back is made unseen and in half the time, so the hand seems to pull in one direction
    // over and over.
    hand->run(act::forever(act::sequence(act::moveBy(0.5f, way), act::hide(), act::moveBy(0.25f, -way), act::show())));
}

void Level99::removeTippoHand()
{
    puzzleLayer->removeChild(handTag);
    puzzleLayer->removeChild(arrowTag);
}

// The rocket

void Level99::enableRocket()
{
    GVLevel::enableRocket();
    touchesAllowed = false;
    removeTippoHand();
    enterMoxRocket();
    rocketStartMisplaced = puzzlePieces.countMisplaced();
    rocketBoards.clear();
    every(0.5f, &Level99::rocketStep);
}

void Level99::rocketStep()
{
    const Level99Solver::Cells move = solver.getNextMove();
    if (Level99Solver::exists(move))
        puzzlePieces.swap(move[0], move[1]);
    updateGrid();

    const int misplaced = puzzlePieces.countMisplaced();
    // With 9 pieces misplaced at the start the rocket stops at (9 + 1) / 2 = 5.
    const bool isHalfDone = misplaced == (rocketStartMisplaced + 1) / 2 || misplaced == 0;
    // A step for which the solver has no move counts the same board again, so a silent solver ends
    // the rocket as well.
    const bool isStuck = ++rocketBoards[puzzlePieces.ids()] == mostVisitsOfABoard;
    if (!isHalfDone && !isStuck)
        return;
    cancel(&Level99::rocketStep);
    after(pieceMoveTime, &Level99::disableRocket);
}

void Level99::disableRocket()
{
    GVLevel::disableRocket();
    cancel(&Level99::rocketStep);
    cancel(&Level99::disableRocket);
    exitMoxRocket();
}

void Level99::enterMoxRocket()
{
    const float seconds = 0.5f * secondsFor(0.5f * size().width);
    RocketMox::flyIn(puzzleLayer, {.height = 0.8f, .from = {0}, .to = {1}, .seconds = seconds, .size = 1.5f});
}

/// The board is the player's again when Mox is gone.
void Level99::exitMoxRocket()
{
    RocketMox::flyOut(puzzleLayer, [this] {
        touchesAllowed = true;
        // rocketStep() doesn't look for a win, so a board that the rocket has solved is noticed
        // here.
        checkGameState();
    });
}
