/*
 * Puts flying, swimming and collectable actors through simulated time and checks where they stand,
 * how large their boxes are and what shows of them. A case enters an actor, starts or stops an
 * animation, lets the driver pass a known span and then compares. The expected values belong to
 * that very moment, so a changed delay, period or blink rate in an actor shifts them.
 */
#include "RigTest.h"
#include "actors/Alligator.h"
#include "actors/BeeMonster.h"
#include "actors/BirdMonster.h"
#include "actors/Bush.h"
#include "actors/CoinTop.h"

namespace {

class EnemiesAndPickupsTest : public RigTest {
protected:
    /// How often the node vanishes in 1.2 s.
    int blinks(const Node* node)
    {
        // Only a change from visible to hidden counts, so a blink cut off at the end of the span
        // is left out. At 60 steps a second the 72 steps are 1.2 s, which have then passed for the
        // whole scene.
        int times = 0;
        for (int i = 0; i < 72; ++i) {
            const bool before = node->isVisible();
            driver.steps(1);
            times += before && !node->isVisible();
        }
        return times;
    }
};

TEST_F(EnemiesAndPickupsTest, ABirdTakesOffAfterItsDelayAndBobsInItsPeriod)
{
    // The bird peaks at 20 after half a period and is back at 0 after a whole one. A period of 0
    // or less acts as 0.8 s, hence the peak at 0.4 s. With delay 1.5 and period 2 the peak comes
    // at 1.5 + 1 = 2.5 s.
    const struct { float delay, period; double seconds; float height; } cases[] = {
        {0, 0, 0.4, 20}, {0, 0, 0.8, 0}, {-1, -1, 0.4, 20}, {1.5f, 2, 1.5, 0}, {1.5f, 2, 2.5, 20}, {2, 0, 2.4, 20},
    };
    for (const auto& [delay, period, seconds, height] : cases) {
        auto* bird = enter<BirdMonster>(BirdMonster::red);
        bird->animateFlying(delay, period);
        driver.wait(seconds);
        EXPECT_NEAR(bird->position().y, height, 1.5) << delay << ' ' << period << ' ' << seconds;
    }

    auto* bird = enter<BirdMonster>(BirdMonster::blue);
    bird->animateFlying(1, 0.5f);
    bird->reset();
    // The first peak would fall at 1 + 0.5 / 2 = 1.25 s, so a flight that outlived the reset would
    // show here.
    driver.wait(1.25);
    EXPECT_EQ(bird->position().y, 0);
}

TEST_F(EnemiesAndPickupsTest, TheBoostersShowOnABirdUntilTheyEnd)
{
    auto* bird = enter<BirdMonster>(BirdMonster::red);
    const Rect bare = bird->getBoundingBoxBird();
    bird->animatePotion(10);
    bird->animatePotion(10);
    EXPECT_EQ(shown(bird).size(), 6u);
    EXPECT_GT(bird->getBoundingBoxBird().height, bare.height);

    bird->potionFaster();
    // The box is bare again as soon as the faster blinking begins, though the white pictures still
    // come and go.
    EXPECT_EQ(bird->getBoundingBoxBird(), bare);
    const Node* wing = part(bird, "Common-redbird_leftwing.png");
    const Node* whiteWing = part(bird, "Common-redbird_leftwing_white.png");
    EXPECT_EQ(blinks(whiteWing), 4);
    bird->stopAnimateShield();
    EXPECT_EQ(shown(bird).size(), 5u);
    bird->animateShield();
    bird->animateFlying();
    EXPECT_EQ(blinks(whiteWing), 2);
    EXPECT_NE(wing->rotation(), 0);
    EXPECT_EQ(whiteWing->rotation(), wing->rotation());
    bird->stopAnimateShield();
    EXPECT_EQ(blinks(whiteWing), 0);
    EXPECT_EQ(shown(bird).size(), 5u);
}

TEST_F(EnemiesAndPickupsTest, ABeeIsHitAtItsBodyOnly)
{
    auto* bee = enter<BeeMonster>();
    bee->setPosition(300, 400);
    bee->setupInitialScale(1000);
    const Rect box = bee->getBoundingBox();
    EXPECT_FLOAT_EQ(box.width, 120);
    EXPECT_EQ(box.center(), Vec2(300, 400));
    bee->animateFlying(0, 1);
    driver.wait(0.3);
    EXPECT_EQ(bee->getBoundingBox(), box);
}

TEST_F(EnemiesAndPickupsTest, AnAlligatorBlinksFasterInThePotionsLastQuarter)
{
    // The first count takes 1.2 s and the wait 5 s, so the second count runs from 6.2 s to 7.4 s,
    // inside the last quarter of 8 s, which begins at 6 s.
    const struct { std::function<void(Alligator&)> meanwhile; int blinksAtTheEnd; } cases[] = {
        {[](Alligator&) {}, 4},
        {&Alligator::animateShield, 2},
        {&Alligator::stopAnimatePotion, 0},
        {&Alligator::reset, 0},
    };
    for (const auto& [meanwhile, blinksAtTheEnd] : cases) {
        auto* gator = enter<Alligator>();
        const Node* white = part(gator, "Common-alligator0_white.png");
        gator->animatePotion(8);
        EXPECT_EQ(blinks(white), 2);
        meanwhile(*gator);
        driver.wait(5);
        EXPECT_EQ(blinks(white), blinksAtTheEnd);
    }
}

TEST_F(EnemiesAndPickupsTest, AnAlligatorIsMeasuredByItsClosedHeadWhateverItDoes)
{
    auto* gator = enter<Alligator>();
    gator->setupInitialScale(1000);
    gator->setPosition(500, 300);
    gator->setupHeadUnderWater();
    const Rect box = gator->getGatorBoundingBox();
    EXPECT_FLOAT_EQ(box.width, 150);
    // The box lies about the gator's own origin, so the position 500, 300 does not enter into it,
    // but the rotation does.
    EXPECT_EQ(box.center(), Vec2());
    gator->setRotation(90);
    EXPECT_FLOAT_EQ(gator->getGatorBoundingBox().height, 150);
}

TEST_F(EnemiesAndPickupsTest, ABlastGoesOffOnceAtATime)
{
    auto* gator = enter<Alligator>();
    gator->playBangAnimation();
    gator->playBangAnimation();
    EXPECT_EQ(gator->childCount(), 4u);
    driver.wait(0.3);
    EXPECT_EQ(gator->childCount(), 3u);
}

TEST_F(EnemiesAndPickupsTest, ACoinIsDrawnAtTheCornerOfItsBox)
{
    auto* coin = enter<CoinTop>();
    coin->setupInitialScale(1000);
    coin->setPosition(400, 200);
    const Rect box = coin->boundingBox();
    EXPECT_FLOAT_EQ(box.width, 70);
    EXPECT_FLOAT_EQ(box.midX(), 400);
    EXPECT_EQ(coin->pointToWorld(coin->children()[0]->position()), box.origin());
}

TEST_F(EnemiesAndPickupsTest, ABushGrowsInThreeSteps)
{
    auto* bush = enter<Bush>(Bush::green);
    bush->setPosition(100, 100);
    EXPECT_EQ(bush->getActualBushBoundingBox(), Rect(100, 100, 0, 0));
    float width = 0;
    // The third call reports that the bush is full. A further call says so again and leaves the
    // width alone.
    for (const bool last : {false, false, true}) {
        EXPECT_EQ(bush->growBush(), last);
        driver.wait(0.5);
        const Rect box = bush->getActualBushBoundingBox();
        EXPECT_GT(box.width, width);
        EXPECT_EQ(box.center(), Vec2(100, 100));
        width = box.width;
    }
    EXPECT_EQ(width, bush->getFullyGrownBushBoundingBox().width);
    EXPECT_TRUE(bush->growBush());
    EXPECT_EQ(bush->getActualBushBoundingBox().width, width);
}

}
