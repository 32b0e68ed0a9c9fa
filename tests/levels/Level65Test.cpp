/*
 * Checks the arithmetic of the rope's swing, then plays the level to check its lesson, its
 * boosters and its ending. The fixture's helpers bring about what the tests need, such as a leap
 * that no rope can catch or a monster laid on Mox. An ASSERT that fails in such a helper ends only
 * the helper, not the test that called it.
 */
#include "actors/HandCommon.h"
#include "levels/Level65/Level65.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level65Test : public LevelTest<Level65> {
protected:
    static constexpr Vec2 middle{800, 400};

    Vec2 mox() const { return level->hero->position(); }
    bool isOnHisRope() const
    {
        const Level65Rope* rope = level->ropes[level->currentMoxOnRope];
        return rope->parent()->pointToWorld(rope->getPositionforMox(mox())).distance(mox()) < 30;
    }

    /// Until he is too low for any rope. The lesson's own leap would be safe.
    void missARope()
    {
        ASSERT_TRUE(playUntil([&] { return level->currentMoxOnRope > 0 && !level->isInAir(); }));
        // At 100 he is well under 195, the 0.26 of a 750 high window below which the player
        // expects no rope to catch him.
        ASSERT_TRUE(playUntil([&] { return level->isInAir() && mox().y < 100; }, Player::Aim::lose));
        letGo();
    }

    bool isAskedToTap() const { return dynamic_cast<HandCommon*>(level->shownCue()); }

    void putAMonsterOnMox()
    {
        ASSERT_TRUE(waitUntil([&] { return !level->monsters().empty(); }));
        Node* monster = level->monsters().back();
        // A position counts in the parent's space, so Mox's place in the world is converted first;
        // the steps that follow let the level notice the touch.
        monster->setPosition(monster->parent()->pointFromWorld(mox() + Vec2{20, 10}));
        driver.steps(3);
    }
};

TEST_F(Level65Test, MoxHangsWhereTheRopeSwings)
{
    enter();
    Level65Rope* rope = level->ropes[0];
    const struct { int frame; float y, aside, degrees; } cases[] = {
        {10, 225, 0, 0}, {1, 600, 0, 0}, {1, 225, -142.2f, 36}, {20, 225, 142.2f, -40},
        {21, 300, 90.6f, -32}, {30, 225, 0, -4}, {40, 225, -142.2f, 36},
    };
    for (const auto& [frame, y, aside, degrees] : cases) {
        rope->swingFrame = frame;
        EXPECT_NEAR(rope->getPositionforMox({0, y}).x, 313.5f + aside, 0.2f) << frame;
        EXPECT_NEAR(rope->getRotationForMox({0, y}), degrees, 0.01f) << frame;
    }
    EXPECT_FLOAT_EQ(Level65Rope::getMoxPositionY(13, 50, 100, 0), 40);
}

TEST_F(Level65Test, TheLessonShowsASwipeAndThenATap)
{
    enter();
    driver.wait(3);
    for (int rope = 0; rope < 4; ++rope)
        EXPECT_TRUE(look::showing(level->ropes[rope], rope % 2 == 0 ? "SwingRope1.png" : "SwingRope20.png")) << rope;
    EXPECT_TRUE(level->monsters().empty());
    for (int i = 0; i < 3; ++i) {
        swipe(middle, {0, 40}, 1);
        driver.wait(0.7);
    }
    // 525 is 0.7 of a height of 750, the upper limit that the player's climbs keep to as well.
    EXPECT_NEAR(mox().y, 525, 0.1f);
    EXPECT_TRUE(isAskedToTap());
    EXPECT_TRUE(level->monsters().empty());
    tap(middle);
    EXPECT_TRUE(level->isInAir() && !level->shownCue());
}

TEST_F(Level65Test, TheFirstTapsTeachAndDontKill)
{
    enter();
    tap(middle);
    EXPECT_TRUE(isAskedToTap());
    EXPECT_FALSE(level->isInAir());
    for (const bool isAsked : {true, false}) {
        // Both rounds leap at the same bad moment, with rope 0 at frame 5 and rope 1 around frame
        // 20: the first is forgiven, the second decides the level.
        ASSERT_TRUE(waitUntil([&] { return level->ropes[0]->swingFrame == 5 && level->ropes[1]->swingFrame > 15 && level->ropes[1]->swingFrame < 25; }));
        tap(middle);
        driver.wait(0.7);
        EXPECT_EQ(level->isDecided(), !isAsked);
    }
}

TEST_F(Level65Test, TheRocketAndAHintedLeapEndInSafety)
{
    enter(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    driver.wait(0.8);
    putAMonsterOnMox();
    EXPECT_FALSE(level->isDecided());

    level->levelRestart();
    take(BoosterHint);
    tap(middle);
    driver.wait(0.5);
    // Still flying after half a second, he has missed the rope, so hanging on one later shows a
    // rescue and no plain catch.
    ASSERT_TRUE(level->isInAir()) << "no rope has caught him";
    driver.wait(0.3);
    EXPECT_FALSE(level->isDecided());
    EXPECT_TRUE(isOnHisRope());
}

TEST_F(Level65Test, ShieldPotionAndRocketSaveAFall)
{
    enter();
    for (const GVBoosterType booster : {BoosterShield, BoosterPotion, BoosterRocket}) {
        level->levelRestart();
        missARope();
        const int rope = level->currentMoxOnRope;
        take(booster);
        driver.wait(0.25);
        EXPECT_FALSE(level->isDecided()) << booster;
        EXPECT_NEAR(mox().y, 225, 0.1f) << booster;
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive && !level->isShieldActive; }, 3)) << booster;
        driver.wait(0.1);
        // The rocket takes him half way to rope 14, rounded down: from rope 1 to 15 / 2 = 7. The
        // other two put him back on the rope he left.
        EXPECT_EQ(level->currentMoxOnRope, booster == BoosterRocket ? (rope + 14) / 2 : rope);
        EXPECT_EQ(isOn(booster), booster == BoosterPotion);
        EXPECT_TRUE(isOnHisRope()) << booster;
    }
}

TEST_F(Level65Test, ABrainComesBeyondTheLastRopeAlsoAfterASavedFall)
{
    enter(BoosterShield);
    missARope();
    driver.wait(0.3);
    // Counted before the course grows, so that ropes - 1 still names the rope that was last until
    // then; the brain is expected 667, half of 1334, beyond it.
    const size_t ropes = level->ropes.size();
    ASSERT_TRUE(playUntil([&] { return level->ropes.size() > ropes; }));
    ASSERT_FALSE(level->brains().empty());
    const Node* brain = level->brains().back();
    EXPECT_NEAR(brain->parent()->pointToWorld(brain->position()).x, look::middleOf(level->ropes[ropes - 1]).x + 667, 1);
}

TEST_F(Level65Test, AShieldBeatsOneMonsterAndTheNextKnocksHimOffForGood)
{
    enter();
    take(BoosterShield);
    putAMonsterOnMox();
    driver.wait(1.1);
    EXPECT_TRUE(level->monsters().empty());
    EXPECT_FALSE(level->isShieldActive || level->isDecided());

    Touch finger;
    finger.location = middle;
    level->onTouchBegan(finger);
    putAMonsterOnMox();
    ASSERT_TRUE(level->isDecided());
    // The finger went down before the hit; lifting it after the loss must not set him moving.
    level->onTouchEnded(finger);
    EXPECT_FALSE(level->isMoving());
}

TEST_F(Level65Test, SlowMotionCallsMonstersHalfAsOftenAndThoseThatHavePassedGo)
{
    enter(BoosterSlowMo);
    driver.wait(9.5);
    EXPECT_EQ(level->monsters().size(), 2u);
    level->protect(100);
    driver.wait(30);
    EXPECT_LE(level->monsters().size(), 5u);
}

TEST_F(Level65Test, AHintWaitsForTheLeapsEndAndComesBackIfHeFalls)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->isInAir() && !level->monsters().empty(); }));
    take(BoosterHint);
    EXPECT_FALSE(level->isHolding());
    driver.press(middle);
    driver.wait(1);
    driver.release(middle);
    driver.steps(1);
    EXPECT_TRUE(level->isHolding() && isOnHisRope());
    putAMonsterOnMox();
    EXPECT_FALSE(level->isDecided());

    level->levelRestart();
    missARope();
    take(BoosterHint);
    driver.wait(1);
    EXPECT_TRUE(isLost());
    // The first hint was spent, 3 to 2; the one taken in a hopeless fall came back, so 2 are left.
    EXPECT_EQ(stock(BoosterHint), 2);
}

TEST_F(Level65Test, ARocketThatTheLeapOvertakesComesBack)
{
    enter();
    // From these ropes the rocket aims no further than the leap itself: (11 + 14) / 2 = 12 and (12
    // + 14) / 2 = 13. With nothing gained it has to return to the stock.
    for (const int rope : {11, 12}) {
        ASSERT_TRUE(playUntil([&] { return level->currentMoxOnRope == rope && level->isInAir(); }));
        take(BoosterRocket);
        ASSERT_TRUE(level->isRocketActive);
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 1));
        EXPECT_EQ(level->currentMoxOnRope, rope + 1);
        EXPECT_EQ(stock(BoosterRocket), 3) << rope;
    }
}

TEST_F(Level65Test, TheLastJumpTakesNoRocketAndNoSecondTap)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->currentMoxOnRope == 14 && level->isInAir(); }));
    letGo();
    const float x = mox().x;
    tap(middle);
    take(BoosterRocket);
    EXPECT_EQ(stock(BoosterRocket), 3);
    EXPECT_TRUE(waitUntil([&] { return isWon(); }, 1));
    // 333.5 is a quarter of 1334, the width of the last jump as the player plans it; the margin
    // allows for his being already under way when x is read.
    EXPECT_NEAR(mox().x, x + 333.5f, 30);
}

}
