/*
 * Jumps from platform to platform and checks where he lands, what the boosters change, and whether
 * he stays in view. jump() makes a whole jump by a tap, while standOn() puts him on a distant
 * platform without playing the way there. Both run one more step at the end, so that the level has
 * caught up before a test looks. Numbers such as 1334 and 750 are the size of the test window.
 */
#include "levels/Level82/Level82.h"
#include "tests/levels/LevelFixture.h"

namespace {

/// The moving platforms.
class Level82Test : public LevelTest<Level82> {
protected:
    static constexpr Vec2 anywhere{600, 200};

    Level82BG& world() const { return *level->platformWorld; }
    // A reference, so that standOn() can write to the level's own field.
    int& current() const { return level->currentMoxPlatformPosition; }
    Node* hand() const { return level->shownCue(); }

    void jump()
    {
        tap(anywhere);
        // A jump may also end in a loss, and waiting for the landing alone would then fail.
        ASSERT_TRUE(waitUntil([&] { return !level->isJumping() || isLost(); }, 1));
        driver.steps(1);
    }

    void standOn(int number)
    {
        world().stopActions();
        // Brings the platform to x 500, but no farther than the world reaches: its right end must
        // not come inside the window.
        world().setX(std::max(500 - world().platform(number)->position().x, 1334 - world().size().width));
        current() = number;
        driver.steps(1);
    }

    void expectHisPlatformInTheWindow() const
    {
        const Rect box = look::boxOf(world().platform(current()));
        // The small tolerance allows for rounding where the platform is moved right up to the
        // edge.
        EXPECT_GE(box.minX(), -0.01);
        EXPECT_LE(box.maxX(), 1334);
    }
};

TEST_F(Level82Test, ThePlatformsWaitForTheFirstJumpAlsoAfterAPause)
{
    enter();
    const Vec2 home = world().platform(1)->position();
    pause();
    resume();
    driver.wait(1);
    EXPECT_TRUE(hand());
    EXPECT_EQ(world().platform(1)->position(), home);
    jump();
    EXPECT_EQ(current(), 1);
    EXPECT_FALSE(hand());
}

TEST_F(Level82Test, AllThreeBrainsCanBeHadByTapsAlone)
{
    enter();
    jump();
    driver.steps(108);                          // for three steps the way under the first monster is free
    jump();
    EXPECT_EQ(current(), 2);
    ASSERT_TRUE(playToWin());
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level82Test, AStartRocketHopsToPlatform15AndNoMonsterSetsItBack)
{
    enter(BoosterRocket);
    int farthest = 0;
    ASSERT_TRUE(waitUntil([&] {
        // Set anew at each look, a monster thirty times its size is in his way all along. The
        // rocket must neither lose nor fall back to a lower number.
        world().monsters[0]->setScale(30);
        world().monsters[0]->setAnchor(0.5f, 0.5f);
        EXPECT_GE(current(), std::exchange(farthest, current()));
        return current() >= 15;
    }, 4));
    EXPECT_EQ(current(), 15);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level82Test, AMissFrom31UnderAShieldPutsHimOn30InSight)
{
    enter(BoosterShield);
    jump();
    standOn(31);
    // Puts 31 at x 0, so that the platform before it comes into view only if the level scrolls
    // back.
    world().setX(-world().platform(31)->position().x);
    jump();
    EXPECT_EQ(current(), 30);
    expectHisPlatformInTheWindow();
    // The shield outlasts its rescue by about a second: still there after 0.9, gone after 1.1.
    driver.wait(0.9);
    EXPECT_TRUE(level->isShieldActive);
    driver.wait(0.2);
    EXPECT_FALSE(level->isShieldActive);
}

TEST_F(Level82Test, ASecondHintOrUnusedShieldGoesBackToTheStock)
{
    enter();
    for (const GVBoosterType booster : {BoosterShield, BoosterHint}) {
        take(booster);
        take(booster);
        // One of the two is on or waiting, and the other is back, so 3 in stock become 2.
        EXPECT_TRUE(isOn(booster) || level->waitingBooster() == booster);
        EXPECT_EQ(stock(booster), 2) << booster;
    }
}

TEST_F(Level82Test, ARespawnAfterAMonsterEndsTheJumpOnThePlatformBefore)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return current() > 1 && !level->isJumping(); }));
    // Lifting the player's finger may itself start a jump; the tap is needed only if it didn't.
    letGo();
    if (!level->isJumping())
        tap(anywhere);
    const int before = current();
    world().monsters[0]->setScale(30);
    world().monsters[0]->setAnchor(0.5f, 0.5f);
    ASSERT_TRUE(waitUntil([&] { return isLost(); }, 0.1));
    // Out of the way before the respawn, or the huge monster would hit him again at once.
    world().monsters[0]->setScale(0);
    take(BoosterRespawn);
    EXPECT_FALSE(level->isJumping());
    EXPECT_LT(current(), before);
    expectHisPlatformInTheWindow();
}

TEST_F(Level82Test, TheHintWaitsUntilHeStandsStopsThePlatformsAndLandsHimSurely)
{
    enter();
    tap(anywhere);
    take(BoosterHint);
    ASSERT_TRUE(waitUntil([&] { return hand() != nullptr; }));
    EXPECT_EQ(current(), 1);
    const Vec2 next = world().platform(2)->position();
    // The hint stops the platforms for as long as the hand is shown, so a second later the next
    // one is still in its place.
    driver.wait(1);
    EXPECT_EQ(world().platform(2)->position(), next);
    jump();
    EXPECT_EQ(current(), 2);
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level82Test, SlowMotionWaitsForTheLanding)
{
    enter();
    tap(anywhere);
    take(BoosterSlowMo);
    EXPECT_FALSE(isOn(BoosterSlowMo));
    ASSERT_TRUE(waitUntil([this] { return isOn(BoosterSlowMo); }, 1));
    EXPECT_FALSE(level->isJumping());
}

TEST_F(Level82Test, OnTheLastTwoPlatformsTheHintsJumpWins)
{
    enter();
    // From 30 the hint's jump must win as well, without a stop on 31.
    for (const int number : {30, 31}) {
        jump();
        standOn(number);
        take(BoosterHint);
        driver.steps(2);
        EXPECT_TRUE(hand());
        tap(anywhere);
        driver.wait(0.6);
        ASSERT_TRUE(isWon());
        driver.wait(3);
        restart();
    }
}

TEST_F(Level82Test, SlowMotionIsReturnedWhereItSlowsNothing)
{
    enter();
    jump();
    standOn(14);
    take(BoosterSlowMo);
    EXPECT_FALSE(level->isSlowMotionActive);
    EXPECT_EQ(stock(BoosterSlowMo), 3);
}

TEST_F(Level82Test, SlowMotionAddsASecondToTheLegsOfTheFirstFourteenShuttles)
{
    enter(BoosterSlowMo);
    const auto wayOf = [&](int number) { return world().platform(number)->position().y / 750; };
    tap(anywhere);
    driver.wait(1);
    // A leg leads from 0.25 to 0.8 of the height. After one second platform 17 has done it in
    // full, while 13, slowed to two seconds, is halfway at 0.525.
    EXPECT_NEAR(wayOf(13), 0.25 + 0.55 / 2, 0.02);
    EXPECT_NEAR(wayOf(17), 0.8, 0.02);
}

}
