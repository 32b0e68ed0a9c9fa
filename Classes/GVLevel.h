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
#include "characters/Grubwick.h"

/// The base of every level: its life cycle, its boosters and the screens around it.
///
/// A level builds its world in `init` and plays by its own rules between `levelStart` and the first `win` or `lose`.
/// It overrides the operations in which something happens in its world; each override calls the base's as well.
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
    int getLevelType() const;                   ///< of the level chosen on the map; 0 for one that the catalogue doesn't know
    float getBestPossibleTime() const;

    // Life cycle
    /// On entering the stage: the card with the start boosters, or the life screen. The base's may run before that, too.
    virtual void levelSetup();
    /// A run begins: music, top bar and clock. The override adds what else it needs: listeners, `startUpdate`, the first enemies.
    virtual void levelStart();
    /// Holds the level and the two layers of nodes below it. What moves deeper down is the override's: `node->pauseAll()`.
    virtual void levelPause();
    virtual void levelResume();                 ///< everything below the level, however deep
    /// Ends the old run with its boosters, and all actions and timers of the level itself. The override then puts its
    /// world back and ends with `levelStart`.
    virtual void levelRestart();

    // Outcome. The first one decides the run, also while it is still to come; only a restart or a rescue opens it again.
    void win(float delay = 0);                  ///< `levelWon` after so many seconds
    void lose(float delay = 0);
    bool isDecided() const { return decided; }
    virtual void levelWon();                    ///< stops the music and shows the win screen; `win` calls it
    virtual void levelLost();                   ///< stops the music, takes a life and shows the lost screen; `lose` calls it
    /// For a `levelWon` that has figures of its own.
    void levelWonWithModifiedDetails(int elapsedSeconds, int brainsFound, int coinOverride, int levelId, float bestPossibleTime);

    // Input
    void addTouchListener();
    void removeTouchListener();
    void addAccelerometerListener();
    void removeAccelerometerListener();
    /// Whether the level may use the touch. Not while it is paused, and not the first one afterwards, which pressed Resume.
    virtual bool onTouchBegan(const Touch& touch);
    virtual void onTouchMoved(const Touch&) {}
    virtual void onTouchEnded(const Touch&) {}
    virtual void onTouchCancelled(const Touch&) {}
    virtual void onAcceleration(Vec2) {}        ///< in g, every 1/30 s

    // Boosters. The one picked on the card is enabled as soon as `levelStart` is through; one that comes during play or
    // after a loss ends the others first. The base keeps their flags, icons and times, and shows them on the hero; overrides
    // add what they do here.
    Grubwick* hero = nullptr;                   ///< wears the glow and the rocket; null where the level shows them otherwise
    virtual void addBoosterToLevel(GVBoosterType type);
    virtual void disableAllBoosters();          ///< those that are on; also lets go of a world held for a hint
    virtual void enableRespawn();               ///< resumes a lost level; the override first puts Mox where he can go on
    virtual void enableRocket();                ///< until the level disables it
    virtual void disableRocket();
    virtual void enableShield();                ///< until it is used up
    virtual void disableShield();
    virtual void enablePotion();                ///< for 10 s
    virtual void disablePotion();
    virtual void enableSloMo();                 ///< for 10 s
    virtual void disableSloMo();
    virtual void enableQuestion();              ///< the hint, until the level disables it
    virtual void disableQuestion();
    void boosterShieldUsed(float seconds = 0);  ///< by a hit: it goes on for so long, however many more follow
    void protect(float seconds);                ///< sets the potion's flag for a while, without icon: after a rocket or a rescue
    /// The icon at the lower right that shows a booster at work; the pause screen doesn't offer it meanwhile.
    void addBoosterButtonAnimation(GVBoosterType type);
    void removeBoosterButtonAnimation(GVBoosterType type);
    void setPotionProgress(float percent, float duration);     ///< of the meter added last

    bool isHintActive = false;
    bool isPotionActive = false;
    bool isShieldActive = false;
    bool isSlowMotionActive = false;
    bool isRocketActive = false;
    bool isRespawnActive = false;               ///< for the level's own use
    bool isIntroBoosterSelected = false;        ///< one was picked on the card, and is not yet enabled
    GVBoosterType introBoosterType = BoosterNone;
    bool startsWith(GVBoosterType type) const { return isIntroBoosterSelected && introBoosterType == type; }

    // Pictures, sounds, texts and brains (boxes: FullBoundingBox.h)
    /// A picture that stands by its middle, or by another anchor.
    static Sprite* addPicture(Node* parent, const std::string& name, int z, Vec2 position, float scale = 1, Vec2 anchor = {0.5f, 0.5f});
    static void playEffect(const std::string& file);
    void collectBrain(Node* brain);             ///< hides it; a copy flies to the top bar and counts there
    void brainCollectAnimation(Vec2 position, float rotation = 0, float delay = 0.25f);     ///< the copy alone
    static constexpr int flyingBrainTag = 9898151;
    int bonusLevelBrains = 0;                   ///< found in the bonus level, which pays them all
    void animateText(const std::string& text);  ///< big and gold, for a moment
    void setCounterText(const std::string& text, int value);   ///< "text: value" at the top of the window
    void addCounterWithText(const std::string& text, int value);
    GVCustomSprite* counterBox() const;         ///< null before the first text
    static float randomFloat(float low, float high);

    /// Holds the world while a hand shows the player what to do: the level's own timers and what it adds from here on
    /// keep running. A pause in between changes nothing of that.
    void pauseEverthingOnScreen();
    void resumeEverythingOnScreen();

    bool isPaused = false;
    GVLevelTutorialView* tutorialView = nullptr;    ///< the card; null in a level that was entered without a life
    GVInGameTopBar* inGameTopBar = nullptr;     ///< from the first `levelStart` on
    GVGamePauseScreen* pauseScreen = nullptr;   ///< likewise
    GVGameWinScreen* winScreen = nullptr;       ///< once the level is won

    // Seldom needed
    void addLostScreen();                       ///< for a `levelLost` that pauses and takes the life by itself
    void addDelayToRespawnFromLostScreen();     ///< gives a life back and closes the lost screen
    void addBrainWithRect(const Rect& rect);    ///< counts a brain that flies from here, in world space, along the top bar
    DrawNode* debugDrawNode = nullptr;          ///< a level that debugs adds it
    void drawDebugRect(const Rect& rect, float borderWidth, ColorF borderColor);

protected:
    void onEnter() override;
    void onExit() override;

    // What the player chooses on the screens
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

private:
    template <class Screen> Screen* attach(int z);
    void addInGameTopBar();
    void addPauseScreen();
    void addTutorialScreen();
    void addLifeScreen();
    void addLevelQuitScreenForHome() { addLevelQuitScreen(true); }
    void addLevelQuitScreenForRestart() { addLevelQuitScreen(false); }
    void addLevelQuitScreen(bool isForHome);
    void addBoosterPurchase(GVBoosterType type);
    void enableBooster(GVBoosterType type);
    void stopShieldLook();

    void backKeyReleased();
    void enableBackKey() { isBackKeyEnabled = true; }
    void playMusic();
    void decide(void (GVLevel::*outcome)(), float delay);
    bool endRun();
    void reopenRun();
    void loseLife();
    void restartOrShowLifeScreen();
    void leaveForMap();
    void askToWaitForBonusLevel();
    void shouldShowPurchaseMenu(const Details& details);
    Node* createMeter(GVBoosterType type);
    Node* createRing(GVBoosterType type);
    std::vector<Node*> worldNodes() const;

    // Null until they are first shown
    GVGameLostScreen* lostScreen = nullptr;
    GVLifeScreen* lifeScreen = nullptr;
    GVLevelQuitScreen* quitScreen = nullptr;

    bool isBackKeyEnabled = false;
    bool shieldShows = false;                   ///< on the hero
    bool touchArmed = false;
    bool decided = false;
    bool ended = false;                         ///< the outcome shows
    std::vector<Kept<Node>> heldNodes;
    Kept<KeyListener> keyboardListener;
    Kept<TouchListener> touchListener;
    Kept<TiltListener> accelerometerListener;
};
