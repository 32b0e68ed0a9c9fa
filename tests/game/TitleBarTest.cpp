/*
 * Puts a bar with two buttons into a scene, taps at fixed points and compares which buttons were
 * reported. The fixture is the bar's delegate and adds a word to told for each report, so both
 * number and order can be checked.
 */
#include "CustomSprites/GVTopNavBar.h"
#include "ScreenTest.h"

namespace {

class TitleBarTest : public ScreenTest, public GVTopNavBarDelegate {
protected:
    TitleBarTest()
    {
        bar->delegate = this;
        bar->addLeftButtonWithImageName("MenuMap_Back.png");
        bar->addRightButtonWithImageName("IconShop.png", true);
        bar->show();
        scene->add(bar);
    }
    void topNavBarLeftButtonSelected() override { told.push_back("left"); }
    void topNavBarRightButtonSelected() override { told.push_back("right"); }

    GVTopNavBar* bar = GVTopNavBar::create();
    const Vec2 left{55, 694};
    const Vec2 right{1268, 694};
};

TEST_F(TitleBarTest, AHiddenButtonTakesNoTaps)
{
    bar->hideRightButton();
    driver.tap(right);
    driver.tap(left);
    bar->showRightButton();
    driver.tap(right);
    EXPECT_EQ(told, (Told{"left", "right"}));
    bar->hide();
    driver.tap(left);
    EXPECT_EQ(told.size(), 2u);
}

TEST_F(TitleBarTest, TheWayIntoTheShopShowsUntilItIsTaken)
{
    const size_t nodes = bar->childCount();
    bar->viewShopTutorial();
    bar->viewShopTutorial();                    // a map that is shown again
    driver.wait(1);
    driver.tap(left);
    EXPECT_TRUE(shows("Good Job! You've Found The Shop"));
    // The hint was asked for twice, yet one tap on the shop button removes all of it; the left
    // button had left it standing.
    driver.tap(right);
    EXPECT_EQ(bar->childCount(), nodes);
    EXPECT_EQ(told, (Told{"left", "right"}));
}

}
