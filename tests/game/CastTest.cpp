/*
 * Keeps a table of named functions, each making one figure and putting it into a pose, and draws
 * them all as labelled cells of a single picture. The test sizes the window from the length of the
 * table, then takes the roles in order: it creates the figure, measures what shows of it, scales
 * it to the room in a cell and writes its name below. After a short wait, in which started moves
 * get under way, it saves the picture and checks that no file was missing. A new row in the table
 * needs no other change here, since the grid follows from the table's size.
 */
#include "GameTest.h"
#include "actors/Alligator.h"
#include "actors/BearTrap.h"
#include "actors/BeeMonster.h"
#include "actors/BirdFriend.h"
#include "actors/BirdMonster.h"
#include "actors/Bush.h"
#include "actors/CoinTop.h"
#include "actors/CommonRocketTop.h"
#include "actors/FriendYellowBird.h"
#include "actors/GiraffeFriend.h"
#include "actors/GroundSlime.h"
#include "actors/MinecartTrack.h"
#include "actors/MonsterBox.h"
#include "actors/MonsterCat.h"
#include "actors/MonsterFlower.h"
#include "actors/MonsterFlying.h"
#include "actors/MonsterHelmet.h"
#include "actors/MonsterMouth.h"
#include "actors/MonsterRed.h"
#include "actors/MosquitoFriend.h"
#include "actors/Pterodactyl.h"
#include "actors/SnakeMonster.h"
#include "actors/SpiderFriend.h"
#include "actors/VenusMonster.h"
#include "characters/GVBrainBonus.h"
#include "characters/GVTSide.h"
#include "characters/GVTTightrope.h"
#include "characters/GVTTop.h"
#include "characters/GVTTopAlt.h"
#include "characters/Level51GVTSide.h"
#include "characters/MOX_C.h"
#include "characters/MoxCart.h"
#include "characters/MoxRope.h"

namespace {

/// Somebody in one of their moves or looks.
struct Role {
    // Serves twice: as the label under the figure and as the trace that tells which role failed.
    const char* name;
    // Makes a new figure on each call and returns it without a parent, already in its pose; the
    // caller has to add it to a node.
    std::function<Node*()> enter;
};

// Gives a bush in its final state instead of one caught while growing, so that the picture does
// not depend on how far the growth has come.
Node* grownBush(Bush::BushColor color)
{
    auto* bush = Bush::create(color);
    // growBush() is called until it returns true; the loop has no other way out, so a bush that
    // never reported its end would hang the test.
    while (!bush->growBush()) {}
    // Stopping comes before the scaling below, because an action still running on a child could
    // write its own scale over the 1.
    bush->stopAnimations();
    // Each child is set to full size by hand, since the growth that was just stopped may have left
    // it at any scale.
    for (Node* step : bush->children())
        step->setScale(1);
    return bush;
}

// The order here is the order on the picture: left to right, top row first. The table is built
// before any test runs, but the functions in it are called only inside the test, when the fixture
// has its stage ready. A pose that needs time, such as the alligator's bang after 0.15 seconds,
// must start within the test's wait of 0.3 seconds to be seen.
const Role cast[] = {
    // Mox
    {"GVTSide", [] { return GVTSide::create(); }},
    {"GVTSide walks", [] { auto* mox = GVTSide::create(); mox->animateWalk(); return mox; }},
    {"GVTSide tugs", [] { auto* mox = GVTSide::create(); mox->animateTug(); return mox; }},
    {"GVTSide jumps", [] { auto* mox = GVTSide::create(); mox->animateJump(1); return mox; }},
    {"GVTSide shield", [] { auto* mox = GVTSide::create(); mox->animateShield(); return mox; }},
    {"GVTSide rocket", [] { auto* mox = GVTSide::create(); mox->animateRocket(); return mox; }},
    {"GVTSide helmet", [] { auto* mox = GVTSide::create(); mox->showHelmet(); return mox; }},
    {"GVTSide parachute", [] { auto* mox = GVTSide::create(); mox->showParachute(); return mox; }},
    {"GVTSide blinks", [] { auto* mox = GVTSide::create(); mox->potionFaster(0); return mox; }},
    {"GVTSide head", [] { auto* mox = GVTSide::create(); mox->showOnlyHead(); return mox; }},
    {"GVTSide torso", [] { auto* mox = GVTSide::create(); mox->showOnlyHeadAndTorso(); return mox; }},
    {"GVTSide dead", [] { auto* mox = GVTSide::create(); mox->showDeathFace(); return mox; }},
    {"GVTTop", [] { return GVTTop::create(); }},
    {"GVTTop left", [] { auto* mox = GVTTop::create(); mox->moveLeft(); return mox; }},
    {"GVTTop right", [] { auto* mox = GVTTop::create(); mox->moveRight(); return mox; }},
    {"GVTTop potion", [] { auto* mox = GVTTop::create(); mox->animatePotion(1); return mox; }},
    {"GVTTop rocket", [] { auto* mox = GVTTop::create(); mox->animateRocket(); return mox; }},
    {"GVTTop laser", [] { auto* mox = GVTTop::create(); mox->showLaser(); return mox; }},
    {"GVTTopAlt idles", [] { auto* mox = GVTTopAlt::create(); mox->animateIdle(); return mox; }},
    {"GVTTopAlt walks", [] { auto* mox = GVTTopAlt::create(); mox->animateWalk(); return mox; }},
    {"GVTTopAlt potion", [] { auto* mox = GVTTopAlt::create(); mox->animatePotion(); return mox; }},
    {"GVTTopAlt rocket", [] { auto* mox = GVTTopAlt::create(); mox->animateRocket(); return mox; }},
    {"GVTTightrope walks", [] { auto* mox = GVTTightrope::create(); mox->animateWalk(); return mox; }},
    {"GVTTightrope shield", [] { auto* mox = GVTTightrope::create(); mox->animateShield(1); return mox; }},
    {"MoxCart rides", [] { auto* mox = MoxCart::create(); mox->animateCartNormal(); return mox; }},
    {"MoxCart ducks", [] { auto* mox = MoxCart::create(); mox->animateDuck(); return mox; }},
    {"MoxCart rocks", [] { auto* mox = MoxCart::create(); mox->animateCartBackThenForward(); return mox; }},
    {"MoxCart shield", [] { auto* mox = MoxCart::create(); mox->animateShield(); return mox; }},
    {"MoxCart rocket", [] { auto* mox = MoxCart::create(); mox->animateRocket(); return mox; }},
    {"MoxRope crawls", [] { auto* mox = MoxRope::create(); mox->startCrawling(0.3f); return mox; }},
    {"MoxRope leaps", [] { auto* mox = MoxRope::create(); mox->startJump(0.3f); return mox; }},
    {"MoxRope potion", [] { auto* mox = MoxRope::create(); mox->animatePotion(1); return mox; }},
    {"Level51GVTSide", [] { return Level51GVTSide::create(); }},
    {"Level51GVTSide walks", [] { auto* mox = Level51GVTSide::create(); mox->animateWalk(); return mox; }},
    {"Level51GVTSide ducks", [] { auto* mox = Level51GVTSide::create(); mox->animateDuck(0.6f); return mox; }},
    {"Level51GVTSide slides", [] { auto* mox = Level51GVTSide::create(); mox->animateDuckSlide(0.6f); return mox; }},
    {"Level51GVTSide jumps", [] { auto* mox = Level51GVTSide::create(); mox->animateJump(); return mox; }},
    {"Level51GVTSide propeller", [] { auto* mox = Level51GVTSide::create(); mox->animatePropeller(); return mox; }},
    {"Level51GVTSide shield", [] { auto* mox = Level51GVTSide::create(); mox->animateShield(); return mox; }},
    {"Level51GVTSide rocket", [] { auto* mox = Level51GVTSide::create(); mox->animateRocket(); return mox; }},
    {"Level51GVTSide dead", [] { auto* mox = Level51GVTSide::create(); mox->animateDeath(); return mox; }},
    {"MOX_C", [] { return MOX_C::initWithRect({}, 0); }},
    {"GVBrainBonus", [] { return GVBrainBonus::createWithRect({}); }},

    // In the air
    {"BeeMonster flies", [] { auto* bee = BeeMonster::create(); bee->animateFlying(); return bee; }},
    {"BeeMonster potion", [] { auto* bee = BeeMonster::create(); bee->animatePotion(1); return bee; }},
    {"BeeMonster blinks", [] { auto* bee = BeeMonster::create(); bee->potionFaster(); return bee; }},
    {"BirdMonster red", [] { auto* bird = BirdMonster::create(BirdMonster::red); bird->animateFlying(); return bird; }},
    {"BirdMonster blue", [] { auto* bird = BirdMonster::create(BirdMonster::blue); bird->animateBottomBeak(); return bird; }},
    {"BirdMonster potion", [] { auto* bird = BirdMonster::create(BirdMonster::red); bird->animatePotion(1); return bird; }},
    {"BirdMonster blinks", [] { auto* bird = BirdMonster::create(BirdMonster::blue); bird->potionFaster(); return bird; }},
    {"MonsterFlying pink", [] { return MonsterFlying::create(MonsterFlying::pink); }},
    {"MonsterFlying blue", [] { auto* monster = MonsterFlying::create(MonsterFlying::blue); monster->animateFlying(); return monster; }},
    {"Pterodactyl flies", [] { auto* reptile = Pterodactyl::create(); reptile->animateFlying(); return reptile; }},
    {"BirdFriend", [] { auto* bird = BirdFriend::create(BirdFriend::plain); bird->animateBobbingHead(); return bird; }},
    {"BirdFriend second", [] { return BirdFriend::create(BirdFriend::second); }},
    {"MosquitoFriend", [] { return MosquitoFriend::create(MosquitoFriend::plain); }},
    {"MosquitoFriend first", [] { auto* fly = MosquitoFriend::create(MosquitoFriend::first); fly->animateBobbingHead(); return fly; }},

    // On the river
    {"Alligator waves", [] { auto* gator = Alligator::create(); gator->playWaterWaves(); return gator; }},
    {"Alligator open", [] { auto* gator = Alligator::create(); gator->setupHeadOpen(); return gator; }},
    {"Alligator dives", [] { auto* gator = Alligator::create(); gator->setupHeadUnderWater(); return gator; }},
    {"Alligator bang", [] { auto* gator = Alligator::create(); gator->run(act::sequence(act::wait(0.15f), act::call([=] { gator->playBangAnimation(); }))); return gator; }},
    {"Alligator blinks", [] { auto* gator = Alligator::create(); gator->potionFaster(); return gator; }},
    {"CoinTop", [] { return CoinTop::create(); }},
    {"CommonRocketTop", [] { auto* rocket = CommonRocketTop::create(); rocket->startAnimation(); return rocket; }},
    {"Bush green", [] { return grownBush(Bush::green); }},
    {"Bush red", [] { return grownBush(Bush::red); }},

    // Friends in the scenery
    {"SpiderFriend swings", [] { auto* spider = SpiderFriend::create(SpiderFriend::plain); spider->animateSwing(0, 0.3f); return spider; }},
    {"SpiderFriend green", [] { auto* spider = SpiderFriend::create(SpiderFriend::green); spider->hideString(); return spider; }},
    {"FriendYellowBird", [] { auto* bird = FriendYellowBird::create(); bird->animateRocking(); return bird; }},
    {"GiraffeFriend", [] { return GiraffeFriend::create(GiraffeFriend::plain); }},
    {"SnakeMonster two", [] { return SnakeMonster::create(SnakeMonster::twoFeathers); }},
    {"SnakeMonster three", [] { auto* snake = SnakeMonster::create(SnakeMonster::threeFeathers); snake->animateHead(); return snake; }},

    // On the ground
    {"MonsterMouth", [] { return MonsterMouth::create(); }},
    {"MonsterMouth helmet", [] { auto* monster = MonsterMouth::create(); monster->setHelmetVisibility(true); return monster; }},
    {"MonsterMouth snaps", [] { auto* monster = MonsterMouth::create(); monster->animateMouth(); return monster; }},
    {"MonsterRed", [] { return MonsterRed::create(); }},
    {"MonsterRed closes", [] { auto* monster = MonsterRed::create(); monster->animateMonsterMouth(); return monster; }},
    {"MonsterRed open", [] { auto* monster = MonsterRed::create(); monster->setupOpenMouth(); return monster; }},
    {"MonsterCat", [] { return MonsterCat::create(); }},
    {"MonsterCat walks", [] { auto* cat = MonsterCat::create(); cat->animateWalk(); return cat; }},
    {"MonsterFlower", [] { auto* flower = MonsterFlower::create(); flower->animateSpin(); return flower; }},
    {"VenusMonster", [] { return VenusMonster::create(); }},
    {"VenusMonster snaps", [] { auto* plant = VenusMonster::create(); plant->animateSnapping(); return plant; }},
    {"BearTrap", [] { return BearTrap::create(); }},
    {"BearTrap sprung", [] { auto* trap = BearTrap::create(); trap->setTrapOpen(false); return trap; }},

    // On the road
    {"MonsterBox flaps", [] { auto* box = MonsterBox::create(); box->animateMouth(0.6f); return box; }},
    {"MonsterBox flipped", [] { auto* box = MonsterBox::create(); box->showWheels(); box->flipHead(); return box; }},
    {"MonsterHelmet", [] { return MonsterHelmet::create(); }},
    {"GroundSlime", [] { return GroundSlime::create(); }},
    {"MinecartTrack", [] { return MinecartTrack::create(MinecartTrack::rise2w2h); }},
};

/// What shows of a node and everything below it, in the window; empty when nothing does.
Rect shownBox(const Node* node)
{
    // A hidden node hides its whole branch, so its children are not looked at even if they are
    // visible themselves. Opacity plays no part: a fully transparent node still counts with its
    // size.
    if (!node->isVisible())
        return {};
    // For a node without a size this box has no width, only a place; the loop below treats such a
    // box as empty.
    Rect box = node->toWorld().apply(Rect({}, node->size()));
    for (const Node* child : node->children()) {
        const Rect part = shownBox(child);
        // The first part with a width replaces an empty box instead of being united with it.
        // Otherwise a container of no size at (0, 0) with one child at (100, 100) of 50 by 50
        // would give a box of 150 by 150 reaching back to the origin, and the figure would come
        // out small and off its centre.
        if (part.width > 0)
            box = box.width > 0 ? box.united(part) : part;
    }
    return box;
}

/// Everybody on one picture, cast.png, for people to look at.
TEST_F(GameTest, TheWholeCastIsOnOnePicture)
{
    // Only the columns are fixed; the number of rows grows with the table.
    constexpr int columns = 8;
    constexpr float cell = 200;
    // The longer side of a figure is brought to this length. It is less than the cell so that
    // there is space for the name and a margin between neighbours.
    constexpr float room = 150;
    // Division rounded up, so that a last row that is only partly filled still gets its space: 16
    // roles give 23 / 8 = 2 rows, 17 give 24 / 8 = 3.
    const int rows = (static_cast<int>(std::size(cast)) + columns - 1) / columns;
    // The resize comes before the scene and its background are made, because the background takes
    // its size from the window at that moment.
    stage().setWindowSize({columns * cell, rows * cell});
    Scene* scene = Scene::create();
    scene->add(ColorLayer::create({120, 150, 160}, 255, stage().windowSize()));
    stage().show(scene);

    // Centre of the top left cell. y grows upwards, so the first row has the greatest y: with 3
    // rows it is 2.5 * 200 = 500 in a window 600 high.
    Vec2 place{cell / 2, (rows - 0.5f) * cell};
    for (const Role& role : cast) {
        // Adds the role's name to each failure message in this round; without it a failed check
        // would not say which figure it was about.
        SCOPED_TRACE(role.name);
        Node* actor = role.enter();
        // Stops the whole test on null, since the next line reads the node.
        ASSERT_TRUE(actor);
        // Measured while the figure has no parent, so the box is in the same space in which the
        // holder will later place it, without the holder's scale. It is taken once: a figure that
        // moves afterwards keeps this scale and may leave the middle of its cell.
        const Rect box = shownBox(actor);
        // A figure of which nothing shows has no box to scale by; going on could divide by zero
        // below.
        ASSERT_GT(box.width, 0);
        // One factor for both directions keeps the proportions: a figure of 100 by 300 gets 150 /
        // 300 = 0.5 and is drawn 50 by 150. Small figures are enlarged in the same way.
        const float scale = room / std::max(box.width, box.height);
        // Scale and place go to a holder around the figure, so that the figure's own scale and
        // position, which its pose or its actions may use, stay untouched.
        Node* holder = Node::create();
        holder->setScale(scale);
        // A point p of the figure lands at the holder's position + p * scale, so taking away the
        // scaled centre of the box puts that centre at the wanted spot, wherever the figure has
        // its origin. The 12 lifts it above the middle of the cell: the tallest figure reaches
        // from 63 below to 87 above, which leaves the name at 84 below free.
        holder->setPosition(place + Vec2{0, 12} - box.center() * scale);
        holder->add(actor);
        scene->add(holder);
        Label* name = Label::create(role.name, "StartlingFont.ttf", 17);
        name->setPosition(place - Vec2{0, 84});
        scene->add(name);
        // One cell to the right while that is still inside the window, otherwise back to the first
        // column and one row down. From x = 1300 the next is 1500, but from 1500 it would be 1700,
        // beyond the width of 1600, so a new row starts at x = 100.
        place = place.x + cell < columns * cell ? place + Vec2{cell, 0} : Vec2{cell / 2, place.y - cell};
    }
    // Long enough for started moves to leave their first frame; the alligator's bang has then run
    // for 0.15 seconds.
    driver.wait(0.3);
    EXPECT_TRUE(driver.savePicture("cast.png"));
    // Compared with an empty set rather than by its size, so that a failure prints the names of
    // the missing files. It comes last to include what was asked for while the moves ran and the
    // picture was drawn.
    EXPECT_EQ(files().missing(), std::set<std::string>{});
}

}
