/*
 * Checks the snake's steering, growth and speed, and what boosters, edges, bushes and its own body
 * do to it. The fixture enters the level, and most tests then set the scene directly: they put
 * coins on the head to lengthen the snake, hide the coin to keep its length, or add boosters
 * without taking them from the stock. After that they wait for a state rather than a time where
 * they can. Several tests follow a protection to its end, since the snake must not lose while it
 * is still inside what it was protected from.
 */
#include "levels/Level9/Level9.h"
#include "levels/shared/RocketMox.h"
#include "tests/levels/LevelFixture.h"

namespace {

using enum Level9Direction;

/// The snake, just begun: it waits for the first tap.
class Level9Test : public LevelTest<Level9> {
protected:
    Level9Test() { enter(); }

    Vec2 head() const { return level->snake->headPosition(); }
    void turn(Level9Direction way) { swipe(head() + Level9Snake::unit(way) * 20, {}, 0); }
    // In the corner the coin is out of the snake's way, so that it isn't eaten by chance and the
    // length stays known.
    void hideCoin() { level->coin->setPosition(0, 0); }
    bool flashes() const { return look::showing(level->snake, "Level9-MonsterRedFlash.png")->isVisible(); }

    /// A step for each coin.
    void feed(int coins)
    {
        while (coins-- > 0) {
            level->coin->setPosition(head());
            driver.steps(1);
        }
        hideCoin();
    }

    /// Points a step.
    float pace()
    {
        const Vec2 before = head();
        driver.steps(1);
        return head().distance(before);
    }

    /// Round the tightest loop, as far as it gets.
    void curl()
    {
        // The snake starts downwards, so these three turns close a square of four cells. On the
        // last one the head comes back to the cell that it left four cells ago, where a fifth
        // segment is and a fourth isn't.
        for (const Level9Direction way : {right, up, left}) {
            level->snake->changeSnakeDirection(head() + Level9Snake::unit(way));
            level->disableQuestion();
            waitUntil([&] { return level->isDecided() || level->snake->segments().front().getDirection() == way; });
        }
    }

    bool isInOnePiece() const
    {
        const auto& segments = level->snake->segments();
        for (size_t i = 1; i < segments.size(); ++i) {
            const Vec2 gap = segments[i].position() - segments[i - 1].position();
            // Round a corner two neighbours are apart on both axes, and only the sum of both parts
            // is a whole cell.
            if (std::abs(gap.x) + std::abs(gap.y) != Level9Snake::cell)
                return false;
        }
        return true;
    }
};

TEST_F(Level9Test, TheFirstTapEndsTheHandAndEachAsksForAQuarterTurn)
{
    hideCoin();
    driver.wait(1);
    EXPECT_EQ(head(), (Vec2{672, 388}));
    tap({672, 600});                            // right behind it
    EXPECT_FALSE(level->shownCue());
    EXPECT_GT(head().x, 672);

    // It now heads right, so only the height of a tap counts: 500 is above the head and asks for
    // up, 300 is below and asks for down.
    tap({200, 500});
    tap({200, 300});                            // the last one counts, and only at the grid point
    EXPECT_EQ(head().y, 388);
    driver.steps(10);
    EXPECT_EQ(head().x, 704);
    EXPECT_LT(head().y, 388);
}

TEST_F(Level9Test, ADoubleTapOnItsButtonEndsNoHint)
{
    tap({200, 500});                            // the first hint is free
    take(BoosterHint);
    tap({200, 500});
    EXPECT_TRUE(level->shownCue());
    driver.wait(1);
    tap({200, 500});
    EXPECT_FALSE(level->shownCue());
}

TEST_F(Level9Test, ItSpeedsUpTwiceAndEveryWinCountsAsTwentySeconds)
{
    const int coins = GVStorage::getTotalCoinCount();
    std::map<int, int> lengthBySpeed;
    playUntil([&] {
        // Only the first length at each speed is kept, as try_emplace leaves an existing entry
        // alone. The function returns false each time, so the game is played to its end.
        if (level->snake)
            lengthBySpeed.try_emplace(level->snake->speed, level->snake->length());
        return false;
    });
    ASSERT_TRUE(isWon());
    ASSERT_EQ(lengthBySpeed.size(), 3u);
    EXPECT_TRUE(lengthBySpeed[8] >= 6 && lengthBySpeed[8] < 11) << lengthBySpeed[8];
    EXPECT_TRUE(lengthBySpeed[16] >= 11 && lengthBySpeed[16] < 16) << lengthBySpeed[16];
    EXPECT_EQ(GVStorage::getTotalCoinCount() - coins, 20 + GVStorage::getNumCoinsForLevel(15)) << "also those still in the air";
    EXPECT_TRUE(shows("Coins Left: 0"));
    // The clock has passed 22, so the best time of 20 can't have come from it.
    EXPECT_GT(clock(), 22);
    EXPECT_EQ(GVStorage::getBestTimeForLevel(15), 20);
}

TEST_F(Level9Test, ItsOwnBodyLosesFromTheFifthSegmentOn)
{
    const struct { int length; GVBoosterType booster; bool isLost; } cases[] = {
        {4, BoosterNone, false}, {5, BoosterNone, true}, {5, BoosterShield, false}, {5, BoosterPotion, false}, {5, BoosterHint, false},
    };
    for (const auto& [length, booster, isLost] : cases) {
        level->levelRestart();
        // The snake begins with one segment and gains one for each coin.
        feed(length - 1);
        level->addBoosterToLevel(booster);
        curl();
        driver.wait(0.3);
        EXPECT_EQ(level->isDecided(), isLost) << length << ' ' << booster;
        EXPECT_TRUE(isPlaying()) << "it lies still for a moment";
        EXPECT_FALSE(level->isShieldUsed());
    }
}

TEST_F(Level9Test, TheEdgeLosesAndARescueTurnsItAwayForTwoSeconds)
{
    hideCoin();
    turn(left);
    // Nothing steers it after this turn, so it runs straight into the left edge.
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    EXPECT_EQ(head().x, 132);
    take(BoosterRespawn);
    driver.wait(1.9);
    EXPECT_TRUE(level->isPotionActive);
    EXPECT_FALSE(level->isInEdgeZone(head()));
    driver.wait(0.2);
    EXPECT_FALSE(level->isPotionActive || flashes());
}

TEST_F(Level9Test, AShieldEndsHalfASecondAfterTheEdgeWhateverIsEaten)
{
    hideCoin();
    level->addBoosterToLevel(BoosterShield);
    driver.steps(2);
    EXPECT_TRUE(flashes());
    ASSERT_TRUE(waitUntil([&] { return level->isInEdgeZone(head()); }));
    ASSERT_TRUE(waitUntil([&] { return !level->isInEdgeZone(head()); }));
    // The coin is eaten while the shield is running out and must neither lengthen nor shorten the
    // half second.
    feed(1);
    driver.wait(0.4);
    EXPECT_TRUE(level->isShieldActive);
    driver.wait(0.1);
    EXPECT_FALSE(level->isShieldActive || flashes() || level->isDecided());
}

TEST_F(Level9Test, AStandingSnakePassesNoTurnsDownItsBody)
{
    for (const GVBoosterType booster : {BoosterHint, BoosterRocket}) {
        level->levelRestart();
        feed(3);
        turn(right);
        // It is stopped just where a turn is to be handed from segment to segment. If that went on
        // while it stands, the segments would turn at different places and come apart.
        waitUntil([&] { return level->snake->isOnGridPoint(); });
        level->addBoosterToLevel(booster);
        driver.wait(0.1);
        level->disableAllBoosters();
        driver.wait(1);
        EXPECT_TRUE(isInOnePiece()) << booster;
    }
}

TEST_F(Level9Test, TheRocketPullsInHalfOfWhatIsLeft)
{
    const Vec2 start = head();
    level->addBoosterToLevel(BoosterRocket);
    turn(left);
    driver.wait(7.9);
    EXPECT_TRUE(level->isRocketActive);
    EXPECT_EQ(head(), start);
    // All twenty coins are left, so half of them are ten, and with the first segment that makes
    // eleven.
    EXPECT_GE(level->snake->length(), 11);
    driver.wait(1.2);
    EXPECT_EQ(head().x, start.x) << "the tap hasn't steered";
    // Two points a step is the speed at the start. With eaten coins a snake of this length would
    // be faster.
    EXPECT_EQ(pace(), 2) << "its coins bring no speed";
    EXPECT_FALSE(look::first<RocketMox>(level));
}

TEST_F(Level9Test, TheRocketLeavesASecondToTurnFromTheHedge)
{
    turn(left);
    // Twenty points before the edge, which are gone after ten steps at the first speed. Without
    // the extra second it would lose right after the rocket.
    ASSERT_TRUE(waitUntil([&] { return level->isInEdgeZone(head() - Vec2{20, 0}); }));
    level->addBoosterToLevel(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    driver.wait(0.9);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level9Test, ATailThatTheRocketGrowsOntoTheHeadDoesNoHarm)
{
    feed(5);
    const auto& segments = level->snake->segments();
    level->addBoosterToLevel(BoosterRocket);
    segments.back().getSprite()->setPosition(head() - Vec2{32, 64});    // as at the end of a loop; it grows upwards
    ASSERT_TRUE(waitUntil([&] { return level->snake->touchedSegment() != 0; }));
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    hideCoin();
    turn(right);
    ASSERT_TRUE(waitUntil([&] { return level->snake->touchedSegment() == 0; }, 1));
    EXPECT_FALSE(level->isDecided());

    // While the grace lasts, a touch might be forgiven for that reason alone, so the last check
    // waits for its end.
    ASSERT_TRUE(waitUntil([&] { return !level->hasGrace(); }, 1));
    segments.back().getSprite()->setPosition(head());
    driver.steps(1);
    EXPECT_TRUE(level->isDecided()) << "once it is free, it counts again";
}

TEST_F(Level9Test, AtTheEdgeAndOnTheWayBackNoBoosterEndsTheProtectionThatKeepsItAlive)
{
    // Five segments are the fewest with which it can touch its own body on the way back.
    feed(4);
    level->addBoosterToLevel(BoosterPotion);
    for (const bool isAtTheEdge : {true, false}) {
        ASSERT_TRUE(waitUntil([&] { return level->isInEdgeZone(head()) == isAtTheEdge; }));
        for (const GVBoosterType booster : {BoosterRocket, BoosterHint, BoosterSlowMo})
            EXPECT_FALSE(level->acceptsBooster(booster)) << booster;
        // These two protect the snake themselves, so they may replace the protection that is
        // running.
        EXPECT_TRUE(level->acceptsBooster(BoosterShield) && level->acceptsBooster(BoosterPotion));
    }
    EXPECT_EQ(level->snake->touchedSegment(), 0) << "it has yet to pass its own body";
    ASSERT_TRUE(waitUntil([&] { return level->snake->touchedSegment() != 0; }));
    driver.steps(3);
    EXPECT_TRUE(level->acceptsBooster(BoosterHint));
}

TEST_F(Level9Test, TurnedBackAlongItsOwnBodyItIsSafeUntilTheyPart)
{
    feed(14);
    level->addBoosterToLevel(BoosterShield);
    driver.wait(1.2);                           // it speeds up
    level->snake->speed = 4;
    // From here on the shield no longer explains why it survives: it still touches its body and
    // must be spared until both have parted.
    ASSERT_TRUE(waitUntil([&] { return !level->isShieldActive; }));
    EXPECT_EQ(level->snake->segments().front().getDirection(), up);
    EXPECT_EQ(level->snake->requestedDirection, up) << "once it leads away from the edge, it keeps its heading";
    EXPECT_NE(level->snake->touchedSegment(), 0);
    ASSERT_TRUE(waitUntil([&] { return level->snake->touchedSegment() == 0; }));
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level9Test, APotionThatEndsAtTheEdgeStillTurnsItBack)
{
    feed(4);
    level->addBoosterToLevel(BoosterPotion);
    ASSERT_TRUE(waitUntil([&] { return level->isInEdgeZone(head()); }));
    // Ended by hand inside the edge zone, where the snake would lose at once if the protection
    // went with the potion.
    level->disablePotion();
    ASSERT_TRUE(waitUntil([&] { return !level->isInEdgeZone(head()) && level->snake->touchedSegment() == 0; }));
    driver.wait(1);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level9Test, EachBrainWaitsForItsOwnFiveSeconds)
{
    feed(5);
    driver.wait(3);
    // Kept, because it is asked for its parent after it has left the level.
    const Kept<Node> firstPad = level->child(Level9::padTag);
    feed(5);
    driver.wait(1);
    const std::vector<Node*> pads = look::where(level, [](const Node* node) { return node->tag() == Level9::padTag; });
    ASSERT_EQ(pads.size(), 2u);
    tap(firstPad.get());
    EXPECT_EQ(level->snake->requestedDirection, down) << "that tap doesn't steer";
    level->enableQuestion();
    feed(5);
    driver.wait(2);
    // The first pad is 3 + 1 + 2 = 6 seconds old and gone. The second is only three seconds old,
    // so the pointer to it is still good for the next tap.
    EXPECT_FALSE(firstPad->parent());
    tap(pads[1]);
    tap(level->child(Level9::brainTag)->position());
    level->enableQuestion();
    driver.wait(2.5);
    EXPECT_EQ(brainsFound(), 2) << "the third must be eaten";
    // The third brain came with the fifteenth coin, 2 + 2.5 = 4.5 seconds ago. Half a second later
    // its five are over.
    EXPECT_TRUE(level->child(Level9::brainTag));
    driver.wait(0.5);
    EXPECT_FALSE(level->child(Level9::brainTag));
}

TEST_F(Level9Test, SlowMotionEndsWithASpeedUpOnAGridPoint)
{
    hideCoin();
    level->addBoosterToLevel(BoosterSlowMo);
    EXPECT_EQ(pace(), 1);
    turn(right);
    level->addBoosterToLevel(BoosterSlowMo);    // anew: the first one's speed-up is taken back
    driver.wait(7);
    turn(down);
    waitUntil([&] { return !level->isSlowMotionActive; });
    EXPECT_NEAR(clock(), 10, 0.15);
    ASSERT_FALSE(level->snake->isOnGridPoint());
    // The higher speed has to wait for the next grid point, since longer steps from a place in
    // between could miss it.
    EXPECT_EQ(pace(), 1);
    waitUntil([&] { return level->snake->isOnGridPoint(); });
    EXPECT_EQ(pace(), 4);
}

TEST_F(Level9Test, ALossBeforeTheLastCoinIsCountedStillLeadsToTheWin)
{
    feed(19);
    driver.wait(1);
    const float lastCoin = level->coin->scale();
    feed(1);
    driver.wait(0.3);
    // The last coin is eaten but not yet counted when the loss comes, so the rescue has nothing
    // left to play for and must lead to the win.
    level->lose(0.54f);
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    EXPECT_EQ(level->coinsCollected, 20);
    static_cast<GVGameLostScreenDelegate*>(level)->gameLostScreenBoosterSelected(BoosterRespawn);
    EXPECT_TRUE(waitUntil([&] { return isWon(); }, 0.1));
    restart();
    // The last coin is 1.4 times as large as the others, and the restart brings back one of the
    // usual size to compare.
    EXPECT_FLOAT_EQ(lastCoin, 1.4f * level->coin->scale());
}

TEST_F(Level9Test, BushesGrowOneAfterTheOtherAndLoseLikeTheEdge)
{
    level->createBush();
    // More calls than three bushes need, which shows that no fourth one follows.
    for (int i = 0; i < 20; ++i)
        level->growBushAndCreateNewBushIfFullyGrown();
    const std::vector<Bush*> bushes = look::all<Bush>(level);
    EXPECT_EQ(bushes.size(), 3u);
    EXPECT_TRUE(std::ranges::all_of(bushes, &Bush::isFullyGrown));
    driver.wait(0.5);
    EXPECT_FALSE(level->isDecided());
    bushes.back()->setPosition(head());
    driver.steps(1);
    EXPECT_TRUE(isLost());
}

}
