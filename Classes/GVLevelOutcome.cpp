// How a run ends.

#include "GVLevel.h"

#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

// Decides the run at once, though the screen may come later: while `delay` runs, `outcome` is no
// longer open, so a further `win` or `lose` has no effect. The life is likewise off the stake from
// this moment, not from the end of the delay.
void GVLevel::win(float delay)
{
    if (outcome != Outcome::open)
        return;
    outcome = Outcome::winning;
    setAtStake(false);
    whenDue(delay, [this] {
        // Must come before `levelWon`, which reads the top bar's brain count for the win screen.
        countArrivals();
        levelWon();
    });
}

void GVLevel::lose(float delay)
{
    if (outcome != Outcome::open)
        return;
    outcome = Outcome::losing;
    whenDue(delay, [this] { levelLost(); });
}

// Holds a loss back for `delay` seconds and looks at shield and potion when the time is up, not
// now. A shield that starts in the meantime thus still saves the run. Until then `lossOpen` keeps
// other wins and losses out.
void GVLevel::loseUnlessSaved(float delay, std::function<void()> save)
{
    if (outcome != Outcome::open)
        return;
    outcome = Outcome::lossOpen;
    whenDue(delay, [this, save = std::move(save)] {
        // `lose` acts on an open outcome alone, so it has to be open again before the call below.
        // A saved run needs it open as well to go on.
        outcome = Outcome::open;
        if (!isShieldActive && !isPotionActive)
            return lose();
        lockPauseButton(false);
        save();
    });
}

void GVLevel::whenDue(float delay, const std::function<void()>& due)
{
    // Without a delay the ending happens inside the caller's own call. With one it runs under
    // `outcomeDue`, the tag by which `reopenRun` and `leaveForMap` call it off.
    delay > 0 ? runTimes->start(outcomeDue, delay, due) : due();
}

void GVLevel::reopenRun()
{
    runTimes->stopActions(outcomeDue);
    outcome = Outcome::open;
    lockPauseButton(false);
}

/// Whether it is this outcome's turn: only `win` and `lose` lead here.
bool GVLevel::endRun(Outcome coming)
{
    if (outcome != coming)
        return false;
    // From here on `win`, `lose` and a second `endRun` for the same outcome are turned away, so
    // one run shows one end screen.
    outcome = Outcome::shown;
    returnWaitingBooster();
    levelPause();
    return true;
}

// Wraps a count so that it happens once, whoever comes first: the returned function when the thing
// arrives, or `countArrivals` when the run is won before. Both share the pointer, and the first to
// call empties the function behind it.
std::function<void()> GVLevel::onArrival(std::function<void()> counted)
{
    std::erase_if(arrivals, [](const auto& arrival) { return !*arrival; });
    const auto arrival = arrivals.emplace_back(std::make_shared<std::function<void()>>(std::move(counted)));
    return [arrival] {
        if (const auto count = std::exchange(*arrival, nullptr))
            count();
    };
}

/// Found or picked up, though still on the way to its counter.
void GVLevel::countArrivals()
{
    while (child(flyingBrainTag)) {
        // Brains whose flight has ended have given up this tag in `brainCollectAnimation`, so none
        // is counted twice.
        removeChild(flyingBrainTag);
        inGameTopBar->newBrainFound();
    }
    // The list is emptied before the loop, so a count that calls `onArrival` again can't change
    // what is being walked through.
    for (const auto& arrival : std::exchange(arrivals, {}))
        if (const auto count = std::exchange(*arrival, nullptr))
            count();
}

void GVLevel::levelWon()
{
    // `endRun` checks this too, but only after the top bar has been asked for its updated time
    // below.
    if (outcome != Outcome::winning)
        return;
    const bool isBonusLevel = getLevelType() == GVLevelData::bonusLevelId;
    levelWonWithModifiedDetails(static_cast<int>(inGameTopBar->setUpdatedTime()), isBonusLevel ? bonusLevelBrains : inGameTopBar->brainsFound,
                                inGameTopBar->coinBonusOverride, getLevelType(), getBestPossibleTime());
}

void GVLevel::levelWonWithModifiedDetails(int elapsedSeconds, int brainsFound, int coinOverride, int levelId, float bestPossibleTime)
{
    if (!endRun(Outcome::winning))
        return;
    if (!options.winJingle.empty())
        GVSoundManager::getInstance()->playLevelWonSound(options.winJingle);
    const bool isBonusLevel = getLevelType() == GVLevelData::bonusLevelId;
    addWinScreen();
    winScreen->isBonusReward = isBonusLevel;
    winScreen->updateScreenWithInfo(elapsedSeconds, brainsFound, coinOverride, levelId, bestPossibleTime);
    isBonusLevel ? winScreen->showForBonusLevel() : winScreen->show();
}

void GVLevel::levelLost()
{
    if (!endRun(Outcome::losing))
        return;
    if (!options.keepsMusicAtLoss)
        GVSoundManager::getInstance()->stopBackground();
    loseLife();
    addLostScreen();
}

// Shared by a lost run and by quitting from the pause screen. It takes the life itself, so callers
// must not take another.
void GVLevel::loseLife()
{
    LifeManager::getInstance()->incrementLife(-1);
    setAtStake(false);
    LifeManager::getInstance()->levelLost = true;
    logLine("life count after dec is %d", GVStorage::getTotalRemainingLives());
}
