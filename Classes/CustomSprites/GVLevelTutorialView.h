#pragma once

#include "CustomSprites/GVBoosterButton.h"
#include "CustomSprites/GVScreen.h"
#include "GVLevelData.h"

class GVLevelTutorialViewDelegate {
public:
    virtual void levelTutorialViewPlayButtonClicked() {}
    virtual void levelTutorialViewHomeButtonClicked() {}    ///< the view goes to the map itself
    virtual void levelTutorialViewBoosterSelected(GVBoosterType) {}
    virtual void levelTutorialViewBoosterUnSelected(GVBoosterType) {}
};

/// A level's card: title, tip, tutorial pictures, and a choice of boosters to start with. The map shows it without a
/// delegate while it opens the level; the level then goes on with the same card and starts on Play.
///
/// A booster without stock asks for the purchase screen ("ShowIAP"); the card waits for "ShowPlayButton".
class GVLevelTutorialView : public GVSharedScreen<GVLevelTutorialView, GVLevelTutorialViewDelegate> {
public:
    /// The flags count only at the first call. A compact card is lower and offers no boosters; the backdrop covers
    /// text and pictures until the first touch.
    static GVLevelTutorialView* getInstance(GVLevelTutorialViewDelegate* delegate, bool compactMode, bool showBackdrop);
    static GVLevelTutorialView* create(bool compactMode, bool showBackdrop);

    void setLevel(int levelId);                 ///< fills the card and leaves it at scale 0 for `animateIn`
    /// For the level that attached the view: shows the current level's card, unless the map has done so.
    void fillForCurrentLevel();
    void show() override;
    void hide() override;

    void showPlayButton();                      ///< and Home
    void hidePlayButton();
    void animateIn();
    void animateOut();
    void backgroundFadeOut();                   ///< lets the level shine through
    void animateLoading();                      ///< "Loading..." in place of boosters and buttons
    void stopAnimateLoading();

    /// Picks the booster, puts it back, or asks for it to be sold. Without a delegate the pick is reported once there is one.
    void checkAndUseBooster(GVBoosterType type);

    bool onTouchBegan(const Touch& touch) override;

protected:
    void backKeyReleased() override;
    bool answersBackKey() const override { return GVScreen::answersBackKey(); }     ///< also while the map loads a level

private:
    void initialize() override;
    void addLabels();
    void addPlayButton();
    void resetButtons();
    Rect pictureBox() const;
    void addLevelIntroImage(const GVLevelData* level);
    void addBoosterButtons(const GVLevelData::BoostersAvailable& boosters);

    void displayPlayButton();
    void updateVisibleBoosters();
    void showLoading(bool loading);
    GVBoosterButton* selectedBooster() const;
    void giveBack(GVBoosterButton* booster);
    void reportLater(size_t slot, float seconds);
    void reportPick(size_t slot);
    void btnBooster1Scheduled() { reportPick(0); }
    void btnBooster2Scheduled() { reportPick(1); }
    void btnBooster3Scheduled() { reportPick(2); }

    Sprite* panelBackdrop = nullptr;
    Label* titleLabel = nullptr;
    Label* tipLabel = nullptr;
    Label* secondTipLabel = nullptr;
    Label* selectBoostersLabel = nullptr;
    Label* loadingLabel = nullptr;
    GVButton* playButton = nullptr;
    GVButton* homeButton = nullptr;
    std::array<GVBoosterButton*, 3> boosterButtons{};   ///< null before the first `setLevel`
    Vec2 popupScale;                            ///< of the background in full size
    bool compactMode = false;
    int shownLevel = -1;
};
