#pragma once

#include "CustomSprites/GVBoosterIAPItem.h"
#include "CustomSprites/GVPurchase.h"
#include "CustomSprites/GVShopPage.h"

class GVBuyIAPScreenDelegate {
public:
    virtual void buyIAPScreenBackButtonSelected() {}
    virtual void buyIAPScreenCancelButtonSelected() {}
};

/// The shop's page of one category: a row of cards to scroll, each with two packages to buy. While the shop's tutorial
/// is due there is only the first card, and the page explains it.
class GVBuyIAPScreen : public GVSharedScreen<GVBuyIAPScreen, GVBuyIAPScreenDelegate, GVShopPage>, public GVPurchase, public GVTutorialGuide {
public:
    GVBuyIAPScreen() : GVPurchase(this), GVTutorialGuide(this, {.messagePlace = {0.059f, 0.3f}}) {}

    void setScreenType(GVBoosterCategoryType type);     ///< before each `show`
    void show() override;
    void hide() override;

    void topNavBarLeftButtonSelected() override;
    void topNavBarRightButtonSelected() override;

    void buyIAPWithPackage(const GVIAPPackage* package);
    void confirmationBoxAcceptSelected() override;
    void confirmationBoxDeclineSelected() override;

    /// What a store library reports. Goods are credited with their payment, so at most the numbers are new.
    void updateGoodBalance() { reloadData(); }

    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch&) override { logLine("Touch Cancelled onTouchMoved"); }
    void onTouchEnded(const Touch& touch) override;

protected:
    bool answersBackKey() const override { return GVSharedScreen::answersBackKey() || isStoreBusy(); }

private:
    void setLocked(bool locked);                ///< while a box asks
    void reloadData();

    // The tutorial (GVBuyIAPScreenTutorial.cpp)
    enum Step { infoStep = 2, turnedStep, moneyStep, brainsStep, wayBackStep };
    void checkTriggerTutorial();
    void continueTutorial(const Touch& touch);
    void pointAtInfoButton(const std::string& message, Vec2 offset);
    void tellMoneyPrice(const Touch& touch);
    void tellBrainsPrice();
    bool canPayBrains() const;
    void showWayBack(const std::string& message);

    ScrollView* scrollView = nullptr;
    std::vector<GVBoosterIAPItem*> items;       ///< the cards, from left to right
    bool isScrolled = false;                    ///< by the present touch
};
