#pragma once

#include "CustomSprites/GVCustomSprite.h"

/// The player's coins and brains. It exists once for the whole game: each owner places it, attaches it with
/// `addToParent` and starts it.
class GVStatsBar : public GVCustomSprite {
public:
    static GVStatsBar* getInstance();
    static GVStatsBar* create();

    void startTimer() { startUpdate(); }        ///< shows the stored totals from here on, until `stopUpdate`

    void initialize() override;
    bool onTouchBegan(const Touch&) override { return true; }

protected:
    void update(float seconds) override;

private:
    Label* coinLabel = nullptr;
    Label* brainLabel = nullptr;
};
