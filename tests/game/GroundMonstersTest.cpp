/*
 * Plays the animations of the monsters and friends on the ground and checks them at chosen moments
 * against positions, rotations, pictures and sounds. Much of it guards against what lingers: a
 * stop must end each part of an animation, a second start must not pile up on the first, and a
 * height must not drift when animations are swapped or paused. Parts are looked up by the name of
 * the picture they carry, so a renamed picture breaks a case as surely as a changed movement.
 */
#include "RigTest.h"
#include "actors/FriendYellowBird.h"
#include "actors/GiraffeFriend.h"
#include "actors/MonsterBox.h"
#include "actors/MonsterCat.h"
#include "actors/MonsterFlower.h"
#include "actors/MonsterHelmet.h"
#include "actors/MonsterMouth.h"
#include "actors/MonsterRed.h"
#include "actors/SnakeMonster.h"
#include "actors/SpiderFriend.h"
#include "actors/VenusMonster.h"

namespace {

class GroundMonstersTest : public RigTest {
protected:
    /// How all that shows of an actor stands, and with which pictures.
    static std::vector<std::tuple<Vec2, float, const SpriteFrame*>> pose(const Node* actor)
    {
        // The world place, one entry of the world matrix that changes as a part turns, and the
        // picture together reveal a move, a turn or a change of frame. Hidden sprites are left
        // out, so showing or hiding one changes the length of the list.
        std::vector<std::tuple<Vec2, float, const SpriteFrame*>> parts;
        for (const Sprite* part : shown(actor))
            parts.emplace_back(part->pointToWorld({}), part->toWorld().b, part->frame());
        return parts;
    }
};

TEST_F(GroundMonstersTest, WhatEndsAnAnimationEndsAllOfIt)
{
    auto* mouth = enter<MonsterMouth>();
    auto* red = enter<MonsterRed>();
    auto* redOnce = enter<MonsterRed>();
    auto* cat = enter<MonsterCat>();
    auto* yawningCat = enter<MonsterCat>();
    auto* box = enter<MonsterBox>();
    auto* flower = enter<MonsterFlower>();
    auto* otherFlower = enter<MonsterFlower>();
    auto* spider = enter<SpiderFriend>(SpiderFriend::green);
    auto* bird = enter<FriendYellowBird>();
    struct {
        const Node* actor;
        std::function<void()> start, end;
        // Initialised from the actor above it while the table is built, which is before any start
        // has run. The order of these two members matters.
        decltype(pose(nullptr)) before = pose(actor);
    } cases[] = {
        {mouth, [=] { mouth->animateMouth(); }, [=] { mouth->stopAnimateMouth(); }},
        {red, [=] { red->animateHead(); }, [=] { red->stopHeadAnimation(); }},
        {redOnce, [=] { redOnce->animateHeadOnce(); }, [=] { redOnce->stopHeadAnimation(); }},
        {cat, [=] { cat->animateWalk(); }, [=] { cat->stopWalk(); }},
        {yawningCat, [=] { yawningCat->animateHead(); }, [=] { yawningCat->stopHead(); }},
        {box, [=] { box->animateMouth(); }, [=] { box->stopAnimateMouth(); }},
        {flower, [=] { flower->animateSpin(); }, [=] { flower->stopAnimateSpin(); }},
        {otherFlower, [=] { otherFlower->animateSpin(); }, [=] { otherFlower->stopAllActions(); }},
        {spider, [=] { spider->animateSwing(); spider->animateBounce(); }, [=] { spider->reset(); }},
        {bird, [=] { bird->animateRocking(); }, [=] { bird->reset(); }},
    };
    for (const auto& role : cases)
        role.start();
    driver.wait(1.85);
    // The loop needs references: the index in the message comes from the address of the element,
    // and the pose taken after the end must stay in the table for the last comparison.
    for (auto& role : cases) {
        EXPECT_NE(pose(role.actor), role.before) << &role - cases;
        role.end();
        // An end may leave an actor in a pose other than its first. What counts is that nothing
        // moves from here on.
        role.before = pose(role.actor);
    }
    driver.wait(1.85);
    for (const auto& role : cases)
        EXPECT_EQ(pose(role.actor), role.before) << &role - cases;
}

TEST_F(GroundMonstersTest, ASpiderSwingsAndBobsInPeriodsOfTheirOwn)
{
    // The swing waits 1 s, while the bounce starts at once with a period of 0.5 s. So at 0.25 s
    // the body is at its top, at 1 s it has not turned yet, and at 3 s the bounce has made six
    // whole rounds and is back at its height.
    auto* spider = enter<SpiderFriend>(SpiderFriend::plain);
    const Node* body = part(spider, "Common-spider_no_string.png");
    const Node* thread = part(spider, "Common-spider_web.png");
    const float height = body->position().y;
    spider->animateSwing(1, 2);
    spider->animateBounce(0, 0.5f);
    driver.wait(0.25);
    EXPECT_NEAR(body->position().y, height + 20, 0.01);
    driver.wait(0.75);
    EXPECT_EQ(body->rotation(), 0);
    driver.wait(2);
    EXPECT_NEAR(body->rotation(), -25, 0.1);
    EXPECT_EQ(thread->rotation(), body->rotation());
    EXPECT_NEAR(body->position().y, height, 0.01);
}

TEST_F(GroundMonstersTest, FriendsTwitchAfterAPauseAndComeBack)
{
    auto* giraffe = enter<GiraffeFriend>(GiraffeFriend::plain);
    giraffe->animateHead();
    // Taken after the start, as the twitch begins only after a pause: still at rest at 2 s, moved
    // at 2.5 s, back at 3 s.
    const auto atRest = pose(giraffe);
    driver.wait(2);
    EXPECT_EQ(pose(giraffe), atRest);
    driver.wait(0.5);
    EXPECT_NE(pose(giraffe), atRest);
    driver.wait(0.5);
    EXPECT_EQ(pose(giraffe), atRest);
}

TEST_F(GroundMonstersTest, ASnakeNodsOnceAndItsTongueGoesAlong)
{
    for (const auto& [type, parts] : {std::pair{SnakeMonster::twoFeathers, 4u}, {SnakeMonster::threeFeathers, 5u}}) {
        auto* snake = enter<SnakeMonster>(type);
        EXPECT_EQ(shown(snake).size(), parts);
        const Node* tongue = part(snake, "Common-snake_tongue.png");
        const Vec2 tip = tongue->pointToWorld({});
        snake->animateHead();
        // The second call must change nothing, or the turn after 1 s would not be -5.
        snake->animateHead();
        driver.wait(1);
        // The tongue is carried by its parent, so its own place in the world changes when the
        // parent turns.
        EXPECT_NEAR(tongue->parent()->rotation(), -5, 0.01);
        EXPECT_NE(tongue->pointToWorld({}), tip);
    }
}

TEST_F(GroundMonstersTest, TheHelmetSitsOnTheSnappingHead)
{
    auto* monster = enter<MonsterMouth>();
    const Node* head = part(monster, "Common-monsterheadtop.png");
    const Node* helmet = part(monster, "Common-monster_helmet_red.png");
    EXPECT_FALSE(helmet->isVisible());
    monster->setHelmetVisibility(true);
    monster->animateMouth();
    float highest = 0;
    for (int i = 0; i < 240; ++i) {
        driver.steps(1);
        // At rest the two heights are 166.5 and 166, so half a unit of this tolerance is already
        // used up.
        EXPECT_NEAR(head->position().y, helmet->position().y, 1);
        EXPECT_NEAR(head->rotation(), helmet->rotation(), 0.01);
        highest = std::max(highest, head->position().y);
    }
    // The head rises 116 above its rest at 166.5. Watching 240 steps, which is 4 s, finds the top
    // without knowing when it comes.
    EXPECT_NEAR(highest, 282.5, 2);
    monster->stopAnimateMouth();
    EXPECT_EQ(head->position(), Vec2(14, 166.5f));
    EXPECT_EQ(head->rotation(), 0);
    EXPECT_EQ(helmet->position(), Vec2(0, 166));
}

TEST_F(GroundMonstersTest, ARedMonsterClosesItsMouth)
{
    auto* monster = enter<MonsterRed>();
    monster->setupOpenMouth();
    // The lookup goes by the current picture, so finding a part here means that the mouth stands
    // at that frame.
    EXPECT_TRUE(part(monster, "Common-monster_red5.png"));
    monster->animateMonsterMouth();
    driver.wait(0.15);
    EXPECT_TRUE(part(monster, "Common-monster_red4.png"));
    driver.wait(0.5);
    EXPECT_TRUE(part(monster, "Common-monster_red0.png"));
}

TEST_F(GroundMonstersTest, ABoxStandsFlapsAndLooksRound)
{
    auto* box = enter<MonsterBox>();
    // Told to turn before the wheels are shown. The same call after showWheels must still turn
    // them.
    box->animateWheels(MonsterBox::left);
    box->setupInitialScale(1000);
    // The offset is read after the scaling, so that the bottom of the box comes to rest at 200 in
    // its final size.
    box->setPosition(500, 200 + box->getBottomOffset());
    const Node* body = part(box, "Common-monster-box0.png");
    const Node* lid = part(box, "Common-monster-box1.png");
    EXPECT_NEAR(body->pointToWorld({}).y, 200, 0.01);
    EXPECT_FLOAT_EQ(body->size().width * box->scale(), 120);

    box->animateMouth(0);
    driver.steps(5);
    EXPECT_NEAR(lid->rotation(), -5, 0.01);
    box->stopAnimateMouth();
    box->animateMouth();
    driver.wait(0.5);
    EXPECT_NEAR(lid->rotation(), 10, 0.01);
    box->flipHead();
    driver.wait(0.5);
    EXPECT_EQ(lid->rotation(), -5);
    EXPECT_EQ(lid->scaleX(), -1);
    box->flipBackHead();
    driver.wait(0.5);
    EXPECT_NEAR(lid->rotation(), 10, 0.01);
    EXPECT_EQ(lid->scaleX(), 1);

    box->showWheels();
    const Node* wheel = part(box, "Common-wheel1.png");
    box->animateWheels(MonsterBox::left);
    driver.wait(0.75);
    EXPECT_NEAR(wheel->rotation(), -90, 0.01);
}

TEST_F(GroundMonstersTest, AHeadThatSwelledShrinksToWhatItWas)
{
    auto* monster = enter<MonsterHelmet>();
    const Node* helmet = part(monster, "Common-monster-helmet.png");
    // A head that has not swelled must stay at 1, so shrinking may not simply take away a fixed
    // share.
    monster->scaleDownMonsterHead();
    driver.wait(0.1);
    EXPECT_EQ(helmet->scale(), 1);
    monster->scaleUpMonsterHead();
    driver.wait(0.3);
    EXPECT_FLOAT_EQ(helmet->scale(), 1.2f);
    monster->scaleDownMonsterHead();
    driver.wait(0.1);
    EXPECT_EQ(helmet->scale(), 1);
}

TEST_F(GroundMonstersTest, AFlowerWhistlesBeforeItLashesOutUnlessThePlayerWantsSilence)
{
    constexpr const char* whistle = "misc_Fast zing.mp3";
    auto* flower = enter<MonsterFlower>();
    flower->animateSpin();
    EXPECT_TRUE(flower->isSpinning());
    driver.wait(2.9);
    EXPECT_EQ(heard(whistle), 0);
    driver.wait(4.2);
    // Counts what came since the last question: two whistles between 2.9 s and 7.1 s. That is why
    // the count after the sound is switched off can be 0 again.
    EXPECT_EQ(heard(whistle), 2);
    GVStorage::setSoundOption(false);
    driver.wait(4);
    EXPECT_EQ(heard(whistle), 0);
    flower->reset();
    EXPECT_FALSE(flower->isSpinning());
}

TEST_F(GroundMonstersTest, AFlowerHitsAsFarAsItsPetalsReach)
{
    auto* flower = enter<MonsterFlower>();
    flower->setPosition(300, 200);
    flower->setupInitialScale(1000);
    EXPECT_FLOAT_EQ(flower->getBoundingBox().width, 150);
    EXPECT_EQ(flower->getBoundingBox().center(), Vec2(300, 200));
}

TEST_F(GroundMonstersTest, APlantStaysAtItsHeightHoweverOftenItsMoodChanges)
{
    auto* plant = enter<VenusMonster>();
    plant->setPosition(300, 100);
    // Had this move lived on, it would have added its 200 within the 11.5 s that follow, and the
    // plant would end near 400.
    plant->run(act::moveBy(10, {0, 200}));
    plant->animateHungry();                     // ends that move
    driver.wait(0.3);
    // The hungry animation lifts the plant by itself, so its height in mid-animation is not its
    // true height.
    EXPECT_GT(plant->position().y, 110);
    for (int i = 0; i < 20; ++i) {
        plant->animateSnapping();
        driver.wait(0.13);
        // A change from outside, made in the middle of an animation, has to be kept: 20 rounds of
        // 5 raise the plant from 100 to 200.
        plant->setY(plant->position().y + 5);
        driver.wait(0.13);
        plant->animateHungry();
        driver.wait(0.3);
    }
    // Starting anew first puts the plant back at its true height, so the check can follow without
    // a wait.
    plant->animateHungry();
    EXPECT_NEAR(plant->position().y, 200, 0.1);
}

TEST_F(GroundMonstersTest, APlantThatIsPausedByItselfKeepsItsHeight)
{
    auto* plant = enter<VenusMonster>();
    plant->setY(100);
    for (int i = 0; i < 5; ++i) {
        plant->animateHungry();
        driver.wait(0.4);
        // Only the plant stands still here while the driver's time runs on, so a height reckoned
        // from elapsed time would be wrong after resume.
        plant->pause();
        driver.wait(0.4);
        plant->resume();
    }
    plant->animateHungry();
    EXPECT_NEAR(plant->position().y, 100, 0.01);
}

TEST_F(GroundMonstersTest, AMouthThatIsStartedTwiceChewsLikeOneStartedOnce)
{
    auto* once = enter<MonsterMouth>();
    auto* twice = enter<MonsterMouth>();
    // The second mouth is started twice in the same step. Two animations running side by side
    // would carry its head elsewhere by 3 s.
    for (MonsterMouth* mouth : {once, twice, twice})
        mouth->animateMouth();
    driver.wait(3);
    expectNear(part(twice, "Common-monsterheadtop.png")->position(), part(once, "Common-monsterheadtop.png")->position());
}

TEST_F(GroundMonstersTest, AHangingPlantIsHitAtItsJaws)
{
    auto* plant = enter<VenusMonster>();
    plant->setPosition(300, 500);
    plant->setRotation(180);
    plant->setupInitialScale(2000);
    const Rect box = plant->getBoundingBox();
    EXPECT_FLOAT_EQ(box.width, 140);
    EXPECT_FLOAT_EQ(box.midX(), 300);
    // Turned by 180 degrees, the plant hangs from 500: a tenth of the box lies above that point
    // and nine tenths below.
    EXPECT_NEAR((box.maxY() - 500) / box.height, 0.1, 0.001);
    const Node* jaw = part(plant, "Common-monster1.png");
    EXPECT_TRUE(box.contains(jaw->pointToWorld({jaw->size().width, jaw->size().height / 2})));
}

}
