/*
 * Runs the level step by step and checks what moves, what loses and how boosters change both.
 * Horizontal places are given in units of a 2048 wide picture and scaled to a window of 1334,
 * while most heights are plain window heights around the middle of 375. The fixture's helpers read
 * the slides and Mox from the level, or set them into a losing place and run one step. The tests
 * then compare places, pace and booster stock after measured waits.
 */
#include "levels/Level42/Level42.h"
#include "tests/levels/LevelFixture.h"

namespace {

constexpr float unit = 1334 / 2048.0f, middle = 375;

class Level42Test : public LevelTest<Level42> {
protected:
    Vec2 mox() const { return level->getMoxCenter(); }
    LaneSlide* slide(int lane) const { return level->slides()[lane]; }
    float heightOf(int lane) const { return slide(lane)->position().y; }
    float pathOf(int lane) const { return look::middleOf(slide(lane)->pathNodeA).y; }
    BearTrap* trap() const { return look::first<BearTrap>(slide(1)); }

    // Lets the player drag until Mox has passed x, then takes the finger away, so that the test's
    // own touches are the only ones from here on.
    void walkTo(float x)
    {
        ASSERT_TRUE(playUntil([&] { return mox().x > x * unit; }));
        letGo();
        driver.steps(1);
    }

    /// Each puts him in harm's way, and lets the level see it.
    void putAt(Vec2 place)
    {
        level->hero->setPosition(place);
        driver.steps(1);
    }
    // The slide is set first, because the trap hangs on it and its place is read only afterwards.
    void ontoTrap()
    {
        slide(1)->setY(middle);
        putAt(look::middleOf(trap()->hitNode));
    }
    void intoSpikes()
    {
        slide(3)->setY(middle);
        putAt({1100 * unit, 740});
    }
    // Slide 2 goes 300 above the middle, which keeps its path far from the height of 100 where he
    // is put.
    void intoLava()
    {
        slide(2)->setY(middle + 300);
        putAt({800 * unit, 100});
    }
    void besideTheLastStrip() { putAt({1850 * unit, 600}); }

    // Mean pace in units per second: dividing by unit takes the window's scale out, so the
    // expected 100 and 33 are level units.
    float paceIn(double seconds)
    {
        const float before = mox().x;
        driver.wait(seconds);
        return (mox().x - before) / unit / seconds;
    }
};

TEST_F(Level42Test, TheStartHandHoldsTheWorldUntilATouchWhichMayDrag)
{
    enter();
    const float height = heightOf(0);
    EXPECT_EQ(paceIn(2), 0);
    EXPECT_EQ(heightOf(0), height);
    driver.press({250, 200});
    driver.drag({250, 300});
    // The second finger drags by 300 and the first by 100; the slide must show the 100 alone.
    driver.press({420, 200}, 1);
    driver.drag({420, 500}, 1);
    driver.release({420, 500}, 1);
    EXPECT_NEAR(paceIn(1), 100, 3);
    EXPECT_FALSE(level->showsStartHand());
    EXPECT_NEAR(heightOf(0), height + 100, 0.1) << "held, whatever a second finger does";
    // This drag asks for 300 downwards, but the slide gives back only the 100 it had gained and
    // stops at its first height.
    driver.drag({250, 0});
    driver.steps(1);
    EXPECT_NEAR(heightOf(0), height, 0.1) << "as far as it ever goes";
    restart();
    EXPECT_NEAR(paceIn(1), 100, 3);
}

TEST_F(Level42Test, MoxRidesHisSlideAndIsSlowBesideItsPath)
{
    enter();
    walkTo(270);
    const float onSlide = mox().y - heightOf(0);
    EXPECT_NEAR(paceIn(0.5), 100, 1);
    swipe({250, 300}, {0, 80});
    EXPECT_NEAR(mox().y - heightOf(0), onSlide, 0.1);
    // Moves him 130 units off the path while he stays over the same slide, where only a third of
    // his pace is left.
    putAt(mox() + Vec2{0, 130 * unit});
    EXPECT_NEAR(paceIn(0.2), 33, 1);
}

TEST_F(Level42Test, SlowMotionSlowsTheSlidesButNotMox)
{
    enter();
    driver.wait(0.7);
    take(BoosterSlowMo);
    const float height = heightOf(0);
    EXPECT_NEAR(paceIn(1), 100, 3);
    EXPECT_NEAR(heightOf(0) - height, 50 * unit, 1);
    ASSERT_TRUE(playUntil([&] { return !level->isSlowMotionActive; }));
    EXPECT_NEAR(clock(), std::round(clock()), 0.04) << "from the clock's whole second";
}

TEST_F(Level42Test, EachDangerLosesAndARespawnBeginsTheLaneAnew)
{
    // Here seconds is the time from the danger to the shown loss, and entry the x where his lane
    // begins. Slides 1, 2 and 3 begin at 256 * (lane + 1), so 512, 768 and 1024.
    const struct { std::function<void()> danger; double seconds; float entry; } cases[] = {
        {[this] { ontoTrap(); }, 0.5, 512},
        {[this] { intoSpikes(); }, 0.5, 1024},
        {[this] { intoLava(); }, 1, 768},
        {[this] { besideTheLastStrip(); }, 1, 1792},
    };
    enter();
    tap({10, 300});
    const float scale = level->hero->scale();
    for (const auto& [danger, seconds, entry] : cases) {
        // Each round spends one respawn, so one is added before it.
        GVStorage::incrementBoosterCountForType(1, BoosterRespawn);
        danger();
        driver.wait(seconds - 0.05);
        // The level is decided before the loss is shown. This looks 0.05 seconds ahead of that
        // moment, and the next wait ends 0.05 after it.
        ASSERT_TRUE(level->isDecided() && !isLost()) << entry;
        driver.wait(0.1);
        take(BoosterRespawn);
        driver.wait(seconds);
        EXPECT_LT(mox().distance({entry * unit, middle}), 6) << entry;
        EXPECT_EQ(level->hero->scale(), scale);
        EXPECT_NEAR(paceIn(0.6), 100, 5) << "on the path, at " << entry;
    }
    // The trap shut in the first round and has stayed so through four respawns; a restart is what
    // opens it.
    EXPECT_FALSE(trap()->trapOpen());
    restart();
    EXPECT_TRUE(trap()->trapOpen());
}

TEST_F(Level42Test, ShieldAndPotionTakeHimBackButNotFromATrap)
{
    // Spikes and lava send him to the start of his lane. The trap leaves him where it stands, at
    // 640, half-way between 512 and 768.
    const struct { std::function<void()> danger; float x; } cases[] = {
        {[this] { intoSpikes(); }, 1024},
        {[this] { intoLava(); }, 768},
        {[this] { ontoTrap(); }, 640},
    };
    enter();
    for (const GVBoosterType booster : {BoosterShield, BoosterPotion}) {
        level->levelRestart();
        for (const auto& [danger, x] : cases) {
            level->addBoosterToLevel(booster);
            danger();
            driver.wait(0.1);
            EXPECT_FALSE(level->isDecided());
            EXPECT_NEAR(mox().x, x * unit, 6);
            // A shield is used up by each rescue, and so is added again for each danger, while the
            // potion is still on afterwards.
            EXPECT_EQ(isOn(booster), booster == BoosterPotion);
        }
        // The shield lets the trap snap shut, the potion leaves it open.
        EXPECT_EQ(trap()->trapOpen(), booster == BoosterPotion);
    }
}

TEST_F(Level42Test, TheHintMovesTheSlidesAndPutsThemBackWhateverIsTouched)
{
    enter();
    walkTo(300);
    driver.wait(0.5);
    level->addBoosterToLevel(BoosterHint);
    const Vec2 place = mox();
    const float own = heightOf(0), next = heightOf(1);
    driver.steps(2);
    // Would move his slide by 80 if the hint let touches through; the heights compared below would
    // then be off.
    swipe({250, 300}, {0, 80});
    ASSERT_TRUE(waitUntil([&] { return std::abs(pathOf(1) - middle) < 0.1f && std::abs(mox().y - middle) < 0.1f; }, 10));
    picture("hint");
    driver.wait(1.4);
    EXPECT_LT(mox().distance(place), 0.1);
    EXPECT_NEAR(heightOf(0), own, 0.1);
    EXPECT_NEAR(heightOf(1), next, 0.1);
    driver.wait(0.2);
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level42Test, AHintWithNothingToShowIsReturned)
{
    enter(BoosterShield);
    // With slide 5 and Mox both at mid-height a hint has nothing to move, so it goes back into
    // stock and the shield stays on. A hundred higher it has work to do, and is taken.
    slide(5)->setY(middle);
    putAt({1700 * unit, middle});
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterHint), 3);
    EXPECT_TRUE(isOn(BoosterShield));
    putAt({1700 * unit, middle + 100});
    take(BoosterHint);
    EXPECT_TRUE(isOn(BoosterHint));
}

TEST_F(Level42Test, AHintsGraceOutlastsTheNextBooster)
{
    enter();
    take(BoosterHint);
    ASSERT_TRUE(waitUntil([&] { return !level->isHintActive; }));
    take(BoosterSlowMo);
    // He is left lying in the lava: the hint's grace still covers him after half a second, and
    // once it is over the same lava decides the level.
    intoLava();
    driver.wait(0.5);
    EXPECT_FALSE(level->isDecided());
    driver.wait(0.5);
    EXPECT_TRUE(level->isDecided());
}

TEST_F(Level42Test, ABoosterEndsTheStartHandInPlaceAndARestartEndsAHint)
{
    enter();
    const Vec2 home = mox();
    const float height = heightOf(0);
    take(BoosterHint);
    driver.wait(1);
    EXPECT_FALSE(look::showing(level, "Common-arrow.png"));
    EXPECT_EQ(mox(), home);
    EXPECT_GT(heightOf(0), height + 100);
    // Breaks the hint off while its slide is still displaced. Half a second later Mox is 50 units
    // on and the slide 100 from its first height, as in a fresh run; a leftover of the hint would
    // show here.
    restart();
    driver.wait(0.5);
    EXPECT_NEAR(heightOf(0), height + 100 * unit, 5);
    EXPECT_LT(mox().distance(home + Vec2{50 * unit, 0}), 3);
}

TEST_F(Level42Test, HintAndRocketWaitUntilHeIsBackInHisLane)
{
    enter();
    tap({10, 300});
    intoLava();
    ASSERT_TRUE(waitUntil([&] { return isLost(); }, 2));
    take(BoosterRespawn);
    // Both are asked for while he is still on his way back. Neither starts and the hint is not
    // paid for; once he has arrived, the rocket, asked for last, begins.
    take(BoosterHint);
    take(BoosterRocket);
    EXPECT_FALSE(isOn(BoosterHint) || isOn(BoosterRocket));
    EXPECT_EQ(stock(BoosterHint), 3);
    driver.wait(1.1);
    EXPECT_TRUE(isOn(BoosterRocket));
    EXPECT_EQ(stock(BoosterRocket), 2);
}

TEST_F(Level42Test, TheRocketDetoursByBrainsAndIsReturnedBeyondTheSlides)
{
    enter(BoosterRocket);
    driver.wait(2.05);
    EXPECT_LT(mox().distance({768 * unit, middle}), 10);
    EXPECT_NEAR(pathOf(2), middle, 10);
    driver.wait(0.5);
    EXPECT_FALSE(level->isRocketActive);
    // Of three rockets one went at the entry and this is the second. The tap beyond the slides
    // gives its rocket back, which leaves a stock of 1.
    take(BoosterRocket);
    driver.wait(2.2);
    EXPECT_EQ(brainsFound(), 2);
    EXPECT_EQ(level->calculateCoins(), 80);
    EXPECT_GT(mox().x, 1792 * unit);
    driver.wait(0.4);
    take(BoosterRocket);
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterRocket), 1);
    EXPECT_EQ(stock(BoosterHint), 3);
}

TEST_F(Level42Test, ABoosterBreaksTheFlightOffAtTheLaneBelow)
{
    enter(BoosterRocket);
    driver.wait(1);
    take(BoosterShield);
    driver.wait(0.1);
    // The flight ends at the start of lane 1, with that slide's path brought under him.
    EXPECT_LT(mox().distance({512 * unit, middle}), 12);
    EXPECT_NEAR(mox().y, pathOf(1), 6);
}

}
