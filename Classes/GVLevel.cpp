#include "GVLevel.h"

#include "DownloadedResources.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

constexpr int topBarZ = 151;
constexpr int screenZ = 200;
constexpr int outcomeTag = 9898989;

const GVLevelData& currentLevel()
{
    return *GVSingleton::getInstance()->currentLevelData();
}

void creditRegainedLives()
{
    LifeManager::getInstance()->runTiming(1);
}

}

int GVLevel::getLevelType() const
{
    return currentLevel().getLevelId();
}

float GVLevel::getBestPossibleTime() const
{
    return currentLevel().getBestPossibleTime();
}

// Entering and leaving

void GVLevel::onEnter()
{
    searchDownloadedResourcesFirst();
    levelSetup();
}

void GVLevel::onExit()
{
    removeAccelerometerListener();
    removeTouchListener();
    notifications().forget(this, "ShowIAP");
    GVSingleton::getInstance()->levelActive = false;
    logLine("value of is level active is false now");
}

void GVLevel::levelSetup()
{
    input().remove(keyboardListener);
    keyboardListener = KeyListener::create();
    keyboardListener->released = [this](Key key) {
        if (key == Key::back)
            backKeyReleased();
    };
    input().add(keyboardListener, this);
    GVSoundManager::getInstance()->stopAllEffects();
    GVSoundManager::getInstance()->stopBackground();
    sound().preload("Common-SFX-brain_pickup.wav");
    notifications().observe(this, "ShowIAP", [this](const Details& details) { shouldShowPurchaseMenu(details); });
    GVSingleton::getInstance()->levelActive = true;
    logLine("value of level active is true");

    creditRegainedLives();
    if (GVStorage::getTotalRemainingLives() > 0)
        addTutorialScreen();
    else
        addLifeScreen();
}

// A run

void GVLevel::levelStart()
{
    creditRegainedLives();
    if (tutorialView)
        tutorialView->hide();
    addInGameTopBar();
    addPauseScreen();
    playMusic();
    touchArmed = true;
    after(0.1f, &GVLevel::enableBackKey);
}

void GVLevel::playMusic()
{
    const std::string music = currentLevel().getBackgroundMusic();
    if (!music.empty())
        GVSoundManager::getInstance()->playBackground(music);
}

void GVLevel::levelPause()
{
    creditRegainedLives();
    isPaused = true;
    touchArmed = false;
    isBackKeyEnabled = false;
    cancel(&GVLevel::enableBackKey);
    pause();
    for (Node* node : worldNodes())
        node->pause();
    if (!inGameTopBar)
        return;
    inGameTopBar->pauseTime();
    inGameTopBar->showLives(true);
    inGameTopBar->removeTouchListener();
    inGameTopBar->scheduleLivesUpdate();
}

void GVLevel::levelResume()
{
    creditRegainedLives();
    isPaused = false;
    resumeAll();
    for (Node* node : heldNodes)
        node->pause();
    after(0.1f, &GVLevel::enableBackKey);
    if (!inGameTopBar)
        return;
    inGameTopBar->resumeTime();
    inGameTopBar->showLives(false);
    inGameTopBar->addTouchListener();
    inGameTopBar->scheduleLivesUpdate();
}

void GVLevel::levelRestart()
{
    if (isPaused)
        levelResume();
    disableAllBoosters();
    stopActions();
    cancelTimers();
    reopenRun();
    while (child(flyingBrainTag))
        removeChild(flyingBrainTag);
    if (inGameTopBar)
        inGameTopBar->resetTopBar();
}

std::vector<Node*> GVLevel::worldNodes() const
{
    std::vector<Node*> nodes;
    for (Node* child : children()) {
        if (child == pauseScreen || child == inGameTopBar)
            continue;
        nodes.push_back(child);
        for (Node* grandchild : child->children())
            nodes.push_back(grandchild);
    }
    return nodes;
}

void GVLevel::pauseEverthingOnScreen()
{
    for (Node* node : worldNodes()) {
        node->pause();
        heldNodes.emplace_back(node);
    }
}

void GVLevel::resumeEverythingOnScreen()
{
    for (Node* node : heldNodes)
        if (!isPaused)
            node->resume();
    heldNodes.clear();
}

// The outcome

void GVLevel::win(float delay)
{
    decide(&GVLevel::levelWon, delay);
}

void GVLevel::lose(float delay)
{
    decide(&GVLevel::levelLost, delay);
}

void GVLevel::decide(void (GVLevel::*outcome)(), float delay)
{
    if (std::exchange(decided, true))
        return;
    if (delay > 0)
        run(act::sequence(act::wait(delay), act::call([=, this] { (this->*outcome)(); })), outcomeTag);
    else
        (this->*outcome)();
}

/// Whether there is a run to end: late timers may still report another outcome.
bool GVLevel::endRun()
{
    decided = true;
    if (std::exchange(ended, true))
        return false;
    levelPause();
    inGameTopBar->stopTime();
    return true;
}

void GVLevel::reopenRun()
{
    stopActions(outcomeTag);
    decided = ended = false;
}

void GVLevel::levelWon()
{
    while (child(flyingBrainTag)) {             // found, though not counted yet
        removeChild(flyingBrainTag);
        inGameTopBar->newBrainFound();
    }
    const bool isBonusLevel = getLevelType() == GVLevelData::bonusLevelId;
    levelWonWithModifiedDetails(static_cast<int>(inGameTopBar->setUpdatedTime()), isBonusLevel ? bonusLevelBrains : inGameTopBar->brainsFound,
                                inGameTopBar->coinBonusOverride, getLevelType(), getBestPossibleTime());
}

void GVLevel::levelWonWithModifiedDetails(int elapsedSeconds, int brainsFound, int coinOverride, int levelId, float bestPossibleTime)
{
    if (!endRun())
        return;
    GVSoundManager::getInstance()->playLevelWonSound();
    const bool isBonusLevel = getLevelType() == GVLevelData::bonusLevelId;
    winScreen = attach<GVGameWinScreen>(screenZ);
    winScreen->isBonusReward = isBonusLevel;
    winScreen->updateScreenWithInfo(elapsedSeconds, brainsFound, coinOverride, levelId, bestPossibleTime);
    isBonusLevel ? winScreen->showForBonusLevel() : winScreen->show();
}

void GVLevel::levelLost()
{
    if (!endRun())
        return;
    GVSoundManager::getInstance()->stopBackground();
    loseLife();
    addLostScreen();
}

void GVLevel::loseLife()
{
    LifeManager::getInstance()->incrementLife(-1);
    LifeManager::getInstance()->levelLost = true;
    logLine("life count after dec is %d", GVStorage::getTotalRemainingLives());
}

// Input

void GVLevel::addTouchListener()
{
    removeTouchListener();
    touchListener = TouchListener::create();
    touchListener->began = [this](const Touch& touch) { return onTouchBegan(touch); };
    touchListener->moved = [this](const Touch& touch) { onTouchMoved(touch); };
    touchListener->ended = [this](const Touch& touch) { onTouchEnded(touch); };
    touchListener->cancelled = [this](const Touch& touch) { onTouchCancelled(touch); };
    input().add(touchListener, this);
}

void GVLevel::removeTouchListener()
{
    input().remove(touchListener);
    touchListener = nullptr;
}

void GVLevel::addAccelerometerListener()
{
    removeAccelerometerListener();
    accelerometerListener = TiltListener::create();
    accelerometerListener->tilted = [this](Vec2 gravity) { onAcceleration(gravity); };
    input().add(accelerometerListener, this);
}

void GVLevel::removeAccelerometerListener()
{
    input().remove(accelerometerListener);
    accelerometerListener = nullptr;
}

bool GVLevel::onTouchBegan(const Touch&)
{
    return !isPaused && std::exchange(touchArmed, true);
}

void GVLevel::backKeyReleased()
{
    if (topOverlay() || !isBackKeyEnabled || !takeBackKey())
        return;
    logLine("IN LEVEL BACK BUTTON PRESSED");
    inGameTopBarPauseButtonSelected();
}

// The screens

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
    inGameTopBar->setY(height + 5 - 0.01f * height);
    if (std::exchange(LifeManager::getInstance()->maxLivesChanged, false))
        inGameTopBar->resetInGameBarLives();
    inGameTopBar->scheduleLivesUpdate();
    inGameTopBar->resetTopBar();
    inGameTopBar->startTime();
    inGameTopBar->addTouchListener();
}

void GVLevel::addPauseScreen()
{
    pauseScreen = attach<GVGamePauseScreen>(screenZ);
    pauseScreen->updateLevelType(getLevelType());
    pauseScreen->hide();
}

void GVLevel::addTutorialScreen()
{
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
    lifeScreen = attach<GVLifeScreen>(screenZ);
    lifeScreen->showHomeButton();
    lifeScreen->setAnchor(0, 0);
    lifeScreen->setPosition(0, 0);
    lifeScreen->show();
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
