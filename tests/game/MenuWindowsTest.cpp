/*
 * Checks the title, the map and its shops in three window sizes, picked by the test parameter.
 * Tests set storage before they open a scene, then tap places worked out from its nodes or from
 * the window's size, so that one test serves all three.
 */
#include "MapTest.h"
#include "characters/Level51GVTSide.h"

namespace {

/// What depends on the sizes of pictures, in the narrowest, the usual and the widest window.
class MenuWindowsTest : public MapTest, public testing::WithParamInterface<int> {
protected:
    MenuWindowsTest()
    {
        constexpr Size windows[] = {{1024, 768}, {1334, 750}, {2400, 1080}};
        stage().setWindowSize(windows[GetParam()]);
    }

    // Climbs to the root: one hidden ancestor hides the node, and the null parent above the root
    // ends the climb with true.
    static bool isSeen(const Node* node) { return !node || (node->isVisible() && isSeen(node->parent())); }
    static Rect textInWindow(const std::string& text)
    {
        const Node* label = desktop::nodeWithText(text);
        return {label->pointToWorld({}), label->boundingBox().size()};
    }

    /// Where its mark flashes, at the lowest point of a tap.
    void tapWhereTheHandDoes()
    {
        const auto isTapping = [](const HandCommon* hand) { return isSeen(hand->getTapSprite()); };
        driver.wait(0.6);
        // The first round waits while a mark is seen, the second until one appears, each for 60
        // steps at most. The steps below are thus counted from the start of a flash, not from
        // somewhere within it.
        for (const bool isAwaited : {false, true})
            for (int i = 0; i < 60 && !find<HandCommon>(isTapping) == isAwaited; ++i)
                driver.steps(1);
        driver.steps(4);                        // half of the flash
        const HandCommon* hand = find<HandCommon>(isTapping);
        ASSERT_TRUE(hand);
        driver.tap(hand->pointToWorld(hand->getTapSprite()->position()));
    }
};

TEST_P(MenuWindowsTest, TheHeroReachesTheDailyBrainInOneSwingOfTheSpider)
{
    driver.goToTitle();
    driver.wait(1.5);
    // Each try takes 1.5 s of the swing's 2.
    for (int i = 0; i < 4; ++i) {
        // The two taps and the wait make up the 1.5 s, so the tries begin 0, 1.5, 1 and 0.5 s into
        // the swing, a quarter of it apart.
        driver.tap(find<Level51GVTSide>()->position());
        driver.tap(find<Level51GVTSide>()->position());
        driver.wait(1.35);
    }
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 16);
}

TEST_P(MenuWindowsTest, TheShopsCaptionsStandClearOfTheBank)
{
    GVStorage::setShopActivation(true);
    open();
    const Size window = stage().windowSize();
    driver.tap(Vec2{window.width - 50, window.height - 50});
    // Heights grow upwards, so the caption's lower edge has to lie above the number's upper one.
    EXPECT_GT(textInWindow("Treasures").minY(), textInWindow("15").maxY());
}

TEST_P(MenuWindowsTest, TheShopsHandTapsWhatItAsksFor)
{
    GVStorage::setShopActivation(true);
    GVStorage::setShopIntroPlay(true);
    GVStorage::updateBrainCount(30);
    open();
    tapWhereTheHandDoes();
    for (int i = 0; i < 3; ++i)
        ASSERT_TRUE(driver.tap("Next"));
    tapWhereTheHandDoes();
    ASSERT_TRUE(shows("for 30"));
    tapWhereTheHandDoes();
    driver.wait(2.1);
    ASSERT_TRUE(driver.tap("Next")) << "after the card's description";
    tapWhereTheHandDoes();
    EXPECT_TRUE(shows("Buy this package for 30.00 brains"));
}

TEST_P(MenuWindowsTest, TheLivesShopsHandTapsThePlus)
{
    GVStorage::updateLivesCount(1);
    open();
    tapWhereTheHandDoes();
    EXPECT_TRUE(shows("Congratulations You've found the lives shop!"));
}

INSTANTIATE_TEST_SUITE_P(, MenuWindowsTest, testing::Range(0, 3));

}
