/*
 * Checks the course of vines, the climb and its limits, and how long each protection holds. Since
 * the course changes between runs, some tests let the player go on until the wanted obstacle or
 * bee is there, and then take over with single climbs and leaps. Others restart the level for each
 * booster or height, so that the cases do not touch each other. Heights are fractions of a window
 * 750 high.
 */
#include "actors/HandCommon.h"
#include "levels/Level43/Level43.h"
#include "levels/shared/Effects.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level43Test : public LevelTest<Level43> {
protected:
    static constexpr float height = 750;

    // A negative count climbs down. The rest after each swipe gives the climb time to end before
    // the next one starts.
    void climb(int steps, double rest = 0.25)
    {
        for (int i = 0; i < std::abs(steps); ++i) {
            swipe({800, 400}, {0, steps > 0 ? 20.0f : -20.0f}, 1);
            driver.wait(rest);
        }
    }
    void leap(double rest = 0.3)
    {
        tap({800, 400});
        driver.wait(rest);
    }
    float moxY() const { return level->hero->position().y; }
    bool handShows() const { return level->shownCue(); }
};

TEST_F(Level43Test, ObstaclesAlternateAndChangeTheirKind)
{
    enter();
    for (int round = 0; round < 5; ++round) {
        Level43Obstacles::Course course;
        std::string last;
        // Starting at -2 gives the first obstacle, on vine 1, a gap of 3, which lies within the
        // limits checked below.
        int brains = 0, lastObstacle = -2;
        for (int i = 0; i < 40; ++i) {
            const Level43Obstacles* vine = Level43Obstacles::create(&course, 1);
            // What a vine carries is its last child, and the name tells the kind; an empty name
            // means a bare vine.
            const std::string name = vine->children().back()->name();
            brains += name == "Brain";
            EXPECT_EQ(vine->hasObstacle, name.find("Obstacle") != std::string::npos);
            EXPECT_TRUE(i != 1 || name == "SpikeObstacle");
            EXPECT_TRUE(i != 3 || name == "Brain");
            EXPECT_TRUE((i != 0 && i != 39) || name.empty());
            if (!vine->hasObstacle)
                continue;
            EXPECT_NE(std::exchange(last, name), name);
            const int gap = i - std::exchange(lastObstacle, i);
            EXPECT_TRUE(gap >= 2 && gap <= 4) << i;
        }
        EXPECT_EQ(brains, 3);
    }
}

TEST_F(Level43Test, MoxClimbsBetweenHisLimitsAlsoDuringALeap)
{
    enter();
    climb(-3);
    EXPECT_NEAR(moxY(), 0.18f * height, 0.1f);
    // Three climbs of 0.18 lead from 0.18 to 0.72 of the height, so the limit of 0.8 is met only
    // by the fourth, which begins 0.08 seconds into the leap.
    climb(3);
    leap(0.08);
    climb(1, 0.4);
    EXPECT_NEAR(moxY(), 0.8f * height, 0.1f);
    EXPECT_EQ(level->currentVine, 1);
}

TEST_F(Level43Test, ASpikeThrowsHimOffAndARespawnGoesOneVineBack)
{
    enter();
    climb(-1);
    leap(1);
    ASSERT_TRUE(isLost());
    take(BoosterRespawn);
    // The shield that comes with a respawn is still on after 1.8 seconds and gone 0.3 later.
    driver.wait(1.8);
    EXPECT_EQ(level->currentVine, 0);
    EXPECT_LT(level->hero->position().distance({200.1f, 375}), 0.1f);
    EXPECT_NEAR(look::boxOf(level->vines[0]).x, 200.1f, 0.1f);
    EXPECT_TRUE(level->isShieldActive);
    driver.wait(0.3);
    EXPECT_FALSE(level->isShieldActive);

    // Puts him below the window and turned over, so that the respawn has to restore both height
    // and rotation, not just the vine.
    level->hero->setPosition(200, -100);        // as a bee leaves him
    level->hero->setRotation(-80);
    level->lose();
    take(BoosterRespawn);
    EXPECT_NEAR(moxY(), 375, 0.1f);
    EXPECT_EQ(level->hero->rotation(), 0);
}

TEST_F(Level43Test, ASpikeHitsAgainWhenAProtectionEnds)
{
    enter();
    // The seconds end shortly before each protection does. He hangs on the spike all that time, so
    // it must strike within the next 0.4 seconds without a new touch.
    for (const auto& [booster, seconds] : {std::pair{BoosterShield, 1.0}, {BoosterPotion, 9.5}, {BoosterHint, 0.6}}) {
        level->levelRestart();
        level->addBoosterToLevel(booster);
        climb(-1);
        leap(seconds);
        EXPECT_FALSE(level->isDecided()) << booster;
        driver.wait(0.4);
        EXPECT_TRUE(level->isDecided()) << booster;
    }
}

TEST_F(Level43Test, ABlockOnlyBarsTheClimb)
{
    enter();
    // Asks again at each call, because the vine he is on changes while the player goes on.
    const auto block = [this] { return level->vines[level->currentVine]->child("BlockObstacle"); };
    ASSERT_TRUE(playUntil([&] { return block() && !level->isMoving(); }));
    letGo();
    // Keeps bees from ending the test while he climbs.
    level->protect(5);
    const int way = block()->position().y > moxY() ? 1 : -1;
    climb(4 * way);
    // Multiplied by way, the distance stays positive for as long as the block is still ahead of
    // him, whether he climbs up or down. Four climbs would otherwise carry him past it.
    EXPECT_GT((block()->position().y - moxY()) * way, 0);
    EXPECT_TRUE(level->vines[level->currentVine]->collisionsEnabled);
}

TEST_F(Level43Test, AHintHoldsBeesAndFlowersAndAnyMoveEndsIt)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return look::named(level, "FlowerObstacle") && !level->bees().empty() && !level->isMoving(); }));
    take(BoosterHint);
    const auto places = [this] { return std::pair{look::named(level, "FlowerObstacle")->position(), level->bees().back()->position()}; };
    const auto held = places();
    // A pause and its end must not set the held bees and flowers moving.
    pause();
    resume();
    driver.wait(3);
    EXPECT_EQ(places(), held);
    // The hand asks for a leap and so shows only if the next vine is free; otherwise the cue is of
    // another kind.
    EXPECT_EQ(dynamic_cast<HandCommon*>(level->shownCue()) != nullptr, !level->vines[level->currentVine + 1]->hasObstacle);

    climb(1);
    EXPECT_NE(places(), held);
    EXPECT_FALSE(level->isHintActive || handShows());
    take(BoosterSlowMo);
    const float x = level->bees().back()->position().x;
    driver.wait(0.25);
    // Slowed bees fly 200 a second in a height of 640, which makes 50 in a quarter second, scaled
    // to this window.
    EXPECT_NEAR(x - level->bees().back()->position().x, 50 * height / 640, 5);
}

TEST_F(Level43Test, ABeeThatMeetsHimRightAfterAHintIsKnockedAway)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return !level->bees().empty() && !level->isMoving(); }));
    take(BoosterHint);
    climb(1);
    Node* bee = level->bees().back();
    // A bee's position counts from its parent, so the parent's place is taken off to bring it onto
    // Mox.
    bee->setPosition(level->hero->position() - bee->parent()->position());
    driver.steps(2);
    EXPECT_TRUE(effect::isBeaten(bee));
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level43Test, WhoClimbsAsTheHintShowsLeapsPastTheSpike)
{
    enter();
    // Heights of the window
    const struct { int climbs; float spike, noted; } cases[] = {{0, 0.49f, 0.5f}, {-1, 0.49f, 0.5f}, {0, 0.7f, 0.7f}, {1, 0.7f, 0.7f}, {2, 0.7f, 0.7f}};
    for (const auto& [climbs, spike, noted] : cases) {
        level->levelRestart();
        // The vine keeps the obstacle's height apart from the spike's own position, so a case has
        // to set both.
        level->vines[1]->child("SpikeObstacle")->setY(spike * height);
        level->vines[1]->obstacleHeight = noted * height;
        climb(climbs);
        level->addBoosterToLevel(BoosterHint);
        // Obeys the cue: a negative rotation points up, any other down. The leap that follows must
        // then clear the spike, wherever the first climbs have left him.
        climb(look::all<Sprite>(level->shownCue()).front()->rotation() < 0 ? 1 : -1, 1);
        leap(0.6);
        ASSERT_FALSE(level->isDecided()) << climbs << " climbs, a spike at " << noted;
    }
}

TEST_F(Level43Test, TheNextBoosterFindsHimSafeOnASpikeThatARocketOrAShieldHasBroughtHimTo)
{
    enter();
    for (const auto& [booster, seconds] : {std::pair{BoosterRocket, 0.02}, {BoosterShield, 0.3}}) {
        level->levelRestart();
        climb(-1);
        level->addBoosterToLevel(booster);
        leap(seconds);
        ASSERT_EQ(level->currentVine, 1);
        // Slow motion protects from nothing, so what keeps him unhurt on the spike for this half
        // second must be left from the booster before.
        level->addBoosterToLevel(BoosterSlowMo);
        driver.wait(0.5);
        EXPECT_FALSE(level->isDecided()) << booster;
    }
}

TEST_F(Level43Test, TheRocketEndsOnAFreeVine)
{
    enter();
    // The course differs from round to round. Vine 20 may carry an obstacle, and as two obstacles
    // are at least two vines apart, 21 is then free.
    for (int i = 0; i < 8; ++i) {
        level->levelRestart();
        level->addBoosterToLevel(BoosterRocket);
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
        EXPECT_FALSE(level->vines[level->currentVine]->hasObstacle);
        EXPECT_TRUE(level->currentVine == 20 || level->currentVine == 21);
    }
}

TEST_F(Level43Test, TheRocketFliesHalfTheRestAndNoHintComesInTheLastLeap)
{
    enter(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    EXPECT_TRUE(level->hasGrace());
    // From vine 39 only the leap to the goal is left, so the hint goes back into stock.
    ASSERT_TRUE(playUntil([&] { return level->currentVine == 39; }));
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterHint), 3);
    EXPECT_TRUE(playToWin());
}

}
