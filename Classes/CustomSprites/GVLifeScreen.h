#pragma once

#include "CustomSprites/GVPurchase.h"
#include "CustomSprites/GVScreen.h"

class GVLifeScreenDelegate {
public:
    virtual void lifeScreenHomeButtonSelected() {}
    virtual void lifeScreenPlayButtonSelected() {}
};

/// Stands between the player and a level while he has no life. It counts down to the next one and sells them all; as
/// soon as there is one, Mox rises and Play appears.
class GVLifeScreen : public GVSharedScreen<GVLifeScreen, GVLifeScreenDelegate>, public GVPurchase {
public:
    GVLifeScreen() : GVPurchase(this) {}

    void show() override;
    void hide() override;
    void showHomeButton() { homeButton->setVisible(true); }
    void startTimer() { startUpdate(); }        ///< after each `addToParent`; `show` does it as well
    void stopTimer();                           ///< the countdown shows zero; a life still makes Mox rise
    void restartTimer() { isTimerRunning = true; }

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void update(float seconds) override;
    void backKeyReleased() override;
    bool answersBackKey() const override { return delegate; }   ///< also under a box

private:
    void addTimer(float top);
    void addBoosterIAPItem();
    void addInfoToContainer(Sprite* button);
    void addHomeButton();
    void resetButtons();
    void resetAllPositions();
    void playRebornAnimation();

    /// What goes when Mox rises, or comes then, and how long that takes.
    struct Fade { Node* part; float seconds; };
    std::vector<Fade> leaving;
    std::vector<Fade> coming;

    GVCustomSprite* timerBox = nullptr;
    Label* timerLabel = nullptr;
    Sprite* purchaseButton = nullptr;
    GVButton* homeButton = nullptr;
    GVButton* playButton = nullptr;
    bool isWaitingForLife = false;
    bool isTimerRunning = false;
};
