/*
 * Plays the game from the first film to the message after the last level, and in a second test
 * visits the levels over and over to see that they leave no pictures, sounds or objects behind.
 * The way goes from the map through enter(), which first follows whatever tutorial is due, to
 * playRun(), where a Player made for the running level acts before each step until the level
 * pauses. Each helper relies on the screen that the one before it left. What fails to appear
 * throws from require(), and the parts that end in a kill turn this into a test failure before
 * their process is gone.
 */
#include "GVMainMenu.h"
#include "GVMainMenuMap.h"
#include "GVSceneManager.h"
#include "GVStorage.h"
#include "LifeManager.h"
#include "platform/desktop/Screen.h"
#include "tests/game/GameTest.h"
#include "tests/levels/Player.h"

#include <span>

namespace {

/// One person's way through the game, by touches and tilt alone. What goes wrong throws, since a part of the way is
/// played in a process that is then killed.
class WholeGameTest : public GameTest {
protected:
    using Levels = std::span<const GVLevelData>;

    // A static, so it is set anew for each test; the second test turns it off for itself.
    WholeGameTest() { Texture::decodesLate = true; }

    // For the first launch only. Later ones begin at the title, where leaveTitle() is enough.
    void watchFilmsToTheMap()
    {
        require(desktop::className(stage().scene()) == "VideoScene", "the first film");
        await([] { return isIn<GVMainMenu>(); }, "the title");
        leaveTitle();
    }

    void leaveTitle()
    {
        // tap() doesn't wait for its button but throws if it isn't there, hence the pause before
        // it.
        driver.wait(1.5);
        tap("Play");
        await([] { return isIn<GVMainMenuMap>(); }, "the map");
    }

    void winInTurn(Levels levels)
    {
        for (const GVLevelData& level : levels) {
            enter(level);
            if (level.levelId == 2)
                loseAllButOneLife();            // so that the map shows the lives shop, too
            // Two losses are forgiven; a third throws.
            for (int tries = 1; !playRun(Player::Aim::win); ++tries) {
                require(tries < 3, "a win in " + level.getLevelTitle());
                playAgain();
            }
            driver.wait(1);
            // Comparing addresses works because the span looks into the catalogue itself and holds
            // no copies. The last level has no next one, so its win is left by Home.
            tap(&level == &GVLevelData::catalogue.back() ? "Home" : "Next Level");
            await([] { return isIn<GVMainMenuMap>(); }, "the map after " + level.getLevelTitle());
        }
    }

    /// From the map, to the first step of the run.
    void enter(const GVLevelData& level)
    {
        driver.wait(6);                         // it shows what is new, and Mox rides on
        followShopTutorial();
        followLivesShopTutorial();
        if (shows("Congratulations"))
            tap("Ok");
        // Without a life the level couldn't be started, so the time that brings one is let pass.
        if (GVStorage::getTotalRemainingLives() == 0)
            driver.later(LifeManager::secondsPerLife);
        driver.wait(3);
        driver.tap(bringIntoSight(level));
        await([] { return isIn<GVLevel>(); }, level.getLevelTitle());
        require(running()->getLevelType() == level.levelId, level.getLevelTitle());
        driver.wait(0.5);
        startRunBy("Play");
    }

    /// Answers whether it is won.
    bool playRun(Player::Aim aim)
    {
        const GVLevel& level = *running();
        // A typeid of a reference gives the scene's real class, by which the matching player is
        // found.
        const PlayedLevel& played = PlayedLevel::of(typeid(level));
        const std::unique_ptr<Player> player = played.newPlayer(driver, level);
        // The run ends when the level pauses itself. A run that doesn't end throws once the
        // level's longestRun is reached.
        for (int step = 0; !level.isPaused; ++step) {
            require(step * Stage::stepTime < played.traits.longestRun, "the end of " + played.name);
            player->act(aim);
            driver.steps(1);
        }
        player->letGo();
        driver.wait(0.5);                       // the outcome's screen doesn't hear at first
        return dynamic_cast<GVGameWinScreen*>(topOverlay());
    }

    void goHomeFromThePause()
    {
        driver.pressBack();
        driver.steps(1);
        tap("Home");
        driver.wait(0.3);
        // Home may lead straight to the map or ask first; both are handled.
        if (!isIn<GVMainMenuMap>())
            tap("Yes");
        await([] { return isIn<GVMainMenuMap>(); }, "the map");
        driver.wait(0.5);
    }

    /// Buttons act as the finger comes down, and the run's first steps are the player's.
    void startRunBy(const std::string& button)
    {
        require(shows(button), button);
        // No step passes between the press and the release, and await() looks before it steps. If
        // the overlay goes at once, not a single step is lost to the player.
        const Vec2 point = look::middleOf(desktop::nodeWithText(button));
        driver.press(point);
        driver.release(point);
        await([] { return !topOverlay(); }, "a run");
    }

    template <class T> static bool isIn() { return dynamic_cast<T*>(stage().scene()); }
    static bool shows(const std::string& text) { return desktop::nodeWithText(text); }
    // Null unless a level is on the stage.
    static GVLevel* running() { return dynamic_cast<GVLevel*>(stage().scene()); }

private:
    // Throws instead of asserting, since a GoogleTest ASSERT would leave just the helper it stands
    // in and the caller would play on.
    static void require(bool holds, const std::string& what)
    {
        if (!holds)
            throw std::runtime_error("Waited in vain for " + what + " in " + desktop::className(stage().scene()) + " under " + desktop::className(topOverlay()));
    }

    void await(const std::function<bool()>& holds, const std::string& what)
    {
        // Looks first and steps then, for at most 90 seconds of game time.
        for (int step = 0; !holds(); ++step) {
            require(step < 90 * Stage::stepsPerSecond, what);
            driver.steps(1);
        }
    }

    void tap(const std::string& text) { require(driver.tap(text), '"' + text + '"'); }

    /// In shares of the window; then the next message slides in.
    void tapAt(float x, float y)
    {
        driver.tap(Vec2{x * stage().windowSize().width, y * stage().windowSize().height});
        driver.wait(3);
    }

    void tapNextWhileItShows()
    {
        // Taps as long as there is a Next. Ten messages are allowed; an eleventh throws.
        for (int messages = 0; driver.tap("Next"); ++messages) {
            require(messages < 10, "the last message");
            driver.wait(0.6);
        }
    }

    void followShopTutorial()
    {
        // The flag falls when the tutorial is done, so each later visit to the map returns here.
        if (!GVStorage::getShopIntroPlay())
            return;
        // Shares count from the lower left: in a window of 1000 by 500 this is the point 950, 465,
        // near the upper right corner. The taps must keep to the order in which the tutorial asks
        // for them.
        tapAt(0.95f, 0.93f);
        tapNextWhileItShows();
        tap("Resources");
        driver.wait(0.6);
        tapAt(0.296f, 0.733f);
        tapNextWhileItShows();
        tap("for 30");                          // the bonus level has paid for it
        driver.wait(1);
        tap("Yes");
        driver.wait(3);
        tapAt(0.04f, 0.93f);                    // back to the shop
        tapAt(0.04f, 0.93f);                    // the bank
        tapAt(0.96f, 0.93f);
        require(!GVStorage::getShopIntroPlay() && !shows("Bank"), "the end of the shop's tutorial");
    }

    void followLivesShopTutorial()
    {
        if (!GVStorage::getLivesShopIntroPlay())
            return;
        tapAt(0.64f, 0.95f);
        tapNextWhileItShows();
        await([] { return !GVStorage::getLivesShopIntroPlay(); }, "the end of the lives shop's tutorial");
        tap("Home");
        driver.wait(1);
    }

    /// Scrolls the map until the level's button stands clear of the bars, and gives its place in the window.
    Vec2 bringIntoSight(const GVLevelData& level)
    {
        const std::vector<GVMapLevelButton*> buttons = look::all<GVMapLevelButton>(stage().scene());
        const auto button = std::ranges::find(buttons, level.levelId, &GVMapLevelButton::levelId);
        require(button != buttons.end(), "the button of " + level.getLevelTitle());
        const auto [width, height] = stage().windowSize();
        // Looks, then drags if need be, and throws after twenty drags that didn't help.
        for (int drags = 0;; ++drags) {
            const Vec2 place = (*button)->pointToWorld({});
            if (place.y > 0.05f * height && place.y < 0.8f * height)
                return place;
            require(drags < 20, "the sight of " + level.getLevelTitle());
            // A button above the middle is pulled down by a fifth of the height, one below it is
            // pushed up. In a window 750 high, one at 850 comes to about 700 and then to 550,
            // which is below the limit of 600.
            const Vec2 from{0.5f * width, 0.5f * height}, to = from + Vec2{0, place.y > from.y ? -0.2f * height : 0.2f * height};
            driver.press(from);
            driver.drag(to);
            driver.wait(5);                     // so slowly that the map hardly coasts
            driver.release(to);
            driver.wait(2);
        }
    }

    // Needs a run in progress and leaves one in progress, for playAgain() follows each loss. From
    // three lives it loses twice.
    void loseAllButOneLife()
    {
        while (GVStorage::getTotalRemainingLives() > 1) {
            require(!playRun(Player::Aim::lose), "a loss");
            playAgain();
        }
    }

    void playAgain()
    {
        // With a life left the button starts the run at once. Without one the time for a life must
        // pass first, and the run then starts by Play.
        if (GVStorage::getTotalRemainingLives() > 0)
            return startRunBy("Play Again?");
        tap("Play Again?");
        driver.wait(1);
        driver.later(LifeManager::secondsPerLife);
        driver.wait(5);
        startRunBy("Play");
    }
};

TEST_F(WholeGameTest, IsPlayedFromTheFirstFilmToTheGreeting)
{
    const Levels levels = GVLevelData::catalogue;
    // By place in the catalogue: the first level, the bonus level, the next ten, and the rest from
    // the thirteenth on.
    const Levels first = levels.first(1), bonus = levels.subspan(1, 1), early = levels.subspan(2, 10), late = levels.subspan(12);
    const auto playUntilKilledIn = [&](const GVLevelData& last, const std::function<void()>& play) {
        return driver.playUntilKilled([&] {
            // Everything is caught and checked in here, because the part's process is killed
            // afterwards and only the answer tells the test whether to go on.
            try {
                play();
                enter(last);
                driver.enterBackground();
            } catch (const std::exception& error) {
                ADD_FAILURE() << error.what();
            }
            EXPECT_EQ(files().missing(), std::set<std::string>());
            return !HasFailure();
        });
    };
    // Wins the first level and is killed inside the bonus level. The next part has to find its way
    // from the title, wins ten levels and is killed in the one after them.
    ASSERT_TRUE(playUntilKilledIn(bonus.front(), [&] { watchFilmsToTheMap(); winInTurn(first); }));
    ASSERT_TRUE(playUntilKilledIn(late.front(), [&] { leaveTitle(); winInTurn(early); }));

    driver.launch();
    ASSERT_TRUE(isIn<GVMainMenu>());
    // The bonus level was entered before the first kill and is locked for a time; this lets the
    // time pass.
    driver.later(GVStorage::bonusLevelLockSeconds);
    leaveTitle();
    winInTurn(bonus);
    winInTurn(late);
    driver.wait(1);
    EXPECT_TRUE(shows("You've unlocked All the levels, New levels Comming Soon."));

    for (const GVLevelData& level : levels) {
        const bool isBonusLevel = level.levelId == GVLevelData::bonusLevelId;
        // The bonus level has just been played and so is locked again, while all others must be
        // open. It pays in brains, so these stand in for its coins.
        EXPECT_EQ(GVStorage::isLevelLocked(level.levelId), isBonusLevel) << level.levelTitle;
        EXPECT_GT(isBonusLevel ? GVStorage::getNumBrainsForLevel(level.levelId) : GVStorage::getNumCoinsForLevel(level.levelId), 0) << level.levelTitle;
        EXPECT_GT(GVStorage::getBestTimeForLevel(level.levelId), 0) << level.levelTitle;
    }
    EXPECT_TRUE(GVStorage::isShopActivated() && GVStorage::isLivesShopActivated() && GVStorage::getBonusVideoPlayed());
    EXPECT_EQ(files().missing(), std::set<std::string>());
}

TEST_F(WholeGameTest, NoLevelLeavesPicturesSoundsOrObjectsBehind)
{
    Texture::decodesLate = false;
    // SDL's dummy driver plays without a sound card. It must be set before the device is opened.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    sound().openDevice();
    GVStorage::initialize();
    const auto visit = [&](const PlayedLevel& level) {
        // Each way out costs a life, so they are refilled before each visit.
        LifeManager::getInstance()->addAllLives();
        // Levels without a type can't be reached by number and are opened through their own create
        // function.
        level.type == PlayedLevel::noType ? GVSceneManager::goToLevelWithoutType(level.create) : driver.goToLevel(level.type);
        driver.wait(0.5);
        startRunBy("Play");
        const std::unique_ptr<Player> player = level.newPlayer(driver, *running());
        for (int step = 0; step * Stage::stepTime < level.traits.midPlay; ++step) {
            player->act(Player::Aim::win);
            driver.steps(1);
        }
        player->letGo();
        goHomeFromThePause();
        // Time for what is let go with a delay, before anything is counted.
        driver.wait(5);
    };

    // The shared screens keep what they showed last, so the same level comes first and last.
    const PlayedLevel& first = PlayedLevel::all().at("Level2");
    visit(first);
    // The measure for later: after a whole round and the same level again, no picture beyond these
    // may be loaded.
    const std::set<std::string> pictures = Texture::loadedFiles();
    for (const auto& [name, level] : PlayedLevel::all()) {
        visit(level);
        EXPECT_LE(sound().loadedEffects(), 2) << name;      // the click on the way out, and the life that it costs
    }
    // Counted after a full round and compared after another that ends on the same level, so that
    // both counts are taken in the same state.
    const int objectsAfterOneRound = liveObjects();
    visit(first);
    for (const std::string& file : Texture::loadedFiles())
        EXPECT_TRUE(pictures.contains(file)) << file;

    // The frames of sheets stay known; nothing else is added by another round.
    for (const auto& [name, level] : PlayedLevel::all())
        visit(level);
    EXPECT_LE(liveObjects(), objectsAfterOneRound);
    sound().closeDevice();
}

}
