/*
 * Plays the level with taps on the sky, on birds and on snakes, and checks the counting of birds
 * and eggs, the loss by a snake and what the boosters change. Many cases turn on the time between
 * a tap and the landing of its egg, so the length and order of the waits are part of what is
 * tested.
 */
#include "actors/HandCommon.h"
#include "levels/Level66/Level66.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level66Test : public LevelTest<Level66> {
protected:
    static constexpr Vec2 sky{100, 600};

    /// A miss takes the opening hand away.
    void begin()
    {
        enter();
        tap(sky);
    }
    /// The next snake, when it is up.
    Node* awaitSnake()
    {
        // EXPECT and not ASSERT, because a function that returns a value cannot use ASSERT; if no
        // snake came, at() throws instead of reading past the end.
        EXPECT_TRUE(waitUntil([this] { return !level->snakes().empty() && level->snakes()[0]->scale() > 0.48f; }));
        return level->snakes().at(0);
    }
    /// Up to the last bird, which is up and untouched.
    Node* playToTheLastBird()
    {
        EXPECT_TRUE(playUntil([] { return shows("Birds Left: 1"); }));
        letGo();
        EXPECT_TRUE(waitUntil([this] { return !level->birds().empty(); }));
        driver.wait(0.3);
        return level->birds().at(0);
    }
    int glows() const { return std::ssize(look::where(level, [](const Node* node) { return node->tag() == effect::glowTag; })); }
};

TEST_F(Level66Test, TheOpeningHandFreezesTheCreaturesUntilATap)
{
    enter();
    driver.wait(0.5);
    // A pause and its end must not set the frozen creatures going, so the minute that follows
    // still has to show the same single bird.
    pause();
    resume();
    driver.wait(60);
    picture("hand");
    EXPECT_TRUE(look::isShown(look::first<HandCommon>(level)));
    ASSERT_EQ(level->birds(), std::vector{level->hintedBird()});
    EXPECT_TRUE(level->snakes().empty());
    EXPECT_GT(clock(), 60);
    tap(sky);
    EXPECT_FALSE(level->hintedBird());
    driver.wait(1.6);
    EXPECT_EQ(level->birds().size() + level->snakes().size(), 2u);
}

TEST_F(Level66Test, ATapBeforeTheFreezeCancelsItAndNoKindComesThreeTimesInARow)
{
    begin();
    driver.wait(0.5);
    // The first bird is entered by hand. Each later round of 1.5 s counts as a bird if its sound
    // was heard and as a snake if not.
    std::string kinds = "b";
    for (int i = 0; i < 24; ++i) {
        forgetSounds();
        driver.wait(1.5);
        kinds += timesHeard("Common-SFX-bird1.wav") > 0 ? 'b' : 's';
    }
    EXPECT_TRUE(kinds.find("bbb") == kinds.npos && kinds.find("sss") == kinds.npos) << kinds;
}

TEST_F(Level66Test, BrainsComeAfterTwoSevenAndElevenEggsMissesIncluded)
{
    enter();
    std::vector<int> eggs;
    for (int egg = 1; egg <= 13; ++egg) {
        tap(sky);
        if (waitUntil([&] { return !level->brains().empty(); }, 1.6))
            eggs.push_back(egg);
        // The brain has to be gone before the next egg, or it would be recorded for that one as
        // well.
        ASSERT_TRUE(waitUntil([&] { return level->brains().empty(); }, 2.6));
    }
    EXPECT_EQ(eggs, (std::vector{2, 7, 11}));

    ASSERT_TRUE(waitUntil([&] { return level->birds().empty(); }));
    level->addBoosterToLevel(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 3));
    // Sky taps hit no bird, so only the rocket can have moved the count from 12.
    EXPECT_FALSE(shows("Birds Left: 12")) << "though its eggs are used up";
}

TEST_F(Level66Test, AThirteenthBirdPaysMoreAndIsNotCountedDown)
{
    enter();
    playToTheLastBird();
    ASSERT_TRUE(waitUntil([&] { return level->birds().size() == 2; }, 60));
    // Laid on each other, both birds can be hit by one egg: the count stops at 0, and the bonus is
    // 43 rather than the 40 of a win without the extra bird.
    level->birds()[1]->setPosition(level->birds()[0]->position());
    tap(level->birds()[0]->position());
    EXPECT_TRUE(shows("Birds Left: 0"));
    driver.wait(0.45);
    ASSERT_TRUE(isWon());
    EXPECT_EQ(level->inGameTopBar->coinBonusOverride, 43);
}

TEST_F(Level66Test, ALossThatOvertakesTheLastBirdIsWonByARespawn)
{
    enter();
    playToTheLastBird();
    ASSERT_TRUE(waitUntil([&] { return !level->birds().empty() && !level->snakes().empty() && level->snakes()[0]->scale() > 0.48f; }));
    tap(level->birds()[0]->position());
    driver.steps(1);                            // so the bird's end falls into the 0.02 s of the loss
    tap(level->snakes()[0]);
    driver.wait(0.5);
    ASSERT_TRUE(isLost());
    take(BoosterRespawn);
    driver.wait(0.3);
    ASSERT_TRUE(isWon());
    EXPECT_EQ(level->inGameTopBar->coinBonusOverride, 40);
}

TEST_F(Level66Test, ARespawnIsNotLostToASnakeThatWasHitBeforeIt)
{
    begin();
    ASSERT_TRUE(waitUntil([&] { return level->snakes().size() >= 2 && level->snakes()[1]->scale() > 0.48f; }, 120));
    // Both snakes are tapped at once: the first costs the level, and the second must not cost the
    // respawn too.
    for (const Node* snake : level->snakes())
        tap(snake);
    ASSERT_TRUE(waitUntil([this] { return isLost(); }));
    take(BoosterRespawn);
    driver.wait(1);
    EXPECT_FALSE(isLost());
}

TEST_F(Level66Test, TheShieldForgivesOneSnake)
{
    enter(BoosterShield);
    const Node* snake = awaitSnake();
    EXPECT_EQ(glows(), 1);
    picture("shield");
    tap(snake);
    EXPECT_EQ(glows(), 2) << "on the egg that flies and on the next";
    driver.wait(0.5);
    EXPECT_FALSE(level->isShieldActive || level->isDecided());
    EXPECT_EQ(glows(), 0);
    tap(awaitSnake());
    driver.wait(0.35);
    EXPECT_TRUE(isLost());
}

TEST_F(Level66Test, ASnakeTappedUnderThePotionNeverLoses)
{
    begin();
    level->addBoosterToLevel(BoosterPotion);
    tap(awaitSnake());
    driver.wait(0.5);
    EXPECT_TRUE(level->isPotionActive && glows() == 1);
    tap(awaitSnake());
    // The egg is already on its way when the potion ends; what counts is that it was thrown under
    // the potion.
    level->disablePotion();
    driver.wait(1);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level66Test, SlowMotionKeepsNewBirdsLonger)
{
    const auto nextBirdsLife = [this] {
        // Scale 0 marks a bird that has only just appeared, so its life is timed from the start.
        // It is kept, because its parent is asked for even after the level has removed it.
        waitUntil([this] { return !level->birds().empty() && level->birds().back()->scale() == 0; });
        const Kept<Node> bird = level->birds().back();
        const float start = clock();
        waitUntil([&] { return !bird->parent(); });
        return clock() - start;
    };
    begin();
    EXPECT_NEAR(nextBirdsLife(), 3.775, 0.05);
    level->addBoosterToLevel(BoosterSlowMo);
    EXPECT_NEAR(nextBirdsLife(), 10.975, 0.05);
}

TEST_F(Level66Test, TheRocketThrowsHalfOfTheEggsByItself)
{
    enter(BoosterRocket);
    tap(sky);
    EXPECT_EQ(timesHeard("Level66SlingUsed.mp3"), 0);
    driver.wait(0.1);
    picture("rocket");
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 5));
    EXPECT_TRUE(shows("Birds Left: 6") || shows("Birds Left: 5") || shows("Birds Left: 4")) << "six, and those whose egg is in the air";
}

TEST_F(Level66Test, TheRocketCollectsABrainUnlessItWasTapped)
{
    enter();
    for (const bool isTapped : {false, true}) {
        level->levelRestart();
        tap(sky);
        tap(sky);
        ASSERT_TRUE(waitUntil([&] { return !level->brains().empty(); }));
        driver.wait(2.35);
        if (isTapped)
            tap(level->brains()[0]->position());
        level->addBoosterToLevel(BoosterRocket);
        driver.wait(1.7);
        // Untapped, the brain is the rocket's; tapped, its egg and the rocket must not count it
        // twice. So it is one either way.
        EXPECT_EQ(brainsFound(), 1) << isTapped;
    }
}

TEST_F(Level66Test, TheHintFindsABirdThatStaysAndWaitsForItsTap)
{
    // Just after the first bird is hit, and at each moment around its leaving.
    begin();
    // A bird lives about 3.775 s, so the last four moments fall just before it goes.
    for (const double moment : {0.3, 3.45, 3.55, 3.65, 3.7}) {
        level->levelRestart();
        tap(sky);
        driver.wait(moment);
        if (moment < 1)
            tap(level->birds()[0]->position());
        level->addBoosterToLevel(BoosterHint);
        // Longer than a bird's usual life: one that is still up was made to stay.
        driver.wait(5);
        const Node* bird = level->hintedBird();
        ASSERT_TRUE(bird) << moment;
        EXPECT_GT(fullBoundingBox(bird).width, 60) << moment;
        forgetSounds();
        tap(sky);
        EXPECT_EQ(timesHeard("Level66SlingUsed.mp3"), 0);
        tap(bird->position());
        EXPECT_FALSE(level->isHintActive || level->hintedBird());
    }
}

TEST_F(Level66Test, AHintWithoutABirdOrAFreeNestGoesBackToTheStock)
{
    begin();
    level->addBoosterToLevel(BoosterSlowMo);
    ASSERT_TRUE(waitUntil([&] {
        // Renewed at each check, so that slow motion does not run out and creatures stay long
        // enough for five to be up together.
        level->enableSloMo();
        return level->birds().size() + level->snakes().size() == 5;
    }));
    for (Node* bird : level->birds())           // their nests are not free before the eggs land
        tap(bird->position());
    take(BoosterHint);
    EXPECT_FALSE(level->isHintActive);
    EXPECT_EQ(stock(BoosterHint), 3);
}

}
