/*
 * Checks the feeding of alligators in rounds, from the opening hint to the win after twenty fish,
 * with the red monster, the brains and the boosters. Each round adds an alligator, up to six, and
 * slots keep the order of their arrival. The tests let the player play up to the round they need,
 * take over from him, and then read the alligators' bellies, the hand of the hint and the count of
 * those left. Many wait first, because taps count only when the level takes them.
 */
#include "actors/HandCommon.h"
#include "levels/Level17/Level17.h"
#include "levels/shared/RocketMox.h"
#include "tests/levels/LevelFixture.h"

namespace {

using Belly = Level17::Belly;

class Level17Test : public LevelTest<Level17> {
protected:
    static constexpr Vec2 shore{667, 10};

    const Level17::Gator& gator(int slot) const { return level->gatorsInPlay()[slot]; }
    Vec2 placeOf(int slot) const { return gator(slot).node->position(); }
    int gatorCount() const { return static_cast<int>(level->gatorsInPlay().size()); }
    int count(Belly belly) const { return static_cast<int>(std::ranges::count(level->gatorsInPlay(), belly, &Level17::Gator::belly)); }
    bool handShows() const { return look::first<HandCommon>(level); }
    bool blinks(int slot)
    {
        const Node* twin = look::showing(gator(slot).node, "Common-alligator3_white.png");
        // The white twin shows only part of the time, so it is watched for 0.4 s.
        return waitUntil([&] { return twin->isVisible(); }, 0.4);
    }

    /// Returns in the step in which the round's newcomer appears.
    void playToRoundOf(int gators)
    {
        ASSERT_TRUE(playUntil([&] { return gatorCount() == gators; }));
        letGo();
    }
    void feedTheFirst()
    {
        // The opening hint is up after 1.1 s. It points at slot 1, the only one whose tap feeds
        // while it shows.
        driver.wait(1.1);
        tap(placeOf(1));
        ASSERT_TRUE(waitUntil([&] { return gator(1).belly == Belly::fed && level->takesTaps(); }));
    }
};

TEST_F(Level17Test, TheFirstHintFreezesThePondUntilAnyTap)
{
    enter();
    driver.wait(0.7);
    tap(placeOf(0));
    EXPECT_EQ(count(Belly::hungry), 2) << "taps count from the hint on";
    // Together with the 0.7 s above this makes 1.1 s, when the hint shows and everything is held.
    driver.wait(0.4);
    const Vec2 held = placeOf(0), monster = level->redMonster()->position();
    driver.wait(60);
    EXPECT_TRUE(look::isShown(look::first<HandCommon>(level)));
    picture("hint");
    EXPECT_EQ(level->hintedGator(), 1);
    EXPECT_EQ(placeOf(0), held);
    EXPECT_EQ(level->redMonster()->position(), monster);

    // The shore holds nothing to feed, yet the tap must end the hint.
    tap(shore);
    driver.wait(0.2);
    EXPECT_FALSE(handShows());
    EXPECT_NE(placeOf(0), held);
    EXPECT_NE(level->redMonster()->position(), monster);
    take(BoosterHint);
    EXPECT_TRUE(handShows()) << "its button is free again";
}

TEST_F(Level17Test, TwentyFishWinAndEveryRowLiesInTheWindow)
{
    setWindow({2400, 1080});
    enter();
    forgetSounds();
    // The condition is never true, so the player goes on to the end while it looks at the
    // alligators along the way.
    playUntil([&] {
        for (int slot = 0; slot < gatorCount(); ++slot) {
            // One that stands exactly on the right edge is just entering, so its height is that of
            // its row.
            if (placeOf(slot).x == 2400) {
                // Rows lie 166 apart from 299 up. Slot 5 would come to 1129, above the window of
                // 1080, and is held at 972.
                EXPECT_NEAR(placeOf(slot).y, std::min(299 + slot * 166, 972), 2) << slot;
            }
        }
        return false;
    });
    EXPECT_TRUE(isWon());
    EXPECT_EQ(gatorCount(), 6);
    EXPECT_EQ(timesHeard("Common-SFX-monster_growl.mp3"), 20);
    EXPECT_TRUE(shows("Gators Left: 0"));
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level17Test, ATapOnAFedOneLosesUnlessItIsForgiven)
{
    // Two taps are made on a fed alligator: without a booster the first loses, the shield forgives
    // one, the potion both.
    const struct { GVBoosterType booster; int forgiven; bool isLost; } cases[] = {
        {BoosterNone, 0, true}, {BoosterShield, 1, true}, {BoosterPotion, 2, false},
    };
    for (const auto& [booster, forgiven, isLost] : cases) {
        enter(booster);
        feedTheFirst();
        forgetSounds();
        for (int i = 0; i < 2; ++i) {
            // Slot 0 is still hungry. If it lay under the same finger, it would be fed and the tap
            // would be no mistake.
            waitUntil([&] { return level->isDecided() || !level->gatorBox(0).intersects(level->gatorBox(1)); });
            tap(placeOf(1));
        }
        EXPECT_EQ(timesHeard("Common-SFX-alligatorgrowl.wav"), forgiven) << booster;
        EXPECT_EQ(gator(1).node->color().green < 255, forgiven > 0) << booster;
        EXPECT_EQ(look::showing(level, "Level41-redX.png") != nullptr, isLost) << booster;
        driver.wait(0.3);
        // The case's own isLost hides the fixture's function, hence this.
        EXPECT_EQ(this->isLost(), isLost) << booster;
    }
}

TEST_F(Level17Test, WhereSeveralLieUnderOneFingerTheHungryOneIsFedAndTwoFedOnesAreOneMistake)
{
    const auto tapAllThatAre = [this](std::initializer_list<Belly> bellies) {
        const Vec2 place{600, 300};
        for (int slot = 0; slot < gatorCount(); ++slot) {
            // Those with a listed belly are stacked under the finger; the others are put out of
            // its reach.
            const bool isMeant = std::ranges::count(bellies, gator(slot).belly) > 0;
            gator(slot).node->stopActions();
            gator(slot).node->setPosition(isMeant ? place : Vec2{200, 600});
        }
        tap(place);
    };
    enter();
    playToRoundOf(3);
    ASSERT_TRUE(playUntil([&] { return count(Belly::fed) == 2 && count(Belly::hungry) == 1 && level->takesTaps(); }));
    letGo();
    take(BoosterShield);
    tapAllThatAre({Belly::fed});
    // Two fed ones under one tap use up the shield but don't lose; counted singly, the second
    // would have.
    EXPECT_FALSE(level->isShieldActive || level->isDecided());
    // The shield is gone now, so only the hungry one's precedence keeps this tap from losing.
    tapAllThatAre({Belly::fed, Belly::hungry});
    EXPECT_FALSE(level->isDecided());
    EXPECT_EQ(count(Belly::fishInFlight), 1);
}

TEST_F(Level17Test, ADoubleTapOnTheLastHungryOneIsNoMistake)
{
    const Vec2 nearTheShore{667, 150};          // a fish from below is there in a quarter of a second
    enter();
    for (int run = 0; run < 10; ++run) {
        level->levelRestart();
        feedTheFirst();
        gator(0).node->stopActions();
        gator(0).node->setPosition(nearTheShore);
        // The fed one goes far away, so that only slot 0 can be under the finger.
        gator(1).node->setPosition(200, 600);
        tap(nearTheShore);
        driver.wait(0.25);
        // By now he may just have swallowed the fish and count as fed, but the second tap must be
        // forgiven.
        tap(nearTheShore);
        ASSERT_FALSE(level->isDecided()) << run;
    }
}

TEST_F(Level17Test, AFedNewcomerEndsNoRoundAndOneThatSwimsOffLoses)
{
    enter();
    playToRoundOf(3);
    level->addBoosterToLevel(BoosterRocket);    // feeds him at once
    // Stops the rocket before it feeds more than the newcomer.
    level->disableRocket();
    ASSERT_TRUE(waitUntil([&] { return count(Belly::hungry) == 2; }));
    driver.wait(3);
    // Two are still hungry, so no fourth may come although the newcomer is fed. Two fish in the
    // first round and his make three, which leaves 17.
    EXPECT_EQ(gatorCount(), 3);
    EXPECT_TRUE(shows("Gators Left: 17"));

    playToRoundOf(4);
    ASSERT_TRUE(waitUntil([&] { return level->takesTaps(); }, 1.2));
    tap(placeOf(2));
    EXPECT_TRUE(level->isDecided());
}

TEST_F(Level17Test, TheMonsterTurnsAlligatorsBack)
{
    enter();
    driver.wait(1.1);
    tap(shore);
    // Starts from a moment without contact, so that the wait below sees the next contact begin.
    ASSERT_TRUE(waitUntil([&] { return gator(0).node->name() != "CollidedWithMonster"; }));
    float before = 0;
    ASSERT_TRUE(waitUntil([&] {
        if (gator(0).node->name() == "CollidedWithMonster")
            return true;
        // Remembers the rotation of the step before the contact, since the turn by 180 happens
        // within a single step.
        before = gator(0).node->rotation();
        return false;
    }, 200));
    EXPECT_EQ(std::abs(gator(0).node->rotation() - before), 180);
    EXPECT_LT(placeOf(0).distance(level->redMonster()->position()), 300);
}

TEST_F(Level17Test, TheMonsterStaysUnderTheSecondBrainUntilThatIsTapped)
{
    enter();
    playToRoundOf(4);
    driver.wait(2);
    ASSERT_EQ(level->brainsOnField().size(), 1u);
    const Vec2 place = level->brainsOnField().front()->position();
    EXPECT_LT(place.x, 667);
    // Long enough for the monster to have moved on if it were not held there.
    driver.wait(9);
    EXPECT_EQ(level->redMonster()->position(), place);

    level->brainsOnField().front()->setRotation(135);
    // Measured from the brain's middle, so the tap must hit although the picture is turned by 135
    // degrees.
    tap(place + Vec2{-20, -18});                // its lower left corner, however it is turned
    driver.wait(1.2);
    EXPECT_EQ(brainsFound(), 2);
    EXPECT_NE(level->redMonster()->position(), place);
}

TEST_F(Level17Test, AStartRocketTossesNineFishWithoutAHint)
{
    enter(BoosterRocket);
    driver.wait(0.7);
    EXPECT_FALSE(level->isRocketActive);
    driver.wait(0.5);
    EXPECT_EQ(count(Belly::hungry), 0);
    EXPECT_FALSE(handShows());
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    driver.wait(3);
    // Nine of the twenty are fed.
    EXPECT_TRUE(shows("Gators Left: 11"));
    EXPECT_FALSE(look::first<RocketMox>(level));
}

TEST_F(Level17Test, ARocketThatIsDisplacedWhileItWaitsGoesBackToTheStock)
{
    enter();
    // A fish in the air makes the rocket wait, and only a waiting rocket can be displaced unused.
    ASSERT_TRUE(playUntil([&] { return count(Belly::fishInFlight) == 1; }));
    take(BoosterRocket);
    ASSERT_FALSE(level->isRocketActive);
    level->addBoosterToLevel(BoosterShield);
    // Full stock again: the rocket never flew, so it isn't spent.
    EXPECT_EQ(stock(BoosterRocket), 3);
}

TEST_F(Level17Test, ARocketThatWaitsForTheLastFishGoesBackToTheStock)
{
    enter();
    // This fish wins the level, so the waiting rocket never gets its turn.
    ASSERT_TRUE(playUntil([&] { return shows("Gators Left: 1") && count(Belly::fishInFlight) == 1; }));
    take(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return isWon(); }));
    EXPECT_EQ(stock(BoosterRocket), 3);
}

TEST_F(Level17Test, ARocketWaitsForTheFishInTheAirAndOutlivesTheEndOfAnEarlierOne)
{
    enter();
    playToRoundOf(3);
    driver.wait(4);
    playUntil([&] { return count(Belly::fishInFlight) == 1; });
    letGo();
    level->addBoosterToLevel(BoosterRocket);
    EXPECT_FALSE(level->isRocketActive);
    ASSERT_TRUE(waitUntil([&] { return level->isRocketActive; }, 3));
    // The fish in the air has landed before the rocket starts, so its alligator isn't fed a second
    // time.
    EXPECT_EQ(count(Belly::fed), 1);

    // Nine fish: two, four, and three that are too few for the round of five
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    EXPECT_TRUE(shows("Gators Left: 11"));
    level->levelRestart();
    playToRoundOf(3);
    level->addBoosterToLevel(BoosterHint);      // shows when the round change ends
    // The restart must not leave anything of the first rocket behind. The second starts out of a
    // shown hint.
    ASSERT_TRUE(waitUntil([&] { return handShows(); }));
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(1);
    // A late end of the first rocket would have switched this one off within the second.
    EXPECT_TRUE(level->isRocketActive);
}

TEST_F(Level17Test, ARocketInARoundChangeFeedsNobodyTwiceAndFindsNoThirdBrain)
{
    enter();
    playToRoundOf(6);
    level->addBoosterToLevel(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    // The newcomer has only just appeared, but the rocket feeds him too.
    EXPECT_EQ(gator(5).belly, Belly::fed);
    ASSERT_TRUE(playToWin());
    EXPECT_TRUE(shows("Gators Left: 0"));
    // The third brain comes from a tap on the sixth alligator, and the rocket has fed him without
    // one.
    EXPECT_EQ(brainsFound(), 2);
}

TEST_F(Level17Test, ABoughtHintWaitsForTheRoundAndTakesOnlyItsAlligator)
{
    enter();
    playToRoundOf(3);
    take(BoosterHint);
    EXPECT_FALSE(handShows());
    ASSERT_TRUE(waitUntil([&] { return handShows(); }));
    tap(placeOf(0));
    // All three stay hungry, as the hint is for slot 2 and other taps feed nobody.
    EXPECT_EQ(count(Belly::hungry), 3);
    take(BoosterHint);
    // One hint was spent on the hand that already shows; the second goes back.
    EXPECT_EQ(stock(BoosterHint), 2) << "a second one has nothing to show";
    tap(placeOf(2));
    EXPECT_NE(gator(2).belly, Belly::hungry);
    EXPECT_FALSE(handShows());
}

TEST_F(Level17Test, AHintsFingerComesDownOnItsAlligator)
{
    enter();
    for (int run = 0; run < 8; ++run) {
        level->levelRestart();
        driver.wait(1.1);
        tap(shore);
        // Waits of 1 to 2.4 s catch the alligator at different angles, where a wrongly turned
        // offset of the hand would show.
        driver.wait(1 + 0.2 * run);             // they look in all directions
        level->addBoosterToLevel(BoosterHint);
        const Node* mark = look::first<HandCommon>(level)->getTapSprite();
        ASSERT_TRUE(waitUntil([&] { return look::isShown(mark); }, 1));
        // Taps where the finger's mark is, not where the alligator is; the hand goes only if that
        // hits him.
        tap(mark);
        EXPECT_FALSE(handShows()) << run;
    }
}

TEST_F(Level17Test, TheSixthAlligatorGivesHisBrainAlsoUnderAHint)
{
    enter();
    playToRoundOf(6);
    take(BoosterHint);
    ASSERT_TRUE(waitUntil([&] { return level->hintedGator() == 5; }));
    driver.wait(1.2);
    // Counted after the wait, so a brain still on its way to the counter isn't taken for his.
    const int before = brainsFound();
    tap(placeOf(5));
    driver.wait(1.2);
    EXPECT_EQ(brainsFound(), before + 1);
}

TEST_F(Level17Test, AStartShieldKeepsTheHintAndShowsOnThoseWhoComeLater)
{
    enter(BoosterShield);
    driver.wait(1.1);
    // Unlike the rocket, a shield at the start doesn't keep the opening hint away.
    EXPECT_TRUE(handShows());
    playToRoundOf(3);
    driver.wait(4);
    // Slot 2 wasn't there when the shield was taken and must blink like slot 0.
    EXPECT_TRUE(blinks(0) && blinks(2));
    level->addBoosterToLevel(BoosterSlowMo);
    // Slow motion takes the shield's place, so the blinking has to end.
    EXPECT_FALSE(blinks(0));
}

TEST_F(Level17Test, SlowMotionChangesOnlyTheMovesThatStartDuringIt)
{
    enter();
    const auto pace = [this] {
        const Vec2 from = placeOf(0);
        driver.steps(1);
        // One step is a sixtieth of a second, so this gives points a second.
        return 60 * from.distance(placeOf(0));
    };
    driver.steps(2);
    const float entry = pace();
    level->addBoosterToLevel(BoosterSlowMo);
    // The swim into the pond began before slow motion and keeps its pace.
    EXPECT_NEAR(pace(), entry, 1);
    driver.wait(1.5);
    // By now a new move has begun, at a third of 100 points a second.
    EXPECT_NEAR(pace(), 100 / 3.0f, 1);
}

}
