/*
 * Assembles a two-sided shop card: a slot with picture and stock, and either two package rows or a
 * description. The type given to the factory selects the picture, the text and the packages, and
 * initialize puts them in place once. After that showInfo swaps the sides by visibility. A buying
 * touch is recognized by touchedFirstButton or touchedSecondButton, which leave the purchase to
 * their caller; the card's own onTouchBegan acts on the info button alone.
 */
#include "CustomSprites/GVBoosterIAPItem.h"

#include "CustomSprites/GVScreen.h"
#include "GVSingleton.h"
#include "GVStorage.h"

namespace {

constexpr Color rowColor{88, 102, 32};

struct Good { const char* icon; const char* info; };

// Indexed by GVBoosterType, so the order must follow the enum; the treasures below are indexed by
// GVTreasureType in the same way.
constexpr Good boosters[] = {
    {"IconBoosterLocked.png", ""},
    {"IconBoosterReSpawn_shop.png", "Respawn where you last died"},
    {"IconBoosterRocket_shop.png", "Start at the 50% mark of a level"},
    {"IconBoosterShield_shop.png", "Defense against first dangerous encounter"},
    {"IconBoosterPotion_shop.png", "Short term invincibiliy from all dangerous encounters"},
    {"IconBoosterHint_shop.png", "Receive guidance on next move"},
    {"IconBoosterSkip_shop.png", "Skip to the next level"},
    {"IconBoosterSloMo_shop.png", "Slow down enemies in level"},
    {"IconBoosterLocked.png", "Booster coming soon"},
};
constexpr Good treasures[] = {
    {"", ""},
    {"IconLives_shop.png", "Buy more lives"},
    {"IconCoin_shop.png", "Buy more coins"},
    {"IconBrain_shop.png", "Buy more brains"},
};

template <size_t count>
const Good& goodOfType(const Good (&goods)[count], int type)
{
    // A type outside the table falls back to entry 0: there are four treasures, so 4 or −1 gives
    // the empty one.
    return goods[type >= 0 && type < static_cast<int>(count) ? type : 0];
}

}

GVBoosterIAPItem* GVBoosterIAPItem::createWithRectAndBoosterType(const Rect& rect, GVBoosterType type)
{
    return createWithRect(rect, type, TreasureNone);
}

GVBoosterIAPItem* GVBoosterIAPItem::createWithRectAndTreasureType(const Rect& rect, GVTreasureType type)
{
    return createWithRect(rect, BoosterNone, type);
}

GVBoosterIAPItem* GVBoosterIAPItem::createWithRect(const Rect& rect, GVBoosterType booster, GVTreasureType treasure)
{
    auto* card = make<GVBoosterIAPItem>();
    if (!card)
        return nullptr;
    card->boosterType = booster;
    card->treasureType = treasure;
    card->placeCard(rect);
    card->initialize();
    return card;
}

void GVBoosterIAPItem::initialize()
{
    const bool isTreasure = treasureType != TreasureNone;
    boosterButton = isTreasure ? GVBoosterButton::createWithRectAndTreasureType(pictureBox(), treasureType)
                               : GVBoosterButton::createWithRectAndBoosterType(pictureBox(), boosterType);
    boosterButton->showBoosterCount(true);
    add(boosterButton);

    // Made for the lives card too, though not added there: addPackageInfoToContainer still fills
    // it with the first package.
    topIAPButton = createRow("BackgroundIAPButton.png", 0);
    if (!isLivesCard())
        add(topIAPButton);
    addInfo((isTreasure ? goodOfType(treasures, treasureType) : goodOfType(boosters, boosterType)).info);
    buyMoreLivesLabel = addText("Buy more lives", rowPlace(0).y - 0.077f * size().height);
    buyMoreLivesLabel->setVisible(isLivesCard());
    bottomIAPButton = createRow("BackgroundIAPButton.png", 1);
    add(bottomIAPButton);

    const auto* shop = GVIAPAllPackages::getInstance();
    const auto packages = isTreasure ? shop->packagesForTreasureType(treasureType) : shop->packagesForBoosterType(boosterType);
    // With fewer than two packages both pointers stay null, and show below then keeps the rows
    // hidden, so it has to come after this. A third package would be ignored.
    if (packages.size() >= 2) {
        firstPackage = packages[0];
        secondPackage = packages[1];
        addPackageInfoToContainer(*firstPackage, topIAPButton);
        addPackageInfoToContainer(*secondPackage, bottomIAPButton);
    }
    show();
    addTouchListener();
}

/// Amount, picture, price and, unless money is asked, the currency's picture.
void GVBoosterIAPItem::addPackageInfoToContainer(const GVIAPPackage& package, Sprite* button) const
{
    const auto [width, height] = button->size();
    const bool isForMoney = package.priceType == PriceMoney;
    const bool isTreasure = package.category == CategoryTreasures;
    const float iconWidth = 0.15f * width;
    const float amountWidth = 0.1f * width;
    const float priceWidth = (isForMoney ? 0.52f : 0.4f) * width;

    float textY = 0;
    // The line height is measured before the label gets its box. The initializer for height is
    // there because a C++17 lambda can't capture a structured binding directly.
    const auto addLabel = [&, height = height](const std::string& text, float x, float labelWidth) {
        Label* label = GVSingleton::createAppLabel(text, 0.35f * height);
        const float lineHeight = label->size().height;
        label->setAlignment(Align::center, VerticalAlign::center);
        label->setBox(labelWidth, lineHeight);
        label->setColor(rowColor);
        textY = (height - lineHeight) / 2;
        label->setPosition(x, textY);
        button->add(label);
    };
    const auto addIcon = [&](Sprite* icon, Vec2 place) {
        icon->setScale(iconWidth / icon->size().width);
        icon->setPosition(place);
        button->add(icon);
    };

    // Centers the row. On a button 200 wide, a money row takes 30 + 104 + 20 and starts at 23; a
    // row priced in coins takes 30 + 80 + 20 + 30 and starts at 20.
    float x = (width - iconWidth - priceWidth - amountWidth - (isForMoney ? 0 : iconWidth)) / 2;
    // For money, 5 of anything reads "Full", and so do lives that cost more than 1, whatever their
    // amount.
    const bool isFull = isForMoney && (package.amount == 5 || (package.treasureType == TreasureLives && package.price > 1));
    // Long numbers reach beyond their column on both sides.
    addLabel(isFull ? "Full" : std::to_string(package.amount), x - 0.85f * amountWidth, 2.7f * amountWidth);
    x += amountWidth;
    if (package.treasureType == TreasureBrains)
        x += 0.9f * amountWidth;
    if (package.treasureType == TreasureCoins)
        x += 1.1f * amountWidth;

    const Good& good = isTreasure ? goodOfType(treasures, package.treasureType) : goodOfType(boosters, package.boosterType);
    // After the word "Full" a treasure's picture moves further right, for lives on a button 200
    // wide from 43 to 53.75; the price still goes by x.
    addIcon(GVSingleton::createSpriteWithImageName(good.icon), {isFull && isTreasure ? 1.25f * x : x, (height - iconWidth) / 2});
    if (isForMoney) {
        char price[32];
        std::snprintf(price, sizeof price, " for $%.2f", package.price);
        addLabel(price, x + 0.9f * iconWidth, priceWidth);
        return;
    }
    x += iconWidth;
    // A fraction rounds up: 99.2 is shown as 100.
    addLabel(" for " + std::to_string(static_cast<int>(std::ceil(package.price))), x, priceWidth);
    addIcon(package.priceType == PriceBrains ? GVSingleton::createSpriteBrain() : GVSingleton::createSpriteCoin(), {x + priceWidth, textY});
}

// Touches

bool GVBoosterIAPItem::isHit(const Sprite* button, const Touch& touch) const
{
    return !isTurning() && button->isVisible() && button->boundingBox().contains(pointFromWorld(touch.location));
}

bool GVBoosterIAPItem::touchedFirstButton(const Touch& touch) const
{
    // isHit alone can't rule out the lives card's top button: setPurchaseButtonsVisible switches
    // the label there and leaves the button's own visibility as it was.
    return firstPackage && !isLivesCard() && isHit(topIAPButton, touch);
}

bool GVBoosterIAPItem::touchedSecondButton(const Touch& touch) const
{
    return secondPackage && isHit(bottomIAPButton, touch);
}

bool GVBoosterIAPItem::onTouchBegan(const Touch& touch)
{
    if (isCovered() || !GVCustomSprite::onTouchBegan(touch))
        return false;
    if (!GVStorage::getShopIntroPlay() && !GVStorage::getLivesShopIntroPlay())
        touchInfoButton(touch, false);
    return true;
}

// The two sides

void GVBoosterIAPItem::setPurchaseButtonsVisible(bool visible)
{
    Node* top = isLivesCard() ? static_cast<Node*>(buyMoreLivesLabel) : topIAPButton;
    top->setVisible(visible && firstPackage);
    bottomIAPButton->setVisible(visible && secondPackage);
}

// hideInfoLabel calls the base version directly, past this override, and so leaves the rows as
// they are.
void GVBoosterIAPItem::showInfo(bool visible)
{
    GVInfoCard::showInfo(visible);
    setPurchaseButtonsVisible(!visible);
}

void GVBoosterIAPItem::show()
{
    showInfo(false);
}

void GVBoosterIAPItem::touchInfoButton(const Touch& touch, bool force)
{
    // Even a forced call does nothing during a turn, so one turn can't start within another.
    if (isTurning() || !(force || touchedInfoButton(touch)))
        return;
    // Read before turnOver, so the notification names the side that is being left:
    // "infoButtonClickedLabelHidden" means that the description is about to appear.
    const bool toInfo = !isInfoVisible();
    logLine(toInfo ? "Info button without label is clicked!!!!!!!!" : "Info button with label is clicked!!!!!!!!");
    turnOver();
    notifications().post(toInfo ? "infoButtonClickedLabelHidden" : "infoButtonClickedLabelDisplayed");
}
