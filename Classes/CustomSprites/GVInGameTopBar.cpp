/*
 * Lays out the strip from the window's size and runs its clock, while lives come from the storage
 * and brains are counted here. Frame time passes through `update` to `updateTimer`, which moves
 * the clock, reports a passed end time to the delegate and writes the label. One bar serves
 * successive levels, so a run's state has to be wiped with `resetTopBar`. That puts the clock at
 * 0, counting up and without limits, so a different start, direction or limit must be set after
 * it.
 */
#include "CustomSprites/GVInGameTopBar.h"

#include "CustomSprites/GVScreen.h"
#include "GVSingleton.h"
#include "GVStorage.h"
#include "LifeManager.h"
#include "OnlyOne.h"

namespace {

constexpr float margin = 5;                     // around each of the four boxes
constexpr int livesRowZ = 84749;
constexpr int brainCount = 3;

/// The boxes from left to right: clock, lives, brains, pause. The clock's and the brains' are one unit wide, the pause
/// button's is square, and the lives stand in the middle of what is left.
struct Layout {
    // A bar of 1024 by 60 gives height 50, half (1024 - 30) / 2 = 497 and unit (497 - 50) / 3 =
    // 149. The clock then spans 5 to 154, the brains 815 to 964 and the pause button 969 to 1019,
    // which leaves the last margin.
    explicit Layout(const Size& bar)
        : height(bar.height - 2 * margin), half((bar.width - 6 * margin) / 2), unit((half - height) / 3)
    {
    }
    Rect timer() const { return {margin, margin, unit, height}; }
    Rect lives(int most) const
    {
        // The gap between clock and brains. In the example above it is 651 wide and starts at 159;
        // five lives take trunc(248.5) = 248 of it, so their row starts at trunc(360.5) = 360.
        const float area = half + unit + margin;
        const float width = std::trunc(half * static_cast<float>(most) * 0.1f);
        return {std::trunc(timer().maxX() + margin + area / 2 - width / 2), margin, width, height};
    }
    Rect brains() const { return {half + 2 * unit + 4 * margin, margin, unit, height}; }
    Rect pause() const { return {brains().maxX() + margin, margin, height, height}; }

    float height, half, unit;
};

}

GVInGameTopBar* GVInGameTopBar::getInstance(GVInGameTopBarDelegate* delegate)
{
    auto* bar = onlyOne<GVInGameTopBar>();
    // Replaces the previous delegate on each call, also when null is passed.
    bar->delegate = delegate;
    return bar;
}

GVInGameTopBar* GVInGameTopBar::create()
{
    auto* bar = make<GVInGameTopBar>();
    if (!bar)
        return nullptr;
    const Size window = stage().windowSize();
    // Must come before `initialize`, which computes the whole layout from the bar's size.
    bar->setRect({0, window.height - height(), window.width, height()});
    bar->initialize();
    return bar;
}

float GVInGameTopBar::height()
{
    const float scale = stage().windowSize().height / 1536;
    // The pixel values refer to a window 1536 high. A height of 768 gives 120 * 0.5 = 60, and 960
    // by 640 gives 150 * 0.4167 = 62.5.
    if (stage().windowSize().width == 960)
        return 150 * scale;
    return (scale == 1 || scale == 0.5f ? 120 : 170) * scale;
}

void GVInGameTopBar::initialize()
{
    const Layout layout(size());
    setupTimerView(layout.timer());
    setupLivesView();
    setupBrainsView(layout.brains());
    setupPauseButton(layout.pause());
    // Needs the label from `setupTimerView`, because `updateTimer` writes the time into it.
    setupTimerStart(0, TimerCountsUp);
    addTouchListener();
}

void GVInGameTopBar::onExit()
{
    // The bar outlives the level that used it, so the pointer must not stay behind. Until a
    // delegate is set again, touches and the end time have no effect.
    delegate = nullptr;
    removeFlyingBrains();
}

void GVInGameTopBar::resetTopBar()
{
    refreshNumberOfLives();
    removeFlyingBrains();
    brainsFound = 0;
    refreshNumberOfBrains();
    setBrainBarFade(false);
    resetTimer();
    coinBonusOverride = 0;
}

bool GVInGameTopBar::onTouchBegan(const Touch& touch)
{
    if (!GVCustomSprite::onTouchBegan(touch) || !isTouchEnabled || !delegate)
        return false;
    const Rect box = pauseRow->boundingBox();
    // Twice the box's width and height around the same centre: a box from 969 to 1019 takes
    // touches from 944 to 1044.
    const Rect target{box.x - box.width / 2, box.y - box.height / 2, 2 * box.width, 2 * box.height};
    if (target.contains(pointFromWorld(touch.location)))
        delegate->inGameTopBarPauseButtonSelected();
    // Also true for a touch on the bar that misses the button.
    return true;
}

void GVInGameTopBar::setupPauseButton(const Rect& box)
{
    pauseRow = GVSpriteContainerView::createWithRect(box);
    add(pauseRow);
    Sprite* button = GVSingleton::createCenteredSprite("PauseMenuPauseButton.png");
    button->setScale(stage().windowSize().width / 1024 * 0.3f);
    // The button is a child of the bar and not of `pauseRow`, so its place is given in the bar's
    // space.
    button->setPosition(box.center());
    add(button);
}

// The clock

void GVInGameTopBar::setupTimerView(const Rect& rect)
{
    GVCustomSprite* box = GVCustomSprite::create();
    box->setRect(rect);
    box->hasRoundedBackground = true;
    box->addRoundedCornerBlackBackground();
    add(box);

    const Size text{0.9f * rect.width, 0.8f * rect.height};
    timerLabel = GVSingleton::createAppLabel("", 0.63f * text.height);
    timerLabel->setBox(text.width, text.height);
    timerLabel->setAlignment(Align::center, VerticalAlign::center);
    timerLabel->setPosition((rect.width - text.width) / 2, (rect.height - 0.9f * text.height) / 2);
    timerLabel->setColor(goldColor);
    box->add(timerLabel);
}

// Sets the clock and shows it but does not start it. Limits set earlier stay in force and are
// checked at once by `updateTimer(0)`.
void GVInGameTopBar::setupTimerStart(float start, TopBarTimerType type)
{
    startValue = start;
    timerType = type;
    currentTime = start;
    updateTimer(0);
}

void GVInGameTopBar::startTime()
{
    isTouchEnabled = true;
    startUpdate();
}

void GVInGameTopBar::stopTime()
{
    isTouchEnabled = false;
    stopUpdate();
}

void GVInGameTopBar::pauseTime()
{
    stopUpdate();
}

void GVInGameTopBar::update(float seconds)
{
    // While held, the steps still arrive and are dropped, so releasing the hold needs no restart.
    if (!isTimeHeld)
        updateTimer(seconds);
}

void GVInGameTopBar::updateTimer(float seconds)
{
    // The type's value is the sign: counting down adds -1 times the step.
    currentTime += seconds * static_cast<float>(timerType);
    if (endTime && isBeyond(*endTime) && delegate)
        delegate->inGameTopBarTimerLimitReached();
    if (animateTime && isBeyond(*animateTime))
        timerLabel->setColor({255, 0, 0});
    // The clamp has to follow the limit checks. A countdown with end time 0 is noticed only while
    // the clock is below 0, say at -0.006; clamped first, it would stand at 0 and `0 < 0` would
    // not report it.
    currentTime = std::max(currentTime, 0.0f);
    timerLabel->setText(GVSingleton::getTimeStringFromMilliSeconds(currentTime));
}

float GVInGameTopBar::setUpdatedTime()
{
    // Changes the clock itself, so a second call would subtract the start again. From 0 up to 42
    // it gives 42; from 60 down to 45 it gives -15.
    return currentTime -= startValue;
}

void GVInGameTopBar::resetTimer()
{
    isTimeHeld = false;
    // The limits go before `updateTimer(0)`, or one left from the last run could reach the
    // delegate during the reset.
    endTime.reset();
    animateTime.reset();
    currentTime = 0;
    timerType = TimerCountsUp;
    timerLabel->setColor(goldColor);
    updateTimer(0);
    stopUpdate();
}

// Brains

void GVInGameTopBar::setupBrainsView(const Rect& box)
{
    brainsRow = GVSpriteContainerView::createWithRect(box);
    add(brainsRow);
    for (int i = 0; i < brainCount; ++i) {
        brainIcons.push_back(GVSingleton::createSpriteBrain());
        brainsRow->addItem(brainIcons.back());
    }
    refreshNumberOfBrains();
}

void GVInGameTopBar::newBrainFound(Sprite* sprite)
{
    // The count below rises at once, while the sprite still needs 2 s to arrive. Its entry in
    // `flyingBrains` stays after it has removed itself and goes only in `removeFlyingBrains`.
    if (sprite && sprite->parent()) {
        sprite->run(act::sequence(act::moveTo(2, getBrainBarRect().origin()), act::removeSelf()));
        flyingBrains.emplace_back(sprite);
    }
    ++brainsFound;
    refreshNumberOfBrains();
}

void GVInGameTopBar::removeFlyingBrains()
{
    for (Sprite* brain : std::exchange(flyingBrains, {}))
        brain->removeFromParent();
}

void GVInGameTopBar::refreshNumberOfBrains()
{
    // Bounded by the icons and not by the count, so more than three brains just light all of them.
    for (int i = 0; i < brainCount; ++i)
        brainIcons[i]->setOpacity(i < brainsFound ? 255 : 100);
}

Rect GVInGameTopBar::getBrainBarRect() const
{
    return brainsRow->boundingBox();
}

void GVInGameTopBar::setBrainBarFade(bool fade)
{
    const uint8_t opacity = fade ? 80 : 255;
    brainsRow->setCascadesOpacity(true);
    brainsRow->setOpacityBackgroundBlack(opacity);
    brainsRow->setOpacity(opacity);
}

// Lives

void GVInGameTopBar::setupLivesView()
{
    livesRow = GVLivesRow::create(Layout(size()).lives(GVStorage::getMaxPossibleLives()));
    add(livesRow, livesRowZ);
    showLives(false);
}

void GVInGameTopBar::showLives(bool visible)
{
    livesRow->setVisible(visible);
}

void GVInGameTopBar::scheduleLivesUpdate()
{
    livesRow->stopAnimations();
    // Cancelling first keeps repeated calls from setting up the refresh twice.
    unscheduleLivesUpdate();
    every(0.1f, &GVInGameTopBar::refreshNumberOfLives);
}

void GVInGameTopBar::unscheduleLivesUpdate()
{
    cancel(&GVInGameTopBar::refreshNumberOfLives);
}

void GVInGameTopBar::refreshNumberOfLives()
{
    LifeManager* manager = LifeManager::getInstance();
    if (manager->lifeLost && manager->levelLost && GVStorage::getTotalRemainingLives() < GVStorage::getMaxPossibleLives()) {
        // Cleared before the animation starts, since this method may run every 0.1 s and would
        // otherwise start it anew each time.
        manager->lifeLost = false;
        manager->lossShowsOnMap = false;
        livesRow->playLostLifeAnimation();
    }
    livesRow->refreshNumberOfLives();
}

void GVInGameTopBar::resetInGameBarLives()
{
    livesRow->removeFromParent();
    // The new row is hidden, as at the start; whoever wants it seen calls `showLives(true)`
    // afterwards.
    setupLivesView();
}
