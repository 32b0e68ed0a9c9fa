/*
 * Tests the bar above a running level, with its clock, pause button, lives and found brains, and
 * the bar of stored totals. Both bars are shared instances, so the fixture takes the in-game bar
 * over, resets it and starts its clock. Tests then let time pass through the driver and look at
 * texts, opacities and the number of nodes on the stage, which shows whether an icon was added or
 * has gone.
 */
#include "CustomSprites/GVInGameTopBar.h"
#include "CustomSprites/GVStatsBar.h"
#include "GVSingleton.h"
#include "GVStorage.h"
#include "GameTest.h"
#include "Ink.h"
#include "LifeManager.h"
#include "platform/desktop/Screen.h"

namespace {

using desktop::nodeWithText;

class TopBarTest : public GameTest, public GVInGameTopBarDelegate {
protected:
    TopBarTest()
    {
        GVStorage::initialize();
        stage().show(scene);
        bar = GVInGameTopBar::getInstance(nullptr);
        bar->addToParent(scene);
        bar->setDelegate(this);
        bar->resetTopBar();
        bar->startTime();
    }

    void inGameTopBarPauseButtonSelected() override { ++pauses; }
    void inGameTopBarTimerLimitReached() override
    {
        // The clock is halted by the listener, which keeps it at the end time.
        ++limits;
        bar->stopTime();
    }

    Scene* scene = Scene::create();
    GVInGameTopBar* bar = nullptr;
    int pauses = 0;
    int limits = 0;
};

TEST_F(TopBarTest, TheClockShowsTheTimeSinceTheStart)
{
    driver.wait(75.5);
    EXPECT_TRUE(nodeWithText("01 : 15 : 50"));
    bar->pauseTime();
    driver.wait(5);
    bar->resumeTime();
    driver.wait(1);
    EXPECT_NEAR(bar->setUpdatedTime(), 76.5, 0.01);
}

TEST_F(TopBarTest, ACountdownTurnsRedReportsItsEndAndStopsAtZero)
{
    constexpr Color red{255, 0, 0};
    bar->setupTimerStart(10, TimerCountsDown);
    bar->setupAnimateTimer(5);
    bar->setupEndTime(1);
    // About 5.1 seconds are left after this, still above the 5 at which the colour changes; a
    // second later it is 4.1.
    driver.wait(4.9);
    EXPECT_NE(nodeWithText("00 : 05 : 09")->color(), red);
    driver.wait(1);
    EXPECT_EQ(nodeWithText("00 : 04 : 09")->color(), red);
    driver.wait(10);
    EXPECT_EQ(limits, 1);
    EXPECT_NEAR(bar->currentTime, 1, 0.02);
    // 1 - 3 would be below zero, so the time is held at 0.
    bar->updateTimer(3);
    EXPECT_EQ(bar->currentTime, 0);
}

TEST_F(TopBarTest, ATouchAroundThePauseButtonPausesUntilTheClockStops)
{
    const Size window = stage().windowSize();
    const float side = bar->size().height - 10;
    const Vec2 middle{window.width - 5 - side / 2, bar->position().y + bar->size().height / 2};
    // Distances to the left of the button's middle, in widths of the button. Its own edge lies at
    // 0.5, so 0.9 is a touch beside it that still counts, and 1.1 is too far.
    const struct { float left; int pauses; } cases[] = {{0, 1}, {0.9f, 1}, {1.1f, 0}};
    for (const auto& [left, expected] : cases) {
        pauses = 0;
        driver.tap(middle - Vec2{left * side, 0});
        EXPECT_EQ(pauses, expected) << left;
    }
    pauses = 0;
    bar->pauseTime();
    driver.tap(middle);
    EXPECT_EQ(pauses, 1);
    bar->stopTime();
    driver.tap(middle);
    EXPECT_EQ(pauses, 1);
}

TEST_F(TopBarTest, ItsHeightFollowsTheWindow)
{
    // For one shape of window the height grows with it: 2048 x 1536 gives 120, half of that 60. At
    // the same width of 960 the taller window gets the higher bar, 75 against 62.5.
    const struct { Size window; float height; } cases[] = {
        {{2048, 1536}, 120}, {{1024, 768}, 60}, {{1536, 1024}, 170 / 1.5f}, {{960, 768}, 75}, {{960, 640}, 62.5f},
    };
    for (const auto& [window, height] : cases) {
        stage().setWindowSize(window);
        EXPECT_NEAR(GVInGameTopBar::create()->size().height, height, 0.01) << window.width << " x " << window.height;
    }
}

TEST_F(TopBarTest, EveryBrainCountsAndItsIconGoes)
{
    Sprite* onBar = GVSingleton::createSpriteBrain();
    bar->add(onBar);
    const int nodes = desktop::nodeCount();
    bar->newBrainFound(onBar);
    // These were not on the bar, yet they count: 1 + 3 = 4. The single node that goes is the icon
    // added above.
    for (int i = 0; i < 3; ++i)
        bar->newBrainFound(GVSingleton::createSpriteBrain());
    EXPECT_EQ(bar->brainsFound, 4);
    driver.wait(2.1);
    EXPECT_EQ(desktop::nodeCount(), nodes - 1);
    bar->resetTopBar();
    EXPECT_EQ(bar->brainsFound, 0);
}

TEST_F(TopBarTest, ARowOfBrainsThatALevelHasFadedIsWholeInTheNextRun)
{
    const auto isFaded = [this] { return std::ranges::any_of(bar->children(), [](const Node* box) { return box->opacity() < 255; }); };
    bar->setBrainBarFade(true);
    EXPECT_TRUE(isFaded());
    bar->resetTopBar();
    EXPECT_FALSE(isFaded());
}

TEST_F(TopBarTest, AnIconInFlightDoesNotOutliveItsRun)
{
    const int nodes = desktop::nodeCount();
    const std::function<void()> ends[] = {[this] { bar->resetTopBar(); }, [this] { bar->addToParent(scene); }};
    for (const auto& end : ends) {
        Sprite* icon = GVSingleton::createSpriteBrain();
        bar->add(icon);
        bar->newBrainFound(icon);
        // Half a second falls into the flight, so the icon is still on its way when the run ends.
        driver.wait(0.5);
        end();
        EXPECT_EQ(desktop::nodeCount(), nodes);
    }
}

TEST_F(TopBarTest, TheClockStandsInTheMiddleOfItsBox)
{
    Node* clock = nodeWithText("00 : 00 : 00");
    ASSERT_TRUE(clock);
    const Rect digits = inkOf(clock);
    const float width = clock->parent()->size().width;
    EXPECT_NEAR(digits.minX(), width - digits.maxX(), 3);
    EXPECT_LT(digits.maxX(), 0.95f * width);
}

TEST_F(TopBarTest, ALostLifeShowsHereOnlyWhenALevelTookIt)
{
    LifeManager* lives = LifeManager::getInstance();
    bar->scheduleLivesUpdate();
    const int nodes = desktop::nodeCount();
    lives->incrementLife(-1);
    driver.wait(0.2);
    EXPECT_TRUE(lives->lifeLost);
    EXPECT_EQ(desktop::nodeCount(), nodes);

    // Until a level is marked as lost, the bar leaves lifeLost set. With the mark it clears the
    // flag and adds one node, which is gone again after 2.2 more seconds.
    lives->levelLost = true;
    driver.wait(0.2);
    EXPECT_FALSE(lives->lifeLost);
    EXPECT_EQ(desktop::nodeCount(), nodes + 1);
    driver.wait(2.2);
    EXPECT_EQ(desktop::nodeCount(), nodes);
}

TEST_F(TopBarTest, AnotherMaximumGivesAnotherRow)
{
    const int nodes = desktop::nodeCount();
    LifeManager::getInstance()->setMaxLife(10);
    LifeManager::getInstance()->incrementLife(5);
    bar->refreshNumberOfLives();                // ten lives, and still five icons
    bar->resetInGameBarLives();
    EXPECT_EQ(desktop::nodeCount(), nodes + 5);
}

TEST_F(TopBarTest, AGainedLifeLightsUpWithoutFlicker)
{
    GVStorage::updateLivesCount(2);
    GVLivesRow* row = GVLivesRow::create({0, 0, 300, 60});
    scene->add(row);
    const Node* icon = row->children().at(3);   // the first child is the background
    row->refreshNumberOfLives();
    EXPECT_EQ(icon->opacity(), 100);
    LifeManager::getInstance()->incrementLife(1);
    row->refreshNumberOfLives();
    // The refresh comes after each step and must not start the fade again. The first step may drop
    // the icon from 100 to about 50, which passes because before starts at 0; from there it may
    // climb by 2 a step at most and not fall.
    for (int before = 0; before < 255; before = icon->opacity()) {
        driver.steps(1);
        row->refreshNumberOfLives();
        ASSERT_GE(icon->opacity(), before);
        ASSERT_LE(icon->opacity(), std::max(before, 50) + 2);
    }
}

TEST_F(TopBarTest, TheStatsBarShowsTheStoredTotalsWhileItRuns)
{
    GVStatsBar* stats = GVStatsBar::getInstance();
    stats->addToParent(scene);
    stats->startTimer();
    const struct { int total; const char* text; } cases[] = {{-3, "-3"}, {999999, "999999"}, {1000000, "999999+"}};
    for (const auto& [total, text] : cases) {
        GVStorage::updateCoinCount(total);
        GVStorage::updateBrainCount(7);
        driver.steps(1);
        EXPECT_TRUE(nodeWithText(text)) << text;
        EXPECT_TRUE(nodeWithText("7"));
    }
    // A stopped bar keeps its old text: the 8 appears only after the next start.
    stats->stopUpdate();
    GVStorage::updateBrainCount(8);
    driver.steps(2);
    EXPECT_FALSE(nodeWithText("8"));
    stats->startTimer();
    driver.steps(2);
    EXPECT_TRUE(nodeWithText("8"));
}

}
