/*
 * Drives the shop's tutorial through `tutorialStep`. Steps 1 to 3 each explain a tile and wait for
 * the next button, step 4 waits for a tap on the resources, and step 5 lasts while the buy page is
 * open. When the shop shows again, `checkTriggerTutorial` goes on to step 9 at the bank button,
 * whose tap clears the stored flag.
 */
#include "CustomSprites/GVShopScreen.h"

#include "GVStorage.h"

// The tutorial explains the categories one by one, sends the player to the first card, and ends at the bank.

void GVShopScreen::checkTriggerTutorial()
{
    if (!GVStorage::getShopIntroPlay())
        return;
    // A tutorial broken off before the buy page starts again from the first tile.
    if (tutorialStep < shoppingStep) {
        endTutorial();
        explain(1);
    } else {
        pointAtLeftButton(topNavBar, "You can access your current boosters here, in your bank.", 0.1f);
        tutorialStep = bankStep;
    }
}

void GVShopScreen::continueTutorial(Vec2 point)
{
    if (tutorialStep < resourcesStep && isNextTapped(point)) {
        explain(tutorialStep + 1);
    } else if (tutorialStep == resourcesStep && isHit(resources, point)) {
        addBuyScreenWithType(CategoryResources);
        // Tells the next `show` to point at the bank instead of starting over.
        tutorialStep = shoppingStep;
    }
}

// Takes steps 1 to 4, which are rows 0 to 3 of the table. Places and offsets scale with the icon:
// for one 280 wide, the third row's offset of -1.8 becomes -504.
void GVShopScreen::explain(int step)
{
    struct Explanation {
        Tile GVShopScreen::*tile;
        const char* message;
        Vec2 place;                             // like the offset in shares of the tile's icon
        float offset;
    };
    static constexpr Explanation explanations[] = {
        {&GVShopScreen::resources, "Resources have boosters that can help you advance in a level.", {0, 0.8f}, 0.8f},
        {&GVShopScreen::treasures, "Treasures help you buy more lives, brains, or coins", {0, 0.8f}, 0.68f},
        {&GVShopScreen::defences, "Defenses have boosters that can help you against enemies.", {0, 0.68f}, -1.8f},
        {&GVShopScreen::resources, "", {0.18f, 0.68f}, 0},
    };
    const auto& [tile, message, place, offset] = explanations[step - 1];
    Sprite* icon = (this->*tile).icon;
    const Rect box = icon->boundingBox();
    // Only step 4 wants a tap on the tile itself, so it shows the hand; the others show the next
    // button.
    const bool isTapExpected = step == resourcesStep;
    highlight({icon});
    addTutorialTippoHandWithMessage(box.origin() + Vec2{place.x * box.width, place.y * box.height}, message, isTapExpected,
                                    {offset * box.width, 0});
    tutorialHand->setVisible(isTapExpected);
    tutorialNextButton->setVisible(!isTapExpected);
    tutorialStep = step;
}
