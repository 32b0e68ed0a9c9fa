#pragma once

#include "CustomSprites/GVBoosterButton.h"
#include "CustomSprites/GVScreen.h"

#include <array>

class GVGameLostScreenDelegate {
public:
    virtual void gameLostScreenRestartButtonClicked() {}
    virtual void gameLostScreenHomeButtonClicked() {}
    virtual void gameLostScreenBoosterSelected(GVBoosterType) {}    ///< in stock, and still to be taken from it
    virtual void gameLostScreenBoosterNotAvailableSelectedWithType(GVBoosterType) {}
};

/// Comes after a lost run: play again, go home, or go on with one of the level's end boosters.
class GVGameLostScreen : public GVSharedScreen<GVGameLostScreen, GVGameLostScreenDelegate> {
public:
    void setLevel(int levelId);                 ///< title and end boosters; before `show`
    void show() override;
    void hide() override;

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void backKeyReleased() override;

private:
    void resetButtons();
    void updateVisibleBoosters();
    void checkAndUseBooster(GVBoosterType type);

    Label* titleLabel = nullptr;
    Label* selectBoostersLabel = nullptr;
    GVButton* homeButton = nullptr;
    GVButton* playAgainButton = nullptr;
    std::array<GVBoosterButton*, 3> boosterButtons{};   ///< null before the first `setLevel`
    int64_t boosterTakenIn = -1;                ///< a step: Skip leaves the screen up until its end
};
