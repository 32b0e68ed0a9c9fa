/*
 * Plays the screen that follows a lost level: boosters, restart and home, by touch and by the back
 * key. The fixture is its delegate and writes each call into told, boosters with their type
 * number, so order and number of choices are compared at once. The screen takes no choice right
 * after show(), which is why the constructor waits before a test may tap.
 */
#include "CustomSprites/GVGameLostScreen.h"
#include "ScreenTest.h"

namespace {

class LostScreenTest : public ScreenTest, public GVGameLostScreenDelegate {
protected:
    static constexpr Vec2 respawnSlot{511, 243};
    static constexpr Vec2 skipSlot{667, 243};
    static constexpr Vec2 emptySlot{822, 243};

    LostScreenTest()
    {
        screen->setLevel(1);
        screen->show();
        // Taps would be ignored without this wait, see WhoeverWasStillPlayingChoosesNothing.
        driver.wait(0.5);
    }

    void gameLostScreenRestartButtonClicked() override { told.push_back("restart"); }
    void gameLostScreenHomeButtonClicked() override { told.push_back("home"); }
    void gameLostScreenBoosterSelected(GVBoosterType type) override { told.push_back("use " + std::to_string(type)); }
    void gameLostScreenBoosterNotAvailableSelectedWithType(GVBoosterType type) override { told.push_back("buy " + std::to_string(type)); }

    GVGameLostScreen* screen = attach<GVGameLostScreen>(static_cast<GVGameLostScreenDelegate*>(this));
};

// The screen reports the choice and spends nothing: the three respawn boosters are still there
// after "use 1". A booster with a count of zero is reported as "buy", and the empty slot stays
// silent.
TEST_F(LostScreenTest, EndBoostersAreAskedForAndStayInStock)
{
    GVStorage::updateBoosterCountForType(0, BoosterSkip);
    for (const Vec2 slot : {respawnSlot, skipSlot, emptySlot})
        driver.tap(slot);
    EXPECT_EQ(told, (Told{"use 1", "buy 6"}));
    EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterRespawn), 3);

    GVStorage::updateBoosterCountForType(47, BoosterSkip);
    // The new count reaches the label through this notification, while the screen stays open.
    notifications().post("ItemBought");
    EXPECT_TRUE(shows("47"));
}

TEST_F(LostScreenTest, TheFirstChoiceIsTheOnlyOne)
{
    driver.tap("Play Again?");
    driver.press(respawnSlot);
    driver.press({511, 65}, 1);                 // Go Home?
    driver.pressBack();
    driver.wait(0.3);
    EXPECT_EQ(told, Told{"restart"});

    // A hidden screen must not answer the back key, and show() has to lift the block left by the
    // first choice.
    screen->hide();
    driver.pressBack();
    driver.steps(1);
    screen->show();
    driver.wait(0.5);
    EXPECT_TRUE(driver.tap("Play Again?"));
    driver.wait(0.2);
    EXPECT_EQ(told, (Told{"restart", "restart"}));
}

TEST_F(LostScreenTest, WhoeverWasStillPlayingChoosesNothing)
{
    // The constructor has already waited, so show() is called again to restart the delay. Touches
    // and the back key are both dropped until it is over.
    screen->show();
    for (const Vec2 place : {respawnSlot, skipSlot}) {
        driver.tap(place);
        driver.pressBack();
        driver.steps(1);
    }
    EXPECT_EQ(told, Told{});
    driver.wait(0.3);
    driver.tap(respawnSlot);
    EXPECT_EQ(told, Told{"use 1"});
}

TEST_F(LostScreenTest, FingersThatComeDownTogetherTakeOneBooster)
{
    // All three presses arrive before one step runs, so the first has to block the others by
    // itself.
    driver.press(skipSlot, 0);
    driver.press(skipSlot, 1);
    driver.press(respawnSlot, 2);
    driver.steps(1);
    EXPECT_EQ(told, Told{"use 6"});
}

TEST_F(LostScreenTest, TheNextLossReplacesTheLastOne)
{
    const int nodes = desktop::nodeCount();
    screen->setLevel(999);
    EXPECT_TRUE(shows("Bonus Level"));
    // An equal node count proves that the old title is replaced and not covered by a new one.
    EXPECT_EQ(desktop::nodeCount(), nodes);
}

}
