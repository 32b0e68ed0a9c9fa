/*
 * Checks Level27's ride, swipes, hits and boosters, mostly by counting single steps. The boulder's
 * place shows how near a loss is, and the distance to the first rock shows how fast the road
 * moves. Tests usually drop the opening hands with an early tap, ride protected up to the obstacle
 * they need, and then let it act. Hits pile up over a run, so the order of obstacles matters to
 * the expected counts.
 */
#include "levels/Level27/Level27.h"
#include "tests/levels/LevelFixture.h"

namespace {

// The road's ordinary way in one step, about 11.1 points in a window 1334 wide.
constexpr float usualStep = 1334 / 120.0f;

class Level27Test : public LevelTest<Level27> {
protected:
    // Positive is up. A swipe of 37 points counts, while 0.97 of it, 35.9, must not.
    void flick(float way) { swipe({900, 400}, {0, way}, 1); }
    void jump() { flick(37); }
    void duck() { flick(-37); }

    const Level27Course& course() const { return level->course(); }
    const Node* cart() const { return level->hero; }
    float boulderX() const { return look::showing(level, "Level27-boulder.png")->position().x; }
    bool handShows() const { return look::showing(level, "Common-hand.png"); }
    // Waits for a new hit rather than asking about an old one. The count is taken at the call, so
    // isHit() && isHit() waits for two.
    bool isHit() { return waitUntil([this, before = level->hits()] { return level->hits() > before; }); }

    void enterWithoutLessons()
    {
        enter();
        // The level gets one step to begin before the touch that drops the hands.
        driver.steps(1);
        tap({900, 400});
    }

    /// Nothing harms him on the way.
    void rideUpTo(const Node* object, float distance = 200)
    {
        level->protect(100);
        ASSERT_TRUE(waitUntil([&] { return level->distanceTo(object) <= distance; }, 60));
        // Ends the protection at the chosen distance, so that this object can hurt him.
        level->disablePotion();
    }

    void getStuck()
    {
        rideUpTo(level->rocks()[0]);
        ASSERT_TRUE(waitUntil([this] { return level->isStuck(); }, 1));
    }

    float nextStep()
    {
        // The rock serves as a mark on the road: the result is 0 while he is held, and still right
        // once the rock is behind him.
        const float before = level->distanceTo(level->rocks()[0]);
        driver.steps(1);
        return before - level->distanceTo(level->rocks()[0]);
    }
};

TEST_F(Level27Test, EachHandWaitsForItsOwnSwipeAlsoThroughAPause)
{
    enter();
    for (const Swipe lesson : {Swipe::up, Swipe::down}) {
        const float way = lesson == Swipe::up ? 37 : -37;
        ASSERT_TRUE(waitUntil([&] { return handShows(); }, 4));
        EXPECT_EQ(level->askedSwipe(), lesson);
        const Vec2 flyer = course().flyers[0]->position();
        // Neither the opposite swipe nor one slightly too short may answer the hand.
        flick(-way);
        flick(0.97f * way);
        pause();
        resume();
        driver.wait(2);
        EXPECT_TRUE(handShows());
        EXPECT_FALSE(level->isJumping() || level->isDucking());
        EXPECT_EQ(nextStep(), 0);
        EXPECT_EQ(course().flyers[0]->position(), flyer);

        flick(way);
        EXPECT_FALSE(handShows());
        EXPECT_NEAR(nextStep(), usualStep, 0.01);
    }
    driver.wait(0.6);
    EXPECT_EQ(level->hits(), 0) << "what the hands show clears the box and the spikes";
}

TEST_F(Level27Test, AnEarlyTouchOrABoosterDropsTheHandsUntilARestart)
{
    enterWithoutLessons();
    EXPECT_FALSE(waitUntil([&] { return handShows(); }, 5));
    enter(BoosterShield);
    EXPECT_FALSE(waitUntil([&] { return handShows(); }, 5));
    // The booster must drop both hands, or the second one alone if the first was answered.
    for (const int lessonsTaken : {0, 1}) {
        restart();
        EXPECT_TRUE(waitUntil([&] { return handShows(); }, 5));
        if (lessonsTaken == 1)
            jump();
        take(BoosterPotion);
        EXPECT_FALSE(waitUntil([&] { return handShows(); }, 5)) << lessonsTaken;
    }
}

TEST_F(Level27Test, AJumpOverABoxHasTwelveStepsToBegin)
{
    enter();
    int cleared = 0;
    for (int step = 0; step < 30; ++step) {
        level->levelRestart();
        driver.steps(1);
        tap({300, 400});                        // no lessons
        const Node* box = course().boxes[0];
        // Each round begins one step's way further off, from 100 to about 422 points.
        rideUpTo(box, 100 + step * usualStep);
        jump();
        // A wait that runs out means no hit, and so counts as a jump that cleared the box.
        cleared += !waitUntil([&] { return level->hits() > 0; }, 0.7);
    }
    EXPECT_GE(cleared, 12);
}

TEST_F(Level27Test, EachHitBringsTheBoulderNearerAndTheFourthFlattensHim)
{
    enterWithoutLessons();
    // An eighth of the way from the boulder's first place to 375. Two hits bring it 2 * 0.7504,
    // about 1.5 such steps, nearer.
    const float start = boulderX(), step = (375 - start) / 8;
    for (int hits = 1; hits <= 2; ++hits) {     // a box and spikes
        ASSERT_TRUE(isHit());
        driver.wait(0.3);
        EXPECT_EQ(level->hits(), hits);
        EXPECT_NEAR(boulderX(), start + hits * 0.7504f * step, 0.1);
    }
    ASSERT_TRUE(isHit());                       // slime
    // Slime slows the road to 0.45 of its pace, about 5 points a step.
    EXPECT_NEAR(nextStep(), 0.45f * usualStep, 0.01);
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }));
    EXPECT_EQ(level->hits(), 4);
    driver.wait(0.6);
    EXPECT_NEAR(cart()->scaleY(), 0.01, 0.001);
    // He is flat already, but the loss is declared only during the next tenth of a second.
    EXPECT_FALSE(isLost());
    driver.wait(0.1);
    EXPECT_TRUE(isLost());
}

TEST_F(Level27Test, AGoldenRockCountsHitsUntilHeJumps)
{
    enterWithoutLessons();
    const float start = boulderX();
    getStuck();
    driver.wait(0.25);
    EXPECT_EQ(nextStep(), 0);
    EXPECT_GT(boulderX(), start + 40);
    jump();
    driver.wait(0.6);
    EXPECT_EQ(level->hits(), 2);
    // Once he is free, the boulder falls back the whole way.
    EXPECT_NEAR(boulderX(), start, 0.1);
}

TEST_F(Level27Test, OnceTheRunIsLostAFingerThatLiftsDoesNothing)
{
    enterWithoutLessons();
    getStuck();
    driver.press({900, 300});
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }, 0.55));
    // From 300 to 500 this would be a swipe up, but the run was decided while the finger was down.
    driver.release({900, 500});
    driver.steps(2);
    EXPECT_TRUE(level->isStuck());
    EXPECT_FALSE(level->isJumping());
}

TEST_F(Level27Test, OutOfAJumpHeFallsOnceAndARespawnPutsHimBackOnTheRoad)
{
    enterWithoutLessons();
    // Two hits here and a third at the rock leave the box below to give the deciding fourth.
    ASSERT_TRUE(isHit() && isHit());
    const float road = cart()->position().y;
    getStuck();
    ASSERT_TRUE(waitUntil([&] { return level->hits() == 3; }, 1));
    jump();
    ASSERT_TRUE(waitUntil([&] { return !level->isJumping(); }, 1));

    const Node* box = course().boxes[1];
    // About 462 points. At 1.3 times the road's pace the box needs 32 steps for them, so it meets
    // him late in the jump.
    ASSERT_TRUE(waitUntil([&] { return level->monsterBox(box).minX() - level->moxBox().maxX() < 1.3f * 32 * usualStep; }));
    jump();                                     // too early: he comes down on it
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }, 1));
    // The fall out of a jump takes about two seconds, against less than 0.7 for being flattened.
    driver.wait(1.95);
    EXPECT_FALSE(isLost());
    EXPECT_NEAR(cart()->rotation(), 7.5 + 270, 10);
    driver.wait(0.1);
    ASSERT_TRUE(isLost());

    const float place = level->shareRidden();
    take(BoosterRespawn);
    driver.steps(2);
    // A respawn keeps his place on the road but clears the hits.
    EXPECT_NEAR(level->shareRidden(), place, 0.002);
    EXPECT_EQ(level->hits(), 0);
    EXPECT_EQ(cart()->position().y, road);
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }));
    // Much shorter than the fall, so a loss by now shows that he was flattened.
    driver.wait(0.7);
    EXPECT_TRUE(isLost()) << "flattened: nothing is left of the jump";
}

TEST_F(Level27Test, AllFourUpperTracksCanBeRiddenToTheirEnds)
{
    enterWithoutLessons();
    level->protect(100);
    for (const float start : {0.078f, 0.201f, 0.436f, 0.58f}) {
        ASSERT_TRUE(waitUntil([&] { return level->shareRidden() > start; }));
        // He must have left the track before, or the jump would prove nothing.
        EXPECT_FALSE(level->ridesUpperTrack());
        jump();
        driver.wait(0.7);
        // 382.5 points, against about 212.9 on the road.
        EXPECT_EQ(cart()->position().y, 0.51f * 750) << start;
        ASSERT_TRUE(waitUntil([&] { return !level->ridesUpperTrack(); }, 3));
        driver.steps(1);
        EXPECT_NEAR(cart()->position().y, 436 * 750 / 1536.0, 0.1);
    }
}

TEST_F(Level27Test, AShieldGoesHalfASecondAfterAMonsterAndAtOnceOnARock)
{
    enter(BoosterShield);
    ASSERT_TRUE(waitUntil([&] { return level->isShieldUsed(); }, 4));
    driver.wait(0.45);
    // The shield outlives the meeting by about half a second.
    EXPECT_TRUE(level->isShieldActive);
    driver.wait(0.1);
    EXPECT_FALSE(level->isShieldActive);

    rideUpTo(level->rocks()[0]);
    take(BoosterShield);
    ASSERT_TRUE(waitUntil([&] { return !level->isShieldActive; }, 0.4));
    // The rock takes the shield and doesn't even slow him.
    EXPECT_NEAR(nextStep(), usualStep, 0.01);
    EXPECT_EQ(level->hits(), 0);
}

TEST_F(Level27Test, AtAGoldenRockAShieldFreesHimAndSlowMotionIsReturned)
{
    enterWithoutLessons();
    getStuck();
    take(BoosterSlowMo);
    // Slow motion isn't spent while he is stuck; the stock stays at 3.
    EXPECT_EQ(stock(BoosterSlowMo), 3);
    take(BoosterShield);
    EXPECT_FALSE(level->isStuck() || level->isShieldActive);
    driver.wait(0.6);
    EXPECT_EQ(level->hits(), 0);
}

TEST_F(Level27Test, TheGracePassesARockButAMonsterCountsWithoutALunge)
{
    enterWithoutLessons();
    const float start = boulderX();
    for (const Node* obstacle : {course().boxes[0], level->rocks()[0]}) {
        rideUpTo(obstacle);
        level->grantGrace(0.5f);
        driver.wait(0.6);
        // The box makes it 1 and the rock adds none, so both rounds expect the same count. The
        // wait outlasts the grace.
        EXPECT_EQ(level->hits(), 1);
        EXPECT_EQ(boulderX(), start);
    }
}

TEST_F(Level27Test, SlowMotionSlowsTheRideAndRaisesTheJump)
{
    enterWithoutLessons();
    take(BoosterSlowMo);
    EXPECT_NEAR(nextStep(), 0.69f * usualStep, 0.01);
    const float road = cart()->position().y;
    jump();
    driver.steps(17);
    // Near the top of the jump, 225 points above the road.
    EXPECT_NEAR(cart()->position().y - road, 0.3f * 750, 5);
}

TEST_F(Level27Test, TheRocketFreesHimFromARockAndCoversHalfTheRest)
{
    enterWithoutLessons();
    getStuck();
    const float start = level->shareRidden();
    level->addBoosterToLevel(BoosterRocket);
    // The rocket covers ten ordinary steps in one, about 111 points, which also shows that the
    // rock has let go.
    EXPECT_NEAR(nextStep(), 10 * usualStep, 0.1);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    // From a start at 0.4 it would end at 0.7, midway between there and the end.
    EXPECT_NEAR(level->shareRidden(), (start + 1) / 2, 0.007);
    EXPECT_EQ(level->hits(), 0);
    // The flight ends in a short grace, so that he isn't hit at once where it sets him down.
    EXPECT_TRUE(level->hasGrace());
}

}
