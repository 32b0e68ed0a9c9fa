/*
 * Tests the screen after a won level: what a run pays, which level it opens, how the score counts
 * up and which taps are taken. fill() hands in a run's figures, which credits the gain and the
 * records; win() also shows the screen. The fixture is the screen's delegate and collects the
 * choices in told. Records stay in GVStorage, so a second run of an ordinary level within a test
 * is paid just for what it adds.
 */
#include "CustomSprites/GVGameWinScreen.h"
#include "GVSingleton.h"
#include "ScreenTest.h"

namespace {

constexpr int bonusLevel = GVLevelData::bonusLevelId;

struct Figures { int level; int seconds; int brains; int coinOverride = 0; float bestTime = 30; };

class WinScreenTest : public ScreenTest, public GVGameWinScreenDelegate {
protected:
    void fill(const Figures& run)
    {
        GVSingleton::getInstance()->setCurrentLevelId(run.level);
        screen->isBonusReward = run.level == bonusLevel;
        screen->updateScreenWithInfo(run.seconds, run.brains, run.coinOverride, run.level, run.bestTime);
    }
    void win(const Figures& run)
    {
        fill(run);
        run.level == bonusLevel ? screen->showForBonusLevel() : screen->show();
    }

    // Looks among a node's children first and then inside them one by one, so a near match wins
    // over a deep one in an earlier branch. Gives nullptr if there is none; dial() and count() go
    // on without a check and need a screen that has these parts.
    template <class T>
    static T* find(const Node* node)
    {
        for (Node* child : node->children())
            if (auto* found = dynamic_cast<T*>(child))
                return found;
        for (Node* child : node->children())
            if (T* found = find<T>(child))
                return found;
        return nullptr;
    }
    ProgressMeter* dial() const { return find<ProgressMeter>(screen); }
    std::string count() const { return find<Label>(screen)->text(); }

    void gameWinScreenNextLevelButtonSelected() override { told.push_back("next"); }
    void gameWinScreenRestartButtonSelected() override { told.push_back("restart"); }
    void gameWinScreenHomeButtonSelected() override { told.push_back("home"); }

    GVGameWinScreen* screen = attach<GVGameWinScreen>(static_cast<GVGameWinScreenDelegate*>(this));
};

// Rewards

TEST_F(WinScreenTest, ARunPaysWhatItGainsOverTheRecords)
{
    // A run is worth 40 for its time, or 20 or nothing when slower, and 20 for a brain; the coins
    // paid are what that exceeds the level's record by. The first win is 40 + 2 * 20 = 80, the
    // fourth row 40 + 3 * 20 = 100 and so pays 20. Its three brains were paid by the third row, so
    // the order of the rows counts. In the last row the level's own 100 stand in for the time: 100
    // + 20 = 120.
    const struct { const char* what; Figures run; int coins; int brains; } cases[] = {
        {"the first win", {4, 30, 2}, 80, 2},
        {"the same again", {4, 30, 2}, 0, 0},
        {"slower, but with more brains", {4, 59, 3}, 0, 1},
        {"the best of both", {4, 20, 3}, 20, 0},
        {"half as fast again", {5, 45, 0}, 20, 0},
        {"almost twice the time", {6, 599, 0, 0, 300}, 0, 0},
        {"twice the time", {6, 60, 0}, 20, 0},
        {"no best time", {7, 0, 0, 0, 0}, 20, 0},
        {"coins of the level's own", {8, 500, 1, 100}, 120, 1},
    };
    for (const auto& [what, run, coins, brains] : cases) {
        const int coinsBefore = GVStorage::getTotalCoinCount();
        const int brainsBefore = GVStorage::getTotalBrainCount();
        fill(run);
        driver.steps(1);
        EXPECT_EQ(GVStorage::getTotalCoinCount() - coinsBefore, coins) << what;
        EXPECT_EQ(GVStorage::getTotalBrainCount() - brainsBefore, brains) << what;
        EXPECT_EQ(shows("New Record"), coins > 0) << what;
        EXPECT_EQ(shows("Reward"), coins > 0 || brains > 0) << what;
    }
    EXPECT_EQ(GVStorage::getBestTimeForLevel(4), 20);
    EXPECT_EQ(GVStorage::getNumCoinsForLevel(4), 100);
    EXPECT_EQ(GVStorage::getNumBrainsForLevel(4), 3);
    EXPECT_EQ(GVStorage::getRecentCollectedBrainsLevel(), 8);
}

TEST_F(WinScreenTest, TheRewardBoardMakesRoomForTheScoreOnTablets)
{
    const struct { Size window; float shareInside; } cases[] = {
        {{1334, 750}, 0.75f}, {{960, 640}, 0.75f}, {{1024, 768}, 0.57f}, {{2048, 1536}, 0.57f},
    };
    // A level of its own for each window: the same figures a second time would gain nothing, and
    // the Reward board would not show.
    int level = 4;
    for (const auto& [window, shareInside] : cases) {
        stage().setWindowSize(window);
        screen = attach<GVGameWinScreen>(static_cast<GVGameWinScreenDelegate*>(this));
        fill({level++, 30, 3});
        const Rect board = desktop::nodeWithText("Reward")->parent()->boundingBox();
        EXPECT_NEAR((window.width - board.x) / board.width, shareInside, 0.001f) << window.width;
    }
}

TEST_F(WinScreenTest, TheBonusLevelPaysEveryBrain)
{
    // 12 is below the record of 50 and is still paid in full; the record stays.
    for (const int brains : {50, 12}) {
        const int before = GVStorage::getTotalBrainCount();
        win({bonusLevel, 60, brains});
        EXPECT_EQ(GVStorage::getTotalBrainCount(), before + brains);
    }
    EXPECT_EQ(GVStorage::getNumBrainsForLevel(bonusLevel), 50);
    EXPECT_EQ(GVStorage::getTotalCoinCount(), 30);
    driver.wait(1.5);
    EXPECT_EQ(count(), "12");
    EXPECT_FLOAT_EQ(dial()->percent(), 15);
    EXPECT_TRUE(shows("Brains"));
    EXPECT_FALSE(shows("Restart") || shows("Reward"));
}

TEST_F(WinScreenTest, ALevelWithoutARecordLeavesNone)
{
    for (const int level : {0, 82}) {
        fill({level, 30, 3});
        EXPECT_EQ(GVStorage::getNumCoinsForLevel(level) + GVStorage::getNumBrainsForLevel(level) + GVStorage::getBestTimeForLevel(level), 0);
    }
    EXPECT_EQ(GVStorage::getRecentCollectedBrainsLevel(), 0);
}

TEST_F(WinScreenTest, AWinOpensTheNextLevelAndStepsOverALockedBonusLevel)
{
    const int last = GVSingleton::getInstance()->levels.back()->levelId;
    // The map goes 1, bonus level, 2, 3. A locked bonus level is stepped over and stays locked, so
    // 1 leads to 2; an open one is next. After the last level the result is -1.
    const struct { int won; bool isBonusLocked; int opened; } cases[] = {
        {1, true, 2}, {1, false, bonusLevel}, {2, true, 3}, {bonusLevel, true, 2}, {last, true, -1},
    };
    for (const auto& [won, isBonusLocked, opened] : cases) {
        // Earlier rows have opened these, and only a locked level can show that this win opened
        // it.
        for (const int level : {2, 3})
            GVStorage::setLevelLock(level, true);
        GVStorage::setLevelLock(bonusLevel, isBonusLocked);
        win({won, 30, 0});
        EXPECT_EQ(GVStorage::getRecentUnlockedLevel(), opened) << won;
        EXPECT_FALSE(GVStorage::isLevelLocked(opened)) << won;
        EXPECT_EQ(GVStorage::isLevelLocked(bonusLevel), isBonusLocked) << won;
    }
}

// The count-up

TEST_F(WinScreenTest, CounterAndDialEndTogether)
{
    // Worth 40 + 3 * 20 = 100. The time's 40 are reached after 1.5 seconds; the rest takes 90 more
    // steps, and the check one step earlier catches a dial that is full before the counter.
    win({4, 30, 3});
    sound().takeEffects();
    driver.wait(1.5);
    EXPECT_EQ(count(), "40");
    EXPECT_FLOAT_EQ(dial()->percent(), 40);
    driver.steps(89);
    EXPECT_EQ(count(), "99");
    EXPECT_LT(dial()->percent(), 99.9f);
    driver.steps(1);
    EXPECT_EQ(count(), "100");
    EXPECT_FLOAT_EQ(dial()->percent(), 100);
    const Told effects = sound().takeEffects();
    EXPECT_EQ(std::count(effects.begin(), effects.end(), "lvl1_itemPick_half.mp3"), 8);
    EXPECT_EQ(std::count(effects.begin(), effects.end(), "misc_win.mp3"), 3);
}

TEST_F(WinScreenTest, TheCounterEndsAtWhatTheDialShows)
{
    // Five brains would make 40 + 100 = 140, which is held at 100. A level with coins of its own
    // may pass that: 130 + 20 = 150. The end is the score of the run, not the gain over the
    // record.
    const struct { Figures run; const char* end; } cases[] = {
        {{4, 30, 0}, "40"}, {{4, 30, 5}, "100"}, {{4, 599, 1, 0, 300}, "20"}, {{4, 599, 0, 0, 300}, "0"}, {{4, 30, 1, 130}, "150"},
    };
    for (const auto& [run, end] : cases) {
        win(run);
        driver.wait(3);
        EXPECT_EQ(count(), end);
        EXPECT_EQ(dial()->percent(), std::stof(end));
    }
}

TEST_F(WinScreenTest, ASecondFillAndARestartBeginTheCountAnew)
{
    win({4, 30, 3});
    const float rest = dial()->parent()->scale();
    driver.wait(1.9);
    EXPECT_GT(dial()->parent()->scale(), rest);
    fill({4, 45, 1});
    driver.wait(1.5);
    EXPECT_EQ(count(), "20");
    EXPECT_FLOAT_EQ(dial()->percent(), 20);

    // 1.5 + 0.4 = 1.9 seconds, the moment at which the dial was larger above; hiding it there must
    // not leave that size for the next run.
    driver.wait(0.4);
    screen->hide();
    win({4, 30, 0});
    driver.wait(4);
    EXPECT_EQ(count(), "40");
    EXPECT_EQ(dial()->parent()->scale(), rest);
}

// The player's choices

TEST_F(WinScreenTest, ATappedButtonReportsOnceAndNothingElseIsTakenMeanwhile)
{
    const struct { const char* button; const char* report; } cases[] = {{"Home", "home"}, {"Next Level", "next"}};
    for (const auto& [button, report] : cases) {
        win({4, 30, 0});
        driver.wait(0.5);
        told.clear();
        const std::string request = driver.lastRequest();
        EXPECT_TRUE(driver.tap(button));
        driver.tap("Restart");
        screen->socialMenuFBButtonSelected();
        driver.pressBack();
        driver.steps(1);
        // The report comes later than one step but within about 0.2 seconds, and the taps and the
        // back key in between are dropped.
        EXPECT_EQ(told, Told{});
        driver.wait(0.2);
        EXPECT_EQ(told, Told{report});
        EXPECT_EQ(driver.lastRequest(), request);
    }
    EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 5);

    win({4, 30, 0});
    driver.wait(0.5);
    driver.tap("Home");
    driver.wait(0.2);
    EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 0) << "whoever goes home stays there";
}

TEST_F(WinScreenTest, WhoeverWasStillPlayingNeitherChoosesNorShares)
{
    win({4, 30, 0});
    // One step after the screen appears is too early: taps, sharing and the back key are ignored,
    // and the half second below shows that they are not made up for later.
    driver.steps(1);
    const std::string request = driver.lastRequest();
    const auto* menu = find<GVSocialMenu>(screen);
    for (const std::string button : {"Restart", "Next Level"})
        driver.tap(button);
    driver.tap(menu->pointToWorld(menu->children()[0]->boundingBox().center()));
    driver.pressBack();
    driver.wait(0.5);
    EXPECT_EQ(told, Told{});
    EXPECT_EQ(driver.lastRequest(), request);
    driver.tap("Restart");
    EXPECT_EQ(told, Told{"restart"});
}

TEST_F(WinScreenTest, NoLevelComesAfterTheLast)
{
    win({GVSingleton::getInstance()->levels.back()->levelId, 30, 0});
    driver.wait(2.5);
    const auto* menu = find<GVSocialMenu>(screen);
    const Vec2 leaderboard = menu->pointToWorld(menu->children()[2]->boundingBox().center());
    driver.tap("Next Level");
    EXPECT_TRUE(shows("Congratulations"));
    const std::string request = driver.lastRequest();
    driver.tap(leaderboard);
    driver.tap("Home");
    driver.pressBack();
    driver.wait(0.3);
    EXPECT_EQ(told, Told{});
    EXPECT_EQ(driver.lastRequest(), request);

    driver.tap("Ok");
    driver.tap(leaderboard);
    EXPECT_NE(driver.lastRequest(), request);
    driver.pressBack();
    driver.steps(1);
    EXPECT_EQ(told, Told{"home"});
}

TEST_F(WinScreenTest, TheShareRowPostsTheRunAndComesToRestAtItsPlace)
{
    win({4, 30, 1});
    // Showing it a second time must not shift the row, which still ends at half the menu's height
    // less 20.
    screen->show();
    driver.wait(2);
    const auto* menu = find<GVSocialMenu>(screen);
    const auto buttons = menu->children();
    for (const Node* button : buttons)
        EXPECT_NEAR(button->position().y, menu->size().height / 2 - 20, 0.01f);

    // 40 + 20 = 60 points. The last text is a fragment that fits a small and a capital first
    // letter.
    const char* requests[] = {", got 60 points. Can you beat it?", ", got 60 points. Can you beat it?", "eader"};
    for (int i = 0; i < 3; ++i) {
        driver.tap(menu->pointToWorld(buttons[i]->boundingBox().center()));
        EXPECT_NE(driver.lastRequest().find(requests[i]), std::string::npos) << driver.lastRequest();
    }
}

}
