#pragma once

#include "CustomSprites/GVBoosterIAPItem.h"
#include "CustomSprites/GVPurchase.h"
#include "CustomSprites/GVScreen.h"
#include "CustomSprites/GVShareCard.h"
#include "CustomSprites/GVTutorialGuide.h"

class GVMoreLifeScreenDelegate {
public:
    virtual void moreLifeScreenHomeButtonSelected() {}
};

/// The lives shop: it sells lives, and gives some for posts on two social networks. Its first visit is explained.
class GVMoreLifeScreen : public GVSharedScreen<GVMoreLifeScreen, GVMoreLifeScreenDelegate>, public GVPurchase, public GVTutorialGuide {
public:
    GVMoreLifeScreen() : GVPurchase(this), GVTutorialGuide(this, {.fontHeight = 0.0675f}) {}

    void show() override;
    void hide() override;
    void showHomeButton() { homeButton->setVisible(true); }
    /// How many posts have each earned a life and room for it. Whoever asks, at Home, credits them: they count once.
    int takeCapacityRewards();

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

protected:
    void update(float seconds) override;
    void backKeyReleased() override;
    bool answersBackKey() const override { return GVSharedScreen::answersBackKey() || (delegate && isStoreBusy()); }

private:
    void animateLive();

    // The tutorial (GVMoreLifeScreenTutorial.cpp)
    void startTutorialAnimation();
    void explain(int step);
    void say(const char* message, const Sprite* row, float rise, Vec2 offset);
    void sayLastWords();
    void cutLastWords();                        ///< who leaves during them has seen it all
    void finishTutorial();

    GVBoosterIAPItem* lifePurchaseCard = nullptr;
    Sprite* fullBarBottom = nullptr;            ///< in place of the button that sells lives
    bool lifeCardFront = true;                  ///< it shows what it sells, not its text
    GVShareCard* facebookCard = nullptr;
    GVShareCard* twitterCard = nullptr;
    GVButton* homeButton = nullptr;
};
