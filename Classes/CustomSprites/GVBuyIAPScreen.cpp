/*
 * Fills a scrolling row with the cards of one category and turns a tap on a card's button into a
 * purchase. `setScreenType` builds the cards, `show` makes them touchable and listens for changed
 * goods, and `hide` makes them deaf again. A purchase locks the row and the top bar until one of
 * the two confirmation answers unlocks them. While the shop's tutorial is due, touches go to
 * `continueTutorial`, the row stays fixed and the bar's buttons are held back.
 */
#include "CustomSprites/GVBuyIAPScreen.h"

#include "CustomSprites/GVBankInfoView.h"
#include "GVStorage.h"

namespace {

struct Category {
    const char* title = "";
    std::vector<GVBoosterType> boosterTypes;
    std::vector<GVTreasureType> treasureTypes;
};

Category categoryOfType(GVBoosterCategoryType type)
{
    switch (type) {
    case CategoryResources:
        return {"Resources", {BoosterRocket, BoosterSlowMo, BoosterHint, BoosterSkip, BoosterEmpty}, {}};
    case CategoryTreasures:
        return {"Treasures", {}, {TreasureLives, TreasureCoins, TreasureBrains}};
    case CategoryDefences:
        return {"Defences", {BoosterShield, BoosterRespawn, BoosterPotion, BoosterEmpty}, {}};
    default:
        // An unknown category gives an empty title and a row without cards.
        return {};
    }
}

constexpr float rowMargin = 20;                 // to the bars above and below
constexpr float cardMargin = 30;
constexpr float endMargin = 120;                // before the first and behind the last card

}

void GVBuyIAPScreen::initialize()
{
    addPage("IconBack.png", "");
    const float below = GVBankInfoView::getInstance()->size().height;
    // With a height of 640 and bars of 60 below and 80 above, the row is 640 - 60 - 80 - 40 = 460
    // high and stands at y = 80.
    const Size row{size().width, size().height - below - topNavBar->size().height - 2 * rowMargin};
    scrollView = ScrollView::create(row, ScrollView::Direction::horizontal);
    scrollView->setPosition(0, below + rowMargin);
    scrollView->onScroll = [this] { isScrolled = true; };
    add(scrollView);
}

void GVBuyIAPScreen::setScreenType(GVBoosterCategoryType type)
{
    for (GVBoosterIAPItem* card : items)
        card->removeFromParent();
    // The removed cards must not stay in the list: `show`, `hide` and the touches go through it.
    items.clear();

    const Category category = categoryOfType(type);
    topNavBar->addTitle(category.title);
    const float height = scrollView->size().height - 2 * cardMargin;
    // A row 460 high gives cards of 280 x 400 at x = 120, 430, 740 and so on.
    Rect place{endMargin, cardMargin, 0.7f * height, height};
    const auto addCard = [&](auto create, auto good) {
        // The tutorial explains `items.front()`, so the first card is still made and the later
        // ones are left out.
        if (!items.empty() && GVStorage::getShopIntroPlay())
            return;
        items.push_back(create(place, good));
        scrollView->content()->add(items.back());
        place.x += place.width + cardMargin;
    };
    for (const GVTreasureType treasure : category.treasureTypes)
        addCard(GVBoosterIAPItem::createWithRectAndTreasureType, treasure);
    for (const GVBoosterType booster : category.boosterTypes)
        addCard(GVBoosterIAPItem::createWithRectAndBoosterType, booster);
    // `place.x` already lies one `cardMargin` behind the last card: three cards of 280 end at
    // 1020, `place.x` is 1050 and the content is 1170 wide.
    scrollView->setContentSize({place.x + endMargin, scrollView->size().height});
}

void GVBuyIAPScreen::show()
{
    scrollView->setOffset({});
    scrollView->setLocked(GVStorage::getShopIntroPlay());
    // After the row is back at its start, since the hand is placed by where the first card stands
    // in the window.
    checkTriggerTutorial();
    GVSharedScreen::show();
    for (GVBoosterIAPItem* card : items) {
        card->addTouchListener();
        card->show();
    }
    notifications().observe(this, "ItemBought", [this](const Details&) { reloadData(); });
    notifications().observe(this, "onGoodBalanceChanged", [this](const Details&) { updateGoodBalance(); });
}

void GVBuyIAPScreen::hide()
{
    GVSharedScreen::hide();
    for (GVBoosterIAPItem* card : items)
        card->removeTouchListener();
}

void GVBuyIAPScreen::reloadData()
{
    endPurchase();
    GVBankInfoView::getInstance()->reloadData();
    for (GVBoosterIAPItem* card : items)
        card->boosterButton->showBoosterCount(true);
}

// The way out

void GVBuyIAPScreen::topNavBarLeftButtonSelected()
{
    if (GVStorage::getShopIntroPlay()) {
        // The way back opens with the last step; until then a tap on it does nothing.
        if (tutorialStep < wayBackStep)
            return;
        endTutorial();
    }
    if (delegate)
        delegate->buyIAPScreenBackButtonSelected();
}

void GVBuyIAPScreen::topNavBarRightButtonSelected()
{
    if (delegate && !GVStorage::getShopIntroPlay())
        delegate->buyIAPScreenCancelButtonSelected();
}

// Touches: a finger that scrolls the row buys nothing

bool GVBuyIAPScreen::onTouchBegan(const Touch& touch)
{
    // Cleared with each new touch, or one scroll would block the taps after it.
    isScrolled = false;
    return GVSharedScreen::onTouchBegan(touch);
}

void GVBuyIAPScreen::onTouchEnded(const Touch& touch)
{
    if (GVStorage::getShopIntroPlay())
        return continueTutorial(touch);
    if (isScrolled)
        return;
    for (const GVBoosterIAPItem* card : items) {
        if (card->touchedFirstButton(touch)) {
            logLine("Touch First item");
            // Returns at the first hit, so one touch starts at most one purchase.
            return buyIAPWithPackage(card->firstPackage);
        }
        if (card->touchedSecondButton(touch)) {
            logLine("Touch Second item");
            return buyIAPWithPackage(card->secondPackage);
        }
    }
}

// Purchases

void GVBuyIAPScreen::setLocked(bool locked)
{
    // Unlocking after an answer must not free the row during the tutorial, which points at fixed
    // places in it.
    scrollView->setLocked(locked || GVStorage::getShopIntroPlay());
    if (locked)
        topNavBar->removeTouchListener();
    else
        topNavBar->addTouchListener();
}

void GVBuyIAPScreen::buyIAPWithPackage(const GVIAPPackage* package)
{
    // The confirmation box does not stop touches, so the page has to. Both answers below unlock
    // it.
    setLocked(true);
    GVPurchase::buyIAPWithPackage(package);
}

void GVBuyIAPScreen::confirmationBoxAcceptSelected()
{
    setLocked(false);
    GVPurchase::confirmationBoxAcceptSelected();
    // Accept and decline both lead on, so a refused purchase does not leave the tutorial stuck at
    // the brains price.
    if (tutorialStep == brainsStep)
        showWayBack("You can go back to the shop page through here.");
}

void GVBuyIAPScreen::confirmationBoxDeclineSelected()
{
    setLocked(false);
    GVPurchase::confirmationBoxDeclineSelected();
    if (tutorialStep == brainsStep)
        showWayBack("You ca go back to the shop page through here.");
}
