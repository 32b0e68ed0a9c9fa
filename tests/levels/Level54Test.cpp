/*
 * Lays boards by hand, sends touches straight to the level and reads the health, the bars and the
 * boosters that result. lay() leaves the given brains as the only like neighbours, press() and
 * drag() trace cells in order, and strike() lays and drags the same ones. Most tests begin with
 * enterWithoutHand(), because the first tap only ends the hand. From then on the monster attacks
 * about every four seconds unless something delays it, so the waits decide how many attacks a test
 * sees.
 */
#include "levels/Level54/Level54.h"
#include "tests/levels/LevelFixture.h"

namespace {

using Cells = Level54::Cells;
using enum Level54Piece::Kind;

class Level54Test : public LevelTest<Level54> {
protected:
    static constexpr Vec2 sky{667, 650};

    void enterWithoutHand()
    {
        enter();
        tap(sky);
    }

    /// No two neighbours are alike, but for these brains.
    void lay(const Cells& brains)
    {
        // Six cells make a column, so the four kinds repeat in squares of two by two: cells 0, 1,
        // 6 and 7 get coin plus 0, 1, 2 and 3. That keeps even diagonal neighbours apart.
        for (int cell = 0; cell < Level54Board::cellCount; ++cell)
            level->board->setPiece(cell, static_cast<Level54Piece::Kind>(coin + cell / 6 % 2 * 2 + cell % 2));
        for (const int cell : brains)
            level->board->setPiece(cell, brain);
    }

    Touch at(int cell, int finger = 0) const
    {
        Touch touch;
        touch.finger = finger;
        touch.location = level->board->boxOf(cell).center();
        return touch;
    }
    void press(const Cells& cells)
    {
        level->onTouchBegan(at(cells.front()));
        for (const int cell : cells) {
            // Every move is sent twice, since a finger that stays on a cell must neither add it
            // again nor take it back.
            level->onTouchMoved(at(cell));
            level->onTouchMoved(at(cell));
        }
    }
    void drag(const Cells& cells)
    {
        press(cells);
        level->onTouchEnded(at(cells.back()));
    }
    void strike(const Cells& cells = {0, 1, 2})
    {
        lay(cells);
        drag(cells);
    }
};

TEST_F(Level54Test, AReleasedChainIsJudgedAtOnce)
{
    // Three alike cost the monster 1, four 2 and six 3. A failed chain costs Mox 1, or 2 with four
    // cells and 3 with five. A chain taken back to its first cell costs nobody anything. In the
    // last row five brains that do not all touch cost the monster only 1.
    const struct { const char* what; Cells brains, dragged; int monsterLoses, moxLoses; } cases[] = {
        {"an L",               {0, 1, 7},          {0, 1, 7},          1, 0},
        {"a diagonal",         {0, 7, 14, 21},     {0, 7, 14, 21},     2, 0},
        {"six",                {0, 1, 2, 3, 4, 5}, {0, 1, 2, 3, 4, 5}, 3, 0},
        {"one",                {0},                {0},                0, 1},
        {"two",                {0, 1},             {0, 1},             0, 1},
        {"taken back",         {0, 1},             {0, 1, 0},          0, 0},
        {"a stranger in four", {0, 1, 2},          {0, 1, 2, 3},       0, 2},
        {"a stranger in five", {0, 1, 2, 3},       {0, 1, 2, 3, 4},    0, 3},
        {"a stranger undone",  {0, 1, 2},          {0, 1, 2, 3, 2},    1, 0},
        {"by kind after a jump", {0, 1, 20, 40, 58}, {0, 1, 20, 40, 58}, 1, 0},
    };
    enter();
    for (const auto& [what, brains, dragged, monsterLoses, moxLoses] : cases) {
        level->levelRestart();
        driver.wait(0.5);                       // the next tap on this spot is no second one
        tap(sky);
        lay(brains);
        drag(dragged);
        EXPECT_EQ(20 - level->monsterHealth, monsterLoses) << what;
        EXPECT_EQ(10 - level->moxHealth, moxLoses) << what;
    }
}

TEST_F(Level54Test, AStrikeThatAnAttackCutsShortStillShowsOnTheMonstersBar)
{
    enterWithoutHand();
    strike();
    driver.wait(0.5);
    // The failed chain brings on an attack while the strike is still being played. The bar must
    // show 19 of 20 all the same.
    drag({0});
    driver.wait(2);
    EXPECT_EQ(look::all<HealthBar>(level).back()->percent(), 95);
}

TEST_F(Level54Test, GemsThatAnAttackKeepsFromLandingStillShowOnMoxsBar)
{
    enterWithoutHand();
    lay({});
    drag({0});
    // The second attack starts before the gems of the first have landed, so the first loss, down
    // to 9 of 10, has to show by now.
    drag({0});
    EXPECT_EQ(look::all<HealthBar>(level).front()->percent(), 90);
}

TEST_F(Level54Test, AShieldTakenWhileGemsFlyGivesTheHealthBackAndAStrikeInsteadShowsTheLoss)
{
    enterWithoutHand();
    const auto awaitGems = [this] { return waitUntil([&] { return level->moxHealth == 9; }, 5); };
    ASSERT_TRUE(awaitGems());
    take(BoosterShield);
    driver.wait(0.6);
    EXPECT_EQ(level->moxHealth, 10);
    EXPECT_FALSE(level->isShieldActive);
    // The attack that the shield made good does not count in the growing row, so the next one
    // takes 1 again and not 2.
    ASSERT_TRUE(awaitGems()) << "the first attack is still to come";
    strike();
    EXPECT_EQ(look::all<HealthBar>(level).front()->percent(), 90);
}

TEST_F(Level54Test, AShieldAgainstAFailedChainLeavesTheNextAttackSmall)
{
    enterWithoutHand();
    lay({0, 1, 2, 3});
    drag({0, 1, 2, 3, 4});
    EXPECT_EQ(level->moxHealth, 7);
    take(BoosterShield);
    driver.wait(0.6);
    EXPECT_EQ(level->moxHealth, 10);
    // The failed chain took 3, yet the next attack that comes by the clock takes only 1.
    driver.wait(4);
    EXPECT_EQ(level->moxHealth, 9);
}

TEST_F(Level54Test, TheColumnIsFinalAtTheCommit)
{
    enterWithoutHand();
    lay({1, 2, 3});
    level->board->setPiece(4, cap);
    level->board->setPiece(5, bird);
    drag({1, 2, 3});
    // Cells 4 and 5 drop to 1 and 2 as soon as the finger lifts, while cell 0 below the chain
    // keeps its coin. The board is full again at once, with 60 pieces.
    EXPECT_EQ(level->board->kindAt(0), coin);
    EXPECT_EQ(level->board->kindAt(1), cap);
    EXPECT_EQ(level->board->kindAt(2), bird);
    EXPECT_EQ(look::all<Level54Piece>(level).size(), 60u);
}

TEST_F(Level54Test, FourBrainsGiveOneThreeTimes)
{
    enterWithoutHand();
    strike();
    driver.wait(1.5);
    EXPECT_EQ(brainsFound(), 0);
    // A chain of three gave no brain. Four chains of four would give four, but the count stops at
    // three.
    for (int i = 0; i < 4; ++i)
        strike({0, 1, 2, 3});
    driver.wait(1.5);
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level54Test, TheHandShowsARealChainAndHoldsTheMonsterBack)
{
    enter(BoosterShield);
    driver.wait(9);
    EXPECT_TRUE(level->isShieldActive);
    // Drags a copy, which stays whole whatever the level does with its own list during the drag.
    drag(Cells(level->hintedCells()));
    EXPECT_LT(level->monsterHealth, 20);
}

TEST_F(Level54Test, ATapThatEndsTheHandIsNoFailedChain)
{
    enter();
    lay({});
    // The first tap is spent on the hand. The second, on the same cell, is a failed chain of one.
    for (const int loss : {0, 1}) {
        tap(level->board->boxOf(20).center());
        EXPECT_EQ(10 - level->moxHealth, loss);
    }
}

TEST_F(Level54Test, ABoughtHandWaitsForItsFirstCell)
{
    enter();
    lay({7, 12, 13, 14});                       // a straight step comes before a diagonal one
    take(BoosterHint);
    // Cell 13 lies beside 7, while 12 and 14 touch it only at a corner.
    EXPECT_EQ(level->hintedCells(), (Cells{7, 13, 12}));
    tap(sky);
    EXPECT_TRUE(level->isHintActive);
    tap(level->board->boxOf(7).center());
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level54Test, AHintWithoutAChainIsReturned)
{
    enterWithoutHand();
    lay({});
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterHint), 3);
    driver.wait(4.1);
    EXPECT_EQ(level->moxHealth, 9);
}

TEST_F(Level54Test, TheSixthAttackLosesAndAfterARespawnBoostersWork)
{
    enterWithoutHand();
    strike();
    driver.wait(1.5);
    // The attacks take 1, 2 and 3, then the same again, so the last goes from 1 to -2.
    for (const int health : {9, 7, 4, 3, 1, -2}) {
        driver.wait(4);
        EXPECT_EQ(level->moxHealth, health);
    }
    ASSERT_TRUE(waitUntil([&] { return isLost(); }, 0.5));
    take(BoosterRespawn);
    EXPECT_EQ(level->moxHealth, 1);
    EXPECT_EQ(level->monsterHealth, 20);

    take(BoosterShield);
    driver.wait(4.6);
    EXPECT_FALSE(level->isShieldActive);
    take(BoosterPotion);
    driver.wait(10.1);
    EXPECT_FALSE(level->isPotionActive);
    take(BoosterSlowMo);
    // Slow motion doubles the four seconds: the attack lands between 7.9 and 8.1.
    driver.wait(7.9);
    EXPECT_EQ(level->moxHealth, 1);
    driver.wait(0.2);
    EXPECT_EQ(level->moxHealth, 0);
    strike();
    driver.wait(3);
    EXPECT_FALSE(isLost()) << "a chain before the gem lands puts the loss off";
}

TEST_F(Level54Test, NothingStartsTheAttacksUnderAFingerButACancelDoes)
{
    enterWithoutHand();
    strike();
    level->addBoosterToLevel(BoosterSlowMo);
    lay({0, 1, 2});
    press({0, 1, 2});
    // A second finger is refused while the first one holds a chain.
    EXPECT_FALSE(level->onTouchBegan(at(30, 1)));
    driver.wait(15);                            // the strike and the slow motion end
    EXPECT_EQ(level->moxHealth, 10);

    level->onTouchCancelled(at(2));
    // The missing point is from the strike before: a cancelled chain is dropped and not judged.
    EXPECT_EQ(level->monsterHealth, 19);
    // Three seconds before the pause and 1.1 after it make up the four. The five in between do not
    // count.
    driver.wait(3);
    pause();
    driver.wait(5);
    resume();
    EXPECT_EQ(level->moxHealth, 10);
    driver.wait(1.1);
    EXPECT_EQ(level->moxHealth, 9);
}

TEST_F(Level54Test, TheRocketHalvesTheMonsterEvenWhenTakenInASwing)
{
    enterWithoutHand();
    strike();
    driver.wait(1.1);
    lay({0, 1, 2});
    forgetSounds();
    level->addBoosterToLevel(BoosterRocket);
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 3));
    // The strike left 19, and half of that in whole numbers is 9.
    EXPECT_EQ(level->monsterHealth, 9);
    EXPECT_EQ(timesHeard("Common-SFX-hitobstacle.wav"), 9);
    EXPECT_FALSE(level->board->areAlike({0, 1, 2}));
    EXPECT_EQ(look::showing(level, "Common-MoxsJungleHammer.png")->rotation(), -45);
}

TEST_F(Level54Test, TheWinComesAfterTheWalkBackAndTakesNoBooster)
{
    enterWithoutHand();
    // Seven chains of five take 3 each, 21 in all, which is enough for the monster's 20.
    for (int i = 0; i < 7; ++i)
        strike({0, 1, 2, 3, 4});
    take(BoosterPotion);
    EXPECT_EQ(stock(BoosterPotion), 3);
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }, 2.4));
    driver.wait(1.5);
    EXPECT_FALSE(isWon());
    driver.wait(0.2);
    EXPECT_TRUE(isWon());
}

}
