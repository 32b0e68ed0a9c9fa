#include "CustomSprites/GVBoosterIAPItem.h"

#include "CustomSprites/GVScreen.h"
#include "GVSingleton.h"
#include "GVStorage.h"

namespace {

constexpr Color rowColor{88, 102, 32};

struct Good { const char* icon; const char* info; };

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
    card->setAnchor(0, 0);
    card->setPosition(rect.origin());
    card->setPart({{}, rect.size()});
    card->initialize();
    return card;
}

// Layout: the slot, the top button and the bottom button below each other, with equal gaps

void GVBoosterIAPItem::initialize()
{
    setColor(black);
    setOpacity(150);
    const auto [width, height] = size();
    const Vec2 margin{0.08f * width, 0.05f * height};
    const float contentHeight = height - 4 * margin.y;
    const float innerWidth = width - 2 * margin.x;
    const float side = std::min(0.5f * contentHeight, innerWidth);
    const float buttonHeight = 0.25f * contentHeight;
    addInfoButton(0.28f * side);

    float y = height - margin.y - side;
    const Rect slot{(width - side) / 2, y, side, side};
    const bool isTreasure = treasureType != TreasureNone;
    boosterButton = isTreasure ? GVBoosterButton::createWithRectAndTreasureType(slot, treasureType)
                               : GVBoosterButton::createWithRectAndBoosterType(slot, boosterType);
    boosterButton->showBoosterCount(true);
    add(boosterButton);

    y -= margin.y + buttonHeight;
    topIAPButton = createIAPButton({innerWidth, buttonHeight});
    topIAPButton->setPosition(margin.x, y);
    if (!isLivesCard())
        add(topIAPButton);
    infoLabel = addText((isTreasure ? goodOfType(treasures, treasureType) : goodOfType(boosters, boosterType)).info);
    const float textHeight = infoLabel->boundingBox().height;
    infoLabel->setPosition(margin.x, y - 0.5f * textHeight);
    buyMoreLivesLabel = addText("Buy more lives");
    buyMoreLivesLabel->setPosition(margin.x, y - 0.22f * textHeight);
    buyMoreLivesLabel->setVisible(isLivesCard());

    y -= margin.y + buttonHeight;
    bottomIAPButton = createIAPButton({innerWidth, buttonHeight});
    bottomIAPButton->setPosition(margin.x, y);
    add(bottomIAPButton);

    const auto* shop = GVIAPAllPackages::getInstance();
    const auto packages = isTreasure ? shop->packagesForTreasureType(treasureType) : shop->packagesForBoosterType(boosterType);
    if (packages.size() >= 2) {
        firstPackage = packages[0];
        secondPackage = packages[1];
        addPackageInfoToContainer(*firstPackage, topIAPButton);
        addPackageInfoToContainer(*secondPackage, bottomIAPButton);
    }
    show();
    addTouchListener();
}

void GVBoosterIAPItem::addInfoButton(float height)
{
    sheets().add("MenuItems-hd.plist");
    infoButton = GVSingleton::createSpriteWithImageName("menubtn_info.png");
    infoButton->setScale(height / infoButton->size().height);
    const Size button = infoButton->boundingBox().size();
    infoButton->setPosition(0.96f * size().width - button.width, 0.975f * size().height - button.height);
    add(infoButton);
}

Sprite* GVBoosterIAPItem::createIAPButton(Size box) const
{
    Sprite* button = GVSingleton::createSpriteWithImageName("BackgroundIAPButton.png");
    const float scale = box.height / button->size().height;
    const float window = stage().visibleSize().height;
    const bool fillsWidth = window == 1536 || window == 3072;
    button->setScale(fillsWidth ? box.width / button->size().width : scale, scale);
    return button;
}

Label* GVBoosterIAPItem::addText(const std::string& text)
{
    Label* label = GVSingleton::createAppLabel(text, 0.081f * size().height);
    label->setAlignment(Align::center, VerticalAlign::center);
    label->setBox(0.9f * size().width, 0.35f * size().height);
    label->setColor(goldColor);
    add(label);
    return label;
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

    float x = (width - iconWidth - priceWidth - amountWidth - (isForMoney ? 0 : iconWidth)) / 2;
    const bool isFull = isForMoney && (package.amount == 5 || (package.treasureType == TreasureLives && package.price > 1));
    // Long numbers reach beyond their column on both sides.
    addLabel(isFull ? "Full" : std::to_string(package.amount), x - 0.85f * amountWidth, 2.7f * amountWidth);
    x += amountWidth;
    if (package.treasureType == TreasureBrains)
        x += 0.9f * amountWidth;
    if (package.treasureType == TreasureCoins)
        x += 1.1f * amountWidth;

    const Good& good = isTreasure ? goodOfType(treasures, package.treasureType) : goodOfType(boosters, package.boosterType);
    addIcon(GVSingleton::createSpriteWithImageName(good.icon), {isFull && isTreasure ? 1.25f * x : x, (height - iconWidth) / 2});
    if (isForMoney) {
        char price[32];
        std::snprintf(price, sizeof price, " for $%.2f", package.price);
        addLabel(price, x + 0.9f * iconWidth, priceWidth);
        return;
    }
    x += iconWidth;
    addLabel(" for " + std::to_string(static_cast<int>(std::ceil(package.price))), x, priceWidth);
    addIcon(package.priceType == PriceBrains ? GVSingleton::createSpriteBrain() : GVSingleton::createSpriteCoin(), {x + priceWidth, textY});
}

// Touches

bool GVBoosterIAPItem::isHit(const Sprite* button, const Touch& touch) const
{
    return !isInfoAnimating && button->isVisible() && button->boundingBox().contains(pointFromWorld(touch.location));
}

bool GVBoosterIAPItem::touchedFirstButton(const Touch& touch) const
{
    return firstPackage && !isLivesCard() && isHit(topIAPButton, touch);
}

bool GVBoosterIAPItem::touchedSecondButton(const Touch& touch) const
{
    return secondPackage && isHit(bottomIAPButton, touch);
}

/// The button takes touches in twice its size.
bool GVBoosterIAPItem::touchedInfoButton(const Touch& touch) const
{
    const Rect box = getInfoButtonSize();
    const Rect larger{box.x - box.width / 2, box.y - box.height / 2, 2 * box.width, 2 * box.height};
    return larger.contains(pointFromWorld(touch.location));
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
    top->setVisible(visible);
    bottomIAPButton->setVisible(visible);
}

void GVBoosterIAPItem::showInfo(bool visible)
{
    infoLabel->setVisible(visible);
    setPurchaseButtonsVisible(!visible);
}

void GVBoosterIAPItem::show()
{
    showInfo(false);
}

void GVBoosterIAPItem::hideInfoLabel()
{
    infoLabel->setVisible(false);
}

void GVBoosterIAPItem::touchInfoButton(const Touch& touch, bool force)
{
    if (isInfoAnimating || !(force || touchedInfoButton(touch)))
        return;
    const bool toInfo = !infoLabel->isVisible();
    logLine(toInfo ? "Info button without label is clicked!!!!!!!!" : "Info button with label is clicked!!!!!!!!");
    isInfoAnimating = true;
    removeTouchListener();
    infoButton->setVisible(false);
    standBy({0.5f, 0.5f});
    run(act::sequence(act::together(act::flipTurnBy(0.15f, 180), act::sequence(act::wait(0.07f), act::call([=, this] { showInfo(toInfo); }))),
                      act::call([this] { endTurn(); })));
    notifications().post(toInfo ? "infoButtonClickedLabelHidden" : "infoButtonClickedLabelDisplayed");
}

void GVBoosterIAPItem::endTurn()
{
    setFlipTurn(0);                             // the other side isn't mirrored
    standBy({0, 0});
    infoButton->setVisible(true);
    addTouchListener();
    isInfoAnimating = false;
}

void GVBoosterIAPItem::standBy(Vec2 newAnchor)
{
    const Vec2 way = newAnchor - anchor();
    const Size box = boxSize();
    setAnchor(newAnchor);
    setPosition(position() + Vec2{way.x * box.width, way.y * box.height});
}

void GVBoosterIAPItem::onExit()
{
    if (isInfoAnimating)
        endTurn();
}
