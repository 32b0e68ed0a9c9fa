/*
 * Taps through the pause screen and checks what it tells its delegate. The fixture is that
 * delegate: its callbacks append words to told, so one comparison proves which calls came, in what
 * order, and that no others did. Places of boosters are read from the grid, and the stock from
 * GVStorage.
 */
#include "CustomSprites/GVGamePauseScreen.h"
#include "GVSingleton.h"
#include "ScreenTest.h"

namespace {

/// A level that locks the slow motion, paused.
class PauseScreenTest : public ScreenTest, public GVGamePauseScreenDelegate {
protected:
    // Members are initialised before this body runs, so screen is already attached here although
    // it is declared further down.
    PauseScreenTest() { pause(7); }

    void pause(int levelType)
    {
        GVSingleton::getInstance()->setCurrentLevelId(levelType);
        screen->updateLevelType(levelType);
        screen->show();
        driver.steps(1);
    }

    // The grid keeps its buttons as children tagged with their booster type. The centre is taken
    // in the grid's coordinates and then turned into a place in the window.
    Vec2 placeOf(GVBoosterType type) const
    {
        for (const Node* part : screen->children())
            if (const auto* grid = dynamic_cast<const GVAllBoostersView*>(part))
                return grid->pointToWorld(grid->child(type)->boundingBox().center());
        return {};
    }

    void gamePauseScreenBoosterSelectedWithType(GVBoosterType type) override { told.push_back("use " + std::to_string(type)); }
    void gamePauseScreenResumeButtonSelected() override { told.push_back("resume"); }
    void gamePauseScreenRestartButtonSelected() override { told.push_back("restart"); }
    void gamePauseScreenHomeButtonSelected() override { told.push_back("home"); }
    void gamePauseScreenBoosterNotAvailableSelectedWithType(GVBoosterType type) override
    {
        told.push_back("buy " + std::to_string(type));
        // Stays out of the way unless a test has made a purchase screen; the high order puts it
        // above the pause screen.
        if (purchaseScreen)
            scene->add(purchaseScreen, 10000);
    }

    GVGamePauseScreen* screen = attach<GVGamePauseScreen>(static_cast<GVGamePauseScreenDelegate*>(this));
    Kept<GVCustomSprite> purchaseScreen;
};

TEST_F(PauseScreenTest, ABoosterLeavesTheStockAndTheLevelGoesOnBeforeItIsUsed)
{
    driver.tap(placeOf(BoosterRocket));
    // The order matters: "resume" has to come before "use 2". The fixture only records the calls,
    // so the fall of the stock from 3 to 2 is the screen's own doing.
    EXPECT_EQ(told, (Told{"resume", "use 2"}));
    EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterRocket), 2);
}

TEST_F(PauseScreenTest, WhatCannotBeUsedSaysWhy)
{
    screen->disableBoosterButton(BoosterShield);
    // Enabling these two must not open them: the respawn is still refused, and so is the slow
    // motion, which this level locks.
    for (const GVBoosterType type : {BoosterSlowMo, BoosterRespawn})
        screen->enableBoosterButton(type);
    const struct { GVBoosterType type; const char* title; const char* message; } cases[] = {
        {BoosterNone, "Locked", "Booster Comming Soon"},
        {BoosterRespawn, "Re-Spawn", "You are already living dead"},
        {BoosterShield, "Shield", "Booster Already Active"},
        {BoosterSlowMo, "Slow-Mo", "Not Available For This Level"},
    };
    for (const auto& [type, title, message] : cases) {
        driver.tap(placeOf(type));
        EXPECT_TRUE(shows(title) && shows(message)) << title;
        EXPECT_TRUE(driver.tap("Ok"));
        EXPECT_FALSE(shows(title));
    }
    // Four refusals in a row have neither resumed the level nor used or offered a booster.
    EXPECT_EQ(told, Told{});

    screen->enableBoosterButton(BoosterShield);
    driver.tap(placeOf(BoosterShield));
    EXPECT_EQ(told, (Told{"resume", "use 3"}));
}

TEST_F(PauseScreenTest, TheLastLevelIsNotSkipped)
{
    pause(GVSingleton::getInstance()->levels.back()->levelId);
    driver.tap(placeOf(BoosterSkip));
    EXPECT_TRUE(shows("Congratulations"));
    // The box has to hold back both the button and the key. Once "Ok" has closed it, the same key
    // resumes the level.
    driver.tap("Resume");
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told, Told{}) << "under a box";
    EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterSkip), 3);

    driver.tap("Ok");
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told, Told{"resume"});
}

TEST_F(PauseScreenTest, TheTapThatClosesThePurchaseScreenUsesNoBoosterBeneathIt)
{
    struct PurchaseScreen : GVCustomSprite {
        bool isOverlay() const override { return true; }
        bool onTouchBegan(const Touch&) override { hide(); return false; }
    };
    // With none in stock, a tap on the hint asks to buy it, and that callback brings up the
    // purchase screen.
    GVStorage::updateBoosterCountForType(0, BoosterHint);
    purchaseScreen = make<PurchaseScreen>();
    purchaseScreen->addTouchListener();
    driver.tap(placeOf(BoosterHint));
    driver.tap(placeOf(BoosterRocket));
    EXPECT_EQ(told, Told{"buy 5"});

    // The first tap wakes the boosters.
    driver.tap(placeOf(BoosterRocket));
    driver.tap(placeOf(BoosterRocket));
    EXPECT_EQ(told, (Told{"buy 5", "resume", "use 2"}));
}

TEST_F(PauseScreenTest, WhoeverGoesHomeDoesNothingElseMeanwhile)
{
    driver.tap("Home");
    // "Home" is reported only after a short delay. Whatever is pressed meanwhile may neither
    // resume the level nor take a rocket, so the stock stays at 3.
    for (const Vec2 place : {placeOf(BoosterRocket), placeOf(BoosterRocket), Vec2{1067, 75}})
        driver.press(place);
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told, Told{});
    driver.wait(0.2);
    EXPECT_EQ(told, Told{"home"});
    EXPECT_EQ(GVStorage::getBoosterCountForType(BoosterRocket), 3);
}

TEST_F(PauseScreenTest, MusicAndSoundAreSwitchedApart)
{
    constexpr Vec2 music{1171, 611};
    constexpr Vec2 sounds{1283, 611};
    driver.tap(music);
    driver.tap(sounds);
    EXPECT_FALSE(GVStorage::getMusicOption() || GVStorage::getSoundOption());
    driver.tap(music);
    // Switching the music on again has to start its track while the sounds remain off.
    EXPECT_EQ(sound().music(), "Level83-BGM.mp3");
    EXPECT_TRUE(GVStorage::getMusicOption() && !GVStorage::getSoundOption());

    // Empties the record, so that the next look holds just the click of the tap that switches the
    // sounds on.
    sound().takeEffects();
    driver.tap(sounds);
    EXPECT_EQ(sound().takeEffects(), Told{"Common-SFX-buttonclick.wav"});
}

}
