/*
 * Tests a level in which a swipe makes Mox hop between pillars and fly to and from moving rafts,
 * past leaping fish. The fixture swipes for itself where a case needs an exact moment, and leaves
 * longer ways to the player through playTo(). Since fish and rafts go their rounds by the clock, a
 * case first waits until they lie right and then jumps. Platforms are known by number: 0 is the
 * first pillar, 2, 6, 7 and 8 are rafts, and 9 is the last.
 */
#include "levels/Level5/Level5.h"
#include "tests/engine/TemporaryFolder.h"
#include "tests/levels/LevelFixture.h"

#include <fstream>

namespace {

class Level5Test : public LevelTest<Level5> {
protected:
    static constexpr float left = -200, right = 200;

    /// With the opening hand answered by a swipe that is too short for a jump.
    void begin(GVBoosterType startBooster = BoosterNone)
    {
        enter(startBooster);
        // A swipe of 55 is enough to answer the hand but stays below the 60 from which a jump
        // counts, so he is still on the first pillar. No time is run afterwards, and the rounds
        // have only just begun.
        jump(55, 0);
    }
    void jump(float way, double rest = 0.6)
    {
        swipe({400, 600}, {way, 0}, 1);
        driver.wait(rest);
    }
    /// The player brings him there: on the way out, or after he has fetched the first brain.
    void playTo(int platform, bool withBrain = false)
    {
        ASSERT_TRUE(playUntil([=, this] { return level->moxStands() && level->moxsPlatform() == platform && (!withBrain || brainsFound() > 0); }));
        // The player may stop with a swipe drawn; its finger has to go before the test swipes for
        // itself.
        letGo();
    }
    /// Until the first raft lies at pillar 1 or at pillar 3.
    void awaitRaftAt(int pillar)
    {
        // Only the sideways position matters, so the pillar's box is replaced by a band from 0 to
        // 100 in height, where the raft floats, and widened by 2 on each side to catch a raft that
        // just touches it.
        Rect reach = level->platform(pillar)->boundingBox();
        reach = {reach.x - 2, 0, reach.width + 4, 100};
        ASSERT_TRUE(waitUntil([=, this] { return level->platform(2)->boundingBox().intersects(reach); }));
    }
    void awaitRocketsEnd() { ASSERT_TRUE(waitUntil([this] { return !level->isRocketActive; })); }

    Vec2 mox() const { return level->hero->position(); }
    bool standsOn(int platform) const
    {
        // Within 4 of the platform's own place: on a raft this holds only once he has walked to
        // the middle, not right after he has landed.
        return level->moxStands() && level->moxsPlatform() == platform && mox().distance(level->positionByTag(platform)) < 4;
    }
    const ExitArrow* exit() const { return look::first<ExitArrow>(level); }
    void tapBird() { tap(look::showing(level, "Level57-bird1.png")); }

    std::vector<Vec2> fishAndRafts() const
    {
        std::vector<Vec2> places;
        for (const Node* fish : level->fishes())
            places.push_back(fish->position());
        for (const int raft : {2, 6, 7, 8})
            places.push_back(level->platform(raft)->position());
        return places;
    }
    float topSpeedOf(const Node* node)
    {
        float most = 0;
        // 270 steps are longer than the longest round of 240, so the fastest moment is among them.
        for (int i = 0; i < 270; ++i) {
            const Vec2 before = node->position();
            driver.steps(1);
            most = std::max(most, node->position().distance(before));
        }
        return most;
    }
};

TEST_F(Level5Test, OnALongPhoneHeStartsWholeInSight)
{
    setWindow({2400, 1080});
    enter();
    const Rect picture = look::boxOf(look::showing(level->hero, "GVTSide_walk_0.png"));
    // At most a twentieth of his picture may lie beyond the left edge.
    EXPECT_GT(picture.maxX(), 0.95f * picture.width);
}

TEST_F(Level5Test, ItIsPlayedOnWithoutThePictureOfItsFish)
{
    // Without this the picture that cannot be read would itself fail the test.
    mayMissFiles = true;
    const TemporaryFolder folder;
    std::ofstream(folder / "Common-fish1.png") << "damaged";
    files().searchFirst(folder / "");
    begin();
    jump(right);
    EXPECT_TRUE(standsOn(1));
}

TEST_F(Level5Test, TheHandHoldsAllUntilItsSwipeAlsoWithAStartShield)
{
    enter(BoosterShield);
    const std::vector<Vec2> held = fishAndRafts();
    EXPECT_EQ(held.size(), 14 + 4);
    pause();
    resume();
    // A swipe to the left is not what the hand asks for, so even after 3 seconds nothing may have
    // moved.
    jump(left, 3);
    EXPECT_EQ(fishAndRafts(), held);
    jump(right);
    EXPECT_TRUE(standsOn(1) && level->isShieldActive);
    EXPECT_NE(fishAndRafts(), held);
    restart();
    EXPECT_EQ(fishAndRafts(), held);
}

TEST_F(Level5Test, ASwipeCountsFromItsLeastLengthOnAndNotInAHop)
{
    begin();
    jump(59, 0);
    // This also proves that 59 was no jump: in a hop the swipe to the left would not count, and he
    // would not turn.
    jump(left, 0);
    EXPECT_TRUE(level->moxStands() && level->hero->scaleX() < 0) << "from the first pillar he only turns";
    // 60 is the least that counts. The swipe to the left then falls into the hop and is ignored,
    // so he lands on pillar 1 and stays.
    jump(60, 0);
    jump(left);
    EXPECT_TRUE(standsOn(1));
}

TEST_F(Level5Test, AFishKnocksHimInUnlessShieldOrPotionIsOn)
{
    for (const GVBoosterType booster : {BoosterNone, BoosterShield, BoosterPotion}) {
        begin(booster);
        // The first fish is then high enough to be in the way of the hop that follows.
        ASSERT_TRUE(waitUntil([this] { return level->fishes().front()->position().y > 250; }));
        jump(right, 0.4);
        // At 0.4 seconds the loss is open but not yet final; it is by 1 second.
        EXPECT_EQ(level->isLossOpen(), booster == BoosterNone);
        driver.wait(0.6);
        EXPECT_EQ(isLost(), booster == BoosterNone);
        EXPECT_EQ(standsOn(1) && isOn(booster), booster != BoosterNone);
        driver.wait(0.5);
        // The shield outlasts the landing but is gone half a second later, used up by the fish;
        // the potion runs on.
        EXPECT_EQ(isOn(booster), booster == BoosterPotion);
    }
}

TEST_F(Level5Test, AMissOrAPlatformsSideLosesUnlessHeIsPutBack)
{
    for (const bool strikesSide : {false, true}) {
        for (const GVBoosterType booster : {BoosterShield, BoosterPotion, BoosterRespawn}) {
            SCOPED_TRACE(testing::Message() << "side " << strikesSide << ", booster " << booster);
            begin();
            jump(right);
            // With the raft at pillar 1 he misses it and falls into the water; 3.6 seconds after
            // it has left pillar 3 it is placed so that he strikes its side.
            awaitRaftAt(strikesSide ? 3 : 1);
            driver.wait(strikesSide ? 3.6 : 0);
            level->protect(0.5f);               // from the fish
            jump(right, 0);
            ASSERT_TRUE(waitUntil([this] { return level->isLossOpen(); }, 0.6));
            // His middle inside the raft's box is a strike, outside it a miss; this makes sure
            // that the case meant is the one that is played.
            EXPECT_EQ(level->platform(2)->boundingBox().contains(mox()), strikesSide) << mox().x << ' ' << mox().y;
            // Shield and potion are taken while the loss is still open and can be turned back, the
            // respawn only after it.
            if (booster == BoosterRespawn)
                driver.wait(0.3);
            take(booster);
            if (booster != BoosterRespawn)
                take(BoosterSlowMo);            // comes too late, and ends nothing
            driver.wait(0.5);
            EXPECT_TRUE(standsOn(1));
            EXPECT_EQ(level->hero->rotation(), 0);
            EXPECT_EQ(isOn(booster), booster == BoosterPotion);
            EXPECT_EQ(lives(), 5);
        }
    }
}

TEST_F(Level5Test, ARaftCarriesHimAndHeWalksToItsMiddle)
{
    enter();
    playTo(2);
    const auto offset = [this] { return mox().x - level->positionByTag(2).x; };
    const float landed = offset();
    // He must have landed well off the middle, or the walk to it could not be seen.
    ASSERT_GT(std::abs(landed), 10);
    driver.wait(0.4);
    // The raft moves meanwhile, so an unchanged offset means that it carries him; his walk begins
    // later.
    EXPECT_NEAR(offset(), landed, 0.01);
    driver.wait(8);
    EXPECT_TRUE(standsOn(2)) << "and no fish has hit him";
    picture("raft");
}

TEST_F(Level5Test, AHintWaitsForTheLandingAndPointsBackToAWaitingBrain)
{
    enter();
    playTo(4);
    ASSERT_TRUE(playUntil([this] { return level->moxsPlatform() == 3 && !level->moxStands(); }));
    take(BoosterHint);
    // Taken in a hop, the hint is kept back and starts once he stands.
    EXPECT_FALSE(level->isHintActive);
    ASSERT_TRUE(waitUntil([this] { return level->isHintActive; }, 1));
    EXPECT_TRUE(level->moxStands());
    const Vec2 held = mox();
    // The hint points left, to the brain that still waits, so a swipe to the right must not move
    // him.
    jump(right, 1);
    EXPECT_EQ(mox(), held);
    picture("hint");
    jump(left, 0);
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level5Test, TheJumpThatAHintAsksForLosesNothing)
{
    begin();
    ASSERT_TRUE(waitUntil([this] { return level->fishes().front()->position().y > 250; }));
    take(BoosterHint);
    jump(right, 1);                             // into a fish
    ASSERT_TRUE(standsOn(1));
    // With the raft back at pillar 1 the flight to the right cannot land. As the hint asked for
    // it, he is put back without losing a life.
    awaitRaftAt(1);
    take(BoosterHint);
    jump(right, 1);                             // far from the next platform
    EXPECT_TRUE(standsOn(1));
    EXPECT_EQ(lives(), 5);
}

TEST_F(Level5Test, SlowMotionWaitsForTheLanding)
{
    enter();
    playTo(1);
    ASSERT_TRUE(playUntil([this] { return !level->moxStands(); }));
    take(BoosterSlowMo);
    EXPECT_FALSE(isOn(BoosterSlowMo));
    ASSERT_TRUE(waitUntil([this] { return isOn(BoosterSlowMo); }, 1));
    EXPECT_TRUE(level->moxStands());
}

TEST_F(Level5Test, AJumpInWhichSlowMotionEndsMayMiss)
{
    begin();
    jump(right);
    take(BoosterSlowMo);
    driver.wait(1);                             // the grace of its beginning is over
    awaitRaftAt(3);
    jump(right, 0.1);                           // far from the raft
    // Taken in the flight, the shield ends slow motion. The miss then puts him back without using
    // the shield up, unlike one taken when the loss is already open.
    take(BoosterShield);
    driver.wait(0.6);
    EXPECT_TRUE(standsOn(1));
    EXPECT_TRUE(isOn(BoosterShield));
}

TEST_F(Level5Test, SlowMotionHalvesThePaceOfFishAndRafts)
{
    begin();
    take(BoosterSlowMo);                        // before the first fish has set out
    const Node* fish = level->fishes().front();
    const float slowRaft = topSpeedOf(level->platform(6));
    const float slowFish = topSpeedOf(fish);
    // The two measurements took 2 x 270 steps, which is 9 seconds; 1.1 more get past the end of
    // slow motion.
    driver.wait(1.1);
    EXPECT_NEAR(topSpeedOf(level->platform(6)), 2 * slowRaft, 0.2);
    EXPECT_NEAR(topSpeedOf(fish), 2 * slowFish, 0.2);
}

TEST_F(Level5Test, TheRocketTurnsBackForTheBrainAndThenGoesOn)
{
    enter(BoosterRocket);
    const std::vector<Vec2> start = fishAndRafts();
    while (clock() < 3)
        jump(right, 0);                         // counts neither in a hop nor between two
    EXPECT_EQ(fishAndRafts().back(), start.back()) << "the rafts lie still";
    awaitRocketsEnd();
    // The start rocket ends on pillar 1 with the first brain still waiting, which is why the next
    // one begins with a hop back.
    EXPECT_TRUE(standsOn(1) && level->brainWaits());

    take(BoosterRocket);                        // five hops: one back, four on
    awaitRocketsEnd();
    EXPECT_TRUE(standsOn(4));
    EXPECT_EQ(brainsFound(), 1);
    // The rocket passes on to pillar 4 without taking the leaping brain.
    EXPECT_TRUE(level->leapingBrain()->isVisible());
}

TEST_F(Level5Test, ARocketEndsAFlightAndCutShortLeavesHimOnTheRaft)
{
    begin();
    jump(right);
    jump(right, 0.05);
    take(BoosterRocket);
    driver.wait(0.2);
    // The rocket does not go on from the middle of a flight: he is first put back on the pillar
    // where he jumped.
    EXPECT_TRUE(standsOn(1));
    driver.wait(0.5);
    take(BoosterSlowMo);
    const float x = mox().x;
    driver.wait(2);
    EXPECT_TRUE(standsOn(2));
    // On the raft and yet elsewhere: he has been carried along, not left hanging where the rocket
    // ended.
    EXPECT_NE(mox().x, x);
}

TEST_F(Level5Test, ARocketThatIsCutShortBringsHimOverAFish)
{
    enter(BoosterRocket);
    driver.wait(0.5);
    take(BoosterSlowMo);
    // The fish is put right on him. He may be neither hit nor standing, as he is still being
    // brought to the next platform.
    level->fishes().front()->setPosition(mox());
    driver.steps(3);
    EXPECT_FALSE(level->moxStands() || level->isLossOpen());
}

TEST_F(Level5Test, TheExitShowsAfterARocketFromTheLastRaftAndATapOnItWins)
{
    enter();
    playTo(8);
    tap(exit());
    // The exit is there from the start but not shown, and a tap on it must not win before he has
    // reached platform 9.
    EXPECT_FALSE(exit()->isShown() || level->isDecided());
    take(BoosterRocket);
    awaitRocketsEnd();
    EXPECT_TRUE(standsOn(9) && exit()->isShown());
    picture("exit");
    take(BoosterRocket);
    // The first rocket was used up; the second, taken with nowhere left to go, has come back.
    EXPECT_EQ(stock(BoosterRocket), 2);

    take(BoosterPotion);
    // A jump away from the exit: in the air a tap on it must not count, though he has been there
    // already.
    jump(left, 0.05);
    tap(exit());
    EXPECT_FALSE(level->isDecided()) << "he flies";
    driver.wait(1);
    playTo(9);
    tap(exit());
    driver.wait(2.1);
    EXPECT_TRUE(isWon());
}

TEST_F(Level5Test, ARestartLeavesOneTreeAndNoHiddenBrainToTake)
{
    enter();
    playTo(8);
    tapBird();
    driver.wait(1);
    ASSERT_TRUE(level->birdsBrain()->isVisible());
    restart();
    // The tree must not be added a second time by the restart.
    EXPECT_EQ(look::where(level, [](const Node* node) { return look::pictureOf(node) == "Common-tree.png"; }).size(), 1);
    playTo(8);
    // He is put on the place of the hidden brain. The player stops on the last raft before it taps
    // the bird, so the two found are those from the way, and the third must not be taken.
    level->hero->setPosition(level->birdsBrain()->position());
    driver.wait(1.5);
    EXPECT_EQ(brainsFound(), 2);
}

}
