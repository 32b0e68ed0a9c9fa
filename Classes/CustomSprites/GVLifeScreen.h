#pragma once

#include "CustomSprites/GVScreen.h"

class GVLifeScreenDelegate {
public:
    virtual void lifeScreenHomeButtonSelected() {}
    virtual void lifeScreenPlayButtonSelected() {}
};

/// Stands between the player and a level while he has no life. It counts down to the next one and sells all of them;
/// as soon as there is one, Mox rises and Play appears.
class GVLifeScreen : public GVSharedScreen<GVLifeScreen, GVLifeScreenDelegate> {
public:
    void show() override;
    void hide() override;
    void showHomeButton();
    void startTimer() { startUpdate(); }        ///< after each `addToParent`

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;
};
