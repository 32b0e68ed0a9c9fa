/*
 * Plays the level in simulated time and checks its lanes, hints, boosters, obstacles and pace. The
 * tests enter the level, bring about a situation by steering or by aimAt(), and then read the run
 * state, the rows and the clock. Most of them depend on where the cart is when a row arrives, so
 * waits and swipes have to stay in their order. In levelMoveSpeed a smaller number means a faster
 * level: 0.9 at the start, 0.7 and 0.5 after the speed-ups.
 */
#include "LifeManager.h"
#include "levels/Level19/Level19.h"
#include "tests/levels/LevelFixture.h"

namespace {

using OBSTACLE_TYPE = Level19Obstacles::OBSTACLE_TYPE;
using enum Level19Obstacles::OBSTACLE_TYPE;
using enum Level19Obstacles::OBSTACLE_POSITION;

class Level19Test : public LevelTest<Level19> {
protected:
    static constexpr float up = 60, down = -60;

    const Node* cart() const { return level->child(Level19::cartTag); }
    // As a fraction of a window height of 750: the lanes lie near 0.3, 0.5 and 0.69.
    float lane() const { return cart()->position().y / 750; }
    float speed() const { return level->runState().levelMoveSpeed; }
    int counter() const { return level->runState().obstaclesCreated; }
    bool waitForHand() { return waitUntil([this] { return level->shownCue(); }, 6); }
    float arrowDegrees() const { return look::showing(level->shownCue(), "Common-arrow.png")->rotation(); }

    // The wait lets the cart reach its new lane, so that the caller can read its place or swipe
    // again.
    void steer(float way)
    {
        swipe({600, 400}, {0, way}, 1);
        driver.wait(0.25);
    }

    /// The player goes on until such a thing is in the next row, and the cart is then steered into its lane. That is
    /// before the first speed-up: else he starts again.
    const Node* aimAt(OBSTACLE_TYPE type)
    {
        // isNext looks for a row 330 to 370 points ahead of the cart, and also ends the run once
        // more than 22 rows were created. In that case thing is still null, which sends the loop
        // round again. After ten restarts without success it throws, so a test cannot hang here.
        const Node* thing = nullptr;
        const auto isNext = [&] {
            for (const Level19Obstacles* row : level->rows())
                if (std::abs(row->position().x - cart()->position().x - 350) < 20 && row->child(type))
                    thing = row->child(type);
            return thing || counter() > 22;
        };
        for (int runs = 0; !playUntil(isNext) || !thing; ++runs) {
            if (runs == 10)
                throw std::runtime_error("None came");
            LifeManager::getInstance()->addAllLives();
            restart();
        }
        letGo();
        // From an outer lane to the other it takes two swipes. Lanes are at least 142 points
        // apart, so a gap of 75 or less means that the cart is already in the lane of the thing.
        for (int i = 0; i < 2; ++i)
            if (std::abs(thing->position().y - cart()->position().y) > 75)
                steer(thing->position().y > cart()->position().y ? up : down);
        return thing;
    }
};

TEST_F(Level19Test, EachSwipeChangesOneLane)
{
    enter(BoosterPotion);
    // Each entry starts from where the one before ended. A way of 14 is too short to count, 300
    // still moves a single lane, and a swipe beyond an outer lane changes nothing. The middle is
    // 0.5 when reached from below but 0.49 from above, and the tolerance of 0.003 tells the two
    // apart.
    const struct { float way, lane; } swipes[] = {{14, 0.5f}, {300, 0.69f}, {up, 0.69f}, {-300, 0.49f}, {down, 0.3f}, {down, 0.3f}, {up, 0.5f}};
    for (const auto& [way, expected] : swipes) {
        swipe({600, 400}, {0, way}, 6);
        driver.wait(0.25);
        EXPECT_NEAR(lane(), expected, 0.003) << way;
    }
}

TEST_F(Level19Test, AHandHoldsTheWorldAtTheSecondRow)
{
    enter();
    ASSERT_TRUE(waitForHand());
    EXPECT_EQ(counter(), 2);
    EXPECT_EQ(arrowDegrees(), 90);
    // Place, number of rows and clock are compared after five seconds, and a pause comes first
    // because resuming must not set the held world going.
    const Vec2 held = level->rows().front()->position();
    const float time = clock();
    pause();
    resume();
    driver.wait(5);
    picture("hand");
    EXPECT_EQ(level->rows().front()->position(), held);
    EXPECT_EQ(level->rows().size(), 2u);
    EXPECT_EQ(clock(), time);

    steer(down);
    EXPECT_FALSE(waitUntil([this] { return isOn(BoosterHint); }, 2.5)) << "a swipe calls off the second hand";
}

TEST_F(Level19Test, TheSecondHandFollowsATapWhichCostsNothingAndLeavesSlowMotionItsEnd)
{
    enter();
    ASSERT_TRUE(waitForHand());
    tap({600, 400});
    ASSERT_TRUE(waitForHand());
    EXPECT_EQ(counter(), 4);

    restart();
    take(BoosterSlowMo);
    // Slow motion raises the value from 0.9 to 1.3. The swipe that ends the hand must leave it
    // there, and the end of the booster brings 0.9 back.
    EXPECT_NEAR(speed(), 1.3, 0.001);
    ASSERT_TRUE(waitForHand());
    steer(down);
    EXPECT_NEAR(speed(), 1.3, 0.001);
    ASSERT_TRUE(playUntil([this] { return !isOn(BoosterSlowMo); }));
    EXPECT_NEAR(speed(), 0.9, 0.001);
}

TEST_F(Level19Test, ALossTakesAwayAHandThatHasJustCome)
{
    enter();
    ASSERT_TRUE(waitForHand());
    steer(down);                                // where the second row is blocked
    ASSERT_TRUE(waitUntil([this] { return level->runState().collidedWithObstacle; }));
    // The hint is added between the collision and the loss, a gap of less than 0.1 seconds, so
    // that the hand is up when the loss arrives.
    level->addBoosterToLevel(BoosterHint);
    ASSERT_TRUE(level->shownCue());
    ASSERT_TRUE(waitUntil([this] { return isLost(); }, 0.1));
    EXPECT_FALSE(level->shownCue());
}

TEST_F(Level19Test, EachKindOfObstacleLosesAndARespawnGoesOnThroughIt)
{
    // The loop takes four respawns, one for each type, so the stock is raised by one beforehand.
    GVStorage::incrementBoosterCountForType(1, BoosterRespawn);
    enter();
    for (const OBSTACLE_TYPE type : {OBSTACLE_CAT, OBSTACLE_TRAP0, OBSTACLE_TRAP1, OBSTACLE_SPIKES}) {
        aimAt(type);
        picture("obstacle" + std::to_string(type));
        // Clears the sounds of earlier rounds, so that the count of 1 below belongs to this
        // collision alone.
        forgetSounds();
        ASSERT_TRUE(waitUntil([this] { return isLost(); }, 3)) << type;
        EXPECT_EQ(timesHeard(type == OBSTACLE_CAT ? "Common-SFX-catcatch.wav" : "Common-SFX-hitobstacle.wav"), 1);
        take(BoosterRespawn);
        driver.wait(0.2);
        ASSERT_TRUE(isPlaying());
    }
}

TEST_F(Level19Test, AShieldTakesOneHitAndAPotionAllWhileTheCartBlinks)
{
    enter(BoosterShield);
    ASSERT_TRUE(playUntil([this] { return !isOn(BoosterShield); }, Player::Aim::lose));
    EXPECT_FALSE(level->isDecided());
    take(BoosterPotion);
    const Node* white = look::showing(cart(), "Level19-cart_white.png");
    const float start = clock();
    int blinks = 0;
    bool wasWhite = false;
    ASSERT_TRUE(playUntil([&] {
        // Counts changes from hidden to visible: exchange() stores the present state and returns
        // the former one, so a white cart that stays visible over several checks adds 1 once.
        blinks += !std::exchange(wasWhite, white->isVisible()) && white->isVisible();
        return !isOn(BoosterPotion);
    }, Player::Aim::lose));
    EXPECT_NEAR(clock() - start, 10, 0.1);
    // Seven seconds with a blink each half second and three with one each quarter make 14 + 12 =
    // 26, give or take one.
    EXPECT_NEAR(blinks, 7 / 0.5 + 3 / 0.25, 1);
    EXPECT_FALSE(white->isVisible());
}

TEST_F(Level19Test, ItSpeedsUpAtRowsTwentyFiveAndFifty)
{
    enter();
    // The condition is met when row 26, and later row 51, has been created.
    for (const auto& [row, expected] : {std::pair{25, 0.7}, {50, 0.5}}) {
        ASSERT_TRUE(playUntil([&] { return counter() > row; }));
        ASSERT_TRUE(level->child(GVLevel::textTag));
        EXPECT_EQ(level->child<Label>(GVLevel::textTag)->text(), "Speeding Up!");
        EXPECT_NEAR(speed(), expected, 0.001);
    }
}

TEST_F(Level19Test, AMatChangesThePaceAndDisarmsItsRowAndARocketReturnsToThatPace)
{
    enter();
    const auto* row = static_cast<const Level19Obstacles*>(aimAt(OBSTACLE_SPEED_DOWN)->parent());
    picture("mat");
    const float before = speed();
    ASSERT_TRUE(waitUntil([&] { return !row->armed; }));
    // The pace is read one step after the row is found disarmed, to let the change take effect.
    driver.steps(1);
    EXPECT_NEAR(speed(), before + 0.2, 0.001);
    ASSERT_GT(speed(), 0.91) << "slower than at the start";

    const int start = counter();
    take(BoosterRocket);
    driver.wait(0.6);
    picture("rocket");
    EXPECT_GE(level->rows().size(), 2u);
    ASSERT_TRUE(waitUntil([this] { return !isOn(BoosterRocket); }));
    // The rocket brings exactly thirty rows, and afterwards the pace set by the mat holds, not the
    // one from before it.
    EXPECT_EQ(counter(), start + 30);
    EXPECT_NEAR(speed(), before + 0.2, 0.001);

    restart();
    aimAt(OBSTACLE_SPEED_UP);
    ASSERT_TRUE(waitUntil([this] { return speed() < 0.8f; }, 3));
    EXPECT_NEAR(speed(), 0.7, 0.001);
}

TEST_F(Level19Test, AStartRocketSkipsThirtyRowsAndTheLessonAndCreditsTheirBrains)
{
    enter(BoosterRocket);
    // With a start rocket the counter begins far below zero and still has to stand at exactly 30
    // when the flight ends.
    EXPECT_LT(counter(), -15);
    ASSERT_TRUE(waitUntil([this] { return !isOn(BoosterRocket); }, 1));
    EXPECT_EQ(counter(), 30);
    EXPECT_NEAR(speed(), 0.9, 0.001);
    for (const Level19Obstacles* row : level->rows())
        EXPECT_EQ(row->armed, row->position().x >= 667);
    playFor(1.2);
    EXPECT_GE(brainsFound(), 1);
    EXPECT_LE(brainsFound(), level->runState().brainCreated);
}

TEST_F(Level19Test, ARocketThatIsCutShortLeavesNothingHarmfulAtTheCart)
{
    enter(BoosterRocket);
    // The shield is added in mid-flight and ends the rocket early; the same border at 667 must
    // hold then too.
    driver.wait(0.4);
    level->addBoosterToLevel(BoosterShield);
    ASSERT_FALSE(level->rows().empty());
    for (const Level19Obstacles* row : level->rows())
        EXPECT_EQ(row->armed, row->position().x >= 667);
}

TEST_F(Level19Test, ABrainBehindAnObstacleCountsOnce)
{
    enter();
    aimAt(OBSTACLE_BRAIN);
    picture("brain");
    // The potion carries the cart through the obstacle, and six seconds leave time for a second
    // count to show.
    take(BoosterPotion);
    driver.wait(6);
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level19Test, ADoubleTapOnItsButtonEndsNoHint)
{
    enter();
    steer(up);
    take(BoosterHint);
    // The first tap comes right after the hint was taken and must not close it; a second later the
    // same tap does.
    tap({600, 400});
    EXPECT_TRUE(level->shownCue());
    driver.wait(1);
    tap({600, 400});
    EXPECT_FALSE(level->shownCue());
}

TEST_F(Level19Test, NothingHitsInTheSecondAfterAHint)
{
    enter();
    ASSERT_TRUE(waitForHand());
    steer(down);                                // where the second row is blocked
    const Level19Obstacles* row = level->rows().back();
    // The hint has to come while the row is less than 150 points away, so that it reaches the cart
    // within the 0.9 seconds checked below. Were it further off, the test would prove nothing
    // about the time after a hint.
    ASSERT_TRUE(waitUntil([&] { return row->position().x < cart()->position().x + 150; }));
    level->addBoosterToLevel(BoosterHint);
    driver.wait(1);
    tap({600, 400});
    ASSERT_TRUE(waitUntil([&] { return !row->armed; }, 0.9));
    driver.steps(2);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level19Test, AHintPointsToTheFreeLaneOrIsReturned)
{
    enter();
    steer(up);
    take(BoosterHint);
    EXPECT_EQ(arrowDegrees(), 90);
    steer(down);

    // Lower in the middle lane than at the start, he is still told to stay there.
    restart();
    take(BoosterPotion);
    steer(up);
    steer(down);
    ASSERT_TRUE(waitUntil([this] { return level->rows().front()->position().x < cart()->position().x; }));
    take(BoosterHint);
    EXPECT_EQ(arrowDegrees(), 90);
    EXPECT_TRUE(waitUntil([this] { return arrowDegrees() != 90; }, 2));

    // The case in which a hint has nothing to tell: the cart is not changing lanes, and the row
    // just ahead has one obstacle and a free middle lane.
    const auto isWellPlaced = [this](const Level19Obstacles* row) {
        const float way = row->position().x - cart()->position().x;
        return way > 50 && way < 200 && row->obstacleCount == 1 && row->freeLane == POSITION_MIDDLE && !level->isChangingLane();
    };
    ASSERT_TRUE(playUntil([&] { return std::ranges::any_of(level->rows(), isWellPlaced); }));
    take(BoosterHint);
    EXPECT_FALSE(isOn(BoosterHint));
    // Two hints were used up above; the third is given back, which leaves 1 in stock.
    EXPECT_EQ(stock(BoosterHint), 1);
}

}
