/*
 * Puts the level map together and runs the bars over it. init() builds the areas, the camera, the
 * bars and the hidden shop in that order, and leaves the greeting and the hero's onward ride to
 * timers. The bars are children of hudLayer, which stays put while the map scrolls. The back key
 * and the left button of the top bar both end in leave(), each after its own check.
 */
#include "GVMainMenuMap.h"

#include "DownloadedResources.h"
#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

namespace {

enum MapZ { hudZ = 105, shopZ = 200 };
// Counts among the children of hudLayer, so it does not compete with shopZ, which counts in the
// scene.
constexpr int livesBarZ = 151;

/// Every way out of a level leads to the map, so no level's pictures and sounds stay.
void unloadOtherScenes()
{
    sheets().unloadUnused();
    Texture::forgetUnused();
    sound().unloadSilentEffects();
}

}

bool GVMainMenuMap::init()
{
    if (!Scene::init())
        return false;
    searchDownloadedResourcesFirst();
    run(act::sequence(act::wait(0.1f), act::call(unloadOtherScenes)));     // when the one before has gone
    if (GVStorage::getRecentUnlockedLevel() == 0)
        GVStorage::setRecentUnlockedLevel(heroLevel(), true);
    // Must come before blurLockedAreas(), which goes through the buttons and layers created here.
    initialiseMap();
    blurLockedAreas();
    addCamera();
    // With hardly a life left, it is time to learn where more come from.
    if (GVStorage::getTotalRemainingLives() < 2 && !GVStorage::isLivesShopActivated()) {
        // Set before addBars(), because addMenuTopBar() hides the plus button while the lives shop
        // is not activated.
        GVStorage::setLivesShopActivation(true);
        GVStorage::setLivesShopIntroPlay(true);
    }
    addBars();
    shopScreen = GVShopScreen::getInstance(this);
    shopScreen->addToParent(this, shopZ);
    shopScreen->setDelegate(this);
    shopScreen->hide();
    enableTouch();
    enableBackKey();

    run(act::sequence(act::wait(0.1f), act::call([this] { greet(); })));
    // Uses the same delay as initialiseMap() does for the next level's unlocking, plus 1.5 s, so
    // the hero rides on after that has begun.
    after(brainAnimationDelay + 1.5f, &GVMainMenuMap::rideOn);
    return true;
}

void GVMainMenuMap::enableBackKey()
{
    backKeyListener = KeyListener::create();
    backKeyListener->released = [this](Key key) {
        // takeBackKey() stands last, so the key is not taken while a screen or a box covers the
        // map.
        if (key != Key::back || !mayLeave() || !takeBackKey())
            return;
        logLine("Back From Map");
        leave();
    };
    input().add(backKeyListener, this);
}

// The bars

void GVMainMenuMap::addBars()
{
    hudLayer = Layer::create();
    // The map scrolls by moving the whole scene, and the opposite offset holds the bars still:
    // with the scene at -300 the layer stands at 300.
    hudLayer->setY(-position().y);
    add(hudLayer, hudZ);
    addTopNavBar();
    addMenuTopBar();
    addVideoButton();
    setPhase(Phase::arriving);
    pointAtLivesShop();
    if (isShopTutorialDue()) {
        // Lifts the bar just above the lives bar, 152 over 151, so the tutorial it shows is not
        // covered.
        topNavBar->setZ(livesBarZ + 1);
        topNavBar->viewShopTutorial();
    }
}

void GVMainMenuMap::addTopNavBar()
{
    topNavBar = GVTopNavBar::create();
    topNavBar->delegate = this;
    hudLayer->add(topNavBar);
    topNavBar->addLeftButtonWithImageName("MenuMap_Back.png");
    topNavBar->addRightButtonWithImageName("IconShop.png", true);
    if (!GVStorage::isShopActivated())
        topNavBar->hideRightButton();
    topNavBar->setPosition(0, size().height - topNavBar->boundingBox().height);
    topNavBar->show();
}

void GVMainMenuMap::addMenuTopBar()
{
    menuTopBar = GVMenuTopBar::getInstance(this);
    menuTopBar->setAnchor(0.5f, 1);
    menuTopBar->setPosition(0.5f * size().width, 0.985f * size().height + 5);
    menuTopBar->addToParent(hudLayer, livesBarZ);
    menuTopBar->setDelegate(this);
    menuTopBar->showLives(true);
    menuTopBar->showPlusButton();
    menuTopBar->startTimer();
    if (!GVStorage::isLivesShopActivated())
        menuTopBar->hidePlusButton();

    LifeManager* lives = LifeManager::getInstance();
    if (lives->lossShowsOnMap && GVStorage::getTotalRemainingLives() < GVStorage::getMaxPossibleLives()) {
        // Both flags are cleared as the animation starts, so one loss is shown once and not at
        // every visit.
        lives->lifeLost = lives->lossShowsOnMap = false;
        menuTopBar->playLostLifeAnimation();
    }
}

void GVMainMenuMap::addVideoButton()
{
    sheets().add("MenuItems-hd.plist");
    videoButton = GVSingleton::createCenteredSprite("menubtn_video.png");
    videoButton->setScale(0.12f * size().height / videoButton->size().height);
    const Size shown = videoButton->boundingBox().size();
    videoButton->setPosition(10 + shown.width / 2, 0.015f * size().height + shown.height / 2);
    hudLayer->add(videoButton);
}

void GVMainMenuMap::topNavBarLeftButtonSelected()
{
    // The shop tutorial has to be finished first; until then this button does nothing.
    if (isShopTutorialDue())
        return;
    logLine("TopNav Bar left button has been selected");
    // Notes the step in which the bar used the touch, so that the map can tell it from a tap of
    // its own.
    touchConsumedIn = stage().stepCount();
    leave();
}

void GVMainMenuMap::leave()
{
    GVSoundManager::getInstance()->stopBackground();
    GVSoundManager::getInstance()->playButtonClickSound();
    GVSceneManager::goToMenuMap();
}

void GVMainMenuMap::topNavBarBottomLeftButtonSelected()
{
    logLine("TopNav bar bottom Left button has been selected");
    GVSoundManager::getInstance()->playButtonClickSound();
    GVSoundManager::getInstance()->stopBackground();
    // The same call that the title screen's play() makes while the film has not been played.
    GVSceneManager::playRealizationVideo(false);
}
