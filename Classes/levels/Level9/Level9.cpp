/*
 * Sets up the snake's garden, starts and clears its runs, and finds free grid points for the coin.
 * init measures how many whole cells fit, and levelStart resets the counts, makes the snake and
 * then places the first coin. Placement gathers the boxes of the snake, the bushes and the visible
 * coin, and draws among the points outside them. levelCleanup takes the run's nodes away after a
 * win or before a new try, and leaves snake null.
 */
#include "levels/Level9/Level9.h"

#include "GVSoundManager.h"

namespace {

constexpr int snakeZ = 99, shrubberyZ = 101;
constexpr int winSeconds = 20;                  // every win counts as the best time

}

bool Level9::init()
{
    if (!GVLevel::init())
        return false;
    // The origin's margin is taken off at both ends, and a cell that fits only in part is not
    // counted.
    gridRows = static_cast<int>((size().height - 2 * Level9Snake::gridOrigin.y) / Level9Snake::cell);
    gridColumns = static_cast<int>((size().width - 2 * Level9Snake::gridOrigin.x) / Level9Snake::cell);
    setupBackgroundImage();
    setupCoin();
    return true;
}

void Level9::setupBackgroundImage()
{
    for (const auto& [picture, z] : {std::pair{"Level9-Background.jpg", 0}, {"Level9-Shrubbery.png", shrubberyZ}}) {
        Sprite* sprite = addPicture(this, picture, z, {}, 1, {0, 0});
        // Each axis has its own scale, so the picture fills the window whatever its proportions.
        sprite->setScale(size().width / sprite->size().width, size().height / sprite->size().height);
    }
}

/// In place of the last run's, which may be large or on its way to the head.
void Level9::setupCoin()
{
    if (coin)
        coin->removeFromParent();
    coin = CoinTop::create();
    coin->setupInitialScale(0.5f * size().width);
    coin->setAnchor(0, 0);
    coin->startAnimationCoin();
    // Hidden until createCoin has placed it, which also keeps its old spot from counting as
    // occupied.
    coin->setVisible(false);
    add(coin, coinZ);
}

void Level9::setupSnake()
{
    snake = Level9Snake::create();
    snake->speed = snakeSpeed = startSpeed;
    add(snake, snakeZ);
}

// The run

void Level9::levelStart()
{
    GVLevel::levelStart();
    coinsCollected = brainsIntroduced = pendingSpeedUps = 0;
    slowMotionRestorePending = false;
    setCounterText("Coins Left", coinsToWin);
    // The snake has to exist before createCoin, which reads its segments.
    setupSnake();
    createCoin();
    if (!hasStartBooster())
        enableQuestion();
}

void Level9::clearRun()
{
    playEffect("Common-SFX-LevelLose.mp3");
    levelCleanup();
    setupCoin();
}

void Level9::levelWon()
{
    disableAllBoosters();                       // while there is a snake that shows them
    levelWonWithModifiedDetails(winSeconds, inGameTopBar->brainsFound, 0, getLevelType(), winSeconds);
    levelCleanup();
}

void Level9::levelLost()
{
    GVLevel::levelLost();
    GVSoundManager::getInstance()->playHitObstacleSound();
}

void Level9::levelCleanup()
{
    removeTouchListener();
    if (snake)
        std::exchange(snake, nullptr)->removeFromParent();
    // The list is emptied before its bushes go, so it never holds one that has been removed.
    for (Bush* bush : std::exchange(bushes, {}))
        bush->removeFromParent();
    for (Node* node : children())
        if (node->tag() == padTag || node->tag() == brainTag)
            node->removeFromParent();
}

// The grid

bool Level9::isInEdgeZone(Vec2 point) const
{
    const Vec2 margin = at(0.1f, 0.055f);
    return point.x < margin.x || point.x > size().width - margin.x || point.y < margin.y || point.y > size().height - margin.y;
}

// Lists every free point of the block first and then draws one, so a crowded grid costs no
// repeated tries. The block is measured in cells, with its far edges left out. Returns nothing
// when no point is free.
std::optional<Vec2> Level9::drawGridPoint(const Rect& block, const std::function<bool(Vec2)>& isFree)
{
    std::vector<Vec2> points;
    for (float column = block.minX(); column < block.maxX(); ++column) {
        for (float row = block.minY(); row < block.maxY(); ++row) {
            const Vec2 point = Level9Snake::gridOrigin + Vec2{column, row} * Level9Snake::cell;
            if (isFree(point))
                points.push_back(point);
        }
    }
    if (points.empty())
        return {};
    return points[randomNumber() % points.size()];
}

std::vector<Rect> Level9::occupiedBoxes() const
{
    std::vector<Rect> boxes;
    for (const Level9SnakeSegment& segment : snake->segments())
        boxes.push_back(fullBoundingBox(segment.getSprite()));
    for (const Bush* bush : bushes) {
        const auto [x, y, width, height] = bush->getActualBushBoundingBox();
        // A bush that still grows keeps more room: at x 100 with a width of 40, it reserves 90 to
        // 190.
        boxes.push_back(bush->isFullyGrown() ? Rect{x, y, width, height} : Rect{x - 0.25f * width, y - 0.25f * height, 2.5f * width, 2.5f * height});
    }
    return boxes;
}

void Level9::createCoin()
{
    constexpr float cell = Level9Snake::cell;
    std::vector<Rect> boxes = occupiedBoxes();
    // The coin's own surroundings, a cell to each side, are closed too, so the next one appears
    // somewhere else.
    if (coin->isVisible())
        boxes.emplace_back(coin->position() - Vec2{cell, cell}, Size{2 * cell, 2 * cell});
    const auto isFree = [&](Vec2 point) { return std::ranges::none_of(boxes, [=](const Rect& box) { return box.contains(point); }); };

    const auto share = [](int count, double part) { return static_cast<float>(std::trunc(count * part)); };
    // With 21 columns this starts at column 4 and is 14 wide, so the coin can lie in columns 4 to
    // 17, away from the edges.
    const Rect block{share(gridColumns, 0.2), share(gridRows, 0.2), share(gridColumns, 0.68), share(gridRows, 0.68)};
    // With no free point left, the coin goes to the block's first corner, even if something is
    // there.
    coin->setPosition(drawGridPoint(block, isFree).value_or(Level9Snake::gridOrigin + block.origin() * cell));
    coin->setVisible(true);
}
