/*
 * Lays out one slot per booster type and turns a touch on a slot into one of three delegate calls.
 * The slots' labels show the stock as of the last refresh, but a touch asks GVStorage again.
 * Whether a booster is locked is kept here only as its slot's opacity, which
 * updateBoostersForLevel and setBoosterAvailable set and onTouchBegan reads.
 */
#include "CustomSprites/GVAllBoostersView.h"

#include "GVSingleton.h"
#include "GVStorage.h"

namespace {

constexpr int columns = 4;
constexpr uint8_t fadedOpacity = 100;

}

GVAllBoostersView* GVAllBoostersView::createWithRect(const Rect& rect)
{
    auto* view = make<GVAllBoostersView>();
    if (!view)
        return nullptr;
    view->setRect(rect);
    view->initialize();
    return view;
}

void GVAllBoostersView::initialize()
{
    const Size whole = size();
    // Three gaps and two rows fill the height, five gaps and four squares the width. At 600 by 400
    // that gives gapY 60, side 110 and gapX 32, so type 5 lands in column 1 of the lower row, at
    // (174, 60).
    const float gapY = 0.15f * whole.height;
    const float side = (whole.height - 3 * gapY) / 2;
    const float gapX = (whole.width - columns * side) / (columns + 1);
    for (int type = BoosterNone; type <= BoosterSlowMo; ++type) {
        const int column = type % columns;
        const int row = type < columns ? 1 : 0;
        const Rect cell{gapX + column * (gapX + side), gapY + row * (gapY + side), side, side};
        buttons[type] = GVBoosterButton::createWithRectAndBoosterType(cell, static_cast<GVBoosterType>(type));
        add(buttons[type], 0, type);
    }
    refreshBoosters();
}

void GVAllBoostersView::show()
{
    GVCustomSprite::show();
    addTouchListener();
}

void GVAllBoostersView::hide()
{
    GVCustomSprite::hide();
    removeTouchListener();
}

void GVAllBoostersView::refreshBoosters()
{
    for (GVBoosterButton* button : buttons)
        button->showBoosterCount(true);
}

void GVAllBoostersView::updateBoostersForLevel(int levelId)
{
    refreshBoosters();
    const GVLevelData& level = GVSingleton::getInstance()->levelOrNone(levelId);
    // Respawn is faded whatever the level allows.
    for (GVBoosterButton* button : buttons)
        button->setBoosterAvailable(button->boosterType != BoosterRespawn && !level.isBoosterLocked(button->boosterType));
}

void GVAllBoostersView::setBoosterAvailable(GVBoosterType type, bool available)
{
    for (GVBoosterButton* button : buttons)
        if (button->boosterType == type)
            button->setBoosterAvailable(available);
}

bool GVAllBoostersView::onTouchBegan(const Touch& touch)
{
    if (!delegate || topOverlay() != parent())
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    const auto hit = std::find_if(buttons.begin(), buttons.end(), [=](const auto* button) { return button->boundingBox().contains(point); });
    if (hit == buttons.end())
        return false;

    const GVBoosterType type = (*hit)->boosterType;
    // Tested before the stock, so a locked booster is reported as locked even when none is left.
    // The limit must not fall below the 100 that GVBoosterButton::setBoosterAvailable sets.
    if ((*hit)->opacity() <= fadedOpacity)
        delegate->allBoosterViewSelectedBoosterLocked(type);
    else if (GVStorage::getBoosterCountForType(type) < 1)
        delegate->allBoostersViewSelectedBoosterNotAvailable(type);
    else
        delegate->allBoostersViewSelectedBoosterType(type);
    return true;
}
