#pragma once

#include "CustomSprites/GVAllBoostersView.h"
#include "CustomSprites/GVConfirmationBox.h"
#include "CustomSprites/GVScreen.h"
#include "CustomSprites/GVShopScreenDelegate.h"

class GVGamePauseScreenDelegate {
public:
    virtual void gamePauseScreenBoosterSelectedWithType(GVBoosterType) {}   ///< taken from the stock already, after Resume
    virtual void gamePauseScreenResumeButtonSelected() {}
    virtual void gamePauseScreenRestartButtonSelected() {}
    virtual void gamePauseScreenHomeButtonSelected() {}
    virtual void gamePauseScreenBoosterNotAvailableSelectedWithType(GVBoosterType) {}   ///< none in stock
};

/// What a paused level shows: all boosters, the way home, a new start, and the switches for music and sound.
class GVGamePauseScreen : public GVSharedScreen<GVGamePauseScreen, GVGamePauseScreenDelegate>,
                          public GVAllBoostersViewDelegate,
                          public GVShopScreenDelegate,
                          public GVConfirmationBoxDelegate {
public:
    void updateLevelType(int levelId);          ///< offers only what this level allows
    std::string music;                          ///< what its switch plays, where that is not the catalogue's
    void show() override;
    void hide() override;

    /// For the level's own boxes over this screen.
    void disableTouches();
    void enableTouches();
    /// A booster at work is not offered a second time.
    void disableBoosterButton(GVBoosterType type);
    void enableBoosterButton(GVBoosterType type);   ///< unless the level locks it

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;
    void allBoostersViewSelectedBoosterType(GVBoosterType type) override;
    void allBoostersViewSelectedBoosterNotAvailable(GVBoosterType type) override;
    void allBoosterViewSelectedBoosterLocked(GVBoosterType type) override;
    void confirmationBoxAcceptSelected() override { enableTouches(); }
    void confirmationBoxDeclineSelected() override { enableTouches(); }

protected:
    void backKeyReleased() override;

private:
    void addMenuButtons();
    void addSoundButtons();
    void resetButtons();
    void showSoundButtons();
    void musicOnButtonClicked();
    void musicOffButtonClicked();
    void soundOnButtonClicked();
    void soundOffButtonClicked();
    void tell(const std::string& title, const std::string& message);

    GVAllBoostersView* boosters = nullptr;
    GVButton* homeButton = nullptr;
    GVButton* restartButton = nullptr;
    GVButton* resumeButton = nullptr;
    // Each shows the present state; a tap changes it.
    Sprite* musicOff = nullptr;
    Sprite* musicOn = nullptr;
    Sprite* soundOff = nullptr;
    Sprite* soundOn = nullptr;
    bool skipsNextTouch = false;
};
