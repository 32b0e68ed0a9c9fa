/*
 * Checks the walk by tilt, the filling of the jar, the coins, the rock, the brains and the
 * boosters. Most tests stop the rain first and then put single drops straight onto Mox, so that
 * nothing else can touch him. The catch is read from the percentage on the jar, where 40 fish make
 * 100 %.
 */
#include "levels/Level15/Level15.h"
#include "tests/levels/LevelFixture.h"

namespace {

using enum FishDropType;

class Level15Test : public LevelTest<Level15> {
protected:
    /// From now on only the test's own drops come.
    void stopRain()
    {
        level->cancelTimers();
        // Cancelling the timers must not leave the level standing still, so its update is started
        // again.
        level->startUpdate();
    }

    FishDroplet* addDrop(FishDropType type, Vec2 place)
    {
        FishDroplet* drop = FishDroplet::createWithPosition(place, type);
        drop->setScaleOnChildren(type == brain ? 0.4f : 0.85f);
        dropLayer()->add(drop);
        return drop;
    }
    Kept<FishDroplet> dropOnMox(FishDropType type)
    {
        // A rock does harm only at the head, everything else takes effect in the jar. Two steps
        // give the level time to notice the contact.
        Kept<FishDroplet> drop = addDrop(type, type == rock ? level->headBox().center() : level->getJar()->boundingBox().center());
        driver.steps(2);
        return drop;
    }
    void catchFish(int count)
    {
        // One at a time, each with its own steps, so that every fish is caught and counted singly.
        while (count-- > 0)
            dropOnMox(goodFish);
    }

    Node* dropLayer() const { return look::where(level, [](const Node* node) { return dynamic_cast<const Layer*>(node); }).front(); }
    float jarX() const { return level->getJar()->position().x; }
    std::string percent() const { return look::first<Label>(level->getJar())->text(); }
    bool showsWater(int stage) const { return look::showing(level, "level15-water_rising_0" + std::to_string(stage) + ".png")->opacity() > 0; }
};

TEST_F(Level15Test, TheSlightestTiltWalksHimAsFarAsTheEnds)
{
    enter();
    stopRain();
    const float start = jarX();
    driver.tilt({0.005f, 0});
    driver.wait(1);
    // 0.005 * 1334 / 56.8 * 1.5 is 0.18 points a step, about 10.6 in a second of 60 steps.
    EXPECT_NEAR(jarX() - start, 0.005 * 1334 / 56.8 * 1.5 * 60, 0.5);
    driver.tilt({1, 0});
    driver.wait(1);
    EXPECT_NEAR(jarX(), 0.89 * 1334 - 100, 0.1);
    // He has reached the end, but his legs must still be walking.
    EXPECT_TRUE(waitUntil([&] { return look::showing(level, "level15-walk-04.png"); }, 1));
    driver.tilt({-1, 0});
    driver.wait(1);
    EXPECT_NEAR(jarX(), 0.135 * 1334 - 18, 0.1);
}

TEST_F(Level15Test, GoodFishRaiseTheWaterAndABadOneEmptiesTheJar)
{
    enter();
    stopRain();
    catchFish(3);
    // 3 of 40 is 7.5 %, and the fraction is dropped.
    EXPECT_EQ(percent(), "7%");
    EXPECT_FALSE(showsWater(1));
    catchFish(9);
    // With 12 fish, 30 %, only the picture of the second stage may show.
    EXPECT_TRUE(showsWater(2));
    EXPECT_FALSE(showsWater(1));
    dropOnMox(badFish);
    EXPECT_EQ(percent(), "0%");
    EXPECT_FALSE(showsWater(2) || level->isDecided());
}

TEST_F(Level15Test, CoinsFollowTheLevelsOwnTable)
{
    const struct { float seconds; int coins; } cases[] = {{33.5f, 40}, {34.5f, 35}, {56.5f, 5}, {57.5f, 0}};
    for (const auto& [seconds, coins] : cases) {
        enter();
        stopRain();
        catchFish(39);
        EXPECT_FALSE(level->isDecided());
        // Set after 39 fish, so the clock stands at the tested time when the fortieth wins.
        level->inGameTopBar->currentTime = seconds;
        catchFish(1);
        EXPECT_TRUE(isWon());
        EXPECT_EQ(level->inGameTopBar->coinBonusOverride, coins);
    }
}

TEST_F(Level15Test, ARockHitsOnlyHisHeadAndARescueKeepsTheFish)
{
    enter();
    stopRain();
    catchFish(4);
    // At the jar's own position the rock touches the glass but not the head.
    addDrop(rock, level->getJar()->position());
    driver.wait(0.2);
    EXPECT_FALSE(level->isDecided());

    const Kept<FishDroplet> stone = dropOnMox(rock);
    picture("hit");
    EXPECT_GT(look::middleOf(look::showing(level, "Common-mox_dead_side.png")).y, level->getJar()->boundingBox().maxY());
    const Node* pauseButton = look::showing(level->inGameTopBar, "PauseMenuPauseButton.png");
    // The button does nothing between the hit and the loss. Were it alive again after the pause
    // and resume below, its next tap would hold up the loss.
    tap(pauseButton);
    EXPECT_TRUE(isPlaying());
    pause();
    resume();
    tap(pauseButton);
    ASSERT_TRUE(waitUntil([&] { return isLost(); }, 0.5));
    EXPECT_LT(look::first<Sprite>(stone)->color().red, 128);

    take(BoosterRespawn);
    // A rock left on his head would hit him again at once.
    EXPECT_TRUE(level->drops(rock).empty());
    catchFish(1);
    // Five of 40 is 12.5 %: the four from before the loss are still there.
    EXPECT_EQ(percent(), "12%");
    // After the rescue the button works again.
    tap(pauseButton);
    EXPECT_FALSE(isPlaying());
}

TEST_F(Level15Test, AShieldDisarmsOneDropAndAPotionNone)
{
    for (const FishDropType type : {badFish, rock}) {
        for (const GVBoosterType booster : {BoosterShield, BoosterPotion}) {
            enter();
            stopRain();
            catchFish(2);
            level->addBoosterToLevel(booster);
            // A rock decides the level, while a bad fish only empties the jar of its two fish.
            const auto isHurt = [&] { return level->isDecided() || percent() == "0%"; };
            dropOnMox(type);
            driver.wait(9.8);
            EXPECT_FALSE(isHurt() || level->isShieldActive);
            // The drop is still on him when the potion runs out after about 10 s, and then it
            // hurts. The shield has disarmed it for good, so nothing may follow.
            driver.wait(0.3);
            EXPECT_EQ(isHurt(), booster == BoosterPotion);
        }
    }
}

TEST_F(Level15Test, ABrainInTheJarCountsAndARestartTakesFallingOnesAway)
{
    enter();
    stopRain();
    // This one misses the jar, so it is still there for the restart to remove.
    addDrop(brain, {300, 400});
    dropOnMox(brain);
    driver.wait(1.2);
    picture("brain");
    EXPECT_EQ(brainsFound(), 1);
    restart();
    EXPECT_TRUE(level->drops(brain).empty());
}

TEST_F(Level15Test, SlowMotionHoldsBackOnlyNewDrops)
{
    enter();
    driver.wait(0.8);
    level->addBoosterToLevel(BoosterSlowMo);
    driver.wait(0.8);
    const std::vector<FishDroplet*> drops = look::all<FishDroplet>(level);
    ASSERT_EQ(drops.size(), 2u);
    // Time for the whole way down, including the drop's own height. The first drop came before
    // slow motion, the second during it and takes twice as long.
    const auto fallTime = [](const FishDroplet* drop) { return (800 + drop->size().height) / drop->fallSpeed(); };
    EXPECT_LT(fallTime(drops[0]), 2.1);
    EXPECT_GT(fallTime(drops[1]), 4.2);
}

TEST_F(Level15Test, TheRocketCatchesHalfOfWhatIsMissingWhateverWasCaughtBefore)
{
    // From 20 fish, half of the missing 20 makes 30 of 40, which is 75 %.
    const struct { int before; const char* after; } cases[] = {{0, "50%"}, {20, "75%"}, {30, "85%"}};
    for (const auto& [before, after] : cases) {
        enter();
        stopRain();
        catchFish(before);
        level->addBoosterToLevel(BoosterRocket);
        const Kept<FishDroplet> stone = dropOnMox(rock);
        driver.wait(0.5);
        // Takes the rock away before the rocket ends, or it would hit him once the protection is
        // gone.
        stone->fadeDroplet();
        EXPECT_FALSE(level->isDecided()) << "it protects from the first moment";
        // Leaning hard to one side must not cost the rocket any of its catch.
        driver.tilt({-1, 0});
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 12));
        driver.tilt({});
        driver.steps(1);
        EXPECT_EQ(percent(), after);
    }
}

}
