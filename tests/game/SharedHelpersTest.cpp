/*
 * Checks helpers that need no scene: clock texts, names and pictures of goods, sprites for missing
 * files and random integers. Each test calls static functions of GVSingleton and compares the
 * results, mostly at the edges of their ranges.
 */
#include "GVSingleton.h"

#include <gtest/gtest.h>

namespace {

TEST(Texts, TheLevelClockCountsMinutesSecondsAndHundredths)
{
    // The argument is in seconds. Hundredths are cut off, not rounded: 3.07f lies a little below
    // 3.07 and shows 06. Minutes have no upper limit, so 6000 seconds are 100 minutes.
    const std::pair<float, const char*> cases[] = {
        {0.99f, "00 : 00 : 99"}, {3.07f, "00 : 03 : 06"}, {59.9f, "00 : 59 : 90"}, {125.37f, "02 : 05 : 37"}, {6000, "100 : 00 : 00"},
    };
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(GVSingleton::getTimeStringFromMilliSeconds(seconds), text);
}

TEST(Texts, CountdownsCountHoursMinutesAndSeconds)
{
    // 3725 seconds are one hour, two minutes and five seconds. Hours do not turn into days, so
    // 90000 seconds stay 25 hours.
    const std::pair<int, const char*> cases[] = {
        {0, "00 : 00 : 00"}, {60, "00 : 01 : 00"}, {3599, "00 : 59 : 59"}, {3725, "01 : 02 : 05"}, {90000, "25 : 00 : 00"},
    };
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(GVSingleton::getTimeStringFromSeconds(seconds), text);
}

TEST(Texts, UnknownGoodsShowALockedSlotOrNothing)
{
    for (const int type : {-1, 0, 8, 9}) {
        EXPECT_EQ(GVSingleton::getImageNameForBoosterType(static_cast<GVBoosterType>(type)), "IconBoosterLocked.png");
        EXPECT_EQ(GVSingleton::getTitleForBoosterType(static_cast<GVBoosterType>(type)), "");
    }
    EXPECT_EQ(GVSingleton::getImageNameForTreasureType(static_cast<GVTreasureType>(4)), "");
    EXPECT_EQ(GVSingleton::getTitleForTreasurerType(TreasureBrains), "Brain");
}

TEST(Sprites, AMissingPictureShowsAsASquareAndIsNoted)
{
    const Sprite* sprite = GVSingleton::createSpriteWithImageName("Nothing.png");
    EXPECT_GT(sprite->size().width * sprite->size().height, 0);
    EXPECT_EQ(sprite->anchor(), Vec2());
    // The two helpers differ in the anchor, the lower-left corner or the middle, and a missing
    // picture must not change that.
    EXPECT_EQ(GVSingleton::createCenteredSprite("Nothing.png")->anchor(), Vec2(0.5f, 0.5f));
    EXPECT_TRUE(files().missing().contains("Nothing.png"));
}

TEST(Random, IntegersReachBothEndsAndNoFurther)
{
    std::set<int> drawn;
    // With five values to draw from, a thousand draws practically can't miss one by chance.
    for (int i = 0; i < 1000; ++i)
        drawn.insert(GVSingleton::getRandomIntegerBetween(-2, 2));
    EXPECT_EQ(drawn, (std::set{-2, -1, 0, 1, 2}));
    EXPECT_EQ(GVSingleton::getRandomIntegerBetween(3, 3), 3);
    // With the bounds the wrong way round, the first one is returned.
    EXPECT_EQ(GVSingleton::getRandomIntegerBetween(3, 2), 3);
}

}
