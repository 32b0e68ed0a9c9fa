/*
 * Offers one booster in a panel and closes on the cancel button or when "ItemBought" arrives.
 * setLevel picks the booster and builds its card; it has to run before touches come in, because
 * onTouchBegan reads the card. hide drops that card, so every opening needs a new setLevel call. A
 * touch on a package only starts the purchase, and the notification's handler ends it and closes
 * the screen.
 */
#include "CustomSprites/GVBoosterPurchaseScreen.h"

#include "CustomSprites/GVStatsBar.h"

void GVBoosterPurchaseScreen::initialize()
{
    dimWindow(190);
    addPanel(0.5f, 0.7f);
    titleLabel = createLabel("", 1.3f * getLabelHeight(), titleColor);
    addLabelBelowLabel(titleLabel, nullptr);
    panel->add(titleLabel);
    cancelButton = addEdgeButton(0, 1, {0.4f, 0.15f});
    cancelButton->restyle("Cancel", "PauseMenuNo.png");
}

void GVBoosterPurchaseScreen::setLevel(GVBoosterType type)
{
    // Indexed by type; one outside the named range leaves the title as plain "Booster".
    constexpr const char* names[] = {"", "Respawn ", "Rocket ", "Shield ", "Potion ", "Question ", "Skip ", "Slo-Mo "};
    const bool hasName = type >= BoosterRespawn && type <= BoosterSlowMo;
    titleLabel->setText(std::string(hasName ? names[type] : "") + "Booster");

    if (purchaseCard)
        purchaseCard->removeFromParent();
    const Size card = panel->size();
    purchaseCard = GVBoosterIAPItem::createWithRectAndBoosterType(
        {0.25f * card.width, 0.1f * card.height, 0.5f * card.width, 0.8f * card.height}, type);
    panel->add(purchaseCard);
}

/// The bar is lost to every other screen that shows it.
void GVBoosterPurchaseScreen::addStatsBar()
{
    auto* bar = GVStatsBar::getInstance();
    bar->setAnchor(0, 1);
    // Anchored at its upper left corner, the bar ends 10 short of the right edge: 300 wide on a
    // screen of 1000, it starts at 690.
    bar->setPosition(size().width - bar->boundingBox().width - 10, 0.985f * size().height);
    bar->addToParent(this, 151);
    bar->startTimer();
}

void GVBoosterPurchaseScreen::show()
{
    GVSharedScreen::show();
    notifications().observe(this, "ItemBought", [this](const Details&) { itemPurchasedSucces(); });
    addStatsBar();
    addTouchListener();
}

void GVBoosterPurchaseScreen::hide()
{
    notifications().forget(this, "ItemBought");
    if (purchaseCard)
        std::exchange(purchaseCard, nullptr)->removeFromParent();
    GVSharedScreen::hide();
    GVStatsBar::getInstance()->stopUpdate();
    removeTouchListener();
    notifications().post("ShowPlayButton", {{"itemID", "0"}});
    // Told last, when the card is dropped, the bar's updates are stopped and the listener is
    // removed.
    if (delegate)
        delegate->hideBoosterPurchaseScreen();
}

void GVBoosterPurchaseScreen::itemPurchasedSucces()
{
    endPurchase();
    hide();
}

bool GVBoosterPurchaseScreen::onTouchBegan(const Touch& touch)
{
    if (!GVSharedScreen::onTouchBegan(touch))
        return false;
    // hide sets purchaseCard to null, so the tests on the card must stay in the else branches,
    // where they can't run after it.
    if (isTapped(cancelButton, pointFromWorld(touch.location))) {
        hide();
    } else if (purchaseCard->touchedFirstButton(touch)) {
        buyIAPWithPackage(purchaseCard->firstPackage);
        logLine("Touch First item");
    } else if (purchaseCard->touchedSecondButton(touch)) {
        buyIAPWithPackage(purchaseCard->secondPackage);
        logLine("Touch Second item");
    }
    return false;
}
