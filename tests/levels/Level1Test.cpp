/*
 * Checks the level's hint, its brains, the collecting of parts and the rocket. Each test enters
 * the level, taps items by type or takes a booster, and compares the lists of what is left with
 * the clock and the score.
 */
#include "levels/Level1/Level1.h"
#include "levels/shared/RocketMox.h"
#include "tests/levels/LevelFixture.h"

namespace {

/// Fill the silhouette.
class Level1Test : public LevelTest<Level1> {
protected:
    // Serves as a touch that is meant to hit no item.
    static constexpr Vec2 nowhere{560, 560};
    using Items = std::vector<Level1::GameItemTypeLevel1>;

    Node* hand() const { return level->shownCue(); }

    void tapAll(const Items& items)
    {
        for (const auto type : items)
            tap(level->item(type));
    }
};

TEST_F(Level1Test, TheOpeningHintHoldsTheClockUntilATouchOrABooster)
{
    enter();
    EXPECT_TRUE(settings().boolean("level1Played"));
    EXPECT_FALSE(GVStorage::getBoosterHidden());
    // One round ends the hint by touch, the other by the rocket. The restart after the rocket also
    // has to clear away its flyer, as checked below the loop.
    for (const bool byTouch : {true, false}) {
        pause();
        resume();
        driver.wait(1);
        EXPECT_TRUE(hand());
        EXPECT_EQ(clock(), 0);
        byTouch ? tap(nowhere) : take(BoosterRocket);
        driver.wait(0.5);
        EXPECT_FALSE(hand());
        EXPECT_GT(clock(), 0.4);
        restart();
    }
    EXPECT_FALSE(look::first<RocketMox>(level));
    EXPECT_EQ(look::all<Particles>(level).size(), 8u) << "seven trails and the smoke";
}

TEST_F(Level1Test, TheHintComesFifteenSecondsAfterTheLastTouchAlsoAfterARestart)
{
    enter();
    restart();
    driver.wait(5);
    tap(level->item(Level1::birdHead));
    EXPECT_EQ(brainsFound(), 1);
    // The tap at five seconds starts the wait anew: 14.8 seconds later there is no hand, at 15.2
    // there is.
    driver.wait(14.8);
    EXPECT_FALSE(hand());
    driver.wait(0.4);
    EXPECT_TRUE(hand());

    // The brain behind this item is already found, so the tap ends the hint without adding to the
    // count.
    tap(level->item(Level1::birdHead));
    EXPECT_FALSE(hand());
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level1Test, AFoundBrainFliesOnWhileAHintComesAndGoes)
{
    enter();
    const Kept<Node> brain = level->brainsLeft.back();
    tap(brain.get());
    take(BoosterHint);
    tap(nowhere);
    EXPECT_FALSE(hand());
    EXPECT_TRUE(brain->parent());
}

TEST_F(Level1Test, OneHandTakesTheOtherAlongAndTheWinFollowsTheLastPartAfterThreeSeconds)
{
    enter();
    tapAll({Level1::hand1, Level1::raft, Level1::trunk});
    // Three taps remove four parts, since hand1 takes its partner along; five remain.
    EXPECT_EQ(level->partsLeft.size(), 5u);
    tapAll({Level1::brains, Level1::hat, Level1::head, Level1::legs});
    driver.wait(1);
    EXPECT_FALSE(level->isDecided());
    tapAll({Level1::tShirt});
    take(BoosterHint);
    EXPECT_FALSE(hand()) << "nothing is left to show";
    EXPECT_EQ(stock(BoosterHint), 3);

    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }, 0.5));
    // A brain tapped after the level is decided still counts, and the win waits until between 2.8
    // and 3.1 seconds have passed.
    tap(level->brainsLeft.back());
    driver.wait(2.8);
    EXPECT_FALSE(isWon());
    driver.wait(0.3);
    EXPECT_TRUE(isWon());
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level1Test, TheRocketSendsHalfOfThePartsEachOnce)
{
    enter(BoosterRocket);
    EXPECT_FALSE(hand());
    // A tap during the flight takes nothing: the legs are still left at the end, while the head,
    // tapped afterwards, is gone.
    tapAll({Level1::legs});
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }, 3.3));
    tapAll({Level1::head});
    driver.wait(1);
    EXPECT_EQ(level->partsLeft, (Items{Level1::legs, Level1::tShirt}));
    EXPECT_EQ(look::first<GVFillCharacter>(level)->collectedPartsCount, 5);
    EXPECT_FALSE(look::first<RocketMox>(level));
}

}
