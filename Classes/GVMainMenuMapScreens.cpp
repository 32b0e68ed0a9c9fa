/*
 * Opens the boxes, the shops, the life screen and the loading card over the map, and gives the map
 * back afterwards. Opening goes through setPhase, often by way of coverWith or showBox, and
 * closing ends in uncover. The phase decides which bars listen and whether the map takes touches.
 * The screens shown by coverWith are children of the map, so they are placed at the camera's lower
 * edge to fill the window.
 */
#include "GVMainMenuMap.h"

#include "CustomSprites/GVLevelTutorialView.h"
#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "LifeManager.h"

// What opens over the map, and how the map goes on afterwards.

namespace {

enum ScreenZ { cardZ = 106, lifeScreenZ = 200, livesShopZ = 1000200 };

}

bool GVMainMenuMap::isShopTutorialDue()
{
    return GVStorage::isShopActivated() && GVStorage::getShopIntroPlay();
}

bool GVMainMenuMap::isLivesShopTutorialDue()
{
    return GVStorage::isLivesShopActivated() && GVStorage::getLivesShopIntroPlay();
}

// Phases have to change through here, because the bars' listeners follow from the phase and would
// otherwise be left as they were. Leaving the open phase also ends a drag or a glide.
void GVMainMenuMap::setPhase(Phase next)
{
    phase = next;
    if (phase != Phase::open)
        mapDragged = coasting = false;
    const auto let = [](GVCustomSprite* bar, bool hears) { hears ? bar->addTouchListener() : bar->removeTouchListener(); };
    let(menuTopBar, shopsMayOpen());
    // While a shop waits for its first visit, it is the only way on.
    let(topNavBar, isShopTutorialDue() ? shopsMayOpen() : mayLeave() && !isLivesShopTutorialDue());
}

void GVMainMenuMap::pointAtLivesShop()
{
    // With both tutorials due the shop's goes first, and this hand waits for a later uncover.
    if (isLivesShopTutorialDue() && !isShopTutorialDue())
        menuTopBar->viewLivesShopTutorial();
}

// The open phase has to be set first, as rideOn takes its mark only then. The back key rests for
// 0.1 seconds, so that the press which closed a screen doesn't act on the map as well.
void GVMainMenuMap::uncover()
{
    setPhase(Phase::open);
    touchConsumedIn = stage().stepCount();
    pointAtLivesShop();
    backKeyListener->setEnabled(false);
    run(act::sequence(act::wait(0.1f), act::call([this] { backKeyListener->setEnabled(true); })));
    // A ride that is already scheduled will come by itself; otherwise a mark that waited under the
    // screen is taken now.
    if (!isScheduled(&GVMainMenuMap::rideOn))
        rideOn();
}

void GVMainMenuMap::coverWith(GVCustomSprite* screen, int z)
{
    setPhase(Phase::covered);
    screen->addToParent(this, z);
    screen->setPosition(0, cameraBottomY());
}

// Boxes

void GVMainMenuMap::showBox(const char* title, const std::string& message, bool isCountdown)
{
    setPhase(Phase::asking);
    // In the map's space the camera target's height is the middle of the window.
    const Vec2 middle{size().width / 2, cameraTarget->position().y};
    GVConfirmationBox::showWithTitleAndMessageInViewWithOk(title, message, this, this, isCountdown, middle);
}

void GVMainMenuMap::boxAnswered()
{
    // A countdown that was sent away goes on unseen, and answers once more at its end.
    if (phase == Phase::asking)
        uncover();
    after(brainAnimationDelay, &GVMainMenuMap::checkAnimateNextLevelUnlock);
}

// The shop

void GVMainMenuMap::topNavBarRightButtonSelected()
{
    if (!shopsMayOpen())
        return;
    logLine("TopNav bar right button has been selected");
    GVSoundManager::getInstance()->playButtonClickSound();
    setPhase(Phase::covered);
    takeNextLevel();                            // he stays, if he was about to ride on
    // The shop's screens stand at the map's lower end.
    pointCameraAt(0);
    topNavBar->hide();
    shopScreen->show();
}

void GVMainMenuMap::shopScreenCancelButtonPressed()
{
    GVSoundManager::getInstance()->playButtonClickSound();
    // Brings the view back from the lower end, where opening the shop had put it.
    adjustCameraPosition();
    popHeroButton();
    shopScreen->hide();
    topNavBar->setZ(0);                         // its own place, below the shade of the lives bar's hand
    topNavBar->show();
    uncover();
}

// The lives shop

void GVMainMenuMap::menuTopBarPlusButtonSelected()
{
    GVSoundManager::getInstance()->playButtonClickSound();
    menuTopBar->stopScaleAnimation();
    addMoreLifeScreen();
}

void GVMainMenuMap::addMoreLifeScreen()
{
    auto* shop = GVMoreLifeScreen::getInstance(this);
    coverWith(shop, livesShopZ);
    shop->setDelegate(this);
    shop->showHomeButton();
    shop->show();
}

void GVMainMenuMap::moreLifeScreenHomeButtonSelected()
{
    GVSoundManager::getInstance()->playButtonClickSound();
    auto* shop = GVMoreLifeScreen::getInstance(this);
    shop->hide();
    if (const int rewards = shop->takeCapacityRewards(); rewards > 0) {
        LifeManager* lives = LifeManager::getInstance();
        // The limit rises before the lives are added, so that there is room for them: with a limit
        // of 5 and 2 rewards it becomes 7, and two lives follow.
        lives->setMaxLife(lives->getMaxLife() + rewards);
        lives->incrementLife(rewards);
    }
    logLine("More life screen home button has been selected");
    popHeroButton();
    uncover();
}

void GVMainMenuMap::menuTopBarAddLifeButtonSelected()
{
    GVSoundManager::getInstance()->playButtonClickSound();
    // The map stays open under this button, so the step mark is what keeps the same touch from
    // reaching a level.
    touchConsumedIn = stage().stepCount();
    LifeManager::getInstance()->addAllLives();
}

// Out of lives

void GVMainMenuMap::addLifeScreen()
{
    auto* screen = GVLifeScreen::getInstance(this);
    coverWith(screen, lifeScreenZ);
    screen->setDelegate(this);
    screen->showHomeButton();
    screen->show();
    screen->startTimer();
}

void GVMainMenuMap::lifeScreenHomeButtonSelected()
{
    GVSoundManager::getInstance()->playButtonClickSound();
    GVLifeScreen::getInstance(this)->hide();
    adjustCameraPosition();
    uncover();
}

// selectedLevelId still holds the level from the ride that ended without lives, so the card and
// enterLevel go on with it.
void GVMainMenuMap::lifeScreenPlayButtonSelected()
{
    GVLifeScreen::getInstance(this)->hide();
    showLoadingCard();
    after(loadingTime, &GVMainMenuMap::enterLevel);
}

// The loading card

void GVMainMenuMap::showLoadingCard()
{
    GVSingleton::getInstance()->setCurrentLevelId(selectedLevelId);
    auto* card = GVLevelTutorialView::getInstance(nullptr, false, false);
    coverWith(card, cardZ);
    card->setLevel(selectedLevelId);
    card->animateLoading();
    card->show();
    card->animateIn();
}
