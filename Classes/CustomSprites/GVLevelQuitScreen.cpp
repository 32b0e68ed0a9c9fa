/*
 * Asks the player to confirm leaving or restarting a level and passes the answer to the delegate.
 * `show` takes the title from `isForHome`, then starts the life animation and the updates, and
 * `hide` stops both. While the box is up, `update` goes on running the life timer. Yes is answered
 * through `choose`, while No and the back key report a cancel directly.
 */
#include "CustomSprites/GVLevelQuitScreen.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "LifeManager.h"

namespace {

constexpr int burstTag = 2783;
constexpr int burstZ = 10001;

}

void GVLevelQuitScreen::initialize()
{
    dimWindow(100);
    addPanel(0.5f, 0.7f);
    rowHeight = 0.075f;
    rowGap = 0.04f;
    titleLabel = addRow("", titleColor);
    titleLabel->setAlignment(Align::center, VerticalAlign::bottom);     // higher than its row: it rises into the band
    addRow("Are you sure?", goldColor, titleLabel);
    addRow("You will lose a life!", goldColor)->setY(0.22f * panel->size().height);

    lifeSprite = GVSingleton::createCenteredSprite("IconLive.png");
    lifeSprite->setScale(0.21f * panel->size().width / lifeSprite->size().width);
    panel->add(lifeSprite);

    cancelButton = addEdgeButton(0, 2, {0.39f, 0.15f});
    cancelButton->restyle("No", "PauseMenuNo.png");
    homeButton = addEdgeButton(1, 2, {0.39f, 0.15f});
    showHomeButton();
}

void GVLevelQuitScreen::showHomeButton()
{
    homeButton->restyle("Yes", "PauseMenuYes.png");
}

void GVLevelQuitScreen::show()
{
    titleLabel->setText(isForHome ? "Quit Level" : "Restart Level");
    animateLive1();
    startUpdate();
    // Read before the touch listener is added, so it is still the touch that opened the box and
    // not one meant as an answer.
    openingTouch = input().latestTouch();
    GVSharedScreen::show();
    addTouchListener();
}

void GVLevelQuitScreen::hide()
{
    lifeSprite->stopActions();
    stopUpdate();
    GVSharedScreen::hide();
    removeTouchListener();
}

void GVLevelQuitScreen::update(float)
{
    LifeManager::getInstance()->runTiming(1);
}

// The life that would be lost

/// It jumps three times, fades and bursts, again and again.
void GVLevelQuitScreen::animateLive1()
{
    const float height = panel->size().height;
    const Vec2 rest = lifeRest();
    const auto jump = [](float seconds, Vec2 place, float high) { return act::easeInOut(act::jumpTo(seconds, place, high, 1), 2); };
    // `hide` can stop the loop at any point, with the life faded, in mid-jump or its sparks still
    // on the panel, so each run starts from the resting state.
    resetAllPositions();
    lifeSprite->stopActions();
    // The third jump lands a tenth of the panel's height above the resting place, and the life
    // fades and bursts there. The two seconds' wait lets the sparks play before the reset removes
    // them and the next round begins.
    lifeSprite->run(act::forever(act::sequence(
        jump(0.8f, rest, 0.13f * height),
        jump(0.45f, rest, 0.091f * height),
        jump(0.45f, rest + Vec2{0, 0.1f * height}, 0.08918f * height),
        act::fadeOut(0.2f),
        act::call([this] { burst(); }),
        act::wait(2),
        act::call([this] { resetAllPositions(); }))));
}

void GVLevelQuitScreen::burst()
{
    Particles* sparks = Particles::create("brain_take_5.plist");
    if (!sparks)
        return;
    sparks->setPosition(lifeSprite->position() + Vec2{10, 0});
    sparks->setStartColor({1, 0, 0, 1});
    sparks->setEndColor({1, 0, 0, 0.5f});
    sparks->setScale(2);
    panel->add(sparks, burstZ, burstTag);
}

void GVLevelQuitScreen::resetAllPositions()
{
    lifeSprite->setOpacity(255);
    lifeSprite->setPosition(lifeRest());
    panel->removeChild(burstTag);
}

Vec2 GVLevelQuitScreen::lifeRest() const
{
    return {0.5f * panel->size().width, 0.47f * panel->size().height};
}

// The player's choices

void GVLevelQuitScreen::backKeyReleased()
{
    delegate->levelQuitScreenCancelButtonSelected();
}

bool GVLevelQuitScreen::onTouchBegan(const Touch& touch)
{
    // The double tap is tested first, so the base class doesn't see such a touch at all.
    if (isSecondTap(touch, openingTouch) || !GVSharedScreen::onTouchBegan(touch))
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    if (isTapped(homeButton, point)) {
        if (!isForHome)
            GVSoundManager::getInstance()->playSoundEffect("Common-SFX-falldown.wav");
        choose(homeButton, [this] { delegate->levelQuitScreenHomeButtonSelected(isForHome); });
    } else if (isTapped(cancelButton, point)) {
        delegate->levelQuitScreenCancelButtonSelected();
    }
    return true;
}
