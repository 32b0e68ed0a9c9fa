/*
 * Drives the jointed figures of the main character, seen from the side, from above, in a cart and
 * on a rope, through their animations and looks at the parts at chosen moments. Parts are found by
 * their picture, and shown() gives what is visible, so many tests take that list first and expect
 * it back afterwards. The waits are chosen to fall inside or just after a phase of an animation,
 * so a change of its timing changes what they meet. Much of this is about animations that overlap:
 * a second start, a stop halfway, or an old end that comes during a new effect.
 */
#include "RigTest.h"
#include "characters/GVTSide.h"
#include "characters/GVTTop.h"
#include "characters/MoxCart.h"
#include "characters/MoxRope.h"

namespace {

using BoneRigs = RigTest;

// The width is measured on a fresh sprite of the head, turned as the head is in the rig, since a
// tilt widens the box. The view from above stands at 0.1 degrees even in its default pose.
TEST_F(BoneRigs, HaveTheHeadAsWideAsTheirLevelAsks)
{
    const struct {
        Grubwick* rig;
        const char* head;
        float degrees;
        float width;
    } cases[] = {
        {enter<GVTSide>(), "Common-qc_head.png", 0, 70},
        {enter<GVTTop>(), "Common-mox_top.png", 0.1f, 70},
        {enter<MoxCart>(), "Common-qc_head.png", 0, 100},
        {enter<MoxRope>(), "Common-mox_jump_head.png", -17, 70},
    };
    for (const auto& [rig, head, degrees, width] : cases) {
        rig->setupInitialScale(1000);
        Sprite* measure = Sprite::create(head);
        measure->setRotation(degrees);
        EXPECT_NEAR(measure->boundingBox().width * rig->scale(), width, 0.01) << head;
    }
}

TEST_F(BoneRigs, WalkFromPoseToPoseWithTheirTwins)
{
    auto* mox = enter<GVTSide>();
    const Sprite* leg = part(mox, "Common-leg_bottom.png");
    const Sprite* twin = part(mox, "Common-leg_bottom_white.png");
    mox->animateWalk();
    driver.wait(0.4);
    mox->animateWalk();                         // anew, not twice
    EXPECT_EQ(leg->runningActions(), 1);
    // Counted from the second call, which began the walk anew: the leg is at one end of its swing
    // after 0.75 s and at the mirrored end after 1.5 s.
    driver.wait(0.75);
    expectNear(leg->position(), {26.62f, -80.21f});
    expectNear(twin->position(), {26.62f, -80.21f});
    driver.wait(0.75);
    expectNear(leg->position(), {-26.62f, -80.21f});
    mox->stopAnimateWalk();
    EXPECT_EQ(leg->runningActions(), 0);
    EXPECT_EQ(twin->runningActions(), 0);
}

TEST_F(BoneRigs, BringTheHeadHomeFromAJump)
{
    auto* mox = enter<GVTSide>();
    const Sprite* head = part(mox, "Common-qc_head.png");
    mox->animateJump(2);
    driver.wait(0.5);
    EXPECT_GT(std::abs(head->position().y - 228.81f), 5);
    // Stopping need not put the head back at once; it has 1.5 s to arrive, upright and with no
    // action left.
    mox->stopAnimateJump();
    driver.wait(1.5);
    expectNear(head->position(), {47.68f, 228.81f});
    EXPECT_NEAR(head->rotation(), 0, 0.01);
    EXPECT_EQ(head->runningActions(), 0);
}

// The white twins light up and go out in turn: they show after 0.05 s and are gone after 0.2 s.
// The stop comes after 0.35 s, when they can be lit again, and from then on three looks 0.1 s
// apart must find only what was visible before.
TEST_F(BoneRigs, BlinkWhiteUntilThePotionEnds)
{
    const auto check = [this](auto* rig, auto blink) {
        const auto before = shown(rig);
        blink();
        driver.wait(0.05);
        EXPECT_GT(shown(rig).size(), before.size());
        driver.wait(0.15);
        EXPECT_EQ(shown(rig), before);
        driver.wait(0.15);
        rig->stopAnimatePotion();
        for (int i = 0; i < 3; ++i, driver.wait(0.1))
            EXPECT_EQ(shown(rig), before);
    };
    auto* side = enter<GVTSide>();
    // The parachute is out during the blinking, so it too must be unchanged afterwards.
    side->showParachute();
    check(side, [=] { side->potionFaster(0); });
    check(side, [=] { side->potionFasterHead(0); });
    auto* top = enter<GVTTop>();
    check(top, [=] { top->potionFaster(0); });
    auto* cart = enter<MoxCart>();
    check(cart, [=] { cart->potionFaster(0); });
    auto* rope = enter<MoxRope>();
    check(rope, [=] { rope->potionFaster(); });
}

TEST_F(BoneRigs, EndATimedPotionWithItsOwnGlow)
{
    auto* mox = enter<GVTSide>();
    mox->animatePotion(1);
    driver.wait(0.9);
    EXPECT_TRUE(mox->child(9899));
    driver.wait(0.2);
    EXPECT_FALSE(mox->child(9899));

    // The shield's glow has the same tag as the potion's. At the last look 1.5 s have passed since
    // the potion began, so its end after 1 s must not have taken the new glow away, whether the
    // potion was stopped first or simply replaced.
    for (const bool stopped : {true, false}) {
        mox->animatePotion(1);
        driver.wait(0.5);
        if (stopped)
            mox->stopAnimatePotion();
        mox->animateShield();
        driver.wait(1);
        EXPECT_TRUE(mox->child(9899));
    }
    EXPECT_EQ(heard(hurt), 0);
}

TEST_F(BoneRigs, StopBlinkingWhenATimedPotionIsOver)
{
    auto* mox = enter<GVTSide>();
    mox->showParachute();
    const auto before = shown(mox);
    for (const auto blink : {&GVTSide::potionFaster, &GVTSide::potionFasterHead}) {
        mox->animatePotion(2);
        driver.wait(1.5);
        (mox->*blink)(0);
        // The blinking began 1.5 s into a potion of 2 s, so this look at 1.85 s finds it lit. The
        // next one at 2.05 s comes just after the potion's end, which must also end the blinking.
        driver.wait(0.35);
        EXPECT_GT(shown(mox).size(), before.size());
        driver.wait(0.2);
        for (int i = 0; i < 3; ++i, driver.wait(0.1))
            EXPECT_EQ(shown(mox), before);
    }
}

TEST_F(BoneRigs, ComeBackFromDeathAsTheyWere)
{
    auto* side = enter<GVTSide>();
    auto* rope = enter<MoxRope>();
    side->animateWalk();
    // The state to return to is taken before the shield and the rocket, so whatever these two show
    // must not come back with the figure.
    const auto dieAndReturn = [&](auto* rig) {
        const auto alive = shown(rig);
        rig->animateShield();
        rig->animateRocket();
        rig->showDeathFace();
        // Without exactly one visible part the next line could index an empty list, so a failure
        // here leaves the lambda.
        ASSERT_EQ(shown(rig).size(), 1);
        EXPECT_TRUE(shows(shown(rig)[0], "Common-mox_dead_side.png"));
        rig->hideDeathFace();
        EXPECT_EQ(shown(rig), alive);
    };
    dieAndReturn(rope);
    dieAndReturn(side);
    // The helmet now belongs to the living figure and has to return with it.
    side->showHelmet();
    dieAndReturn(side);
    EXPECT_EQ(heard(hurt), 0);
}

TEST_F(BoneRigs, AreReducedToHeadOrTorsoWithoutTheWhiteTwins)
{
    const auto pictures = [](const Node* rig) {
        std::set<std::string> names;
        for (const char* name : {"qc_head", "propeler", "eye_left", "eye_right", "neck", "qc_tshirt", "tshirt_left",
                                 "tshirt_right", "pants", "shoe", "hand_left", "heart1"})
            if (part(rig, "Common-" + std::string(name) + ".png")->isVisible())
                names.insert(name);
        return names;
    };
    const std::set<std::string> head{"qc_head", "propeler", "eye_left", "eye_right"};
    std::set<std::string> torso = head;
    torso.insert({"neck", "qc_tshirt", "tshirt_left", "tshirt_right"});

    auto* mox = enter<GVTSide>();
    mox->showOnlyHead();
    EXPECT_EQ(pictures(mox), head);
    // The names prove that the right parts are visible, and the equal count that nothing else is,
    // such as a white twin.
    EXPECT_EQ(shown(mox).size(), head.size());
    mox->showOnlyHeadAndTorso();
    EXPECT_EQ(pictures(mox), torso);
    EXPECT_EQ(shown(mox).size(), torso.size());
    // Hiding this death face must lead back to the reduced figure, not to the whole one.
    mox->showDeathFaceForLevel15();
    mox->hideDeathFaceForLevel15();
    EXPECT_EQ(pictures(mox), torso);
    EXPECT_EQ(shown(mox).size(), torso.size());
}

TEST_F(BoneRigs, HangUnderOneParachute)
{
    auto* mox = enter<GVTSide>();
    mox->showParachute();
    const size_t parts = mox->childCount();
    driver.wait(0.2);
    // A second call while the parachute is out must add no further child. The swing is at 3
    // degrees 0.3 s after it and at -3 degrees another 0.6 s later.
    mox->showParachute();
    EXPECT_EQ(mox->childCount(), parts);
    driver.wait(0.3);
    EXPECT_NEAR(mox->rotation(), 3, 0.01);
    driver.wait(0.6);
    EXPECT_NEAR(mox->rotation(), -3, 0.01);
    mox->hideParachute();
    EXPECT_EQ(mox->rotation(), 0);
    EXPECT_FALSE(part(mox, "Common-parachute.png")->isVisible());
}

TEST_F(BoneRigs, TurnFromAboveUntilTheyAreStraightened)
{
    auto* mox = enter<GVTTop>();
    const Sprite* body = part(mox, "Common-mox_top.png");
    const Sprite* hand = part(mox, "Common-mox_top_left_hand.png");
    mox->moveLeft();
    EXPECT_EQ(body->rotation(), -10);
    expectNear(hand->position(), {120, 280.66f});
    mox->moveRight();
    // A reset keeps the turned pose, with the hand turned against the body. Only
    // setupDefaultPositions() straightens it.
    mox->reset();
    EXPECT_EQ(body->rotation(), 20);
    EXPECT_EQ(hand->rotation(), -20);
    mox->setupDefaultPositions();
    EXPECT_EQ(body->rotation(), 0.1f);
}

TEST_F(BoneRigs, RideOnAfterADuckAndThroughAReset)
{
    auto* mox = enter<MoxCart>();
    const Sprite* head = part(mox, "Common-qc_head.png");
    mox->animateDuck();
    driver.wait(0.3);
    expectNear(head->position(), {47.68f, 334.81f});
    // The reset comes in the middle of the duck and must not leave the head down there. The ride
    // later carries it from x 47.68 to below 25, and a second reset must not halt that either.
    mox->reset();
    driver.wait(0.35);                          // the duck has ended in the ride
    driver.wait(0.45);
    EXPECT_LT(head->position().x, 25);
    mox->reset();
    const float height = head->position().y;
    driver.wait(0.25);
    EXPECT_NE(head->position().y, height);
}

TEST_F(BoneRigs, TurnTheCartsWheelsEvenlyWhateverMoxDoes)
{
    auto* mox = enter<MoxCart>();
    const Sprite* wheel = part(mox, "Common-wheel1.png");
    // The remainder brings the difference into the range from -180 to 180, so a step from 354 to 0
    // degrees counts as 6. Seventy steps make more than a full turn even at 6 degrees, so a jerk
    // where the turn begins again would be caught.
    const auto turnsEachStepBy = [&](float degrees) {
        for (int step = 0; step < 70; ++step) {
            const float before = wheel->rotation();
            driver.steps(1);
            ASSERT_NEAR(std::remainder(wheel->rotation() - before, 360), degrees, 0.01) << "step " << step;
        }
    };
    mox->animateCartNormal();
    turnsEachStepBy(12);
    mox->animateDuck();
    turnsEachStepBy(12);
    mox->animateCartNormal();
    // The slower turning must replace the faster one; if both ran, a step would give 18 degrees.
    mox->animateCartWheels(false);
    turnsEachStepBy(6);
}

TEST_F(BoneRigs, RockAndBounceInTheCart)
{
    auto* mox = enter<MoxCart>();
    mox->setScale(0.5f);
    const Node* body = part(mox, "Common-neck.png")->parent();
    mox->animateCartForwardThenBack();
    driver.wait(0.15);
    EXPECT_NEAR(body->rotation(), -10, 0.01);
    EXPECT_TRUE(mox->animatingForwardAndBack());
    driver.wait(0.5);
    EXPECT_FALSE(mox->animatingForwardAndBack());
    EXPECT_NEAR(body->rotation(), 0, 0.01);

    mox->animateLandingDown();
    driver.wait(0.2);
    expectNear(body->position(), {0, -100});
    mox->stopAnimateLanding();
    expectNear(body->position(), {0, 0});
}

TEST_F(BoneRigs, ReachDownOnceWithASpark)
{
    auto* mox = enter<MoxCart>();
    // The list is copied before the spark, so its last entry is the hand even if showSpark() adds
    // a child.
    std::vector<Node*> limbs = part(mox, "Common-neck.png")->parent()->children();
    const Node* hand = limbs.back();
    mox->showSpark();
    driver.wait(0.3);
    expectNear(hand->position(), {-92.29f, 99.17f});
    // After 0.8 s the hand is back, 140 higher than at its lowest, and nothing runs any more, so
    // the reach does not repeat.
    driver.wait(0.5);
    expectNear(hand->position(), {-92.29f, 239.17f});
    EXPECT_EQ(hand->runningActions(), 0);
}

TEST_F(BoneRigs, CrawlLeapAndFlashOnARope)
{
    auto* mox = enter<MoxRope>();
    const Sprite* head = part(mox, "Common-mox_jump_head.png");
    mox->startCrawling(0);                      // no time to crawl in, and no end to it
    driver.wait(0.1);
    mox->stopCrawling();
    mox->reset();
    mox->startJump(0.5f);
    driver.wait(0.5);
    expectNear(head->position(), {-64.7f, -0.2f});
    mox->stopJump();
    EXPECT_EQ(head->runningActions(), 0);

    const auto before = shown(mox);
    mox->animateFlash();
    // A second flash must replace the first. Two at once could hide the parts against each other.
    mox->animateFlash();
    EXPECT_EQ(mox->runningActions(), 1);
    driver.wait(0.15);
    EXPECT_TRUE(shown(mox).empty());
    mox->stopAnimateFlash();
    EXPECT_EQ(shown(mox), before);
}

TEST_F(BoneRigs, TakeANewPoseLoopInPlaceOfTheOld)
{
    auto* mox = enter<MoxRope>();
    const Sprite* head = part(mox, "Common-mox_jump_head.png");
    mox->startCrawling(0.2f);
    mox->startCrawling(0.2f);
    driver.wait(0.1);
    mox->startJump(0.5f);
    mox->startJump(0.5f);
    // 5.5 s are eleven times 0.5 s, so the head is in the same pose as after the first half second
    // of a jump. A crawl or an older jump still running would pull it elsewhere.
    driver.wait(5.5);
    expectNear(head->position(), {-64.7f, -0.2f});
    mox->stopJump();
    EXPECT_EQ(head->runningActions(), 0);
}

TEST_F(BoneRigs, BlinkWithTheLimbsThatAFlashHadHidden)
{
    auto* mox = enter<MoxRope>();
    mox->animateFlash();
    driver.wait(0.15);
    // The flash has hidden all limbs at this moment. The blinking must not take that as their
    // normal state: once the flash is stopped, eight limbs and their eight twins are visible in a
    // lit phase.
    mox->potionFaster();
    mox->stopAnimateFlash();
    driver.wait(0.35);
    EXPECT_EQ(shown(mox).size(), 8 + 8);
}

}
