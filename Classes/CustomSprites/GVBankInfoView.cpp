/*
 * Draws three pills with an icon and a number each, and fills the numbers from GVStorage. The size
 * is set before initialize runs, because the whole layout is derived from it. The labels have to
 * exist before reloadData writes to them. The numbers don't follow the storage by themselves:
 * after a change, reloadData has to run again.
 */
#include "CustomSprites/GVBankInfoView.h"

#include "CustomSprites/GVScreen.h"
#include "GVSingleton.h"
#include "GVStorage.h"

namespace {

constexpr float margin = 5;                     // around and between the pills

}

GVBankInfoView* GVBankInfoView::getInstance()
{
    return onlyOne<GVBankInfoView>();
}

GVBankInfoView* GVBankInfoView::create()
{
    auto* view = make<GVBankInfoView>();
    if (!view)
        return nullptr;
    const Size window = stage().windowSize();
    view->setAnchor(0, 0);
    view->setSize({window.width, 0.12f * window.height});
    view->initialize();
    return view;
}

void GVBankInfoView::initialize()
{
    coinsLabel = addPill(0, GVSingleton::createSpriteCoin());
    livesLabel = addPill(1, GVSingleton::createSpriteLive());
    brainsLabel = addPill(2, GVSingleton::createSpriteBrain());
    reloadData();
}

/// The three pills take up the middle half of the window.
Label* GVBankInfoView::addPill(int index, Sprite* icon)
{
    // In a window 1000 wide, 490 remain for the pills: each is 163.3 wide, and they start at 255,
    // 423.3 and 591.7.
    const float together = 0.5f * size().width - 2 * margin;
    const Size box{together / 3, size().height - 2 * margin};
    const float left = (size().width - together) / 2 + index * (box.width + margin);
    auto* pill = GVSpriteContainerView::createWithRect({{left, margin}, box});
    add(pill);

    const float side = 0.7f * box.height;
    const float gap = (box.width - 2 * side) / 3;
    // Each axis gets its own scale, so a picture of any proportions fills the square.
    icon->setScale(side / icon->size().width, side / icon->size().height);
    icon->setPosition(gap, (box.height - side) / 2);
    pill->add(icon);

    // From the icon to the round end there is room for five digits.
    Label* label = GVSingleton::createAppLabel("", 0.6f * box.height);
    label->setColor(goldColor);
    label->setAlignment(Align::center, VerticalAlign::center);
    label->setBox(box.width - 1.7f * gap - side, box.height);
    label->setPosition(1.2f * gap + side, 0);
    pill->add(label);
    return label;
}

void GVBankInfoView::reloadData()
{
    coinsLabel->setText(std::to_string(GVStorage::getTotalCoinCount()));
    livesLabel->setText(std::to_string(GVStorage::getTotalRemainingLives()));
    brainsLabel->setText(std::to_string(GVStorage::getTotalBrainCount()));
}
