/*
 * Lays out the pause menu and turns touches into delegate calls. This screen and the booster view
 * each have a listener of their own, so the view's is switched off and on to keep a touch from a
 * booster while another overlay is in front, a message is open or Home was chosen. Booster taps
 * come back through the view's callbacks, which use one up and resume, pass on that none is in
 * stock, or show a message.
 */
#include "CustomSprites/GVGamePauseScreen.h"

#include "CustomSprites/GVInGameTopBar.h"
#include "GVSingleton.h"
#include "GVStorage.h"

namespace {

const GVLevelData& currentLevel()
{
    // A current level must be set before anything here asks for it.
    return *GVSingleton::getInstance()->currentLevelData();
}

}

// Building

void GVGamePauseScreen::initialize()
{
    dimWindow(150);
    const Size window = size();
    boosters = GVAllBoostersView::createWithRect({0.2f * window.width, 0.2f * window.height, 0.6f * window.width, 0.6f * window.height});
    boosters->delegate = this;
    add(boosters);
    addMenuButtons();
    addSoundButtons();
}

void GVGamePauseScreen::addMenuButtons()
{
    const auto addButton = [this](float x, const char* title, const char* icon) {
        const Size window = size();
        auto* button = GVButton::createMenuButton({x * window.width, 0.05f * window.height, 0.2f * window.width, 0.1f * window.height}, title, icon);
        add(button);
        return button;
    };
    // In shares of the window's width the three buttons span 0.1 to 0.3, 0.4 to 0.6 and 0.7 to
    // 0.9, with 0.1 between them.
    homeButton = addButton(0.1f, "Home", "PauseMenuHome.png");
    restartButton = addButton(0.4f, "Restart", "PauseMenuRestart.png");
    resumeButton = addButton(0.7f, "Resume", "PauseMenuResume.png");
}

/// Below the top bar's place, at the right edge.
void GVGamePauseScreen::addSoundButtons()
{
    sheets().add("MenuItems-hd.plist");
    const Size window = size();
    const float scale = stage().windowSize().height / 1536;
    // Just the window heights 1536 and 768 give these two values. The switches take 0.08 of the
    // height there, about 61 of 768, and 0.11 elsewhere.
    const bool isFullBar = scale == 1 || scale == 0.5f;
    const float side = (isFullBar ? 0.08f : 0.11f) * window.height;
    const float y = window.height - side - 0.02f * window.height - GVInGameTopBar::height();
    const float musicX = window.width - 40 - 2 * side;
    const float soundX = musicX + side + 30;

    const auto addPicture = [&](const char* frame, float x) {
        Sprite* sprite = GVSingleton::createSpriteWithImageName(frame);
        sprite->setScale(side / sprite->size().height);
        sprite->setPosition(x, y);
        add(sprite);
        return sprite;
    };
    musicSwitch = {addPicture("menubtn_musicon.png", musicX), addPicture("menubtn_musicoff.png", musicX)};
    soundSwitch = {addPicture("menubtn_soundon.png", soundX), addPicture("menubtn_soundoff.png", soundX)};
    showSwitches();
}

// Showing

void GVGamePauseScreen::show()
{
    GVSharedScreen::show();
    boosters->refreshBoosters();
    showSwitches();
    resetButtons();
    // A skip left over from an earlier showing must not swallow the first touch of this one.
    skipsNextTouch = false;
    notifications().observe(this, "ItemBought", [this](const Details&) { boosters->refreshBoosters(); });
    boosters->show();
    addTouchListener();
}

void GVGamePauseScreen::hide()
{
    GVSharedScreen::hide();
    boosters->hide();
    removeTouchListener();
}

void GVGamePauseScreen::resetButtons()
{
    // Home is the one button handed to `choose`, and the one restyled at each showing.
    homeButton->restyle("Home", "PauseMenuHome.png");
}

void GVGamePauseScreen::disableTouches()
{
    boosters->removeTouchListener();
    removeTouchListener();
}

void GVGamePauseScreen::enableTouches()
{
    boosters->addTouchListener();
    addTouchListener();
}

void GVGamePauseScreen::updateLevelType(int levelId)
{
    boosters->updateBoostersForLevel(levelId);
}

void GVGamePauseScreen::disableBoosterButton(GVBoosterType type)
{
    boosters->setBoosterAvailable(type, false);
}

void GVGamePauseScreen::enableBoosterButton(GVBoosterType type)
{
    // Respawn is left out, so this call can't make it available even where the level doesn't lock
    // it.
    if (type != BoosterRespawn && !currentLevel().isBoosterLocked(type))
        boosters->setBoosterAvailable(type, true);
}

// The player's choices

void GVGamePauseScreen::backKeyReleased()
{
    logLine("PAUSE SCREEN BACK KEY PRESSED");
    delegate->gamePauseScreenResumeButtonSelected();
}

bool GVGamePauseScreen::onTouchBegan(const Touch& touch)
{
    if (topOverlay() != this) {
        // The touch that closes the purchase screen must not reach a booster beneath it.
        boosters->removeTouchListener();
        return false;
    }
    // The order matters: while a choice runs, the skip isn't used up. Otherwise the exchange
    // clears it, so one touch is dropped and the next one counts. Touches under another overlay
    // return above and leave the skip set too.
    if (isChoosing() || std::exchange(skipsNextTouch, false))
        return false;
    // Gives the view back the listener that a touch under another overlay took away.
    boosters->addTouchListener();
    if (!GVSharedScreen::onTouchBegan(touch))
        return false;

    const Vec2 point = pointFromWorld(touch.location);
    if (isTapped(homeButton, point)) {
        boosters->removeTouchListener();
        choose(homeButton, [this] { delegate->gamePauseScreenHomeButtonSelected(); });
    } else if (isTapped(restartButton, point))
        delegate->gamePauseScreenRestartButtonSelected();
    else if (isTapped(resumeButton, point))
        delegate->gamePauseScreenResumeButtonSelected();
    else
        tapSwitch(point);
    return true;
}

std::string GVGamePauseScreen::ownMusic() const
{
    return music.empty() ? currentLevel().getBackgroundMusic() : music;
}

// The boosters

void GVGamePauseScreen::allBoostersViewSelectedBoosterType(GVBoosterType type)
{
    if (!delegate)
        return;
    if (type == BoosterSkip && GVSingleton::getInstance()->nextLevelId(currentLevel().getLevelId()) == -1) {
        tell("Congratulations", "You've Already unlocked All the levels, New levels Coming Soon.");
        return;
    }
    // Comes after the checks, so nothing leaves the stock without a delegate or when Skip has no
    // level to go to.
    GVStorage::boosterUsedForType(type);
    boosters->refreshBoosters();
    delegate->gamePauseScreenResumeButtonSelected();
    delegate->gamePauseScreenBoosterSelectedWithType(type);
}

void GVGamePauseScreen::allBoostersViewSelectedBoosterNotAvailable(GVBoosterType type)
{
    skipsNextTouch = true;
    if (delegate)
        delegate->gamePauseScreenBoosterNotAvailableSelectedWithType(type);
}

void GVGamePauseScreen::allBoosterViewSelectedBoosterLocked(GVBoosterType type)
{
    // Indexed by the booster's value, so the order must match the enum, and a new type needs a
    // title here.
    constexpr const char* titles[] = {"Locked", "Re-Spawn", "Rocket", "Shield", "Potion", "Hint", "Skip", "Slow-Mo"};
    const char* message = currentLevel().isBoosterLocked(type) ? "Not Available For This Level" : "Booster Already Active";
    if (type == BoosterNone)
        message = "Booster Comming Soon";
    else if (type == BoosterRespawn)
        message = "You are already living dead";
    tell(titles[type], message);
}

void GVGamePauseScreen::tell(const std::string& title, const std::string& message)
{
    // Both listeners stay off until the box answers; accept and decline alike lead to
    // enableTouches.
    disableTouches();
    const Size window = size();
    GVConfirmationBox::showWithTitleAndMessageInViewWithOk(title, message, this, this, false, {window.width / 2, window.height / 2});
}
