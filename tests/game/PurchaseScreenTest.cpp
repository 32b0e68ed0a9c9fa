/*
 * Covers the booster purchase screen and the cards it sells from. The first fixture is the
 * screen's delegate and gathers its reports in told and the ShowPlayButton events in heard. The
 * second puts single cards into a scene and asks them directly whether a touch meets a button. The
 * store answers only when a test calls back, which lets a test act while a purchase is still
 * pending.
 */
#include "CustomSprites/GVBoosterPurchaseScreen.h"
#include "ScreenTest.h"

namespace {

class PurchaseScreenTest : public ScreenTest, public GVBoosterPurchaseScreenDelegate {
protected:
    PurchaseScreenTest()
    {
        listen("ShowPlayButton", "itemID");
        open(BoosterRocket);
    }

    void open(GVBoosterType type)
    {
        screen->setLevel(type);
        screen->show();
        driver.steps(1);
    }
    void hideBoosterPurchaseScreen() override { told.push_back("closed"); }

    GVBoosterPurchaseScreen* screen = attach<GVBoosterPurchaseScreen>(static_cast<GVBoosterPurchaseScreenDelegate*>(this));
};

TEST_F(PurchaseScreenTest, CancelAndTheBackKeyCloseIt)
{
    driver.tap("Cancel");
    EXPECT_FALSE(screen->isVisible());
    EXPECT_EQ(told, Told{"closed"});

    open(BoosterShield);
    EXPECT_TRUE(shows("Shield Booster") && shows("for 700"));
    // The same screen is opened for another booster, so the rocket's price must have gone.
    EXPECT_FALSE(shows("for 30"));
    driver.tap("for $0.99");
    driver.pressBack();
    driver.steps(1);
    // The key may not close the screen from under the question; it works again after "No".
    EXPECT_TRUE(screen->isVisible()) << "under a box";
    driver.tap("No");
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told, (Told{"closed", "closed"}));
    // Each closing, by button or by key, sends one event.
    EXPECT_EQ(heard, (Told{"ShowPlayButton 0", "ShowPlayButton 0"}));
}

TEST_F(PurchaseScreenTest, ItClosesWithEveryPurchase)
{
    GVStorage::updateBrainCount(30);
    driver.tap("for 30");
    driver.tap("Yes");
    EXPECT_FALSE(screen->isVisible());
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 0);
    // The package adds 3 to the 3 in stock and takes all 30 brains.
    EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterRocket), 6);

    // Either answer closes the screen, but only success delivers: the stock stays at 6 after the
    // failure and ends at 9.
    for (const char* answer : {"onPurchaseFailed", "onPurchaseSuccess"}) {
        open(BoosterRocket);
        driver.tap("for $0.99");
        driver.tap("Yes");
        // With an answer pending, neither the button nor the key may close the screen.
        driver.tap("Cancel");
        driver.pressBack();
        driver.steps(1);
        EXPECT_TRUE(screen->isVisible()) << "while the store is busy";
        driver.callBack(answer, 0);
        EXPECT_FALSE(screen->isVisible());
    }
    EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterRocket), 9);
    EXPECT_EQ(told.size(), 3u);
}

TEST_F(PurchaseScreenTest, AfterItsLevelNoPurchaseReachesIt)
{
    // Holds the screen beyond the life of its scene, so that the late answer could still find it.
    Kept<GVBoosterPurchaseScreen> kept = screen;
    driver.tap("for $0.99");
    driver.tap("Yes");
    scene = Scene::create();
    stage().show(scene);
    driver.callBack("onPurchaseSuccess", 0);
    EXPECT_EQ(told, Told{});
    EXPECT_EQ(heard, Told{});

    // The same screen works again in a new scene once it has a parent and a delegate.
    screen->addToParent(scene);
    screen->setDelegate(this);
    open(BoosterHint);
    driver.tap("Cancel");
    EXPECT_EQ(told, Told{"closed"});
}

// The card

class CardTest : public ScreenTest {
protected:
    const Rect place{300, 200, 270, 400};

    GVBoosterIAPItem* add(GVBoosterIAPItem* card)
    {
        scene->add(card);
        driver.steps(1);
        return card;
    }
    // Makes a touch at the centre of a button given by its lower left corner and size.
    static Touch touchAt(Vec2 corner, Size size) { return {0, Rect(corner, size).center(), {}, {}}; }
};

TEST_F(CardTest, ItTurnsOverAndBackInItsPlace)
{
    auto* card = add(GVBoosterIAPItem::createWithRectAndBoosterType(place, BoosterHint));
    const Touch top = touchAt(card->getTopIAPButtonPosition(), card->getTopIAPButtonSize());
    const Touch bottom = touchAt(card->getBottomIAPButtonPosition(), card->getBottomIAPButtonSize());
    // Beside the button, which takes touches in twice its size
    const Vec2 info = card->getInfoButtonPosition() - Vec2{5, 5};

    for (const bool isInfoShown : {true, false}) {
        driver.press(info);
        driver.steps(2);
        // Two steps into the turn neither side may sell, whichever is coming up.
        EXPECT_FALSE(card->touchedFirstButton(top) || card->touchedSecondButton(bottom)) << "while it turns";
        driver.release(info);
        driver.wait(0.2);
        // The turn must end exactly in the old rectangle, or the card would drift with each one.
        EXPECT_EQ(card->boundingBox(), place);
        EXPECT_EQ(card->flipTurn(), 0);
        EXPECT_EQ(shows("Receive guidance on next move"), isInfoShown);
        // The price buttons work only while the front shows: off after the first turn, on again
        // after the second.
        EXPECT_EQ(card->touchedFirstButton(top), !isInfoShown);
        EXPECT_EQ(card->touchedSecondButton(bottom), !isInfoShown);
    }
}

TEST_F(CardTest, DuringAShopTutorialOnlyItsScreenTurnsIt)
{
    GVStorage::setShopIntroPlay(true);
    auto* card = add(GVBoosterIAPItem::createWithRectAndBoosterType(place, BoosterSkip));
    driver.tap(card->getInfoButtonPosition());
    driver.wait(0.2);
    EXPECT_FALSE(shows("Skip to the next level"));
    // The second argument marks the call as the tutorial's own; the player's tap above has no
    // effect.
    card->touchInfoButton({}, true);
    driver.wait(0.2);
    EXPECT_TRUE(shows("Skip to the next level"));
}

TEST_F(CardTest, LivesAreSoldByTheLowerButtonOnly)
{
    auto* card = add(GVBoosterIAPItem::createWithRectAndTreasureType(place, TreasureLives));
    EXPECT_TRUE(shows("Buy more lives") && shows("Full") && shows("for $0.99"));
    EXPECT_FALSE(card->touchedFirstButton(touchAt(card->getTopIAPButtonPosition(), card->getTopIAPButtonSize())));
    EXPECT_TRUE(card->touchedSecondButton(touchAt(card->getBottomIAPButtonPosition(), card->getBottomIAPButtonSize())));
    EXPECT_EQ(card->secondPackage->amount, 5);
}

TEST_F(CardTest, AnEmptySlotSellsNothing)
{
    auto* card = add(GVBoosterIAPItem::createWithRectAndBoosterType(place, BoosterEmpty));
    EXPECT_FALSE(card->touchedFirstButton(touchAt(card->getTopIAPButtonPosition(), card->getTopIAPButtonSize())));
    EXPECT_FALSE(card->touchedSecondButton(touchAt(card->getBottomIAPButtonPosition(), card->getBottomIAPButtonSize())));
    driver.tap(card->getInfoButtonPosition());
    driver.wait(0.2);
    EXPECT_TRUE(shows("Booster coming soon"));
    // Turns the card back to its front, since it is there that parts at the buttons' places could
    // come into view again.
    driver.tap(card->getInfoButtonPosition());
    driver.wait(0.2);
    for (const Node* part : card->children())
        for (const Vec2 button : {card->getTopIAPButtonPosition(), card->getBottomIAPButtonPosition()})
            EXPECT_FALSE(part->isVisible() && card->pointToWorld(part->position()) == button) << "a blank button";
}

}
