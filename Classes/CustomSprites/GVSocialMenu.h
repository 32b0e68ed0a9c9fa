#pragma once

#include "CustomSprites/GVButton.h"

class GVSocialMenuDelegate {
public:
    virtual void socialMenuFBButtonSelected() {}
    virtual void socialMenuTWButtonSelected() {}
    virtual void socialMenuGCButtonSelected() {}    ///< the leaderboard
};

/// Three buttons to share a won run. They drop in and then pulse, each at its own pace. The menu only reports taps.
class GVSocialMenu : public GVCustomSprite {
public:
    static GVSocialMenu* getInstance(GVSocialMenuDelegate* delegate);
    static GVSocialMenu* create();
    void setDelegate(GVSocialMenuDelegate* newDelegate) { delegate = newDelegate; }

    void showButtons();
    void hideButtons();
    void animateButtons();
    // These end the pulse at the full size.
    void stopAnimateButtons() { stopAnimateTW(); stopAnimateFB(); stopAnimateGC(); }
    void stopAnimateTW() { stopPulse(twitterButton); }
    void stopAnimateFB() { stopPulse(facebookButton); }
    void stopAnimateGC() { stopPulse(leaderboardButton); }

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void onExit() override { delegate = nullptr; }

private:
    GVButton* addButton(int index, const char* icon);
    static void stopPulse(GVButton* button);

    GVButton* twitterButton = nullptr;
    GVButton* facebookButton = nullptr;
    GVButton* leaderboardButton = nullptr;
    GVSocialMenuDelegate* delegate = nullptr;
};
