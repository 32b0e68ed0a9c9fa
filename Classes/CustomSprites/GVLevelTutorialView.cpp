/*
 * Builds one card that is kept and refilled for each level, and turns touches on it into calls to
 * the delegate. `setLevel` fills the card but leaves the panel at scale 0 and Play hidden, so
 * `animateIn` and later `showPlayButton` have to follow; `fillForCurrentLevel` does the first two
 * steps unless the right card is already open. Boosters go through `checkAndUseBooster`, which
 * keeps at most one selected and checks the stock. `show` registers the observers that bring the
 * card back after a purchase, and `hide` drops them.
 */
#include "CustomSprites/GVLevelTutorialView.h"

#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"

namespace {

constexpr int pictureTag = 56782;
constexpr uint8_t pictureOpacity = 250;
constexpr int backdropZ = 20;
constexpr int boosterZ = 21;

// The three boosters, in shares of the panel's width
constexpr float boosterMargin = 0.165f;
// The row has two outer margins and two gaps of half a margin, three margins in all. Each side is
// therefore (1 - 0.495) / 3, about 0.168 of the width, and the row fills the panel exactly.
constexpr float boosterSide = (1 - 3 * boosterMargin) / 3;

}

GVLevelTutorialView* GVLevelTutorialView::getInstance(GVLevelTutorialViewDelegate* delegate, bool compactMode, bool showBackdrop)
{
    static GVLevelTutorialView* view = nullptr;
    if (!view) {
        view = create(compactMode, showBackdrop);
        view->keep();
    }
    // Replaced at each call, also by null, so the latest caller gets the answers. The methods that
    // report to the delegate test it for this reason.
    view->delegate = delegate;
    return view;
}

GVLevelTutorialView* GVLevelTutorialView::create(bool compactMode, bool showBackdrop)
{
    auto* view = make<GVLevelTutorialView>();
    if (!view)
        return nullptr;
    // Has to come before `initialize`, which reads the flag for the height of the card and its
    // buttons. The backdrop, on the other hand, exists only afterwards.
    view->compactMode = compactMode;
    view->initialize();
    view->panelBackdrop->setVisible(showBackdrop);
    return view;
}

// Building

void GVLevelTutorialView::initialize()
{
    dimWindow(0);
    const Size window = size();
    const Size card{0.5f * window.width, (compactMode ? 0.45f : 0.8f) * window.height};
    addPanel({(window.width - card.width) / 2, (window.height - card.height) / 2, card.width, card.height});
    // Read before the background is shrunk to 0 below; `animateIn` needs this scale to bring it
    // back to full size.
    popupScale = {popupBackground->scaleX(), popupBackground->scaleY()};
    // Centred anchors make both parts grow from and shrink to the middle of the window, not a
    // corner.
    for (Sprite* part : {popupBackground, panel}) {
        part->setAnchor(0.5f, 0.5f);
        part->setPosition(window.width / 2, window.height / 2);
    }
    popupBackground->setScale(0);

    panelBackdrop = GVSingleton::createSpriteWithImageName("popUBlackBg.png");
    panelBackdrop->setScale(popupScale.x, popupScale.y);
    panelBackdrop->setOpacity(225);
    panel->add(panelBackdrop, backdropZ);

    addLabels();
    addPlayButton();
}

void GVLevelTutorialView::addLabels()
{
    const Size card = panel->size();
    const float row = getLabelHeight();
    titleLabel = createLabel("", 0.9f * 1.2f * row, titleColor);
    titleLabel->setBox(0.9f * card.width, 1.2f * row);
    titleLabel->setPosition(0.05f * card.width, 0.98f * card.height - 1.2f * row);
    panel->add(titleLabel);

    const auto addRow = [&](const char* text, const Node* above) {
        Label* label = createLabel(text, 0.9f * row, goldColor);
        addLabelBelowLabel(label, above);
        panel->add(label);
        return label;
    };
    tipLabel = addRow("", titleLabel);
    secondTipLabel = addRow("", tipLabel);

    // `pictureBox` measures from the lower edge of `secondTipLabel`, so that label must already be
    // in place.
    const float pictureBottom = pictureBox().y;
    selectBoostersLabel = addRow("Select Booster", secondTipLabel);
    selectBoostersLabel->setY(pictureBottom - 0.03f * card.height - selectBoostersLabel->size().height);
    selectBoostersLabel->setAlignment(Align::center, VerticalAlign::bottom);    // the boosters stand close below
    selectBoostersLabel->setVisible(!compactMode);
    loadingLabel = addRow("Loading...", selectBoostersLabel);
    // With itself as the reference, the label moves a further step down from the heading.
    addLabelBelowLabel(loadingLabel, loadingLabel);
}

/// The tutorial pictures lie in this place of the panel, one over the other.
Rect GVLevelTutorialView::pictureBox() const
{
    const Size card = panel->size();
    const float scale = stage().windowSize().height / 1536;
    const float top = secondTipLabel->boundingBox().minY() - 0.01f * card.height;
    // The larger share applies only to window heights of exactly 1536 or 3072. On a card 1000 wide
    // it gives a height of 400, otherwise 350.
    float height = (scale == 1 || scale == 2 ? 0.8f : 0.7f) * card.width / 2;
    // On a long phone they would push the boosters and their heading under Home and Play.
    if (!compactMode)
        height = std::min(height, top - 0.103f * card.height - boosterSide * card.width);
    // The box is twice as wide as high and centred: with a height of 400 on a card 1000 wide it
    // runs from x = 100 to 900.
    return {card.width / 2 - height, top - height, 2 * height, height};
}

/// Home and Play hang over the panel's lower edge.
void GVLevelTutorialView::addPlayButton()
{
    // Measured while the panel still has scale 1; at the scale 0 that `setLevel` leaves, this box
    // would be empty. The buttons become children of the view, so they don't shrink with the
    // panel.
    const Rect card = panel->boundingBox();
    const Size button{0.35f * card.width, (compactMode ? 0.16f : 0.1f) * card.height};
    const float gap = card.width / 15;
    // Centres the pair. On a card 300 wide the gap is 20 and the first button starts 35 in; 35 +
    // 105 + 20 + 105 is 265, which leaves 35 on the right as well.
    const float x = card.x + 0.05f * card.width + gap;
    // Dividing by 1.25 puts four fifths of the button's height below the edge and one fifth on the
    // card.
    const float y = card.y - button.height / 1.25f;
    homeButton = GVButton::createWithRectAndType({{x, y}, button}, ButtonIconAndTitle);
    playButton = GVButton::createWithRectAndType({{x + button.width + gap, y}, button}, ButtonIconAndTitle);
    add(homeButton);
    add(playButton);
    resetButtons();
}

void GVLevelTutorialView::resetButtons()
{
    playButton->restyle("Play", "PauseMenuResume.png", true);
    homeButton->restyle("Home", "PauseMenuHome.png");
}

// A level's card

void GVLevelTutorialView::setLevel(int levelId)
{
    static constexpr GVLevelData noLevel;
    const GVLevelData* known = GVSingleton::getInstance()->levelDataWithLevelId(levelId);
    // An unknown id gets the default data for its texts and boosters. `addLevelIntroImage` is
    // given the null pointer itself and then only clears the old pictures.
    const GVLevelData& level = known ? *known : noLevel;
    shownLevel = levelId;

    // The card is filled at full scale and collapsed at the end. `fillForCurrentLevel` takes any
    // scale other than 1 as a card that is not open.
    panel->setScale(1);
    titleLabel->setText(level.levelTitle);
    tipLabel->setText(level.levelTip);
    secondTipLabel->setText(level.levelTipLine2);
    addLevelIntroImage(known);
    addBoosterButtons(level.getStartBoosters());
    playButton->setVisible(false);
    panel->setScale(0);
}

void GVLevelTutorialView::addLevelIntroImage(const GVLevelData* level)
{
    // The pictures all share one tag and a removal takes one of them, so it repeats until none is
    // left.
    while (panel->child(pictureTag))
        panel->removeChild(pictureTag);
    if (!level)
        return;
    const Rect box = pictureBox();
    float delay = 0.2f;
    for (const std::string& name : level->getTutorialImages()) {
        // This name ends the list; names after it are not used.
        if (name == "-1")
            break;
        Sprite* picture = GVSingleton::createSpriteWithImageName(name);
        // Only the width is fitted and the height follows in proportion, so a picture twice as
        // wide as high fills the box exactly.
        picture->setScale(box.width / picture->size().width);
        picture->setPosition(box.origin());
        picture->setOpacity(0);
        panel->add(picture, 0, pictureTag);
        // The start moves by 0.1 seconds per picture: three of them begin at 0.2, 0.3 and 0.4
        // seconds, each fading for 0.4, so the fades overlap.
        picture->run(act::sequence(act::wait(delay), act::fadeTo(0.4f, pictureOpacity)));
        delay += 0.1f;
    }
}

void GVLevelTutorialView::addBoosterButtons(const GVLevelData::BoostersAvailable& boosters)
{
    const Size card = panel->size();
    const float margin = boosterMargin * card.width;
    const float side = boosterSide * card.width;
    // Half a text row below "Select Booster" and its gap.
    const float middle = selectBoostersLabel->boundingBox().minY() - 0.02f * card.height - getLabelHeight() / 2;
    Rect box{margin, middle - side + 0.058f * card.height, side, side};
    for (size_t i = 0; i < boosterButtons.size(); ++i) {
        // A reference to the slot, so the assignment below puts the new button into the array in
        // place of the removed one.
        GVBoosterButton*& button = boosterButtons[i];
        if (button)
            button->removeFromParent();
        button = GVBoosterButton::createWithRectAndBoosterType(box, boosters[i]);
        button->setVisible(!compactMode);
        button->showBoosterCount(true);
        panel->add(button, boosterZ);
        box.x += side + margin / 2;
    }
}

void GVLevelTutorialView::fillForCurrentLevel()
{
    const int level = GVSingleton::getInstance()->currentLevelData()->getLevelId();
    // A card that `animateOut` shrank, or one still growing, is filled and opened again even for
    // the same level, because its scale is not 1.
    if (shownLevel != level || panel->scale() != 1) {
        setLevel(level);
        animateIn();
        return;
    }
    // The change of scene ended what was still fading in.
    for (Node* part : panel->children())
        if (part->tag() == pictureTag)
            part->setOpacity(pictureOpacity);
}

// Showing

void GVLevelTutorialView::show()
{
    // `checkAndUseBooster` hides Home and Play and drops the touch listener when it asks for a
    // purchase. This observer restores both.
    notifications().observe(this, "ShowPlayButton", [this](const Details&) { displayPlayButton(); });
    notifications().observe(this, "ItemBought", [this](const Details&) { updateVisibleBoosters(); });
    GVSharedScreen::show();
    updateVisibleBoosters();
    addTouchListener();
    resetButtons();
    // Clears the marks of an earlier showing without telling the delegate, unlike `giveBack`.
    for (GVBoosterButton* button : boosterButtons)
        if (button)
            button->unSelectBooster();
    // The label outlives each showing, so the old pulse is stopped first; otherwise two endless
    // fades would work on the same opacity.
    loadingLabel->stopActions();
    loadingLabel->run(act::forever(act::sequence(act::fadeTo(0.7f, 128), act::fadeTo(0.7f, 250))));
}

void GVLevelTutorialView::hide()
{
    GVSharedScreen::hide();
    notifications().forget(this);
    removeTouchListener();
    animateOut();
}

void GVLevelTutorialView::showPlayButton()
{
    playButton->setVisible(true);
    playButton->animateJelly();
    homeButton->setVisible(true);
}

void GVLevelTutorialView::hidePlayButton()
{
    playButton->setVisible(false);
    homeButton->setVisible(false);
}

void GVLevelTutorialView::displayPlayButton()
{
    showPlayButton();
    addTouchListener();
}

void GVLevelTutorialView::updateVisibleBoosters()
{
    for (GVBoosterButton* button : boosterButtons)
        if (button)
            button->showBoosterCount(true);
}

void GVLevelTutorialView::animateIn()
{
    setOpacity(0);
    run(act::fadeIn(0.3f));
    popupBackground->run(act::scaleTo(0.2f, popupScale.x, popupScale.y));
    panel->run(act::scaleTo(0.2f, 1));
}

void GVLevelTutorialView::animateOut()
{
    run(act::fadeOut(0.2f));
    popupBackground->run(act::scaleTo(0.2f, 0));
    panel->run(act::scaleTo(0.2f, 0));
}

void GVLevelTutorialView::backgroundFadeOut()
{
    run(act::fadeTo(0.3f, 100));
}

void GVLevelTutorialView::animateLoading()
{
    showLoading(true);
    hidePlayButton();
}

void GVLevelTutorialView::stopAnimateLoading()
{
    showLoading(false);
    showPlayButton();
}

void GVLevelTutorialView::showLoading(bool loading)
{
    loadingLabel->setVisible(loading);
    const bool offersBoosters = !loading && !compactMode;
    selectBoostersLabel->setVisible(offersBoosters);
    for (GVBoosterButton* button : boosterButtons)
        if (button)
            button->setVisible(offersBoosters);
}

// The player's choice

bool GVLevelTutorialView::onTouchBegan(const Touch& touch)
{
    if (!GVSharedScreen::onTouchBegan(touch))
        return false;
    // Any touch the base class accepts lifts the backdrop, even one that then does nothing else.
    panelBackdrop->setVisible(false);
    // Without a delegate, or while an earlier answer is still being carried out, the touch goes no
    // further than uncovering the card.
    if (!delegate || isChoosing())
        return false;

    const Vec2 point = pointFromWorld(touch.location);
    if (isTapped(playButton, point)) {
        choose(playButton, [this] { delegate->levelTutorialViewPlayButtonClicked(); });
        return true;
    }
    if (isTapped(homeButton, point)) {
        GVSoundManager::getInstance()->playButtonClickSound();
        // The delegate is told before the scene changes.
        choose(homeButton, [this] {
            delegate->levelTutorialViewHomeButtonClicked();
            GVSceneManager::goToMainMenu();
        });
        return true;
    }
    // The boosters are children of the panel while Home and Play belong to the view, so they need
    // the point in the panel's own coordinates.
    const Vec2 pointOnPanel = panel->pointFromWorld(touch.location);
    for (size_t i = 0; i < boosterButtons.size(); ++i) {
        const GVBoosterButton* button = boosterButtons[i];
        if (!button || !button->isVisible() || !button->boundingBox().contains(pointOnPanel))
            continue;
        logLine("booster %d clicked", static_cast<int>(i + 1));
        // An empty slot leaves the touch unclaimed, whereas a touch beside all the buttons is
        // claimed by the last return.
        if (button->boosterType == BoosterNone)
            return false;
        checkAndUseBooster(button->boosterType);
        return true;
    }
    return true;
}

void GVLevelTutorialView::checkAndUseBooster(GVBoosterType type)
{
    // Tested before the stock, so a selected booster can be put back even when none is left in
    // store.
    GVBoosterButton* selected = selectedBooster();
    if (selected && selected->boosterType == type) {
        giveBack(selected);
        return;
    }
    if (GVStorage::getBoosterCountForType(type) < 1) {
        hidePlayButton();
        removeTouchListener();
        notifications().post("ShowIAP", {{"itemID", std::to_string(type)}});
        return;
    }
    const auto slot = std::ranges::find_if(boosterButtons, [=](const auto* button) { return button && button->boosterType == type; });
    // A type that is not on this card is ignored.
    if (slot == boosterButtons.end())
        return;
    // The earlier booster goes back before the new one is marked, so the delegate hears of the
    // return first and two are never selected together.
    if (delegate) {
        if (selected)
            giveBack(selected);
        (*slot)->selectBooster();
        delegate->levelTutorialViewBoosterSelected(type);
    } else {
        reportLater(slot - boosterButtons.begin(), 0.75f);
    }
    updateVisibleBoosters();
}

void GVLevelTutorialView::reportLater(size_t slot, float seconds)
{
    // The timer is given a method without arguments, so each slot has its own. The order must
    // match `boosterButtons`, and `slot` must be 0 to 2.
    constexpr std::array reports{&GVLevelTutorialView::btnBooster1Scheduled, &GVLevelTutorialView::btnBooster2Scheduled,
                                 &GVLevelTutorialView::btnBooster3Scheduled};
    after(seconds, reports[slot]);
}

// Repeats itself until there is a delegate. A pick made without one is tried after 0.75 seconds
// and then every 0.5; if the delegate arrives after one second, the try at 1.25 reports it.
void GVLevelTutorialView::reportPick(size_t slot)
{
    if (delegate)
        delegate->levelTutorialViewBoosterSelected(boosterButtons[slot]->boosterType);
    else
        reportLater(slot, 0.5f);
}

GVBoosterButton* GVLevelTutorialView::selectedBooster() const
{
    for (GVBoosterButton* button : boosterButtons)
        if (button && button->isSelected)
            return button;
    return nullptr;
}

void GVLevelTutorialView::giveBack(GVBoosterButton* booster)
{
    // The delegate hears of the return first and the counts are refreshed last, so they show the
    // stock as it stands after its answer.
    if (delegate)
        delegate->levelTutorialViewBoosterUnSelected(booster->boosterType);
    booster->unSelectBooster();
    updateVisibleBoosters();
}

void GVLevelTutorialView::backKeyReleased()
{
    logLine("TUTORIAL SCREEN BACK KEY PRESSED");
    // Leaving this way returns a selected booster first, so the delegate doesn't keep one for a
    // level that isn't played.
    if (GVBoosterButton* selected = selectedBooster())
        giveBack(selected);
    removeTouchListener();                      // a booster that is picked in this step would be lost
    GVSceneManager::goToMainMenu();
}
