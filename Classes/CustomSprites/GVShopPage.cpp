/*
 * Builds the common frame of the shop's pages and switches it on and off. A derived page calls
 * `addPage` once while it is being built, because `show` and `hide` use the title bar made there.
 */
#include "CustomSprites/GVShopPage.h"

#include "CustomSprites/GVBankInfoView.h"
#include "GVSingleton.h"

void GVShopPage::addPage(const std::string& leftButton, const std::string& title)
{
    Sprite* background = GVSingleton::createSpriteWithImageName("BackgroundMainMenu.png");
    // Scaled by height alone, which keeps the proportions; the width follows from the picture.
    background->setScale(size().height / background->size().height);
    add(background);

    Sprite* shade = Sprite::create();
    shade->setAnchor(0, 0);
    shade->setPart({{}, size()});
    shade->setColor(black);
    shade->setOpacity(150);
    add(shade);

    topNavBar = GVTopNavBar::create();
    topNavBar->addLeftButtonWithImageName(leftButton);
    topNavBar->addRightButtonWithImageName("IconCancel.png", false);
    topNavBar->addTitle(title);
    add(topNavBar);
}

void GVShopPage::show()
{
    GVScreen::show();
    topNavBar->delegate = this;
    topNavBar->show();
    addTouchListener();
    // There is one bank panel for all pages, so each `show` fetches fresh figures and moves it
    // here. `hide` leaves it alone, as the next page may already have taken it.
    auto* holdings = GVBankInfoView::getInstance();
    holdings->reloadData();
    holdings->addToParent(this);
}

void GVShopPage::hide()
{
    GVScreen::hide();
    topNavBar->hide();
    removeTouchListener();
}
