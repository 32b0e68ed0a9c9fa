/*
 * Checks the memory game from the countdown, through the slide from the correct picture to the
 * changed one, to the last find or the last miss. begin() skips to the moment when taps count;
 * find() and miss() then make progress or use up attempts. Timing is part of most checks, because
 * taps, boosters and pauses have other effects while the pictures slide, while a cross shows or
 * after a loss. Coins and brains are read from GVStorage, where they outlast a restart.
 */
#include "actors/HandCommon.h"
#include "levels/Level41/Level41.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level41Test : public LevelTest<Level41> {
protected:
    static constexpr Vec2 nothing{930, 375}, bigFlower{100, 80}, onMosquito{1270, 575}, shoulders{667, 40}, nearPauseButton{1100, 740};

    void begin(GVBoosterType booster = BoosterNone)
    {
        enter(booster);
        // Covers the countdown, the announcement and the slide; a tap before that counts neither
        // as a find nor as a miss.
        driver.wait(17.3);
    }
    void find(int count)
    {
        // The hint is asked again for each tap, since it names another difference after each find.
        // Ten finds win, so find(9) stops one short.
        while (count-- > 0)
            tap(level->playPicture()->getDiffPosition(level->getHint()));
    }
    /// Each once the cross of the last one has gone.
    void miss(int count)
    {
        while (count-- > 0) {
            driver.wait(0.6);
            tap(nothing);
        }
    }
    int coins() const { return GVStorage::getNumCoinsForLevel(7); }
    // The last of the pictures is the correct one: at x 0 it lies over the changed one, elsewhere
    // it has slid away.
    bool showsCorrectPicture() const { return look::all<Level41BG>(level).back()->position().x == 0; }
    bool showsAttempts(int count) const { return shows("Attempts Left: " + std::to_string(count)); }
    void tapPauseButton() { tap(look::showing(level->inGameTopBar, "PauseMenuPauseButton.png")); }
};

TEST_F(Level41Test, ClockAndTapsWaitForTheSlideAlsoAfterAPause)
{
    enter();
    driver.wait(3.5);
    EXPECT_TRUE(shows("Memorize it!") && shows("Game will begin in") && shows("10"));
    // The countdown goes on after a pause: it showed 10 before, and 9 seconds later it shows 1.
    pause();
    resume();
    tap(nothing);
    driver.wait(9);
    EXPECT_TRUE(shows("1"));
    driver.wait(1.2);
    EXPECT_TRUE(shows("Now Spot      differences"));
    picture("announced");
    driver.wait(1.5);
    EXPECT_TRUE(showsCorrectPicture());
    picture("correct");
    EXPECT_EQ(clock(), 0);
    driver.wait(2.5);
    picture("changed");
    EXPECT_GT(clock(), 0);
    EXPECT_TRUE(showsAttempts(3) && look::first<HandCommon>(level));

    // A pause brings the correct picture back, and resuming takes it away.
    pause();
    EXPECT_TRUE(showsCorrectPicture());
    resume();
    EXPECT_FALSE(showsCorrectPicture());
}

TEST_F(Level41Test, EveryFindMovesItsItemAndIsNoMissAfterwards)
{
    begin();
    const auto actions = [this] {
        return look::where(level->playPicture(), [](const Node* node) { return node->runningActions() > 0; });
    };
    // Stops before the last difference, which would win and end the taps.
    for (int difference = 0; difference < Level41BG::differenceCount - 1; ++difference) {
        const size_t before = actions().size();
        const Vec2 place = level->playPicture()->getDiffPosition(difference);
        tap(place);
        EXPECT_GT(actions().size(), before) << difference;
        // The place has already been found: the tap is no miss and does not move the hint on a
        // second time.
        tap(place);
        EXPECT_EQ(level->getHint(), difference + 1);
        driver.wait(1.1);
        tap(place);                             // on the tick
    }
    picture("found");
    EXPECT_TRUE(showsAttempts(3));
}

TEST_F(Level41Test, ADoubleTapOnNothingIsOneMiss)
{
    begin();
    tap(nothing);
    // Still within the time of the first cross, so only one attempt is lost; miss() waits 0.6
    // seconds for this reason.
    driver.wait(0.2);
    tap(nothing);
    EXPECT_TRUE(showsAttempts(2));
}

TEST_F(Level41Test, WhatOnlyTheCorrectPictureShowsIsFoundWhereItWas)
{
    const char* parts[] = {"Common-Giraffe_LeftEye.png", "Common-Giraffe_RightEye.png", "Common-Giraffe_RightFeather01.png", "Level41-redGuy.png"};
    for (const char* part : parts) {
        enter();
        // Measured while the correct picture is still in place, because the changed one lacks the
        // part or has it elsewhere.
        const Vec2 place = look::middleOf(look::showing(look::all<Level41BG>(level).back(), part));
        driver.wait(17.3);
        tap(place);
        EXPECT_TRUE(shows("Spot On!")) << part;
    }
}

TEST_F(Level41Test, ACreatureIsFoundByThePartThatDiffers)
{
    begin();
    for (const char* part : {"Common-misquito_head.png", "Common-snake_feather03.png", "Common-bird_head 2.png", "Common-spider_green.png"}) {
        forgetSounds();
        tap(look::showing(level->playPicture(), part));
        EXPECT_EQ(timesHeard("Common-SFX-itemgot.wav"), 1) << part;
    }
}

TEST_F(Level41Test, TapsDecideTheCoinsWhichArePaidOnce)
{
    // The coins fit 40 less 8 for each repeated tap: 40 - 4 * 8 = 8 and 40 - 2 * 8 = 24. Under the
    // shield four repeats cost nothing.
    const struct { GVBoosterType booster; int repeats, coins; } cases[] = {{BoosterNone, 4, 8}, {BoosterNone, 2, 24}, {BoosterShield, 4, 40}};
    const int start = GVStorage::getTotalCoinCount();
    for (const auto& [booster, repeats, due] : cases) {
        begin(booster);
        for (int i = 0; i <= repeats; ++i)
            tap(level->playPicture()->getDiffPosition(0));
        if (booster == BoosterNone)
            tap(nearPauseButton);               // no tap, and no miss
        EXPECT_TRUE(showsAttempts(3));
        find(9);
        driver.wait(0.4);
        EXPECT_NEAR(coins(), due, 1);
        // The start is taken once, before the first case, so the total grows only by the
        // improvement: going from 8 to 24 adds 16.
        EXPECT_EQ(GVStorage::getTotalCoinCount() - start, coins());
    }
}

TEST_F(Level41Test, BrainsCountOnceWhetherArrivedFlyingOrRising)
{
    begin();
    find(9);
    tap(bigFlower);
    driver.wait(2.5);
    tap(bigFlower);
    tap(onMosquito);
    driver.wait(1);
    tap(shoulders);
    // Only one brain has arrived by now. The other two are still on their way when the last find
    // wins, and must be counted all the same.
    EXPECT_EQ(brainsFound(), 1);
    find(1);
    driver.wait(0.4);
    EXPECT_EQ(GVStorage::getNumBrainsForLevel(7), 3);
    EXPECT_TRUE(showsAttempts(3));
}

TEST_F(Level41Test, TheThirdMissLosesInSpiteOfAShieldAndARescueGivesTwoAttempts)
{
    begin(BoosterShield);
    miss(1);
    EXPECT_FALSE(level->isShieldActive);
    // The miss that broke the shield counts as well, so these two make three.
    miss(2);
    driver.wait(1);
    EXPECT_TRUE(shows("Out of Chances!") && shows("You couldn't spot all differences"));
    pause();
    resume();
    // After the loss the button must not pause the game; once he is rescued it works again.
    tapPauseButton();
    driver.wait(1.6);
    EXPECT_TRUE(isPlaying());
    driver.wait(0.3);
    take(BoosterRespawn);
    EXPECT_TRUE(showsAttempts(2));
    tapPauseButton();
    EXPECT_FALSE(isPlaying());
}

TEST_F(Level41Test, AfterMissesUnderAPotionOnlyAnotherMissLoses)
{
    begin(BoosterPotion);
    miss(5);
    picture("potion");
    EXPECT_TRUE(showsAttempts(0));
    // By now the potion has ended with no attempts left. That alone does not lose, nor does a find
    // or a tap beside the button, but the next miss does.
    driver.wait(11);
    find(1);
    tap(nearPauseButton);
    EXPECT_FALSE(level->isDecided());
    miss(1);
    EXPECT_TRUE(level->isDecided());
}

TEST_F(Level41Test, TheRocketFindsHalfAndNeverTheLast)
{
    begin(BoosterRocket);
    // A miss during the flight costs no attempt.
    miss(1);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
    EXPECT_NEAR(clock(), 0.8 + 5 * 0.9 + 1, 0.05);
    EXPECT_EQ(level->getHint(), 5);
    EXPECT_TRUE(showsAttempts(3));
    find(4);
    // Nine are found, and the rocket leaves the last one alone, so it goes back: the stock stays
    // at the 2 left by the one from the card.
    take(BoosterRocket);
    EXPECT_EQ(stock(BoosterRocket), 2);
}

TEST_F(Level41Test, TheHintShowsTheFirstPictureAndGivesWayToABoosterAtOnce)
{
    begin();
    take(BoosterHint);
    driver.wait(6.4);
    EXPECT_TRUE(showsCorrectPicture() && shows("1"));
    driver.wait(1.7);
    EXPECT_TRUE(level->takesTaps());

    take(BoosterHint);
    driver.wait(0.5);
    // The hint ends at once and the shield starts without a wait; three seconds later the
    // countdown must not have come back.
    take(BoosterShield);
    EXPECT_TRUE(level->isShieldActive && level->takesTaps());
    driver.wait(3);
    EXPECT_FALSE(showsCorrectPicture() || shows("Game will begin in"));
    tapPauseButton();
    restart();
    driver.wait(18);
    EXPECT_FALSE(level->isShieldActive);
}

TEST_F(Level41Test, ABoosterTakenWhileMemorisingStartsTheSlideAndDisplacesAWaitingOne)
{
    enter(BoosterShield);
    take(BoosterRocket);
    driver.wait(0.5);
    // Only one booster can wait for the end of the slide: the rocket displaced the shield and the
    // potion displaces the rocket. Both go back, which makes 3 + 3 = 6.
    take(BoosterPotion);
    EXPECT_FALSE(level->isPotionActive);
    driver.wait(1.1);
    EXPECT_TRUE(level->isPotionActive && level->takesTaps());
    EXPECT_EQ(stock(BoosterShield) + stock(BoosterRocket), 6);

    restart();
    take(BoosterHint);
    // The hint was still waiting, so the restart returns it.
    restart();
    EXPECT_EQ(stock(BoosterHint), 3);
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterHint), 2) << "it is on offer again";
}

}
