#pragma once

#include "CustomSprites/GVButton.h"

class GVSocialMenuDelegate {
public:
    virtual void socialMenuFBButtonSelected() {}
    virtual void socialMenuTWButtonSelected() {}
    virtual void socialMenuGCButtonSelected() {}    ///< the leaderboard
};

/// Three buttons that drop in and then pulse, to share a won run. It only reports the tap.
class GVSocialMenu : public GVCustomSprite {
public:
    static GVSocialMenu* getInstance(GVSocialMenuDelegate* delegate);
    static GVSocialMenu* create();
    void setDelegate(GVSocialMenuDelegate* newDelegate) { delegate = newDelegate; }

    void showButtons();
    void hideButtons();
    void animateButtons();
    void stopAnimateButtons();                  ///< ends the pulse at the full size

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void onExit() override;

private:
    GVButton* facebookButton = nullptr;
    GVButton* twitterButton = nullptr;
    GVButton* leaderboardButton = nullptr;
    GVSocialMenuDelegate* delegate = nullptr;
};
