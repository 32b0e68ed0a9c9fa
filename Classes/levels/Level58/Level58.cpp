/*
 * Runs a maze of six sub-levels from a table, while Level58Grid plays the one that is set up.
 * levelStart zeroes the run and calls createSubLevel; the grid later calls hutReached, which moves
 * on to the next row or wins. The grid reads the booster flags from this level, and the rocket's
 * start and end are passed on to it as well. The clock is paused here and in the grid's hut, and
 * the grid resumes it when play begins.
 */
#include "levels/Level58/Level58.h"

#include "levels/shared/TimeReward.h"

namespace {

constexpr Vec2 none = Level58Grid::noCell;

// Cells count from the corner of the active square. With side 4 that square starts at board cell
// {1, 1}, so the first hut at {3, 3} stands on {4, 4}.
constexpr struct { int side; Vec2 mox, brain, hut; int monsters; } subLevels[] = {
    {4, {0, 0}, none,   {3, 3}, 3},
    {4, {3, 3}, {2, 1}, {0, 0}, 4},
    {4, {0, 3}, none,   {3, 1}, 5},
    {6, {0, 4}, none,   {4, 3}, 6},
    {6, {0, 1}, none,   {5, 4}, 8},
    {6, {3, 5}, {5, 2}, {0, 0}, 10},
};
constexpr int subLevelCount = std::size(subLevels);

constexpr TimeReward rewards[] = {{60, 40}, {65, 35}, {70, 30}, {75, 25}};
constexpr int leastReward = 20;

}

bool Level58::init()
{
    if (!GVLevel::init())
        return false;
    loadWorldDetails();
    return true;
}

void Level58::loadWorldDetails()
{
    Sprite* background = addPicture(this, "Level58-Background.jpg", 0, {}, 1, {0, 0});
    background->setScale(size().width / background->size().width, size().height / background->size().height);

    showSubLevelsLeft();
    Node* label = counterBox()->child(counterTag);
    label->setScale(0.6f * counterBox()->size().width / label->size().width);

    grid = Level58Grid::create(this);
    add(grid);
    hero = grid->mox;
}

void Level58::showSubLevelsLeft()
{
    setCounterText("SubLevels Left", subLevelCount - currentSubLevel);
}

// The run

void Level58::levelStart()
{
    GVLevel::levelStart();
    inGameTopBar->pauseTime();                  // it runs while Mox can be moved
    currentSubLevel = rocketSubLevelsLeft = 0;
    hiddenBrainWaits = true;
    grid->owesFreeHint = !hasStartBooster();
    if (startsWith(BoosterRocket))              // the first sub-level counts against it
        enableStartBooster();
    createSubLevel();
}

void Level58::createSubLevel(bool withBrain)
{
    grid->reset();
    showSubLevelsLeft();
    // The count falls at the start of a sub-level while the rocket is active. Enabled during the
    // first it is 3, so sub-levels two to four take it to 0 and the fifth ends the rocket. By then
    // reset has left the playing phase, so stopRocketBooster returns without starting the clock.
    if (isRocketActive && rocketSubLevelsLeft-- == 0)
        disableRocket();

    const auto& [side, mox, brain, hut, monsters] = subLevels[currentSubLevel];
    grid->setupGrid(side);
    grid->createMox(mox);
    // createBrain would take none as a wish for a random free cell, so it is kept back here.
    if (withBrain && brain != none)
        grid->createBrain(brain);
    grid->createHut(hut);
    grid->createMonsters(monsters);
    grid->startLevel();
}

bool Level58::onTouchBegan(const Touch& touch)
{
    if (isRocketActive || isHintNew())
        return false;
    grid->moveMox(touch.location);

    const auto [width, height] = size();
    const Vec2 hiddenBrain{0.2f * width, 0.275f * height};
    const Rect box{hiddenBrain.x - 0.05f * width, hiddenBrain.y - 0.05f * height, 0.1f * width, 0.1f * width};
    // The exchange comes second, so a tap elsewhere does not use up the one hidden brain of the
    // run.
    if (box.contains(touch.location) && std::exchange(hiddenBrainWaits, false))
        brainCollectAnimation(hiddenBrain, 0, 0.2f);
    return true;
}

void Level58::hutReached()
{
    if (currentSubLevel == subLevelCount - 1)
        return win();
    ++currentSubLevel;
    createSubLevel();
}

int Level58::calculateCoins() const
{
    return coinsForTime(inGameTopBar->currentTime, rewards, leastReward);
}

void Level58::levelWon()
{
    inGameTopBar->setCoinBonusOverride(calculateCoins());
    if (isShieldActive)
        returnBooster(BoosterShield);
    disableAllBoosters();
    GVLevel::levelWon();
    inGameTopBar->resetTopBar();
}

void Level58::levelLost()
{
    playEffect("Common-SFX-MoxKilled.mp3");
    GVLevel::levelLost();
}

// Boosters

/// Nothing is left to draw out once the last sub-level hides its monsters, and nothing to do in its hut.
bool Level58::acceptsBooster(GVBoosterType type) const
{
    using enum Level58Grid::Phase;
    if (type == BoosterHint && grid->owesFreeHint)
        return false;
    if (currentSubLevel < subLevelCount - 1 || grid->phase == showing)
        return true;
    return (grid->phase == hiding || grid->phase == playing) && type != BoosterSlowMo;
}

/// Slow motion draws out a show, whose last times are set as the monsters hide.
/// All but the rocket are for Mox: the hint for one who stands.
bool Level58::canBegin(GVBoosterType type) const
{
    if (type == BoosterRocket)
        return true;
    if (type == BoosterSlowMo)
        return grid->phase == Level58Grid::Phase::showing;
    return grid->phase == Level58Grid::Phase::playing && (type != BoosterHint || !grid->mox->isAnimateWalk());
}

// Repeats the current sub-level with newly drawn monsters and without its brain.
void Level58::enableRespawn()
{
    createSubLevel(false);
    GVLevel::enableRespawn();
}

void Level58::enableRocket()
{
    GVLevel::enableRocket();
    // Half of the sub-levels from this one on, rounded up: (6 - 2 + 1) / 2 = 2 in the third.
    rocketSubLevelsLeft = (subLevelCount - currentSubLevel + 1) / 2;
    grid->startRocketBooster();
}

void Level58::disableRocket()
{
    GVLevel::disableRocket();
    grid->stopRocketBooster();
}

void Level58::enableQuestion()
{
    GVLevel::enableQuestion();
    grid->showHint();
}

void Level58::disableQuestion()
{
    GVLevel::disableQuestion();
    removeOpeningHand();
}

void Level58::removeOpeningHand()
{
    grid->owesFreeHint = false;
    grid->hand->stopAnimateTap();
}
