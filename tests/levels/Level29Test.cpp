/*
 * Sends chosen carts through a yard with chosen junction settings and checks where they end up,
 * how fast they go and what the boosters change. enterEmptyYard() clears away the tutorial and its
 * cart, set() turns the junctions, and send() puts a cart on the rails. The yard's own carts keep
 * coming, so these tests have a few seconds before one interferes. The number of carts still to
 * collect starts at 40 and is read from the label on the screen.
 */
#include "levels/Level29/Level29.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level29Test : public LevelTest<Level29> {
protected:
    static constexpr Vec2 bareGround{667, 300};

    /// An empty yard after the tutorial, with 3 s to go until the next cart.
    void enterEmptyYard()
    {
        enter();
        level->carts().front()->removeFromParent();
        // The hand needs this long to appear; the three taps that dismiss it go to bare ground, so
        // no junction turns.
        driver.wait(0.6);
        for (int i = 0; i < 3; ++i)
            tap(bareGround);
    }

    void set(int junction, int setting)
    {
        // A tap moves a junction on to another setting, so this taps until the wanted one comes
        // round.
        while (level->junctions[junction]->setting() != setting)
            tap(level->junctions[junction]->position());
    }

    Kept<Minecart> send(Minecart::Cargo cargo) { return level->addCart(cargo); }
    // The cart is still asked for its parent after it has left the level, so the caller has to
    // keep hold of it for the whole wait.
    bool waitUntilGone(const Minecart* cart) { return waitUntil([=] { return !cart->parent(); }, 4); }
    static bool leaves(int carts) { return shows("Carts to Collect: " + std::to_string(carts)); }
    int hands() const { return std::ssize(look::where(level, [](const Node* node) { return look::pictureOf(node) == "Common-hand.png"; })); }

    float stepOf(const Minecart* cart)
    {
        driver.steps(2);
        // The way covered in the last step, not a speed per second. A cart that stands still gives
        // 0.
        return cart->position().distance(cart->cameFrom);
    }
};

TEST_F(Level29Test, TheTutorialTakesThreeTapsAndComesBackWithARestart)
{
    // Entering with a booster chosen brings no hand; the restart below does.
    enter(BoosterPotion);
    driver.wait(0.6);
    EXPECT_EQ(hands(), 0);

    level->levelRestart();
    driver.wait(0.6);
    const Vec2 held = level->carts().front()->position();
    // The places go from near junction 0 to farther off to bare ground. Each tap moves the
    // tutorial on, but only the first turns the junction.
    for (const Vec2 place : {Vec2{575, 580}, Vec2{576, 530}, bareGround}) {
        driver.wait(4);
        EXPECT_EQ(hands(), 1);
        const Node* ring = look::showing(level->junctions[1], "Level29_Track_Aura.png");
        EXPECT_TRUE(waitUntil([&] { return ring->opacity() > 200; }, 1)) << "the others light up";
        ASSERT_EQ(level->carts().size(), 1u);
        EXPECT_EQ(level->carts().front()->position(), held);
        tap(place);
    }
    EXPECT_EQ(hands(), 0);
    EXPECT_EQ(level->junctions[0]->setting(), 1) << "only the first tap was near enough";
    EXPECT_EQ(stock(BoosterHint), 3);

    take(BoosterHint);
    // This tap comes right after the booster was taken and must not close the hint. The same tap a
    // second later does.
    tap(bareGround);
    EXPECT_EQ(hands(), 4) << "a double tap on its button";
    driver.wait(1);
    tap(bareGround);
    EXPECT_FALSE(level->isHintActive);
}

TEST_F(Level29Test, TheFirstCartGetsHomeIfTheTapsAreAsTheHandShows)
{
    enter();
    for (int run = 0; run < 8; ++run) {
        level->levelRestart();
        driver.wait(0.6);
        // Three taps on the same junction answer the hand's three steps, and the first cart must
        // then get home in each of the eight runs, which takes the count from 40 to 39.
        for (int i = 0; i < 3; ++i)
            tap(level->junctions[0]->position());
        ASSERT_TRUE(waitUntil([] { return leaves(39); }, 3)) << run;
    }
}

TEST_F(Level29Test, ForTwoSecondsAfterAHintACartFliesHomeFromAWrongCave)
{
    enterEmptyYard();
    send(Minecart::redMonster);
    take(BoosterHint);
    driver.wait(1.1);
    tap(bareGround);
    EXPECT_TRUE(waitUntil([] { return leaves(39); }, 4));
    // The same cargo on the same way, but sent after the time of grace: now the wrong cave loses
    // the level.
    send(Minecart::redMonster);
    EXPECT_TRUE(waitUntil([this] { return isLost(); }, 4));
}

TEST_F(Level29Test, EachCargoHasItsCave)
{
    // The settings belong to junctions 0 to 3. A red monster has two ways home. A brain that gets
    // home leaves the count at 40, because brains are not among the carts to collect, and a wrong
    // cave leaves it at 40 too but decides the level.
    const struct { Minecart::Cargo cargo; int settings[4]; int left; bool isLost; } cases[] = {
        {Minecart::cat,        {0, 0, 0, 0}, 39, false},
        {Minecart::redMonster, {1, 0, 2, 0}, 39, false},
        {Minecart::redMonster, {0, 1, 0, 1}, 39, false},
        {Minecart::brain,      {0, 1, 0, 2}, 40, false},
        {Minecart::redMonster, {0, 0, 0, 0}, 40, true},
        {Minecart::cat,        {1, 0, 1, 0}, 40, true},
    };
    for (const auto& [cargo, settings, left, isLost] : cases) {
        enterEmptyYard();
        for (int i = 0; i < 4; ++i)
            set(i, settings[i]);
        // The capture sends the cart once, when the lambda is made, and keeps it for as long as
        // the wait lasts.
        ASSERT_TRUE(waitUntil([&, cart = send(cargo)] { return cart->deliveryHandled; }, 6));
        EXPECT_TRUE(leaves(left)) << cargo;
        EXPECT_EQ(level->isDecided(), isLost) << cargo;
    }
}

TEST_F(Level29Test, ACartWaitsBeforeAJunctionAndIsSlowOnSlime)
{
    enterEmptyYard();
    set(0, 2);
    set(1, 1);
    const Kept<Minecart> cart = send(Minecart::redMonster);
    driver.wait(1);
    // Setting 2 gives a cart from the left no way on, so it stops short of the junction until the
    // setting changes.
    EXPECT_EQ(stepOf(cart), 0);
    EXPECT_NEAR(cart->position().x, 455, 5);
    set(0, 0);
    EXPECT_NEAR(stepOf(cart), 9, 0.01);
    ASSERT_TRUE(waitUntil([&] { return cart->position().y < 380; }));
    // Below this height the track has slime, which cuts the step to a third, from 9 to 3.
    EXPECT_NEAR(stepOf(cart), 3, 0.01);
}

TEST_F(Level29Test, AJunctionCatchesACartThatWouldLeapOverItInOneStep)
{
    enterEmptyYard();
    set(0, 1);
    const Kept<Minecart> cart = send(Minecart::redMonster);
    cart->setX(490);
    cart->setSpeed(70);                         // as at the end of a run in the largest window
    driver.steps(1);
    // The cart must land exactly on the junction and turn there, though its step is longer than
    // the distance left.
    EXPECT_EQ(cart->position(), level->junctions[0]->position());
    EXPECT_EQ(cart->heading, TrackPiece::down);
}

TEST_F(Level29Test, InACrashAGlowingCartFliesHomeAndTheOtherFallsThroughAnyCave)
{
    enterEmptyYard();
    set(0, 2);
    // The brain waits before the closed junction and gets the shield there. The cat is sent after
    // the shield was given out, so it has none when the two meet.
    const Kept<Minecart> brain = send(Minecart::brain);
    driver.wait(1);
    level->addBoosterToLevel(BoosterShield);
    const Kept<Minecart> cat = send(Minecart::cat);
    for (Minecart* cart : {brain.get(), cat.get()})
        cart->lastPiece = level->junctions[1];  // as if they had come round: caves would take them
    cat->setPosition(390, 530);
    ASSERT_TRUE(waitUntil([&] { return cat->ride == Minecart::Ride::collided; }, 1));
    // Moves the falling cat aside; it must drop out without counting as delivered or lost.
    cat->setX(300);
    ASSERT_TRUE(waitUntilGone(brain));
    driver.wait(1.2);
    EXPECT_EQ(brainsFound(), 1);
    EXPECT_FALSE(cat->parent() || level->isDecided() || level->isShieldActive);
    EXPECT_TRUE(leaves(40));
}

TEST_F(Level29Test, AShieldCoversANewCartIfTheOthersAreHome)
{
    enterEmptyYard();
    ASSERT_TRUE(waitUntil([&, cart = send(Minecart::cat)] { return cart->deliveryHandled; }, 4));
    take(BoosterShield);
    driver.wait(1);
    EXPECT_TRUE(level->isShieldActive);
}

TEST_F(Level29Test, APotionBringsNewCartsHomeFromAWrongCaveUntilItEnds)
{
    enterEmptyYard();
    level->addBoosterToLevel(BoosterPotion);
    // The cart that send() returns is kept until the end of the whole expression, so the pointer
    // stays good during the wait.
    ASSERT_TRUE(waitUntilGone(send(Minecart::redMonster)));
    EXPECT_TRUE(leaves(39));
    ASSERT_TRUE(waitUntil([&] { return !level->isPotionActive; }, 7.2));
    EXPECT_TRUE(std::ranges::none_of(level->carts(), &Minecart::isForceFieldActive));
}

TEST_F(Level29Test, SlowMotionLeavesASpeedOfTenToWhichSpeedUpsAdd)
{
    enterEmptyYard();
    level->addBoosterToLevel(BoosterSlowMo);
    // A step of 6 goes with a speed of ten, so 0.6 is a speed of one while slow motion lasts, and
    // the 8.4 after the speed-up is 14, that is ten plus four.
    EXPECT_NEAR(stepOf(send(Minecart::cat)), 0.6, 0.01);
    ASSERT_TRUE(playUntil([&] { return !level->isSlowMotionActive; }));
    EXPECT_NEAR(stepOf(level->carts().back()), 6, 0.01);
    ASSERT_TRUE(playUntil([&] { return shows("Speeding Up"); }));
    EXPECT_NEAR(clock(), 19.03, 0.05) << "the time under the tutorial's hand doesn't count";
    EXPECT_NEAR(stepOf(send(Minecart::cat)), 8.4, 0.01);
}

TEST_F(Level29Test, TheRocketDoesHalfTheWorkAndBringsABrainThatIsOverdue)
{
    enter();
    ASSERT_TRUE(playUntil([&] { return leaves(34); }));
    level->addBoosterToLevel(BoosterRocket);    // 19 carts, of which three are brains
    // The rocket brings one cart a second, so 19 carts take 19 s. Three of them are brains, which
    // don't count, and 34 - 16 leaves 18.
    driver.wait(18.9);
    EXPECT_TRUE(level->isRocketActive);
    driver.wait(0.2);
    EXPECT_FALSE(level->isRocketActive);
    EXPECT_TRUE(leaves(18));
    EXPECT_EQ(brainsFound(), 3);
    EXPECT_EQ(level->carts().size(), 1u);
}

TEST_F(Level29Test, AFlawlessRunPaysAHundredCoins)
{
    enter();
    ASSERT_TRUE(playToWin());
    EXPECT_EQ(GVStorage::getNumCoinsForLevel(43), 100);
}

TEST_F(Level29Test, ACartFlickersWhiteAndGoesAfterTenFlips)
{
    enterEmptyYard();
    const Kept<Minecart> cart = send(Minecart::cat);
    const Node* white = look::showing(cart, "Level29CartWhiteOverlay.png");
    for (int i = 0; i < 3; ++i)
        cart->potionFlash();
    EXPECT_TRUE(white->isVisible());
    cart->endPotionFlash();
    EXPECT_FALSE(white->isVisible());

    cart->beginShieldDeath();
    EXPECT_EQ(stepOf(cart), 0);
    int steps = 0;
    // Three calls make one flip, so ten flips take 30. The limit of 100 only keeps a cart that
    // never goes from hanging the test.
    for (; cart->parent() && steps < 100; ++steps)
        cart->shieldDeath();
    EXPECT_EQ(steps, 30);
}

}
