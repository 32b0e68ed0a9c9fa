/*
 * Drives a level through entering, starting, pausing, resuming, restarting and leaving. Entering
 * brings up the tutorial screen, or the life screen when no lives remain; `startRun` begins play,
 * and `levelRestart` clears away the last run before it calls `startRun` again. Two separate holds
 * stop nodes: `screenHold` while the level lies under a screen, and `holds` for freezes within a
 * run, so one can end while the other stands. `isPaused` is shared by input, clock and pause
 * button, which follow it when they are set up or changed.
 */
#include "GVLevel.h"

#include "DownloadedResources.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

const GVLevelData& currentLevel()
{
    return *GVSingleton::getInstance()->currentLevelData();
}

void creditRegainedLives()
{
    LifeManager::getInstance()->runTiming(1);
}

void removePassingNodes(const Node* parent)
{
    // What lies below a removed node goes with it, so only the other nodes are searched further.
    for (Node* node : parent->children())
        node->name() == GVLevel::passingName ? node->removeFromParent() : removePassingNodes(node);
}

bool isScreen(const Node* node)
{
    const auto* sprite = dynamic_cast<const GVCustomSprite*>(node);
    return sprite && sprite->isOverlay();
}

}

bool GVLevel::init()
{
    if (!Scene::init())
        return false;
    // Two nodes, so that the booster times can be held or stopped while the run's own times go on.
    add(runTimes = GVCountdowns::create());
    add(boosterTimes = GVCountdowns::create());
    return true;
}

GVLevel::~GVLevel()
{
    // The callbacks hold a plain `this`, so no listener may outlast the level.
    for (Listener* listener : std::initializer_list<Listener*>{keyboardListener, touchListener, accelerometerListener})
        input().remove(listener);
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
    if (lifeScreen && lifeScreen->isVisible())
        holdUnderScreen();
}

void GVLevel::onExit()
{
    removeAccelerometerListener();
    removeTouchListener();
    input().remove(keyboardListener);
    screenHold.letGo();                         // both may keep the level itself
    resumeEverythingOnScreen();
    notifications().forget(this, "ShowIAP");
    setAtStake(false);
}

void GVLevel::levelSetup()
{
    input().remove(keyboardListener);
    keyboardListener = KeyListener::create();
    keyboardListener->released = [this](Key key) {
        if (key == Key::back)
            backKeyReleased();
    };
    input().add(keyboardListener, 0);
    GVSoundManager::getInstance()->stopAllEffects();
    GVSoundManager::getInstance()->stopBackground();
    sound().preload("Common-SFX-brain_pickup.wav");
    notifications().observe(this, "ShowIAP", [this](const Details& details) { shouldShowPurchaseMenu(details); });

    // Comes before the check, so that a life credited here already counts.
    creditRegainedLives();
    if (GVStorage::getTotalRemainingLives() > 0)
        addTutorialScreen();
    else
        addLifeScreen();
}

// A run

void GVLevel::startRun()
{
    // Flags, bars and screens come first, input and updates last, so that neither reaches a level
    // that is half set up.
    levelStart();
    addTouchListener();
    addAccelerometerListener();
    startUpdate();
}

/// A kill costs a life where leaving would. The bonus level never does.
void GVLevel::setAtStake(bool atStake)
{
    GVSingleton::getInstance()->levelActive = atStake && getLevelType() != GVLevelData::bonusLevelId;
    logLine(atStake ? "value of level active is true" : "value of is level active is false now");
}

void GVLevel::levelStart()
{
    setAtStake(true);
    creditRegainedLives();
    if (tutorialView)
        tutorialView->hide();
    addInGameTopBar();
    addPauseScreen();
    playMusic();
    delayBackKey();
}

void GVLevel::playMusic()
{
    // Music from the options wins over the level's own. When both are empty, nothing new is
    // started.
    const std::string music = options.music.empty() ? currentLevel().getBackgroundMusic() : options.music;
    if (!music.empty() && music != sound().music())     // it may have begun on the card
        GVSoundManager::getInstance()->playBackground(music);
}

void GVLevel::levelPause()
{
    creditRegainedLives();
    input().cancelTouches(touchListener);       // first: what the level starts in answer is held with the rest
    isPaused = true;
    enableInput(false);
    holdUnderScreen();
    if (options.pausesMusic)
        GVSoundManager::getInstance()->pauseBackground();
    if (!inGameTopBar)
        return;
    inGameTopBar->holdTime(true);
    inGameTopBar->showLives(true);
    // Goes past `lockPauseButton`, so that `isPauseButtonLocked` keeps its value for
    // `levelResume`.
    inGameTopBar->removeTouchListener();
    inGameTopBar->scheduleLivesUpdate();
}

void GVLevel::levelResume()
{
    creditRegainedLives();
    isPaused = false;
    enableInput(true);
    screenHold.letGo();
    delayBackKey();
    if (options.pausesMusic)
        GVSoundManager::getInstance()->resumeBackground();
    if (!inGameTopBar)
        return;
    // A freeze begun by `holdClock` outlives the pause: the clock goes on only if none stands.
    inGameTopBar->holdTime(clockStands);
    inGameTopBar->showLives(false);
    // Hands the flag its own value, only to apply it now that `isPaused` is false. A lock asked
    // for or lifted during the pause takes effect here.
    lockPauseButton(isPauseButtonLocked);
    inGameTopBar->scheduleLivesUpdate();
}

void GVLevel::lockPauseButton(bool locked)
{
    isPauseButtonLocked = locked;
    if (inGameTopBar && !isPaused)
        locked ? inGameTopBar->removeTouchListener() : inGameTopBar->addTouchListener();
}

void GVLevel::levelRestart()
{
    // Without this `startRun` would make its listeners disabled, since they follow `isPaused`.
    if (isPaused)
        levelResume();
    screenHold.letGo();                         // of the life screen before the first run
    returnStartBooster();
    disableAllBoosters();
    resumeEverythingOnScreen();
    boosterTimes->stopActions();
    std::ranges::fill(isPaid, false);
    stopActions();
    cancelTimers();
    reopenRun();
    removePassingNodes(this);
    if (inGameTopBar)
        inGameTopBar->resetTopBar();
    arrivals.clear();
    clearRun();
    startRun();
}

// Holds

void GVLevel::holdUnderScreen()
{
    // The level is added by itself and its children one by one, so that the top bar and the
    // overlay screens can be left out and go on working.
    screenHold.add(this);
    for (Node* node : children())
        if (node != inGameTopBar && !isScreen(node))
            screenHold.addAll(node);
}

void GVLevel::pauseEverthingOnScreen(Clock clock)
{
    // Freezes the field but not the level itself. The nodes in `isOwn` go on, among them the
    // countdowns and the cue; the booster times stop only if the clock is to stand.
    for (Node* node : children()) {
        const bool isOwn = node == inGameTopBar || node == runTimes || node == boosterTimes || isBoosterIcon(node)
            || node->tag() == flyingBrainTag || node->tag() == textTag || node == cue;
        if (!isOwn && !isScreen(node))
            holds.addAll(node);
    }
    if (clock == Clock::stands)
        holdClock();
}

void GVLevel::holdTimers()
{
    // The other way round from `pauseEverthingOnScreen`: the level itself and the booster times
    // stop, while the field and the top bar's clock go on.
    holds.add(this);
    holdBoosterTimes();
}

void GVLevel::holdClock()
{
    clockStands = true;
    inGameTopBar->holdTime(true);
    holdBoosterTimes();
}

void GVLevel::holdBoosterTimes()
{
    for (Node* node : children())
        if (node == boosterTimes || isBoosterIcon(node))
            holds.addAll(node);
}

void GVLevel::showCue(Node* newCue, int z)
{
    if (cue)
        cue->removeFromParent();
    add(cue = newCue, z);
}

void GVLevel::resumeEverythingOnScreen()
{
    holds.letGo();
    // Reads and clears the flag in one step. During a pause the bar's time stays held, and
    // `levelResume` lets it go because the flag is now false.
    if (std::exchange(clockStands, false) && !isPaused)
        inGameTopBar->holdTime(false);
    // The member is already null when the node leaves, so whatever runs at that moment finds no
    // cue.
    if (const Kept<Node> old = std::exchange(cue, nullptr))
        old->removeFromParent();
}

// Input. The listeners hang on no node, so that a level that holds itself still hears.

void GVLevel::addTouchListener()
{
    removeTouchListener();
    touchListener = TouchListener::create();
    touchListener->began = [this](const Touch& touch) {
        if (isSecondTap(touch, startingTouch) || !onTouchBegan(touch))
            return false;
        // Returning false means that no more calls come for this touch, so the cancel is given
        // here to close what `onTouchBegan` opened.
        if (isPaused)                           // it has brought a screen up
            onTouchCancelled(touch);
        return !isPaused;
    };
    touchListener->moved = [this](const Touch& touch) { onTouchMoved(touch); };
    touchListener->ended = [this](const Touch& touch) { onTouchEnded(touch); };
    touchListener->cancelled = [this](const Touch& touch) { onTouchCancelled(touch); };
    // A listener made during a pause starts disabled; `levelResume` enables it.
    touchListener->setEnabled(!isPaused);
    input().add(touchListener, 0);
}

void GVLevel::removeTouchListener()
{
    // On the stage a touch under way still gets its cancel before the listener goes.
    if (isOnStage())
        input().cancelTouches(touchListener);
    input().remove(touchListener);
    touchListener = nullptr;
}

void GVLevel::addAccelerometerListener()
{
    removeAccelerometerListener();
    accelerometerListener = TiltListener::create();
    accelerometerListener->tilted = [this](Vec2 gravity) { onAcceleration(gravity); };
    accelerometerListener->setEnabled(!isPaused);
    input().add(accelerometerListener, 0);
}

void GVLevel::removeAccelerometerListener()
{
    input().remove(accelerometerListener);
    accelerometerListener = nullptr;
}

/// A listener that a touch enables doesn't hear that touch: the one on Resume never plays.
void GVLevel::enableInput(bool enabled)
{
    // The key listener is not among these: `backKeyReleased` checks `isPaused` for itself.
    for (Listener* listener : std::initializer_list<Listener*>{touchListener, accelerometerListener})
        if (listener)
            listener->setEnabled(enabled);
}

/// On every start and resume. The tap that brought it about may be a double tap, whose second half is no move.
void GVLevel::delayBackKey()
{
    // A countdown that does nothing when due: while it runs, `backKeyReleased` ignores the key.
    // Starting it again begins the 0.1 seconds anew.
    runTimes->start(backKeyDelay, 0.1f, [] {});
    startingTouch = input().latestTouch();
}

void GVLevel::backKeyReleased()
{
    // `takeBackKey` is asked last, only when no other test has turned the key down. Before the
    // first run there is no pause screen, so the key does nothing here.
    if (topOverlay() || isPaused || !pauseScreen || runTimes->isRunning(backKeyDelay) || !takeBackKey())
        return;
    logLine("IN LEVEL BACK BUTTON PRESSED");
    inGameTopBarPauseButtonSelected();
}
