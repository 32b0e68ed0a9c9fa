/*
 * Lays out the lives shop as a card that sells lives and two cards for sharing, and keeps them in
 * step with the player's lives while it is shown. Taps become a share, a purchase or a report to
 * the delegate, but during the first visit they only lead through the tutorial. The updates wait
 * until that tutorial has ended. Hiding stops updates and touches, takes banners down and closes
 * the tutorial.
 */
#include "CustomSprites/GVMoreLifeScreen.h"

#include "GVSingleton.h"
#include "GVStorage.h"

namespace {

constexpr int bannerTag = 8796;

// More lives than the maximum count as full, too.
bool areLivesFull()
{
    return GVStorage::getTotalRemainingLives() >= GVStorage::getMaxPossibleLives();
}

}

void GVMoreLifeScreen::initialize()
{
    dimWindow(200);
    const Size window = size();
    const Size box{0.8f * window.width, 0.8f * window.height};
    panel = Sprite::create();
    panel->setAnchor(0, 0);
    panel->setPosition(0.1f * window.width, 0.1f * window.height);
    panel->setSize(box);
    add(panel);
    shadeHolder = panel;

    // Three cards and four gaps fill the box. At a width of 1000 the gap is 50 and a card 266.7,
    // so the cards start at 50, 366.7 and 683.3, and the last one ends at 950.
    const float gap = 0.05f * box.width;
    const Size card{(box.width - 4 * gap) / 3, 0.7f * box.height};
    const auto place = [&](int column) { return Rect({gap + column * (gap + card.width), 0.17f * box.height}, card); };
    lifePurchaseCard = GVBoosterIAPItem::createWithRectAndTreasureType(place(0), TreasureLives);
    fullBarBottom = lifePurchaseCard->addFullBar(1);
    facebookCard = GVShareCard::create(place(1), GVShareCard::facebook);
    twitterCard = GVShareCard::create(place(2), GVShareCard::twitter);
    for (Node* each : {static_cast<Node*>(lifePurchaseCard), static_cast<Node*>(facebookCard), static_cast<Node*>(twitterCard)})
        panel->add(each);

    Label* livesShopTitle = createLabel("Lives Shop", 0.15f * box.height, {206, 254, 25});
    livesShopTitle->setBox(0.9f * box.width, 0.15f * box.height);
    livesShopTitle->setPosition(0.05f * box.width, 0.985f * box.height);
    panel->add(livesShopTitle);

    homeButton = GVButton::createMenuButton({0.38f * window.width, 0.068f * window.height, 0.24f * window.width, 0.12f * window.height},
                                            "Home", "PauseMenuHome.png");
    add(homeButton);
}

void GVMoreLifeScreen::show()
{
    GVSharedScreen::show();
    addTouchListener();
    // Purchases with brains or coins post this as well. No loader is up then, and endPurchase does
    // nothing.
    notifications().observe(this, "ItemBought", [this](const Details&) { endPurchase(); });
    notifications().observe(this, "infoButtonClickedLabelHidden", [this](const Details&) { lifeCardFront = false; });
    notifications().observe(this, "infoButtonClickedLabelDisplayed", [this](const Details&) { lifeCardFront = true; });
    lifeCardFront = true;
    // Set here as well as in update, because no updates run during the tutorial.
    fullBarBottom->setVisible(areLivesFull());
    lifePurchaseCard->addTouchListener();
    lifePurchaseCard->show();
    for (GVShareCard* card : {facebookCard, twitterCard}) {
        card->show();
        card->listen([this] { animateLive(); });
    }
    // An update would set the cards by the real number of lives and could undo what a tutorial
    // step displays. On this path finishTutorial starts the updates.
    if (GVStorage::getLivesShopIntroPlay())
        startTutorialAnimation();
    else
        startUpdate();
}

void GVMoreLifeScreen::hide()
{
    // Hiding has to come first: cutLastWords may lead to finishTutorial, which starts the updates
    // again if the screen is still visible.
    GVSharedScreen::hide();
    removeTouchListener();
    lifePurchaseCard->removeTouchListener();
    facebookCard->stopListening();
    twitterCard->stopListening();
    // Each earned life adds a banner with the same tag, and several may be on their way when the
    // shop closes.
    while (panel->child(bannerTag))
        panel->removeChild(bannerTag);
    stopUpdate();
    cutLastWords();
    endTutorial();                              // a message on its way out would stand still once the shop is moved
}

void GVMoreLifeScreen::update(float)
{
    // With 5 of 5 lives the purchase buttons go, even while the card shows its text, and the full
    // bar takes their place once the front is back. With 4 of 5 the bar is hidden, and the buttons
    // return only on the front.
    const bool areFull = areLivesFull();
    if (areFull)
        lifePurchaseCard->hidePurchaseButtons();
    else if (lifeCardFront)
        lifePurchaseCard->showPurchaseButtons();
    fullBarBottom->setVisible(areFull && lifeCardFront);
    facebookCard->refresh(areFull);
    twitterCard->refresh(areFull);
}

int GVMoreLifeScreen::takeCapacityRewards()
{
    return facebookCard->takeCapacityReward() + twitterCard->takeCapacityReward();
}

// The player's choices

void GVMoreLifeScreen::backKeyReleased()
{
    logLine("Back From More Life Screen");
    delegate->moreLifeScreenHomeButtonSelected();
}

bool GVMoreLifeScreen::onTouchBegan(const Touch& touch)
{
    if (!GVSharedScreen::onTouchBegan(touch))
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    // Until finishTutorial clears this flag, neither Home nor the cards react to a tap.
    if (GVStorage::getLivesShopIntroPlay()) {
        if (isNextTapped(point))
            explain(tutorialStep + 1);
    } else if (isTapped(homeButton, point)) {
        delegate->moreLifeScreenHomeButtonSelected();
    } else if (!facebookCard->tap(touch) && !twitterCard->tap(touch) && lifePurchaseCard->touchedSecondButton(touch)) {
        logLine("Touched second item for IAP");
        buyIAPWithPackage(lifePurchaseCard->secondPackage);
    }
    return true;
}

// The banner

/// A strip with the news comes down from the window's upper edge and goes up again.
void GVMoreLifeScreen::animateLive()
{
    const Size window = size();
    const Size box{window.width, 0.15f * window.height};
    Sprite* lifeEarnedBackground = Sprite::create();
    lifeEarnedBackground->setAnchor(0, 0);
    lifeEarnedBackground->setPart({{}, box});
    lifeEarnedBackground->setColor(black);
    // The strip is a child of the panel, so the panel's corner is subtracted. In a window 1000
    // high the panel starts at 100 and the strip at 900, just above the visible area. It is 150
    // high, comes down to 750, waits two seconds, goes back up and removes itself.
    lifeEarnedBackground->setPosition(Vec2{0, window.height} - panel->position());
    panel->add(lifeEarnedBackground, 0, bannerTag);

    Sprite* lifeEarnedIcon = GVSingleton::createCenteredSprite("IconLive_glowing.png");
    // Width and height are scaled separately, so the icon fills a tenth of the window's width and
    // the strip's whole height, whatever its own proportions.
    lifeEarnedIcon->setScale(0.1f * window.width / lifeEarnedIcon->size().width, box.height / lifeEarnedIcon->size().height);
    lifeEarnedIcon->setPosition(0.1f * box.width, 0.5f * box.height);
    lifeEarnedBackground->add(lifeEarnedIcon);

    const float height = 1.5f * getLabelHeight();
    Label* lifeEarnedLabel = createLabel("Congratulations! You've earned a Life!", height, goldColor);
    lifeEarnedLabel->setBox(0.7f * box.width, height);
    lifeEarnedLabel->setPosition(0.15f * box.width, 0.5f * box.height - 0.05f * height);
    lifeEarnedBackground->add(lifeEarnedLabel);

    lifeEarnedBackground->run(act::sequence(act::moveBy(0.7f, {0, -box.height}), act::wait(2),
                                            act::moveBy(0.7f, {0, box.height}), act::removeSelf()));
}
