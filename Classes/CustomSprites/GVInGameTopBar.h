#pragma once

#include "CustomSprites/GVLivesRow.h"

#include <optional>

enum TopBarTimerType : int { TimerCountsDown = -1, TimerCountsUp = 1 };

class GVInGameTopBarDelegate {
public:
    virtual void inGameTopBarPauseButtonSelected() {}
    /// In every step in which the clock is beyond its end time: whoever hears it stops the clock.
    virtual void inGameTopBarTimerLimitReached() {}
};

/// The strip over a running level: the clock, the lives, the brains found and the pause button. It exists once for the
/// whole game; each level attaches it, sets itself as the delegate and resets it.
class GVInGameTopBar : public GVCustomSprite {
public:
    static GVInGameTopBar* getInstance(GVInGameTopBarDelegate* delegate);
    static GVInGameTopBar* create();
    void setDelegate(GVInGameTopBarDelegate* newDelegate) { delegate = newDelegate; }
    /// Of this bar and of all others along the upper edge.
    static float height();

    void resetTopBar();                         ///< for a new run: no brains, and the clock stands at 0

    // The clock, in seconds
    float currentTime = 0;
    void setupTimerStart(float start, TopBarTimerType type);
    void startTime();                           ///< and switches the pause button on
    void stopTime();                            ///< and switches the pause button off
    void pauseTime();                           ///< leaves the pause button on
    void resumeTime() { startTime(); }
    void holdTime(bool held) { isTimeHeld = held; }     ///< under a screen; whether it runs otherwise stays as it is
    void updateTimer(float seconds);
    void setupEndTime(float time) { endTime = time; }
    void setupAnimateTimer(float time) { animateTime = time; }  ///< the clock is red beyond this time
    float setUpdatedTime();                     ///< turns the clock into the time since its start, and gives it
    void resetTimer();

    // Brains
    int brainsFound = 0;
    int coinBonusOverride = 0;                  ///< coins that the win screen gives in place of those for the time; 0 for none
    /// Counts a brain. A sprite that stands on the bar flies into the row of brains and goes; any other is ignored.
    void newBrainFound(Sprite* sprite = nullptr);
    void refreshNumberOfBrains();
    Rect getBrainBarRect() const;               ///< in the bar's space
    void setBrainBarFade(bool fade);
    void setCoinBonusOverride(int coins) { coinBonusOverride = coins; }

    // Lives
    void showLives(bool visible);
    /// Keeps the row of lives up to date from here on. Ends what a lost or a gained life plays there.
    void scheduleLivesUpdate();
    void unscheduleLivesUpdate();
    void refreshNumberOfLives();
    void resetInGameBarLives();                 ///< builds the row anew for another maximum

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void update(float seconds) override;
    void onExit() override;

private:
    void setupTimerView(const Rect& rect);
    void setupLivesView();
    void setupBrainsView(const Rect& box);
    void removeFlyingBrains();
    void setupPauseButton(const Rect& box);
    bool isBeyond(float time) const { return timerType == TimerCountsUp ? currentTime > time : currentTime < time; }

    GVInGameTopBarDelegate* delegate = nullptr;
    bool isTouchEnabled = true;

    TopBarTimerType timerType = TimerCountsUp;
    float startValue = 0;
    bool isTimeHeld = false;
    std::optional<float> endTime;
    std::optional<float> animateTime;
    Label* timerLabel = nullptr;

    GVLivesRow* livesRow = nullptr;
    GVSpriteContainerView* brainsRow = nullptr;
    std::vector<Sprite*> brainIcons;            ///< left to right
    std::vector<Kept<Sprite>> flyingBrains;     ///< of this run, also those that have arrived
    GVSpriteContainerView* pauseRow = nullptr;  ///< the box behind the pause button
};
