#pragma once

#include "CustomSprites/GVAllBoostersView.h"
#include "CustomSprites/GVConfirmationBox.h"
#include "CustomSprites/GVScreen.h"
#include "CustomSprites/GVShopScreenDelegate.h"
#include "CustomSprites/GVSoundSwitches.h"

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
                          public GVConfirmationBoxDelegate,
                          public GVSoundSwitches {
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
    std::string ownMusic() const override;
    void tell(const std::string& title, const std::string& message);

    GVAllBoostersView* boosters = nullptr;
    GVButton* homeButton = nullptr;
    GVButton* restartButton = nullptr;
    GVButton* resumeButton = nullptr;
    bool skipsNextTouch = false;
};
