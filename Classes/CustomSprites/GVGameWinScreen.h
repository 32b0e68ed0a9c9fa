#pragma once

#include "CustomSprites/GVConfirmationBox.h"
#include "CustomSprites/GVScreen.h"
#include "CustomSprites/GVSocialMenu.h"

#include <array>

class GVGameWinScreenDelegate {
public:
    virtual void gameWinScreenNextLevelButtonSelected() {}
    virtual void gameWinScreenRestartButtonSelected() {}
    virtual void gameWinScreenHomeButtonSelected() {}
};

/// Comes after a won run. Its owner attaches it, hands it the run's figures, and shows it: the figures pay the
/// rewards at once, and showing it opens the next level. The count-up only tells what is already stored.
class GVGameWinScreen : public GVSharedScreen<GVGameWinScreen, GVGameWinScreenDelegate>,
                        public GVSocialMenuDelegate,
                        public GVConfirmationBoxDelegate {
public:
    /// The next figures are the bonus level's: each brain counts, and nothing else. They clear it.
    bool isBonusReward = false;
    /// Pays what the run gained over the level's records, and raises these. An override other than 0 replaces the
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
    void confirmationBoxAcceptSelected() override { enableTouches(); }
    void confirmationBoxDeclineSelected() override { enableTouches(); }

protected:
    void backKeyReleased() override;

private:
    void addScoreLabels();
    void addScoreGroup();
    void addMenuButtons();
    void addSocialMenu();
    void resetButtons();
    void open(const char* caption, bool isBonusLevel);
    void enableTouches();
    void tellThatAllLevelsAreUnlocked();

    // The count-up
    void playScoreAnimation();
    void playScoreAnimationForBonusLevel();
    void restartCount();
    void stopCount();
    Action* countUp(int steps, float seconds, bool clicks);
    void moxIdleAnimation();

    // The rewards
    void updateCoinTotal(int elapsedSeconds, int coinOverride, float bestPossibleTime);
    void updateCoinTotalBonusLevel(int elapsedSeconds);
    void storeRecords(int elapsedSeconds, int coins);
    void addRewardBoard(int newCoins, int newBrains);
    std::string generateSocialMessage() const;

    Node* scoreGroup = nullptr;
    ProgressMeter* scoreDial = nullptr;
    Sprite* mox = nullptr;
    std::array<Sprite*, 3> brains{};            ///< each in its slot
    Label* scoreLabel = nullptr;
    Label* captionLabel = nullptr;
    GVButton* homeButton = nullptr;
    GVButton* restartButton = nullptr;
    GVButton* nextLevelButton = nullptr;
    GVSocialMenu* socialMenu = nullptr;
    Sprite* rewardBoard = nullptr;              ///< null when the run has gained nothing

    int levelId = 0;
    int brainsFound = 0;
    int score = 0;                              ///< the run's coins, or the bonus level's brains
    int shownScore = 0;
    std::string shareMessage;
};
