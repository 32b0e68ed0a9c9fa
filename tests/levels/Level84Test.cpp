/*
 * Drives Level84 with swipes, boosters and a scripted player, and checks jumps, landings, birds
 * and the scrolling of the world. A typical test enters the level, lets the player climb to a
 * numbered rock, lets go, and then makes one jump by hand. The hero's position moves with the
 * world, so tests compare it with the world's offset to tell a jump from scrolling. Waiting
 * matters as much as acting: once the world moves, an idle hero is carried down and finally lost,
 * and several tests rely on just that.
 */
#include "levels/Level84/Level84.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level84Test : public LevelTest<Level84> {
protected:
    // This is his place in the window and not in the world. Subtract worldY() to get a height that
    // scrolling leaves alone.
    Vec2 mox() const { return level->hero->position(); }
    float worldY() const { return level->world().position().y; }
    float speed() const { return level->world().scrollSpeed(); }
    float pictureScale() const { return level->world().level84BgScale; }
    void fling(Vec2 drag) { swipe(mox(), drag, 1); }

    // Rocks may be passed in one jump, so the number is a lower bound. After the player lets go,
    // the scrolling has to bring him below 500, which leaves room above him for the jump that the
    // test makes next.
    void climbTo(int number)
    {
        ASSERT_TRUE(playUntil([&] { return level->moxRock() >= number; }));
        letGo();
        ASSERT_TRUE(waitUntil([&] { return mox().y < 500; }));
    }

    /// Puts him onto a bird in each step, and answers how many it takes to lose.
    int stepsOnABird()
    {
        const Node* bird = look::all<BirdMonster>(&level->world()).at(1);
        int steps = 0;
        // The limit ends the loop where no bird can hurt him; 120 is then the answer. At 60 steps
        // a second that is two seconds.
        for (; !level->isDecided() && steps < 120; ++steps) {
            // The place is taken anew in each step, because bird and world may have moved since
            // the last one. His position is not the middle of his box, so he is shifted by the
            // difference of the two centres.
            const Vec2 place = level->world().pointToWorld(fullBoundingBox(bird).center());
            level->hero->setPosition(mox() + place - fullBoundingBox(level->hero).center());
            driver.steps(1);
        }
        return steps;
    }
};

TEST_F(Level84Test, AJumpFromTheGroundIsTwoAndAHalfTimesItsDragAndStartsTheWorld)
{
    enter();
    const Vec2 start = mox();
    driver.wait(1);
    EXPECT_EQ(worldY(), 0);
    EXPECT_TRUE(level->shownCue());

    // The jump goes against the drag: 40 to the left and down becomes 2.5 * 40 = 100 to the right
    // and up.
    fling({-40, -40});
    float highest = 0;
    // The comma lets each check record the height before it asks whether he has landed. The world
    // starts to scroll during this jump, so its offset is taken out.
    waitUntil([&] { return highest = std::max(highest, mox().y - worldY()), !level->isInTheAir(); });
    EXPECT_NEAR(mox().x, start.x + 100, 0.1);
    EXPECT_NEAR(highest, start.y + 100, 1);
    EXPECT_NEAR(mox().y - worldY(), start.y, 0.1);
    EXPECT_FLOAT_EQ(speed(), 2 * pictureScale());
    EXPECT_FALSE(level->shownCue());
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level84Test, MoxIsGrabbedAlsoLeftOfAndBelowHisBoxButNotRightOfIt)
{
    enter();
    const Rect box = fullBoundingBox(level->hero);
    swipe({box.x + box.width + 5, box.y + 5}, {0, -20});
    EXPECT_FALSE(level->isInTheAir());
    // The grab reaches almost a whole box width to the left and some way below, while 5 to the
    // right was already too far.
    swipe({box.x - 0.9f * box.width, box.y - 5}, {0, -20});
    EXPECT_TRUE(level->isInTheAir());
}

TEST_F(Level84Test, ThePlatformThatHeLeftDoesNotTakeHimBack)
{
    enter();
    climbTo(1);
    // Straight up and down again, onto the rock he has just left. It must let him through, so he
    // is lost within the second.
    fling({0, -30});
    driver.wait(1);
    EXPECT_TRUE(isLost());
}

TEST_F(Level84Test, ComingDownAboveTheFinishInTheLeftHalfDoesNotWin)
{
    enter();
    climbTo(43);
    // By the factor of 2.5 this asks for 625 to the left and 500 up.
    fling({250, -200});
    driver.wait(1);
    EXPECT_FALSE(isWon());
}

TEST_F(Level84Test, AFlatJumpUnderTheUpperBirdBringsTheThirdBrain)
{
    enter();
    climbTo(25);
    fling({240, -95});
    ASSERT_TRUE(waitUntil([&] { return level->moxRock() == 26; }, 1));
    ASSERT_TRUE(playToWin());
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level84Test, AShieldPutsHimBackWellInsideTheWindowAndEndsASecondLater)
{
    enter(BoosterShield);
    climbTo(2);
    // Nobody plays after climbTo, so the scrolling carries him down until the shield has to step
    // in.
    ASSERT_TRUE(waitUntil([&] { return level->isShieldUsed(); }));
    EXPECT_GT(mox().y, 0.25f * 750);
    EXPECT_NEAR(mox().x, 0.7f * 1334, 0.1);
    // The two waits enclose the second: still active after 0.9 s, over after 1.1 s.
    driver.wait(0.9);
    EXPECT_TRUE(level->isShieldActive);
    driver.wait(0.2);
    EXPECT_FALSE(level->isShieldActive || level->isDecided());
}

TEST_F(Level84Test, ARescueWithoutAPlatformBeginsAgainAndWaits)
{
    enter();
    const Vec2 start = mox() - Vec2{0, worldY()};
    // A small hop is enough to start the world, and he is then left alone until he is lost,
    // without having reached a platform.
    fling({10, -10});
    driver.wait(0.6);
    take(BoosterSlowMo);                        // nor does its end start the world
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    take(BoosterRespawn);
    ASSERT_TRUE(level->isSlowMotionActive);
    driver.wait(10);
    EXPECT_TRUE(level->shownCue());
    EXPECT_TRUE(isPlaying());
    EXPECT_EQ(mox().x, start.x);
    EXPECT_NEAR(mox().y, start.y, 0.01);
    EXPECT_EQ(worldY(), 0);
}

TEST_F(Level84Test, ABirdLosesButNotInTheSecondAfterARespawn)
{
    enter();
    climbTo(4);
    EXPECT_EQ(stepsOnABird(), 1);
    driver.steps(1);
    take(BoosterRespawn);
    // One second of protection is 60 steps, against the single step that sufficed before.
    EXPECT_NEAR(stepsOnABird(), 60, 2);
}

TEST_F(Level84Test, TheRocketHopsHalfOfTheWayWithMoxInTheWindow)
{
    enter(BoosterRocket);
    forgetSounds();
    driver.wait(1);
    fling({0, -20});                            // would brake the world
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive && !level->isInTheAir(); }));
    EXPECT_EQ(level->moxRock(), 22);
    // One hit for each rock up to the 22nd, so a skipped rock or a double landing would show in
    // the count.
    EXPECT_EQ(timesHeard("Level66-EggHit.mp3"), 22);
    EXPECT_GT(mox().y, 0);
    EXPECT_LT(mox().y, 750);
}

TEST_F(Level84Test, AHintInAJumpWaitsUntilHeStandsWhereHeCanBeGrabbed)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->moxRock() == 2 && level->isInTheAir(); }));
    take(BoosterHint);
    EXPECT_FALSE(level->shownCue());
    ASSERT_TRUE(waitUntil([&] { return !level->isInTheAir(); }));
    ASSERT_GT(mox().y, 750) << "he has landed above the window";
    // The world goes on scrolling after the landing until he is inside the window, and only then
    // stops for the hint.
    ASSERT_TRUE(waitUntil([&] { return speed() == 0; }));
    EXPECT_LT(mox().y, 750);
    ASSERT_TRUE(level->shownCue());
    EXPECT_LT(level->shownCue()->position().distance(mox()), 50);
}

TEST_F(Level84Test, TheJumpThatAHintAsksForMayMiss)
{
    enter();
    climbTo(2);
    take(BoosterHint);
    // Without the hint this jump would lose, as he comes down on the rock he left. With it he is
    // back on rock 2.
    fling({0, -30});
    driver.wait(1);
    EXPECT_TRUE(isPlaying());
    EXPECT_EQ(level->moxRock(), 2);
}

TEST_F(Level84Test, ABoosterThatWouldAddNothingGoesBackToTheStock)
{
    enter(BoosterShield);
    // Entering with the shield has used one of three. The others stay at 3, since the cue is
    // already shown and there is no scrolling to slow down.
    for (const auto& [booster, left] : {std::pair{BoosterShield, 2}, {BoosterHint, 3}, {BoosterSlowMo, 3}}) {
        take(booster);
        EXPECT_EQ(stock(booster), left) << booster;
    }
    EXPECT_EQ(speed(), 0) << "the world still waits for the first jump";
}

TEST_F(Level84Test, SlowMotionAndTheHintHoldInTheUpperHalfUntilTheNextJump)
{
    enter();
    climbTo(28);
    EXPECT_EQ(speed(), 4);
    take(BoosterSlowMo);
    driver.steps(5);
    EXPECT_EQ(speed(), pictureScale());

    take(BoosterHint);
    const float held = worldY();
    driver.wait(11);                            // the slow motion ends meanwhile
    EXPECT_EQ(worldY(), held);
    picture("hint");
    // The jump ends the hint. The slow motion ran out during the hold, so the world returns to its
    // full speed of 4.
    ASSERT_TRUE(playUntil([&] { return level->isInTheAir(); }));
    EXPECT_EQ(speed(), 4);
    EXPECT_FALSE(level->isHintActive);
}

}
