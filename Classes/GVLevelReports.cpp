// What the player chooses on the screens around a level.

#include "GVLevel.h"

#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

constexpr int bonusLevelType = GVLevelData::bonusLevelId;
// Six hours: 6 * 3600 = 21600 seconds.
constexpr int lockSeconds = 21600;

void click()
{
    GVSoundManager::getInstance()->playButtonClickSound();
}

// Returns -1 when no level follows; callers check for it before they use the result.
int levelAfter(int levelType)
{
    return GVSingleton::getInstance()->nextLevelId(levelType);
}

}

// Tutorial view

void GVLevel::levelTutorialViewPlayButtonClicked()
{
    levelStart();
    click();
}

void GVLevel::levelTutorialViewHomeButtonClicked()
{
    // The flag is cleared as it is read, so the booster goes back to the stock once even if this
    // is called again.
    if (std::exchange(isIntroBoosterSelected, false))
        GVStorage::incrementBoosterCountForType(1, introBoosterType);
    if (getLevelType() != bonusLevelType)
        GVStorage::setRecentUnlockedLevel(getLevelType(), true);
}

// Top bar

void GVLevel::inGameTopBarPauseButtonSelected()
{
    logLine("Inside GVLevel::inGameTopBarPauseButtonSelected");
    if (!pauseScreen)
        return;
    click();
    // Whether the pause screen is visible serves as the paused state, so the same button both
    // pauses and resumes.
    if (pauseScreen->isVisible()) {
        levelResume();
        pauseScreen->hide();
    } else {
        levelPause();
        pauseScreen->show();
    }
}

void GVLevel::inGameTopBarTimerLimitReached()
{
    GVSoundManager::getInstance()->stopBackground();
    GVSoundManager::getInstance()->playLevelLostSound();
    lose();
}

// Pause screen

void GVLevel::gamePauseScreenResumeButtonSelected()
{
    logLine("Inside GVLevel::gamePauseScreenResumeButtonSelected");
    // The qualified name runs this class's own version, even where a subclass overrides it.
    GVLevel::inGameTopBarPauseButtonSelected();
}

void GVLevel::gamePauseScreenRestartButtonSelected()
{
    click();
    // The bonus level costs no life to restart but a wait: a restart is granted while it is
    // unlocked, and that locks it anew. Other levels ask on the quit screen first, or show the
    // life screen when no life is left.
    if (getLevelType() == bonusLevelType) {
        if (GVStorage::isLevelLocked(bonusLevelType)) {
            askToWaitForBonusLevel();
            return;
        }
        GVStorage::setBonusLevelLockStartTime(GVStorage::currentTime());
        GVStorage::setLevelLock(bonusLevelType, true);
        levelRestart();
        return;
    }
    pauseScreen->hide();
    if (GVStorage::getTotalRemainingLives() > 0)
        addLevelQuitScreenForRestart();
    else
        addLifeScreen();
}

void GVLevel::askToWaitForBonusLevel()
{
    // The clock counts in microseconds and is brought to seconds here. If 3600.5 seconds have
    // passed, 21600 - 3600.5 = 17999.5 remain, and the cast shows 17999.
    const double elapsed = wallTime() / 1e6 - std::trunc(GVStorage::getBonusLevelLockStartTime());
    const std::string left = GVSingleton::getTimeStringFromSecondsModified(static_cast<int>(lockSeconds - elapsed));
    const Size window = stage().windowSize();
    GVConfirmationBox::showWithTitleAndMessageInViewWithOk("Bonus Level Locked", "Try Again After: " + left, this, this, true,
                                                           {0.5f * window.width, 0.5f * window.height});
    // While the box is open neither the pause screen nor the level takes touches. Both answers of
    // the box lead to `confirmationBoxAcceptSelected`, which restores the two.
    pauseScreen->disableTouches();
    removeTouchListener();
}

void GVLevel::confirmationBoxAcceptSelected()
{
    pauseScreen->enableTouches();
    addTouchListener();
}

void GVLevel::confirmationBoxDeclineSelected()
{
    // The box only informs, so declining does the same as accepting.
    GVLevel::confirmationBoxAcceptSelected();
}

void GVLevel::gamePauseScreenHomeButtonSelected()
{
    // Leaving the bonus level costs no life, so it skips the quit screen and its question.
    if (getLevelType() == bonusLevelType) {
        GVSceneManager::goToMainMenu();
        return;
    }
    click();
    pauseScreen->hide();
    addLevelQuitScreenForHome();
    GVStorage::setAutoMoveToNextLevel(getLevelType(), false);
    GVStorage::setRecentUnlockedLevel(getLevelType(), true);
}

// Quit screen

void GVLevel::levelQuitScreenHomeButtonSelected(bool home)
{
    click();
    LifeManager* lives = LifeManager::getInstance();
    // Leaving and restarting both cost the life, so it is taken before the two ways part.
    lives->runTiming(1);
    lives->incrementLife(-1);
    lives->levelLost = true;
    if (home) {
        lives->lossShowsOnMap = true;
        notifications().forget(this, "ShowIAP");
        GVSceneManager::goToMainMenu();
        return;
    }
    quitScreen->hide();
    // The level has been paused since the pause screen opened, and is resumed before it restarts.
    levelResume();
    levelRestart();
}

void GVLevel::levelQuitScreenCancelButtonSelected()
{
    click();
    // The level stays paused: this goes one screen back, not into play.
    quitScreen->hide();
    pauseScreen->show();
}

// Win screen

void GVLevel::gameWinScreenNextLevelButtonSelected()
{
    click();
    const int next = levelAfter(getLevelType());
    GVStorage::setShowAllLevelsUnlockGreeting(false);
    // After the last level there is nothing to open, and the win screen stays.
    if (next == -1)
        return;
    GVStorage::openLevelAfter(getLevelType());
    GVStorage::setAutoLevelOpen(next, true);
    GVSceneManager::goToMainMenu();
}

void GVLevel::gameWinScreenRestartButtonSelected()
{
    click();
    winScreen->hide();
    restartOrShowLifeScreen();
}

void GVLevel::gameWinScreenHomeButtonSelected()
{
    click();
    notifications().forget(this, "ShowIAP");
    // A locked bonus level is stepped over: showing the screen has marked the level after it.
    const int next = levelAfter(getLevelType());
    // With -1 the mark on the map stays where it is, as it does for a locked bonus level.
    if (next != -1 && !(next == bonusLevelType && GVStorage::isLevelLocked(bonusLevelType)))
        GVStorage::setRecentUnlockedLevel(next, true);
    GVSceneManager::goToMainMenu();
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
    click();
    notifications().forget(this, "ShowIAP");
    GVStorage::setRecentUnlockedLevel(getLevelType(), true);
    GVSceneManager::goToMainMenu();
}

// Decides for the win and the lost screen alike. Without a life the level is paused and the life
// screen takes over, whose play button resumes and restarts it.
void GVLevel::restartOrShowLifeScreen()
{
    if (GVStorage::getTotalRemainingLives() > 0) {
        levelRestart();
        return;
    }
    levelPause();
    addLifeScreen();
}

// Life screen

void GVLevel::lifeScreenHomeButtonSelected()
{
    click();
    notifications().forget(this, "ShowIAP");
    GVSceneManager::goToMainMenu();
}

void GVLevel::lifeScreenPlayButtonSelected()
{
    click();
    lifeScreen->hide();
    levelResume();
    levelRestart();
}
