/*
 * Holds two states in one panel, the wait for a life and the revival, and fades from one to the
 * other. `initialize` lays out both and sorts their parts into `leaving` and `coming`;
 * `resetAllPositions` returns to the wait, and `playRebornAnimation` swaps the two. `update`
 * drives the change: it runs the life timer, writes the countdown and watches the stored lives, so
 * it doesn't matter where a new life comes from.
 */
#include "CustomSprites/GVLifeScreen.h"

#include "GVSingleton.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

constexpr int rebornTag = 78765;
constexpr Color priceColor{88, 102, 32};

}

// Building

void GVLifeScreen::initialize()
{
    dimWindow(100);
    addPanel(0.5f, 0.8f);
    Label* title = addRow("Oops", titleColor);
    Label* tip = addRow("You're out of Lives", goldColor, title);
    Label* resurrected = createLabel("Resurrected!", 1.2f * getLabelHeight(), goldColor);
    addLabelBelowLabel(resurrected, title);
    resurrected->setY(title->boundingBox().minY() - getLabelHeight());
    resurrected->setAlignment(Align::center, VerticalAlign::top);   // higher than its row: it hangs clear of the title's band
    panel->add(resurrected);

    // The pictures grow with the window: a height of 768 gives 0.8 and one of 1536 gives 1.6.
    const float scale = 0.8f * stage().windowSize().height / 768;
    Sprite* lost = addPictureBelow(tip, "ImageGameLost.png", scale);
    // In neither of the two lists below, so it stays as it is while the lost picture fades out and
    // the risen one fades in.
    addPictureBelow(tip, "ImageMox_Dead.png", scale);
    Sprite* risen = addPictureBelow(tip, "ImageMox_Resurrected.png", scale);

    // The order matters from here on: the timer hangs from the lost picture's lower edge,
    // `addHomeButton` places Play by the timer box, and the lists need all the parts made.
    addTimer(lost->boundingBox().minY());
    addBoosterIAPItem();
    addHomeButton();
    leaving = {{title, 2}, {tip, 2}, {timerBox->backgroundBlack, 2}, {timerLabel, 2}, {lost, 1.5f}};
    coming = {{resurrected, 2}, {risen, 1.5f}};
}

void GVLifeScreen::addTimer(float top)
{
    const Size box{0.5f * panel->size().width, 0.15f * panel->size().height};
    timerBox = GVCustomSprite::create();
    timerBox->setAnchor(0.5f, 0.5f);
    timerBox->setSize(box);
    // The box is half as wide as the panel, so its width is also the x of the panel's middle: on a
    // panel 800 wide, both are 400.
    timerBox->setPosition(box.width, top - box.height / 2);
    timerBox->hasRoundedBackground = true;
    timerBox->addRoundedCornerBlackBackground();
    panel->add(timerBox);

    const float scale = stage().windowSize().height / 1536;
    // True only for window heights of exactly 1536 or 3072; all others get a narrower but taller
    // text box.
    const bool isWide = scale == 1 || scale == 2;
    const Size text{(isWide ? 1.1f : 0.95f) * box.width, (isWide ? 0.6f : 0.8f) * box.height};
    timerLabel = createLabel("", 0.65f * text.height, goldColor);
    timerLabel->setBox(text.width, text.height);
    timerLabel->setAlignment(Align::center, VerticalAlign::center);
    timerLabel->setPosition((box.width - (isWide ? 0.95f : 0.9f) * text.width) / 2, (box.height - 0.9f * text.height) / 2);
    timerBox->add(timerLabel);
}

void GVLifeScreen::addBoosterIAPItem()
{
    const Size card = panel->size();
    purchaseButton = GVSingleton::createSpriteWithImageName("BackgroundIAPButton_2.png");
    const Size box{0.335f * card.width, 0.12f * card.height};
    // Width and height are scaled separately, so the picture is stretched to the box whatever its
    // own proportions.
    purchaseButton->setScale(box.width / purchaseButton->size().width, box.height / purchaseButton->size().height);
    purchaseButton->setPosition((card.width - box.width) / 2, 0.09f * card.height);
    panel->add(purchaseButton);
    addInfoToContainer(purchaseButton);

    Label* heading = createLabel("Lives Purchase Options", 0.81f * getLabelHeight(), goldColor);
    heading->setBox(0.9f * card.width, 0.9f * getLabelHeight());
    heading->setPosition(0.05f * card.width, purchaseButton->boundingBox().maxY() + 0.03f * card.height);
    panel->add(heading);
}

/// How many lives, of what, for how much.
void GVLifeScreen::addInfoToContainer(Sprite* button)
{
    // This is the size before scaling. The children are scaled along with the button, so their
    // shares must be taken from it and not from the size on screen.
    const Size box = button->size();
    const auto addText = [&](const char* text, float x, float width) {
        Label* label = createLabel(text, 0.35f * box.height, priceColor);
        label->setBox(width * box.width, 0);
        label->setPosition(x * box.width, (box.height - label->size().height) / 2);
        button->add(label);
    };
    addText("Full", 0.1f, 0.25f);
    addText("$0.99 ", 0.548f, 0.4f);

    Sprite* life = GVSingleton::createSpriteLive();
    life->setScale(0.22f * box.width / life->size().width, 0.63f * box.height / life->size().height);
    life->setPosition(0.35f * box.width, (box.height - life->boundingBox().height) / 2);
    button->add(life);
}

void GVLifeScreen::addHomeButton()
{
    homeButton = addEdgeButton(0, 1, {0.4f, 0.15f});
    // Play comes in the countdown's place.
    const Rect card = panel->boundingBox();
    const Size play{0.28f * card.width, 0.105f * card.height};
    const Vec2 corner{card.midX() - play.width / 2, timerBox->boundingBox().minY() + 1.43f * play.height};
    playButton = GVButton::createWithRectAndType({corner, play}, ButtonIconAndTitle);
    add(playButton);
}

// Waiting

void GVLifeScreen::show()
{
    GVSharedScreen::show();
    // Comes before the updates start, since the last showing may have ended with Mox risen.
    resetAllPositions();
    resetButtons();
    notifications().observe(this, "ItemBought", [this](const Details&) { endPurchase(); });
    addTouchListener();
    startTimer();
}

void GVLifeScreen::hide()
{
    GVSharedScreen::hide();
    notifications().forget(this, "ItemBought");
    removeTouchListener();
}

void GVLifeScreen::resetButtons()
{
    homeButton->restyle("Home", "PauseMenuHome.png");
    playButton->setScale(1);                    // the wobble's: a button is styled for its present size
    playButton->restyle("Play", "PauseMenuResume.png");
    playButton->animateJelly();
}

void GVLifeScreen::resetAllPositions()
{
    isWaitingForLife = true;
    restartTimer();
    // A revival still under way would otherwise bring up Play on a screen that is waiting again.
    stopActions(rebornTag);
    // Parts of the waiting state get full opacity and those of the revival none. Their fades are
    // stopped first, as a running one would overwrite the value.
    for (const auto& [parts, opacity] : {std::pair{&leaving, 255}, std::pair{&coming, 0}})
        for (const Fade& fade : *parts) {
            fade.part->stopActions();
            fade.part->setOpacity(static_cast<uint8_t>(opacity));
        }
    playButton->setVisible(false);
}

void GVLifeScreen::update(float)
{
    LifeManager* lives = LifeManager::getInstance();
    lives->runTiming(1);
    // After `stopTimer` the label has to keep its zeros, so the countdown is written only while
    // the flag is set.
    if (isTimerRunning)
        timerLabel->setText(GVSingleton::getTimeStringFromSecondsModified(static_cast<int>(lives->remainingSeconds)));
    // The flag lets the revival start once per wait, though the lives stay above zero in later
    // updates. If there is a life already when the screen opens, it starts at the first update.
    if (isWaitingForLife && GVStorage::getTotalRemainingLives() > 0)
        playRebornAnimation();
}

void GVLifeScreen::stopTimer()
{
    isTimerRunning = false;
    timerLabel->setText("00:00:00");
}

void GVLifeScreen::playRebornAnimation()
{
    isWaitingForLife = false;
    stopTimer();
    for (const Fade& fade : leaving)
        fade.part->run(act::fadeOut(fade.seconds));
    for (const Fade& fade : coming)
        fade.part->run(act::fadeIn(fade.seconds));
    // Play appears after 2.5 seconds, half a second after the longest fade. The last wait keeps
    // the tagged action running until 4.5 seconds, and `onTouchBegan` turns touches down until
    // then.
    run(act::sequence(act::wait(2.5f), act::call([this] { playButton->setVisible(true); }), act::wait(2)), rebornTag);
}

// The player's choices

void GVLifeScreen::backKeyReleased()
{
    delegate->lifeScreenHomeButtonSelected();
}

bool GVLifeScreen::onTouchBegan(const Touch& touch)
{
    if (isRunning(rebornTag) || !GVSharedScreen::onTouchBegan(touch))
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    if (isTapped(homeButton, point)) {
        choose(homeButton, [this] { delegate->lifeScreenHomeButtonSelected(); });
    } else if (isTapped(playButton, point)) {
        // The purchase button lies on the panel, unlike Home and Play, so the next test converts
        // the touch to the panel's coordinates.
        choose(playButton, [this] { delegate->lifeScreenPlayButtonSelected(); });
    } else if (purchaseButton->boundingBox().contains(panel->pointFromWorld(touch.location))) {
        logLine("Package 2 selected");
        // The index counts from zero, so this is the second package, as the log line says.
        buyIAPWithPackage(GVIAPAllPackages::getInstance()->packagesForTreasureType(TreasureLives).at(1));
    }
    return true;
}
