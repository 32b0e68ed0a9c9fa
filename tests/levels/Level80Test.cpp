/*
 * Plays rounds of the level through taps and boosters, and checks the boxes' looks, the monster's
 * pace, the count of monsters left and the brains. A test enters the level, answers with tapExit()
 * or tapWrongBox(), and then waits in awaitNextRound() for another monster to take the old one's
 * place. The count starts at 10 and falls by one for a monster that passes, which is how the tests
 * tell a passed round from a caught or lost one.
 */
#include "LifeManager.h"
#include "actors/Pterodactyl.h"
#include "levels/Level80/Level80.h"
#include "levels/shared/RocketMox.h"
#include "tests/levels/LevelFixture.h"

#include <set>

namespace {

class Level80Test : public LevelTest<Level80> {
protected:
    /// A touch keeps the opening hand away.
    void enterWithoutHand()
    {
        enter();
        tapBesideGrid();
    }

    void tapBesideGrid() { tap({400, 20}); }
    void tapExit() { tap(level->exitBox()->position()); }
    void tapWrongBox() { tap(wrongBox()->position()); }
    // A fixed box, so the tests that use it rely on the exit being elsewhere in their rounds.
    const Node* wrongBox() const { return level->box({1, 5}); }
    const Node* monster() const { return level->flyingMonster(); }
    bool shows(const Node* box, const std::string& look) const { return look::showing(box, "Level80-box_" + look + ".png"); }
    bool counts(int left) const { return LevelFixture::shows("Monsters Left: " + std::to_string(left)); }

    bool awaitNextRound()
    {
        // A new round is known by its new monster node. The old one is held here during the wait,
        // as the comparison needs its address.
        const Kept<Node> old = const_cast<Node*>(monster());
        return waitUntil([&] { return monster() != old.get(); }, 15);
    }

    void passRounds(int count)
    {
        // A failed ASSERT leaves only this helper; the calling test goes on.
        for (int round = 0; round < count; ++round) {
            tapExit();
            ASSERT_TRUE(awaitNextRound());
        }
    }

    /// In windows a second.
    float monsterSpeed()
    {
        // Three steps at 60 a second are a twentieth of a second, hence the 20. At 0.15 windows a
        // second and a width of 1334 the monster moves 10 points in them. The call itself moves
        // the game on by these steps.
        const float x = monster()->position().x;
        driver.steps(3);
        return std::abs(monster()->position().x - x) * 20 / level->size().width;
    }
};

TEST_F(Level80Test, TheHandHoldsOnlyTheMonsterUntilAnyTap)
{
    enter();
    // The hand comes between 1.9 and 2.4 seconds after the start, and then stays for as long as
    // nobody taps, also through a pause.
    driver.wait(1.9);
    EXPECT_FALSE(level->showsHand());
    driver.wait(0.5);
    picture("hand");
    pause();
    resume();
    driver.wait(60);
    EXPECT_TRUE(look::isShown(look::first<HandCommon>(level)));
    EXPECT_EQ(monsterSpeed(), 0);
    EXPECT_FALSE(level->exitBox()->isPaused());
    tapBesideGrid();
    EXPECT_FALSE(level->showsHand());
    EXPECT_NEAR(monsterSpeed(), 0.15, 0.001);

    // With a booster from the start no hand appears, even after the time at which it came above.
    enter(BoosterShield);
    EXPECT_FALSE(waitUntil([&] { return level->showsHand(); }, 3));
}

TEST_F(Level80Test, TheFirstAnswerCountsAndABoxIsTappedAroundItsMiddle)
{
    enter();
    const Rect exit = level->exitBox()->tapArea();
    // The upper left corner of the exit's tap area, 5 points inside. The wrong box tapped next
    // must change nothing, as the round has its answer.
    tap({exit.x + 5, exit.maxY() - 5});         // as a finger that touches the box above, too
    tapWrongBox();
    EXPECT_TRUE(shows(level->exitBox(), "selected"));
    EXPECT_TRUE(shows(wrongBox(), "normal"));
    EXPECT_EQ(timesHeard("Common-SFX-not_pos.mp3"), 1);
    // Five times the usual 0.15: a right answer speeds the monster up.
    EXPECT_NEAR(monsterSpeed(), 0.75, 0.001);
    ASSERT_TRUE(awaitNextRound());
    EXPECT_TRUE(counts(9));
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level80Test, TheMonsterFliesOverEveryBumperAndOutThroughTheExitAlsoAtARocketsPace)
{
    // Gathers the bumpers' tags and flips over six runs, since one run need not show all the
    // combinations.
    std::set<std::tuple<int, bool, bool>> turns;
    enter();
    for (int run = 0; run < 6; ++run) {
        GVStorage::incrementBoosterCountForType(1, BoosterRocket);
        take(BoosterRocket);
        while (isOn(BoosterRocket)) {
            // The places are copied before the flight, and waited for one after the other, so
            // look::all() has to list the bumpers in the order in which the monster meets them.
            std::vector<Vec2> ahead;
            for (const Sprite* bumper : look::all<Sprite>(level->bumpers().front()->parent())) {
                turns.insert({bumper->tag(), bumper->isFlippedX(), bumper->isFlippedY()});
                ahead.push_back(bumper->position());
            }
            for (const Vec2 place : ahead)
                ASSERT_TRUE(waitUntil([&] { return monster()->position() == place; }, 3));
            const Rect exit = level->exitBox()->tapArea();
            ASSERT_TRUE(waitUntil([&] { return exit.contains(monster()->position()); }, 1));
            ASSERT_TRUE(awaitNextRound());
        }
        LifeManager::getInstance()->addAllLives();
        restart();
    }
    constexpr int left = 1, right = 2, up = 3, down = 4;
    // Four tags with two slants make eight turns. Equal flips are "/" and unequal ones its mirror
    // image, so {left, false, false} and {left, false, true} are the two slants of one tag.
    EXPECT_EQ(turns, (decltype(turns){{left, false, true}, {left, false, false}, {right, true, false}, {right, true, true},
                                      {up, true, false}, {up, false, false}, {down, false, true}, {down, true, true}}));
}

TEST_F(Level80Test, AWrongAnswerOrNoneLosesOnceAndTheMonsterIsNotCounted)
{
    enterWithoutHand();
    for (const bool answers : {true, false}) {
        // Both passes count the sound from zero, so one hit is expected in either.
        forgetSounds();
        if (answers)
            tapWrongBox();
        ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }));
        EXPECT_TRUE(shows(level->exitBox(), "red"));
        picture("miss");
        // The loss is held back for a moment after the decision: not yet there after 0.85 seconds,
        // it must have come by 0.95, when the respawn is taken.
        driver.wait(0.85);
        EXPECT_FALSE(isLost());
        driver.wait(0.1);
        take(BoosterRespawn);
        ASSERT_TRUE(waitUntil([&] { return level->awaitsAnswer(); }));
        EXPECT_EQ(timesHeard("Common-SFX-hitobstacle.wav"), 1);
        EXPECT_TRUE(counts(10));
    }
}

TEST_F(Level80Test, TheFirstBumperClosesTheRound)
{
    enterWithoutHand();
    // Tries further seeds until a round has at least three bumpers, so that some of the flight is
    // left after the first one has closed the round.
    while (level->bumpers().size() < 3) {
        ++seed;
        enterWithoutHand();
    }
    take(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !level->awaitsAnswer(); }));
    take(BoosterShield);                        // ends the rocket
    tapWrongBox();
    // The tap comes too late to be an answer, so the box keeps its look, and the monster that the
    // rocket had under way still passes. The shield has nothing to catch and stays on.
    EXPECT_TRUE(shows(wrongBox(), "normal"));
    ASSERT_TRUE(awaitNextRound());
    EXPECT_TRUE(counts(9));
    EXPECT_TRUE(isOn(BoosterShield));
}

TEST_F(Level80Test, ShieldAndPotionCatchEveryMonsterInTheExitAndSendItsKindAgain)
{
    enterWithoutHand();
    for (int round = 0; round < 24; ++round) {
        // Even rounds take a shield, odd ones a potion. The shield is used up by its catch, while
        // the potion is still on in the next round.
        const GVBoosterType booster = round % 2 ? BoosterPotion : BoosterShield;
        GVStorage::incrementBoosterCountForType(1, booster);
        take(booster);
        const std::string kind = monster()->name();
        // Round 2 goes without an answer, to show that a missing one is caught like a wrong one.
        if (round != 2) {
            tapWrongBox();
            EXPECT_TRUE(shows(wrongBox(), "red"));
        }
        ASSERT_TRUE(waitUntil([&] { return level->exitBox()->child(Level80Box::shieldTag); }, 10)) << round;
        driver.wait(0.6);
        picture("caught");
        EXPECT_LT(monster()->position().distance(level->exitBox()->position()), 1);
        ASSERT_TRUE(awaitNextRound());
        EXPECT_EQ(monster()->name(), kind);
        // The monster sent again starts 533.6 points from the middle at 667, so near x 133 or
        // 1201, inside the window.
        EXPECT_NEAR(std::abs(monster()->position().x - 667), 0.4 * 1334, 1);
        EXPECT_EQ(isOn(booster), booster == BoosterPotion);
        if (round == 8 || round == 16) {        // on to other kinds
            driver.wait(1.1);
            passRounds(1);
        }
    }
    // Caught monsters don't count. Only the two rounds passed after rounds 8 and 16 do, so 10
    // becomes 8.
    EXPECT_TRUE(counts(8));
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level80Test, ARocketPassesHalfTheRemainingRoundsWhateverIsTapped)
{
    enter(BoosterRocket);
    // Four times the usual 0.15.
    EXPECT_NEAR(monsterSpeed(), 0.6, 0.001);
    driver.wait(1);
    picture("rocket");
    ASSERT_TRUE(waitUntil([&] { return !isOn(BoosterRocket); }));
    // Half of 10 are passed, which leaves 5; one more round by hand leaves 4, the next rocket
    // halves that to 2, and the last one to 1.
    EXPECT_TRUE(counts(5));
    passRounds(1);
    EXPECT_FALSE(look::first<RocketMox>(level));

    take(BoosterRocket);                        // in the seventh round
    ASSERT_TRUE(waitUntil([&] { return !isOn(BoosterRocket); }));
    EXPECT_TRUE(counts(2));

    take(BoosterRocket);
    tapBesideGrid();
    tapWrongBox();
    ASSERT_TRUE(awaitNextRound());
    EXPECT_TRUE(counts(1));
}

TEST_F(Level80Test, ARightAnswerOutlastsTheRocket)
{
    enter();
    tapExit();
    take(BoosterRocket);
    // Taking another booster ends the rocket, but the answer given before it still holds.
    take(BoosterSlowMo);
    ASSERT_TRUE(awaitNextRound());
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level80Test, ABoosterThatCutsTheRocketShortLeavesItsMonsterToPass)
{
    enterWithoutHand();
    take(BoosterRocket);
    driver.wait(0.5);
    ASSERT_TRUE(level->awaitsAnswer());
    take(BoosterSlowMo);
    ASSERT_TRUE(awaitNextRound());
    EXPECT_TRUE(counts(9));
    EXPECT_TRUE(isOn(BoosterSlowMo)) << "there is time left for the next one";
}

TEST_F(Level80Test, ABoosterWithNoRoundLeftToHelpInGoesBack)
{
    enter();
    // Two monsters are left. The rocket is tried in the ninth round and the shield in the tenth,
    // both after the right answer, and the stock must stay at 3.
    passRounds(8);
    for (const GVBoosterType booster : {BoosterRocket, BoosterShield}) {
        tapExit();
        take(booster);
        EXPECT_EQ(stock(booster), 3);
        ASSERT_TRUE(awaitNextRound());
    }
    EXPECT_TRUE(isWon());
}

TEST_F(Level80Test, SlowMotionHalvesThePaceForFiveSeconds)
{
    enter();
    take(BoosterSlowMo);
    EXPECT_NEAR(monsterSpeed(), 0.075, 0.001);
    // monsterSpeed() has used 0.05 seconds already, so the two checks fall at about 4.85 and 5.15
    // seconds.
    playFor(4.8);
    EXPECT_TRUE(isOn(BoosterSlowMo));
    playFor(0.3);
    EXPECT_FALSE(isOn(BoosterSlowMo));
}

TEST_F(Level80Test, TheHintWaitsForAMonsterWithoutAnAnswerAndThenForTheExitBox)
{
    enter();
    take(BoosterHint);
    ASSERT_TRUE(waitUntil([&] { return isOn(BoosterHint); }, 1.1));
    // The monster is stopped as it reaches the edge of the window, at x 0 or 1334, give or take 4
    // points.
    EXPECT_NEAR(std::abs(monster()->position().x - 667), 667, 4) << "it is in sight";
    tapWrongBox();
    EXPECT_TRUE(shows(wrongBox(), "normal"));
    EXPECT_EQ(monsterSpeed(), 0);
    tapExit();
    EXPECT_FALSE(isOn(BoosterHint));

    // This round is already answered, so the hint is kept waiting and starts with the next
    // monster.
    take(BoosterHint);
    EXPECT_FALSE(isOn(BoosterHint));
    ASSERT_TRUE(awaitNextRound());
    ASSERT_TRUE(waitUntil([&] { return isOn(BoosterHint); }, 1.1));
    EXPECT_EQ(monsterSpeed(), 0);
}

TEST_F(Level80Test, ABrainThatALossCatchesInTheAirIsOfferedAgain)
{
    enter();
    passRounds(1);
    EXPECT_EQ(level->bumpers().size(), 1u);
    picture("brain");
    tapWrongBox();
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    take(BoosterRespawn);
    driver.wait(0.5);
    // The brain was in the air when the round was lost, so it must not count as found, and the win
    // afterwards must still bring all three.
    EXPECT_EQ(brainsFound(), 0);
    ASSERT_TRUE(playToWin());
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level80Test, OnlyATapTakesThePterodactylsBrain)
{
    enter();
    passRounds(7);
    const Kept<Node> pterodactyl = look::first<Pterodactyl>(level);
    ASSERT_TRUE(pterodactyl);
    take(BoosterHint);
    driver.wait(5);
    picture("pterodactyl");
    // The hint holds the monster, so it stays where it is put, 30 points above the brain. Touching
    // it there must not collect the brain.
    const_cast<Node*>(monster())->setPosition(level->pterodactylBrain()->position() + Vec2{0, 30});
    driver.wait(1.5);
    EXPECT_TRUE(pterodactyl->isOnStage());
    EXPECT_EQ(brainsFound(), 2);

    tap(level->pterodactylBrain()->position());
    EXPECT_EQ(brainsFound(), 3);
    // The tap on the brain must not be taken for an answer.
    EXPECT_TRUE(level->awaitsAnswer());
}

}
