/*
 * Drives the lives shop with taps, the back key and made-up platform answers, then checks the
 * stored lives, the texts on screen and the requests that went out. The fixture is also the
 * screen's delegate, so a way home ends as "home" in told and does not close the shop. Answers
 * come in through answer(), which runs a step before the checks. reopen() hides and shows the same
 * screen object, to test what outlives a visit.
 */
#include "CustomSprites/GVMoreLifeScreen.h"
#include "LifeManager.h"
#include "ScreenTest.h"

namespace {

constexpr double day = 86400;

/// Two of five lives are left.
class LivesShopTest : public ScreenTest, public GVMoreLifeScreenDelegate {
protected:
    // The shop member is initialized before this body runs, so the screen exists here. The count
    // is set ahead of show(), so the first visit opens with two lives.
    LivesShopTest()
    {
        GVStorage::updateLivesCount(2);
        shop->show();
        driver.steps(1);
    }
    void moreLifeScreenHomeButtonSelected() override { told.push_back("home"); }

    void answer(const std::string& name)
    {
        driver.callBack(name);
        driver.steps(1);
    }
    void reopen()
    {
        shop->hide();
        shop->show();
        driver.steps(1);
    }
    /// Each of the three cards has one.
    static int fullBars(const Node* below)
    {
        const auto* label = dynamic_cast<const Label*>(below);
        int count = label && label->text() == "Full Bar";
        for (const Node* child : below->children())
            count += fullBars(child);
        // A hidden node drops what was counted below it, so a label on a hidden part of a card
        // does not count.
        return below->isVisible() ? count : 0;
    }

    GVMoreLifeScreen* shop = attach<GVMoreLifeScreen>(static_cast<GVMoreLifeScreenDelegate*>(this));
    /// The middle of a share card's row
    static Vec2 button(int card, int row) { return {card == 0 ? 667.0f : 1005.0f, row == 0 ? 342.0f : 237.0f}; }
};

TEST_F(LivesShopTest, APostGivesALifeOnceADay)
{
    // The argument is in microseconds, which makes 3,000,000,000 seconds; a signed 32-bit count
    // ends at 2,147,483,647.
    setWallTime(3'000'000'000'000'000);         // in 2065: more seconds than 32 bits hold
    const struct { int card; const char* request; const char* success; const char* failure; } networks[] = {
        {0, "shareOnFB", "onPostSuccessFB", "onPostFailedFB"}, {1, "shareOnTW", "onPostSuccessTW", "onPostFailedTW"},
    };
    // Carried through both rounds: 2 lives become 3 with the first network and 4 with the second.
    // That leaves the bar one short of five for the check after the loop.
    int lives = 2;
    for (const auto& [card, request, success, failure] : networks) {
        driver.tap(button(card, 0));
        EXPECT_TRUE(driver.lastRequest().starts_with(std::string(request) + " Play Now! Help Mox")) << driver.lastRequest();
        answer(failure);
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), lives);
        answer(success);
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), ++lives);
        reopen();
        EXPECT_TRUE(shows("23 : 59 : 59"));
        driver.later(day / 2);
        // The repeated answer must not restart the countdown. If it did, 23 : 59 : 59 would show
        // again instead of the half day that is left.
        answer(success);                        // a second one, sent before
        EXPECT_TRUE(shows("11 : 59 : 59"));
        // The next round starts by comparing with this number, so the count is put back, whatever
        // the repeated answer and the half day did to it.
        GVStorage::updateLivesCount(lives);
        driver.later(day / 2);
        driver.steps(1);
        EXPECT_FALSE(shows("00 : 00 : 00"));
    }
    EXPECT_EQ(fullBars(shop), 0);
    GVStorage::updateLivesCount(5);
    driver.steps(1);
    EXPECT_EQ(fullBars(shop), 3);
    // The capacity row is tapped first, and the request that is then the last one serves as the
    // yardstick: a tap on the life row has to leave it in place.
    driver.tap(button(0, 1));
    const std::string other = driver.lastRequest();
    driver.tap(button(0, 0));
    EXPECT_EQ(driver.lastRequest(), other) << "a post that would give nothing";
}

TEST_F(LivesShopTest, ABannerTellsOfAnEarnedLifeAndGoes)
{
    const std::string news = "Congratulations! You've earned a Life!";
    // Finding the text is not enough, as the label may exist above the window's top edge. Since y
    // grows upwards, an origin lower than the window height means that it has come into view.
    const auto isInWindow = [&] {
        const Node* label = desktop::nodeWithText(news);
        return label && label->pointToWorld({}).y < stage().windowSize().height;
    };
    answer("onPostFailedFB");
    EXPECT_FALSE(shows(news));
    answer("onPostSuccessFB");
    // The two waits enclose the end of the banner: still in view after 2.6 seconds, gone after
    // 3.5.
    driver.wait(2.6);
    EXPECT_TRUE(isInWindow());
    driver.wait(0.9);
    EXPECT_FALSE(shows(news));

    answer("onPostSuccessTW");
    // Two successes in a row leave news pending when the screen is hidden, and the next visit must
    // not show it.
    answer("onPostSuccessTWCapacity");
    reopen();
    EXPECT_FALSE(shows(news)) << "of the last visit";
}

// The reward is earned inside playUntilKilled and checked after it, so it has to be stored when
// the answer arrives and not when the player leaves the shop.
TEST_F(LivesShopTest, ARewardWaitsForHomeAlsoWhenTheGameIsKilled)
{
    EXPECT_TRUE(driver.playUntilKilled([this] {
        stage().show(scene);
        driver.steps(1);
        shop->setDelegate(this);
        shop->show();
        driver.tap(button(0, 1));
        answer("onPostSuccessFBCapacity");
        return driver.lastRequest().starts_with("shareOnFBCapacity Earned extra muscle") && shows("Claimed");
    }));
    reopen();
    EXPECT_TRUE(shows("Claimed"));
    answer("onPostFailedTWCapacity");
    // Taking the rewards also empties the store. The one from Facebook is counted here, the failed
    // Twitter post adds nothing, and the repeated Facebook answer below yields 0.
    EXPECT_EQ(shop->takeCapacityRewards(), 1);
    answer("onPostSuccessFBCapacity");          // a second one, sent before
    EXPECT_EQ(shop->takeCapacityRewards(), 0);
    answer("onPostSuccessTWCapacity");
    EXPECT_EQ(shop->takeCapacityRewards(), 1);
}

TEST_F(LivesShopTest, TheStoreFillsTheLives)
{
    driver.tap("for $0.99");
    // The lives change while the question is open, so the check for a full bar has to happen at
    // "Yes" and not just when the question appears.
    GVStorage::updateLivesCount(5);
    driver.tap("Yes");
    EXPECT_EQ(driver.lastRequest(), "") << "they filled up during the question";
    GVStorage::updateLivesCount(2);
    driver.steps(1);

    driver.tap("for $0.99");
    // The back key neither leaves the shop nor closes the question, since the "Yes" below still
    // sends the purchase.
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told, Told{}) << "under the question";
    driver.tap("Yes");
    EXPECT_EQ(driver.lastRequest(), "purchaseItemAtIndex 7");
    answer("onPurchaseFailed");
    // A failed purchase must leave the button usable, so the same way is taken a second time.
    driver.tap("for $0.99");
    driver.tap("Yes");
    driver.pressBack();                         // it may never answer
    // The answer comes after the player has asked to go home and must still fill the lives. The
    // first "home" below is from that back key, the second from the button.
    driver.callBack("onPurchaseSuccess", 7);
    driver.steps(1);
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 5);
    EXPECT_FALSE(shows("for $0.99"));
    driver.tap("Home");
    EXPECT_EQ(told, (Told{"home", "home"}));
}

TEST_F(LivesShopTest, CardsTurnToATextAndBack)
{
    const struct { const char* text; bool isFront; } cards[] = {
        {"for $0.99", true},
        {"Earn Lives by sharing on Facebook", false},
        {"Earn Lives by sharing on Twitter", false},
    };
    // The info button of the first card; the other two follow 338 to the right each, at 775 and
    // 1113.
    Vec2 info{437, 563};
    for (const auto& [text, isFront] : cards) {
        for (const bool isTurned : {true, false}) {
            driver.tap(info);
            driver.wait(0.2);
            // The text is visible when exactly one of the two flags is set: a front text before
            // the turn, a back text after it.
            EXPECT_EQ(shows(text), isTurned != isFront) << text;
            // On the second card this hits 775 - 110 = 665 and 563 - 220 = 343, almost the middle
            // of button(0, 0). That button now faces away and must not answer.
            if (isTurned)
                driver.tap(info - Vec2{110, 220});
            EXPECT_EQ(driver.lastRequest(), "") << "a button of the other side";
        }
        info.x += 338;
    }
}

TEST_F(LivesShopTest, TheFirstVisitIsExplained)
{
    GVStorage::setLivesShopIntroPlay(true);
    reopen();
    const char* messages[] = {
        "Congratulations You've found the lives shop!",
        "You can purchase a full set of lives for $0.99 only",
        "You can earn a Life by sharing on facebook once a day",
        "You can increase your life capacity by one and earn an extra life by sharing on Facebook",
        "You can earn a Life by sharing on twitter once a day",
        "You can increase your life capacity by one and earn an extra life by sharing on Twitter",
        "When you see this button, it means you've already got a full set of lives and you're good to play",
        "Great! You're all set to play now!",
    };
    // Checks the first count messages in order. While a message is up, the buttons beneath it must
    // neither go home nor open the purchase question; "Next" alone moves on.
    const auto goThrough = [&](int count) {
        for (int i = 0; i < count; ++i) {
            driver.wait(0.6);
            EXPECT_TRUE(shows(messages[i])) << messages[i];
            for (const char* button : {"Home", "for $0.99"})
                driver.tap(button);
            EXPECT_TRUE(told.empty() && !shows("Do you want to"));
            driver.tap("Next");
        }
    };
    // Leaving after three messages does not count as having seen the introduction, so the next
    // visit begins at the first message again.
    goThrough(3);
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told, Told{"home"});
    told.clear();
    reopen();
    goThrough(8);
    driver.wait(3);
    EXPECT_TRUE(shows("Remember you can access the lives shop anytime from the Map"));
    // The flag outlasts the eighth "Next" and falls when the closing reminder is over. Hiding the
    // shop during that reminder has to clear it too, as tested below.
    EXPECT_TRUE(GVStorage::getLivesShopIntroPlay());
    driver.wait(3);
    EXPECT_FALSE(GVStorage::getLivesShopIntroPlay());
    driver.tap("Home");
    EXPECT_EQ(told, Told{"home"});
    told.clear();

    GVStorage::setLivesShopIntroPlay(true);
    reopen();
    goThrough(8);
    shop->hide();
    EXPECT_FALSE(GVStorage::getLivesShopIntroPlay()) << "the map would wait for another visit";
    shop->addToParent(scene);                   // ends whatever moves in it
    reopen();
    driver.wait(1);
    EXPECT_FALSE(shows(messages[7]));
}

TEST_F(LivesShopTest, AFullBarShowsAlsoOnTheFirstVisit)
{
    GVStorage::setLivesShopIntroPlay(true);
    // An ordinary visit shows three full bars at five lives, see the first test. During the
    // introduction it is one, and with four lives none.
    for (const int lives : {5, 4}) {
        GVStorage::updateLivesCount(lives);
        reopen();
        EXPECT_EQ(fullBars(shop), lives == 5 ? 1 : 0) << "on the lives card";
    }
}

}
