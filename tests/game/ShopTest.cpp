/*
 * Plays through the shop as a player would, with taps on texts and corners and the back key, and
 * reads the result from the titles shown and from the stored counts. The fixture is the delegate
 * of the shop: a cancel is noted in `told` and hides the shop, so a test can tell leaving it from
 * turning a page. Purchases for money end in a request to the platform, which a test answers
 * itself or leaves unanswered. Counts carry over within a test, so the order of the purchases
 * matters.
 */
#include "CustomSprites/GVShopScreen.h"
#include "ScreenTest.h"

namespace {

/// The shop over a map without anything else.
class ShopTest : public ScreenTest, public GVShopScreenDelegate {
protected:
    ShopTest() { openShop(); }

    // Opens the shop over whatever scene is current, so a test may call it again after a cancel or
    // after it has replaced the scene.
    void openShop()
    {
        hub = GVShopScreen::getInstance(this);
        hub->addToParent(scene, 200);
        hub->setDelegate(this);
        hub->show();
        driver.steps(1);
    }
    void shopScreenCancelButtonPressed() override
    {
        told.push_back("cancel");
        hub->hide();
    }

    // Points are counted from the lower-left corner, so the buttons at the top lie at the window's
    // height less 55. The left one leads back, or from the first page to the bank; the right one
    // closes the shop.
    void tapLeft() { driver.tap(Vec2{55, stage().windowSize().height - 55}); }
    void tapRight() { driver.tap(Vec2{stage().windowSize().width - 55, stage().windowSize().height - 55}); }
    void pressBack()
    {
        driver.pressBack();
        driver.steps(1);
    }
    static std::string page()
    {
        std::string found;
        // The first page has tiles with the same words as the titles of other pages, so once Shop
        // is found nothing may replace it. An empty result means that the shop is hidden.
        for (const char* title : {"Shop", "Bank", "Resources", "Treasures", "Defences"})
            if (shows(title) && !(found == "Shop"))
                found = title;
        return found;
    }
    /// The tutorial's, on the page with the cards
    const Node* hand() const
    {
        for (const Node* part : GVBuyIAPScreen::getInstance(hub)->children())
            if (dynamic_cast<const HandCommon*>(part))
                return part;
        return nullptr;
    }

    GVShopScreen* hub = nullptr;
};

TEST_F(ShopTest, EveryPageLeadsBackToTheFirstOneAndOut)
{
    // A null tile stands for the bank, which is opened by the button on the left. The tile and the
    // title of the defences are spelt differently, so both are given.
    const struct { const char* tile; const char* title; } pages[] = {
        {"Resources", "Resources"}, {"Treasures", "Treasures"}, {"Defenses", "Defences"}, {nullptr, "Bank"},
    };
    for (const auto& [tile, title] : pages)
        for (const bool byKey : {false, true}) {
            const auto open = [&] { tile ? static_cast<void>(driver.tap(tile)) : tapLeft(); };
            EXPECT_EQ(page(), "Shop");
            open();
            EXPECT_EQ(page(), title);
            tapLeft();
            EXPECT_EQ(page(), "Shop") << "the bank's button lies under the one that led back";
            open();
            byKey ? pressBack() : tapRight();
            EXPECT_EQ(page(), "");
            // The shop is closed already, so this key press must not reach it: one cancel is
            // expected, not two.
            pressBack();
            EXPECT_EQ(told, Told{"cancel"}) << title;
            told.clear();
            openShop();
        }
}

TEST_F(ShopTest, ANewMapHasTheWholeShop)
{
    // Leaves a page open while the scene is replaced, so the shop has to come up on the new scene
    // with its first page and all the others.
    driver.tap("Treasures");
    scene = Scene::create();
    stage().show(scene);
    openShop();
    for (const char* tile : {"Treasures", "Resources"}) {
        driver.tap(tile);
        EXPECT_EQ(page(), tile);
        tapLeft();
    }
    tapLeft();
    EXPECT_EQ(page(), "Bank");
    tapRight();
    EXPECT_EQ(told, Told{"cancel"});
}

TEST_F(ShopTest, TheNumbersFollowAPurchase)
{
    GVStorage::updateCoinCount(1000);
    driver.tap("Defenses");
    EXPECT_TRUE(shows("1000"));
    driver.tap("for 700");
    EXPECT_TRUE(shows("Buy this package for 700.00 coins"));
    driver.tap("Yes");
    // 1000 - 700 leaves 300 coins, and the three shields at hand become 6. 300 is too little for a
    // second package, so the shop points to the coins instead and takes nothing.
    EXPECT_TRUE(shows("300") && shows("6"));
    driver.tap("for 700");
    EXPECT_TRUE(shows("You can buy coins from Treasure shop!"));
    driver.tap("Ok");
    EXPECT_EQ(GVStorage::getTotalCoinCount(), 300);
    tapLeft();
    EXPECT_EQ(page(), "Shop");
}

TEST_F(ShopTest, NothingUnderAQuestionAnswers)
{
    driver.tap("Treasures");
    driver.tap("for $4.99");
    // Neither corner button nor the back key may act while the question is open; that No can still
    // be tapped afterwards shows that it has stayed.
    tapLeft();
    tapRight();
    pressBack();
    EXPECT_EQ(page(), "Treasures");
    EXPECT_EQ(told, Told{});

    driver.tap("No");
    tapLeft();
    EXPECT_EQ(page(), "Shop");
}

TEST_F(ShopTest, AReportAboutGoodsCreditsNoneThatAreNotPaid)
{
    GVStorage::updateCoinCount(700);
    driver.tap("Defenses");
    // The report comes once before any purchase, once while the question is open and once after
    // Yes. Only the confirmed purchase may raise the count, and by one package: 6, not 9.
    notifications().post("onGoodBalanceChanged");
    driver.tap("for 700");
    notifications().post("onGoodBalanceChanged");
    EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterShield), 3);
    driver.tap("Yes");
    notifications().post("onGoodBalanceChanged");
    EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterShield), 6);
}

TEST_F(ShopTest, AStoreThatNeverAnswersHoldsNobody)
{
    GVStorage::updateLivesCount(2);
    driver.tap("Treasures");
    for (const bool byKey : {false, true}) {
        driver.tap("for $0.99");
        driver.tap("Yes");
        EXPECT_EQ(driver.lastRequest(), "purchaseItemAtIndex 7");
        // The first request is still open, so no second question may appear, yet the shop can be
        // closed. The next pass buys again, which shows that closing has ended the wait.
        driver.tap("for $0.99");
        EXPECT_FALSE(shows("Do you want to")) << "a second purchase";
        byKey ? pressBack() : tapRight();
        EXPECT_EQ(page(), "");
        openShop();
        driver.tap("Treasures");
    }
    driver.tap("for $0.99");
    driver.tap("Yes");
    driver.callBack("onPurchaseSuccess", 7);
    driver.steps(1);
    // The answer to the request fills the lives from 2 to 5. After that the same item is refused
    // without a question, while another one can still be bought.
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 5);

    driver.tap("for $0.99");
    EXPECT_FALSE(shows("Do you want to")) << "money for nothing";
    driver.tap("Ok");
    EXPECT_TRUE(driver.tap("for $4.99") && shows("Do you want to"));
}

TEST_F(ShopTest, AFingerThatScrollsBuysNothing)
{
    driver.tap("Resources");
    const Vec2 button{200, 300};
    // The finger goes down 300 points beside the button and is released on it. That is a scroll,
    // although a button lies under the release.
    driver.press(button + Vec2{300, 0});
    driver.drag(button);
    driver.steps(3);
    driver.release(button);
    driver.wait(2);
    EXPECT_FALSE(shows("Do you want to"));
    driver.tap("for 30");
    // Either text will do, as it depends on the brains at hand; both prove that a plain tap still
    // reaches the button.
    EXPECT_TRUE(shows("Do you want to") || shows("You can buy brains from Treasure shop!"));
}

TEST_F(ShopTest, TheTutorialLeadsFromTheCategoriesOverTheFirstCardToTheBank)
{
    // Touches controls to which the current step does not point; none may turn the page or close
    // the shop.
    const auto tapAllElse = [this] {
        tapRight();
        pressBack();
        driver.tap("Treasures");
        driver.tap(Vec2{40, 40});
        EXPECT_EQ(told, Told{});
    };
    // The first row trades 30 brains and brings the rockets from 3 to 6. The second declines and
    // the third is one brain short, so the count must stay at 6 in both.
    const struct { int brains; const char* answer; const char* wayBack; int rockets; } offers[] = {
        {30, "Yes", "You can go back to the shop page through here.", 6},
        {30, "No", "You ca go back to the shop page through here.", 6},
        {29, "Next", "You can go back to the shop page through here.", 6},
    };
    for (const auto& [brains, answer, wayBack, rockets] : offers) {
        GVStorage::updateBrainCount(brains);
        // This starts the tutorial anew, though the rows before have already played it to its end.
        driver.tap(Vec2{40, 40});               // the info button
        for (const char* message : {"Resources have boosters that can help you advance in a level.",
                                    "Treasures help you buy more lives, brains, or coins",
                                    "Defenses have boosters that can help you against enemies."}) {
            driver.wait(0.6);
            tapAllElse();
            tapLeft();
            EXPECT_TRUE(shows(message)) << message;
            driver.tap("Next");
        }
        driver.wait(0.6);
        tapAllElse();
        driver.tap("Resources");
        driver.wait(0.6);
        EXPECT_TRUE(shows("Here you can see how each booster can help you in a level. For example..."));
        // The card is only being explained here, so neither its price nor the way back may answer
        // yet.
        driver.tap("for 30");
        tapLeft();
        EXPECT_EQ(page(), "Resources");

        driver.tap(Vec2{395, 550});             // the card's info button
        driver.wait(1);
        EXPECT_TRUE(shows("Start at the 50% mark of a level"));
        driver.wait(2);
        EXPECT_TRUE(shows("You can get three of these boosters for only $0.99!"));
        driver.tap("for $0.99");
        driver.tap("Next");
        // The hand is used for several steps and must be set upright for each, or it would keep
        // the angle of its last tap.
        EXPECT_EQ(hand()->rotation(), 45) << "not as its last tap has left it";
        driver.wait(0.6);
        EXPECT_TRUE(shows("Or you can trade in 30 brains for 3 of these boosters."));
        driver.tap("for 30");
        driver.tap(answer);
        driver.wait(0.6);
        EXPECT_TRUE(shows(wayBack)) << answer;
        EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterRocket), rockets);

        tapLeft();
        driver.wait(0.6);
        EXPECT_TRUE(shows("You can access your current boosters here, in your bank."));
        tapAllElse();
        // The tutorial counts as running until the bank has really been opened; only that tap
        // clears the flag.
        EXPECT_TRUE(GVStorage::getShopIntroPlay());
        tapLeft();
        EXPECT_EQ(page(), "Bank");
        EXPECT_FALSE(GVStorage::getShopIntroPlay());
        // Goes back to the first page, where the next row finds the info button.
        tapLeft();
    }
}

}
