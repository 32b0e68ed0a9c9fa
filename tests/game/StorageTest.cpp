/*
 * Checks what the game keeps between runs: the fortune that a first run is given, which levels are
 * open, the best results and a greeting that is shown once. Tests that need the fortune call
 * initialize(), which does not grant it again on a store that is already filled, then change the
 * store through GVStorage and read it back. The next level is taken from the order of the map,
 * where 999 follows 1, not from the number.
 */
#include "GVSingleton.h"
#include "GVStorage.h"
#include "GameTest.h"

namespace {

class StorageTest : public GameTest {};

TEST_F(StorageTest, AFirstRunStartsWithTheBeginnersFortune)
{
    GVStorage::initialize();
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 5);
    EXPECT_EQ(GVStorage::getMaxPossibleLives(), 5);
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 15);
    EXPECT_EQ(GVStorage::getTotalCoinCount(), 30);
    for (int type = 0; type <= 8; ++type)
        EXPECT_EQ(GVStorage::getBoosterCountForType(static_cast<GVBoosterType>(type)), type == 8 ? 0 : 3);
    for (const GVLevelData* level : GVSingleton::getInstance()->levels)
        EXPECT_EQ(GVStorage::isLevelLocked(level->getLevelId()), level->getLevelId() != 1) << level->getLevelId();
    EXPECT_EQ(GVStorage::getRecentUnlockedLevel(), 1);
    EXPECT_EQ(GVStorage::getBonusLevelLockStartTime(), GVStorage::currentTime() - 21600);
    EXPECT_TRUE(GVStorage::getMusicOption() && GVStorage::getSoundOption());
}

TEST_F(StorageTest, ARunThatIsKilledAtOnceWasTheFirstOne)
{
    EXPECT_TRUE(driver.playUntilKilled([] { return true; }));
    // The coins and the lock are changed after the killed run and before the second initialize().
    // 30 + 100 = 130 shows that the killed run had already been given its 30 and that they are not
    // given twice.
    GVStorage::incrementCoinCount(100);
    GVStorage::unlockNextLevel(1);
    GVStorage::initialize();
    EXPECT_EQ(GVStorage::getTotalCoinCount(), 130);
    EXPECT_FALSE(GVStorage::isLevelLocked(999));
    // unlockNextLevel(1) had set this to 999; a new start clears it.
    EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 0);
}

TEST_F(StorageTest, AWinUnlocksTheNextLevelOfTheMap)
{
    GVStorage::initialize();
    GVStorage::unlockNextLevel(1);
    EXPECT_FALSE(GVStorage::isLevelLocked(999));
    EXPECT_EQ(GVStorage::getRecentUnlockedLevel(), 999);
    EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 999);

    // Already open: the hero moves, but nothing is announced.
    GVStorage::setRecentUnlockedLevel(0, false);
    GVStorage::setAutoMoveToNextLevel(0, false);
    GVStorage::unlockNextLevel(1);
    EXPECT_EQ(GVStorage::getRecentUnlockedLevel(), 0);
    EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 999);

    // After the last level, and after one that the map doesn't show, he stays.
    GVStorage::setAutoMoveToNextLevel(0, false);
    GVStorage::unlockNextLevel(GVLevelData::catalogue.back().levelId);
    GVStorage::unlockNextLevel(82);
    EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 0);
}

TEST_F(StorageTest, OnlyBetterResultsAreKept)
{
    // Pairs of a new time and the best one after it, for level 12 throughout, so the order counts.
    // 42 is taken although an unplayed level reads 0, 50 is refused, 30 replaces it.
    const int times[][2] = {{42, 42}, {50, 42}, {30, 30}};
    for (const auto [time, best] : times) {
        GVStorage::updateNewTimeForLevel(time, 12);
        EXPECT_EQ(GVStorage::getBestTimeForLevel(12), best);
    }
    const int counts[][2] = {{3, 3}, {2, 3}, {4, 4}};
    for (const auto [count, best] : counts) {
        GVStorage::updateNumBrainsForLevel(count, 12);
        GVStorage::updateNewCoinsForLevel(count, 12);
        EXPECT_EQ(GVStorage::getNumBrainsForLevel(12), best);
        EXPECT_EQ(GVStorage::getNumCoinsForLevel(12), best);
    }
    EXPECT_EQ(GVStorage::getBestTimeForLevel(1), 0);
}

TEST_F(StorageTest, TheAllLevelsGreetingComesOnlyOnce)
{
    GVStorage::initialize();
    EXPECT_TRUE(GVStorage::getShowAllLevelsUnlockGreeting());
    GVStorage::setBlockViewCongrats(true);
    GVStorage::initialize();
    EXPECT_FALSE(GVStorage::getShowAllLevelsUnlockGreeting());
}

}
