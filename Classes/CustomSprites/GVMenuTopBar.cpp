/*
 * Keeps a bar of lives, a countdown and a plus button at the window's upper edge, and reports taps
 * on the lives and the plus button to the delegate. Every update moves the lives' clock on and
 * then brings the row and the countdown up to date. A reset builds these parts anew from the
 * stored maximum. On leaving a scene the bar drops its delegate and then ignores taps until it
 * gets another.
 */
#include "CustomSprites/GVMenuTopBar.h"

#include "CustomSprites/GVInGameTopBar.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"
#include "OnlyOne.h"

namespace {

constexpr int contentZ = 10;
constexpr int pulseTag = 1643;
constexpr Color textColor{238, 195, 23};

}

GVMenuTopBar::GVMenuTopBar()
    : GVTutorialGuide(this, {.fontHeight = 0.09f, .messagePlace = {0, 0.18f}, .shade = 150, .hasNextButton = false})
{
}

GVMenuTopBar* GVMenuTopBar::getInstance(GVMenuTopBarDelegate* delegate)
{
    auto* bar = onlyOne<GVMenuTopBar>();
    // There is one bar, so this call takes the taps away from whoever was the delegate before.
    bar->delegate = delegate;
    return bar;
}

GVMenuTopBar* GVMenuTopBar::create()
{
    auto* bar = make<GVMenuTopBar>();
    if (!bar)
        return nullptr;
    const Size window = stage().windowSize();
    const float height = GVInGameTopBar::height();
    bar->setRect({0, window.height - height, window.width, height});
    bar->initialize();
    return bar;
}

void GVMenuTopBar::initialize()
{
    // The parts have to exist before the timer starts, as update uses them without a null check.
    resetTopBar();
    startTimer();
    addTouchListener();
}

void GVMenuTopBar::resetTopBar()
{
    // The tutorial may be highlighting the plus button, so it ends while that button is still
    // there.
    endTutorial();
    // All three are null on the first call. The timer's label needs no removal of its own, being a
    // child of the box.
    for (Node* part : {static_cast<Node*>(livesRow), static_cast<Node*>(plusButton), static_cast<Node*>(timerBox)})
        if (part)
            part->removeFromParent();

    constexpr float margin = 5;
    const Size bar = boxSize();
    const float innerWidth = bar.width - 6 * margin;
    // Each possible life gets a twentieth of the inner width. A bar 1030 wide has 1000 inside, so
    // five lives make a row of 250 that starts at 5 + (1030 - 250) / 2 = 395.
    const float width = 0.05f * innerWidth * GVStorage::getMaxPossibleLives();
    const Rect row{margin + (bar.width - width) / 2, margin, width, bar.height - 2 * margin};
    livesRow = GVLivesRow::create(row);
    livesRow->newLifeJumps = true;
    add(livesRow, contentZ);

    plusButton = GVButton::createWithRectAndType({0, 0, 0.15f * innerWidth, row.height}, ButtonIcon);
    plusButton->setPosition(row.maxX() + 0.01f * bar.width, row.midY());
    plusButton->setButtonIconWithImageName("btn_Plus_Lives_w.png");
    add(plusButton, contentZ);
    setupTimerView(row);
}

void GVMenuTopBar::setupTimerView(const Rect& row)
{
    const Size box{0.5f * row.width, 0.65f * row.height};
    timerBox = GVCustomSprite::create();
    timerBox->setAnchor(1, 0);
    // The anchor is the lower right corner. The box ends three quarters along the row and starts
    // half a row height below it. Being 0.65 row heights tall, it covers the lowest 0.15 of the
    // icons.
    timerBox->setPosition(row.x + 0.75f * row.width, row.y - 0.5f * row.height);
    timerBox->setSize(box);
    timerBox->hasRoundedBackground = true;
    timerBox->addRoundedCornerBlackBackground();
    add(timerBox, contentZ);

    const Size line{0.9f * box.width, 0.8f * box.height};
    const float scale = stage().windowSize().height / 1536;
    const float shownShare = scale == 1 || scale == 2 ? 0.95f : 0.9f;
    timerLabel = GVSingleton::createAppLabel(GVSingleton::getTimeStringFromSeconds(0), 0.7f * line.height);
    timerLabel->setBox(line.width, line.height);
    timerLabel->setColor(textColor);
    timerLabel->setPosition((box.width - shownShare * line.width) / 2, (box.height - 0.9f * line.height) / 2);
    timerBox->add(timerLabel, contentZ);
}

void GVMenuTopBar::update(float seconds)
{
    // The clock goes first, so that the row, the time and the box's visibility below belong to the
    // same moment.
    LifeManager::getInstance()->runTiming(seconds);
    livesRow->refreshNumberOfLives();
    updateTimer();
    timerBox->setVisible(GVStorage::getTotalRemainingLives() < GVStorage::getMaxPossibleLives());
}

void GVMenuTopBar::updateTimer()
{
    // The cast cuts fractions off: 59.9 seconds show as 59.
    timerLabel->setText(GVSingleton::getTimeStringFromSecondsModified(static_cast<int>(LifeManager::getInstance()->remainingSeconds)));
}

void GVMenuTopBar::playLostLifeAnimation()
{
    logLine("remaining lives are! %d ", GVStorage::getTotalRemainingLives());
    livesRow->playLostLifeAnimation();
    GVSoundManager::getInstance()->playSoundEffect("Common-SFX-falldown.wav");
}

void GVMenuTopBar::onExit()
{
    // The bar outlives the scene, so it must not keep a pointer to that scene's delegate.
    delegate = nullptr;
    livesRow->stopAnimations();
    plusButton->setScale(1);
    endTutorial();
}

// Taps

bool GVMenuTopBar::onTouchBegan(const Touch& touch)
{
    // The base class's answer is not used. With a delegate set, the bar claims the touch wherever
    // it lands.
    GVCustomSprite::onTouchBegan(touch);
    if (!delegate)
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    const Rect row = livesRow->boundingBox();
    // The reach is a quarter larger on each side: a row from 400 to 600 answers from 350 to 650.
    if (Rect(row.x - row.width / 4, row.y - row.height / 4, 1.5f * row.width, 1.5f * row.height).contains(point))
        delegate->menuTopBarButtonSelected();

    const Rect plus = plusButton->boundingBox();
    const Rect plusReach{plus.x - 0.15f * plus.width, plus.y - 0.15f * plus.height, 1.3f * plus.width, 1.3f * plus.height};
    if (plusButton->isVisible() && plusReach.contains(point)) {
        endTutorial();
        delegate->menuTopBarPlusButtonSelected();
    }
    return true;
}

// The way into the lives shop

void GVMenuTopBar::playScaleAnimation()
{
    // A second start in mid-swing would take the swollen size for the normal one, and the button
    // would grow with every call.
    if (plusButton->isRunning(pulseTag))
        return;
    // The swing is relative to the present scale: from 1 it goes between 1.5 and 0.9, from 1.05
    // between 1.575 and 0.945.
    const float scale = plusButton->scale();
    const auto swell = [=](float factor) { return act::easeIn(act::scaleTo(0.3f, factor * scale), 0.3f); };
    plusButton->run(act::forever(act::sequence(swell(1.5f), act::wait(0.2f), swell(0.9f), act::wait(0.2f))), pulseTag);
}

void GVMenuTopBar::stopScaleAnimation()
{
    plusButton->stopAction(pulseTag);
    plusButton->setScale(1.05f);
}

// There is no Next button here, as the constructor asks for none. The hint stays until the plus
// button is tapped, the bar is reset or the scene is left.
void GVMenuTopBar::viewLivesShopTutorial()
{
    endTutorial();
    const Size window = stage().windowSize();
    const Size plus = plusButton->boundingBox().size();
    const Vec2 place = plusButton->position() - Vec2{plus.width, plus.height} * 0.4f;
    addTutorialTippoHandWithMessage(place, "Low on Energy?      Get a Boost!", false, {-0.33f * window.width, -0.22f * window.height});
    tapFromBelow(plusButton->boundingBox().center());
    highlight({plusButton});
    playScaleAnimation();
}
