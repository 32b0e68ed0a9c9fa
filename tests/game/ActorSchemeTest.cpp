/*
 * Builds the game's actors and checks two things: which pictures a kind given as a bare number
 * selects, and how wide an actor becomes when it is scaled for its level. Both tests are tables,
 * whose rows name an actor that has entered and the picture of one of its parts. The part is
 * looked up by that picture, so a wrong choice of picture shows as a part that is not found.
 */
#include "RigTest.h"
#include "actors/BirdFriend.h"
#include "actors/BirdMonster.h"
#include "actors/Bush.h"
#include "actors/CommonRocketTop.h"
#include "actors/FriendYellowBird.h"
#include "actors/GiraffeFriend.h"
#include "actors/MonsterCat.h"
#include "actors/MonsterFlying.h"
#include "actors/MonsterHelmet.h"
#include "actors/MonsterMouth.h"
#include "actors/MonsterRed.h"
#include "actors/MosquitoFriend.h"
#include "actors/Pterodactyl.h"
#include "actors/SnakeMonster.h"
#include "actors/SpiderFriend.h"

namespace {

using Actors = RigTest;

// The kinds are cast from numbers, so the table pins which number goes with which picture. For the
// bird monster 1 is the red body and 2 the blue one.
TEST_F(Actors, TakeAnyNumberForTheirKind)
{
    const struct {
        const Node* actor;
        const char* picture;
    } cases[] = {
        {enter<BirdMonster>(BirdMonster::BirdMonsterColor(1)), "Common-redbird_body.png"},
        {enter<BirdMonster>(BirdMonster::BirdMonsterColor(2)), "Common-bluebird_body.png"},
        {enter<MonsterFlying>(MonsterFlying::MonsterFlyingColor(0)), "Common-pinkmonsterFly_head.png"},
        {enter<MonsterFlying>(MonsterFlying::MonsterFlyingColor(2)), "Common-bluemonsterFly_head.png"},
        {enter<BirdFriend>(BirdFriend::BirdFriendColor(1)), "Common-bird_head 2.png"},
        {enter<BirdFriend>(BirdFriend::BirdFriendColor(2)), "Common-bird_head.png"},
        {enter<MosquitoFriend>(MosquitoFriend::MosquitoFriendColor(0)), "Common-misquito_head1.png"},
        {enter<MosquitoFriend>(MosquitoFriend::MosquitoFriendColor(2)), "Common-misquito_head.png"},
        {enter<Bush>(Bush::BushColor(0)), "Common-Bush-Green-Large.png"},
        {enter<Bush>(Bush::BushColor(5)), "Common-Bush-Red-Large.png"},
        {enter<GiraffeFriend>(GiraffeFriend::GiraffeFriendType(3)), "Common-Giraffe_mouth.png"},
    };
    for (const auto& [actor, picture] : cases)
        EXPECT_TRUE(part(actor, picture)) << picture;

    // Every snake has the third feather; one kind hides it.
    for (const auto kind : {SnakeMonster::twoFeathers, SnakeMonster::SnakeMonsterType(2)})
        EXPECT_EQ(part(enter<SnakeMonster>(kind), "Common-snake_feather03.png")->isVisible(), kind != SnakeMonster::twoFeathers);
}

// Each width is the one that the named part must have on the screen after a call with 1000. The
// call with 300 before it must leave no trace, so a new scale may not build on the old one.
TEST_F(Actors, AreScaledByOnePartAsItStandsUnlessItHasNoWidth)
{
    const struct {
        CommonNode* actor;
        const char* picture;
        float width;
    } cases[] = {
        {enter<BirdMonster>(BirdMonster::red), "Common-redbird_body.png", 55},
        {enter<MonsterFlying>(MonsterFlying::pink), "Common-pinkmonsterFly_head.png", 135},     // it is tilted
        {enter<Pterodactyl>(), "Common-Pterodactyl_body.png", 150},
        {enter<BirdFriend>(BirdFriend::plain), "Common-bird_body.png", 50},
        {enter<MosquitoFriend>(MosquitoFriend::plain), "Common-misquito_body.png", 50},
        {enter<CommonRocketTop>(), "Common-rocket_top1.png", 1000},
        {enter<Bush>(Bush::green), "Common-Bush-Green-Large.png", 200},
        {enter<SpiderFriend>(SpiderFriend::green), "Common-spider_green.png", 65},
        {enter<FriendYellowBird>(), "Common-qc_bird.png", 120},
        {enter<GiraffeFriend>(GiraffeFriend::plain), "Common-Giraffe_mouth.png", 50},
        {enter<SnakeMonster>(SnakeMonster::twoFeathers), "Common-snake_body.png", 50},
        {enter<MonsterMouth>(), "Common-monsterheadtop.png", 115},
        {enter<MonsterRed>(), "Common-monster_red0.png", 150},
        {enter<MonsterCat>(), "Common-cat_body.png", 25},
        {enter<MonsterHelmet>(), "Common-monster-helmet.png", 120},
    };
    for (const auto& [actor, picture, width] : cases) {
        SCOPED_TRACE(picture);
        Sprite* measure = part(actor, picture);
        actor->setupInitialScale(300);
        actor->setupInitialScale(1000);
        const float scale = actor->scale();
        // The part's box includes its own scale and tilt but not the scale of the actor, which is
        // therefore multiplied in.
        EXPECT_NEAR(measure->boundingBox().width * scale, width, 0.01);
        // A part scaled to 0 has a box without width, and a scale got by dividing by it would be
        // useless. The actor must then keep the scale it had from 1000 and take none from 500.
        measure->setScale(0);
        actor->setupInitialScale(500);
        EXPECT_EQ(actor->scale(), scale);
    }
}

}
