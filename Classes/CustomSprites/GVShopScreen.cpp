/*
 * Lays out the three category tiles and leads from them, or from the title bar, to the buy page
 * and the bank. `open` brings up another page and hides this one; that page reports back through
 * the delegate methods, which end in `comeBackFrom` or `leaveFrom`. While the stored intro flag is
 * set, the tutorial takes over the taps and blocks the ways out.
 */
#include "CustomSprites/GVShopScreen.h"

#include "GVSingleton.h"
#include "GVSoundManager.h"
#include "GVStorage.h"

namespace {

enum TileZ { backgroundZ = 9, iconZ, labelZ };

}

// Resources must be the first tile: the others take their height from its icon.
void GVShopScreen::initialize()
{
    addPage("IconBank.png", "Shop");
    resources = addTile(0, "IconResources.png", "Resources");
    treasures = addTile(1, "IconTreasures.png", "Treasures");
    defences = addTile(2, "IconDefences.png", "Defenses");

    infoButton = GVSingleton::createSpriteWithImageName("ShopScreen_Info.png");
    infoButton->setScale(0.12f * size().height / infoButton->size().height);
    infoButton->setPosition(10, 10);
    add(infoButton);
}

// Columns count from 0. Three widths of 0.28 and four gaps of 0.04 fill the window exactly: at
// 1000 wide, the tiles start at 40, 360 and 680, and the last ends at 960.
GVShopScreen::Tile GVShopScreen::addTile(int column, const char* picture, const char* title)
{
    const Size window = size();
    const float width = 0.28f * window.width;
    const float gap = 0.04f * window.width;
    const float x = gap + column * (gap + width);

    Tile tile;
    tile.icon = GVSingleton::createSpriteWithImageName(picture);
    tile.icon->setScale(width / tile.icon->size().width);
    // The first one stands in the middle, the others beside it.
    const float y = resources.icon ? resources.icon->position().y : (window.height - tile.icon->boundingBox().height) / 2;
    tile.icon->setPosition(x, y);
    add(tile.icon, iconZ);

    tile.background = GVSingleton::createSpriteWithImageName("BackgroundBoosterButton.png");
    tile.background->setScale(0.8f * width / tile.background->size().width);
    tile.background->setPosition(x + 0.1f * width, y + 0.045f * window.height);
    add(tile.background, backgroundZ);

    tile.label = createLabel(title, 0.09f * window.height, goldColor);
    tile.label->setBox(width, 0);
    tile.label->setPosition(x, y - tile.label->size().height - 10);
    add(tile.label, labelZ);
    return tile;
}

// Also runs on the way back from another page, which is how the tutorial gets from the buy page to
// the bank step.
void GVShopScreen::show()
{
    checkTriggerTutorial();
    GVSharedScreen::show();
}

// Taps

bool GVShopScreen::isHit(const Tile& tile, Vec2 point)
{
    return tile.icon->boundingBox().contains(point) || tile.background->boundingBox().contains(point)
        || tile.label->boundingBox().contains(point);
}

// Once the base accepts a touch it counts as taken, even if it hits nothing. During the tutorial
// the tiles and the info button don't react by themselves; `continueTutorial` decides.
bool GVShopScreen::onTouchBegan(const Touch& touch)
{
    if (!GVSharedScreen::onTouchBegan(touch))
        return false;
    const Vec2 point = pointFromWorld(touch.location);
    if (GVStorage::getShopIntroPlay()) {
        continueTutorial(point);
    } else if (isHit(treasures, point)) {
        addBuyScreenWithType(CategoryTreasures);
    } else if (isHit(resources, point)) {
        addBuyScreenWithType(CategoryResources);
    } else if (isHit(defences, point)) {
        addBuyScreenWithType(CategoryDefences);
    } else if (infoButton->boundingBox().contains(point)) {
        // The info button replays the tutorial by setting the same stored flag that starts it.
        GVStorage::setShopIntroPlay(true);
        checkTriggerTutorial();
    }
    return true;
}

void GVShopScreen::topNavBarLeftButtonSelected()
{
    if (GVStorage::getShopIntroPlay()) {
        // In the tutorial the bank opens only at its last step, and opening it completes the
        // tutorial.
        if (tutorialStep != bankStep)
            return;
        GVStorage::setShopIntroPlay(false);
        endTutorial();
    }
    bankButtonPressed();
}

// The back key ends up here too, so neither it nor the cancel button leaves the shop during the
// tutorial.
void GVShopScreen::topNavBarRightButtonSelected()
{
    if (delegate && !GVStorage::getShopIntroPlay())
        delegate->shopScreenCancelButtonPressed();
}

void GVShopScreen::backKeyReleased()
{
    logLine("Back From Shop");
    topNavBarRightButtonSelected();
}

// The other pages

void GVShopScreen::bankButtonPressed()
{
    open(GVBankScreen::getInstance(this));
}

void GVShopScreen::addBuyScreenWithType(GVBoosterCategoryType category)
{
    auto* page = GVBuyIAPScreen::getInstance(this);
    // The category is set before `open` shows the page.
    page->setScreenType(category);
    open(page);
}

template <class Page>
void GVShopScreen::open(Page* page)
{
    GVSoundManager::getInstance()->playButtonClickSound();
    // A page that still hangs on another parent is moved. Leaving its old stage clears its
    // delegate, so the one `getInstance` has set must be set again afterwards.
    if (page->parent() != parent()) {
        page->addToParent(parent(), pageZ);
        page->setDelegate(this);
    }
    page->show();
    hide();
}

void GVShopScreen::comeBackFrom(GVShopPage* page)
{
    GVSoundManager::getInstance()->playButtonClickSound();
    show();
    page->hide();
}

// Closes the whole shop from an inner page. This screen is already hidden, since `open` did that,
// so only the owner is told and the page hidden.
void GVShopScreen::leaveFrom(GVShopPage* page)
{
    GVSoundManager::getInstance()->playButtonClickSound();
    if (delegate)
        delegate->shopScreenCancelButtonPressed();
    page->hide();
}

void GVShopScreen::bankScreenBackButtonSelected()
{
    comeBackFrom(GVBankScreen::getInstance(this));
}

void GVShopScreen::bankScreenCancelButtonSelected()
{
    leaveFrom(GVBankScreen::getInstance(this));
}

void GVShopScreen::buyIAPScreenBackButtonSelected()
{
    comeBackFrom(GVBuyIAPScreen::getInstance(this));
}

void GVShopScreen::buyIAPScreenCancelButtonSelected()
{
    leaveFrom(GVBuyIAPScreen::getInstance(this));
}
