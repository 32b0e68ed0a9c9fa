/*
 * Runs Level51 through its lessons, monsters, boosters, respawns and broken maps. A test takes the
 * level's own map or writes a short one with useCourse(), which has to come before enter() or
 * restart(). Things are placed in units of a map 640 high, while ahead() and distance() count
 * pixels of the window, so mapScale joins the two. Many tests first end the lessons with
 * enterWithoutLessons(), then follow an object by its number until it is near, passed or deadly.
 */
#include "levels/Level51/Level51.h"
#include "tests/engine/TemporaryFolder.h"
#include "tests/levels/LevelFixture.h"

#include <fstream>

namespace {

/// An object of the map, by its upper-left corner.
struct Thing {
    // The tests find the object again among the level's children by this number, through ahead().
    int name;
    std::string type;
    // In map units, with top counted downwards: a ground piece of 52 with its top at 588 ends at
    // 640, the foot of 20 rows of 32.
    float x, top, height;
    std::string group = "monsters";
};

Thing bee(int name, float x) { return {name, "bee", x, 332, 178}; }
Thing flower(int name, float x) { return {name, "flower", x, 514, 80}; }
Thing spikes(int name, float x) { return {name, "blockwithspikes", x, 520, 60}; }
Thing slime(int name, float x) { return {name, "slow", x, 551, 30, "other"}; }
Thing brain(int name, float x) { return {name, "brain", x, 500, 20, "other"}; }

/// The jungle run on its own map, or on a short one of the test's.
class Level51Test : public LevelTest<Level51> {
protected:
    // A map unit is some 1.63 pixels of the window, and one step of the run is 0.068 * 0.175 * 750
    // = 8.925 pixels.
    static constexpr float height = 750, mapScale = 1334.0f / 960 * 750 / 640, runSpeed = 0.068f * 0.175f * height;

    void useMap(const std::string& text)
    {
        // The stream is a temporary, so the file is written and closed by the end of this
        // statement, before a level looks for it.
        std::ofstream(folder / "Level51-map.tmx") << text;
        files().searchFirst(folder / "");
    }

    void useCourse(std::vector<Thing> things, bool hasGround = true)
    {
        // The 24 pieces begin at 0, 255 and so on up to 5865, so a thing placed far beyond that
        // has no ground under it.
        for (int i = 0; hasGround && i < 24; ++i)
            things.push_back({i == 0 ? 303 : i == 12 ? 208 : 900 + i, "ground-bottom", 255.0f * i, 588, 52, "ground"});
        std::map<std::string, std::ostringstream> groups;
        // Objects are gathered by group because each group becomes one objectgroup. The map sorts
        // by name, so "ground" is written before "monsters" and "other", in whatever order a test
        // lists its things.
        for (const auto& [name, type, x, top, tall, group] : things)
            groups[group] << "<object name='" << name << "' type='" << type << "' x='" << x << "' y='" << top << "' height='" << tall << "'/>";
        std::string text = "<map orientation='orthogonal' width='200' height='20' tilewidth='32' tileheight='32'>";
        for (const auto& [name, objects] : groups)
            text += "<objectgroup name='" + name + "'>" + objects.str() + "</objectgroup>";
        useMap(text + "</map>");
    }

    /// An early duck calls off the lessons.
    void enterWithoutLessons()
    {
        enter();
        duck();
    }

    void jump() { swipe({150, 300}, {0, 40}, 1); }
    void duck() { swipe({150, 300}, {0, -40}, 1); }
    bool waitForLesson() { return waitUntil([this] { return level->isInLesson(); }, 20); }
    // An object that is not there counts as a million pixels ahead, so it is neither near nor
    // passed.
    float ahead(int tag) const { return level->child(tag) ? level->child(tag)->position().x - level->hero->position().x : 1e6f; }
    // Passed means 200 pixels behind him. A decided level ends the wait early and makes the result
    // false.
    bool waitUntilPassed(int tag) { return waitUntil([=, this] { return ahead(tag) < -200 || level->isDecided(); }) && !level->isDecided(); }
    float wayInAStep()
    {
        const float before = level->distance();
        driver.steps(1);
        return level->distance() - before;
    }

    const TemporaryFolder folder;
};

TEST_F(Level51Test, TwoLessonsHoldTheRunAndTheClockUntilTheirSwipe)
{
    enter();
    for (const bool isDuckLesson : {false, true}) {
        ASSERT_TRUE(waitForLesson());
        EXPECT_EQ(level->isAskedToDuck(), isDuckLesson);
        EXPECT_NEAR(clock(), isDuckLesson ? 3 : 1, 0.1);
        const float distance = level->distance(), time = clock();
        // The wrong swipe, a pause and five idle seconds must leave the lesson, the distance and
        // the clock as they are.
        isDuckLesson ? jump() : duck();
        pause();
        resume();
        driver.wait(5);
        picture(isDuckLesson ? "duck-lesson" : "jump-lesson");
        EXPECT_EQ(level->distance(), distance);
        EXPECT_EQ(clock(), time);
        EXPECT_FALSE(level->isJumping() || level->isDucking());

        isDuckLesson ? duck() : jump();
        EXPECT_TRUE(isDuckLesson ? level->isDucking() : level->isJumping());
        EXPECT_FALSE(level->isInLesson());
    }
}

TEST_F(Level51Test, AnEarlySwipeOrABoosterEndsTheLessonsUntilARestart)
{
    useCourse({});
    // There are three ways to be rid of the lessons: a booster on entering, a swipe before the
    // first one, and a booster between the two. Each restart brings them back.
    enter(BoosterShield);
    driver.wait(2);
    EXPECT_FALSE(level->isInLesson());

    restart();
    jump();
    driver.wait(4);
    EXPECT_FALSE(level->isInLesson());

    restart();
    ASSERT_TRUE(waitForLesson());
    jump();
    take(BoosterPotion);
    driver.wait(4);
    EXPECT_FALSE(level->isInLesson());
}

TEST_F(Level51Test, AFingerThatSlipsBackAsItLiftsStartsNothing)
{
    useCourse({});
    enter();
    driver.press({600, 300});
    driver.steps(1);
    // The finger goes 70 pixels down from 300 and creeps back 7 before it lifts. Those 7 must not
    // count as a swipe up.
    for (const float y : {290.0f, 270.0f, 240.0f, 230.0f, 235.0f}) {
        driver.drag({600, y});
        driver.steps(1);
    }
    driver.release({600, 237});
    driver.steps(2);
    EXPECT_TRUE(level->isDucking());
    EXPECT_FALSE(level->isJumping());
}

TEST_F(Level51Test, AJumpRisesAThirdOfTheWindowAndEndsOnABlock)
{
    useCourse({{1, "block", 640, 534, 40, "other"}, {2, "block", 800, 534, 40, "other"}});
    enterWithoutLessons();
    driver.wait(0.9);
    const float ground = level->hero->position().y;
    // Placed 160 map units apart, which would be some 261 pixels, the two blocks have to end up
    // only 80 pixels apart.
    EXPECT_NEAR(ahead(2) - ahead(1), 0.06f * 1334, 0.1) << "the left block stands against the right one";
    jump();
    float highest = 0;
    ASSERT_TRUE(waitUntil([&] {
        // The condition also measures: it notes his height each time it is asked, so the peak is
        // known when the jump ends.
        highest = std::max(highest, level->hero->position().y);
        return !level->isJumping();
    }));
    EXPECT_NEAR(highest - ground, 0.315f * height, 5);
    EXPECT_GT(level->hero->position().y, ground + 40);
    driver.wait(1);
    EXPECT_EQ(level->hero->position().y, ground);
}

TEST_F(Level51Test, EachMonsterOfTheBaseGroundKillsAndCostsOneLife)
{
    int livesLeft = 5;
    for (const Thing& monster : {bee(10, 1200), flower(10, 1200), spikes(10, 1200)}) {
        useCourse({monster});
        level ? restart() : enter();
        duck();
        forgetSounds();
        ASSERT_TRUE(waitUntil([this] { return isLost(); }, 5)) << monster.type;
        EXPECT_LT(ahead(10), 150);
        EXPECT_EQ(timesHeard("Common-SFX-hitobstacle.wav"), 1);
        driver.wait(2);
        EXPECT_EQ(lives(), --livesLeft);
    }
}

TEST_F(Level51Test, AVenusTrapKillsOnTheUpperGroundUnlessHeDucksAsTheHintSays)
{
    enter(BoosterShield);
    // The inner lambda copies the trap's number, since it is called after the outer one has
    // returned.
    const auto isNear = [this](int trap) { return [=, this] { return ahead(trap) < 500; }; };
    ASSERT_TRUE(playUntil(isNear(2060)));
    letGo();
    picture("venus");
    take(BoosterHint);
    ASSERT_TRUE(waitForLesson());
    EXPECT_TRUE(level->isAskedToDuck());
    duck();
    ASSERT_TRUE(waitUntilPassed(2060));
    // Nobody ducks for the second trap, so this wait has to fail.
    EXPECT_FALSE(waitUntilPassed(2061));
}

TEST_F(Level51Test, TheHintStopsBeforeTheNextMonsterAndItsSwipeClearsIt)
{
    // Listed out of order on purpose: the next monster has to be found by its place, not by its
    // turn in the map.
    useCourse({spikes(30, 3000), spikes(31, 3080), bee(10, 1200), flower(20, 2000), flower(40, 4000)});
    // This test takes four hints, one more than the three that other tests find in stock.
    GVStorage::incrementBoosterCountForType(2, BoosterHint);
    enterWithoutLessons();
    for (const int monster : {10, 20, 30}) {
        take(BoosterHint);
        ASSERT_TRUE(waitForLesson());
        EXPECT_LT(ahead(monster), 0.6f * height);
        EXPECT_EQ(level->isAskedToDuck(), monster == 10);
        picture("hint" + std::to_string(monster));
        monster == 10 ? duck() : jump();
        ASSERT_TRUE(waitUntilPassed(monster)) << monster;
        driver.wait(0.3);
    }

    take(BoosterHint);
    ASSERT_TRUE(waitForLesson());
    // A lesson that nobody answers lasts about three seconds: it still holds at 2.9 and is over at
    // 3.1.
    driver.wait(2.9);
    EXPECT_TRUE(level->isInLesson());
    driver.wait(0.2);
    EXPECT_FALSE(level->isInLesson());
    EXPECT_TRUE(waitUntilPassed(40)) << "who only watches is not hit";
}

TEST_F(Level51Test, AHintWaitsForTheMonsterThatIsNextThenAndForNoDuck)
{
    useCourse({bee(10, 1200), flower(20, 2000)});
    enterWithoutLessons();
    take(BoosterHint);
    EXPECT_EQ(level->waitingBooster(), BoosterHint);
    // The shield pushes out the hint that still waits, and the hint goes back to the stock.
    take(BoosterShield);
    EXPECT_EQ(stock(BoosterHint), 3);
    ASSERT_TRUE(waitUntil([&] { return ahead(10) < 0.4f * height; }));
    take(BoosterHint);
    // He is within 300 pixels of the bee and the lesson has not come yet, so this duck must not
    // use up the hint.
    duck();
    ASSERT_TRUE(waitForLesson());
    EXPECT_TRUE(level->isAskedToDuck());
    jump();
    EXPECT_TRUE(level->isInLesson()) << "nobody has seen it yet";
    duck();
    EXPECT_TRUE(waitUntilPassed(10));
}

TEST_F(Level51Test, OnALongPhoneTheHintsJumpClearsAPairOfBlocksToo)
{
    // The wait below is for the second block, as one jump has to carry him over both.
    setWindow({2400, 1080});
    useCourse({spikes(30, 2000), spikes(31, 2080)});
    enterWithoutLessons();
    take(BoosterHint);
    ASSERT_TRUE(waitForLesson());
    jump();
    EXPECT_TRUE(waitUntilPassed(31));
}

TEST_F(Level51Test, AHintWithoutAMonsterIsReturnedAndEndsNothing)
{
    // The trap hangs far above a course that has base ground only, so there is nothing to warn of.
    // The returned hint must not push out the shield either.
    useCourse({{10, "venus", 1200, 130, 40}});
    enter(BoosterShield);
    take(BoosterHint);
    EXPECT_EQ(stock(BoosterHint), 3);
    EXPECT_TRUE(isOn(BoosterShield));
}

TEST_F(Level51Test, AShieldTakesOnePairOfSpikesAndAPotionAllForTenSeconds)
{
    // Spikes 10 and 11 stand 80 map units apart and cost the shield just once. The potion then
    // covers flower 20 and bee 30, but has run out by flower 40.
    useCourse({spikes(10, 700), spikes(11, 780), flower(20, 1500), bee(30, 2500), flower(40, 5000)});
    enter(BoosterShield);
    ASSERT_TRUE(waitUntilPassed(11));
    EXPECT_FALSE(isOn(BoosterShield));
    take(BoosterPotion);
    EXPECT_TRUE(waitUntilPassed(30));
    EXPECT_FALSE(waitUntilPassed(40));
}

TEST_F(Level51Test, SlimeAndSlowMotionBrake)
{
    useCourse({slime(10, 700), slime(20, 1400), slime(21, 1400)});
    enterWithoutLessons();
    EXPECT_NEAR(wayInAStep(), runSpeed, 0.01);
    // One patch halves the step from 8.925 to 4.46 pixels. Two patches at the same place halve it
    // twice, to 2.23.
    for (const auto& [patch, share] : {std::pair{10, 0.5f}, {20, 0.25f}}) {
        ASSERT_TRUE(waitUntil([&] { return ahead(patch) < 0; }));
        EXPECT_NEAR(wayInAStep(), share * runSpeed, 0.01);
    }
    ASSERT_TRUE(waitUntilPassed(21));
    take(BoosterSlowMo);
    EXPECT_NEAR(wayInAStep(), runSpeed / 1.5f, 0.01);
    duck();
    driver.wait(1.4);
    EXPECT_TRUE(level->isDucking());
}

TEST_F(Level51Test, TheRocketFliesHalfTheWayAlongItsLineAndSweepsUpBrains)
{
    enter(BoosterRocket);
    ASSERT_TRUE(waitUntil([this] { return ahead(2061) < 0; }));
    picture("rocket");
    EXPECT_NEAR(level->hero->position().y, 486.0f / 640 * height, 1);
    EXPECT_TRUE(level->isDucking());
    ASSERT_TRUE(waitUntil([this] { return !isOn(BoosterRocket); }));
    // Half of 25524 map units is some 20782 pixels, and twelve steps of tolerance are 107.
    EXPECT_NEAR(level->distance(), 25524 * mapScale / 2, 12 * runSpeed);
    EXPECT_EQ(brainsFound(), 2);
    driver.wait(1);
    take(BoosterSlowMo);
    // The grace after the rocket lasts about two seconds: it holds after 1.9 and is gone after
    // 2.1, although slow motion was taken in between.
    driver.wait(0.9);
    EXPECT_TRUE(level->hasGrace()) << "whatever booster comes next";
    driver.wait(0.2);
    EXPECT_FALSE(level->hasGrace());
}

TEST_F(Level51Test, ARespawnStepsBackOnePieceOfGroundWithItsBeesButWithoutTakenBrains)
{
    useCourse({brain(5, 1150), flower(10, 1200), bee(20, 1750), flower(30, 4500)});
    enterWithoutLessons();
    ASSERT_TRUE(waitUntil([this] { return isLost(); }));
    ASSERT_EQ(brainsFound(), 0) << "it is still in the air";
    const float death = level->distance();
    take(BoosterRespawn);
    // The step back is 256 * 1.628, about 417 pixels.
    EXPECT_NEAR(level->distance(), death - 256 * mapScale, 2 * runSpeed);
    // The bee is measured from its place on the map, so it must have gone back together with the
    // ground.
    EXPECT_NEAR(level->child(20)->position().x, 1750 * mapScale + 0.108f * height - level->distance(), 2 * runSpeed);
    EXPECT_TRUE(waitUntilPassed(10));
    driver.wait(1);
    // One and not two: the brain taken before the loss is not laid out a second time.
    EXPECT_EQ(brainsFound(), 1);
}

TEST_F(Level51Test, ARespawnNeverStepsBackBeyondTheStart)
{
    useCourse({flower(10, 280)});
    enterWithoutLessons();
    ASSERT_TRUE(waitUntil([this] { return isLost(); }));
    take(BoosterRespawn);
    EXPECT_GE(level->distance(), 0);
    EXPECT_LE(level->distance(), 2 * runSpeed);
}

TEST_F(Level51Test, ABrokenMapCrashesNothing)
{
    mayMissFiles = true;
    for (const bool isReadable : {false, true}) {
        // The first round has a file that is no map at all, the second a readable one with an
        // unknown type and no ground.
        isReadable ? useCourse({{1, "unheard-of", 500, 0, 10}}, false) : useMap("no map");
        level ? restart() : enter();
        jump();
        take(BoosterHint);
        take(BoosterRocket);
        driver.wait(1);
        // Given straight to the level, as nothing has been lost that a respawn could follow.
        level->addBoosterToLevel(BoosterRespawn);
        driver.wait(1);
        EXPECT_FALSE(level->isDecided());
    }
    EXPECT_FALSE(files().missing().contains("Level51-unheard-of.png"));
}

}
