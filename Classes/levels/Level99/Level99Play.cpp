// Swipes, brains and the win.

#include "actors/BrainsCommon.h"
#include "levels/Level99/Level99.h"

namespace {

constexpr int noCell = Level99Board::noCell;
constexpr int brainZ = -1;                      // under the pieces
constexpr int mostBrains = 3;

}

bool Level99::onTouchBegan(const Touch& touch)
{
    if (!touchesAllowed || !finger.press(touch))
        return false;
    touchedCell = cellAt(touch.location);
    // The brains lie under the pieces, so only a touch in the gap can pick one up. The gap holds a
    // piece too, and cellAt() finds it like the others.
    if (touchedCell != noCell && touchedCell == puzzlePieces.gap())
        checkBrainCollect(touch.location);
    for (int cell = 0; cell < Level99Board::cells; ++cell)
        logLine("%s", puzzlePieces[cell]->checkLock() ? "Piece LOCKED" : "Piece NOT LOCKED");
    logLine("------------------");
    return true;
}

void Level99::onTouchEnded(const Touch& touch)
{
    if (!finger.lift(touch))
        return;
    if (touchedCell != noCell)
        slide(touchedCell, finger.direction());
    // This has to follow slide(): pieceMovedByPlayer() needs the lock as it was before the move,
    // and adjustLock() would already have freed a piece that left its home.
    if (!solver.criticalCaseActive)
        solver.adjustLock();
    checkGameState();
}

/// Of the piece that is there now, which may still be on its way.
int Level99::cellAt(Vec2 point) const
{
    for (int cell = 0; cell < Level99Board::cells; ++cell)
        if (puzzlePieces[cell]->boundingBox().contains(point))
            return cell;
    return noCell;
}

void Level99::slide(int cell, Swipe direction)
{
    const int next = Level99Board::neighbour(cell, direction);
    if (next == noCell || next != puzzlePieces.gap())
        return;
    puzzlePieces.swap(cell, next);
    updateGrid();
    solver.pieceMovedByPlayer(puzzlePieces[next]);
    followHint();
}

void Level99::checkGameState()
{
    if (isDecided() || !puzzlePieces.isSolved())
        return;
    inGameTopBar->pauseTime();
    Node* last = puzzlePieces[puzzlePieces.gap()];
    // The scale is read before it is set to 0, as the growth has to end at it. The win then waits
    // half a second longer than the growth takes.
    const float scale = last->scale();
    last->setScale(0);
    last->setVisible(true);
    last->run(act::scaleTo(pieceMoveTime, scale));
    win(pieceMoveTime + 0.5f);
}

// Brains

void Level99::hideBrains()
{
    int brainsToPlace = mostBrains;
    for (int cell = 0; cell < Level99Board::cells; ++cell) {
        // Each cell but the gap has an even chance until three brains are laid, so the earlier
        // cells are favoured and a board may get none.
        const bool isDrawn = randomNumber() % 2 == 0;
        if (!isDrawn || brainsToPlace == 0 || cell == puzzlePieces.gap())
            continue;
        addBrainAt(cellPosition(cell));
        --brainsToPlace;
    }
}

void Level99::addBrainAt(Vec2 point)
{
    BrainsCommon* brain = BrainsCommon::create(size().width, point);
    puzzleLayer->add(brain, brainZ, brainTag);
}

void Level99::checkBrainCollect(Vec2 point)
{
    for (Node* brain : puzzleLayer->children()) {
        if (brain->tag() != brainTag || !fullBoundingBox(brain).contains(point))
            continue;
        // The animation takes over place, tilt and size, which are read while the brain is still
        // in the layer.
        brainCollectAnimation(brain->position(), brain->rotation())->setScale(brain->scale());
        brain->removeFromParent();
    }
}
