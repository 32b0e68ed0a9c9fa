/*
 * Drives the life manager against a clock that the tests move themselves, then reads the outcome
 * from storage and from the manager's public fields. A helper stores a life count and the start of
 * a period, lets time pass and hands over a new manager; nothing regenerates until runTiming is
 * called. Lives and the period's start sit in GVStorage, while livesChanged sits in a shared
 * singleton, so both outlive a manager.
 */
#include "GVSingleton.h"
#include "GVStorage.h"
#include "GameTest.h"
#include "LifeManager.h"

namespace {

class LifeManagerTest : public GameTest {
protected:
    LifeManagerTest() { GVStorage::initialize(); }

    /// A manager whose period began so many seconds ago.
    LifeManager managerAfter(double seconds, int lives)
    {
        GVStorage::updateLivesCount(lives);
        // The start is stamped before the clock moves; the other way round, no time would have
        // passed.
        GVStorage::setLastLifeTime(GVStorage::currentTime());
        driver.later(seconds);
        return {};
    }
};

TEST_F(LifeManagerTest, ALifeComesBackForEveryPeriodThatIsMoreThanOver)
{
    // A period is 1200 s and has to be exceeded: 1200 s brings nothing, 2400 s one life, 3700 s
    // three. Gains stop at 5, even after 3e9 s, which no signed 32-bit count of seconds can hold,
    // yet a count already at 7 is not cut down.
    const struct { int lives; double seconds; int after; } cases[] = {
        {3, 1199, 3}, {3, 1200, 3}, {3, 1300, 4}, {1, 2400, 2}, {1, 3700, 4}, {4, 10000, 5}, {0, 3e9, 5}, {5, 10000, 5}, {7, 10000, 7},
    };
    for (const auto& [lives, seconds, after] : cases) {
        LifeManager manager = managerAfter(seconds, lives);
        manager.runTiming(0);
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), after) << lives << " lives after " << seconds << " s";
    }
}

TEST_F(LifeManagerTest, TheRestOfAPeriodIsLostWhenALifeComes)
{
    // The 100 s beyond the first period are dropped: ten seconds later 1190 remain, not 1090.
    LifeManager manager = managerAfter(1300, 3);
    manager.runTiming(0);
    driver.later(10);
    manager.runTiming(0);
    EXPECT_EQ(manager.remainingSeconds, 1190);
    EXPECT_EQ(GVStorage::getLastLifeTime(), GVStorage::currentTime() - 10);
}

TEST_F(LifeManagerTest, AClockThatWasSetBackStartsThePeriodAgain)
{
    LifeManager manager = managerAfter(-1e6, 3);
    manager.runTiming(0);
    EXPECT_EQ(manager.remainingSeconds, 1200);
    EXPECT_EQ(GVStorage::getLastLifeTime(), GVStorage::currentTime());
}

TEST_F(LifeManagerTest, APeriodSurvivesTheYear2038)
{
    // In microseconds; 2.5e9 s lies past 2147483647, the last second a signed 32-bit time can
    // hold.
    setWallTime(2'500'000'000LL * 1'000'000);
    LifeManager manager = managerAfter(100, 3);
    manager.runTiming(0);
    EXPECT_EQ(manager.remainingSeconds, 1100);
}

TEST_F(LifeManagerTest, OnlyTheFirstLossFromFullLivesStartsThePeriod)
{
    LifeManager manager = managerAfter(600, 5);
    manager.incrementLife(-1);
    const double started = GVStorage::currentTime();
    EXPECT_EQ(GVStorage::getLastLifeTime(), started);
    driver.later(100);
    manager.incrementLife(-1);
    EXPECT_EQ(GVStorage::getLastLifeTime(), started);
    manager.runTiming(0);
    EXPECT_EQ(manager.remainingSeconds, 1100);
}

TEST_F(LifeManagerTest, AChangeBeyondTheBoundsChangesNothing)
{
    // A change that would leave the range is refused whole, not clamped: 4 + 2 stays 4, and 7 - 1
    // stays 7 because 6 is still above 5. A change of 0 counts as accepted and sets livesChanged,
    // but not lifeLost.
    const struct { int lives; int change; int after; } cases[] = {
        {0, -1, 0}, {5, 1, 5}, {4, 2, 4}, {4, 1, 5}, {7, -1, 7}, {6, -1, 5}, {3, 0, 3},
    };
    for (const auto& [lives, change, after] : cases) {
        LifeManager manager = managerAfter(0, lives);
        // The singleton keeps this flag from the case before, whereas lifeLost starts afresh with
        // each manager.
        GVSingleton::getInstance()->livesChanged = false;
        manager.incrementLife(change);
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), after) << lives << " lives and " << change;
        EXPECT_EQ(GVSingleton::getInstance()->livesChanged, after == lives + change);
        EXPECT_EQ(manager.lifeLost, change < 0 && after != lives);
    }
}

TEST_F(LifeManagerTest, TheMaximumGrowsToTen)
{
    LifeManager manager;
    manager.setMaxLife(11);
    EXPECT_EQ(manager.getMaxLife(), 5);
    EXPECT_FALSE(manager.maxLivesChanged);
    manager.setMaxLife(10);
    manager.addAllLives();
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 10);
}

}
