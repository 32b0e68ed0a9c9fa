/*
 * Plays Level26 in simulated time and checks the pace of arrivals, whacks, birds, hints, brains
 * and boosters. Progress is read from outside: monsters still to come from the counter's text,
 * whacks and birds from the sounds heard. Tests that don't want the opening hand use begin(),
 * whose tap comes before the freeze. Nodes that may leave while a test still asks about them are
 * held in Kept, so that a missing parent can show that they are gone.
 */
#include "levels/Level26/Level26.h"
#include "levels/shared/RocketMox.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level26Test : public LevelTest<Level26> {
protected:
    // The spider's point is the same share of the window that the automatic player taps, 0.7 by
    // 0.35.
    static constexpr Vec2 nowhere{40, 400}, spider{0.7f * 1334, 0.35f * 750};

    void begin()
    {
        enter();
        tap(nowhere);
    }
    Kept<Node> nextBird()
    {
        // A bird that is already out ends the wait at once, so this need not be a new one.
        EXPECT_TRUE(waitUntil([&] { return !level->birds().empty(); }));
        return level->birds().back();
    }
    // sizeof counts the closing null as well, 15 in all, and so also skips the character after the
    // colon: "Monsters Left: 39" gives 39.
    int monstersLeft() const { return std::stoi(look::first<Label>(level->counterBox())->text().substr(sizeof "Monsters Left:")); }
    int whacks() { return timesHeard("Common-SFX-not_pos.mp3"); }

    /// Seconds from one obstacle to the next, while nobody taps.
    double interval()
    {
        const auto awaitNext = [&] {
            // Grows by one with either kind of obstacle. With 2 birds heard and 30 monsters left
            // it is -28; another bird makes it 3 - 30, another monster 2 - 29, both -27.
            const int before = timesHeard("Common-SFX-bird1.wav") - monstersLeft();
            waitUntil([&] { return timesHeard("Common-SFX-bird1.wav") - monstersLeft() != before; });
            return clock();
        };
        // The first wait only lines up with an arrival; the second one spans a whole interval.
        const float first = awaitNext();
        return awaitNext() - first;
    }
};

TEST_F(Level26Test, TheHandHoldsTheFirstMonsterUntilAnyTapIsReleased)
{
    enter();
    driver.wait(1);
    picture("hand");
    pause();
    resume();
    driver.wait(5);
    // Holding the finger down for five seconds must not free the monster; only letting go does.
    driver.press(nowhere);
    driver.wait(5);
    EXPECT_EQ(level->monsters().size(), 1u);
    EXPECT_EQ(monstersLeft(), 39);
    driver.release(nowhere);
    EXPECT_NEAR(interval(), 1.5, 0.02);
    EXPECT_FALSE(level->shownCue());
}

TEST_F(Level26Test, ATapBeforeTheFreezeLeavesNothingFrozenAndNoWhackIsNeeded)
{
    begin();
    // Monsters that nobody whacks leave by themselves, so an idle run is won, without coins.
    EXPECT_TRUE(waitUntil([&] { return isWon(); }, 180));
    EXPECT_EQ(monstersLeft(), 0);
    EXPECT_EQ(level->inGameTopBar->coinBonusOverride, 0);
}

TEST_F(Level26Test, NobodyComesOutBehindAWhackedMonster)
{
    begin();
    driver.wait(1.4);                           // the next one is due in 0.1 s
    Node* monster = level->monsters().front();
    Node* layer = monster->parent();
    // An empty node tagged with a hut's number makes that hut count as taken. The only one that
    // could become free is the whacked monster's.
    for (int hut = 0; hut < Level26BG::hutCount; ++hut)
        if (hut != monster->tag())
            layer->add(Node::create(), 0, hut);
    const size_t full = level->monsters().size();
    tap(monster->position());
    driver.wait(0.15);
    // The next obstacle falls due during the wait. One less than before means that the whacked
    // monster has gone and nothing has taken its place.
    EXPECT_EQ(level->monsters().size() + level->birds().size(), full - 1);
}

TEST_F(Level26Test, RocketAndSlowMotionGoBackOnceTheLastMonsterHasCome)
{
    enter(BoosterRocket);
    ASSERT_TRUE(playUntil([&] { return monstersLeft() == 0; }));
    take(BoosterRocket);
    take(BoosterSlowMo);
    EXPECT_FALSE(level->isDecided());
    // The rocket used on entering stays spent, hence 2 here and 3 for slow motion.
    EXPECT_EQ(stock(BoosterRocket), 2);
    EXPECT_EQ(stock(BoosterSlowMo), 3);
}

TEST_F(Level26Test, EveryTenthWhackSpeedsUpAndEachWhackIsACoin)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return whacks() == 10; }));
    letGo();
    EXPECT_TRUE(shows("Speeding Up!"));
    // Three quarters of the opening 1.5 s.
    EXPECT_NEAR(interval(), 1.125, 0.02);
    driver.wait(8);
    picture("busy");
    ASSERT_TRUE(playToWin());
    // Monsters went away unwhacked while the player was idle, so this tells coins for whacks apart
    // from coins for monsters.
    EXPECT_LT(whacks(), 40);
    EXPECT_EQ(level->inGameTopBar->coinBonusOverride, whacks());

    restart();
    driver.steps(1);
    const Kept<Node> first = level->monsters().front();
    tap(nowhere);
    waitUntil([&] { return !first->parent(); });
    EXPECT_NEAR(clock(), 2.35, 0.05) << "the next run begins at the first pace";
}

TEST_F(Level26Test, AHitBirdIsJudgedLaterByTheBoostersOnThen)
{
    // Without a booster the first bird loses. The shield spares bird 0 and is gone for bird 1; the
    // potion spares both.
    const struct { GVBoosterType booster; int birdsSpared; } cases[] = {{BoosterNone, 0}, {BoosterShield, 1}, {BoosterPotion, 2}};
    for (const auto& [booster, birdsSpared] : cases) {
        begin();
        for (int bird = 0; bird < 2 && !isLost(); ++bird) {
            tap(nextBird()->position());
            driver.wait(0.3);
            EXPECT_FALSE(level->isDecided());
            // Given 0.3 s after the hit but before its judgement, so it must still count.
            if (bird == 0)
                level->addBoosterToLevel(booster);
            driver.wait(0.2);
            EXPECT_EQ(isLost(), bird >= birdsSpared) << booster;
        }
    }
}

TEST_F(Level26Test, ARescueForgivesASecondBirdThatWasHitBefore)
{
    begin();
    ASSERT_TRUE(waitUntil([&] { return level->birds().size() == 2; }));
    // Both hits are pending before either is judged. The first one loses the run, and the respawn
    // has to cancel the other.
    for (const Node* bird : level->birds())
        tap(bird->position());
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    take(BoosterRespawn);
    driver.wait(1);
    EXPECT_TRUE(isPlaying());
}

TEST_F(Level26Test, OnlyTheMonsterUnderThePresentHandEndsAHint)
{
    begin();
    const Kept<Node> bird = nextBird();
    for (int hint = 0; hint < 2; ++hint) {
        take(BoosterHint);
        driver.wait(0.5);
        // Copied beforehand, since the tap on this place comes after five more seconds, in which
        // the frozen monster may not move.
        const Vec2 pointed = level->pointedMonster()->position();
        for (const Node* other : level->monsters())
            if (other != level->pointedMonster())
                tap(other->position());
        tap(bird->position());
        tap(spider);
        driver.wait(5);
        EXPECT_TRUE(level->isHintActive && bird->parent());
        // Taps on other monsters, the bird and the spider add nothing: 0 in the first round, and
        // in the second just the 1 whack that ended the first hint.
        EXPECT_EQ(whacks() + brainsFound(), hint);
        tap(pointed);
        EXPECT_FALSE(level->isHintActive);
        EXPECT_EQ(whacks(), hint + 1);
    }
}

TEST_F(Level26Test, AHintWithNeitherMonsterNorHutGoesBack)
{
    begin();
    ASSERT_TRUE(playUntil([&] { return level->monsters().empty() && !level->birds().empty(); }));
    Node* birds = level->birds().front()->parent();
    // Fills the huts through the birds' layer, so the hint has neither a monster to point at nor a
    // hut to bring one out of.
    for (int hut = 0; hut < Level26BG::hutCount; ++hut)
        birds->add(Node::create(), 0, hut);
    take(BoosterHint);
    EXPECT_FALSE(level->isHintActive);
    EXPECT_EQ(stock(BoosterHint), 3);
}

TEST_F(Level26Test, TwoHutsAndTheSpiderGiveBrainsAndARestartTakesThemAway)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return !level->brains().empty(); }));
    EXPECT_EQ(whacks(), 3);
    restart();
    EXPECT_TRUE(level->brains().empty());
    tap(spider);
    ASSERT_TRUE(playToWin());
    // Two come from huts and one from the spider; the brain lost with the restart is not counted.
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level26Test, TheRocketRushesHalfOfTheMonstersAndCountsABrainOnce)
{
    for (const bool tapsBrain : {false, true}) {
        enter(BoosterRocket);
        EXPECT_FALSE(level->pointedMonster());
        // A bird hit during the flight must not end the run, or the wait for a brain would fail.
        tap(nextBird()->position());
        ASSERT_TRUE(waitUntil([&] { return !level->brains().empty(); }));
        picture("rocket");
        EXPECT_NEAR(look::first<RocketMox>(level)->position().x, 667, 3);
        if (tapsBrain)
            tap(level->brains().front()->position());
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
        // Half of the 40 monsters.
        EXPECT_EQ(monstersLeft(), 20);
        EXPECT_NEAR(interval(), 1.125, 0.02);
        // The total stays 1 whether the brain is tapped during the flight or left alone.
        EXPECT_EQ(brainsFound(), 1);
        EXPECT_FALSE(look::first<RocketMox>(level));
    }
}

TEST_F(Level26Test, SlowMotionFromTheCardKeepsTheNextOnesOutLonger)
{
    enter(BoosterSlowMo);
    tap(nowhere);
    const Kept<Node> first = level->monsters().front();
    ASSERT_TRUE(waitUntil([&] { return level->monsters().size() > 1; }));
    const Kept<Node> next = level->monsters().back();
    const float start = clock();
    waitUntil([&] { return !next->parent(); });
    // Measured from the moment it is seen to come out until it leaves its parent, about 7.05 s.
    EXPECT_NEAR(clock() - start, 2.25 + 4.8, 0.05);
}

}
