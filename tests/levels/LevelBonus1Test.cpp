/*
 * Runs the bonus level through its screens and checks the water in the cup, the payment, the
 * monster's throw, the lesson and the unlocking of level 2. Catches are counted by their sound,
 * and the water and the stored brains are measured against that count.
 */
#include "levels/LevelBonus1/LevelBonus1.h"
#include "tests/levels/LevelFixture.h"

namespace {

class LevelBonus1Test : public LevelTest<LevelBonus1> {
protected:
    LevelBonus1Test()
    {
        // Level 2 starts locked, so that the two Home tests can tell that leaving the bonus level
        // is what opened it.
        GVStorage::setLevelLock(999, false);
        GVStorage::setLevelLock(2, true);
    }

    bool showsLesson() const { return level->shownCue(); }
    int catches() { return timesHeard("lvl1_itemPick_half.mp3"); }

    /// -1 for an empty cup.
    int waterStage() const
    {
        for (int i = 0; i < 5; ++i)
            if (look::showing(&level->cup(), "Level2-water" + std::to_string(i) + "-pink.png")->opacity() == 255)
                return i;
        return -1;
    }
};

TEST_F(LevelBonus1Test, TheWaterRisesAndEveryCatchIsPaidAlsoAfterTheRain)
{
    enter();
    const int fortune = GVStorage::getTotalBrainCount();
    int stage = -1;
    // At each of these catches the old picture still shows, and a tenth of a second later the next
    // one does: catch 1 leads from -1 to 0, catch 48 from 3 to 4.
    for (const int count : {1, 8, 24, 40, 48}) {
        ASSERT_TRUE(playUntil([&] { return catches() == count; }));
        EXPECT_EQ(waterStage(), stage) << count;
        playFor(0.1);
        EXPECT_EQ(waterStage(), ++stage) << count;
    }
    ASSERT_TRUE(playUntil([&] { return level->isDecided(); }));
    EXPECT_TRUE(shows("Brains Left: 0"));
    const int beforeTheEnd = catches();
    ASSERT_TRUE(playToWin());
    EXPECT_NEAR(clock(), 82.7, 0.1);
    // Two more brains are caught after the run is decided, and the last check wants them paid as
    // well.
    EXPECT_EQ(catches(), beforeTheEnd + 2);
    EXPECT_GE(catches(), 76);
    EXPECT_EQ(GVStorage::getTotalBrainCount() - fortune, catches());
}

TEST_F(LevelBonus1Test, TheMonsterThrowsOneBrainInARun)
{
    enter();
    const auto thrown = [this] { return std::ssize(look::where(level, [](const Node* node) { return node->tag() == 28378; })); };
    // The second run shows that a restart lets the monster throw again.
    for (int run = 0; run < 2; ++run) {
        const Node* monster = look::first<RiverMonster>(level);
        driver.wait(1.8);
        tap(monster);
        EXPECT_EQ(thrown(), 0) << "it is still rising";
        driver.wait(0.4);
        tap(monster);
        tap(monster);
        EXPECT_EQ(thrown(), 1);
        level->levelRestart();
    }
}

TEST_F(LevelBonus1Test, TheLessonHoldsNoRainAndEndsWithATiltOrARestart)
{
    enter();
    driver.wait(1.1);
    EXPECT_TRUE(showsLesson());
    EXPECT_TRUE(shows("Brains Left: 79"));

    enter();
    driver.tilt({0.2f, 0});
    driver.wait(0.6);
    EXPECT_FALSE(showsLesson());

    // The lean was set on the driver, not by a player, so `letGo` doesn't take it back. Left on,
    // it could end the lesson before the restart does.
    driver.tilt({});
    enter();
    level->levelRestart();
    EXPECT_FALSE(showsLesson());
}

TEST_F(LevelBonus1Test, HomeOnTheCardOpensTheNextLevel)
{
    openCard();
    driver.wait(1);
    choose("Home");
    EXPECT_FALSE(GVStorage::isLevelLocked(2));
    EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 0);
}

TEST_F(LevelBonus1Test, HomeOnThePauseScreenOpensTheNextLevel)
{
    enter();
    driver.wait(0.5);
    pause();
    choose("Home");
    EXPECT_FALSE(GVStorage::isLevelLocked(2));
    EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 0);
}

}
