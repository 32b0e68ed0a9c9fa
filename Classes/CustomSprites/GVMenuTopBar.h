#pragma once

#include "CustomSprites/GVLivesRow.h"
#include "CustomSprites/GVTutorialGuide.h"

class GVMenuTopBarDelegate {
public:
    virtual void menuTopBarButtonSelected() {}
    virtual void menuTopBarPlusButtonSelected() {}
    virtual void menuTopBarAddLifeButtonSelected() {}
};

/// The lives on the map, the time until the next one, and the way into the lives shop. The one bar goes from map to
/// map: each attaches it first, then sets itself as the delegate and starts it.
class GVMenuTopBar : public GVCustomSprite, public GVTutorialGuide {
public:
    GVMenuTopBar();
    static GVMenuTopBar* getInstance(GVMenuTopBarDelegate* delegate);
    static GVMenuTopBar* create();
    void setDelegate(GVMenuTopBarDelegate* newDelegate) { delegate = newDelegate; }

    void startTimer() { startUpdate(); }
    void stopUpdate() { Node::stopUpdate(); }
    void showLives(bool visible) { livesRow->setVisible(visible); }
    void showPlusButton() { plusButton->show(); }
    void hidePlusButton() { plusButton->hide(); }
    void resetTopBar();                         ///< for another maximum of lives
    void playLostLifeAnimation();

    /// Points at the plus button; a tap on it ends that.
    void viewLivesShopTutorial();
    void playScaleAnimation();
    void stopScaleAnimation();

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void update(float seconds) override;
    void onExit() override;

private:
    void setupTimerView(const Rect& row);
    void updateTimer();

    GVMenuTopBarDelegate* delegate = nullptr;
    GVLivesRow* livesRow = nullptr;
    GVButton* plusButton = nullptr;
    GVCustomSprite* timerBox = nullptr;
    Label* timerLabel = nullptr;
};
