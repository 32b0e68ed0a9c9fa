/*
 * Drives the level with swipes and boosters and checks where Mox, the coins and the carts end up.
 * Tests that need quiet rails call begin(), which hides the carts; putCart() then brings a single
 * one back at a chosen distance from him, so that a collision comes when the test wants it. goTo()
 * sets his x directly but changes rows by swipes, and takeCoins() and takeTheBrains() are built on
 * it. The helpers reckon with a window of 1334 by 750.
 */
#include "levels/Level39/Level39.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level39Test : public LevelTest<Level39> {
protected:
    static constexpr float width = 1334, height = 750;
    static constexpr Vec2 middle{667, 375};

    /// Without the hands, and with the carts out of the way.
    void begin()
    {
        level ? level->levelRestart() : enter();
        driver.steps(1);
        drag(1);
        clearRails();
    }
    void clearRails()
    {
        for (int row = 0; row <= 8; ++row) {
            for (Node* cart : level->rows().cartsIn(row)) {
                cart->setVisible(false);
                // Nine windows back against the row's direction. At a twelfth of a window per
                // second, a cart would need 108 seconds to return, longer than these tests last.
                cart->setX(-9 * width * Level39MonsterLayer::directionOf(row));
            }
        }
    }
    // One move of 10 for each count, just quick enough to register; Mox goes 13 for each of them,
    // so drag(-6) takes him 78 to the left.
    void drag(int moves) { swipe(middle, {10.0f * moves, 0}, std::abs(moves)); }
    // The rest comes once, after the last swipe, and lets the hop end; with no rows to go it still
    // passes. A short rest leaves him in mid-step on purpose.
    void step(int rows, double rest = 0.35)
    {
        for (int i = 0; i < std::abs(rows); ++i)
            swipe(middle, {0, rows > 0 ? 60.0f : -60.0f}, 1);
        driver.wait(rest);
    }
    void goTo(int row, float x)
    {
        // The x is a share of the width and is set before the steps, so he climbs or descends in
        // that column and meets whatever stands in the rows between.
        level->hero->setX(x * width);
        step(row - level->row());
    }
    /// One of a row's carts comes back, so far right of Mox.
    Node* putCart(int row, const std::string& kind, float gap)
    {
        // Needs a hidden piece of that kind in the row, so clearRails() has to come first; the
        // search result is used without a check for the end.
        const std::vector<Node*> pieces = level->rows().piecesIn(row);
        Node* cart = *std::ranges::find_if(pieces, [&](const Node* piece) { return piece->name() == kind && !piece->isVisible(); });
        cart->setVisible(true);
        cart->setX(mox().x + gap);
        return cart;
    }
    void takeTheBrains()
    {
        // The order matters, as a brain out of its turn is not there to be taken.
        goTo(8, 0.26f);
        goTo(0, 0.5f);
        goTo(8, 0.74f);
    }
    /// All but so many, by standing on them.
    void takeCoins(int left)
    {
        for (int row = 1; row <= 7; ++row)
            for (const Node* coin : level->rows().coinsIn(row))
                if (coins() > left)
                    goTo(row, coin->position().x / width);
    }

    Vec2 mox() const { return level->hero->position(); }
    int coins() const { return std::ssize(look::where(&level->rows(), [](const Node* node) { return node->name() == "coin"; })); }
};

TEST_F(Level39Test, TwoHandsTeachTheMovesWhileTheCartsWait)
{
    enter();
    const Vec2 cart = level->rows().cartsIn(1)[0]->position();
    // Twenty moves would take him 260 to the left, but he stops after five, at 268.5: a sixth
    // would end at 255.5, below a fifth of 1334, which is 266.8.
    drag(-20);
    EXPECT_EQ(mox().x, 333.5f - 5 * 13) << "not past a fifth of the window";
    ASSERT_EQ(level->hand(), Swipe::up);
    pause();
    resume();
    // The hand now asks for a step up, so a drag has no effect and the carts stay at rest.
    drag(5);
    EXPECT_EQ(mox().x, 333.5f - 5 * 13);
    EXPECT_EQ(level->rows().cartsIn(1)[0]->position(), cart);
    step(1, 1);
    EXPECT_EQ(level->hand(), Swipe::none);
    EXPECT_NEAR(level->rows().cartsIn(1)[0]->position().x, cart.x - width / 12, 4);
}

TEST_F(Level39Test, StartBoostersShortenTheLesson)
{
    enter(BoosterShield);
    // The hand asks for a drag, so the step is ignored. With the shield one drag then ends the
    // lesson, without the hand for the step.
    step(1);
    EXPECT_EQ(level->row(), 0);
    drag(-1);
    EXPECT_EQ(level->hand(), Swipe::none);

    enter(BoosterSlowMo);
    const float x = level->rows().cartsIn(1)[0]->position().x;
    driver.wait(1);
    // Slow motion halves the speed: 1334 / 24 is about 55.6 in the second. The first drag then
    // stops the carts until later in the lesson.
    EXPECT_NEAR(level->rows().cartsIn(1)[0]->position().x, x - width / 24, 2);
    drag(-1);
    EXPECT_FALSE(level->rows().isMoving());
    driver.wait(9);
    EXPECT_TRUE(level->rows().isMoving() && level->hand() == Swipe::up);
}

TEST_F(Level39Test, EachMoveOfTheFingerCountsByItself)
{
    begin();
    const Vec2 start = mox();
    // These make 25 and 6 per move, both too slow. The next swipe makes 200 per move, yet each
    // still counts as a single 13.
    swipe(middle, {0, 250}, 10);
    swipe(middle, {60, 0}, 10);
    EXPECT_EQ(mox(), start) << "too slow";
    swipe(middle, {400, 0}, 2);
    EXPECT_EQ(mox().x, start.x + 2 * 13);
    swipe(middle, {0, 300}, 3);
    // The quick swipe of three moves brought one row only, so this step makes it two.
    step(1);
    EXPECT_EQ(level->row(), 2);
    EXPECT_NEAR(mox().y, 0.27f * height, 0.01);
    // Forty moves are 520, more than he has to his left, so the edge stops him.
    drag(-40);
    EXPECT_EQ(mox().x, 0);
}

TEST_F(Level39Test, EitherCartLosesAndRespawnLeadsToTheNearestRefuge)
{
    const struct { int row; const char* cart; int refuge; float y; } cases[] = {
        {1, "MonsterBox", 0, 0.04f}, {4, "MonsterHelmet", 5, 0.615f}, {7, "MonsterHelmet", 8, 0.96f},
    };
    begin();
    for (const auto& [row, cart, refuge, y] : cases) {
        goTo(row, 0.25f);
        putCart(row, cart, 0);
        driver.wait(0.35);
        ASSERT_TRUE(isLost()) << row;
        take(BoosterRespawn);
        EXPECT_EQ(level->row(), refuge);
        EXPECT_EQ(mox(), Vec2(0.25f * width, y * height));
        // The next case must not meet this cart again, and putCart() looks for a hidden one.
        clearRails();
    }
}

TEST_F(Level39Test, HeReachesACoinFacingUpAndFacingDown)
{
    begin();
    goTo(2, 0.3f);
    drag(-10);
    EXPECT_EQ(coins(), 9);
    goTo(1, 0.6f);
    drag(10);
    EXPECT_EQ(coins(), 8);
    driver.wait(0.7);
    EXPECT_TRUE(shows("Coins Left: 8"));
}

TEST_F(Level39Test, HeReachesACoinFacingDownInALongWindow)
{
    constexpr float window = 2400;
    setWindow({window, 1080});
    begin();
    // goTo() would take shares of 1334, so he is placed by hand. Three steps up and one down leave
    // him in row 2, facing down.
    level->hero->setX(0.3f * window);
    step(3);
    step(-1);
    swipe(middle, {-400, 0}, 20);               // a hundredth of the window each
    EXPECT_EQ(coins(), 9);
}

TEST_F(Level39Test, TheExitOpensWithTheLastCoinAndTakesADrag)
{
    begin();
    goTo(0, 0.96f);
    drag(1);
    EXPECT_FALSE(level->isDecided());
    takeCoins(0);
    goTo(1, 0.96f);
    drag(1);
    EXPECT_TRUE(level->showsExit() && !level->isDecided());

    // With no coin left the rocket has nothing to collect, and it must not decide the level by
    // itself; the drag after it does.
    goTo(3, 0.1f);
    level->addBoosterToLevel(BoosterRocket);
    driver.wait(0.5);
    EXPECT_FALSE(level->isRocketActive || level->isDecided());
    picture("exit");
    drag(1);
    EXPECT_TRUE(isWon());
}

TEST_F(Level39Test, TheBrainsShowInTurnAndTheBarsFadeOverHim)
{
    begin();
    // Both visits to row 8 come before the brain at 0.26 has been taken, so they find nothing. The
    // second one brings him under the counter, which fades to 80.
    goTo(8, 0.74f);
    goTo(8, 0.5f);
    EXPECT_EQ(level->counterBox()->opacity(), 80);
    picture("under-the-counter");
    goTo(0, 0.5f);
    EXPECT_EQ(level->counterBox()->opacity(), 255);
    driver.wait(1.2);
    EXPECT_EQ(brainsFound(), 0);
    takeTheBrains();
    driver.wait(1.2);
    EXPECT_EQ(brainsFound(), 3);
}

TEST_F(Level39Test, TheShieldDerailsCartsUntilAMomentAfterTheLast)
{
    begin();
    goTo(1, 0.98f);
    level->addBoosterToLevel(BoosterShield);
    // After the third cart the shield has outlived the first by some 0.75 seconds, though it ends
    // within 0.35 of the last: each hit starts the moment anew.
    for (int i = 0; i < 3; ++i) {
        const Node* cart = putCart(1, "MonsterBox", -10);
        driver.wait(0.25);
        EXPECT_FALSE(cart->isVisible());
        EXPECT_TRUE(level->isShieldActive);
        EXPECT_EQ(mox().x, width) << "knocked to the edge and no further";
    }
    driver.wait(0.1);
    EXPECT_FALSE(level->isShieldActive || level->isDecided());
}

TEST_F(Level39Test, ThePotionDerailsCartsAndLeavesHimWhereHeIs)
{
    begin();
    goTo(4, 0.2f);
    level->addBoosterToLevel(BoosterPotion);
    putCart(4, "MonsterHelmet", 0);
    driver.wait(0.2);
    picture("derailed");
    EXPECT_TRUE(look::named(level, "DerailedMonster"));
    driver.wait(1.2);
    EXPECT_FALSE(look::named(level, "DerailedMonster") || level->isDecided());
    EXPECT_EQ(mox().x, 0.2f * width);
}

TEST_F(Level39Test, TheRocketTakesHalfOfTheCoinsAndProtectsForASecond)
{
    enter(BoosterRocket);
    // Half is rounded up: 10 coins lose 5, then 5 lose 3 and the one on the way, then the last one
    // goes.
    for (const int left : {5, 1, 0}) {          // five hops; three, and a coin on the way; one
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
        driver.wait(0.9);
        EXPECT_TRUE(level->hasGrace()) << left;
        EXPECT_EQ(coins(), left);
        EXPECT_NEAR(mox().y, 0.96f * height, 0.01);
        driver.wait(0.2);
        EXPECT_FALSE(level->hasGrace());
        step(-1, 0.05);                         // it begins in mid-step
        level->addBoosterToLevel(BoosterRocket);
        level->grantGrace(0);
    }
}

TEST_F(Level39Test, ARocketThatIsCutShortEndsOnItsCoinAndStillProtects)
{
    begin();
    step(1, 0.1);
    level->addBoosterToLevel(BoosterRocket);
    // Slow motion comes 0.1 seconds into the flight and cuts it short, so he must settle exactly
    // on the coin he was heading for, at 0.68 of the width.
    driver.wait(0.1);
    level->addBoosterToLevel(BoosterSlowMo);
    driver.wait(0.5);
    EXPECT_LT(mox().distance({0.68f * width, 0.175f * height}), 0.01);
    putCart(1, "MonsterBox", 0);
    driver.steps(2);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level39Test, ARocketThatFindsNoCoinLandsAtOnce)
{
    begin();
    takeCoins(0);
    level->addBoosterToLevel(BoosterRocket);
    EXPECT_FALSE(level->isRocketActive);
    EXPECT_EQ(level->row(), 8);
}

TEST_F(Level39Test, TheHintsOwnMoveMayLeadIntoACart)
{
    begin();
    goTo(1, 0.4f);
    // This cart closes the way up, which makes the hint point left, towards the other cart 80
    // away. Six moves are 78, so he runs into it while the hint protects him.
    putCart(2, "MonsterHelmet", 0);
    const Node* cart = putCart(1, "MonsterBox", -80);
    level->addBoosterToLevel(BoosterHint);
    ASSERT_EQ(level->hand(), Swipe::left);
    drag(-6);
    EXPECT_FALSE(cart->isVisible() || level->isDecided());
}

TEST_F(Level39Test, TheHintStepsOnlyBehindACartThatHasPassed)
{
    using enum Swipe;
    // The cart's place is in shares of the window from Mox: the least at which the step is safe.
    const struct { Swipe goal; int row; float cart; Swipe otherwise, nearTheEdge; } cases[] = {
        {up, 0, -0.03f, right, left},   {up, 1, 0.06f, left, left},     {up, 2, -0.06f, right, right},  {up, 3, 0.06f, left, left},
        {up, 5, -0.06f, right, left},   {up, 6, 0.03f, left, left},     {down, 8, 0.03f, right, left},  {down, 7, -0.06f, right, right},
        {down, 5, 0.06f, right, right}, {down, 4, -0.06f, right, right}, {down, 3, 0.06f, right, right}, {down, 2, -0.03f, right, right},
    };
    // Reads the hand before disableQuestion() takes it away, then hides the cart, so that one
    // question leaves nothing behind for the next.
    const auto hintAt = [this](int row, float x, int cartRow = 1, float gap = 0) {
        goTo(row, x);
        putCart(cartRow, cartRow == 2 ? "MonsterHelmet" : "MonsterBox", gap * width);
        level->addBoosterToLevel(BoosterHint);
        const Swipe hand = level->hand();
        level->disableQuestion();
        clearRails();
        return hand;
    };
    begin();
    // Removed rather than collected, so that the hints lead to the brains. In row 8 they point to
    // the first one, at 0.26: left from 0.5, right from 0.1.
    for (int row = 1; row <= 7; ++row)
        for (Node* coin : level->rows().coinsIn(row))
            coin->removeFromParent();
    EXPECT_EQ(hintAt(4, 0.5f), up);
    EXPECT_EQ(hintAt(7, 0.5f), up);
    EXPECT_EQ(hintAt(8, 0.5f), left);
    EXPECT_EQ(hintAt(8, 0.1f), right);
    for (const auto& [goal, row, cart, otherwise, nearTheEdge] : cases) {
        // The way down is the goal only once the brains are taken. The cases upwards come first in
        // the table, as they need them untaken.
        if (row == 8)
            takeTheBrains();
        const int target = row + (goal == up ? 1 : -1);
        // For row 1 the limit of 0.06 becomes 0.063, or 84 from Mox, and he may step; at 0.057, or
        // 76, he is sent aside. The third cart is on the oncoming side, twice as far off.
        EXPECT_EQ(hintAt(row, 0.4f, target, 1.05f * cart), goal) << row;
        EXPECT_EQ(hintAt(row, 0.4f, target, 0.95f * cart), otherwise) << row;
        EXPECT_EQ(hintAt(row, 0.85f, target, -2 * cart), nearTheEdge) << row;
    }
    EXPECT_EQ(hintAt(6, 0.4f), down);
    EXPECT_EQ(hintAt(1, 0.4f), down);
    EXPECT_EQ(hintAt(0, 0.4f), right);
}

}
