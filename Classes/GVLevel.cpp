#include "GVLevel.h"

#include "DownloadedResources.h"
#include "GVLevelData.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

constexpr int bonusLevelType = GVLevelData::bonusLevelId;
constexpr int topBarZ = 151;
constexpr int screenZ = 200;
constexpr int outcomeTag = 9898989;

void creditRegainedLives()
{
    LifeManager::getInstance()->runTiming(1);
}

}

int GVLevel::getLevelType() const
{
    return GVSingleton::getInstance()->currentLevelData()->getLevelId();
}

float GVLevel::getBestPossibleTime() const
{
    return GVSingleton::getInstance()->currentLevelData()->getBestPossibleTime();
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
    isBackKeyEnabled = true;
    if (!keyboardListener) {
        keyboardListener = KeyListener::create();
        keyboardListener->released = [this](Key key) {
            if (key == Key::back)
                backKeyReleased();
        };
        input().add(keyboardListener, this);
    }
    GVSoundManager::getInstance()->stopAllEffects();
    GVSoundManager::getInstance()->stopBackground();
    notifications().observe(this, "ShowIAP", [this](const Details& details) { shouldShowPurchaseMenu(details); });
    GVSingleton::getInstance()->levelActive = true;
    logLine("value of level active is true");
    creditRegainedLives();

    if (GVStorage::getTotalRemainingLives() <= 0) {
        addLifeScreen();
        return;
    }
    addTutorialScreen();
    isHintActive = isPotionActive = isShieldActive = isSlowMotionActive = isRocketActive = isRespawnActive = false;
    sound().preload("Common-SFX-brain_pickup.wav");
}

// A run

void GVLevel::levelStart()
{
    creditRegainedLives();
    if (tutorialView)
        tutorialView->hide();
    addInGameTopBar();
    addPauseScreen();
    inGameTopBar->resetTopBar();
    inGameTopBar->startTime();
    inGameTopBar->addTouchListener();
    // A restart that ended the level's timers ended this one too.
    if (!isBackKeyEnabled)
        after(0.1f, &GVLevel::enableBackKey);
}

void GVLevel::levelPause()
{
    isBackKeyEnabled = false;
    keyboardListener->setEnabled(false);
    creditRegainedLives();
    if (inGameTopBar) {
        inGameTopBar->pauseTime();
        inGameTopBar->showLives(true);
        inGameTopBar->removeTouchListener();
    }
    isPaused = true;
    pause();
    for (Node* node : worldNodes())
        node->pause();
    if (inGameTopBar)
        inGameTopBar->scheduleLivesUpdate();
}

void GVLevel::levelResume()
{
    creditRegainedLives();
    if (inGameTopBar) {
        inGameTopBar->resumeTime();
        inGameTopBar->showLives(false);
        inGameTopBar->addTouchListener();
    }
    isPaused = false;
    resume();
    for (Node* child : children()) {
        child->resume();
        for (Node* grandchild : child->children())
            grandchild->resume();
    }
    if (isWorldHeld)
        pauseEverthingOnScreen();
    if (inGameTopBar)
        inGameTopBar->scheduleLivesUpdate();
    after(0.1f, &GVLevel::enableBackKey);
}

void GVLevel::levelRestart()
{
    decided = false;
    isWorldHeld = false;
    stopActions(outcomeTag);
    creditRegainedLives();
    notifications().forget(this, "ShowIAP");
    if (isPaused)
        levelResume();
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
    isWorldHeld = true;
    for (Node* node : worldNodes())
        node->pause();
}

void GVLevel::resumeEverythingOnScreen()
{
    isWorldHeld = false;
    for (Node* node : worldNodes())
        node->resume();
}

void GVLevel::pauseTree(Node* node)
{
    node->pause();
    for (Node* child : node->children())
        pauseTree(child);
}

// The outcome

void GVLevel::win(float delay)
{
    schedule(&GVLevel::levelWon, delay);
}

void GVLevel::lose(float delay)
{
    schedule(&GVLevel::levelLost, delay);
}

void GVLevel::schedule(void (GVLevel::*outcome)(), float delay)
{
    if (decided)
        return;
    if (delay <= 0) {
        (this->*outcome)();
        return;
    }
    const auto report = [=, this] {
        if (!decided)
            (this->*outcome)();
    };
    run(act::sequence(act::wait(delay), act::call(report)), outcomeTag);
}

bool GVLevel::decide()
{
    return !std::exchange(decided, true);
}

void GVLevel::levelWon()
{
    if (!decide())
        return;
    creditRegainedLives();
    levelPause();
    inGameTopBar->stopTime();
    addWinScreen();
}

void GVLevel::levelWonWithModifiedDetails(int elapsedSeconds, int brainsFound, int coinOverride, int levelId, float bestPossibleTime)
{
    if (!decide())
        return;
    creditRegainedLives();
    levelPause();
    inGameTopBar->stopTime();
    addWinScreenWithModifiedDetails(elapsedSeconds, brainsFound, coinOverride, levelId, bestPossibleTime);
}

void GVLevel::levelLost()
{
    if (!decide())
        return;
    levelPause();
    creditRegainedLives();
    LifeManager::getInstance()->incrementLife(-1);
    LifeManager::getInstance()->levelLost = true;
    inGameTopBar->scheduleLivesUpdate();
    logLine("life count after dec is %d", GVStorage::getTotalRemainingLives());
    inGameTopBar->stopTime();
    addLostScreen();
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
    return !isPaused;
}

void GVLevel::backKeyReleased()
{
    if (topOverlay() || !isBackKeyEnabled || !takeBackKey())
        return;
    logLine("IN LEVEL BACK BUTTON PRESSED");
    inGameTopBarPauseButtonSelected();
}

void GVLevel::enableBackKey()
{
    if (isPaused)
        return;
    keyboardListener->setEnabled(true);
    isBackKeyEnabled = true;
}

// The screens

template <class Screen, class Owner>
Screen* GVLevel::attach(Owner* delegate, int z)
{
    Screen* screen = Screen::getInstance(delegate);
    screen->addToParent(this, z);
    screen->setDelegate(delegate);
    return screen;
}

void GVLevel::addInGameTopBar()
{
    inGameTopBar = attach<GVInGameTopBar, GVInGameTopBarDelegate>(this, topBarZ);
    inGameTopBar->showLives(false);
    inGameTopBar->setAnchor(0, 1);
    const float height = stage().windowSize().height;
    inGameTopBar->setY(height + 5 - 0.01f * height);
    if (std::exchange(LifeManager::getInstance()->maxLivesChanged, false)) {
        inGameTopBar->unscheduleLivesUpdate();
        inGameTopBar->resetInGameBarLives();
    }
    inGameTopBar->scheduleLivesUpdate();
}

void GVLevel::addPauseScreen()
{
    pauseScreen = attach<GVGamePauseScreen, GVGamePauseScreenDelegate>(this, screenZ);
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
    lifeScreen = attach<GVLifeScreen, GVLifeScreenDelegate>(this, screenZ);
    lifeScreen->showHomeButton();
    lifeScreen->setAnchor(0, 0);
    lifeScreen->setPosition(0, 0);
    lifeScreen->show();
    lifeScreen->startTimer();
}

void GVLevel::addLostScreen()
{
    lostScreen = attach<GVGameLostScreen, GVGameLostScreenDelegate>(this, screenZ);
    lostScreen->setLevel(getLevelType());
    lostScreen->show();
}

void GVLevel::addWinScreen()
{
    inGameTopBar->setUpdatedTime();
    const int elapsed = static_cast<int>(inGameTopBar->currentTime);
    const bool isBonusLevel = getLevelType() == bonusLevelType;
    GVGameWinScreen::getInstance(this)->isBonusReward = isBonusLevel;
    addWinScreenWithModifiedDetails(elapsed, isBonusLevel ? bonusLevelBrains : inGameTopBar->brainsFound,
                                    inGameTopBar->coinBonusOverride, getLevelType(), getBestPossibleTime());
}

void GVLevel::addWinScreenWithModifiedDetails(int elapsedSeconds, int brainsFound, int coinOverride, int levelId, float bestPossibleTime)
{
    winScreen = attach<GVGameWinScreen, GVGameWinScreenDelegate>(this, screenZ);
    winScreen->updateScreenWithInfo(elapsedSeconds, brainsFound, coinOverride, levelId, bestPossibleTime);
    getLevelType() == bonusLevelType ? winScreen->showForBonusLevel() : winScreen->show();
}

void GVLevel::addLevelQuitScreen(bool isForHome)
{
    quitScreen = attach<GVLevelQuitScreen, GVLevelQuitScreenDelegate>(this, screenZ);
    quitScreen->isForHome = isForHome;
    quitScreen->showHomeButton();
    quitScreen->show();
    if (inGameTopBar)
        inGameTopBar->removeTouchListener();
}
