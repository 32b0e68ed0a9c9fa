/*
 * Builds a panel in the upper left corner of the window that shows two stored totals, each beside
 * its icon. `create` sets the rectangle before it calls `initialize`, because the layout is worked
 * out from the bar's size. From then on `update` reads both totals from storage at each call, so a
 * change of either needs no message to the bar.
 */
#include "CustomSprites/GVStatsBar.h"

#include "CustomSprites/GVInGameTopBar.h"
#include "CustomSprites/GVScreen.h"
#include "GVSingleton.h"
#include "GVStorage.h"
#include "OnlyOne.h"

namespace {

std::string total(int count)
{
    // 999999 is still written in full, 1000000 becomes "999999+", so large totals stop growing in
    // their fixed box.
    return count > 999999 ? "999999+" : std::to_string(count);
}

}

GVStatsBar* GVStatsBar::getInstance()
{
    return onlyOne<GVStatsBar>();
}

GVStatsBar* GVStatsBar::create()
{
    auto* bar = make<GVStatsBar>();
    if (!bar)
        return nullptr;
    const Size window = stage().windowSize();
    const float height = GVInGameTopBar::height();
    bar->setRect({0, window.height - height, 0.3f * window.width, height});
    bar->initialize();
    return bar;
}

void GVStatsBar::initialize()
{
    hasRoundedBackground = true;
    addRoundedCornerBlackBackground();

    // Coin, count, brain, count, with the same gap around each
    const Size bar = size();
    const float gap = 0.02f * bar.width;
    const float side = 0.7f * bar.height;
    // Four parts need five gaps. A bar of 300 by 50 has gaps of 6 and icons of 35, which leaves
    // (300 - 30 - 70) / 2 = 100 for each text.
    const float textWidth = (bar.width - 5 * gap - 2 * side) / 2;
    float x = gap;
    const auto addCount = [&](Sprite* icon) {
        icon->setScale(side / icon->size().width, side / icon->size().height);
        icon->setPosition(x, (bar.height - side) / 2);
        add(icon);
        x += side + gap;

        Label* label = GVSingleton::createAppLabel("", 0.71f * side);
        label->setBox(textWidth, bar.height - 10);
        label->setAlignment(Align::center, VerticalAlign::center);
        label->setColor(goldColor);
        label->setPosition(x, (bar.height - label->size().height) / 2);
        add(label);
        x += textWidth + gap;
        return label;
    };
    coinLabel = addCount(GVSingleton::createSpriteCoin());
    brainLabel = addCount(GVSingleton::createSpriteBrain());

    // The labels are made empty; this fills them without waiting for the first timed update.
    update(0);
    startTimer();
    addTouchListener();
}

void GVStatsBar::update(float)
{
    coinLabel->setText(total(GVStorage::getTotalCoinCount()));
    brainLabel->setText(total(GVStorage::getTotalBrainCount()));
}
