/*
 * Exercises a ride in which tilting rolls a wheel sideways until it drops through an opening to
 * the next step. The fixture puts the wheel or a bird straight where a case needs it, and driver
 * then lets time run so that the level itself reacts. Rider, tower and birdsLayer are read
 * afterwards, with positions in window coordinates unless a layer's position is subtracted. The
 * numbers belong to a window of 1334 x 750, except where expectOpeningsAt() sets another.
 */
#include "levels/Level55/Level55.h"
#include "tests/levels/LevelFixture.h"

namespace {

/// The wheel ride. In the usual window a step is 250 high, and the wheel 100 wide.
class Level55Test : public LevelTest<Level55> {
protected:
    Rect wheel() const { return level->rider->wheelBox(); }
    int step() const { return level->rider->getCurrentStep(); }
    // roll() takes the way in wheel widths: from x 100 to x 600 with a wheel 100 wide that is 5.
    void rollTo(float x) { level->rider->roll((x - wheel().x) / wheel().width); }
    // Zero means that the wheel rests on the boards of its step; the row's height counts from the
    // tower's own, scrolled position.
    float heightOverBoards() const { return wheel().y - level->tower->position().y - level->tower->rowY(step()) - level->tower->platformHeight(); }

    void tiltFor(float tilt, double seconds)
    {
        driver.tilt({tilt, 0});
        driver.wait(seconds);
        driver.tilt({});
    }

    /// Straight down, whatever is in the way.
    void sinkTo(int row, float x)
    {
        // The roll comes first, while the wheel is still on its old step; the drops then keep this
        // x. Each pass drops it by one step without letting time run, then lifts the three layers
        // and, in the loop's increment, the wheel by the same 250, so that they stay aligned. A
        // row at or above the current one leaves only the roll.
        rollTo(x);
        for (; step() < row; level->rider->moveUp(250)) {
            level->rider->setMoveDown();
            while (level->rider->getMoveDown())
                level->rider->moveDown();
            for (Node* layer : std::initializer_list<Node*>{level->tower, level->birdsLayer, level->brainsLayer})
                layer->setY(layer->position().y + 250);
        }
    }

    Kept<Level55MovingBird> sendBird()
    {
        // Birds are placed in their layer's coordinates, hence the subtraction. The touch takes
        // effect only when the caller lets some steps run. Without a free hovering bird the result
        // is null.
        for (Level55MovingBird* bird : level->birdsLayer->birds()) {
            if (bird->flight.movement == Level55MovingBird::Movement::hover && !bird->touchesMox) {
                bird->setPosition(wheel().center() - level->birdsLayer->position());
                return bird;
            }
        }
        return nullptr;
    }

    void expectOpeningsAt(Size window)
    {
        setWindow(window);
        openCard();
        // A digit for each row: its openings, the one at the right edge included.
        std::string openings, openAtTheRight;
        const float last = window.width - wheel().width;
        for (int row = 1; row <= 29; ++row) {
            const auto isOpen = [&](float x) { return x >= 0 && level->tower->checkIfGap({{x, 0}, wheel().size()}, row); };
            int count = 0;
            // An opening counts at its left end, where x is open and x - 2 is not. Because
            // isOpen() is false below 0, one that begins at the left edge counts too.
            for (float x = last; x >= 0; x -= 2)
                count += isOpen(x) && !isOpen(x - 2);
            openings += std::to_string(count);
            if (isOpen(last))
                openAtTheRight += std::to_string(row) + ' ';
        }
        // The first digit is row 1, the last is row 29, which has no opening. The same string has
        // to hold for each window size.
        EXPECT_EQ(openings, "23333222322222233223232222230");
        EXPECT_EQ(openAtTheRight, "2 4 7 9 10 16 24 ");
    }
};

TEST_F(Level55Test, EveryRowHasItsOpeningsAt1334x750) { expectOpeningsAt({1334, 750}); }
TEST_F(Level55Test, EveryRowHasItsOpeningsAt1136x640) { expectOpeningsAt({1136, 640}); }
TEST_F(Level55Test, EveryRowHasItsOpeningsAt1024x768) { expectOpeningsAt({1024, 768}); }
TEST_F(Level55Test, EveryRowHasItsOpeningsAt2048x1536) { expectOpeningsAt({2048, 1536}); }

TEST_F(Level55Test, PhoneAndBirdsWaitForTheFirstRealTilt)
{
    enter();
    const Node* patrol = level->birdsLayer->birds().front();
    // A tilt of 0.04 is too slight to start the ride, however long it lasts; 0.06 below is enough.
    tiltFor(0.04f, 2.5);
    EXPECT_TRUE(level->child(Level55::phoneTag));
    EXPECT_FLOAT_EQ(patrol->position().x, 133.4f);
    tap({600, 300});
    EXPECT_FALSE(level->rider->isMoxInJump());

    tiltFor(0.06f, 0.1);
    driver.wait(1.4);
    EXPECT_FALSE(level->child(Level55::phoneTag));
    // From 133.4 the bird flies a tenth of the window a second: 133.4 + 1.5 x 133.4 = 333.5.
    EXPECT_NEAR(patrol->position().x, 2.5 * 133.4, 5);
    driver.wait(2);
    // Two seconds on it is at the same place: one second to the turn at 0.35 x 1334 = 466.9, and
    // one back.
    EXPECT_NEAR(patrol->position().x, 2.5 * 133.4, 12) << "it has turned at 0.35 of the window";
    take(BoosterSlowMo);
    const float x = patrol->position().x;
    driver.wait(1);
    // In slow motion it makes 26.7 a second instead of 133.4, and the sign shows that it flies
    // left.
    EXPECT_NEAR(x - patrol->position().x, 0.02 * 1334, 1);
}

TEST_F(Level55Test, NoBirdHoversOverAPost)
{
    enter();
    const float step = level->tower->stepHeight();
    for (const Level55MovingBird* bird : level->birdsLayer->birds()) {
        const Rect box = bird->hitBox();        // a hop over the post begins and ends its width beside it
        const Rect hop{box.x - box.width, box.y - step, 3 * box.width, step};
        const bool isInTheWay = bird->flight.movement == Level55MovingBird::Movement::hover && level->tower->checkIfBlockade(hop);
        EXPECT_FALSE(isInTheWay) << box.x << ',' << box.y;
    }
}

TEST_F(Level55Test, APostStopsTheWheelLetsItRollBackAndIsHoppedOver)
{
    enter();
    const float post = 643;                     // on step 3
    // Starts from 810 to 818, two apart, bring the wheel to the post with a different remainder of
    // its last move; it has to stop near 658 from each.
    for (const float way : {150, 152, 154, 156, 158}) {
        sinkTo(3, post + 17 + way);
        tiltFor(-0.3f, 1);
        EXPECT_NEAR(wheel().x, post + 15, 7);
        tiltFor(0.3f, 0.2);
        // Past 703 it has come free, so the stop has not wedged it into the post.
        EXPECT_GT(wheel().x, post + 60);
    }
    rollTo(post + 60);
    tap({600, 300});
    tiltFor(-0.06f, 0.75);
    EXPECT_LT(wheel().maxX(), post);
    EXPECT_EQ(step(), 3);
}

TEST_F(Level55Test, AStartRocketEndsOnTheBoardsOfStep15)
{
    enter(BoosterRocket);
    // Earlier sounds must not count: the 14 landings below are the drops from step 1 to step 15.
    forgetSounds();
    ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive && !level->rider->getMoveDown(); }));
    EXPECT_EQ(step(), 15);
    EXPECT_NEAR(heightOverBoards(), 0, 0.1);
    EXPECT_EQ(timesHeard("Common-SFX-dirtlanding_half.wav"), 14);
    EXPECT_TRUE(level->isPotionActive);
}

TEST_F(Level55Test, TheRocketFindsAWayDownFromBothEdgesOfEveryRow)
{
    enter();
    for (const float x : {0, 1234}) {
        for (int row = 1; row <= 27; ++row) {
            // sinkTo() can only go down, so each row needs a fresh start. The two x are the edges:
            // 0, and 1334 - 100 = 1234.
            level->levelRestart();
            sinkTo(row, x);
            level->enableRocket();
            EXPECT_TRUE(waitUntil([&] { return step() > row; }, 2)) << "row " << row << " from " << x;
        }
    }
}

TEST_F(Level55Test, ARocketWithNoStepLeftToDropGoesBack)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return level->rider->getCurrentStep() == Level55BGLayer::lastStep - 1; }));
    take(BoosterRocket);
    EXPECT_EQ(stock(BoosterRocket), 3);
}

TEST_F(Level55Test, ARocketThatIsCutShortLeavesNoWheelInAPostAndThePotionItsTime)
{
    enter(BoosterRocket);
    pause();
    sinkTo(3, 602);
    // Without the wheel in the post at this point, the check after the potion would prove nothing.
    ASSERT_TRUE(level->tower->checkIfBlockade(wheel()));
    take(BoosterPotion);
    EXPECT_FALSE(level->tower->checkIfBlockade(wheel()));
    EXPECT_TRUE(level->rider->landingBounceEnabled);
    // The potion gets its full 10 seconds from the rocket's end: still on after 9.8, over after
    // 10.1.
    driver.wait(9.8);
    EXPECT_TRUE(level->isPotionActive);
    driver.wait(0.3);
    EXPECT_FALSE(level->isPotionActive);
}

TEST_F(Level55Test, ARocketThatSlowMotionCutsShortLeavesASecondOfGrace)
{
    enter(BoosterRocket);
    take(BoosterSlowMo);
    sendBird();
    driver.steps(3);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level55Test, AShieldKnocksOneBirdAwayAndRespawnGoesOneStepBack)
{
    enter(BoosterShield);
    sinkTo(3, 800);
    const auto knocked = sendBird();
    driver.steps(3);
    EXPECT_FALSE(level->isShieldActive);
    // The knocked bird is taken away and put back on the wheel, a step each, so that it touches
    // him anew; that must not decide the level now that the shield is gone.
    for (const Vec2 place : {Vec2{0, 0}, wheel().center()}) {
        knocked->setPosition(place - level->birdsLayer->position());
        driver.steps(1);
    }
    driver.wait(0.5);
    EXPECT_FALSE(level->isDecided());
    EXPECT_FALSE(knocked->parent());

    // With no shield left a second bird is fatal, but the loss shows only between 0.35 and 0.45
    // seconds later.
    sendBird();
    driver.wait(0.35);
    EXPECT_FALSE(isLost());
    driver.wait(0.1);
    ASSERT_TRUE(isLost());
    take(BoosterRespawn);
    // sinkTo(3) has lifted the tower twice by 250, and going back one step takes one of these off.
    EXPECT_NEAR(level->tower->position().y, 250, 0.1);
    EXPECT_NEAR(wheel().y, 750 - 250 + level->tower->platformHeight(), 0.1);
}

TEST_F(Level55Test, APotionThatRunsOutAsABirdComesLastsTwoSecondsMore)
{
    enter();
    level->enablePotion();
    // At 60 steps a second this is one step short of the potion's 10 seconds.
    driver.steps(599);
    ASSERT_TRUE(level->isPotionActive);
    sendBird();
    driver.wait(1.9);
    EXPECT_TRUE(level->isPotionActive);
    driver.wait(0.2);
    EXPECT_FALSE(level->isPotionActive);
}

TEST_F(Level55Test, TheHintHoldsTheBirdsAndAcceptsOnlyItsSideUntilItEnds)
{
    enter();
    take(BoosterHint);
    const float x = wheel().x;
    // The right side, but too early: the hint does not accept it in its first 0.9 seconds. The
    // tilt after it lasts long enough but goes to the wrong side.
    tiltFor(-0.1f, 0.9);
    EXPECT_TRUE(level->isHintActive) << "who steers has no time to look";
    tiltFor(0.3f, 1.6);
    EXPECT_EQ(look::pictureOf(level->child(Level55::phoneTag)), "device_tilt1.png");
    EXPECT_EQ(wheel().x, x);
    EXPECT_FALSE(level->birdsLayer->birds().front()->isMoving);
    tiltFor(-0.1f, 0.2);
    EXPECT_FALSE(level->isHintActive);
    EXPECT_FALSE(level->child(Level55::phoneTag));
    sendBird();
    driver.steps(3);
    EXPECT_FALSE(level->isDecided()) << "he has just looked up";

    take(BoosterHint);
    driver.wait(1);
    sendBird();
    driver.steps(3);
    EXPECT_FALSE(level->isDecided()) << "a tap may hop into one that waits";
    take(BoosterShield);
    // This side was refused during the hint; that the wheel rolls now shows that the shield has
    // ended it.
    tiltFor(0.3f, 0.2);
    EXPECT_GT(wheel().x, x);
}

}
