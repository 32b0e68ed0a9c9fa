/*
 * Rides the real level in simulated time and checks the course, the swipes, the monsters, the
 * boosters and the ride out at the end. Most tests begin with start(), which gets past the hand of
 * the first run, and then use rideTo() to reach a known place without being stopped on the way.
 * Positions are divided by unit, so the expected numbers hold for the course and not for the
 * window.
 */
#include "levels/Level28/Level28.h"
#include "tests/levels/LevelFixture.h"

namespace {

/// Lengths are in units, 1536 to the window's height.
class Level28Test : public LevelTest<Level28> {
protected:
    // Fits a window 750 high. A test that sets another height must change this too, or its
    // positions and swipes are scaled wrongly.
    float unit = 750.0f / 1536;

    /// A run without the hand.
    void start()
    {
        enter();
        level->levelRestart();
    }

    float position() const { return level->coursePosition() / unit; }
    void swipeBy(float units) { swipe({600, 375}, {0, units * unit}, 1); }

    /// Past whatever stands in the way.
    void rideTo(float x)
    {
        level->grantGrace(100);
        ASSERT_TRUE(waitUntil([=, this] { return position() >= x; }, 60));
        // Takes the rest of the grace away, so that monsters count again from here on. If the wait
        // above fails, the assertion leaves just this helper and the grace stays.
        level->grantGrace(0);
    }

    float speed()
    {
        const float before = position();
        driver.steps(3);
        // Three steps of a sixtieth are a twentieth of a second, so 50 units covered give 1000
        // units per second.
        return (position() - before) * 20;
    }
};

TEST_F(Level28Test, TheThreeTracksEndTogetherAndEachMonsterStandsOnOne)
{
    enter();
    const Level28Tracks& course = level->course();
    EXPECT_NEAR(course.length() / unit, 49440, 1);
    for (int track = 0; track < 3; ++track)
        EXPECT_NEAR(course.roadAt(track, 48730 * unit).height / unit, 98, 0.1);

    const auto roadsUnder = [&](const auto* monster) {
        // The foot is the monster's position less its bottom offset. A monster counts if exactly
        // one road passes within 0.1 of that point; one whose foot is on a crossing of two roads
        // would not.
        const Vec2 foot = monster->position() - Vec2{0, monster->getBottomOffset()};
        return std::ranges::count_if(std::array{0, 1, 2}, [&](int track) { return std::abs(course.roadAt(track, foot.x).height - foot.y) < 0.1f; });
    };
    EXPECT_EQ(std::ranges::count(course.monsterBoxes, 1, roadsUnder), 23) << "and three tilted ones";
    EXPECT_EQ(std::ranges::count(course.monsterHelmets, 1, roadsUnder), 29);
    for (const GroundSlime* slime : course.groundSlimes)
        EXPECT_NEAR(course.roadAt(slime->trackIndex, slime->position().x).height, slime->position().y, 0.1);
}

TEST_F(Level28Test, TheHandHoldsTheFirstRunOnly)
{
    enter();
    driver.wait(1.6);
    // At full speed the cart would be near 1600 by now; it is still at 200 because the hand holds
    // it. After the restart below it covers 1000 in its first second.
    EXPECT_NEAR(position(), 200, 20);
    driver.wait(0.3);
    EXPECT_NEAR(speed(), 1000, 1);
    level->levelRestart();
    driver.wait(1);
    EXPECT_NEAR(position(), 1000, 20);
}

TEST_F(Level28Test, ASwipeTakesTheNearestRoadAlsoInMidJumpAndOnACurve)
{
    start();
    // The ride begins on track 1. A swipe of 150 is too short, 170 is enough, and at the outer
    // tracks a swipe outwards changes nothing. That leaves four real changes, 1 to 0, 0 to 1, 1 to
    // 2 and 2 to 1, hence four jump sounds.
    const struct { float way; int track; } swipes[] = {{150, 1}, {170, 0}, {170, 0}, {-170, 1}, {-170, 2}, {-170, 2}, {170, 1}};
    for (const auto& [way, track] : swipes) {
        swipeBy(way);
        EXPECT_EQ(level->ridesOn(), track);
    }
    EXPECT_EQ(timesHeard("Common-SFX-jump2.wav"), 4);
    rideTo(4000);                               // tracks 1 and 2 have crossed
    // Up now leads from track 1 to track 2, since after the crossing the second of them lies
    // above.
    swipeBy(170);
    EXPECT_EQ(level->ridesOn(), 2);
}

TEST_F(Level28Test, WhereTheTracksEndTogetherASwipeFindsNoOtherRoad)
{
    setWindow({1280, 800});                     // here rounding leaves them a hair apart
    unit = 800.0f / 1536;
    start();
    rideTo(48740);
    for (int track = 0; track < 3; ++track)
        for (const float x : {48740, 49439})
            for (const bool up : {true, false})
                EXPECT_EQ(level->trackAfterSwipe(track, x * unit, up), track);
    for (float way = 170; !level->isDecided(); way = -way)
        swipeBy(way);
    EXPECT_EQ(timesHeard("Common-SFX-jump2.wav"), 0);
}

TEST_F(Level28Test, ABoxStopsTheCartAndIsItselfAgainAfterARestart)
{
    start();
    const Node* box = level->course().monsterBoxes.front();
    const float scale = box->scale();
    // Up to track 0, where the first box stands.
    swipeBy(170);
    ASSERT_TRUE(waitUntil([this] { return level->isDecided(); }));
    driver.steps(5);
    EXPECT_EQ(speed(), 0);
    EXPECT_GT(box->scale(), scale);
    level->levelRestart();
    EXPECT_EQ(box->scale(), scale);
    EXPECT_EQ(box->color().green, 255);
}

TEST_F(Level28Test, AHelmetThrowsTheCartOffAndARescueRollsTheWorldBack)
{
    start();
    rideTo(14000);
    ASSERT_TRUE(waitUntil([this] { return isLost(); }));
    EXPECT_LT(level->hero->position().y, 0);
    const float crash = position();
    take(BoosterRespawn);
    // The rescue sets the cart back by 250 + 5 * 1680 = 8650 units from the crash, onto the road
    // of track 1. The grace that follows ends between 2.9 and 3.1 s.
    EXPECT_NEAR(position(), crash - 250 - 5 * 1680, 40);
    EXPECT_NEAR(level->hero->position().y, level->course().roadAt(1, level->coursePosition()).height, 0.1);
    driver.wait(2.9);
    EXPECT_TRUE(level->hasGrace());
    driver.wait(0.2);
    EXPECT_FALSE(level->hasGrace());
}

TEST_F(Level28Test, AShieldLetsOneMonsterPass)
{
    enter(BoosterShield);
    // The first monster uses up the shield and the ride goes on; the next one ends it, more than
    // 1000 units later.
    ASSERT_TRUE(waitUntil([this] { return !level->isShieldActive; }));
    const float first = position();
    ASSERT_TRUE(waitUntil([this] { return level->isDecided(); }));
    EXPECT_GT(position(), first + 1000);
}

TEST_F(Level28Test, SlimeSlowsItsOwnTrackUnlessAPotionIsOn)
{
    // Slime cuts 1000 to 400. Slow motion doesn't slow the cart further there, and a potion lifts
    // the slime's effect. The ride starts on track 1, so a swipe up is what brings the cart to the
    // slime.
    const struct { bool isOnItsTrack; GVBoosterType booster; float speed; } cases[] = {
        {true, BoosterNone, 400}, {true, BoosterSlowMo, 400}, {true, BoosterPotion, 1000}, {false, BoosterNone, 1000},
    };
    for (const auto& [isOnItsTrack, booster, expected] : cases) {
        start();
        if (isOnItsTrack)
            swipeBy(170);
        rideTo(8800);
        level->addBoosterToLevel(booster);
        // rideTo() has taken the grace away, and a monster during the few steps of measuring would
        // spoil the speed.
        level->grantGrace(1);
        driver.steps(1);
        EXPECT_NEAR(speed(), expected, 2) << booster;
    }
}

TEST_F(Level28Test, TheRocketFliesHalfTheRestDeafToSwipes)
{
    enter(BoosterRocket);
    swipeBy(170);
    ASSERT_TRUE(waitUntil([this] { return !level->isRocketActive; }));
    EXPECT_NEAR(clock(), 2.04, 0.05);
    // From near the start, half of the rest is half the course, 24720 units. The swipe made during
    // the flight has left the cart on track 1.
    EXPECT_NEAR(position(), 49440 / 2, 20);
    EXPECT_EQ(level->ridesOn(), 1);
    driver.wait(2.9);
    EXPECT_TRUE(level->hasGrace());
    driver.wait(0.2);
    EXPECT_FALSE(level->hasGrace() || level->isDecided());

    level->addBoosterToLevel(BoosterRocket);
    driver.wait(0.2);
    level->addBoosterToLevel(BoosterSlowMo);
    EXPECT_TRUE(level->hasGrace()) << "also where it is cut short";
}

TEST_F(Level28Test, TheExitRideTakesNoBoosterAndCountsTheLastBrain)
{
    start();
    // Ten units past the end of the course, so the level is decided while the cart still has its
    // way out to ride.
    rideTo(49450);
    ASSERT_TRUE(level->isDecided());
    const int brains = brainsFound();
    take(BoosterRocket);
    EXPECT_EQ(stock(BoosterRocket), 3);
    ASSERT_TRUE(waitUntil([this] { return !level->course().brains.back()->isVisible(); }));
    EXPECT_NEAR(level->hero->position().y / unit, 866, 5);
    picture("loop");
    ASSERT_TRUE(waitUntil([this] { return level->hero->position().x > 2250 * unit; }));
    picture("cave");
    ASSERT_TRUE(waitUntil([this] { return isWon(); }));
    EXPECT_EQ(brainsFound(), brains + 1);
}

}
