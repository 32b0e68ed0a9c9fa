/*
 * Checks Level8, where the hero jumps from a turning rock in the direction he faces, and lands on
 * a rock, in the water or ashore. Tests do not wait for the right moment: they turn the rock
 * themselves and tap, so a way is simply a list of rock numbers, and each jump must have landed
 * before the next tap counts. On this rest the tests of angles, brains, alligators, saves and
 * boosters. The speed at which a rock turns tells which booster is at work.
 */
#include "levels/Level8/Level8.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level8Test : public LevelTest<Level8> {
protected:
    int rockId() const { return level->currentRock()->rockId; }
    bool standsOn(int id) const
    {
        // The number alone is not enough: after a save he must also be at the middle of the rock
        // and have his size back, which the scale shows.
        const bool isThere = level->hero->position().distance(level->rock(id)->pointToWorld({0, 0})) < 0.1f;
        return level->standsOnRock() && rockId() == id && isThere && level->hero->scale() > 0.05f;
    }
    void awaitRock() { ASSERT_TRUE(waitUntil([this] { return level->standsOnRock(); }, 3)); }

    /// Taps in the moment in which his rock is turned so.
    void jumpAt(float degrees)
    {
        level->currentRock()->setRotationRock(degrees);
        // He stands 15 degrees behind his rock, as he does when they turn together, so the two
        // have to be set as a pair.
        level->hero->setRotation(degrees - 15);
        tap({600, 400});
    }
    // Rocks count their rotation the opposite way to the angle of a direction, hence the minus.
    void jumpTo(int id) { jumpAt(-pond::PointToDegree(level->rock(id)->position() - level->currentRock()->position())); }
    void goBy(const std::vector<int>& ids)
    {
        for (const int id : ids) {
            jumpTo(id);
            awaitRock();
            ASSERT_TRUE(standsOn(id)) << id;
        }
    }
    // This way leads past the alligators, so it needs no booster.
    void goTo17() { goBy({3, 5, 7, 8, 10, 13, 14, 16, 15, 17}); }

    /// The rocks that he jumps to from now on, while the rocket is on.
    std::vector<int> rocketsWay()
    {
        std::vector<int> way{rockId()};
        waitUntil([&] {
            // A rock is added only when the number changes, so standing on it for many steps gives
            // one entry, and a rock visited again later gives another.
            if (way.back() != rockId())
                way.push_back(rockId());
            return !level->isRocketActive;
        });
        return way;
    }

    int degreesIn(int steps, const Level8Rock* rock)
    {
        const int before = rock->getRockRotation();
        driver.steps(steps);
        // Adding 360 covers the step over the full circle: from 350 to 35 gives 35 - 350 + 360 =
        // 45. It holds for less than one turn.
        return (rock->getRockRotation() - before + 360) % 360;
    }
    // There are 60 steps in a second, so 12 are a fifth of it.
    int degreesInAFifthOfASecond() { return degreesIn(12, level->currentRock()); }
    const Node* hand() const { return look::first<HandCommon>(level); }
};

TEST_F(Level8Test, TheFirstNeighbourThatHeFacesWinsAlsoOverTheShore)
{
    constexpr int water = -1, shore = 0;
    // Neighbouring angles stand on both sides of a border: from rock 20, 33 degrees still reach
    // the shore and 34 lead to rock 21. The last row shows that whole turns and negative angles
    // count as well, as 725 is 5 and -10 is 350.
    const struct { std::vector<int> from17; int degrees; int outcome; } cases[] = {
        {{19, 20}, 305, water}, {{19, 20}, 306, shore}, {{19, 20}, 33, shore}, {{19, 20}, 34, 21},
        {{19, 21}, 305, water}, {{19, 21}, 306, shore}, {{19, 21}, 51, shore}, {{19, 21}, 52, 22},
        {{22}, 321, 21},        {{22}, 322, shore},     {{22}, 54, shore},     {{22}, 55, water},
        {{}, 340, 19},          {{}, 725, 22},          {{}, -10, 22},         {{}, 90, water},
    };
    for (const auto& [from17, degrees, outcome] : cases) {
        enter();
        goTo17();
        goBy(from17);
        jumpAt(degrees);
        driver.wait(0.3);
        // The order matters: a win and a loss are asked for first, because otherwise the number of
        // a rock would hide them.
        EXPECT_EQ(isWon() ? shore : level->isLossOpen() ? water : rockId(), outcome) << degrees;
    }
}

TEST_F(Level8Test, ARockTurnsOnlyUnderMoxAndABlueOneFaster)
{
    enter(BoosterShield);
    EXPECT_TRUE(hand()->isVisible());
    EXPECT_NEAR(degreesInAFifthOfASecond(), 45, 1);
    jumpTo(3);                                  // the first tap counts
    EXPECT_FALSE(hand()->isVisible());
    tap({600, 400});                            // in the air
    // During the jump both the rock he left and the one he flies to stand still.
    EXPECT_EQ(degreesIn(3, level->rock(1)) + degreesIn(3, level->rock(3)), 0);
    awaitRock();
    ASSERT_TRUE(standsOn(3));
    goBy({5, 7});
    // Rock 7 is a blue one, and turns by 75 degrees where others turn by 45.
    EXPECT_NEAR(degreesInAFifthOfASecond(), 75, 1);
    EXPECT_NEAR(std::remainder(level->hero->rotation() - level->currentRock()->getRockRotation(), 360), -15, 1.5);
}

TEST_F(Level8Test, BrainsComeAtTheStartAndWithTheFifthAndTheNinthJump)
{
    enter();
    EXPECT_TRUE(level->hasBrainOn(2));
    goBy({3, 5, 7, 8});
    // Four jumps so far, so rock 10 is still empty; the fifth brings its brain, and landing there
    // takes it. The ninth jump, to 14, brings the one on 22.
    EXPECT_FALSE(level->hasBrainOn(10));
    goBy({7});
    EXPECT_TRUE(level->hasBrainOn(10));
    goBy({8, 10, 13});
    EXPECT_FALSE(level->hasBrainOn(10) || level->hasBrainOn(22));
    goBy({14});
    EXPECT_TRUE(level->hasBrainOn(22));
    // The restart clears the count of jumps and puts the first brain back.
    restart();
    EXPECT_TRUE(standsOn(1) && level->hasBrainOn(2) && !level->hasBrainOn(22));
}

TEST_F(Level8Test, ASaveOrARespawnPutsHimOnTheRockHeLeft)
{
    const struct { const char* mishap; std::vector<int> way; float degrees; const char* sound; } cases[] = {
        {"drowned", {3, 5, 7}, 265, "Common-SFX-landsinwater.wav"},
        {"bitten between rocks", {3, 2}, 14, "Common-SFX-alligatorgrowl.wav"},
        {"bitten over water", {3, 5, 7, 8, 10, 13, 14, 16}, 255, "Common-SFX-alligatorgrowl.wav"},
    };
    for (const auto& [mishap, way, degrees, sound] : cases) {
        for (const GVBoosterType booster : {BoosterShield, BoosterPotion, BoosterRespawn}) {
            SCOPED_TRACE(testing::Message() << mishap << ", booster " << booster);
            enter();
            goBy(way);
            forgetSounds();
            // This is the jump that fails; the way before it ends on the rock to which he has to
            // return.
            jumpAt(degrees);
            ASSERT_TRUE(waitUntil([this] { return level->isLossOpen(); }, 1));
            EXPECT_EQ(timesHeard(sound), 1);
            // A shield or potion saves while the loss is still open, but a respawn belongs to the
            // time after it is decided.
            if (booster == BoosterRespawn)
                driver.wait(1);
            take(booster);
            driver.wait(1.5);

            EXPECT_TRUE(standsOn(way.back()));
            EXPECT_GT(level->hero->position().x, 50);
            // The limit suits both kinds of rocks, and shows that the rock turns under him again.
            EXPECT_GT(degreesInAFifthOfASecond(), 40);
            EXPECT_EQ(isOn(booster), booster == BoosterPotion);
            EXPECT_EQ(lives(), 5);
        }
    }
}

TEST_F(Level8Test, ARespawnAfterDrowningFromTheFirstRockStartsAnew)
{
    enter();
    // He fetches the brain from rock 2 and returns to the first rock, so that there is something
    // to lose by starting anew.
    goBy({3, 2, 3, 1});
    jumpAt(150);
    driver.wait(1.2);
    ASSERT_EQ(brainsFound(), 1);
    take(BoosterRespawn);
    EXPECT_TRUE(standsOn(1) && level->hasBrainOn(2));
    EXPECT_EQ(brainsFound(), 0);
}

TEST_F(Level8Test, AShieldTakesBitesUntilTheLandingAndAPotionStays)
{
    for (const GVBoosterType booster : {BoosterShield, BoosterPotion}) {
        enter(booster);
        goBy({3, 2});
        EXPECT_TRUE(isOn(booster));
        // The jump from 2 to 5 goes over an alligator. The shield takes the bite and is gone after
        // the landing.
        goBy({5});
        EXPECT_EQ(isOn(booster), booster == BoosterPotion);
    }
}

TEST_F(Level8Test, OverWaterNoBoosterLetsHimJumpAgain)
{
    enter(BoosterSlowMo);
    driver.wait(9.5);                           // it ends while he sinks
    jumpAt(150);
    take(BoosterRocket);
    take(BoosterHint);
    // Neither was used, so the three of each are still there.
    EXPECT_EQ(stock(BoosterRocket) + stock(BoosterHint), 6);
    // He keeps trying to jump while he sinks. Only the first jump may be heard.
    while (isPlaying())
        jumpTo(3);
    EXPECT_TRUE(isLost());
    EXPECT_EQ(timesHeard("Common-SFX-jump2.wav"), 1);
}

TEST_F(Level8Test, TheRocketFollowsItsRouteOverTheAlligators)
{
    // The rocks before the rocket starts, the way expected of it, counted from the rock he stands
    // on, and whether it ends ashore.
    const struct { std::vector<int> before; std::vector<int> way; bool wins; } cases[] = {
        {{}, {1, 3, 2, 5, 7, 8, 10, 12}, false},
        {{3, 5, 7, 8, 9}, {9, 10, 12, 14, 16, 15}, false},
        {{3, 5, 7, 8, 10, 13, 14, 16}, {16, 15, 17, 19}, false},
        {{3, 5, 7, 8, 10, 13, 14, 16, 15, 17, 19}, {19, 20, 21}, true},
    };
    for (const auto& [before, way, wins] : cases) {
        // Each round uses up a rocket, so one is added to keep the stock from running out.
        GVStorage::incrementBoosterCountForType(1, BoosterRocket);
        enter();
        goBy(before);
        take(BoosterRocket);
        EXPECT_EQ(rocketsWay(), way);
        EXPECT_EQ(isWon(), wins);
        if (wins)
            continue;
        EXPECT_TRUE(standsOn(way.back()));
        // After the rocket the rock turns at its usual speed again, and 15 is a blue one.
        EXPECT_NEAR(degreesInAFifthOfASecond(), way.back() == 15 ? 75 : 45, 1);
    }
}

TEST_F(Level8Test, TheRocketsJumpLooksAheadAndEndsSafelyWhenAnotherBoosterComes)
{
    enter(BoosterRocket);
    ASSERT_TRUE(waitUntil([this] { return rockId() == 5; }));       // from 2, over an alligator
    EXPECT_NEAR(level->hero->rotation(), 14.3, 0.1);
    // The slow motion ends the rocket in the middle of a jump, and this jump must still be brought
    // to a safe landing.
    take(BoosterSlowMo);
    driver.wait(1);
    ASSERT_TRUE(standsOn(5));
    // The way back over the same alligator, now without the rocket's protection.
    jumpTo(2);
    EXPECT_TRUE(waitUntil([this] { return isLost(); }, 1)) << "his own jump is not safe";
}

TEST_F(Level8Test, SlowMotionOutlastsAPauseAndTheCountOfAnEarlierRocket)
{
    enter(BoosterRocket);
    ASSERT_TRUE(waitUntil([this] { return rockId() == 8; }));
    take(BoosterSlowMo);
    awaitRock();
    // More jumps follow the interrupted rocket, which must not count them as its own and end the
    // slow motion.
    goBy({7, 8});
    pause();
    resume();
    // Slowed down, the rock turns by 20 degrees instead of 45, and still does so after the pause.
    EXPECT_NEAR(degreesInAFifthOfASecond(), 20, 1);
    driver.wait(10);
    EXPECT_NEAR(degreesInAFifthOfASecond(), 45, 1);
}

TEST_F(Level8Test, AHintWaitsForTheLandingAndOutlastsAPause)
{
    enter();
    jumpTo(3);
    take(BoosterHint);
    EXPECT_FALSE(hand()->isVisible());
    // A tap in the air must not use up the hint, which has yet to begin.
    tap({600, 400});
    awaitRock();
    pause();
    resume();
    // The hint holds the rock still and shows the hand until he taps or another booster takes
    // over.
    EXPECT_EQ(degreesInAFifthOfASecond(), 0);
    EXPECT_TRUE(hand()->isVisible());
    picture("hint");
    take(BoosterPotion);
    EXPECT_FALSE(hand()->isVisible());
    EXPECT_NEAR(degreesInAFifthOfASecond(), 45, 1);
}

// The parameter is the width of a window that is 768 high.
class Level8HintTest : public Level8Test, public testing::WithParamInterface<float> {};

TEST_P(Level8HintTest, HintsLeadAshoreWithoutABite)
{
    setWindow({GetParam(), 768});
    enter();
    std::vector<int> way;
    // The limit ends the test if the hints lead him in a circle.
    while (isPlaying() && way.size() < 20) {
        way.push_back(rockId());
        level->addBoosterToLevel(BoosterHint);
        // No rock is turned by hand here: the direction of the jump comes from the hint alone.
        tap({600, 400});
        driver.wait(0.7);
    }
    EXPECT_EQ(way, (std::vector{1, 3, 5, 7, 8, 10, 13, 14, 16, 15, 17, 19, 20, 21}));
    EXPECT_TRUE(isWon());
}

INSTANTIATE_TEST_SUITE_P(Widths, Level8HintTest, testing::Values(1024, 1366, 1706));

}
