/*
 * Checks Mox's firing, the hints, what each booster does to bites and swims, and the rescue after
 * a loss. Shots are counted by their sound and kills by the label, which starts from 45
 * alligators. The speeds of turning and swimming are measured over half a second and compared with
 * the level's whole durations.
 */
#include "levels/Level13/Level13.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level13Test : public LevelTest<Level13> {
protected:
    static constexpr Vec2 anywhere{300, 300}, middle{667, 375};

    int shots() { return timesHeard("Common-SFX-lazerPick.wav"); }
    Node* firstGator() const { return level->liveGators().front(); }

    /// Degrees, and points, in the next half second.
    std::pair<float, float> turnAndSwim()
    {
        // Kept, so that the alligator can still be asked for its place if it leaves the level
        // meanwhile.
        const Kept<Node> gator = firstGator();
        const float degrees = level->hero->rotation();
        const Vec2 place = gator->position();
        driver.wait(0.5);
        return {level->hero->rotation() - degrees, gator->position().distance(place)};
    }
};

TEST_F(Level13Test, ATapFiresOnceAndAHeldFingerInBursts)
{
    enter(BoosterPotion);
    tap(anywhere);
    driver.wait(1);
    EXPECT_EQ(shots(), 1);
    EXPECT_TRUE(level->beams().empty());

    driver.press(anywhere);
    driver.wait(0.2);
    driver.press(middle, 1);
    driver.wait(1);
    // One shot from the tap, one from each of the two fingers as it goes down, and six from
    // holding the first.
    EXPECT_EQ(shots(), 1 + 2 + 6) << "a second finger fires only its own shot";
    driver.release(middle, 1);
    driver.wait(1);
    // The first finger is still down, but no further shot may come.
    EXPECT_EQ(shots(), 9);
}

TEST_F(Level13Test, APauseEndsHeldFire)
{
    enter();
    driver.steps(1);
    driver.press(anywhere, 1);
    driver.wait(0.2);
    pause();
    resume();
    driver.wait(2);
    EXPECT_EQ(shots(), 1);
}

TEST_F(Level13Test, TheOpeningHintAimsUntilTheShotThatKills)
{
    enter();
    tap(anywhere);
    driver.wait(4);
    EXPECT_TRUE(level->isHintActive) << "an early shot doesn't keep it away";
    EXPECT_TRUE(level->shownCue());
    // He stands still while the hint shows, so the aim can't be missed.
    EXPECT_EQ(turnAndSwim().first, 0);
    picture("hint");

    tap(anywhere);
    driver.wait(0.1);
    EXPECT_TRUE(shows("Alligators Left: 44"));
    EXPECT_FALSE(level->shownCue());
    // He turns 135 degrees in 0.68 s, thus about 99 in half a second.
    EXPECT_NEAR(turnAndSwim().first, -135 * 0.5 / 0.68, 1);
}

TEST_F(Level13Test, ABoosterInTheFirstSecondKeepsTheOpeningHintAway)
{
    enter();
    take(BoosterShield);
    driver.wait(2);
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level13Test, AHintAimsAtTheNearestAndIsReturnedWithoutAny)
{
    enter(BoosterShield);
    driver.wait(4.5);
    const Kept<Node> nearest = firstGator();
    take(BoosterHint);
    driver.wait(0.3);
    tap(anywhere);
    driver.wait(0.4);
    EXPECT_FALSE(nearest->parent());

    for (Node* gator : level->liveGators())
        gator->removeFromParent();
    // Without timers no new alligator comes, so the second hint has no target.
    level->cancelTimers();
    take(BoosterHint);
    // The first hint was spent; had the second not been returned, only one would be left.
    EXPECT_EQ(stock(BoosterHint), 2);
}

TEST_F(Level13Test, AHintWaitsForAnAlligatorInSight)
{
    enter();
    take(BoosterHint);
    driver.steps(1);
    EXPECT_FALSE(level->shownCue());
    ASSERT_TRUE(waitUntil([this] { return level->shownCue(); }, 3));
    tap(anywhere);
    driver.wait(0.1);
    EXPECT_TRUE(shows("Alligators Left: 44"));
}

TEST_F(Level13Test, ShieldAndPotionTurnBitesIntoKills)
{
    // Nobody shoots here. Without a booster the first bite loses and leaves 45; the shield turns
    // one bite into a kill, the potion three before the loss.
    const struct { GVBoosterType booster; int left; } cases[] = {{BoosterNone, 45}, {BoosterShield, 44}, {BoosterPotion, 42}};
    for (const auto& [booster, left] : cases) {
        enter(booster);
        ASSERT_TRUE(waitUntil([&] { return isLost(); }));
        EXPECT_TRUE(level->counterBox()->child<Label>(GVLevel::counterTag)->text().ends_with(std::to_string(left))) << booster;
    }
}

TEST_F(Level13Test, ARescueCountsTheBiterAndGivesEverySwimItsWholeTime)
{
    enter();
    ASSERT_TRUE(playToLose());
    const size_t swimming = level->liveGators().size() + level->brains().size();
    take(BoosterRespawn);
    EXPECT_TRUE(shows("Alligators Left: 44"));
    EXPECT_EQ(level->liveGators().size() + level->brains().size(), swimming + 1);
    driver.steps(1);
    const float way = firstGator()->position().distance(middle);
    const auto [turn, swim] = turnAndSwim();
    EXPECT_LT(turn, -90);
    // The swim to the middle takes 12 * 0.68 = 8.16 s from wherever the alligator was at the
    // rescue. From 500 points away, half a second covers about 31.
    EXPECT_NEAR(swim, way * 0.5 / (12 * 0.68), 0.5);
}

TEST_F(Level13Test, ARescueIsNotLostToAnAlligatorThatCameWithTheBiter)
{
    enter(BoosterSlowMo);
    ASSERT_TRUE(waitUntil([this] { return level->liveGators().size() == 2; }));
    for (Node* gator : level->liveGators()) {
        // Their own swims would carry them on; stopped in the middle, both bite together.
        gator->stopActions();
        gator->setPosition(middle);
    }
    ASSERT_TRUE(waitUntil([this] { return isLost(); }));
    take(BoosterRespawn);
    driver.wait(1);
    EXPECT_FALSE(isLost());
    // Both count as killed, the second one too, rather than ending the rescued game.
    EXPECT_TRUE(shows("Alligators Left: 43"));
}

TEST_F(Level13Test, SlowMotionSlowsTheSwimsButNotTheTurning)
{
    enter();
    take(BoosterSlowMo);
    driver.steps(1);
    const float way = firstGator()->position().distance(middle);
    const auto [turn, swim] = turnAndSwim();
    EXPECT_NEAR(turn, -135 * 0.5 / 0.68, 1);
    // The swim takes 24 units instead of 12, twice as long, while the turn above keeps its normal
    // pace.
    EXPECT_NEAR(swim, way * 0.5 / (24 * 0.68), 0.5);
}

TEST_F(Level13Test, TheRocketFiresByItselfThroughAPauseUntilHalfHaveCome)
{
    enter(BoosterRocket);
    driver.wait(1);
    tap(anywhere);
    pause();
    // Forgets the shots fired before the pause, so that any heard now was fired during it.
    forgetSounds();
    driver.wait(1);
    EXPECT_EQ(shots(), 0);
    resume();
    driver.wait(1);
    EXPECT_GE(shots(), 18);

    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    // Half of 45, rounded up, is 23; at half a second each that makes 11.5 s.
    EXPECT_NEAR(clock(), 23 * 0.5, 0.1);
    forgetSounds();
    driver.wait(2);
    EXPECT_EQ(shots(), 0);
    EXPECT_GE(brainsFound(), 2);
}

}
