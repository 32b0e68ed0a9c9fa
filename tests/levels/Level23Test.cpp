/*
 * Checks a course of rocks that moves towards the hero, who jumps when the floor is tapped. Places
 * are taken as shares of the window's width, so that pace() can be compared with 0.25 divided by
 * the seconds that a quarter of a window takes. Several tests bring an item near him under
 * protection, end the protection and then look at what a rock, mat or booster does. Many turn on
 * which of two overlapping effects ends first, so their waits are tight.
 */
#include "levels/Level23/Level23.h"
#include "tests/levels/LevelFixture.h"

namespace {

class Level23Test : public LevelTest<Level23> {
protected:
    static constexpr Vec2 floor{667, 40};

    // Looks the item up anew at each call, which matters because a touched rock gets another tag
    // and is no longer found under its old one.
    Node* item(int tag) const { return look::tagged(&level->course(), tag); }
    static Vec2 placeOf(const Node* item) { return item->parent()->pointToWorld(item->position()); }
    float xOf(int tag) const { return placeOf(item(tag)).x / 1334; }
    int crossed() const { return level->course().rocksCrossed(); }

    /// In windows a second.
    float pace()
    {
        // The finish line serves as the mark because it is part of the course and far away. Three
        // steps are a twentieth of a second, hence the factor 20.
        const float before = xOf(Level23BG::finishTag);
        driver.steps(3);
        return 20 * (before - xOf(Level23BG::finishTag));
    }
    /// Unharmed, until that item is so far from the left edge.
    void walkUntil(int tag, float x)
    {
        // The protection is as long as the longest wait, so no rock can end the walk. It is taken
        // off again afterwards, and from then on he can be lost.
        level->protect(100);
        ASSERT_TRUE(waitUntil([&] { return xOf(tag) < x; }, 100));
        level->disablePotion();
    }
};

TEST_F(Level23Test, EveryCourseKeepsItsRules)
{
    enter();
    for (int run = 0; run < 15; ++run) {
        std::string kinds;
        for (const Node* each : level->course().items()) {
            if (each->tag() <= Level23BG::positions)
                kinds += each->name()[0];
        }
        // The 28 letters stand for the rocks and boards in the order in which they come; items
        // with higher tags, such as mats and the finish line, are left out.
        ASSERT_EQ(kinds.size(), 28u);
        EXPECT_TRUE(kinds[0] == 'B' && kinds.substr(16, 2) == "BB") << kinds;
        EXPECT_EQ(kinds.find("TTT"), std::string::npos) << kinds;
        // The search stops before index 16 because a fixed pair of B stands there, which makes
        // three with a B at 15 or 18.
        EXPECT_EQ(kinds.substr(0, 16).find("BBB"), std::string::npos) << kinds;
        EXPECT_NEAR(xOf(Level23BG::finishTag), 19.25, 0.01);
        level->levelRestart();
    }
}

TEST_F(Level23Test, TheHandStopsTheFirstRockAndItsJumpClearsIt)
{
    enter();
    driver.wait(5);
    // The hand and the halted course have to survive a pause.
    pause();
    resume();
    EXPECT_TRUE(level->shownCue());
    EXPECT_EQ(pace(), 0);
    EXPECT_NEAR(xOf(1), 0.376, 0.01);
    picture("hand");

    forgetSounds();
    tap(floor);
    // The second tap comes while he is in the air, so only one jump may be heard.
    tap(floor);
    EXPECT_EQ(timesHeard("Common-SFX-jump2.wav"), 1) << "none in the air";
    EXPECT_FALSE(level->shownCue());
    ASSERT_TRUE(waitUntil([&] { return level->isDecided(); }));
    EXPECT_EQ(crossed(), 1) << "he never jumps by himself";
}

TEST_F(Level23Test, ATopRockShakesAndFallsInHisWay)
{
    enter(BoosterPotion);
    const int tag = look::named(level, Level23BG::topRock)->tag();
    walkUntil(tag, 0.85f);
    const Vec2 hanging = item(tag)->position();
    // It still hangs at the window's top edge, 750, but its x has changed: that is the shaking
    // before the fall.
    driver.wait(0.65);
    EXPECT_EQ(item(tag)->position().y, 750);
    EXPECT_NE(item(tag)->position().x, hanging.x);
    // This covers him for the first half second only. It has run out long before the rock lies in
    // his way, or he could not be lost below.
    level->protect(0.5f);
    driver.wait(1.1);
    EXPECT_EQ(item(tag)->position().y, 187.5f);
    EXPECT_EQ(item(tag)->rotation(), -40);
    driver.wait(0.5);
    EXPECT_TRUE(isLost());
}

TEST_F(Level23Test, MatsChangeThePaceAndTheFastOneSoundsOnce)
{
    enter(BoosterPotion);
    // The divisor is the time for a quarter of a window, so a greater one is slower: 0.85 gives
    // 0.294 windows a second, the slow mat's 1.32 gives 0.189 and the fast mat's 0.6 gives 0.417.
    EXPECT_NEAR(pace(), 0.25 / 0.85, 0.002);
    const float rise = level->riseSeconds();
    EXPECT_NEAR(rise, 0.67, 0.01);
    walkUntil(Level23BG::slowMatTag, 0.1f);
    EXPECT_NEAR(pace(), 0.25 / 1.32, 0.002);
    picture("slow-mat");
    forgetSounds();
    walkUntil(Level23BG::fastMatTag, 0.1f);
    EXPECT_NEAR(pace(), 0.25 / 0.6, 0.002);
    // On the fast mat the jump is shorter as well, by the factor 0.72.
    EXPECT_NEAR(level->riseSeconds(), 0.72 * rise, 0.001);
    EXPECT_EQ(timesHeard("Common-SFX-speedUp.wav"), 1);
    EXPECT_EQ(brainsFound(), 0);
    level->levelRestart();
    EXPECT_NEAR(pace(), 0.25 / 0.85, 0.002);
}

TEST_F(Level23Test, SlowMotionOutlastsAMatAndGivesTheOldPaceBack)
{
    enter(BoosterPotion);
    walkUntil(Level23BG::slowMatTag, 0.5f);
    take(BoosterSlowMo);
    level->protect(100);
    // At 0.25 / 1.8 = 0.139 windows a second the course moves 1.35 windows in this time. The mat,
    // which was at 0.5, has thus passed him while slow motion was on, and must have changed
    // neither the pace now nor the one that returns after about 10 s.
    driver.wait(9.7);
    EXPECT_NEAR(pace(), 0.25 / 1.8, 0.002);
    driver.wait(0.4);
    EXPECT_NEAR(pace(), 0.25 / 0.85, 0.002);
}

TEST_F(Level23Test, ATapOnABirdsBrainTakesItOnceAndIsNoJump)
{
    enter(BoosterPotion);
    const Node* brain = item(Level23BG::brainTag);
    walkUntil(Level23BG::brainTag, 0.8f);
    level->protect(100);
    picture("bird");
    tap(placeOf(brain));
    EXPECT_FALSE(level->isJumping());
    // The brain is already taken, so a tap on the same place is an ordinary jump.
    tap(placeOf(brain));
    EXPECT_TRUE(level->isJumping());
    driver.wait(1.5);
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level23Test, AShieldTakesOneRockAndARespawnGivesNoProtection)
{
    enter(BoosterShield);
    ASSERT_TRUE(waitUntil([&] { return isLost(); }));
    EXPECT_EQ(crossed(), 1);
    take(BoosterRespawn);
    EXPECT_EQ(level->hero->position().y, 180);
    // The respawn gives no grace, so the next rock ends the run within 2.5 s.
    ASSERT_TRUE(waitUntil([&] { return isLost(); }, 2.5));
    EXPECT_EQ(crossed(), 2);
}

TEST_F(Level23Test, EachRocketFliesHalfTheRestAndWinsWhenItPassesTheLine)
{
    enter(BoosterRocket);
    // The numbers before the + 1 fit a halving of the way to 30: from 0 to 15, from 16 to 23 and
    // from 24 to 27.
    for (const int target : {15 + 1, 23 + 1, 27}) {     // a board that he flies through passes with its rock
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
        EXPECT_EQ(crossed(), target);
        EXPECT_EQ(level->hero->position().y, 187.5f);
        EXPECT_NEAR(level->speedValue(), 0.85, 0.001);
        // The last round starts a fourth rocket, the one that has to pass the finish line below.
        level->addBoosterToLevel(BoosterRocket);
    }
    for (Node* each : level->course().items()) {
        if (each->tag() <= Level23BG::positions)
            each->removeFromParent();           // so the rocket flies on
    }
    item(Level23BG::finishTag)->setScaleX(0.001f);      // no step ends on it
    driver.wait(1.5);
    EXPECT_TRUE(isWon());
}

TEST_F(Level23Test, ARocketThatIsCutShortLandsBeforeSlowMotionBegins)
{
    enter(BoosterRocket);
    driver.wait(1);
    level->addBoosterToLevel(BoosterSlowMo);
    driver.wait(0.13);
    EXPECT_EQ(level->hero->position().y, 187.5f);
    // Slow motion is held back although he has landed, and begins only within the next 1.3 s.
    EXPECT_FALSE(level->isSlowMotionActive) << "his grace is measured for the usual pace";
    driver.wait(1.3);
    EXPECT_TRUE(level->isSlowMotionActive);
}

TEST_F(Level23Test, ARockThatHangsWhereTheRocketLandsCostsNoShield)
{
    enter(BoosterRocket);
    driver.wait(0.5);
    take(BoosterShield);
    // Puts the first untouched rock right on him and checks that it counts as touched. The first
    // meeting falls into the grace after the rocket and leaves the shield; the second uses it up.
    const auto meetRock = [&] {
        const std::vector<Node*> items = level->course().items();
        Node* rock = *std::ranges::find_if(items, [](const Node* each) { return each->tag() <= Level23BG::positions; });
        rock->setPosition(rock->parent()->pointFromWorld(level->hero->position()));
        driver.steps(2);
        EXPECT_EQ(rock->tag(), Level23BG::touchedTag);
    };
    meetRock();
    EXPECT_TRUE(level->isShieldActive);
    meetRock();
    EXPECT_FALSE(level->isShieldActive || level->isDecided());
}

TEST_F(Level23Test, SlowMotionTakenInAJumpWaitsUntilHeIsOnFoot)
{
    enter(BoosterPotion);
    tap(floor);
    take(BoosterSlowMo);
    EXPECT_NEAR(pace(), 0.25 / 0.85, 0.002);
    ASSERT_TRUE(waitUntil([&] { return !level->isJumping(); }, 1.5));
    driver.steps(2);
    EXPECT_TRUE(level->isSlowMotionActive);
}

TEST_F(Level23Test, SlowMotionThatEndsInAJumpLetsHimComeDownUnharmed)
{
    enter(BoosterPotion);
    Node* rock = item(1);
    // Moves the first rock out of the way, so that it is still untouched when slow motion ends
    // after about 10 s.
    rock->setX(rock->position().x + 600);
    take(BoosterSlowMo);
    driver.wait(9.7);
    tap(floor);
    ASSERT_TRUE(waitUntil([&] { return !level->isSlowMotionActive; }, 0.5));
    while (level->isJumping()) {
        // The rock is put back on him before each step until he lands, so there is no moment of
        // the jump in which he could be spared by chance.
        rock->setX(rock->parent()->pointFromWorld(level->hero->position()).x);
        driver.steps(1);
    }
    EXPECT_EQ(rock->tag(), Level23BG::touchedTag);
    EXPECT_FALSE(level->isDecided());
}

TEST_F(Level23Test, TheGraceOfALandingOutlastsARockThatStillHangs)
{
    enter();
    // Only courses whose next rock hangs are counted, so it restarts until three of them have
    // turned up.
    for (int found = 0; found < 3;) {
        level->levelRestart();
        level->disableQuestion();
        walkUntil(Level23BG::slowMatTag, 0.1f);     // here neither a jump nor waiting helps
        level->addBoosterToLevel(BoosterRocket);
        ASSERT_TRUE(waitUntil([&] { return !level->isRocketActive; }));
        const std::vector<Node*> items = level->course().items();
        // 267 is a fifth of the window's width. Rocks further left are behind him already and
        // would prove nothing.
        const Node* next = *std::ranges::find_if(items, [](const Node* each) { return each->tag() <= Level23BG::positions && placeOf(each).x > 267; });
        if (next->name() != Level23BG::topRock)
            continue;
        ++found;
        ASSERT_TRUE(waitUntil([&] { return placeOf(next).x < 133; }));
        EXPECT_FALSE(level->isDecided());
    }
}

TEST_F(Level23Test, WhoObeysEachHintWins)
{
    for (const double delay : {0.0, 0.25, 2.0}) {
        enter();
        while (!level->isDecided()) {
            // Asks for a new hint as soon as none is active or waiting, so the whole run is played
            // on hints. The course stands while the hand shows, which is why even an answer 2 s
            // late has to win.
            if (!level->isHintActive && level->waitingBooster() == BoosterNone)
                level->addBoosterToLevel(BoosterHint);
            driver.steps(1);
            if (!level->shownCue())
                continue;
            driver.wait(delay);
            tap(floor);
        }
        driver.steps(2);
        EXPECT_TRUE(isWon()) << delay << " at " << crossed();
    }
}

TEST_F(Level23Test, UnderAHintABirdsBrainIsTakenAndTheHandStays)
{
    enter(BoosterPotion);
    walkUntil(Level23BG::birdTag, 0.8f);
    take(BoosterHint);
    ASSERT_TRUE(waitUntil([&] { return level->shownCue(); }));
    tap(placeOf(item(Level23BG::brainTag)));
    EXPECT_TRUE(level->isHintActive && level->shownCue());
    EXPECT_EQ(pace(), 0);
    tap(floor);
    EXPECT_FALSE(level->isJumping()) << "he was about to jump anyway, and has not seen it";
    driver.wait(1);
    tap(floor);
    EXPECT_TRUE(level->isJumping());
    EXPECT_TRUE(waitUntil([this] { return brainsFound() == 1; }, 1.2));
}

}
