#pragma once

#include "CustomSprites/GVBoosterPurchaseScreen.h"
#include "CustomSprites/GVConfirmationBox.h"
#include "CustomSprites/GVGameLostScreen.h"
#include "CustomSprites/GVGamePauseScreen.h"
#include "CustomSprites/GVGameWinScreen.h"
#include "CustomSprites/GVInGameTopBar.h"
#include "CustomSprites/GVLevelQuitScreen.h"
#include "CustomSprites/GVLevelTutorialView.h"
#include "CustomSprites/GVLifeScreen.h"
#include "FullBoundingBox.h"
#include "GVBoosterType.h"
#include "Game.h"

/// The base of every level: its life cycle, its boosters and the screens around it. It receives all of the player's
/// choices on those screens.
///
/// A level builds its world in `init`, and overrides the life-cycle operations; each override calls the base's as
/// part of its own work. `levelStart` begins a run, `levelRestart` resets the world and starts again. When the
/// level's own rules decide, it calls `win` or `lose`.
class GVLevel : public Scene,
                public GVGamePauseScreenDelegate,
                public GVInGameTopBarDelegate,
                public GVGameWinScreenDelegate,
                public GVLevelTutorialViewDelegate,
                public GVGameLostScreenDelegate,
                public GVBoosterPurchaseScreenDelegate,
                public GVLifeScreenDelegate,
                public GVLevelQuitScreenDelegate,
                public GVConfirmationBoxDelegate {
public:
    int getLevelType() const;                   ///< of the level chosen on the map
    float getBestPossibleTime() const;

    // Life cycle
    virtual void levelSetup();                  ///< on entering the stage: the card with the start boosters, or the life screen
    virtual void levelStart();
    virtual void levelPause();                  ///< holds the level and the two layers of nodes below it
    virtual void levelResume();
    virtual void levelWon();
    virtual void levelLost();
    virtual void levelRestart();
    virtual void levelWonWithModifiedDetails(int elapsedSeconds, int brainsFound, int coinOverride, int levelId, float bestPossibleTime);

    // Outcome. The first one of a run holds until a restart or a rescue.
    void win(float delay = 0);                  ///< `levelWon`, after so many seconds
    void lose(float delay = 0);
    bool isDecided() const { return decided; }

    // Input: `levelStart` switches on what the level needs
    void addTouchListener();
    void removeTouchListener();
    void addAccelerometerListener();
    void removeAccelerometerListener();
    virtual bool onTouchBegan(const Touch& touch);  ///< claims the touch unless the level is paused
    virtual void onTouchMoved(const Touch&) {}
    virtual void onTouchEnded(const Touch&) {}
    virtual void onTouchCancelled(const Touch&) {}
    virtual void onAcceleration(Vec2) {}            ///< in g, every 1/30 s

    // Boosters
    /// The icon at the lower right that shows a booster at work; the pause screen doesn't offer it meanwhile.
    void addBoosterButtonAnimation(GVBoosterType type);
    void removeBoosterButtonAnimation(GVBoosterType type);
    void boosterShieldUsed();
    void setPotionProgress(float percent, float duration);
    void addBoosterPurchase(GVBoosterType type);
    void addDelayToRespawnFromLostScreen();

    // Texts and brains (boxes: FullBoundingBox.h)
    static float randomFloat(float low, float high);
    void animateText(const std::string& text);      ///< big and gold, for a moment
    void addCounterWithText(const std::string& text, int value);
    void setCounterText(const std::string& text, int value);
    /// A brain flies from here to the top bar and counts there. Removing the child with this tag cancels it.
    void brainCollectAnimation(Vec2 position, float rotation, float delay);
    static constexpr int flyingBrainTag = 9898151;
    void addBrainWithRect(const Rect& rect);
    void drawDebugRect(const Rect& rect, float borderWidth, ColorF borderColor);

    bool isPaused = false;
    bool isHintActive = false;
    bool isPotionActive = false;
    bool isShieldActive = false;
    bool isSlowMotionActive = false;
    bool isRocketActive = false;
    bool isRespawnActive = false;
    int bonusLevelBrains = 0;                   ///< collected in the bonus level
    bool isIntroBoosterSelected = false;        ///< a start booster was picked
    GVBoosterType introBoosterType = BoosterNone;

    // Null until they are first shown
    GVInGameTopBar* inGameTopBar = nullptr;
    GVGamePauseScreen* pauseScreen = nullptr;
    GVGameWinScreen* winScreen = nullptr;
    GVLevelTutorialView* tutorialView = nullptr;
    GVGameLostScreen* lostScreen = nullptr;
    GVLifeScreen* lifeScreen = nullptr;
    GVLevelQuitScreen* quitScreen = nullptr;
    GVBoosterPurchaseScreen* boosterPurchaseScreen = nullptr;
    DrawNode* debugDrawNode = nullptr;          ///< for `drawDebugRect`; a level that debugs adds it

    // Reports of the screens
    void levelTutorialViewPlayButtonClicked() override;
    void levelTutorialViewHomeButtonClicked() override;
    void levelTutorialViewBoosterSelected(GVBoosterType type) override;
    void levelTutorialViewBoosterUnSelected(GVBoosterType type) override;
    void inGameTopBarPauseButtonSelected() override;
    void inGameTopBarTimerLimitReached() override;
    void gamePauseScreenBoosterSelectedWithType(GVBoosterType type) override;
    void gamePauseScreenBoosterNotAvailableSelectedWithType(GVBoosterType type) override;
    void gamePauseScreenResumeButtonSelected() override;
    void gamePauseScreenRestartButtonSelected() override;
    void gamePauseScreenHomeButtonSelected() override;
    void gameWinScreenNextLevelButtonSelected() override;
    void gameWinScreenRestartButtonSelected() override;
    void gameWinScreenHomeButtonSelected() override;
    void gameLostScreenRestartButtonClicked() override;
    void gameLostScreenHomeButtonClicked() override;
    void gameLostScreenBoosterSelected(GVBoosterType type) override;
    void gameLostScreenBoosterNotAvailableSelectedWithType(GVBoosterType type) override;
    void lifeScreenHomeButtonSelected() override;
    void lifeScreenPlayButtonSelected() override;
    void levelQuitScreenHomeButtonSelected(bool home) override;
    void levelQuitScreenCancelButtonSelected() override;
    void hideBoosterPurchaseScreen() override;
    void confirmationBoxAcceptSelected() override;
    void confirmationBoxDeclineSelected() override;

protected:
    void onEnter() override;
    void onExit() override;

    /// Holds the world but not the level itself, so that its timers and a tutorial hand go on. It stays held over a
    /// pause until it is released.
    void pauseEverthingOnScreen();
    void resumeEverythingOnScreen();
    /// The same for one node with everything below it.
    static void pauseTree(Node* node);

private:
    template <class Screen, class Owner> Screen* attach(Owner* delegate, int z);
    void addInGameTopBar();
    void addPauseScreen();
    void addTutorialScreen();
    void addLifeScreen();
    void addLostScreen();
    void addWinScreen();
    void addWinScreenWithModifiedDetails(int elapsedSeconds, int brainsFound, int coinOverride, int levelId, float bestPossibleTime);
    void addLevelQuitScreenForHome() { addLevelQuitScreen(true); }
    void addLevelQuitScreenForRestart() { addLevelQuitScreen(false); }
    void addLevelQuitScreen(bool isForHome);

    void backKeyReleased();
    void enableBackKey();
    bool decide();
    void schedule(void (GVLevel::*outcome)(), float delay);
    void restartOrShowLifeScreen();
    void askToWaitForBonusLevel();
    void shouldShowPurchaseMenu(const Details& details);
    Node* createMeter(GVBoosterType type);
    Node* createRing(GVBoosterType type);
    std::vector<Node*> worldNodes() const;
    void textAnimation();

    bool isBackKeyEnabled = false;
    bool isWorldHeld = false;
    bool decided = false;
    Kept<KeyListener> keyboardListener;
    Kept<TouchListener> touchListener;
    Kept<TiltListener> accelerometerListener;
    Sprite* textAnimationNode = nullptr;
    Label* textAnimationLabel = nullptr;
    Label* counterLabel = nullptr;
    GVCustomSprite* counterBox = nullptr;
};
