#pragma once

#include "CustomSprites/GVScreen.h"

class GVLevelQuitScreenDelegate {
public:
    virtual void levelQuitScreenHomeButtonSelected(bool isForHome) { (void)isForHome; }     ///< Yes
    virtual void levelQuitScreenCancelButtonSelected() {}
};

/// Asks whether leaving the level, or starting it again, is worth a life. The life is its owner's business.
class GVLevelQuitScreen : public GVSharedScreen<GVLevelQuitScreen, GVLevelQuitScreenDelegate> {
public:
    bool isForHome = true;                      ///< false for a restart; set it before `show`

    void showHomeButton();                      ///< brings the buttons back after the last answer
    void show() override;
    void hide() override;

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void update(float seconds) override;
    void backKeyReleased() override;

private:
    void animateLive1();
    void burst();
    void resetAllPositions();
    Vec2 lifeRest() const;

    Label* titleLabel = nullptr;
    Sprite* lifeSprite = nullptr;
    GVButton* homeButton = nullptr;             ///< Yes
    GVButton* cancelButton = nullptr;
    Touch openingTouch;                         ///< a double tap on Home or Restart is no answer
};
