// The screens around a level, and what the player chooses on them. Boosters: GVLevelBoosters.cpp.

#include "GVLevel.h"

#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

constexpr int topBarZ = 151;
// Above the top bar and above the icons and passing texts, which stand at 199, so an open screen
// covers them.
constexpr int screenZ = 200;
constexpr int bonusLevelType = GVLevelData::bonusLevelId;

void click()
{
    GVSoundManager::getInstance()->playButtonClickSound();
}

int levelAfter(int levelType)
{
    return GVSingleton::getInstance()->nextLevelId(levelType);
}

/// Where the map opens next time. A level that it doesn't show changes nothing.
void openMapAt(int levelType)
{
    // This also takes the -1 that `levelAfter` returns behind the last level, so callers may pass
    // its result on unchecked.
    if (levelType > 0)
        GVStorage::setRecentUnlockedLevel(levelType, true);
}

}

// Puts a screen into this level and makes the level its delegate. It fits types with
// `getInstance`, `addToParent` and `setDelegate`; showing or hiding is left to the caller.
template <class Screen>
Screen* GVLevel::attach(int z)
{
    Screen* screen = Screen::getInstance(this);
    screen->addToParent(this, z);
    screen->setDelegate(this);                  // leaving its old place has cleared it
    return screen;
}

void GVLevel::addInGameTopBar()
{
    inGameTopBar = attach<GVInGameTopBar>(topBarZ);
    inGameTopBar->showLives(false);
    inGameTopBar->setAnchor(0, 1);
    const float height = stage().windowSize().height;
    // The anchor is the bar's upper left corner, so this is its top edge. In a window 1000 high it
    // lies at 1000 + 5 - 10 = 995.
    inGameTopBar->setY(height + 5 - 0.01f * height);
    // The flag is cleared as it is read, so a change of the maximum resets the bar's lives once
    // and not again with the next level.
    if (std::exchange(LifeManager::getInstance()->maxLivesChanged, false))
        inGameTopBar->resetInGameBarLives();
    inGameTopBar->scheduleLivesUpdate();
    // Reset before the clock starts, as the bar may have served an earlier run.
    inGameTopBar->resetTopBar();
    inGameTopBar->startTime();
    inGameTopBar->addTouchListener();
}

void GVLevel::addPauseScreen()
{
    pauseScreen = attach<GVGamePauseScreen>(screenZ);
    pauseScreen->updateLevelType(getLevelType());
    pauseScreen->music = options.music;
    // It has to start hidden: `inGameTopBarPauseButtonSelected` reads visible as paused, and the
    // first press would otherwise resume instead of pause.
    pauseScreen->hide();
}

void GVLevel::addTutorialScreen()
{
    // Done by hand rather than through `attach`, because this `getInstance` takes two more
    // arguments.
    tutorialView = GVLevelTutorialView::getInstance(this, false, false);
    tutorialView->addToParent(this, screenZ);
    tutorialView->setDelegate(this);
    tutorialView->setAnchor(0, 0);
    tutorialView->setPosition(0, 0);
    tutorialView->fillForCurrentLevel();
    tutorialView->showPlayButton();
    tutorialView->backgroundFadeOut();
    tutorialView->stopAnimateLoading();
    tutorialView->show();
}

void GVLevel::addLifeScreen()
{
    // Whoever gets here has no run going on that could still cost a life.
    setAtStake(false);
    lifeScreen = attach<GVLifeScreen>(screenZ);
    lifeScreen->showHomeButton();
    lifeScreen->setAnchor(0, 0);
    lifeScreen->setPosition(0, 0);
    lifeScreen->show();
}

void GVLevel::addWinScreen()
{
    // Not shown yet: `levelWonWithModifiedDetails` fills in the results first and then picks the
    // way to show it.
    winScreen = attach<GVGameWinScreen>(screenZ);
}

void GVLevel::addLostScreen()
{
    lostScreen = attach<GVGameLostScreen>(screenZ);
    lostScreen->setLevel(getLevelType());
    lostScreen->show();
}

void GVLevel::addLevelQuitScreen(bool isForHome)
{
    quitScreen = attach<GVLevelQuitScreen>(screenZ);
    quitScreen->isForHome = isForHome;
    quitScreen->showHomeButton();
    quitScreen->show();
}

// What the player chooses

void GVLevel::leaveForMap()
{
    // The common way out to the map. It gives back boosters that were chosen or are waiting, and
    // makes sure that nothing of this run can still be decided.
    returnStartBooster();
    returnWaitingBooster();
    // A win or loss that is still waiting for its delay would otherwise come due while the level
    // is being left.
    runTimes->stopActions(outcomeDue);
    outcome = Outcome::shown;                   // what still happens in this step neither wins nor loses
    GVSoundManager::getInstance()->stopBackground();
    // This silences effects that are already playing. That is why callers play their click after
    // `leaveForMap` and not before.
    GVSoundManager::getInstance()->stopAllEffects();
    GVSceneManager::goToMainMenu();
}

void GVLevel::restartOrShowLifeScreen()
{
    if (GVStorage::getTotalRemainingLives() > 0)
        levelRestart();
    else
        addLifeScreen();
}

// The card with the start boosters

void GVLevel::levelTutorialViewPlayButtonClicked()
{
    // The run has to be under way before the chosen start booster is enabled in it.
    startRun();
    click();
    enableStartBooster();
}

void GVLevel::levelTutorialViewHomeButtonClicked()
{
    // Closing the card without playing gives the chosen booster back.
    returnStartBooster();
    if (getLevelType() != bonusLevelType)
        openMapAt(getLevelType());
}

// Top bar

void GVLevel::inGameTopBarPauseButtonSelected()
{
    logLine("Inside GVLevel::inGameTopBarPauseButtonSelected");
    if (!pauseScreen)
        return;
    click();
    if (pauseScreen->isVisible()) {
        // Taken when the press comes from the pause screen's own resume button, too, as that
        // screen is visible then.
        levelResume();
        pauseScreen->hide();
    } else {
        levelPause();
        pauseScreen->show();
    }
}

void GVLevel::inGameTopBarTimerLimitReached()
{
    // `lose` would ignore a decided run by itself, but the sound of losing would still play over a
    // win or a second ending.
    if (outcome != Outcome::open)
        return;
    GVSoundManager::getInstance()->playLevelLostSound();
    lose();
}

// Pause screen

void GVLevel::gamePauseScreenResumeButtonSelected()
{
    logLine("Inside GVLevel::gamePauseScreenResumeButtonSelected");
    inGameTopBarPauseButtonSelected();
}

void GVLevel::gamePauseScreenRestartButtonSelected()
{
    click();
    // Ordinary levels pay for a restart with a life: the quit screen asks first, and the life
    // screen comes if none is left. The bonus level pays with time: each restart granted here
    // starts its lock again, and while it is locked the player is told how long to wait.
    if (getLevelType() != bonusLevelType) {
        pauseScreen->hide();
        if (GVStorage::getTotalRemainingLives() > 0)
            addLevelQuitScreenForRestart();
        else
            addLifeScreen();
    } else if (GVStorage::isLevelLocked(bonusLevelType)) {
        askToWaitForBonusLevel();
    } else {
        GVStorage::setBonusLevelLockStartTime(GVStorage::currentTime());
        GVStorage::setLevelLock(bonusLevelType, true);
        levelRestart();
    }
}

void GVLevel::askToWaitForBonusLevel()
{
    // Whole seconds, cut off and not rounded: 10.7 left shows as 10. Once the lock has run out the
    // difference is negative and counts as 0.
    const int left = static_cast<int>(std::max(0.0, GVStorage::bonusLevelLockSeconds - GVStorage::getElapsedTimeSinceBonusLevelLock()));
    const Size window = stage().windowSize();
    GVConfirmationBox::showWithTitleAndMessageInViewWithOk("Bonus Level Locked", "Try Again After: " + GVSingleton::getTimeStringFromSecondsModified(left),
                                                           this, this, true, {0.5f * window.width, 0.5f * window.height});
    // Keeps the pause screen from reacting beneath the box. Either answer must enable its touches
    // again, or the player would be stuck there.
    pauseScreen->disableTouches();
}

void GVLevel::confirmationBoxAcceptSelected()
{
    pauseScreen->enableTouches();
}

void GVLevel::confirmationBoxDeclineSelected()
{
    pauseScreen->enableTouches();
}

void GVLevel::gamePauseScreenHomeButtonSelected()
{
    // No life is at stake in the bonus level, so there is nothing to ask on a quit screen.
    if (getLevelType() == bonusLevelType) {
        leaveForMap();
        return;
    }
    click();
    pauseScreen->hide();
    addLevelQuitScreenForHome();
    GVStorage::setAutoMoveToNextLevel(getLevelType(), false);
    openMapAt(getLevelType());
}

// Quit screen

void GVLevel::levelQuitScreenHomeButtonSelected(bool home)
{
    LifeManager::getInstance()->runTiming(1);
    // Going home and restarting both give up the run, so the life is taken before they part.
    loseLife();
    if (home) {
        LifeManager::getInstance()->lossShowsOnMap = true;
        inGameTopBar->unscheduleLivesUpdate();  // or it might show the loss itself in this last step
        leaveForMap();
    } else {
        quitScreen->hide();
        levelRestart();
    }
    // Played last because `leaveForMap` stops the effects.
    click();
}

void GVLevel::levelQuitScreenCancelButtonSelected()
{
    click();
    // Back to the pause screen, with the level still paused.
    quitScreen->hide();
    pauseScreen->show();
}

// Win screen

void GVLevel::gameWinScreenNextLevelButtonSelected()
{
    const int next = levelAfter(getLevelType());
    GVStorage::setShowAllLevelsUnlockGreeting(false);
    // Behind the last level nothing opens and the win screen stays; the press just clicks.
    if (next != -1) {
        GVStorage::openLevelAfter(getLevelType());
        GVStorage::setAutoLevelOpen(next, true);
        leaveForMap();
    }
    click();
}

void GVLevel::gameWinScreenRestartButtonSelected()
{
    click();
    winScreen->hide();
    restartOrShowLifeScreen();
}

void GVLevel::gameWinScreenHomeButtonSelected()
{
    // A locked bonus level is stepped over: showing the screen has marked the level after it.
    const int next = levelAfter(getLevelType());
    // If 999 comes next and is locked, the mark stays as it is. If nothing comes next, `openMapAt`
    // drops the -1.
    if (next != bonusLevelType || !GVStorage::isLevelLocked(bonusLevelType))
        openMapAt(next);
    leaveForMap();
    click();
}

// Lost screen

void GVLevel::gameLostScreenRestartButtonClicked()
{
    click();
    lostScreen->hide();
    restartOrShowLifeScreen();
}

void GVLevel::gameLostScreenHomeButtonClicked()
{
    // The map opens at the level just lost, ready for another try.
    openMapAt(getLevelType());
    leaveForMap();
    click();
}

// Life screen

void GVLevel::lifeScreenHomeButtonSelected()
{
    leaveForMap();
    click();
}

void GVLevel::lifeScreenPlayButtonSelected()
{
    click();
    lifeScreen->hide();
    levelRestart();
}
