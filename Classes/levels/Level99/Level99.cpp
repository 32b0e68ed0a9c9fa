/*
 * Sets up the sliding puzzle, shuffles it and opens it for play. A run goes by timers: levelStart
 * stops the clock, shuffleGrid shrinks the last piece away to make the gap, the board is mixed out
 * of sight, updateGrid slides the sprites to their new cells, and setAllowTouches starts the
 * clock. The board knows which piece belongs in which cell, while the sprites keep their old
 * places until updateGrid. The gap must be hidden before anything is shuffled, since the board
 * finds it by that.
 */
#include "levels/Level99/Level99.h"

#include "levels/Level99/Level99Background.h"

namespace {

constexpr int puzzleImageZ = 10;
constexpr int moveTag = 88888;
constexpr int lastCell = Level99Board::cells - 1;
constexpr int fewestShuffleSteps = 144;
constexpr int mostStepsHome = 120;

// Piece 12, the gap, is at home, so an even arrangement is needed for the puzzle to be solvable.
// This one is: 6 and 10 are at home too, and the other nine form a single cycle, which is eight
// swaps.
constexpr Level99Board::Ids definedPuzzle = {
    3, 9,  8,  5,
    1, 6,  11, 7,
    4, 10, 2,  12,
};

}

bool Level99::init()
{
    if (!GVLevel::init())
        return false;
    add(Level99Background::create());
    add(puzzleLayer = Layer::create());
    addPuzzleImage();
    return initialiseGrid();
}

void Level99::addPuzzleImage()
{
    const Size window = size();
    puzzleImage = addPicture(this, "Level99-PuzzleImage.png", puzzleImageZ, {window.width / 2, window.height / 2});
    const bool isTablet = window == Size{1024, 768} || window == Size{2048, 1536};
    puzzleImage->setScale(isTablet ? window.width / puzzleImage->size().width : window.height / puzzleImage->size().height);
    puzzleImage->setVisible(false);
}

// The board

bool Level99::initialiseGrid()
{
    if (!puzzlePieces.createPieces())
        return false;
    const Size picture = puzzlePieces[0]->size();
    // The smaller of the two scales, so that the whole board fits in both directions.
    const float scale = std::min(size().height / Level99Board::rows / picture.height, size().width / Level99Board::columns / picture.width);
    cellSize = picture * scale;
    for (int cell = 0; cell <= lastCell; ++cell) {
        puzzlePieces[cell]->setScale(scale);
        puzzlePieces[cell]->setPosition(cellPosition(cell));
        puzzleLayer->add(puzzlePieces[cell]);
    }
    return true;
}

Vec2 Level99::cellPosition(int cell) const
{
    // Counted in cells from the middle of the board: cell 0 lies 1.5 to the left and 1 up, cell 11
    // lies 1.5 to the right and 1 down.
    const float right = cell % Level99Board::columns - (Level99Board::columns - 1) / 2.0f;
    const float down = cell / Level99Board::columns - (Level99Board::rows - 1) / 2.0f;
    return {size().width / 2 + right * cellSize.width, size().height / 2 - down * cellSize.height};
}

void Level99::updateGrid()
{
    for (int cell = 0; cell <= lastCell; ++cell) {
        Node* piece = puzzlePieces[cell];
        const Vec2 place = cellPosition(cell);
        // A slide still under way would pull the piece to its former cell.
        piece->stopActions(moveTag);
        if (piece->position() != place)
            piece->run(act::moveTo(secondsFor(piece->position().distance(place)), place), moveTag);
    }
}

float Level99::secondsFor(float distance) const
{
    const float screenDiagonal = std::hypot(size().width, size().height);
    // The speed is the same for any distance: a quarter of the diagonal takes half a second.
    return distance / screenDiagonal * pieceMoveTime;
}

// The run

void Level99::levelStart()
{
    GVLevel::levelStart();
    inGameTopBar->pauseTime();
    after(1, &Level99::shuffleGrid);
}

void Level99::levelPause()
{
    puzzleImage->setVisible(true);
    GVLevel::levelPause();
}

void Level99::levelResume()
{
    puzzleImage->setVisible(false);
    GVLevel::levelResume();
}

void Level99::clearRun()
{
    puzzleLayer->removeChildren();
    puzzleStarted = touchesAllowed = false;
    // The cells that the last shuffle blocked go with the old solver.
    solver = Level99Solver(&puzzlePieces);
    initialiseGrid();
}

// The shuffle

void Level99::shuffleGrid()
{
    Node* piece = puzzlePieces[lastCell];
    // The scale is read before the piece shrinks, and put back once it is hidden, so that it has
    // its full size when shown again.
    const auto vanish = [this, piece, scale = piece->scale()] {
        piece->setVisible(false);
        piece->setScale(scale);
        shufflePieces();
    };
    piece->run(act::sequence(act::scaleTo(pieceMoveTime, 0), act::call(vanish)));
    // The pieces are mixed after 2 seconds, when the last one has vanished; the slide begins half
    // a second later.
    after(pieceMoveTime + 0.5f, &Level99::refreshGridAfterShuffle);
}

/// By real moves, so that there is a way back. The sprites stay where they are.
void Level99::shufflePieces()
{
    // Between 144 and 287 moves.
    for (int steps = randomNumber() % fewestShuffleSteps + fewestShuffleSteps; steps > 0; --steps) {
        const int gap = puzzlePieces.gap();
        std::vector<int> neighbours;
        for (const Swipe side : {Swipe::right, Swipe::left, Swipe::up, Swipe::down})
            neighbours.push_back(Level99Board::neighbour(gap, side));
        // A gap in a corner keeps two neighbours, one inside the board four.
        std::erase(neighbours, Level99Board::noCell);
        puzzlePieces.swap(gap, neighbours[randomNumber() % neighbours.size()]);
    }
    if (!bringGapHome())
        setDefinedPuzzle();
}

/// It may go in circles: routes follow the sprites, which are no longer in their cells.
bool Level99::bringGapHome()
{
    Level99Solver::Cells cameFrom;
    for (int steps = 0; steps < mostStepsHome && !puzzlePieces.isHome(lastCell); ++steps) {
        const int gap = puzzlePieces.gap();
        // The cell the gap has just left is blocked, so that it doesn't step straight back.
        solver.blockedCells = cameFrom;
        const Level99Solver::Cells wayBack = solver.findPath(gap, lastCell);
        if (!Level99Solver::exists(wayBack))
            continue;
        // The route is read from its end, where the last but one entry is the gap's next cell.
        // There is one, as the loop ends once the gap is home.
        puzzlePieces.swap(gap, wayBack[wayBack.size() - 2]);
        cameFrom = {gap};
    }
    return puzzlePieces.isHome(lastCell);
}

void Level99::setDefinedPuzzle()
{
    puzzlePieces.arrange(definedPuzzle);
}

void Level99::refreshGridAfterShuffle()
{
    updateGrid();
    // No way is longer than the diagonal, which takes 2 seconds, so after 2.1 the pieces are at
    // rest.
    after(1.05f * pieceMoveTime, &Level99::setAllowTouches);
}

void Level99::setAllowTouches()
{
    // From here on boosters can begin as well.
    puzzleStarted = touchesAllowed = true;
    hideBrains();
    showHint();
    inGameTopBar->resumeTime();
}
