/*
 * Checks how the character rigs look while their animations start, end and cut across each other.
 * A test enters rigs into the scene, lets time pass and then compares children, running actions
 * and the pictures on show. Tables list where the rigs differ from one another, so a changed
 * number there is a changed behaviour of that rig. The tests of Runner follow a single character
 * and the sprite of his body.
 */
#include "RigTest.h"
#include "characters/GVBrainBonus.h"
#include "characters/GVTSide.h"
#include "characters/GVTTightrope.h"
#include "characters/GVTTop.h"
#include "characters/GVTTopAlt.h"
#include "characters/GrubwickSprite.h"
#include "characters/Level51GVTSide.h"
#include "characters/MOX_C.h"
#include "characters/MoxCart.h"
#include "characters/MoxRope.h"

namespace {

using Rigs = RigTest;

TEST_F(Rigs, ShowOneGlowAndHurtWhenItEnds)
{
    // The two counts are the sounds after the first stop and after a second one, when no glow is
    // left. GVTSide is silent the second time, GVTTop is not.
    const struct {
        Grubwick* rig;
        int glowTag;
        int hurts, hurtsWithoutGlow;
    } cases[] = {
        {enter<GVTSide>(), 9899, 1, 0},
        {enter<GVTTop>(), 9899, 1, 1},
        {enter<GVTTopAlt>(), 27384, 1, 1},
        {enter<GVTTightrope>(), 9899, 1, 1},
        {enter<MoxCart>(), 9899, 1, 0},
        {enter<MoxRope>(), 9899, 0, 0},
        {enter<Level51GVTSide>(), 9899, 1, 0},
    };
    for (const auto& [rig, glowTag, hurts, hurtsWithoutGlow] : cases) {
        SCOPED_TRACE(typeid(*rig).name());
        const size_t parts = rig->childCount();
        rig->animateShield();
        rig->animateShield();
        // The second call must not add another glow.
        EXPECT_EQ(rig->childCount(), parts + 1);
        ASSERT_TRUE(rig->child(glowTag));
        EXPECT_EQ(rig->children().front(), rig->child(glowTag));    // behind everything
        rig->stopAnimateShield();
        EXPECT_EQ(rig->childCount(), parts);
        EXPECT_EQ(heard(hurt), hurts);
        rig->stopAnimateShield();
        // Counts afresh since the last question, or the rigs with 1 and then 0 could not pass.
        EXPECT_EQ(heard(hurt), hurtsWithoutGlow);
    }
}

TEST_F(Rigs, FlashAfterAHitAndAreSeenAgain)
{
    // A second call adds an action on GVTSide and GVTTop but not on the other two. GVTTopAlt
    // flashes until it is told to stop.
    const struct {
        Grubwick* rig;
        bool endsItself;
        int actionsAfterTwo;
    } cases[] = {{enter<GVTSide>(), true, 2}, {enter<GVTTop>(), true, 2}, {enter<MoxCart>(), true, 1}, {enter<GVTTopAlt>(), false, 1}};
    for (const auto& [rig, endsItself, actionsAfterTwo] : cases) {
        SCOPED_TRACE(typeid(*rig).name());
        rig->animateFlashing();
        rig->animateFlashing();
        EXPECT_EQ(rig->runningActions(), actionsAfterTwo);
        driver.wait(0.05);
        EXPECT_FALSE(rig->isVisible());
        driver.wait(1.65);
        // By now 1.7 s have gone by, enough for those that end by themselves.
        EXPECT_EQ(rig->runningActions() == 0, endsItself);
        rig->stopAnimateFlashing();
        // Stopped in a dark moment, a rig must still come back into view.
        driver.wait(0.05);
        EXPECT_TRUE(rig->isVisible());
    }
}

TEST_F(Rigs, WalkFromAboveAndReturnToTheirOrigin)
{
    auto* ground = enter<GVTTopAlt>();
    auto* rope = enter<GVTTightrope>();
    EXPECT_FALSE(ground->isAnimateWalk());
    ground->animateWalk();
    rope->animateWalk();
    driver.wait(0.2);
    // Asked to walk while walking, the two differ: GVTTopAlt starts over at its first picture,
    // GVTTightrope keeps its pace.
    ground->animateWalk();
    rope->animateWalk();
    driver.steps(1);
    EXPECT_TRUE(ground->isAnimateWalk());
    EXPECT_EQ(ground->getHeadSprite()->runningActions(), 1);
    EXPECT_TRUE(shows(ground->getHeadSprite(), "top_0.png"));       // begun anew
    EXPECT_TRUE(shows(rope->getHeadSprite(), "MoxRopeWalk5.png"));  // walked on
    ground->setPosition(50, 60);
    ground->reset();
    EXPECT_FALSE(ground->isAnimateWalk());
    expectNear(ground->position(), {0, 0});
    ground->setupInitialScale(1000);
    // At the scale chosen for 1000 the head is 60 wide, whatever the size of its picture.
    EXPECT_NEAR(ground->getHeadSprite()->size().width * ground->scale(), 60, 0.01);
}

class Runner : public RigTest {
protected:
    bool shows(const std::string& picture) const { return RigTest::shows(body, picture); }

    // Has to stay above body, whose initialiser searches this rig for the sprite.
    Level51GVTSide* mox = enter<Level51GVTSide>();
    Sprite* body = part(mox, "GVTSide_walk_0.png");
};

TEST_F(Runner, FidgetsOnlyWhenNothingElseGoesOn)
{
    // The number is the tag of the fidgeting action, which is due after about 3 s of rest.
    const auto fidgets = [this] { return body->isRunning(8899898); };
    driver.wait(3.1);
    EXPECT_TRUE(fidgets());
    mox->animateWalk();
    driver.wait(3);
    EXPECT_FALSE(fidgets());
    mox->animateShield();
    mox->stopAnimateShield();                   // allows it again, but he still walks
    driver.wait(3);
    EXPECT_FALSE(fidgets());
    mox->stopAnimateWalk();
    driver.wait(3);
    EXPECT_TRUE(fidgets());
    mox->stopAnimateIdle();
    driver.wait(3);
    EXPECT_FALSE(fidgets());
}

TEST_F(Runner, StaysDeadWhateverBoosterEnds)
{
    driver.wait(3.1);                           // hit while he fidgets
    mox->animateDeath();
    // The end of a shield allows fidgeting again, and that must not replace the picture of his
    // death.
    mox->stopAnimateShield();
    driver.wait(3.5);
    EXPECT_TRUE(shows("GVTSide_death.png"));
    mox->stopAnimateDeath();
    driver.wait(3);
    EXPECT_FALSE(shows("GVTSide_walk_0.png"));
}

TEST_F(Runner, IsSeenAgainThoughHeJumpsAtOnce)
{
    mox->fadeIn(0.5f);
    driver.wait(0.1);
    // Comes when a fifth of the fade is done; if it merely cut the fade short, he would stay half
    // transparent.
    mox->animateJump();
    driver.wait(0.5);
    EXPECT_EQ(body->opacity(), 255);
}

TEST_F(Runner, DucksSlidesJumpsAndWalksOn)
{
    mox->animateDuck(1.5f);
    driver.wait(1.35);
    EXPECT_TRUE(shows("GVTSide_duck_14.png"));
    mox->stopAnimateDuck();
    // Stopping the duck keeps its last picture instead of going back to the walk.
    EXPECT_TRUE(shows("GVTSide_duck_14.png"));
    mox->animateDuckSlide(1.5f);
    driver.wait(0.75);
    EXPECT_TRUE(shows("MoxSlide_8.png"));
    mox->animateJump();
    driver.wait(1.5);
    EXPECT_TRUE(shows("GVTSide_jump_3.png"));
    // The argument decides what follows: with false he rests on the first walking picture and
    // nothing runs, with true an action is running again.
    mox->stopAnimateJump(false);
    driver.wait(0.5);
    EXPECT_TRUE(shows("GVTSide_walk_0.png"));
    EXPECT_EQ(body->runningActions(), 0);
    mox->animateJump();
    mox->stopAnimateJump(true);
    driver.wait(0.3);
    EXPECT_TRUE(body->isRunning(25358));
}

TEST_F(Runner, WearsOneCapThatTurnsWithHim)
{
    const int capTag = 38491;
    mox->animatePropeller();
    // Asking twice must not give him a second cap, or one would be left after the stop below.
    mox->animatePropeller();
    mox->animateIdle();
    driver.wait(0.2);
    EXPECT_LT(mox->child(capTag)->rotation(), -15);
    mox->animateBoost();
    driver.wait(0.2);
    EXPECT_TRUE(shows("GVTSide_jump_2.png"));
    // An exact value, so the idle tilt that had carried the cap past -15 is no longer at work.
    EXPECT_EQ(mox->child(capTag)->rotation(), 3);
    mox->stopAnimateBoost();
    EXPECT_EQ(mox->child(capTag)->rotation(), -15);
    mox->reset();
    EXPECT_EQ(mox->child(capTag)->children()[0]->runningActions(), 1);      // the fan spins on
    mox->stopAnimatePropeller();
    EXPECT_FALSE(mox->child(capTag));
}

TEST_F(Runner, HasABoxThatFacesWithHim)
{
    mox->setPosition(100, 50);
    mox->setScale(-0.5f, 0.5f);
    const Size half = body->size() * 0.5f;
    // Mirrored, the box starts at his right edge and has a negative width. A body of 80 by 120
    // gives a half of 40 by 60, and so a box from (120, 20) with a width of -40 and a height of
    // 60.
    EXPECT_EQ(mox->getBoundingBox(), Rect(100 + half.width / 2, 50 - half.height / 2, -half.width, half.height));
}

TEST_F(Rigs, TheSheetCharacterNeedsHisPictures)
{
    MOX_C* mox = MOX_C::initWithRect({40, 50, 10, 10}, 0);
    ASSERT_TRUE(mox);
    scene->add(mox);
    auto* body = dynamic_cast<Sprite*>(mox->children().back());
    mox->Action_WALK_SetDelay(0, true);         // no time for a frame, and no end to them
    driver.wait(0.1);
    mox->ACTION_JUMP_SetDelay(-1, false);
    driver.wait(0.45);
    EXPECT_TRUE(shows(body, "jump3.png"));
    driver.wait(1);
    // The jump was started without repeating, so a second later its picture is still the same.
    EXPECT_TRUE(shows(body, "jump3.png"));
    EXPECT_EQ(GrubwickSprite::createWithPositionAndSize({0, 0}, {100, 100})->getMox(), nullptr);

    files().setSearchFolders({});
    stage().setWindowSize({768, 1024});         // other pictures, not loaded yet
    // With no folder to search, the pictures for the new size cannot be found, and the result is
    // null instead of a character without a body.
    EXPECT_FALSE(MOX_C::initWithRect({}, 0));
}

TEST_F(Rigs, TheBrainBadgeBobsOnceAndSparkles)
{
    GVBrainBonus* badge = GVBrainBonus::createWithRect({50, 60, 1, 1});
    ASSERT_TRUE(badge);
    scene->add(badge);
    badge->moveUpDownParticles(true);
    // The badge has gained a child for the sparkles, which is gone again at the end of the test.
    EXPECT_EQ(badge->childCount(), 2);
    driver.wait(0.5);
    // Half a second takes it up by a twentieth of its height and the next half brings it back; the
    // long wait is for the sparkles to die out.
    expectNear(badge->position(), {50, 60 + 0.05f * badge->size().height});
    driver.wait(0.5);
    expectNear(badge->position(), {50, 60});
    driver.wait(5);
    EXPECT_EQ(badge->childCount(), 1);
}

}
