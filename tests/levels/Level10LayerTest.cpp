/*
 * Puts the bird level through whole runs and staged moments, with places given for a window of
 * 1334 by 750. A test opens with enter(), or with begin() when the lesson should already be over,
 * and then acts through gestures, boosters or birds that it places itself. While playUntil() runs,
 * the scripted player saves birds; during waitUntil() and plain waits nobody does, so they drown.
 * Results are read back from the birds, the counter's text, the sounds heard and the pace that
 * interval() measures.
 */
#include "levels/Level10/Level10Layer.h"
#include "levels/shared/RocketMox.h"
#include "tests/levels/LevelFixture.h"

namespace {

using State = Level10Bird::State;

class Level10LayerTest : public LevelTest<Level10Layer> {
protected:
    static constexpr Vec2 waitingPlace{667, 0.65f * 750};

    void passTutorial()
    {
        // Earlier sounds must not count towards the two bird calls awaited here.
        forgetSounds();
        ASSERT_TRUE(playUntil([&] { return timesHeard("Level10-SFX-BirdSound.mp3") == 2; }));
        letGo();
    }
    void begin()
    {
        enter();
        passTutorial();
    }
    Level10Bird* newest() const { return level->birds().back(); }
    Level10Lava* lava() const { return look::first<Level10Lava>(level); }
    bool showsHand() const { return look::showing(level, "Common-hand.png"); }
    int birdsLeft() const
    {
        const std::string text = look::first<Label>(level->counterBox())->text();
        return std::stoi(text.substr(text.find(':') + 1));
    }
    void swipeThrough(Vec2 place) { swipe(place - Vec2{90, 20}, {180, 0}, 6); }

    /// Seconds from one bird to the next, while the player plays.
    double interval()
    {
        // A bird counts as the next one only while it is still outside the window, more than 667
        // from the middle at 667, so that it is timed at its entry and not somewhere on its way.
        const auto awaitNext = [&] {
            const Kept<Node> last = level->birds().empty() ? nullptr : newest();
            playUntil([&] { return !level->birds().empty() && newest() != last && std::abs(newest()->position().x - 667) > 667; });
            return clock();
        };
        // The first wait merely lines up with an arrival, since it may begin anywhere between two
        // birds; the second one spans a full interval.
        const float first = awaitNext();
        return awaitNext() - first;
    }
};

TEST_F(Level10LayerTest, EveryRunOpensWithABlueBirdToTapAndARedOneToSwipe)
{
    enter();
    // The second round shows that a restart brings the whole lesson back, unlike a lesson that is
    // given once.
    for (int run = 0; run < 2; ++run) {
        driver.wait(5);
        picture("blue");
        EXPECT_TRUE(newest()->isBlue() && showsHand());
        // Each bird first gets the gesture meant for the other colour, which must leave it flying.
        swipeThrough(waitingPlace);
        EXPECT_EQ(newest()->state(), State::flying);
        tap(waitingPlace);
        driver.wait(3);
        picture("red");
        EXPECT_TRUE(!newest()->isBlue() && showsHand());
        tap(waitingPlace);
        EXPECT_EQ(newest()->state(), State::flying);
        swipeThrough(waitingPlace);
        EXPECT_FALSE(showsHand());
        // Both birds of the lesson are saved by now, yet the counter still stands at its full 50.
        EXPECT_EQ(birdsLeft(), 50);
        EXPECT_NEAR(interval(), 0.88, 0.02);
        restart();
    }
}

TEST_F(Level10LayerTest, ItAlsoPlaysInsideAPlainScene)
{
    openCard();
    const Kept<Scene> holder = Level10Layer::createScene();
    stage().show(holder);
    driver.wait(1);
    // The level is a child of the shown scene here, so the fixture's pointers are set by hand
    // before its helpers are used.
    scene = level = look::first<Level10Layer>(holder);
    pressPlay();
    passTutorial();
}

TEST_F(Level10LayerTest, ATapSavesOneBirdFromTheLeftAsWellAsFromTheRight)
{
    enter();
    Node* sky = newest()->parent();
    for (const bool fromRight : {false, true}) {
        Level10Bird* birds[2];
        // Both birds lie on the same spot with their actions stopped, so the tap reaches both
        // equally and must still save just one. It lands 170 points to the right, which shows how
        // generous the reach is.
        for (Level10Bird*& bird : birds) {
            sky->add(bird = Level10Bird::create({.fromRight = fromRight, .speed = 0.8f}));
            bird->stopActions();
            bird->setPosition(fromRight ? 900 : 300, 300);
        }
        tap(birds[0]->position() + Vec2{170, 0});
        EXPECT_EQ(birds[0]->state(), State::saved);
        EXPECT_EQ(birds[1]->state(), State::flying);
    }
}

TEST_F(Level10LayerTest, MarksThatTwoSavesJumpOverAreReached)
{
    begin();
    Node* sky = newest()->parent();
    // All these birds sit at the same height at once, so several can be saved in one step and the
    // count can pass a mark without ever being equal to it. 27 is more than the half of 50 after
    // which the rocket stops.
    const auto addLowBirds = [&](int count) {
        while (count-- > 0) {
            Level10Bird* bird = Level10Bird::create({});
            bird->setY(400);
            sky->add(bird);
        }
    };
    level->addBoosterToLevel(BoosterRocket);
    addLowBirds(27);
    driver.steps(5);
    EXPECT_FALSE(level->isRocketActive);
    EXPECT_TRUE(level->birds().empty());
    EXPECT_GE(level->brains().size(), 1u);
    EXPECT_LE(interval(), 0.66);
}

TEST_F(Level10LayerTest, TheLavaRisesToItsHeightAndThreeBrainsFall)
{
    begin();
    ASSERT_TRUE(playUntil([&] { return clock() > 33; }));
    picture("risen");
    EXPECT_EQ(lava()->position().y, 0);
    // The top of the lava comes to 0.35 * 750 = 262.5 points, give or take 7.5.
    EXPECT_NEAR(lava()->boundingBox().maxY() / 750, 0.35, 0.01);
    ASSERT_TRUE(playToLose());
    // 0.33 * 750 = 247.5 lies just under the lava's top, so the bird must have drowned on touching
    // the box and not deep inside it.
    EXPECT_GT(level->birds().front()->position().y, 0.33 * 750) << "the lava's box drowns";
    take(BoosterRespawn);
    ASSERT_TRUE(playToWin());
    EXPECT_GE(brainsFound(), 2);
    EXPECT_EQ(timesHeard("music_win.mp3"), 1);
    EXPECT_EQ(look::first<Label>(level->counterBox())->text(), "Bird Left: 0");
}

TEST_F(Level10LayerTest, AShieldForgivesOneBirdAndAPotionAllForItsTime)
{
    begin();
    take(BoosterShield);
    // Nobody plays, so one bird uses up the shield and a later one ends the run.
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    EXPECT_EQ(timesHeard("Level10-SFX-DrownSound.mp3"), 1);

    take(BoosterRespawn);
    take(BoosterPotion);
    driver.wait(9);
    picture("potion");
    // The waits add up to 10.7 seconds, when the potion must still protect, and to 10.8 after the
    // last one, when it must be gone together with what it hung on the lava.
    driver.wait(1.7);
    EXPECT_TRUE(level->isPotionActive && isPlaying());
    driver.wait(0.1);
    EXPECT_FALSE(level->isPotionActive || lava()->childCount() > 0);
}

TEST_F(Level10LayerTest, ARescueSendsDrowningBirdsBackAtTheirSize)
{
    begin();
    take(BoosterShield);
    // The shield's end marks the moment when the oldest bird has just begun to drown. The run goes
    // on, so the bird can be caught while it shrinks.
    ASSERT_TRUE(waitUntil([&] { return !level->isShieldActive; }));
    const Kept<Level10Bird> bird = level->birds().front();
    driver.wait(0.3);
    ASSERT_LT(bird->scale(), 0.9);
    // Loses at once, with the bird still half drowned, since the rescue has to restore size,
    // rotation and height from that state.
    level->lose();
    take(BoosterRespawn);
    driver.wait(1.3);
    EXPECT_EQ(bird->scale(), 1);
    EXPECT_EQ(bird->rotation(), 0);
    EXPECT_GT(bird->position().y, 400);
    EXPECT_TRUE(playToWin());
}

TEST_F(Level10LayerTest, TheTutorialSendsAnotherBirdForOneThatDrownsOrIsRemoved)
{
    enter();
    driver.wait(3);
    tap(waitingPlace);
    driver.wait(3);
    take(BoosterSlowMo);                        // the waiting bird dives
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    EXPECT_FALSE(showsHand());
    take(BoosterRespawn);
    driver.wait(1);
    ASSERT_EQ(level->birds().size(), 1u);

    level->addBoosterToLevel(BoosterRocket);
    level->addBoosterToLevel(BoosterShield);    // the rocket's end empties the sky
    driver.wait(4);
    ASSERT_EQ(level->birds().size(), 1u);
    // The lesson takes up again at the red bird and does not go back to the blue one.
    EXPECT_TRUE(!newest()->isBlue() && showsHand());
    EXPECT_TRUE(playToWin());
}

TEST_F(Level10LayerTest, AHintHoldsAllUntilTheLowestBirdIsSaved)
{
    begin();
    driver.wait(4);
    // The front bird is the oldest and so the lowest, the one that the hint will choose.
    const Kept<Level10Bird> lowest = level->birds().front(), other = level->birds()[1];
    take(BoosterHint);
    const Vec2 place = other->position(), lavaPlace = lava()->position();
    const size_t count = level->birds().size();
    // Resuming must not set the held birds and lava moving again; the exact comparisons below
    // would show the smallest drift.
    pause();
    resume();
    // The gesture suits the other bird's colour, so only the hint can be why it has no effect.
    other->isBlue() ? tap(place + Vec2{0, 120}) : swipeThrough(place + Vec2{0, 120});
    driver.wait(5);
    picture("hint");
    EXPECT_EQ(lowest->state(), State::pointedAt);
    EXPECT_EQ(other->position(), place);
    EXPECT_EQ(lava()->position(), lavaPlace);
    EXPECT_EQ(level->birds().size(), count);
    ASSERT_TRUE(playUntil([&] { return !level->isHintActive; }));
    // 50 - 1: the bird pointed at is the only one saved since the lesson.
    EXPECT_EQ(birdsLeft(), 49);
    EXPECT_NEAR(interval(), 0.88, 0.02);
}

TEST_F(Level10LayerTest, ABirdThatDrownsRightAfterAHintIsForgiven)
{
    begin();
    driver.wait(4);
    take(BoosterHint);
    ASSERT_TRUE(playUntil([&] { return !level->isHintActive; }));
    // The first bird is dropped into the lava right after the hint and is forgiven. The wait of
    // 1.1 seconds outlasts that grace, so the second one ends the run.
    for (const bool isForgiven : {true, false}) {
        newest()->stopActions();
        newest()->setPosition(667, 0);
        driver.steps(2);
        EXPECT_EQ(isPlaying(), isForgiven);
        driver.wait(1.1);
    }
}

TEST_F(Level10LayerTest, AHintWaitsForABirdInFullView)
{
    begin();
    take(BoosterHint);
    EXPECT_FALSE(showsHand());
    ASSERT_TRUE(waitUntil([&] { return !level->birds().empty() && newest()->isInDanger(); }, 2));
    newest()->stopActions();
    // At 1300 a bird is 34 points from the right edge, too near for the hand to come.
    for (const Vec2 place : {Vec2{1300, 600}, {1200, 700}, {1200, 600}}) {     // the second one is behind the pause button
        newest()->setPosition(place);
        driver.steps(2);
        EXPECT_EQ(showsHand(), place == Vec2(1200, 600));
    }
}

TEST_F(Level10LayerTest, AHintAfterRocketOrSlowMotionWaitsUnlessAnotherBoosterComes)
{
    // The wait is the time from taking both boosters to the hand; it is checked 0.1 seconds before
    // and after.
    const struct { GVBoosterType before; double wait; } cases[] = {{BoosterRocket, 2.5}, {BoosterSlowMo, 0.5}};
    for (const auto& [before, wait] : cases) {
        for (const bool isCancelled : {false, true}) {
            begin();
            driver.wait(2);
            level->addBoosterToLevel(before);
            level->addBoosterToLevel(BoosterHint);
            driver.wait(wait - 0.1);
            EXPECT_FALSE(showsHand());
            // A third booster taken during the wait drops the hint for good.
            if (isCancelled)
                level->addBoosterToLevel(BoosterShield);
            driver.wait(0.2);
            EXPECT_EQ(showsHand(), !isCancelled);
        }
    }
}

TEST_F(Level10LayerTest, SlowMotionTriplesADive)
{
    begin();
    driver.wait(2.5);
    const Kept<Level10Bird> bird = level->birds().front();
    take(BoosterSlowMo);
    const float height = bird->position().y;
    // Half the height in 5.4 seconds means 10.8 for a whole dive at even speed, three times 3.6.
    driver.wait(5.4);
    EXPECT_NEAR(bird->position().y, height / 2, 10);
}

TEST_F(Level10LayerTest, SlowMotionKeepsItsBirdsApartAfterARescueAndASpeedUp)
{
    begin();
    // Stops just short of a speed-up, so that it falls into the slow motion taken after the
    // rescue.
    ASSERT_TRUE(playUntil([&] { return birdsLeft() == 42; }));
    ASSERT_TRUE(playToLose());
    take(BoosterRespawn);
    take(BoosterSlowMo);
    ASSERT_TRUE(playUntil([&] { return birdsLeft() <= 40; }));
    ASSERT_TRUE(level->isSlowMotionActive);
    // Three times the new interval of 0.76 is 2.28, so the bound of 2.2 holds only if the slowing
    // applies to the birds' distance as well.
    EXPECT_GT(interval(), 2.2);
    ASSERT_TRUE(playUntil([&] { return !level->isSlowMotionActive; }));
    EXPECT_NEAR(interval(), 0.76, 0.02);
}

TEST_F(Level10LayerTest, TheRocketFromTheCardPlaysTheTutorialAndSavesHalf)
{
    enter(BoosterRocket);
    driver.wait(3);
    picture("rocket");
    EXPECT_TRUE(look::first<RocketMox>(level));
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    // Half of the 50 birds, with one to spare for a save made as the rocket ends.
    EXPECT_NEAR(birdsLeft(), 25, 1);
    EXPECT_NEAR(interval(), 0.64, 0.02);
}

}
