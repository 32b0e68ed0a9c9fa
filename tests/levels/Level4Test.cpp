/*
 * Hops Mox over five pillars with timed swipes and checks fish, brains, boosters and rescues. Most
 * tests depend on exact waits: jump() lasts a fixed time, and a wait of 1.1 seconds before a
 * second jump brings him into a fish. Where fish are not the subject, protect() keeps them from
 * ending the test. What came of it is read from the pillar he stands on and from the brains found.
 */
#include "levels/Level4/Level4.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level4Test : public LevelTest<Level4> {
protected:
    // A tap here brings down the bird's brain.
    static constexpr Vec2 bird{1145, 460};
    // The x of each pillar in the usual window; standsOn() allows 5 to either side.
    static constexpr float pillars[] = {128, 373, 667, 915, 1238};

    void jump(float way, double rest = 0.6)
    {
        swipe({400, 600}, {way, 0}, 1);
        // One step comes off for the swipe, so that swipe and wait together last for rest.
        driver.wait(rest - Stage::stepTime);
    }
    void jumpRight(int count)
    {
        while (count-- > 0)
            jump(200);
    }

    const Node* fish() const { return level->fishes().front(); }
    bool standsOn(int pillar) const { return std::abs(level->hero->position().x - pillars[pillar]) < 5; }
};

TEST_F(Level4Test, OnATabletNoFishReachesTheFirstPillar)
{
    setWindow({1024, 768});
    enter();
    for (const float way : {200, 200, 200, -200, -200, -200}) {     // back to the brain, over both waves of fish
        swipe({400, 600}, {way, 0}, 1);
        driver.wait(0.6);
        // Protection of 0.7 seconds outlasts the next jump of 0.6. After the last one it runs out,
        // and he stands on the first pillar for 15 seconds with nothing but the distance to guard
        // him.
        level->protect(0.7f);
    }
    driver.wait(15);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level4Test, OnALongPhoneTheTreeStandsOnTheBank)
{
    setWindow({2400, 1080});
    enter();
    // The tree's middle must lie to the right of the last pillar's left edge, also in so wide a
    // window.
    EXPECT_GT(look::middleOf(look::showing(level, "Common-tree.png")).x, look::boxOf(look::showing(level, "Level4-kolona5.png")).minX());
}

TEST_F(Level4Test, TheHandWaitsForItsSwipe)
{
    enter();
    const Vec2 start = level->hero->position();
    // The hand asks for a swipe to the right, so one to the left does nothing, neither before nor
    // after a pause.
    jump(-200);
    pause();
    resume();
    jump(-200);
    EXPECT_EQ(level->hero->position(), start);
    EXPECT_TRUE(level->isHintActive);
    jump(200);
    EXPECT_TRUE(standsOn(1));
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level4Test, TheFirstSwipeAfterAPauseJumps)
{
    enter();
    jumpRight(1);
    level->protect(100);
    // The first press pauses and the second goes on, after which the very next swipe has to count.
    for (int i = 0; i < 2; ++i) {
        driver.pressBack();
        driver.wait(0.2);
    }
    jumpRight(1);
    EXPECT_TRUE(standsOn(2));
}

TEST_F(Level4Test, AHintPointsBackToAWaitingBrain)
{
    enter();
    jumpRight(1);
    level->protect(100);
    jumpRight(2);
    level->addBoosterToLevel(BoosterHint);
    const Vec2 held = fish()->position();
    // The brain waits behind him, so a swipe to the right is refused, and the fish are still held
    // after two seconds. Only the swipe back to pillar 2 ends the hint.
    jump(200, 2);
    EXPECT_TRUE(standsOn(3));
    EXPECT_EQ(fish()->position(), held);

    jump(-200);
    EXPECT_TRUE(standsOn(2));
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level4Test, AHintWaitsForTheEndOfAJump)
{
    enter();
    jump(200, 0.1);
    // Taken 0.1 seconds into the jump, the hint is kept until he has landed on pillar 1 and begins
    // there.
    take(BoosterHint);
    EXPECT_FALSE(level->isHintActive);
    driver.wait(0.5);
    EXPECT_TRUE(level->isHintActive && standsOn(1));
    jump(200);
    EXPECT_TRUE(standsOn(2));
}

TEST_F(Level4Test, SplashesGoWhenTheyAreOverAndWithARestart)
{
    enter();
    const auto splashes = [this] { return std::ssize(look::all<Particles>(level)); };
    jump(200, 0.4);
    EXPECT_EQ(splashes(), 0) << "the first ones are only heard";
    driver.wait(20);
    EXPECT_GT(splashes(), 0);
    // Twenty seconds bring many splashes; that no more than 8 are left shows that the old ones are
    // removed.
    EXPECT_LE(splashes(), 8);
    level->levelRestart();
    EXPECT_EQ(splashes(), 0) << "the hand would hold them in the air";
}

TEST_F(Level4Test, EachOfTheThreeBrainsIsFoundOnce)
{
    enter();
    jumpRight(1);
    level->protect(100);
    tap(bird);
    // The second tap must not bring a second brain.
    tap(bird);
    jumpRight(3);
    driver.wait(1.5);
    EXPECT_EQ(brainsFound(), 1);

    // The first one has fallen where he came from; then the last one leaps over the middle.
    for (int i = 0; i < 4; ++i)
        jump(-200);
    driver.wait(1.5);
    EXPECT_EQ(brainsFound(), 2);
    jumpRight(2);
    // Hops between two pillars until the third brain is found. The limit of 50 ends the test even
    // if it never comes.
    for (int i = 0; i < 50 && brainsFound() < 3; ++i)
        jump(i % 2 == 0 ? 200 : -200, 0.8);
    driver.wait(2);
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level4Test, ABrainThatARestartHasHiddenIsNotFound)
{
    enter();
    jumpRight(1);
    tap(bird);
    driver.wait(1);
    // The brain has been brought down but not collected when the restart hides it, so walking over
    // all pillars must not find it.
    level->levelRestart();
    driver.steps(1);
    level->protect(100);
    jumpRight(4);
    driver.wait(1.5);
    EXPECT_TRUE(standsOn(4));
    EXPECT_EQ(brainsFound(), 0);
}

TEST_F(Level4Test, FishPassAProtectedMox)
{
    enter();
    // Here end is how long to wait after the jump until the booster is off, and 0 means it is off
    // by then. For the potion 0.35 and 9.8 seconds add up to just over ten.
    const struct { GVBoosterType booster; bool isLost; double end; } cases[] = {
        {BoosterNone, true, 0},
        {BoosterShield, false, 1.2},            // after the fish
        {BoosterPotion, false, 9.8},
        {BoosterHint, false, 0},                // it has asked for this jump
    };
    for (const auto& [booster, isLost, end] : cases) {
        // A restart puts the fish back to their first places, so the same waits lead into the same
        // fish in each round.
        level->levelRestart();
        driver.steps(2);
        jump(200);
        driver.wait(1.1);
        level->addBoosterToLevel(booster);
        jump(200, 0.35);                       // into a fish
        EXPECT_EQ(level->isDecided(), isLost) << booster;
        EXPECT_EQ(isOn(booster), end > 0) << booster;
        driver.wait(end);
        EXPECT_FALSE(isOn(booster)) << booster;
    }
}

TEST_F(Level4Test, SlowMotionHalvesTheFishesPaceForTenSeconds)
{
    enter();
    jumpRight(1);
    // The fastest rise of the first fish in one step. The first round has no earlier height to
    // compare with and counts as 0.
    const auto pace = [this](double seconds) {
        float most = 0;
        float y = 0;
        for (int i = 0; i < seconds * 60; ++i, driver.steps(1)) {
            const float next = fish()->position().y;
            most = std::max(most, i > 0 ? next - y : 0);
            y = next;
        }
        return most;
    };
    const float usual = pace(3);
    level->addBoosterToLevel(BoosterSlowMo);
    EXPECT_NEAR(pace(9.8), usual / 2, 1);
    // Together with the 9.8 seconds measured before, this passes the end of slow motion at ten.
    driver.wait(0.3);
    EXPECT_NEAR(pace(3), usual, 2);
}

TEST_F(Level4Test, ARescuedMoxStandsWhereHeJumpedFrom)
{
    enter();
    jumpRight(1);
    driver.wait(1.1);
    jump(200, 0.3);                            // into a fish
    ASSERT_TRUE(level->isDecided());
    // Swipes after the loss, one each way, must not change the pillar to which the rescue brings
    // him.
    jump(-200, 0.2);
    jump(200, 1);
    take(BoosterRespawn);
    driver.steps(1);
    EXPECT_TRUE(standsOn(1));
    jump(200);
    EXPECT_TRUE(standsOn(2));
}

TEST_F(Level4Test, ARescueLeavesSlowMotionTheRestOfItsTime)
{
    enter();
    jumpRight(1);
    level->addBoosterToLevel(BoosterSlowMo);
    ASSERT_TRUE(playToLose());
    // Slow motion began after one jump of 0.6 seconds and so ends at 10.6 on the clock. A loss at
    // 4 leaves 6.6, and the checks lie 0.3 before and after that end.
    const float secondsLeft = 10 - clock() + 0.6f;
    take(BoosterRespawn);
    driver.wait(secondsLeft - 0.3);
    EXPECT_TRUE(level->isSlowMotionActive);
    driver.wait(0.6);
    EXPECT_FALSE(level->isSlowMotionActive);
}

TEST_F(Level4Test, TheExitGoesWithALossAndComesBackWithARescue)
{
    enter();
    jumpRight(1);
    level->protect(3);
    jumpRight(3);
    driver.wait(1.1);
    for (int i = 0; i < 50 && !level->isDecided(); ++i) {
        jump(-200);                            // sooner or later into a fish
        // Covers only the jump back to the last pillar. The jump away from it stays open to the
        // fish, so the rescue has to put him on pillar 4 again, beside the exit.
        level->protect(0.6f);
        jump(200);
    }
    driver.wait(1);
    const Node* exit = level->child(1111);
    EXPECT_EQ(exit->opacity(), 0);
    take(BoosterRespawn);
    driver.wait(0.5);
    EXPECT_TRUE(standsOn(4));
    EXPECT_EQ(exit->opacity(), 255);
}

TEST_F(Level4Test, TheRocketTurnsBackForAWaitingBrain)
{
    enter();
    level->addBoosterToLevel(BoosterRocket);
    for (int i = 0; i < 20; ++i)
        jump(200, 0.1);                             // counts neither in a hop nor between two
    driver.wait(0.5);
    EXPECT_TRUE(standsOn(1));                       // by the fourth pillar, where the brain falls
    EXPECT_FALSE(level->isRocketActive);

    level->protect(100);
    // Brings him to the last pillar with the brain now behind him, so the rocket has to fly left,
    // as far as pillar 0.
    jumpRight(3);
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(2.6);
    EXPECT_TRUE(standsOn(0));
    EXPECT_FALSE(level->isRocketActive);
    driver.wait(1);
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level4Test, TheRocketEndsAtTheLastPillar)
{
    enter();
    jumpRight(1);
    level->protect(100);
    jumpRight(2);
    for (int i = 0; i < 3; ++i)
        jump(-200);
    driver.wait(1);
    ASSERT_EQ(brainsFound(), 1);
    // With the brain found on the way back, nothing waits behind him. From pillar 3 the rocket has
    // one hop left and must stop there.
    jumpRight(3);
    level->addBoosterToLevel(BoosterRocket);    // one hop
    driver.wait(1);
    EXPECT_TRUE(standsOn(4));
    EXPECT_FALSE(level->isRocketActive);
}

TEST_F(Level4Test, ARocketThatIsCutShortBringsHimOverAFish)
{
    enter();
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(0.6);
    take(BoosterSlowMo);
    // Puts a fish right onto him as the rocket breaks off; he must be left unhurt for these steps.
    level->fishes().front()->setPosition(level->hero->position());
    driver.steps(3);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level4Test, ASkipOpensTheShopWithBrainsOnce)
{
    enter();
    level->addBoosterToLevel(BoosterSkip);
    EXPECT_TRUE(GVStorage::isShopActivated());
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 45);
    // The second skip finds the shop already open, and the count of brains stays at 45.
    level->addBoosterToLevel(BoosterSkip);
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 45);
}

}
