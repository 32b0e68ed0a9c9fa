/*
 * Checks the climb by putting him at chosen places on the cliff and letting exact times pass. His
 * place is kept in the cliff's coordinates, while the figure on the screen belongs to the level,
 * so the two have to agree after each scroll, restart, rocket or respawn. Many tests put him into
 * the rock at the side, the quickest way to a hit. Protection after a respawn lasts until two
 * seconds after the next touch, so a test that needs a second hit has to touch and wait first.
 */
#include "levels/Level35/Level35.h"
#include "tests/levels/LevelFixture.h"

namespace {

/// The cliff climb.
class Level35Test : public LevelTest<Level35> {
protected:
    static constexpr float width = 1334, height = 750;
    static constexpr int shieldIcon = 8898889;

    Level35BG& cliff() const { return *level->background; }
    // A reference, so that tests can also write his place. That alone does not scroll the cliff;
    // putMoxAt() does both.
    Vec2& mox() const { return cliff().moxActualPosition; }
    void press() { driver.press({600, 300}); }
    void release() { driver.release({600, 300}); }

    void putMoxAt(Vec2 place)
    {
        mox() = place;
        // Scrolls so that he appears at a quarter of the height, but not below the cliff's foot.
        // At y 600 the cliff goes to 187.5 - 600 = -412.5; at y 100 it stays at 0.
        cliff().setY(std::min(0.0f, 0.25f * height - place.y));
    }

    void expectRigOverHisPlace() const
    {
        // The figure stands 87.9 points above his place, with the cliff's scrolling taken into
        // account.
        const Vec2 lift = level->child(Level35::moxTag)->position() - cliff().pointToWorld(mox());
        EXPECT_NEAR(lift.x, 0, 0.01);
        EXPECT_NEAR(lift.y, 0.1171875 * height, 0.01);
        EXPECT_LE(cliff().position().y, 0);
    }
};

TEST_F(Level35Test, AfterPhoneAndHandTheFingerClimbsAndOnlyThenTiltSteers)
{
    enter();
    EXPECT_TRUE(level->child(Level35::phoneTag));
    driver.tilt({0.5f, 0});
    driver.wait(2.1);
    EXPECT_TRUE(level->child(Level35::handTag));
    // The tilt has been on for two seconds without effect, since he has not climbed yet.
    EXPECT_EQ(mox().x, width / 2);

    driver.tilt({});
    const float start = mox().y;
    press();
    driver.wait(0.6);
    EXPECT_FALSE(level->child(Level35::handTag));
    // 0.6 seconds are 36 steps of 9.375 points, 337.5 in all. The tolerance allows for one step
    // more or less.
    EXPECT_NEAR(mox().y - start, 36 * 0.0125 * height, 0.013 * height);
    EXPECT_LT(cliff().position().y, 0);
    release();
    driver.tilt({0.5f, 0});
    driver.steps(4);
    EXPECT_FALSE(cliff().isMoving());
    // After the first climb tilt steers without a finger too: four steps take him about 42 points
    // to the right.
    EXPECT_NEAR(mox().x, (0.5 + 0.0317) * width, 0.1);
    expectRigOverHisPlace();

    restart();
    EXPECT_FALSE(level->child(Level35::phoneTag));
    EXPECT_EQ(mox().y, start);
    expectRigOverHisPlace();
}

TEST_F(Level35Test, RocksHitByTheirBands)
{
    enter();
    const float scale = cliff().level35BgScale;
    // Places are given in the picture's own points and scaled here. The probe is one point wide
    // and high, so 280 and 286 lie on either side of the rock's edge.
    const auto hits = [&](float x, float y) { return cliff().checkRockCollision({x * scale, y * scale, 1, 1}); };
    EXPECT_TRUE(hits(280, 210));
    EXPECT_TRUE(hits(1136 - 280, 210));
    EXPECT_FALSE(hits(286, 210));
    EXPECT_FALSE(hits(280, 500)) << "inside the picture, beside the rock";
}

TEST_F(Level35Test, AMoxWhoIsHitCoastsOnButCannotWin)
{
    enter();
    // x 0 is inside the rock, and the finish is 60 points higher, less than seven steps of
    // climbing. He is hit at once and still gets past the line.
    putMoxAt({0, 0.927f * cliff().size().height - 60});
    press();
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }, 0.1));
    driver.wait(0.3);
    EXPECT_GT(mox().y, 0.927f * cliff().size().height);
    EXPECT_FALSE(isLost());
    driver.wait(0.1);
    EXPECT_TRUE(isLost());
}

TEST_F(Level35Test, RespawnSearchesSidewaysAfterARockAndDownwardsAfterAnEnemy)
{
    enter();
    putMoxAt({width - 20, 600});
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    take(BoosterRespawn);
    EXPECT_EQ(mox().y, 600);
    // He was at 1314 and is now left of 1264: at the same height, but clear of the rock.
    EXPECT_LT(mox().x, width - 70);
    EXPECT_FALSE(cliff().checkCollisionsRocket());

    // The touch starts the last two seconds of protection. They must be over before the enemy can
    // hit him.
    press();
    release();
    driver.wait(2.1);
    const Vec2 inItsWay{width / 2, cliff().enemies[15].node->position().y - 80};
    putMoxAt(inItsWay);
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    take(BoosterRespawn);
    EXPECT_EQ(mox().x, inItsWay.x);
    // He has gone down by at least 111.75 points in the same column.
    EXPECT_LE(mox().y, inItsWay.y - 0.149f * height);
    expectRigOverHisPlace();
}

TEST_F(Level35Test, AfterARespawnNothingHurtsUntilTwoSecondsAfterTheNextTouch)
{
    enter();
    const Vec2 inTheRock{20, 600};
    putMoxAt(inTheRock);
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    take(BoosterRespawn);
    putMoxAt(inTheRock);
    // Without a touch the protection does not run out, even deep in the rock.
    driver.wait(10);
    EXPECT_FALSE(level->isDecided());
    press();
    release();
    putMoxAt(inTheRock);
    driver.wait(1.9);
    EXPECT_FALSE(level->isDecided());
    driver.wait(0.2);
    EXPECT_TRUE(level->isDecided());
}

TEST_F(Level35Test, WhoWatchesAHintIsOutOfHarmAndAPotionWaitsForHisNextTouch)
{
    enter(BoosterPotion);
    EXPECT_FALSE(isOn(BoosterPotion));
    take(BoosterHint);
    // The potion chosen at the start has not been used up, because he has not been touched yet.
    EXPECT_EQ(stock(BoosterPotion), 3);
    putMoxAt({20, 600});
    driver.wait(5);
    EXPECT_FALSE(level->isDecided());
    take(BoosterPotion);
    driver.wait(1);
    EXPECT_FALSE(isOn(BoosterPotion));
    press();
    driver.steps(2);
    EXPECT_TRUE(isOn(BoosterPotion));
}

TEST_F(Level35Test, HeClimbsWhileAnyFingerIsDown)
{
    enter();
    const Vec2 thumbs[] = {{200, 300}, {1100, 300}};
    driver.press(thumbs[0], 0);
    driver.steps(5);
    driver.press(thumbs[1], 1);
    driver.steps(5);
    driver.release(thumbs[0], 0);
    driver.steps(5);
    EXPECT_TRUE(cliff().isMoving());
    driver.release(thumbs[1], 1);
    driver.steps(2);
    EXPECT_FALSE(cliff().isMoving());
}

TEST_F(Level35Test, RespawnInAClosedRowGoesDownTheMiddle)
{
    enter();
    // This rock hit would normally move him sideways, but the enemies below are set in a row
    // across the whole width, about 95 points apart, and leave no gap.
    putMoxAt({20, 200});
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    for (int i = 0; i < 15; ++i) {
        Node* trap = cliff().enemies[i].node;
        // Their paths have to stop first, or the next step would carry them out of the row.
        trap->stopActions();
        trap->setPosition(i * width / 14, 280);
    }
    take(BoosterRespawn);
    EXPECT_TRUE(isPlaying());
    EXPECT_EQ(mox().x, width / 2);
    EXPECT_LT(mox().y, 200);
    expectRigOverHisPlace();
}

TEST_F(Level35Test, TheRocketFliesHalfOfTheWayAndLandsAtAFreePlace)
{
    enter(BoosterRocket);
    EXPECT_FALSE(level->child(Level35::phoneTag));
    press();
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    // The finish is at 0.927 of the cliff, so half of the way is 0.4635. He may land up to one
    // window height above that, where the first free place is.
    EXPECT_NEAR(mox().y, 0.4635f * cliff().size().height + height / 2, height / 2);
    EXPECT_FALSE(cliff().isMoving()) << "even under a finger";
    mox().x = 0;
    driver.wait(5);
    EXPECT_FALSE(level->isDecided()) << "he has not been touched yet";

    release();
    take(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return isWon(); })) << "inside the wall no place is free";
}

TEST_F(Level35Test, AShieldLosesItsIconAtTheHitAndHoldsTwoSecondsMore)
{
    enter(BoosterShield);
    ASSERT_TRUE(level->child(shieldIcon));
    forgetSounds();
    putMoxAt({20, 600});
    // He stays in the rock all the time, so one sound means one hit and not one in each step.
    driver.wait(1.9);
    EXPECT_FALSE(level->child(shieldIcon));
    EXPECT_FALSE(level->isDecided());
    EXPECT_EQ(timesHeard("Level83-brickHit.mp3"), 1);
    driver.wait(0.2);
    EXPECT_TRUE(level->isDecided());
}

TEST_F(Level35Test, SlowMotionStretchesTheMovesButNotTheWaits)
{
    enter();
    take(BoosterSlowMo);
    EXPECT_FALSE(level->child(Level35::phoneTag));
    const auto share = [&](int enemy) { return cliff().enemies[enemy].node->position().x / width; };
    driver.wait(3.55);
    EXPECT_NEAR(share(0), 0.2, 0.001);
    EXPECT_NEAR(share(15), 0.52, 0.001);
    // Up to here 6.25 of the ten slow seconds have passed, and 9.85 by the next press, so the
    // climb begins just before slow motion ends.
    driver.wait(0.95 + 1.75);
    EXPECT_NEAR(share(15), 0.66, 0.005);

    driver.wait(3.6);
    press();
    driver.steps(2);
    EXPECT_TRUE(cliff().isMoving());
    driver.wait(1.3);
    // The end of slow motion stops the climb although the finger is still down, and sets the
    // enemies back to the start of their paths.
    EXPECT_FALSE(cliff().isMoving());
    EXPECT_NEAR(share(0), 0.2, 0.001);
    EXPECT_NEAR(share(15), 0.52, 0.001);
}

TEST_F(Level35Test, TheHintPlaysTheLessonAgainAsOftenAsItIsTaken)
{
    enter();
    for (int left : {2, 1}) {
        // The lesson has to be over again before the next hint can show that it starts anew.
        playFor(2.5);
        take(BoosterHint);
        const Node* phone = level->child(Level35::phoneTag);
        ASSERT_TRUE(phone);
        EXPECT_FALSE(phone->boundingBox().intersects(fullBoundingBox(level->child(Level35::moxTag)))) << "it hides him";
        EXPECT_EQ(stock(BoosterHint), left);
    }
}

}
