/*
 * Checks how cats turn, get eaten and catch Mox, and how drags, hints and boosters act on them.
 * Many tests move Mox or the first cat to a chosen place and let a few steps pass, which spares
 * them the wait for a rare situation. Since a tutorial freezes the world when no touch has come,
 * tests about cats mostly begin with enterWithoutTutorial(). Heights and widths refer to a window
 * of 1334 by 750 unless a test sets another.
 */
#include "actors/Alligator.h"
#include "levels/Level20/Level20.h"
#include "tests/levels/LevelFixture.h"

namespace {

constexpr Vec2 middle{667, 375};

class Level20Test : public LevelTest<Level20> {
protected:
    /// A touch keeps the tutorial away.
    void enterWithoutTutorial(GVBoosterType booster = BoosterNone)
    {
        enter(booster);
        tap(middle);
    }

    Node* mox() const { return level->hero; }
    Node* firstCat() const { return level->cats().front(); }
    bool handShows() const { return level->shownCue(); }
    float arrowDegrees() const { return look::showing(level, "Common-arrow.png")->rotation(); }
    bool counts(int left) const { return shows("Cats Left: " + std::to_string(left)); }

    // Puts the cat within touch of Mox and gives the level two steps to notice it.
    void meetCat()
    {
        firstCat()->setPosition(mox()->position() + Vec2{30, 0});
        driver.steps(2);
    }

    /// In points a second.
    float speedOf(const Node* cat)
    {
        // Three steps are a twentieth of a second, hence the factor 20. The result is positive for
        // a cat moving left and 0 in a frozen world.
        const float x = cat->position().x;
        driver.steps(3);
        return (x - cat->position().x) * 20;
    }
};

TEST_F(Level20Test, ACatTurnsRowByRowTowardsMoxAndLosesWhenItTouchesHim)
{
    enterWithoutTutorial();
    // The cat starts three rows above Mox: 600 - 3 * 112 = 264, next to his 262. It turns to 45
    // degrees on the way down and back to 90 at each row.
    firstCat()->setY(600);
    mox()->setY(262);
    ASSERT_TRUE(waitUntil([&] { return firstCat()->rotation() == 45; }));
    driver.wait(0.6);
    picture("turn");
    ASSERT_TRUE(waitUntil([&] { return firstCat()->rotation() == 90; }));
    EXPECT_NEAR(firstCat()->position().y, 600 - 112, 0.1);
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    EXPECT_NEAR(firstCat()->position().y, 600 - 3 * 112, 0.1);
    EXPECT_EQ(timesHeard("Common-SFX-catcatch.wav"), 1);

    // A respawn puts Mox back at his starting place but leaves the cat where it was, apart from a
    // few points of movement.
    const Vec2 catPlace = firstCat()->position();
    take(BoosterRespawn);
    EXPECT_EQ(mox()->position(), (Vec2{0.225f * 1334, 375}));
    EXPECT_LT(firstCat()->position().distance(catPlace), 3);
}

TEST_F(Level20Test, NoCatBeginsATurnWhileAnOlderOneIsTurning)
{
    enterWithoutTutorial();
    ASSERT_TRUE(waitUntil([&] { return level->cats().size() == 2; }));
    Node* second = level->cats().back();
    ASSERT_TRUE(waitUntil([&] { return firstCat()->runningActions() == 1; }));
    // The first cat is set low and begins to turn upwards, 135 degrees. Only then is the second
    // moved high above Mox, where it would have reason to turn, yet it has to keep its 90.
    firstCat()->setPosition(800, 150);
    driver.steps(1);
    second->setPosition(1067, 600);
    driver.steps(5);
    EXPECT_EQ(firstCat()->rotation(), 135);
    EXPECT_EQ(second->rotation(), 90);
}

TEST_F(Level20Test, ACatThatStopsShortOfTheJawsIsEatenByTheNearestAlligator)
{
    setWindow({1024, 768});
    enterWithoutTutorial();
    const Kept<Node> cat = firstCat();
    // The jaws must be out once the cat is left of 140, and half a second later both cat and jaws
    // are gone and the count has dropped from 20 to 19.
    ASSERT_TRUE(playUntil([&] { return cat->position().x < 140; }));
    EXPECT_TRUE(look::showing(level, "Common-alligator1.png"));
    picture("jaws");
    playFor(0.5);
    EXPECT_FALSE(cat->isOnStage());
    EXPECT_FALSE(look::showing(level, "Common-alligator1.png"));
    EXPECT_TRUE(counts(19));
}

TEST_F(Level20Test, TwentyCatsAndTwoBrainsComeAndTheFlowerHidesAThird)
{
    enter();
    tap({1334 - 150, 150});
    tap({1334 - 150, 150});
    driver.wait(1.2);
    EXPECT_EQ(brainsFound(), 1);
    for (const int spawn : {12, 17}) {
        ASSERT_TRUE(playUntil([&] { return !level->brains().empty(); }));
        EXPECT_NEAR(timesHeard("Common-SFX-catmeow.wav"), spawn, 2);
        // The brain is put on Mox, so that collecting it does not hang on how the player steers.
        level->brains().front()->setPosition(mox()->position());
        playFor(0.1);
    }
    ASSERT_TRUE(playToWin());
    // The 22 meows are those of 20 cats and two brains; the growls come to one for each cat.
    EXPECT_EQ(timesHeard("Common-SFX-catmeow.wav"), 22);
    EXPECT_EQ(timesHeard("Common-SFX-alligatorgrowl.wav"), 20);
    EXPECT_EQ(brainsFound(), 3);
    EXPECT_NEAR(clock(), 75, 3);
}

TEST_F(Level20Test, ADragMovesMoxFromItsSecondMoveOnAndStopsBeforeTheLimits)
{
    // The first move of a swipe is lost: 60 in three moves of 20 gives 375 + 40 = 415, and 50 in
    // one move gives nothing. A move that would pass a limit is dropped whole: of -360 in three
    // moves one takes effect, to 255, as the next would lead to 135.
    const struct { float way; int moves; float y; } cases[] = {{50, 1, 375}, {60, 3, 415}, {-9, 2, 371}, {300, 3, 575}, {-360, 3, 255}};
    enter();
    for (const auto& [way, moves, y] : cases) {
        mox()->setY(375);
        swipe(middle, {0, way}, moves);
        EXPECT_EQ(mox()->position().y, y) << way;
    }
}

TEST_F(Level20Test, TheTutorialFreezesTheWorldUntilASwipeOrAPause)
{
    enter();
    for (const bool swipes : {true, false}) {
        driver.wait(5.3);
        picture("tutorial");
        EXPECT_EQ(arrowDegrees(), 90);
        const float time = clock();
        driver.wait(0.8);
        EXPECT_EQ(clock(), time);
        EXPECT_EQ(arrowDegrees(), -90);
        // A swipe of 28 is too short to end the tutorial, and one of 32 is enough.
        swipe(middle, {0, 28});
        EXPECT_EQ(speedOf(firstCat()), 0);
        EXPECT_EQ(mox()->position().y, 375);

        if (swipes) {
            swipe(middle, {0, -32});
        } else {
            pause();
            resume();
        }
        EXPECT_FALSE(handShows());
        EXPECT_GT(speedOf(firstCat()), 0);
        // The third cat is due about three seconds after the release; the steps spent in speedOf()
        // count towards that time.
        driver.wait(2.8);
        EXPECT_EQ(level->cats().size(), 2u);
        driver.wait(0.2);
        EXPECT_EQ(level->cats().size(), 3u);
        restart();
    }
}

TEST_F(Level20Test, TheHintPointsAwayFromTheNearestCat)
{
    // Angles of the arrow. In the loop below a positive swipe goes up, so the sign of the way is
    // the opposite of the sign of the angle.
    constexpr float up = -90, down = 90;
    const struct { float moxY; Vec2 cat; float degrees; } cases[] = {
        {375, {900, 600}, up},                  // at mid-height it stays as it was
        {560, {900, 487}, down},
        {375, {900, 150}, down},
        {590, {400, 487}, up},                  // close: outwards
        {160, {400, 262}, down},
        {160, {900, 262}, up},
    };
    enter();
    for (const auto& [moxY, cat, degrees] : cases) {
        pause();
        mox()->setY(moxY);
        firstCat()->setPosition(cat);
        // Each round uses up a hint, so one is added to the stock first.
        GVStorage::incrementBoosterCountForType(1, BoosterHint);
        take(BoosterHint);
        EXPECT_EQ(arrowDegrees(), degrees) << moxY << " and " << cat.y;
        // Sends the cat to the right edge before the swipe sets the world going again, as it could
        // otherwise catch Mox.
        firstCat()->setX(1334);
        swipe(middle, {0, degrees == up ? 40.0f : -40.0f}, 1);
        ASSERT_FALSE(isOn(BoosterHint));
    }
}

TEST_F(Level20Test, TheHintOutlastsAPauseAndAWrongSwipeAndNoTutorialComesOverIt)
{
    enter();
    take(BoosterHint);
    // Long enough for the tutorial to have come if the hint did not hold it back.
    driver.wait(5.3);
    EXPECT_EQ(arrowDegrees(), -90);
    pause();
    resume();
    // The arrow points up and the swipe goes down, so the hint stays and Mox does not move.
    swipe(middle, {0, -100});
    EXPECT_TRUE(handShows());
    EXPECT_EQ(speedOf(firstCat()), 0);
    EXPECT_EQ(mox()->position().y, 375);
}

TEST_F(Level20Test, AShieldTakesOneCatAndLeavesThreeSecondsOfGraceWhateverIsTaken)
{
    enterWithoutTutorial(BoosterShield);
    driver.wait(2);
    meetCat();
    EXPECT_FALSE(isOn(BoosterShield));
    EXPECT_FALSE(isOn(BoosterPotion));
    take(BoosterSlowMo);
    // The second meeting falls shortly before the three seconds are over, the third after them.
    // Slow motion is taken in between because a new booster must not cut the grace short.
    driver.wait(2.7);
    meetCat();
    EXPECT_FALSE(isLost());
    driver.wait(0.3);
    meetCat();
    EXPECT_TRUE(isLost());
}

TEST_F(Level20Test, APotionTakesACatAndNoOtherHurtsBeforeTheNextOneComes)
{
    enterWithoutTutorial(BoosterPotion);
    meetCat();
    EXPECT_TRUE(isOn(BoosterPotion));
    // Slow motion follows straight after the potion, so the second meeting shows that protection
    // outlives the change of booster. Three seconds later it has run out.
    take(BoosterSlowMo);
    meetCat();
    EXPECT_FALSE(isLost());
    driver.wait(3);
    meetCat();
    EXPECT_TRUE(isLost());
}

TEST_F(Level20Test, TheRocketFliesMoxUpAndDownThroughHalfTheRemainingCats)
{
    enter(BoosterRocket);
    float lowest = 375, highest = 375;
    // Each check also widens the range seen so far; in the end it should reach about 179 points to
    // either side of 375.
    ASSERT_TRUE(waitUntil([&] {
        lowest = std::min(lowest, mox()->position().y);
        highest = std::max(highest, mox()->position().y);
        return !isOn(BoosterRocket);
    }, 8));
    EXPECT_TRUE(counts(10));
    EXPECT_NEAR(lowest, 196, 8);
    EXPECT_NEAR(highest, 554, 8);
    EXPECT_TRUE(level->hasGrace());
    // The newest cat moves at 1271.5 points in 8 seconds, about 159 a second.
    EXPECT_NEAR(speedOf(level->cats().back()), 1271.5 / 8, 1);

    ASSERT_TRUE(playUntil([&] { return counts(9); }));
    take(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !isOn(BoosterRocket); }));
    // Of nine cats the rocket takes five and leaves four, so an odd number is halved in favour of
    // the player.
    EXPECT_TRUE(counts(4));
}

TEST_F(Level20Test, BoostersMultiplyTheSpeedOfTheCatsThatAreThere)
{
    enterWithoutTutorial();
    const float usual = speedOf(firstCat());
    // The factors refer to the speed at the beginning, not to the one before, and the order
    // matters. Once the rocket has been taken the plain speed is 1.5, as the shield shows, and
    // slow motion halves that to 0.75 where it gave 0.5 at first.
    const struct { GVBoosterType booster; float times; } cases[] = {
        {BoosterSlowMo, 0.5f}, {BoosterRocket, 6}, {BoosterSlowMo, 0.75f}, {BoosterShield, 1.5f}, {BoosterSlowMo, 0.75f},
    };
    for (const auto& [booster, times] : cases) {
        take(booster);
        EXPECT_NEAR(speedOf(firstCat()) / usual, times, 0.01);
    }
    ASSERT_TRUE(waitUntil([&] { return level->cats().size() == 2; }));
    // A cat that comes later has its own speed, about 64 points a second, and does not take over
    // the factors gathered by the first.
    EXPECT_NEAR(speedOf(level->cats().back()), 1271.5 / 20, 1);
}

}
