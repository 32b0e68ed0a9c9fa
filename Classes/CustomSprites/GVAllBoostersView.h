#pragma once

#include "CustomSprites/GVBoosterButton.h"

#include <array>

class GVAllBoostersViewDelegate {
public:
    virtual void allBoostersViewSelectedBoosterType(GVBoosterType) {}           ///< one in stock
    virtual void allBoostersViewSelectedBoosterNotAvailable(GVBoosterType) {}   ///< one to buy first
    virtual void allBoosterViewSelectedBoosterLocked(GVBoosterType) {}          ///< a faded one
};

/// All boosters with the player's stock, in two rows of four; the first cell is empty. It only reports a tap: the
/// stock is its delegate's business. It listens between `show` and `hide`, while nothing lies over the screen that
/// holds it.
class GVAllBoostersView : public GVCustomSprite {
public:
    static GVAllBoostersView* createWithRect(const Rect& rect);
    GVAllBoostersViewDelegate* delegate = nullptr;

    void show() override;
    void hide() override;
    void refreshBoosters();                     ///< reads the stock again
    void updateBoostersForLevel(int levelId);   ///< fades what the level doesn't allow
    void setBoosterAvailable(GVBoosterType type, bool available);

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

private:
    std::array<GVBoosterButton*, 8> buttons{};  ///< by booster type
};
