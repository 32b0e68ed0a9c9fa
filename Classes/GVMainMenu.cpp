/*
 * Builds the title screen and turns taps on it into scene changes. init() puts up the pictures,
 * listens for the back key and for touches, and starts the music. The hero is not there at first:
 * the end of the platform's rise calls addMox(). A tap goes to onTouchBegan(), which tries the two
 * top buttons, then the sound switches, and last the hero and the play button. update() meanwhile
 * drives the life timer and asks whether the daily brain has been earned.
 */
#include "GVMainMenu.h"

#include "CustomSprites/GVButton.h"
#include "CustomSprites/GVLevelTutorialView.h"
#include "CustomSprites/GVStatsBar.h"
#include "DownloadedResources.h"
#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "GVSocialManager.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"
#include "SocialSharingAndroid.h"

namespace {

// One above the 150 that the bonus brain is added with, so the brain passes behind the bar.
constexpr int statsBarZ = 151;

// Shares of the window
constexpr float buttonHeight = 0.12f;
// A share of the width, while the other three are shares of the height: a window 2000 wide gives a
// margin of about 17.6.
constexpr float sideMargin = 0.0088028f;
constexpr float bottomMargin = 0.01f;
constexpr float topEdge = 0.985f;

}

bool GVMainMenu::init()
{
    searchDownloadedResourcesFirst();
    if (!Scene::init())
        return false;
    initialize();
    return true;
}

void GVMainMenu::initialize()
{
    auto* keys = KeyListener::create();
    keys->released = [](Key key) {
        if (key == Key::back)
            stage().quit();
    };
    input().add(keys, this);
    startUpdate();

    background = GVSingleton::createSpriteWithImageName("BackgroundMainMenu.png");
    // Fitted by height alone, so the width follows the picture's own shape. The platform becomes a
    // child of this sprite and takes over its scale, which addMox() has to multiply in again.
    background->setScale(size().height / background->size().height);
    add(background);
    platform = GVSingleton::createSpriteWithImageName("ImageMainMenuMoxPlatform.png");
    // It starts one platform height below its place, rests 0.2 s and rises for 0.2 s. The hero is
    // created only after that, so whatever uses him earlier must expect null.
    platform->setPosition(0, -platform->size().height);
    platform->run(act::sequence(act::wait(0.2f), act::moveTo(0.2f, {0, 0}), act::call([this] { addMox(); })));
    background->add(platform);

    // The logo must come before the spider, which hangs from a point reckoned from the logo's
    // position and width.
    addLogo();
    addSpider();
    every(1.02f, &GVMainMenu::addBlinkingStar);
    addBlinkingStar();
    addPlayButton();
    addSoundButtons();
    addTopButtons();
    addStatsBar();

    auto* touches = TouchListener::create();
    // onTouchBegan() returns true on every path, so together with this flag each touch ends here.
    touches->swallows = true;
    touches->began = [this](const Touch& touch) { return onTouchBegan(touch); };
    input().add(touches, this);

    GVSoundManager::getInstance()->playBackground(ownMusic());
    SocialSharingAndroid::connectGoogleApiClient();
}

// Layout

Sprite* GVMainMenu::addSprite(const std::string& picture, float heightShare)
{
    // The scale comes from the picture's own height: a share of 0.12 in a window 1000 high shows a
    // picture of 300 at scale 0.4, which is 120 high.
    Sprite* sprite = GVSingleton::createCenteredSprite(picture);
    sprite->setScale(heightShare * size().height / sprite->size().height);
    add(sprite);
    return sprite;
}

void GVMainMenu::addLogo()
{
    logo = addSprite("ImageAppLogo.png", 0.1875f);
    logo->setAnchor(0, 0);
    // Measured after scaling, because the corner anchor needs the full shown width and height for
    // centring the logo and keeping it 20 below the top.
    const Size shown = logo->boundingBox().size();
    logo->setPosition((size().width - shown.width) / 2, size().height - shown.height - 20);
}

void GVMainMenu::addTopButtons()
{
    const float margin = sideMargin * size().width;
    const auto addButton = [&](const char* picture, float left) {
        Sprite* button = addSprite(picture, buttonHeight);
        const Size shown = button->boundingBox().size();
        // The sprite is placed by its middle, hence the half sizes: 120 high in a window of 1000,
        // it stands at 985 - 60 = 925.
        button->setPosition(left + shown.width / 2, topEdge * size().height - shown.height / 2);
        return button;
    };
    videoButton = addButton("MainMenu_Movie.png", margin);
    // Reads the film button's right edge, so that button has to be in its final place already.
    leaderboardButton = addButton("btn_googlePlayGames.png", videoButton->boundingBox().maxX() + 2 * margin);
}

void GVMainMenu::addPlayButton()
{
    const auto [width, height] = size();
    // The negative y keeps the button below the window until the moves that follow bring it up.
    // Its x fits theirs: 0.62 + 0.25 / 2 = 0.745.
    playButton = GVButton::createMenuButton({0.62f * width, -0.5f * height, 0.25f * width, 0.15f * height}, "Play", "PauseMenuResume.png");
    playButton->animateJelly();
    add(playButton);
    // It rises past its place and settles back.
    playButton->run(act::sequence(act::wait(1), act::moveTo(0.2f, {0.745f * width, 0.29f * height}),
                                  act::moveTo(0.1f, {0.745f * width, 0.275f * height})));
}

void GVMainMenu::addSoundButtons()
{
    sheets().add("MenuItems-hd.plist");
    const float margin = sideMargin * size().width;
    musicSwitch = addSwitch("MainMenu_Music", margin);
    soundSwitch = addSwitch("MainMenu_Sound", musicSwitch.on->boundingBox().maxX() + 2 * margin);
    showSwitches();
    for (Sprite* picture : {musicSwitch.on, musicSwitch.off, soundSwitch.on, soundSwitch.off}) {
        // The growth must be created while scale() still holds the final size. After setScale(0)
        // its target would be 0 and the switch would never appear.
        picture->run(act::together(act::fadeIn(1), act::scaleTo(1, picture->scale())));
        picture->setOpacity(0);
        picture->setScale(0);
    }
}

GVSoundSwitches::Switch GVMainMenu::addSwitch(const std::string& picture, float left)
{
    const Switch pair{addSprite(picture + "On.png", buttonHeight), addSprite(picture + "Off.png", buttonHeight)};
    for (Sprite* sprite : {pair.on, pair.off}) {
        const Size shown = sprite->boundingBox().size();
        // Both pictures share the same left and bottom edges, so the switch keeps its place when
        // one replaces the other.
        sprite->setPosition(left + shown.width / 2, bottomMargin * size().height + shown.height / 2);
    }
    return pair;
}

std::string GVMainMenu::ownMusic() const
{
    return "Common-BGM-river.mp3";
}

void GVMainMenu::addStatsBar()
{
    GVStatsBar* bar = GVStatsBar::getInstance();
    bar->setAnchor(0, 1);
    // The anchor is the upper left corner, so the bar's whole width is taken off to leave 10 free
    // at the right.
    bar->setPosition(size().width - bar->boundingBox().width - 10, topEdge * size().height);
    bar->addToParent(this, statsBarZ);
    bar->startTimer();
}

// Taps

bool GVMainMenu::onTouchBegan(const Touch& touch)
{
    const struct { const Node* button; void (GVMainMenu::*clicked)(); } buttons[] = {
        {videoButton, &GVMainMenu::videoButtonClicked},
        {leaderboardButton, &GVMainMenu::gameCenterButtonClicked},
    };
    // The first visible button under the finger wins, and nothing after it sees the tap.
    for (const auto& [button, clicked] : buttons)
        if (button->isVisible() && button->boundingBox().contains(touch.location)) {
            (this->*clicked)();
            return true;
        }
    if (tapSwitch(touch.location))
        return true;
    // No return follows, so a tap where the hero overlaps the play button makes him jump and
    // starts play as well.
    touchMox(touch.location);
    if (playButton->isviwIconVisible() && playButton->boundingBox().contains(touch.location)) {
        GVSoundManager::getInstance()->playButtonClickSound();
        playButton->showLoading();
        GVStatsBar::getInstance()->stopUpdate();
        // The short wait lets the loading look reach the screen before play() changes the scene.
        run(act::sequence(act::wait(0.01f), act::call([this] { play(); })));
    }
    return true;
}

void GVMainMenu::videoButtonClicked()
{
    GVSceneManager::playIntroVideo(true);
}

void GVMainMenu::gameCenterButtonClicked()
{
    GVSocialManager::getInstance()->GameCenterButtonClicked("Main_", 0, GVStorage::getTotalCoinCount(), GVStorage::getTotalBrainCount(), 1);
}

void GVMainMenu::play()
{
    // Until the film has been played, the play button leads to it and not to the map, and the
    // stored level stays as it is.
    if (!GVStorage::getMapVideoPlayed()) {
        GVSceneManager::playRealizationVideo(false);
        return;
    }
    // The map highlights the hero's own level.
    const int position = GVStorage::getMoxPositionOnMapLevel();
    // Positions count from 1 and the list from 0, so position 5 reads levels[4]. Positions 0 and 1
    // give 0, which skips the update below.
    const int level = position > 1 ? GVSingleton::getInstance()->levels[position - 1]->getLevelId() : 0;
    if (level && !GVStorage::isLevelLocked(level))
        GVStorage::setRecentUnlockedLevel(level, true);
    // Despite its name this opens the level map; the map comes back here through goToMenuMap().
    GVSceneManager::goToMainMenu();
}

void GVMainMenu::update(float seconds)
{
    LifeManager::getInstance()->runTiming(seconds);
    // Asked at every step, since the spider swings and the hero jumps, and their boxes may meet
    // for a moment only.
    checkBonusBrain();
}

// The level scroller

void GVMainMenu::addScrollerView()
{
    const auto [width, height] = size();
    const Size list{0.5f * width, 0.75f * height};
    Sprite* board = GVSingleton::createSpriteWithImageName("BackgroundLevelScroller.png");
    // The board is 1.38 lists wide and begins 0.19 lists further left, so it shows equally on both
    // sides. Its extra height is all at the top.
    board->setScale(1.38f * list.width / board->size().width, 1.18f * list.height / board->size().height);
    board->setPosition(0.4f * width - 0.19f * list.width, 0);
    add(board);
    auto* scroller = GVMenuLevelScroller::createWithRect({{0.4f * width, 0}, list});
    scroller->delegate = this;
    add(scroller);
    const Rect box = scroller->boundingBox();
    logLine("Level Scroller Rect : (%f, %f) (%f, %f)", box.x, box.y, box.width, box.height);
}

void GVMainMenu::menuLevelScrollerSelectedLevel(int levelId)
{
    if (GVStorage::isLevelLocked(levelId))
        return;
    GVSingleton::getInstance()->setCurrentLevelId(levelId);
    GVLevelTutorialView* card = GVLevelTutorialView::getInstance(nullptr, false, false);
    card->addToParent(this);
    card->setLevel(levelId);
    card->show();
    // The call runs after this method has returned, so levelId is captured by value. The wait
    // gives the card time to show first.
    run(act::sequence(act::wait(0.1f), act::call([=, this] { playLevel(levelId); })));
}

void GVMainMenu::playLevel(int levelId)
{
    GVSceneManager::goToGameScene(levelId);
}
