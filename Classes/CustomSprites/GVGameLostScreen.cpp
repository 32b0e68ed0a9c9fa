/*
 * Builds a card with a title, a picture, two buttons and a row of three boosters, and hands the
 * player's choice to the delegate. The card itself stays; setLevel fills in the title and the
 * boosters, and show starts the touches and the watch for purchases that hide ends. A touch is
 * tested against the two buttons first and then against the boosters, where the stock decides
 * which delegate call follows.
 */
#include "CustomSprites/GVGameLostScreen.h"

#include "GVSingleton.h"
#include "GVStorage.h"

void GVGameLostScreen::initialize()
{
    dimWindow(100);
    addPanel(0.5f, 0.8f);
    titleLabel = addRow("", titleColor);
    const Sprite* mox = addPictureBelow(titleLabel, "ImageGameLost.png", stage().windowSize().height / 768);
    selectBoostersLabel = addRow("Select Booster", goldColor, mox);
    homeButton = addEdgeButton(0, 2, {0.4f, 0.1f}, 1 / 1.5f);
    playAgainButton = addEdgeButton(1, 2, {0.4f, 0.1f}, 1 / 1.5f);
}

void GVGameLostScreen::setLevel(int levelId)
{
    const GVLevelData& level = GVSingleton::getInstance()->levelOrNone(levelId);
    titleLabel->setText(level.getLevelTitle());

    const Size card = panel->size();
    const float margin = 0.2f * card.width;
    const float gap = margin / 2;
    // Two margins and two gaps come off the card's width. At 1000 that leaves (1000 - 400 - 200) /
    // 3 = 133.3 for a cell, and the cells start at 200, 433.3 and 666.7.
    const float side = (card.width - 2 * margin - 2 * gap) / 3;
    // An empty row stands between the text and the boosters.
    const float top = selectBoostersLabel->boundingBox().minY() - rowGap * card.height - getLabelHeight() + 0.01f * card.height;
    for (size_t i = 0; i < boosterButtons.size(); ++i) {
        // A later call replaces the buttons of the level before.
        if (boosterButtons[i])
            boosterButtons[i]->removeFromParent();
        const Rect cell{margin + i * (side + gap), top - side, side, side};
        boosterButtons[i] = GVBoosterButton::createWithRectAndBoosterType(cell, level.getEndBoosters()[i]);
        panel->add(boosterButtons[i]);
    }
    updateVisibleBoosters();
}

void GVGameLostScreen::show()
{
    GVSharedScreen::show();
    ignoreFirstTaps();
    resetButtons();
    notifications().observe(this, "ItemBought", [this](const Details&) { updateVisibleBoosters(); });
    updateVisibleBoosters();
    addTouchListener();
}

void GVGameLostScreen::hide()
{
    GVSharedScreen::hide();
    notifications().forget(this, "ItemBought");
    removeTouchListener();
}

void GVGameLostScreen::resetButtons()
{
    playAgainButton->restyle("Play Again?", "PauseMenuRestart.png");
    homeButton->restyle("Go Home?", "PauseMenuHome.png");
}

void GVGameLostScreen::updateVisibleBoosters()
{
    for (GVBoosterButton* button : boosterButtons)
        if (button)
            button->showBoosterCount(true);
}

// The player's choices

void GVGameLostScreen::backKeyReleased()
{
    delegate->gameLostScreenHomeButtonClicked();
}

bool GVGameLostScreen::onTouchBegan(const Touch& touch)
{
    // Once a booster is taken, further touches within the same step are refused.
    if (boosterTakenIn == stage().stepCount() || !GVSharedScreen::onTouchBegan(touch))
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    if (isTapped(playAgainButton, point)) {
        choose(playAgainButton, [this] { delegate->gameLostScreenRestartButtonClicked(); });
        return true;
    }
    if (isTapped(homeButton, point)) {
        choose(homeButton, [this] { delegate->gameLostScreenHomeButtonClicked(); });
        return true;
    }
    // The boosters are children of the panel, so their boxes need the point in its space, not in
    // the screen's.
    const Vec2 panelPoint = panel->pointFromWorld(touch.location);
    for (const GVBoosterButton* button : boosterButtons)
        if (button && button->boosterType != BoosterNone && button->boundingBox().contains(panelPoint))
            checkAndUseBooster(button->boosterType);
    return true;
}

void GVGameLostScreen::checkAndUseBooster(GVBoosterType type)
{
    if (GVStorage::getBoosterCountForType(type) < 1) {
        delegate->gameLostScreenBoosterNotAvailableSelectedWithType(type);
        return;
    }
    // Noted before the delegate runs, so the step counts as used whatever the delegate does. An
    // empty stock returns above without this mark.
    boosterTakenIn = stage().stepCount();
    delegate->gameLostScreenBoosterSelected(type);
}
