/*
 * Plays the stone jump by swipes at fixed places and checks where Mox stands, which brains are
 * found and when he is protected or lost. The fixture goes as far as the running level, with the
 * hand still asking for a swipe; that is why many tests begin with one swipe to the right. From
 * then on swipe() moves Mox a pillar at a time and its rest keeps the jumps apart. Fish and brains
 * follow the level's own timing, so the waits between the swipes decide whether a jump meets one.
 */
#include "GVStorage.h"
#include "GameTest.h"
#include "levels/Level4/Level4.h"
#include "platform/desktop/Screen.h"

namespace {

/// The stone jump, just begun: a hand asks for the first swipe.
class Level4Test : public GameTest {
protected:
    static constexpr Vec2 bird{1145, 460};
    static constexpr Vec2 respawn{511, 243};    ///< on the lost screen
    // The places where Mox rests, by their x from left to right. The smallest gap is 245 points,
    // so the 5 points that isOn() allows can't mix up two of them.
    static constexpr float pillars[] = {128, 373, 667, 915, 1238};

    Level4Test()
    {
        driver.launch();
        driver.goToLevel(2);
        driver.wait(0.3);
        driver.tap("Play");
        driver.wait(0.3);
        level = dynamic_cast<Level4*>(stage().scene());
        // Mox is found by the type of his rig; he stays null if the level has none.
        for (Node* node : level->children())
            if (auto* rig = dynamic_cast<Level51GVTSide*>(node))
                mox = rig;
    }

    // A press, two steps and a release further along, with no move in between; the sign of the way
    // gives the direction. The rest lets a jump end before the next swipe, and tests shorten it to
    // look at Mox in mid-jump.
    void swipe(float way, double rest = 0.6)
    {
        driver.press({400, 600});
        driver.steps(2);
        driver.release({400 + way, 600});
        driver.wait(rest);
    }
    void swipeRight(int count)
    {
        while (count-- > 0)
            swipe(200);
    }

    // Looks for the tag inside the level's layers and returns null without a wave. The callers use
    // the result unchecked, so they need a running wave.
    Node* fish() const                          ///< the first of the first wave
    {
        for (Node* layer : level->children())
            if (dynamic_cast<Layer*>(layer) && layer->child(5))
                return layer->child(5);
        return nullptr;
    }

    bool isOn(int pillar) const { return std::abs(mox->position().x - pillars[pillar]) < 5; }
    int brains() const { return level->inGameTopBar->brainsFound; }

    Level4* level = nullptr;
    Level51GVTSide* mox = nullptr;
};

TEST_F(Level4Test, TheHandWaitsForItsSwipe)
{
    const Vec2 start = mox->position();
    // While the hand asks for a swipe to the right, one to the left moves nothing, and a pause
    // doesn't change that.
    swipe(-200);
    driver.pressBack();
    driver.wait(0.5);
    driver.tap("Resume");
    driver.wait(0.5);
    swipe(-200);
    EXPECT_EQ(mox->position(), start);
    EXPECT_TRUE(level->isHintActive);
    swipe(200);
    EXPECT_TRUE(isOn(1));
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level4Test, TheFirstSwipeAfterAPauseJumps)
{
    // Answers the hand first, which ends the hold it comes with.
    swipeRight(1);
    level->protect(100);
    for (int i = 0; i < 2; ++i) {
        // The back key pauses the first time and resumes the second.
        driver.pressBack();
        driver.wait(0.2);
    }
    swipeRight(1);
    EXPECT_TRUE(isOn(2));
}

TEST_F(Level4Test, AHintPointsBackToAWaitingBrainAndProtectsForASecond)
{
    swipeRight(1);
    level->protect(100);
    // From the second pillar to the fourth, past the brain, so that the hint has to point back.
    swipeRight(2);
    level->addBoosterToLevel(BoosterHint);
    const Vec2 held = fish()->position();
    // The swipe onwards is refused and the fish stand still. The one backwards, towards the brain,
    // is the move that ends the hint.
    swipe(200, 2);
    EXPECT_TRUE(isOn(3));
    EXPECT_EQ(fish()->position(), held);

    swipe(-200, 0.9);
    EXPECT_TRUE(isOn(2));
    // Still protected 0.9 seconds after the swipe and no longer at 1.1.
    EXPECT_TRUE(level->isPotionActive);
    driver.wait(0.2);
    EXPECT_FALSE(level->isPotionActive || level->isHintActive);
}

TEST_F(Level4Test, NoToGoingHomeLeavesThePlayAsItWas)
{
    swipeRight(1);
    // The pause between the two jumps is timed so that the second one meets a fish; other tests
    // here wait the same 1.1 seconds for it.
    driver.wait(1.1);
    driver.pressBack();
    for (const char* text : {"Home", "No", "Resume"}) {
        driver.wait(0.3);
        ASSERT_TRUE(driver.tap(text)) << text;
    }
    EXPECT_EQ(sound().music(), "Level83-BGM.mp3");
    swipe(200, 0.35);                           // into a fish
    EXPECT_TRUE(level->isDecided());
}

TEST_F(Level4Test, SplashesGoWhenTheyAreOverAndWithARestart)
{
    const auto splashes = [this] {
        return std::ranges::count_if(level->children(), [](Node* node) { return dynamic_cast<Particles*>(node); });
    };
    swipe(200, 0.4);
    EXPECT_EQ(splashes(), 0) << "the first ones are only heard";
    // Long enough for many splashes. The bound of 8 shows that old ones are removed and don't pile
    // up.
    driver.wait(20);
    EXPECT_GT(splashes(), 0);
    EXPECT_LE(splashes(), 8);
    level->levelRestart();
    EXPECT_EQ(splashes(), 0) << "the hand would hold them in the air";
}

TEST_F(Level4Test, EachOfTheThreeBrainsIsFoundOnce)
{
    swipeRight(1);
    level->protect(100);
    // Two taps on the bird, yet the count further down has to be 1.
    driver.tap(bird);
    driver.tap(bird);
    swipeRight(3);
    driver.wait(1.5);
    EXPECT_EQ(brains(), 1);

    // The first one has fallen where he came from; then the last one leaps over the middle.
    for (int i = 0; i < 4; ++i)
        swipe(-200);
    driver.wait(1.5);
    EXPECT_EQ(brains(), 2);
    swipeRight(2);
    // Hops to and fro between two pillars until he meets the leaping brain, for at most 50 jumps.
    for (int i = 0; i < 50 && brains() < 3; ++i)
        swipe(i % 2 == 0 ? 200 : -200, 0.8);
    driver.wait(2);
    EXPECT_EQ(brains(), 3);
}

TEST_F(Level4Test, ABrainThatARestartHasHiddenIsNotFound)
{
    swipeRight(1);
    // The tap sets the brain free, and the restart comes before Mox has reached it. The run to the
    // last pillar then passes its place and must find nothing.
    driver.tap(bird);
    driver.wait(1);
    level->levelRestart();
    driver.steps(1);
    level->protect(100);
    swipeRight(4);
    driver.wait(1.5);
    EXPECT_TRUE(isOn(4));
    EXPECT_EQ(brains(), 0);
}

TEST_F(Level4Test, FishPassAProtectedMox)
{
    // The last number is how long after the jump to wait until the protection is over. The potion
    // gets 0.35 and 9.8 seconds, just over ten together.
    const struct { GVBoosterType booster; bool isLost; double end; } cases[] = {
        {BoosterNone, true, 0},
        {BoosterShield, false, 1.2},            // after the fish
        {BoosterPotion, false, 9.8},
    };
    for (const auto& [booster, isLost, end] : cases) {
        level->levelRestart();
        driver.steps(2);
        swipe(200);
        driver.wait(1.1);
        level->addBoosterToLevel(booster);
        swipe(200, 0.35);                       // into a fish
        EXPECT_EQ(level->isDecided(), isLost) << booster;
        EXPECT_EQ(level->isShieldActive || level->isPotionActive, !isLost) << booster;
        driver.wait(end);
        EXPECT_FALSE(level->isShieldActive || level->isPotionActive) << booster;
    }
}

TEST_F(Level4Test, SlowMotionHalvesTheFishesPaceForTenSeconds)
{
    swipeRight(1);
    // The largest rise of the fish within one step. Falling gives negative differences, which the
    // maximum ignores, and the first round has no earlier height to compare with.
    const auto pace = [this](double seconds) {
        float most = 0;
        float y = 0;
        for (int i = 0; i < seconds * 60; ++i, driver.steps(1)) {
            const float next = fish()->position().y;
            most = std::max(most, i > 0 ? next - y : 0);
            y = next;
        }
        return most;
    };
    const float usual = pace(3);
    level->addBoosterToLevel(BoosterSlowMo);
    // Measured for 9.8 seconds, just inside the ten of the slow motion; the 0.3 after it lead past
    // the end.
    EXPECT_NEAR(pace(9.8), usual / 2, 1);
    driver.wait(0.3);
    EXPECT_NEAR(pace(3), usual, 2);
}

TEST_F(Level4Test, ARescuedMoxStandsWhereHeJumpedFrom)
{
    swipeRight(1);
    driver.wait(1.1);
    swipe(200, 0.3);                            // into a fish
    ASSERT_TRUE(level->isDecided());
    // Swipes on the lost screen must leave no trace: after the rescue he stands on the second
    // pillar, where the fatal jump began.
    swipe(-200, 0.2);
    swipe(200, 1);
    driver.tap(respawn);
    driver.steps(1);
    EXPECT_TRUE(isOn(1));
    swipe(200);
    EXPECT_TRUE(isOn(2));
}

TEST_F(Level4Test, TheExitGoesWithALossAndComesBackWithARescue)
{
    swipeRight(1);
    // Three seconds cover the three swipes of 0.6 seconds each that lead to the last pillar.
    level->protect(3);
    swipeRight(3);
    driver.wait(1.1);
    for (int i = 0; i < 50 && !level->isDecided(); ++i) {
        swipe(-200);                            // sooner or later into a fish
        // Protects just the way back, so that a loss can happen only on a jump that leaves the
        // last pillar, which is where the rescue has to put him.
        level->protect(0.6f);
        swipe(200);
    }
    driver.wait(1);
    // The exit remains a child of the level throughout and is hidden by its opacity.
    const Node* exit = level->child(1111);
    EXPECT_EQ(exit->opacity(), 0);
    driver.tap(respawn);
    driver.wait(0.5);
    EXPECT_TRUE(isOn(4));
    EXPECT_EQ(exit->opacity(), 255);
}

TEST_F(Level4Test, TheRocketTurnsBackForAWaitingBrain)
{
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(3.1);
    EXPECT_TRUE(isOn(1));                       // by the fourth pillar, where the brain falls
    EXPECT_FALSE(level->isRocketActive);

    level->protect(100);
    swipeRight(3);
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(2.6);
    // From the last pillar he goes all the way back to the first, and the brain met on the way is
    // counted a second later.
    EXPECT_TRUE(isOn(0));
    EXPECT_FALSE(level->isRocketActive);
    driver.wait(1);
    EXPECT_EQ(brains(), 1);
}

TEST_F(Level4Test, TheRocketEndsAtTheLastPillar)
{
    swipeRight(1);
    level->protect(100);
    // By index he goes from 1 to 3, back to 0 and up to 2. The rocket's hop leads to 3, and of the
    // two swipes that follow one is left over, since 4 is the last pillar.
    swipeRight(2);
    for (int i = 0; i < 3; ++i)
        swipe(-200);
    driver.wait(1);
    swipeRight(2);
    level->addBoosterToLevel(BoosterRocket);    // one hop
    swipeRight(2);
    driver.wait(1);
    EXPECT_TRUE(isOn(4));
    EXPECT_FALSE(level->isRocketActive);
}

TEST_F(Level4Test, ASkipOpensTheShopWithBrainsOnce)
{
    level->addBoosterToLevel(BoosterSkip);
    EXPECT_TRUE(GVStorage::isShopActivated());
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 45);
    level->addBoosterToLevel(BoosterSkip);
    // A second skip adds nothing to the 45 brains of the first.
    EXPECT_EQ(GVStorage::getTotalBrainCount(), 45);
}

}
