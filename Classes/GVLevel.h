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
#include "GVCountdowns.h"
#include "GVLevelOptions.h"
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
    bool init() override;
    int getLevelType() const;                   ///< of the level chosen on the map; 0 for one that the catalogue doesn't know
    float getBestPossibleTime() const;
    GVLevelOptions options;

    // Life cycle
    /// On entering the stage: the card with the start boosters, or the life screen. The base's may run before that, too.
    virtual void levelSetup();
    /// A run begins: music, top bar and clock. The override puts the values of the run at their start and sends the first
    /// enemies. Then the level hears touches and tilt, and `update` is called in each step.
    virtual void levelStart();
    /// Under the pause screen and the outcome's: cancels the level's touches, and holds the clock and all at every depth.
    virtual void levelPause();
    virtual void levelResume();                 ///< all is as the pause found it
    /// Ends the old run with its outcome, boosters and holds, and all actions and timers of the level itself; then come
    /// `clearRun` and `levelStart`. A level that was entered without a life starts this way, too.
    void levelRestart();
    virtual void clearRun() {}                  ///< removes what a run has left in the world, and puts the rest back
    bool isPaused = false;

    // Outcome. The first one decides the run, also while it is still to come; only a restart or a rescue opens it again.
    // Neither a hold nor the level's `stopActions` and `cancelTimers` reach it.
    void win(float delay = 0);                  ///< `levelWon` after so many seconds
    void lose(float delay = 0);
    /// A fall. If shield or potion is on when it falls due, `save` is called and the run goes on; else it is lost then.
    void loseUnlessSaved(float delay, std::function<void()> save);
    bool isLossOpen() const { return outcome == Outcome::lossOpen; }    ///< `win` and `lose` do nothing meanwhile
    bool isDecided() const { return outcome != Outcome::open && !isLossOpen(); }

    // Holds: the world waits for the move that a hand or a phone shows. What is added afterwards runs, and the level still
    // hears touches and tilt. They outlast a pause, and end at a restart, with the hint and with the next booster.
    enum class Clock { runs, stands };
    void hold(Node* node) { holds.addAll(node); }   ///< with all below it
    void pauseEverthingOnScreen(Clock clock = Clock::runs);     ///< holds all of the world, but not the level's own timers
    void holdTimers();                          ///< the level's own update, timers and actions, and the boosters' times
    void holdClock();                           ///< alone, with the boosters' times
    void showCue(Node* cue, int z = 100);       ///< what shows the move: it goes with the holds, and when another one comes
    Node* shownCue() const { return cue && cue->parent() == this ? cue : nullptr; }
    void resumeEverythingOnScreen();            ///< ends them all
    bool isHolding() const { return !holds.isEmpty(); }

    // Input, from `levelStart` on. Nothing is heard during a pause, nor the touch that ends it.
    void removeTouchListener();                 ///< until the next run: fingers that are down are cancelled
    void lockPauseButton(bool locked = true);   ///< until a restart, a rescue or a save; the back key still pauses
    virtual bool onTouchBegan(const Touch&) { return true; }    ///< whether the level follows this finger
    virtual void onTouchMoved(const Touch&) {}
    virtual void onTouchEnded(const Touch&) {}
    virtual void onTouchCancelled(const Touch&) {}  ///< also by a pause or an outcome's screen
    virtual void onAcceleration(Vec2) {}        ///< in g, every 1/30 s

    // Boosters. The base keeps their stock, flags, icons and times, and shows them on the hero; overrides add what they do
    // here. One that comes during play or after a loss ends the others first.
    Grubwick* hero = nullptr;                   ///< wears the glow and the rocket; null where the level shows them otherwise
    virtual void addBoosterToLevel(GVBoosterType type);     ///< one that was paid for and accepted
    /// Those that are on, the opening hand and all holds. `comingBooster` tells for which; at a restart it is none.
    virtual void disableAllBoosters();
    virtual void enableRespawn();               ///< resumes a lost level; the override first puts Mox where he can go on
    virtual void enableRocket();                ///< until the level disables it
    virtual void disableRocket();
    virtual void enableShield();                ///< until it is used up
    virtual void disableShield();
    virtual void enablePotion();                ///< for the time in `options`
    virtual void disablePotion();
    virtual void enableSloMo();                 ///< likewise
    virtual void disableSloMo();
    virtual void enableQuestion();              ///< the hint, until the level disables it
    virtual void disableQuestion();             ///< and the holds, with their cue
    /// Whether this one could begin now. If not, it waits with its icon shown, and is asked for in each step; one that ends
    /// before it has begun goes back to the stock. Respawn and Skip never wait.
    virtual bool canBegin(GVBoosterType /*type*/) const { return true; }
    GVBoosterType waitingBooster() const { return waiting; }
    /// For one that has turned out useless: disables it if it is on, and puts it back into the stock unless it was free.
    void returnBooster(GVBoosterType type);
    /// In the first second of a hint that was paid for: nobody has seen it yet, so no tap and no tilt may end it.
    bool isHintNew() const;
    void boosterShieldUsed(float seconds = 0, ShieldEnding ending = {});    ///< by a hit: it goes on for so long
    bool isShieldUsed() const;                  ///< and in those last moments
    void protect(float seconds);                ///< sets the potion's flag for a while, without icon and glow
    /// A silent time that is no potion, and that no booster and no shorter grace ends; 0 ends it. A hint that was paid for
    /// leaves a second of it, and slow motion brings one at both ends: ask `hasGrace` wherever Mox is hit.
    void grantGrace(float seconds);
    bool hasGrace() const;

    bool isHintActive = false;
    bool isPotionActive = false;
    bool isShieldActive = false;
    bool isSlowMotionActive = false;
    bool isRocketActive = false;
    bool isRespawnActive = false;               ///< for the level's own use

    // The start booster, picked on the card. It begins when `levelStart` is through, unless the level calls for it earlier.
    // It may have to wait like any other.
    void enableStartBooster();                  ///< does nothing without one, and the second time
    bool hasStartBooster() const { return introBoosterType != BoosterNone; }    ///< until the first restart
    bool startsWith(GVBoosterType type) const { return introBoosterType == type; }
    bool isIntroBoosterSelected = false;        ///< it is not yet enabled
    GVBoosterType introBoosterType = BoosterNone;

    /// The icon at the lower right that shows a booster at work; the pause screen doesn't offer it meanwhile.
    void addBoosterButtonAnimation(GVBoosterType type);
    void removeBoosterButtonAnimation(GVBoosterType type);
    void setPotionProgress(float percent, float duration);     ///< of the meter added last

    // Pictures, sounds, texts and brains (boxes: FullBoundingBox.h)
    /// A picture that stands by its middle, or by another anchor.
    static Sprite* addPicture(Node* parent, const std::string& name, int z, Vec2 position, float scale = 1, Vec2 anchor = {0.5f, 0.5f});
    static void playEffect(const std::string& file);
    void collectBrain(Node* brain);             ///< hides it; a copy flies to the top bar and counts there
    Node* brainCollectAnimation(Vec2 position, float rotation = 0, float delay = 0.25f);    ///< the copy alone
    static Action* brainFlight();               ///< its way to the top bar, where it swells
    /// For what flies to a counter: to be called as it arrives. If the run is won before that, it counts then.
    std::function<void()> onArrival(std::function<void()> counted);
    static constexpr int flyingBrainTag = 9898151;
    static constexpr const char* passingName = "passing effect";       ///< of nodes, at any depth, that a restart removes
    static constexpr int counterTag = 9898150, textTag = 9898152;
    int bonusLevelBrains = 0;                   ///< found in the bonus level, which pays them all
    static Label* createGoldText(const std::string& text, float fontSize, Vec2 middle);
    void animateText(const std::string& text);  ///< big and gold, for a moment
    void textAnimation();                       ///< the last such text from its beginning, while it shows
    void setCounterText(const std::string& text, int value);   ///< "text: value" at the top of the window
    void addCounterWithText(const std::string& text, int value);    ///< in a new box
    GVCustomSprite* counterBox() const;         ///< null before the first text
    static float randomFloat(float low, float high);

    GVLevelTutorialView* tutorialView = nullptr;    ///< the card; null in a level that was entered without a life
    GVInGameTopBar* inGameTopBar = nullptr;     ///< from the first `levelStart` on
    GVGamePauseScreen* pauseScreen = nullptr;   ///< likewise
    GVGameWinScreen* winScreen = nullptr;       ///< once the level is won; `levelWon` may give it other figures afterwards

    // Seldom needed
    void addDelayToRespawnFromLostScreen();     ///< gives a life back and closes the lost screen
    void addBrainWithRect(const Rect& rect);    ///< counts a brain that flies from here, in world space, along the top bar
    DrawNode* debugDrawNode = nullptr;          ///< a level that debugs adds it
    void drawDebugRect(const Rect& rect, float borderWidth, ColorF borderColor);

protected:
    ~GVLevel() override;

    void startRun();                            ///< `levelStart`, touches, tilt and `update`; for a Play button of the level's own

    // What a level overrides, and never calls
    virtual void levelWon();                    ///< shows the win screen; brains in the air are counted before it
    virtual void levelLost();                   ///< takes a life and shows the lost screen
    /// For a `levelWon` that has figures of its own, in place of the base's.
    void levelWonWithModifiedDetails(int elapsedSeconds, int brainsFound, int coinOverride, int levelId, float bestPossibleTime);

    /// Asked before anything else ends; what is refused goes back to the stock. A decided run refuses all but Skip
    /// without asking. During a fall the base's takes only shield and potion.
    virtual bool acceptsBooster(GVBoosterType type) const;
    virtual bool outlasts(GVBoosterType /*running*/, GVBoosterType /*coming*/) const { return false; }
    virtual void boosterTimeIsUp(GVBoosterType type);   ///< potion or slow motion that nothing cut short: disables it
    virtual void showShield(bool shown);        ///< its glow, on the hero
    virtual void showPotion(bool shown);        ///< likewise
    virtual void removeOpeningHand() {}         ///< for any booster taken in play and any restart, also when none shows
    GVBoosterType comingBooster = BoosterNone;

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
    enum class Outcome { open, lossOpen, winning, losing, shown };

    void setAtStake(bool atStake);
    template <class Screen> Screen* attach(int z);
    void addInGameTopBar();
    void addPauseScreen();
    void addTutorialScreen();
    void addLifeScreen();
    void addWinScreen();
    void addLostScreen();
    void addLevelQuitScreenForHome() { addLevelQuitScreen(true); }
    void addLevelQuitScreenForRestart() { addLevelQuitScreen(false); }
    void addLevelQuitScreen(bool isForHome);
    void addBoosterPurchase(GVBoosterType type);

    void offerBooster(GVBoosterType type);
    void enableWhenReady(GVBoosterType type);
    void enableBooster(GVBoosterType type);
    void returnWaitingBooster();
    void disableIfOn(GVBoosterType type);
    void boosterEnded(GVBoosterType type);
    void returnStartBooster();
    float boosterSeconds(GVBoosterType type) const { return type == BoosterPotion ? options.potionSeconds : options.sloMoSeconds; }
    void startBoosterTime(GVBoosterType type);
    void stopShieldLook();
    Node* createMeter(GVBoosterType type);
    Node* createRing(GVBoosterType type);
    static bool isBoosterIcon(const Node* node);

    void whenDue(float delay, const std::function<void()>& due);
    bool endRun(Outcome coming);
    void reopenRun();
    void countArrivals();
    void loseLife();

    void holdUnderScreen();
    void holdBoosterTimes();
    void addTouchListener();
    void addAccelerometerListener();
    void removeAccelerometerListener();
    void enableInput(bool enabled);
    void backKeyReleased();
    void delayBackKey();
    void playMusic();
    void restartOrShowLifeScreen();
    void leaveForMap();
    void askToWaitForBonusLevel();
    void shouldShowPurchaseMenu(const Details& details);

    // Null until they are first shown
    GVGameLostScreen* lostScreen = nullptr;
    GVLifeScreen* lifeScreen = nullptr;
    GVLevelQuitScreen* quitScreen = nullptr;

    Outcome outcome = Outcome::open;
    // The base's own timers, out of reach of the level's
    enum RunTime { outcomeDue = 1, backKeyDelay, boosterWait, newHint };
    GVCountdowns* runTimes = nullptr;           ///< by `RunTime`: only a screen holds them
    GVCountdowns* boosterTimes = nullptr;       ///< by booster type
    Hold screenHold;
    Hold holds;                                 ///< the level's
    bool clockStands = false;                   ///< with them
    Kept<Node> cue;
    GVBoosterType waiting = BoosterNone;
    std::vector<std::shared_ptr<std::function<void()>>> arrivals;   ///< still to come; those that came are empty
    bool isPaid[BoosterEmpty + 1] = {};         ///< by booster type: the one that is on came from the stock
    bool isPauseButtonLocked = false;
    bool shieldShows = false;
    bool potionShows = false;
    Kept<Node> textAnimationNode;
    Kept<KeyListener> keyboardListener;
    Kept<TouchListener> touchListener;
    Touch startingTouch;                        ///< the last one before the level began or went on
    Kept<TiltListener> accelerometerListener;
};
