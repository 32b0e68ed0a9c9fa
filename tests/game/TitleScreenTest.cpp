/*
 * Drives the title screen with taps and a clock that the tests can move: the hero's double jump to
 * the spider that gives a brain once a day, the two sound switches, the back key and a list of
 * levels. open() has to come before jumpTwice(), as the hero must have landed. What the screen
 * changes is read back from GVStorage, the sound and the stage.
 */
#include "GVMainMenu.h"
#include "GVStorage.h"
#include "GameTest.h"
#include "SceneTable.h"
#include "characters/Level51GVTSide.h"
#include "platform/desktop/Screen.h"

namespace {

class TitleScreenTest : public GameTest {
protected:
    TitleScreenTest() { GVStorage::initialize(); }

    /// The hero has landed.
    void open()
    {
        driver.goToTitle();
        driver.wait(1.5);
    }

    /// High enough for the spider.
    void jumpTwice()
    {
        const Vec2 hero{0.35f * stage().windowSize().width, 0.35f * stage().windowSize().height};
        driver.tap(hero);
        driver.tap(hero);
        driver.wait(2);
    }
};

TEST_F(TitleScreenTest, TheSpiderGivesABrainADay)
{
    // A day is 86400 seconds. Opening and jumping take 3.5 seconds, so 86390 stays short of it,
    // and 86401 is past it. A start 1000 seconds in the future gives nothing either.
    const struct { double secondsAgo; int brains; } cases[] = {{86390, 15}, {86401, 16}, {-1000, 15}};
    for (const auto& [secondsAgo, brains] : cases) {
        GVStorage::updateBrainCount(15);
        GVStorage::setBonusBrainLockStartTime(GVStorage::currentTime() - secondsAgo);
        open();
        jumpTwice();
        EXPECT_EQ(GVStorage::getTotalBrainCount(), brains) << secondsAgo;
    }
    // With no start time the brain is given at once, 15 + 1 = 16, and the second double jump falls
    // into the new lock.
    GVStorage::setBonusBrainLockStartTime(0);
    open();
    jumpTwice();
    jumpTwice();
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 16);
    driver.later(86400);
    jumpTwice();
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 17) << "without leaving the screen";
}

TEST_F(TitleScreenTest, ABrainOnItsWayIsNotLostWithTheScreen)
{
    GVStorage::setMapVideoPlayed(true);
    open();
    const Vec2 hero{0.35f * stage().windowSize().width, 0.35f * stage().windowSize().height};
    driver.tap(hero);
    driver.tap(hero);
    // Runs up to the step in which the lock is set; the brain itself is not credited yet, as the
    // 15 below shows. The bound ends the loop if the spider is missed.
    for (int i = 0; i < 60 && GVStorage::getBonusBrainLockStartTime() == 0; ++i)
        driver.steps(1);
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 15);
    driver.tap("Play");
    driver.steps(2);
    EXPECT_EQ(desktop::className(stage().scene()), "GVMainMenuMap");
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 16);
}

TEST_F(TitleScreenTest, TheSwitchesActAndStay)
{
    const Size window = stage().windowSize();
    const float y = 0.07f * window.height;
    const Vec2 music{0.04f * window.width, y};
    const Vec2 sounds{0.13f * window.width, y};
    open();
    EXPECT_EQ(sound().music(), "Common-BGM-river.mp3");
    driver.tap(music);
    driver.tap(sounds);
    EXPECT_EQ(sound().music(), "");
    open();
    EXPECT_EQ(sound().music(), "");
    sound().takeEffects();
    // Sounds go on first, so that both taps are heard: two effects.
    driver.tap(sounds);
    driver.tap(music);
    EXPECT_EQ(sound().takeEffects().size(), 2u);
    EXPECT_EQ(sound().music(), "Common-BGM-river.mp3");
}

TEST_F(TitleScreenTest, TheBackKeyEndsTheGame)
{
    open();
    EXPECT_FALSE(stage().hasQuit());
    driver.pressBack();
    driver.steps(1);
    EXPECT_TRUE(stage().hasQuit());
}

TEST_F(TitleScreenTest, AListOfAllLevelsScrollsAndOpensTheTappedOne)
{
    struct Chooser : GVMenuLevelScrollerDelegate {
        void menuLevelScrollerSelectedLevel(int level) override { levels.push_back(level); }
        std::vector<int> levels;
    } chooser;
    auto* scene = Scene::create();
    stage().show(scene);
    auto* scroller = GVMenuLevelScroller::createWithRect({100, 0, 600, 500});
    scroller->delegate = &chooser;
    scene->add(scroller);
    driver.steps(1);

    driver.tap(Vec2{200, 400});
    driver.tap(Vec2{500, 400});
    // A drag by 300 must scroll and not choose, so three levels are reported in the end, not four.
    driver.press({200, 100});
    driver.drag({200, 400});
    driver.steps(1);
    driver.release({200, 400});
    driver.wait(3);
    driver.tap(Vec2{200, 400});
    ASSERT_EQ(chooser.levels.size(), 3u);
    EXPECT_EQ(chooser.levels[0], 1);
    EXPECT_EQ(chooser.levels[1], 999);
    EXPECT_GT(chooser.levels[2], 2);
}

}
