/*
 * Checks what the quit screen tells its delegate in its two uses, going home and restarting. "Yes"
 * is reported after a short delay, "No" and the back key without one.
 */
#include "CustomSprites/GVLevelQuitScreen.h"
#include "ScreenTest.h"

namespace {

class QuitScreenTest : public ScreenTest, public GVLevelQuitScreenDelegate {
protected:
    void levelQuitScreenHomeButtonSelected(bool isForHome) override { told.push_back(isForHome ? "home" : "restart"); }
    void levelQuitScreenCancelButtonSelected() override { told.push_back("no"); }

    GVLevelQuitScreen* screen = attach<GVLevelQuitScreen>(static_cast<GVLevelQuitScreenDelegate*>(this));
};

TEST_F(QuitScreenTest, YesIsTheLastWord)
{
    const struct { bool isForHome; const char* title; const char* report; Told sounds; } cases[] = {
        {true, "Quit Level", "home", {}},
        {false, "Restart Level", "restart", {"Common-SFX-falldown.wav"}},
    };
    for (const auto& [isForHome, title, report, sounds] : cases) {
        // Both cases use one screen, so the first report must not count for the second.
        told.clear();
        screen->isForHome = isForHome;
        screen->showHomeButton();
        screen->show();
        driver.steps(1);
        EXPECT_TRUE(shows(title));
        driver.tap("Yes");
        EXPECT_EQ(sound().takeEffects(), sounds);
        // The answer is already given, so these two may not add a "no" before the delay ends.
        driver.tap("No");
        driver.pressBack();
        driver.steps(1);
        EXPECT_EQ(told, Told{});
        driver.wait(0.2);
        EXPECT_EQ(told, Told{report});
    }
}

TEST_F(QuitScreenTest, NoAndTheBackKeySayTheSame)
{
    screen->show();
    driver.steps(1);
    driver.tap("No");
    // "No" leaves the screen up, so the key is still heard; only hide() silences it.
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told, (Told{"no", "no"}));

    screen->hide();
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told.size(), 2u);
}

}
