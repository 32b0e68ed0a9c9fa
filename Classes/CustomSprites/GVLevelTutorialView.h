#pragma once

#include "CustomSprites/GVBoosterButton.h"
#include "CustomSprites/GVScreen.h"

#include <array>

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
    /// The flags count only at the first call. The compact card is lower and offers no boosters; the backdrop covers
    /// text and pictures until the first touch.
    static GVLevelTutorialView* getInstance(GVLevelTutorialViewDelegate* delegate, bool compactMode, bool showBackdrop);
    static GVLevelTutorialView* create(bool compactMode, bool showBackdrop);

    void setLevel(int levelId);                 ///< fills the card and leaves it at scale 0 for `animateIn`
    /// Shows the current level's card, unless it already stands there.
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
    void resetButtons();
    void updateVisibleBoosters();

    bool onTouchBegan(const Touch& touch) override;
};
