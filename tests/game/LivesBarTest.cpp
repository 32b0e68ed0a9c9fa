/*
 * Checks the row of lives above the map: its countdown, its icons, the plus button that leads to
 * the lives shop, and the hint that points there. Tests set up lives through LifeManager or
 * GVStorage, open a map and look at the texts and nodes that result. Since that state is shared
 * and outlasts a map, several tests open the map repeatedly to see that nothing is shown twice or
 * left over.
 */
#include "CustomSprites/GVMenuTopBar.h"
#include "LifeManager.h"
#include "MapTest.h"

namespace {

class LivesBarTest : public MapTest {
protected:
    // Whatever else hangs in the row counts too, so passing effects raise the number for a while.
    static size_t icons() { return find<GVLivesRow>()->childCount() - 1; }      // and its panel
};

TEST_F(LivesBarTest, ItCountsTheLivesAndTheTimeOnEveryMap)
{
    for (int visit = 0; visit < 3; ++visit) {
        // Back to full first, because only a loss from full lives starts a new period; the visit
        // before ended with 4.
        GVStorage::updateLivesCount(5);
        LifeManager::getInstance()->incrementLife(-2);
        open(0.1);
        EXPECT_TRUE(shows("00 : 19 : 59")) << visit;
        // Of 1200 s, 0.1, 1195 and 1 are gone, so 3.9 remain and show as 03. Four more seconds
        // pass the end and turn 3 lives into 4.
        driver.later(1195);
        driver.wait(1);
        EXPECT_TRUE(shows("00 : 00 : 03")) << visit;
        driver.wait(4);
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), 4) << visit;
        driver.goToTitle();
        driver.wait(1);
    }
}

TEST_F(LivesBarTest, ALifeThatWasGivenUpBurstsOnce)
{
    LifeManager::getInstance()->incrementLife(-1);
    LifeManager::getInstance()->lossShowsOnMap = true;
    open(2);
    EXPECT_EQ(icons(), 7u) << "with its copy and the burst";
    driver.wait(0.2);
    EXPECT_EQ(icons(), 5u);
    // Opening the map again must not replay the burst, so the count is 5 at once.
    open(0.1);
    EXPECT_EQ(icons(), 5u);
}

TEST_F(LivesBarTest, ItGrowsWithTheMaximum)
{
    open();
    EXPECT_EQ(icons(), 5u);
    // The maximum has to rise first: 5 + 2 would be refused while it is still 5.
    LifeManager::getInstance()->setMaxLife(7);
    LifeManager::getInstance()->incrementLife(2);
    driver.wait(4);
    EXPECT_EQ(icons(), 7u);
    // More lives than icons: the bar still holds.
    GVStorage::setMaxPossibleLives(10);
    LifeManager::getInstance()->incrementLife(3);
    driver.wait(1);
    EXPECT_EQ(icons(), 7u);
}

TEST_F(LivesBarTest, ThePostsForMoreLivesAreRewardedAsTheLivesShopCloses)
{
    GVStorage::setLivesShopActivation(true);
    // Each pending post adds one to the maximum and one life. With both, 5 - 2 + 2 gives 5 lives
    // of 7; with one and nothing lost, 6 of 6.
    const struct { bool facebook, twitter; int lost, maximum, lives; } cases[] = {{false, false, 1, 5, 4}, {true, false, 0, 6, 6}, {true, true, 2, 7, 5}};
    for (const auto& [facebook, twitter, lost, maximum, lives] : cases) {
        GVStorage::setMaxPossibleLives(5);
        GVStorage::updateLivesCount(5);
        LifeManager::getInstance()->incrementLife(-lost);
        settings().set("rewardPendingFBBottom", facebook);
        settings().set("rewardPendingTWBottom", twitter);
        open();
        driver.tap(plusButton);
        driver.tap("Home");
        driver.wait(0.5);
        EXPECT_FALSE(topOverlay());
        EXPECT_EQ(GVStorage::getMaxPossibleLives(), maximum);
        EXPECT_EQ(GVStorage::getTotalRemainingLives(), lives);
        // Two rewards at once still add a single glow: 7 icons and 1.
        EXPECT_EQ(icons(), static_cast<size_t>(maximum) + (facebook ? 1 : 0)) << "and the glow of the new one";
    }
}

TEST_F(LivesBarTest, TheLivesShopIsPointedAtUntilItsFirstVisit)
{
    LifeManager::getInstance()->incrementLife(-4);
    open();
    EXPECT_TRUE(shows("Low on Energy? Get a Boost!"));
    // Counted before the taps, as the measure for the second opening.
    const int nodes = desktop::nodeCount();
    // While the hint shows, neither a level nor the tap near the corner may leave the map.
    tapLevel(1);
    driver.tap(Vec2{50, 690});
    EXPECT_FALSE(shows("Loading..."));
    EXPECT_EQ(desktop::className(stage().scene()), "GVMainMenuMap");
    open();
    EXPECT_EQ(desktop::nodeCount(), nodes) << "a second hint takes the place of the first";
}

TEST_F(LivesBarTest, ThePulsingPlusIsHitWhereverItShows)
{
    LifeManager::getInstance()->incrementLife(-4);
    open();
    // Picked by its parent, since the map holds other buttons too.
    const auto* plus = find<GVButton>([](const GVButton* button) { return button->parent() == find<GVMenuTopBar>(); });
    while (plus->scale() < 1.4f)
        driver.steps(1);
    const Rect shown = plus->boundingBox();
    // Two units inside the corner of the enlarged button, so the area that takes the tap has to
    // grow with the scale.
    driver.tap(plus->parent()->pointToWorld({shown.maxX() - 2, shown.maxY() - 2}));
    EXPECT_TRUE(shows("Congratulations You've found the lives shop!"));
}

TEST_F(LivesBarTest, AfterTheFirstVisitToTheShopOnlyThePlusIsBright)
{
    GVStorage::setShopActivation(true);
    GVStorage::setShopIntroPlay(true);
    LifeManager::getInstance()->incrementLife(-4);
    open();
    driver.tap(shopButton);
    GVStorage::setShopIntroPlay(false);
    find<GVMainMenuMap>()->shopScreenCancelButtonPressed();
    driver.wait(1);
    EXPECT_TRUE(shows("Low on Energy? Get a Boost!"));
    // A lower z puts the navigation bar beneath the top bar while the hint is up.
    EXPECT_LT(find<GVTopNavBar>()->z(), find<GVMenuTopBar>()->z());
}

TEST_F(LivesBarTest, TwentyRoundsLeaveNothingBehind)
{
    int nodes[2] = {};
    int listeners = 0;
    int objects = 0;
    for (int round = 0; round < 20; ++round) {
        driver.goToTitle();
        driver.wait(1.6);
        nodes[0] = desktop::nodeCount();
        driver.tap("Play");
        driver.wait(1.8);
        // The baseline is the second round, when things created once on the first visit already
        // exist.
        if (round == 1) {
            nodes[1] = desktop::nodeCount();
            listeners = input().listenerCount();
            objects = liveObjects();
        }
        driver.pressBack();
        driver.steps(2);
        EXPECT_EQ(desktop::className(stage().scene()), "GVMainMenu");
        EXPECT_FALSE(stage().hasQuit());
    }
    // The same waits as in the loop, so the counts are compared at the same point of the
    // animations. Nodes and listeners must match exactly; live objects may also have become fewer.
    driver.wait(1.6);
    driver.tap("Play");
    driver.wait(1.8);
    EXPECT_EQ(desktop::nodeCount(), nodes[1]);
    EXPECT_EQ(input().listenerCount(), listeners);
    EXPECT_LE(liveObjects(), objects);
}

}
