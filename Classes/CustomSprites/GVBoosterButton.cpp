/*
 * Builds a slot from two buttons used as pictures: the icon on its frame, and a badge with the
 * stock. The factories set the type before initialize, which picks the icon by it. Of the recorded
 * state, showsCount survives updateFrames, while isSelected does not: the rebuilt slot is
 * unselected again. The number is a copy of the stored one, renewed by a showBoosterCount call
 * that leaves the badge visible.
 */
#include "CustomSprites/GVBoosterButton.h"

#include "GVSingleton.h"
#include "GVStorage.h"

namespace {

constexpr int countTag = 123;
constexpr Color countColor{88, 102, 32};
constexpr const char* plainFrame = "BackgroundBoosterButton.png";
constexpr const char* selectedFrame = "BackgroundBoosterButton_SelectedState.png";

}

GVBoosterButton* GVBoosterButton::createWithRectAndBoosterType(const Rect& rect, GVBoosterType type)
{
    return createWithRect(rect, type, std::nullopt);
}

GVBoosterButton* GVBoosterButton::createWithRectAndTreasureType(const Rect& rect, GVTreasureType type)
{
    return createWithRect(rect, BoosterNone, type);
}

GVBoosterButton* GVBoosterButton::createWithRect(const Rect& rect, GVBoosterType booster, std::optional<GVTreasureType> treasure)
{
    auto* slot = make<GVBoosterButton>();
    if (!slot)
        return nullptr;
    slot->setRect(rect);
    slot->boosterType = booster;
    slot->treasureType = treasure.value_or(TreasureNone);
    slot->isTreasure = treasure.has_value();
    slot->initialize();
    return slot;
}

void GVBoosterButton::initialize()
{
    addBoosterIcon();
    addCountIcon();
    showBoosterCount(false);
}

void GVBoosterButton::updateFrames()
{
    // The old buttons are out of the slot after this, so both pointers must be null before the add
    // methods run; those would otherwise call removeFromParent on them.
    removeChildren();
    iconButton = nullptr;
    countBadge = nullptr;
    addBoosterIcon();
    addCountIcon();
    showBoosterCount(showsCount);
}

void GVBoosterButton::addBoosterIcon()
{
    if (iconButton)
        iconButton->removeFromParent();
    isSelected = false;
    iconButton = GVButton::createWithRectAndType({{}, boxSize()}, ButtonIcon);
    iconButton->setBackgroundWithImageName(plainFrame, "");
    add(iconButton);
    iconButton->setButtonIconWithImageName(isTreasure ? GVSingleton::getImageNameForTreasureType(treasureType)
                                                      : GVSingleton::getImageNameForBoosterType(boosterType));
}

void GVBoosterButton::addCountIcon()
{
    if (countBadge)
        countBadge->removeFromParent();
    const float width = boxSize().width;
    const float side = 0.4f * width;
    // The badge sticks out by 10 on the right: in a slot 100 wide it is 40 wide and spans 70 to
    // 110.
    countBadge = GVButton::createWithRectAndType({width - side + 10, 0, side, side}, ButtonTitle);
    countBadge->setBackgroundWithImageName("BackgroundBoosterCount.png", "");
    add(countBadge);
}

void GVBoosterButton::showBoosterCount(bool showCount)
{
    // Remembers the wish even where no badge may show, so that updateFrames and notificationUpdate
    // can repeat it.
    showsCount = showCount;
    const bool canCount = boosterType != BoosterNone && boosterType != BoosterEmpty;
    countBadge->setVisible(showCount && canCount);
    if (!countBadge->isVisible())
        return;

    // Without this, each refresh would stack another number on the last.
    countBadge->removeChild(countTag);
    const float side = countBadge->size().width;
    const int stock = GVStorage::getBoosterCountForType(boosterType);
    Label* count = GVSingleton::createAppLabel(std::to_string(stock), 0.7f * side);
    count->setBox(side, 0.9f * side);
    if (stock >= 100) {                         // smaller, where the round badge is widest
        count->setAlignment(Align::center, VerticalAlign::center);
        count->setBox(0.8f * side, side);
        // Centers the narrower box: on a badge 40 wide it is 32 wide and starts at 4.
        count->setX(0.1f * side);
    }
    count->setColor(countColor);
    countBadge->add(count, 0, countTag);
}

void GVBoosterButton::selectBooster()
{
    isSelected = true;
    iconButton->setBackgroundWithImageName(selectedFrame, "");
}

void GVBoosterButton::unSelectBooster()
{
    isSelected = false;
    iconButton->setBackgroundWithImageName(plainFrame, "");
}

void GVBoosterButton::setBoosterAvailable(bool available)
{
    const uint8_t opacity = available ? 255 : 100;
    // The slot's own opacity has to change too, since GVAllBoostersView reads it to recognize a
    // locked booster.
    setOpacity(opacity);
    iconButton->setOpacity(opacity);
    countBadge->setOpacity(opacity);
}
