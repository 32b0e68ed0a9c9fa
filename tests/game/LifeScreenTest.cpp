/*
 * Plays through the screen shown when no lives are left: waiting for the next life, buying a
 * refill, or going home. The fixture empties the shared LifeManager, shows the screen and is
 * itself the delegate, so each choice the screen reports lands in told. Time passes through the
 * driver, and the store's answers are fed in by hand with callBack.
 */
#include "CustomSprites/GVLifeScreen.h"
#include "LifeManager.h"
#include "ScreenTest.h"

namespace {

/// The last life is lost, and the next one 20 minutes away.
class LifeScreenTest : public ScreenTest, public GVLifeScreenDelegate {
protected:
    LifeScreenTest()
    {
        // Taking away exactly the current count lands on 0, the lowest value the manager accepts.
        // The screen already exists here, since member initializers run before the constructor's
        // body.
        LifeManager::getInstance()->incrementLife(-GVStorage::getTotalRemainingLives());
        screen->show();
        driver.steps(1);
    }

    void lifeScreenHomeButtonSelected() override { told.push_back("home"); }
    void lifeScreenPlayButtonSelected() override { told.push_back("play"); }

    GVLifeScreen* screen = attach<GVLifeScreen>(static_cast<GVLifeScreenDelegate*>(this));
};

TEST_F(LifeScreenTest, PlayComesWithTheNextLife)
{
    // 1200 - 1170 leaves 30 s, and the steps already taken bring that just below, which shows as
    // 29.
    driver.later(1170);
    driver.steps(1);
    EXPECT_TRUE(shows("00 : 00 : 29"));
    driver.wait(29.9);
    EXPECT_TRUE(shows("00 : 00 : 00"));
    driver.wait(2.4);
    EXPECT_FALSE(shows("Play"));
    driver.wait(0.3);
    EXPECT_TRUE(driver.tap("Play"));
    driver.wait(1.9);
    EXPECT_EQ(told, Told{}) << "while Mox rises";
    // A second tap during the rise adds no second report: told ends with a single "play".
    driver.tap("Play");
    driver.wait(0.2);
    EXPECT_EQ(told, Told{"play"});

    LifeManager::getInstance()->incrementLife(-1);
    screen->show();
    driver.steps(1);
    EXPECT_FALSE(shows("Play"));
    // A life that is given directly, not by the countdown, brings Play back as well.
    LifeManager::getInstance()->incrementLife(1);
    driver.wait(2.6);
    EXPECT_TRUE(shows("Play"));
}

TEST_F(LifeScreenTest, AStoppedCountdownShowsZeroUntilItIsRestarted)
{
    screen->stopTimer();
    driver.later(1170);
    driver.steps(1);
    EXPECT_TRUE(shows("00:00:00"));
    // Stopping only blanks the display; the period runs on underneath, so the restart shows 29
    // seconds and not the time at which it stopped.
    screen->restartTimer();
    driver.steps(1);
    EXPECT_TRUE(shows("00 : 00 : 29"));
}

TEST_F(LifeScreenTest, TheStoreFillsTheLives)
{
    EXPECT_EQ(desktop::nodeWithText("Full")->size().height, desktop::nodeWithText("$0.99")->size().height) << "as large as the price";
    driver.tap("$0.99");
    EXPECT_TRUE(shows("Buy this package for $0.99"));
    driver.tap("No");
    EXPECT_EQ(driver.lastRequest(), "");

    // Failure comes first: the next pass finds the lives still at 0 and can ask the store again.
    // Only the success fills them to 5.
    for (const char* answer : {"onPurchaseFailed", "onPurchaseSuccess"}) {
        driver.tap("$0.99");
        driver.tap("Yes");
        EXPECT_EQ(driver.lastRequest(), "purchaseItemAtIndex 7");
        driver.tap("Home");
        driver.wait(0.3);
        EXPECT_EQ(told, Told{}) << "while the store is busy";
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), 0);
        driver.callBack(answer, 7);
        driver.steps(1);
    }
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 5);
    driver.wait(4.5);
    driver.tap("Play");
    driver.wait(0.2);
    EXPECT_EQ(told, Told{"play"});
}

TEST_F(LifeScreenTest, AHiddenScreenAsksNothing)
{
    driver.tap("$0.99");
    const Node* yes = desktop::nodeWithText("Yes");
    // The spot is worked out while the button still shows, as the tap after hiding has to go by
    // position. A bounding box is in the parent's coordinates, hence the parent's conversion.
    const Vec2 place = yes->parent()->pointToWorld(yes->boundingBox().center());
    screen->hide();
    driver.tap(place);
    EXPECT_EQ(driver.lastRequest(), "");
}

TEST_F(LifeScreenTest, TheBackKeyAlwaysLeadsHomeAndEndsAPurchase)
{
    driver.tap("$0.99");
    driver.pressBack();
    driver.steps(1);
    driver.tap("Yes");
    // Unlike the Home button, the back key is not held up by a purchase under way.
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told, (Told{"home", "home"}));

    // Keeps the screen alive while its scene is replaced, so that it can be added to the new one.
    Kept<GVLifeScreen> kept = screen;
    scene = Scene::create();
    stage().show(scene);
    // The store's answer arrives while the screen belongs to no shown scene.
    driver.callBack("onPurchaseFailed", 7);
    screen->addToParent(scene);
    screen->show();
    driver.steps(1);
    driver.tap("Home");
    driver.pressBack();
    driver.wait(0.3);
    EXPECT_EQ(told.size(), 2u) << "reported to the owner of before";

    // Reports resume only once a delegate is set again; until then the count stayed at 2.
    screen->setDelegate(this);
    screen->show();
    driver.tap("Home");
    driver.wait(0.2);
    EXPECT_EQ(told.size(), 3u);
}

}
