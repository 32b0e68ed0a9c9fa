#pragma once

#include "GVStorage.h"
#include "platform/desktop/Screen.h"
#include "tests/game/GameTest.h"
#include "tests/levels/Player.h"

std::string nameOf(Size window);                ///< "1334x750"

/// A level and its player, on the stored settings of a first run: five lives, three of each booster. All is done by
/// taps on the screens, and what cannot be done ends the test as a failure. So does a picture or sound that is missing.
class LevelFixture : public GameTest {
protected:
    using Condition = std::function<bool()>;

    explicit LevelFixture(const PlayedLevel& played);
    void TearDown() override;

    // Before entering. The game's screens are made once, so a test has one window.
    static void setWindow(Size size) { stage().setWindowSize(size); }
    int seed = 1;                               ///< of the random draws, from the card on; GRUBWICK_SEED names another

    // The screens. Each of these returns in the step in which the level goes on.
    void enter(GVBoosterType startBooster = BoosterNone);   ///< `openCard`, `pick`, `pressPlay`
    void openCard();                            ///< of a new scene; without a life, the life screen
    void pick(GVBoosterType booster);           ///< on the card; one that it doesn't offer is handed to the level
    void pressPlay();
    void pause();                               ///< by the back key; the player lets go afterwards
    void resume();
    void take(GVBoosterType booster);           ///< from the lost screen if it shows, else from the pause screen
    void restart();                             ///< from the win or the lost screen if it shows, else from the pause screen
    void choose(const std::string& text);       ///< any other button; returns when it has acted

    // The player. He stops when a screen comes up; else his finger and the phone stay as they are, until `letGo`.
    void playFor(double seconds);
    bool playUntil(const Condition& holds, Player::Aim aim = Player::Aim::win);     ///< false when the run is over first
    void playToMidPlay();
    testing::AssertionResult playToWin();       ///< until the win screen shows
    testing::AssertionResult playToLose();
    void letGo();
    bool waitUntil(const Condition& holds, double seconds = 30);    ///< while nobody plays

    // The test's own finger. These return when the level has heard it lift.
    void tap(Vec2 point) { driver.tap(point); }
    void tap(const Node* node) { tap(look::middleOf(node)); }
    void swipe(Vec2 from, Vec2 way, int moves = 3);

    // What there is to see and hear (nodes: Look.h)
    bool isPlaying() const;                     ///< on stage, and under no screen
    bool isWon() const;                         ///< the win screen shows
    bool isLost() const;
    bool isOn(GVBoosterType booster) const;
    static bool isOffered(GVBoosterType booster);   ///< on the screen that shows, and not faded
    std::string state() const;                  ///< for a failure's message
    int brainsFound() const { return scene->inGameTopBar->brainsFound; }
    float clock() const { return scene->inGameTopBar->currentTime; }
    static int stock(GVBoosterType booster) { return GVStorage::getBoosterCountForType(booster); }
    static int lives() { return GVStorage::getTotalRemainingLives(); }
    static bool shows(const std::string& text) { return desktop::nodeWithText(text); }
    int timesHeard(const std::string& effect);  ///< since `forgetSounds`
    void forgetSounds();
    /// Saves the frame as "Level4-1334x750-NAME.png" in the folder that GRUBWICK_PICTURES names, if it names one.
    void picture(const std::string& name);
    static const char* pictureFolder() { return std::getenv("GRUBWICK_PICTURES"); }

    const PlayedLevel& played;
    const Traits& traits = played.traits;
    Kept<GVLevel> scene;
    bool mayMissFiles = false;

private:
    virtual void entered() {}
    void touch(const Node* button);
    void touch(const std::string& text);
    void touch(GVBoosterType booster);
    void awaitPlay(const Condition& orEnd = nullptr);
    void step();
    void listenToSounds();
    void require(bool holds, const std::string& what) const;

    std::unique_ptr<Player> player;             ///< null until he plays, and after every screen
    std::map<std::string, int> sounds;
};

/// The base of a level's own tests.
template <class Level>
class LevelTest : public LevelFixture {
protected:
    LevelTest() : LevelFixture(PlayedLevel::of(typeid(Level))) {}

    Level* level = nullptr;                     ///< from `enter` or `openCard` on

private:
    void entered() override { level = static_cast<Level*>(scene.get()); }
};
