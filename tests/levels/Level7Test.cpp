/*
 * Checks the memory game in which the frog hops a sequence of rocks and Mox repeats it. The
 * helpers read the right rock from the level, wait for the player's turn and measure hops in steps
 * of the game, so that the pace under each booster can be compared. Rounds are reached by letting
 * the level's player play; the taps under test, right or wrong, are then made by hand.
 */
#include "levels/Level7/Level7.h"
#include "tests/levels/LevelFixture.h"

#include <set>

namespace {

class Level7Test : public LevelTest<Level7> {
protected:
    // A failed ASSERT leaves only this helper, not the test that called it.
    void awaitTurn() { ASSERT_TRUE(waitUntil([this] { return level->awaitsHop(); })); }
    void playToRound(int round)
    {
        ASSERT_TRUE(playUntil([=, this] { return level->shownRounds() == round; }));
        letGo();
    }

    int rightRock() const { return level->shownRocks().at(level->repeatedRocks()); }
    int wrongRock() const
    {
        // Counts down from rock 11 past the right rock and those that frog and Mox stand on, since
        // a tap on a taken rock would be no mistake.
        int id = 11;
        while (id == rightRock() || id == level->frogsRock() || id == level->moxsRock())
            --id;
        return id;
    }
    void tapRock(int id, double rest = 0.25)
    {
        tap(level->rock(id)->position());
        driver.wait(rest);
    }
    bool standsOn(int id) const
    {
        const Vec2 place = id == Level7::bank ? Vec2{0.08f * 1334, 0.4f * 750} : level->rock(id)->position();
        // The scale is part of the check because a fall shrinks him: he may be at the right place
        // and yet be sinking.
        return level->moxsRock() == id && level->hero->position().distance(place) < 0.1f && level->hero->scale() > 0.1f;
    }
    bool handShowsRock(int id) const
    {
        const Node* hand = level->shownCue();
        // The hand points at the upper left of a rock, so the distance is taken from there;
        // without a hand the answer is false.
        return hand && hand->position().distance(level->rock(id)->upperLeft()) < 60;
    }

    /// Steps until the frog takes off again.
    int stepsToNextHop()
    {
        const int from = level->frogsRock();
        const int64_t start = stage().stepCount();
        waitUntil([=, this] { return level->frogsRock() != from; }, 3);
        return static_cast<int>(stage().stepCount() - start);
    }
    /// Steps that Mox is in the air on his way to the right rock.
    int stepsOfAHop()
    {
        awaitTurn();
        const int repeated = level->repeatedRocks();
        const int64_t start = stage().stepCount();
        // No rest after the tap, or the steps of the rest would be missing from the count.
        tapRock(rightRock(), 0);
        waitUntil([=, this] { return level->repeatedRocks() != repeated; });
        return static_cast<int>(stage().stepCount() - start);
    }
};

TEST_F(Level7Test, ASequenceListsTheRocksThatTheFrogLeftAndEndsInADeadEnd)
{
    constexpr size_t longest[] = {3, 3, 5, 5, 7, 7, 8, 8, 8, 8};
    bool sawDeadEnd = false;
    // Whether the frog runs into a dead end depends on the seed, so up to five are tried until one
    // shows it.
    for (seed = 1; seed <= 5 && !sawDeadEnd; ++seed) {
        enter();
        int start = 1;
        for (int round = 1; round <= Level7::rounds; ++round) {
            playToRound(round);
            ASSERT_TRUE(shows("Rounds Left: " + std::to_string(11 - round)));
            std::vector<int> way = level->shownRocks();
            EXPECT_EQ(way.front(), start);
            EXPECT_LE(way.size(), longest[round - 1]);
            // While the frog's jump picture shows, the turn ended at a take-off; without it the
            // frog had nowhere left to go.
            const bool isCutShort = !look::showing(level, "Common-frog_green_jump.png");    // else the turn ends as it takes off
            EXPECT_TRUE(isCutShort || way.size() >= (round <= 2 ? 2 : 3));

            // The list holds only rocks that the frog has left, so the one it sits on is added to
            // complete the way. The next round must begin there.
            way.push_back(start = level->frogsRock());
            for (size_t i = 1; i < way.size(); ++i)
                EXPECT_EQ(std::ranges::count(level->rock(way[i - 1])->neighbours, way[i]), 1);
            // A set drops duplicates: a way of 4 rocks gives 5 entries with Mox's only if all of
            // them differ.
            std::set<int> taken(way.begin(), way.end());
            taken.insert(level->moxsRock());
            EXPECT_EQ(taken.size(), way.size() + 1) << "no rock twice, and never Mox's";
            const bool isDeadEnd = std::ranges::all_of(level->rock(start)->neighbours, [&](int id) { return taken.contains(id); });
            // A turn may be cut short only where each neighbour is taken; a turn of full length
            // may end anywhere.
            EXPECT_TRUE(!isCutShort || isDeadEnd);
            sawDeadEnd |= isCutShort;
        }
        ASSERT_TRUE(playToWin());
        EXPECT_TRUE(shows("Rounds Left: 0"));
    }
    EXPECT_TRUE(sawDeadEnd);
}

TEST_F(Level7Test, OnlyAFreeRockInThePlayersTurnMakesHimHop)
{
    enter();
    tapRock(11);
    EXPECT_TRUE(standsOn(Level7::bank)) << "the frog's turn";
    awaitTurn();
    tapRock(level->frogsRock());
    EXPECT_TRUE(standsOn(Level7::bank));
    // Rotation runs clockwise while atan2 runs the other way, hence the minus sign.
    const Vec2 toFrog = level->rock(level->frogsRock())->position() - level->hero->position();
    EXPECT_NEAR(level->hero->rotation(), -toDegrees(std::atan2(toFrog.y, toFrog.x)), 0.01) << "he only turns to the frog";
    EXPECT_EQ(look::showing(level, "Level7-rock_blue.png")->parent(), level->rock(level->frogsRock()));

    // Of three quick taps only the first may count: the second comes in the air, the third falls
    // on the rock that he is already on or about to reach. One jump sound proves it.
    tapRock(1, 0);
    tapRock(11);                                // in the air
    tapRock(1);
    EXPECT_TRUE(standsOn(1));
    EXPECT_EQ(timesHeard("Common-SFX-jump2.wav"), 1);
}

TEST_F(Level7Test, WithoutAStartBoosterAHandShowsTheFirstRock)
{
    enter(BoosterShield);
    awaitTurn();
    EXPECT_FALSE(handShowsRock(1));
    // The restart brings no start booster with it, so the free hint is due now.
    restart();
    awaitTurn();
    EXPECT_TRUE(handShowsRock(1));
    // A tap beside the rocks is enough to use up the free hint.
    tap({700, 50});
    EXPECT_FALSE(handShowsRock(1) || level->isHintActive);
    playToRound(2);
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level7Test, ABoughtHintFollowsTheFreeOneThatIsDue)
{
    enter();
    // Taken during the frog's turn, when the free hint is still to come. The free one shows rock
    // 1, the bought one the rock after it, and then the hand is gone.
    take(BoosterHint);
    awaitTurn();
    driver.wait(0.1);
    EXPECT_TRUE(handShowsRock(1));
    tapRock(1);
    EXPECT_TRUE(handShowsRock(rightRock()));
    tapRock(rightRock());
    EXPECT_FALSE(level->shownCue());
    EXPECT_EQ(stock(BoosterHint), 2);
}

TEST_F(Level7Test, ADoubleTapWastesNoBoughtHint)
{
    enter(BoosterShield);
    awaitTurn();
    take(BoosterHint);
    // Comes right after the hint was taken and must not clear it; the same tap a second later
    // does.
    tap({700, 50});
    EXPECT_TRUE(handShowsRock(1));
    driver.wait(1);
    tap({700, 50});
    EXPECT_FALSE(level->shownCue());
}

TEST_F(Level7Test, AWrongRockLosesAndARestartBringsItBack)
{
    enter();
    awaitTurn();
    // The same picture is looked at before and after the restart, so the rock itself must come
    // back, and in its full size.
    const Node* picture = look::showing(level->rock(11), "Level7-rock.png");
    tapRock(11, 0.7);
    // At 0.7 seconds the rock has gone, but the loss is still open, which leaves time for a
    // rescue; by 0.9 it is final.
    EXPECT_EQ(picture->scale(), 0);
    EXPECT_FALSE(level->isDecided());
    driver.wait(0.2);
    ASSERT_TRUE(isLost());
    restart();
    driver.wait(0.1);
    EXPECT_FLOAT_EQ(picture->scale(), 750 / 1050.0f);
    EXPECT_TRUE(standsOn(Level7::bank));
    EXPECT_FALSE(level->brainInMouth() || look::showing(level, "Level7-rock_blue.png"));
}

TEST_F(Level7Test, ASaveOrARespawnPutsHimWhereHeTookOff)
{
    for (const GVBoosterType booster : {BoosterShield, BoosterPotion, BoosterRespawn}) {
        // He takes off from the bank, from the first rock after one right hop, and from the rock
        // where round 1 left him.
        for (const auto& [round, repeated] : {std::pair{1, 0}, {1, 1}, {2, 0}}) {
            SCOPED_TRACE(testing::Message() << "booster " << booster << " in round " << round << " after " << repeated);
            enter();
            playToRound(round);
            if (repeated > 0)
                tapRock(rightRock());
            const int from = level->moxsRock();
            const int missed = wrongRock();
            tapRock(missed);
            forgetSounds();
            if (booster == BoosterRespawn)
                driver.wait(1);
            take(booster);                      // shield and potion come in time while he falls
            driver.wait(1);

            EXPECT_TRUE(standsOn(from));
            EXPECT_EQ(level->repeatedRocks(), repeated);
            // A bool compared with a count: one jump is heard when shield or potion saves him onto
            // a rock, none at the bank or after a respawn.
            EXPECT_EQ(timesHeard("Common-SFX-jump2.wav"), booster != BoosterRespawn && from != Level7::bank) << "a hop in place";
            EXPECT_EQ(isOn(booster), booster == BoosterPotion);
            EXPECT_EQ(lives(), 5);
            tapRock(missed, 0.2);
            EXPECT_TRUE(level->isLossOpen()) << "that rock is not taken for his own";
        }
    }
}

TEST_F(Level7Test, RocketAndHintComeTooLateForAFallAndSlowMotionWakesNoFrog)
{
    enter();
    awaitTurn();
    const int frog = level->frogsRock();
    // After 0.12 seconds the fall has begun, so rocket and hint are refused and both stocks stay
    // at three.
    tapRock(11, 0.12);
    take(BoosterRocket);
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterRocket) + stock(BoosterHint), 6);
    take(BoosterSlowMo);
    take(BoosterShield);
    driver.wait(3);
    EXPECT_TRUE(standsOn(Level7::bank));
    // In three seconds the frog would have hopped several times if slow motion had set it going
    // again.
    EXPECT_EQ(level->frogsRock(), frog);
}

TEST_F(Level7Test, SlowMotionSlowsTheVeryNextHopUnlessTheFrogIsThrough)
{
    enter();
    // A hop of the frog takes 30 steps as a rule, 60 in slow motion and 15 under the rocket.
    EXPECT_NEAR(stepsToNextHop(), 30, 1);
    take(BoosterSlowMo);
    EXPECT_NEAR(stepsToNextHop(), 60, 1);
    awaitTurn();
    tapRock(wrongRock(), 1);
    take(BoosterRespawn);
    playToRound(2);
    EXPECT_TRUE(isOn(BoosterSlowMo)) << "after a rescue, too";
    playToRound(Level7::rounds);
    // In the last round the frog has no hop left to slow, so the booster is refused and only the
    // earlier one is missing from the stock.
    take(BoosterSlowMo);
    EXPECT_EQ(stock(BoosterSlowMo), 2);
}

TEST_F(Level7Test, AStartRocketPlaysFiveSequencesAtItsOwnPace)
{
    enter(BoosterRocket);
    EXPECT_NEAR(stepsToNextHop(), 15, 1);
    ASSERT_TRUE(waitUntil([this] { return !level->isRocketActive; }));
    // Five of the ten rounds are done. Frog and Mox are back at 30 and 6 steps, so nothing of the
    // rocket's pace is left.
    EXPECT_TRUE(shows("Rounds Left: 5"));
    EXPECT_NEAR(stepsToNextHop(), 30, 1);
    EXPECT_NEAR(stepsOfAHop(), 6, 1);
    EXPECT_EQ(brainsFound(), 1) << "the one on a rock of the third";
}

TEST_F(Level7Test, AHintEndsARocketWhoseHopStillCountsAndWhosePaceStays)
{
    enter(BoosterRocket);
    ASSERT_TRUE(waitUntil([this] { return level->moxsRock() == 1; }));
    // He is counted as on rock 1 while still on his way, so the hint ends the rocket in mid-hop.
    // The hand waits for the landing, and standsOn() then shows that the hop was not lost.
    take(BoosterHint);
    EXPECT_FALSE(level->isRocketActive || level->shownCue());
    driver.wait(1);
    EXPECT_TRUE(standsOn(1));
    EXPECT_TRUE(handShowsRock(level->shownRocks().at(1)));
    // Twice the usual 6 steps: when a hint ends the rocket, this pace stays until the restart.
    EXPECT_NEAR(stepsOfAHop(), 12, 1);
    restart();
    EXPECT_NEAR(stepsOfAHop(), 6, 1);
}

TEST_F(Level7Test, AnyTapOnTheAlligatorsBrainTakesItAndThenHeWatchesMox)
{
    // Offsets to the side, upwards and aslant, up to about 27 from the middle, must all still hit
    // the brain.
    for (const Vec2 offMiddle : {Vec2{25, 0}, Vec2{0, 22}, Vec2{-25, -10}}) {
        enter();
        awaitTurn();
        tapRock(1);
        const Alligator* alligator = look::first<Alligator>(level);
        EXPECT_EQ(alligator->rotation(), 45);
        tap(level->brainInMouth()->position() + offMiddle);
        driver.wait(1.2);
        EXPECT_EQ(brainsFound(), 1);
        EXPECT_NEAR(alligator->rotation(), -1.5, 0.1);
        EXPECT_TRUE(look::showing(alligator, "Common-alligator3.png")) << "under water";
    }
    const Node* alligator = look::first<Alligator>(level);
    // Mox has to come within 262.5 of the alligator, 0.35 of the height, before its jaws are
    // looked at.
    ASSERT_TRUE(playUntil([&] { return level->hero->position().distance(alligator->position()) < 0.35f * 750; }));
    EXPECT_TRUE(look::showing(alligator, "Common-alligator1.png")) << "jaws open";
}

}
