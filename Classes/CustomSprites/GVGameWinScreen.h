#pragma once

#include "CustomSprites/GVConfirmationBox.h"
#include "CustomSprites/GVScreen.h"
#include "CustomSprites/GVSocialMenu.h"

class GVGameWinScreenDelegate {
public:
    virtual void gameWinScreenNextLevelButtonSelected() {}
    virtual void gameWinScreenRestartButtonSelected() {}
    virtual void gameWinScreenHomeButtonSelected() {}
};

/// Comes after a won run. Its owner attaches it, hands it the run's figures, and shows it: the figures pay the
/// rewards at once, and showing it opens the next level.
class GVGameWinScreen : public GVSharedScreen<GVGameWinScreen, GVGameWinScreenDelegate>,
                        public GVSocialMenuDelegate,
                        public GVConfirmationBoxDelegate {
public:
    /// The next figures are the bonus level's: each brain counts, and nothing else. They clear it.
    bool isBonusReward = false;
    /// Pays what the run gained over the level's records, and stores these. An override other than 0 replaces the
    /// coins for the time. A level may call it again after `show`, with figures of its own.
    void updateScreenWithInfo(int elapsedSeconds, int brainsFound, int coinOverride, int levelId, float bestPossibleTime);

    void show() override;
    void showForBonusLevel();
    void hide() override;

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;
    void socialMenuFBButtonSelected() override;
    void socialMenuTWButtonSelected() override;
    void socialMenuGCButtonSelected() override;
    void confirmationBoxAcceptSelected() override;
    void confirmationBoxDeclineSelected() override;
};
