/*
 * Plays the cave level by swipes and counted steps and compares its state with fixed numbers. A
 * test enters the level, with or without a booster, hangs the two rocks where it needs them and
 * lets time pass. Without a booster the lesson comes first, and the rocks stand still until a
 * swipe down and then one to the right, which passTheLesson() gives. The rocks are shared state:
 * pace() and hangRocksAt() move both of them, and pace() and wheelsTurn() let steps go by, so it
 * matters where they stand among the other calls.
 */
#include "actors/BrainsCommon.h"
#include "actors/CoinTop.h"
#include "levels/Level31/Level31.h"
#include "tests/engine/TemporaryFolder.h"
#include "tests/levels/LevelFixture.h"

#include <fstream>

namespace {

class Level31Test : public LevelTest<Level31> {
protected:
    static constexpr Vec2 start{800, 450}, right{100, 0}, down{0, -100};
    static constexpr float slotWidth = 344.15f;

    void flick(Vec2 way) { swipe(start, way, 1); }
    // Index 0 or 1. The index does not tell which of the two is nearer to him.
    Node* rock(int index) const { return level->hangingRocks()[index].rock; }
    const Node* arrow() const { return look::showing(level, "Level73Arrow.png"); }
    bool glows() const { return level->mox()->child(399965307); }
    bool wheelsTurn()
    {
        const Node* wheel = level->train()[2]->leftWheel;
        const float before = wheel->rotation();
        driver.steps(2);
        return wheel->rotation() != before;
    }
    // Points that a rock travels to the left in one step. Both are hung far away first so that
    // neither can hit him meanwhile, and they stay there: a test that needs a rock near him must
    // hang it again afterwards.
    float pace()
    {
        hangRocksAt(5000, 9000);
        driver.steps(1);
        return 5000 - rock(0)->position().x;
    }
    void hangRocksAt(float first, float second)
    {
        rock(0)->setX(first);
        rock(1)->setX(second);
    }
    void passTheLesson()
    {
        flick(down);
        flick(right);
        driver.wait(0.5);
    }
};

TEST_F(Level31Test, TheCaveWaitsForASwipeDownAndThenOneToTheRight)
{
    enter();
    const Node* firstCar = level->train()[2];
    flick(right);
    flick({0, -66});                            // too short
    // The lesson accepts no jump before the duck, so the car keeps its place and the arrow still
    // points down, at 90 degrees.
    EXPECT_EQ(level->train()[2], firstCar);
    EXPECT_EQ(arrow()->rotation(), 90);
    flick(down);
    EXPECT_EQ(arrow()->rotation(), 0);
    picture("duck");
    EXPECT_EQ(pace(), 0);
    EXPECT_FALSE(wheelsTurn());

    flick({70, -300});                          // sideways counts first
    // A jump moves the train on by one slot: the car from place 2 is now at place 1.
    EXPECT_EQ(level->train()[1], firstCar);
    EXPECT_FALSE(arrow());
    EXPECT_EQ(pace(), 18);
    EXPECT_TRUE(wheelsTurn());
}

TEST_F(Level31Test, ASwipeBelongsToItsFirstFingerAndCountsOnce)
{
    enter(BoosterPotion);
    EXPECT_TRUE(wheelsTurn()) << "also without the lesson";
    forgetSounds();
    driver.press(start);
    // The second finger goes 100 points to the right, enough for a jump, but the first one is
    // still down and owns the swipe.
    driver.press({1200, 450}, 1);
    driver.drag({1300, 450}, 1);
    driver.steps(2);
    EXPECT_EQ(timesHeard("jump2.mp3"), 0);
    // Three pieces of 100 points would each be long enough alone. One sound shows that a finger
    // has to lift before it can swipe again.
    for (int i = 1; i <= 3; ++i) {
        driver.drag(start + right * i);
        driver.steps(1);
    }
    EXPECT_EQ(timesHeard("jump2.mp3"), 1);
}

TEST_F(Level31Test, ARockHitsUnlessHeHasJustDucked)
{
    // Rocks come 18 points a step, 60 steps a second, and a duck lasts between 0.9 and 1.2
    // seconds, or 972 to 1296 points. A rock from 1350 is thus at 378 or less when he rises and
    // has passed him. One from 1600 is still between 304 and 628 and hits him. A jump is no help
    // against a rock at 800.
    const struct { float rockX; Vec2 swipe; bool isLost; } cases[] = {
        {800, {}, true}, {800, right, true}, {800, down, false}, {1350, down, false}, {1600, down, true},
    };
    for (const auto& [rockX, way, isLost] : cases) {
        enter();
        passTheLesson();
        hangRocksAt(rockX, 9000);
        flick(way);
        driver.wait(1.3);
        // The name from the table hides the fixture's method, so the call needs this->.
        EXPECT_EQ(this->isLost(), isLost) << rockX << " after " << way.x << ", " << way.y;
    }
}

TEST_F(Level31Test, QuickSwipesLeaveEverythingOnItsSlot)
{
    enter(BoosterPotion);
    const Vec2 spot = level->mox()->position();
    level->protect(100);
    int items = 0;
    for (int round = 0; round < 12; ++round) {
        // The swipes follow each other after two steps, long before a jump has ended. The second
        // of waiting below lets everything come to rest before it is measured.
        for (int i = 0; i < 5; ++i) {
            flick(right);
            driver.steps(2);
        }
        driver.wait(1);
        EXPECT_LT(level->mox()->position().distance(spot), 0.1f);
        for (int slot = 0; slot < Level31::carCount; ++slot) {
            const Level31Car* car = level->train()[slot];
            // Slot 1 is at x 0, so the slots begin at -344.15, 0, 344.15 and so on. Wheels are
            // nodes of their own and must keep their distance to the car.
            EXPECT_NEAR(car->position().x, (slot - 1) * slotWidth, 0.1);
            EXPECT_NEAR(car->leftWheel->position().x - car->position().x, 60.8, 0.1);
            EXPECT_NEAR(car->rightWheel->position().x - car->position().x, 243.3, 0.1);
        }
        for (const Node* coin : look::all<CoinTop>(level)) {
            // The tag of a coin or brain is its slot. A coin with tag 2 belongs at 344.15 + 222.1
            // = 566.25.
            EXPECT_NEAR(coin->position().x, (coin->tag() - 1) * slotWidth + 222.1, 0.2);
            ++items;
        }
        for (const Node* brain : look::all<BrainsCommon>(level)) {
            // Brains with the passing name are not bound to a slot.
            if (brain->name() != GVLevel::passingName) {
                EXPECT_NEAR(brain->position().x, (brain->tag() - 1) * slotWidth + 152.1, 0.1);
            }
        }
    }
    // Without this the test would also pass if no coin had ever been there to measure.
    EXPECT_GT(items, 3);
}

TEST_F(Level31Test, BrainsComeAtFourNineAndFourteenCoinsAndTwentySendTheTrainOff)
{
    enter();
    std::vector<int> coinsAtBrains;
    Kept<Node> lastBrain;
    ASSERT_TRUE(playUntil([&] {
        for (Node* brain : look::all<BrainsCommon>(level)) {
            // A new brain is noticed in slot 6 and stays there for many steps, so it is compared
            // with the last one. Keeping that one alive also prevents a later brain from getting
            // the same address and being taken for it.
            if (brain->tag() == 6 && brain != lastBrain) {
                lastBrain = brain;
                coinsAtBrains.push_back(level->coinCount());
            }
        }
        return level->isDecided();
    }));
    letGo();
    EXPECT_EQ(coinsAtBrains, (std::vector{4, 9, 14}));
    EXPECT_EQ(level->coinCount(), 20);

    driver.wait(2);
    EXPECT_TRUE(shows("Coins Left: 0"));
    // The train has left its slot by about 500 points, and he rides along, 42 points from the
    // car's origin.
    EXPECT_NEAR(level->train()[2]->position().x, slotWidth + 500, 20);
    EXPECT_NEAR(level->mox()->position().x - level->train()[2]->position().x, 42, 1);
    // The win comes between 4.4 and 4.6 seconds after the decision.
    driver.wait(2.4);
    EXPECT_FALSE(isWon());
    driver.wait(0.2);
    EXPECT_TRUE(isWon());
}

TEST_F(Level31Test, AShieldLastsThroughOneRockWithOneSoundAndTheMusicOn)
{
    enter(BoosterShield);
    EXPECT_TRUE(glows());
    forgetSounds();
    hangRocksAt(700, 1200);
    // The glow goes at the hit, while the shield itself holds some steps longer. Otherwise the
    // same rock, still over him, would hit him again in the next step.
    driver.steps(8);
    picture("hit");
    EXPECT_TRUE(level->isShieldActive);
    EXPECT_FALSE(glows());
    driver.steps(10);
    EXPECT_FALSE(level->isShieldActive || level->isDecided());
    EXPECT_EQ(timesHeard("lvl31_hitobstacle.mp3"), 1);
    EXPECT_NE(sound().music(), "");
    // The second rock hangs 500 points behind the first, about 28 steps. By then the shield is
    // gone.
    driver.wait(0.5);
    EXPECT_TRUE(isLost());
}

TEST_F(Level31Test, ARocketJumpsForHalfTheMissingCoinsAndProtectsASecondLonger)
{
    enter(BoosterRocket);
    flick(down);
    EXPECT_EQ(level->mox()->position().y, 150) << "it cannot be steered";
    driver.wait(2);
    picture("rocket");
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    EXPECT_EQ(level->coinCount(), 10);
    // In one second the rocks travel 1080 points: the first passes him under the remaining
    // protection, the second is still at 720. After 0.3 seconds more it is at 396 and has hit him.
    hangRocksAt(1100, 1800);
    driver.wait(1);
    EXPECT_FALSE(level->isDecided());
    driver.wait(0.3);
    EXPECT_TRUE(isLost());
}

TEST_F(Level31Test, AHintFreezesPlayForASecondAndShowsTheDuckForEitherRock)
{
    // The nearest rock ahead decides, whichever index it has. In the last case one has already
    // passed him and the other is far away, so the arrow tells him to jump.
    const struct { float first, second, degrees; } cases[] = {{1300, 5000, 90}, {5000, 1300, 90}, {300, 2500, 0}};
    enter(BoosterPotion);
    for (const auto& [first, second, degrees] : cases) {
        hangRocksAt(first, second);
        driver.steps(1);
        level->addBoosterToLevel(BoosterHint);
        const float x = rock(0)->position().x, time = clock();
        driver.wait(0.9);
        EXPECT_EQ(arrow()->rotation(), degrees);
        EXPECT_EQ(rock(0)->position().x, x);
        EXPECT_EQ(clock(), time);
        EXPECT_FALSE(glows());
        driver.wait(0.2);
        EXPECT_FALSE(arrow() || level->isHintActive);
        EXPECT_NE(rock(0)->position().x, x);
        EXPECT_GT(clock(), time);
    }

    level->addBoosterToLevel(BoosterRocket);
    driver.wait(0.5);                           // in its first jump
    // A hint taken in the air waits: the arrow comes between 0.2 and 0.4 seconds later.
    level->addBoosterToLevel(BoosterHint);
    driver.wait(0.2);
    EXPECT_FALSE(arrow());
    driver.wait(0.2);
    EXPECT_TRUE(arrow());
}

TEST_F(Level31Test, AHintWaitsForNoLandingUnderARock)
{
    enter(BoosterPotion);
    hangRocksAt(1300, 9000);
    flick(right);
    take(BoosterHint);
    // Here the arrow is up at once although he has just jumped, since a rock is near. Waiting for
    // the landing would leave no time to duck.
    ASSERT_TRUE(arrow());
    EXPECT_EQ(arrow()->rotation(), 90);
}

TEST_F(Level31Test, WhoObeysAHintIsNotHit)
{
    enter(BoosterPotion);
    const float rockMiddle = 0.55f * rock(0)->boundingBox().width, reach = level->mox()->boundingBox().maxX() + 20;
    for (const double delay : {0.1, 0.9, 1.2}) {        // under the hand, or soon after it
        // The gap grows by 54 points, three steps of travel. With a delay of 1.2 seconds the rocks
        // have moved again for about 0.2 seconds, or 216 points, before he swipes, so a start at
        // 360 still leaves him 144.
        for (float gap = delay < 1 ? 90 : 360; gap < 2000; gap += 54) {
            level->protect(100);
            driver.wait(1.2);
            hangRocksAt(reach + gap + rockMiddle, 9000);
            driver.steps(1);
            level->addBoosterToLevel(BoosterHint);
            ASSERT_TRUE(waitUntil([this] { return arrow(); }, 2));
            const bool isDuck = arrow()->rotation() == 90;
            driver.wait(delay);
            flick(isDuck ? down : right);
            driver.wait(isDuck ? 1.2 : 0.6);
            ASSERT_FALSE(level->isDecided()) << gap << " after " << delay;
        }
    }
}

TEST_F(Level31Test, ASecondDuckLeavesHimDown)
{
    enter(BoosterPotion);
    flick(down);
    driver.wait(0.3);
    const float y = level->mox()->position().y;
    flick(down);
    EXPECT_LT(level->mox()->position().y, y);
    // This is 1.2 seconds after the first duck, which would be over by now. The second one has
    // started the time anew.
    driver.wait(0.9);
    EXPECT_LT(level->mox()->position().y, 150) << "for its full time";
    driver.wait(0.3);
    EXPECT_EQ(level->mox()->position().y, 150);
}

TEST_F(Level31Test, ItPlaysWithoutItsPictures)
{
    mayMissFiles = true;
    const TemporaryFolder folder;
    // The stream closes at the end of the statement, so the broken list is on disk before enter()
    // loads the level. The folder has to be searched first by then too.
    std::ofstream(folder / "Level31.plist") << "nothing";
    files().searchFirst(folder / "");
    enter();
    EXPECT_TRUE(files().missing().contains("car1.png"));
    passTheLesson();
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(3);
    EXPECT_GT(level->coinCount(), 0);
}

TEST_F(Level31Test, SlowMotionEndsTheLessonAndHalvesThePace)
{
    enter();
    take(BoosterSlowMo);
    EXPECT_FALSE(arrow());
    EXPECT_EQ(pace(), 9);
    // pace() has left the first rock near 5000. Ten seconds at 9 points a step are 5400 points,
    // which would bring it to him; from 9000 it only gets to 3600.
    hangRocksAt(9000, 12000);
    driver.wait(10);
    EXPECT_EQ(pace(), 18);
}

TEST_F(Level31Test, TheSpareCoinAndBrainMoveUntilTheyAreCollected)
{
    enter();
    // Both are kept here so that their parent can still be asked for after they have left the
    // level.
    Kept<Level31Coin> coin = Level31Coin::create({100, 100});
    Kept<Level31Brain> brain = Level31Brain::create({100, 100});
    level->add(coin);
    level->add(brain);
    brain->startBrainAnimation();
    driver.wait(0.6);
    EXPECT_NEAR(coin->flipTurn(), 180, 6);
    EXPECT_NEAR(brain->position().y, 130, 1);
    coin->startCollectCoinAnimation();
    brain->startCollectBrainAnimation();
    driver.wait(0.35);
    EXPECT_FALSE(coin->parent() || brain->parent());
}

}
