#pragma once

#include "CustomSprites/GVBankScreen.h"
#include "CustomSprites/GVBuyIAPScreen.h"
#include "CustomSprites/GVShopScreenDelegate.h"

/// The shop's first page: three categories, and the way into the bank. It opens the other pages on its own parent and
/// hides while they show. Its owner attaches it where the window shows the parent's origin.
class GVShopScreen : public GVSharedScreen<GVShopScreen, GVShopScreenDelegate, GVShopPage>, public GVTutorialGuide,
                     public GVBankScreenDelegate, public GVBuyIAPScreenDelegate {
public:
    GVShopScreen() : GVTutorialGuide(this, {}) {}

    void show() override;
    void initialize() override;
    bool onTouchBegan(const Touch& touch) override;

    void bankButtonPressed();
    void addBuyScreenWithType(GVBoosterCategoryType category);

    void topNavBarLeftButtonSelected() override;
    void topNavBarRightButtonSelected() override;
    void bankScreenBackButtonSelected() override;
    void bankScreenCancelButtonSelected() override;
    void buyIAPScreenBackButtonSelected() override;
    void buyIAPScreenCancelButtonSelected() override;

protected:
    void backKeyReleased() override;

private:
    struct Tile {
        Sprite* icon = nullptr;
        Sprite* background = nullptr;
        Label* label = nullptr;
    };
    Tile addTile(int column, const char* picture, const char* title);
    static bool isHit(const Tile& tile, Vec2 point);
    template <class Page> void open(Page* page);
    void comeBackFrom(GVShopPage* page);
    void leaveFrom(GVShopPage* page);

    // The tutorial (GVShopScreenTutorial.cpp)
    enum Step { resourcesStep = 4, shoppingStep, bankStep = 9 };
    void checkTriggerTutorial();
    void continueTutorial(Vec2 point);
    void explain(int step);

    Tile resources;
    Tile treasures;
    Tile defences;
    Sprite* infoButton = nullptr;
};
