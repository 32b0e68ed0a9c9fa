/*
 * Checks the hero's movement over the map and what a touch may do meanwhile: ride times, music and
 * vehicles, scrolling, and the ways out of a ride. A tap on an open level starts a ride, the
 * arrival brings the loading card, and the level's scene follows a little over a second later.
 * Many waits are chosen to fall just before or after one of these changes, so a new duration in
 * the map means new waits here. The scene's y position is the scroll offset, 0 at the lower end
 * and negative further up.
 */
#include "LifeManager.h"
#include "MapTest.h"
#include "characters/Level51GVTSide.h"
#include "characters/MoxCart.h"

namespace {

class MapRideTest : public MapTest {};

TEST_F(MapRideTest, TheHeroRidesOneLevelASecondAndFliesFarther)
{
    unlock(20);
    // Up to five levels take a second each, so 9 to 14 takes 5. From six levels on he flies, and 9
    // to 15 takes 2 seconds, as does 20 to 1.
    const struct { int from, to; double seconds; } cases[] = {{3, 3, 0}, {3, 4, 1}, {9, 14, 5}, {15, 13, 2}, {9, 15, 2}, {20, 1, 2}};
    for (const auto& [from, to, seconds] : cases) {
        GVStorage::setMoxPositionOnMapLevel(from);
        open();
        EXPECT_EQ(heroPlace(), placeOnMap(from));
        const float y = placeInWindow(button(to)).y;
        // A button outside the window, or close to its edge, is dragged to y 350 before the tap.
        if (y < 50 || y > 700)
            scroll(std::clamp(y, -3000.0f, 3000.0f), 350);
        tapLevel(to);
        if (seconds > 0) {
            // The two waits pin the arrival to a window of 0.2 seconds.
            driver.wait(seconds - 0.2);
            EXPECT_FALSE(shows("Loading...")) << from << " to " << to;
            driver.wait(0.2);
        }
        EXPECT_TRUE(shows("Loading...")) << from << " to " << to;
        driver.steps(2);
        EXPECT_EQ(heroPlace(), placeOnMap(to));
        EXPECT_EQ(GVStorage::getMoxPositionOnMapLevel(), to);
        EXPECT_EQ(GVSingleton::getInstance()->currentLevelData()->levelId, levels()[to - 1]->levelId);
        // The card stays for more than 1 and less than 1.2 seconds, apart from the two steps
        // above.
        driver.wait(1);
        EXPECT_FALSE(isInLevel());
        driver.wait(0.2);
        EXPECT_TRUE(isInLevel());
    }
}

TEST_F(MapRideTest, MusicAndVehicleChangeWithTheArea)
{
    unlock(40);
    // The cart belongs to places 13 to 36, so 12 to 13 and 36 to 37 cross its borders. Going back
    // from 13 to 12 shows no raft, but going back to 11 does.
    const struct { int from, to; const char* vehicle; std::string music; } cases[] = {
        {11, 12, "hero", "sample2"}, {12, 13, "cart", "spookie"}, {20, 21, "cart", "misc3"}, {28, 29, "cart", "sample3"},
        {36, 37, "hero", "sample2"}, {13, 12, "hero", "sample2"}, {13, 11, "raft hero", "sample2"}, {30, 3, "raft hero", "sample2"},
    };
    for (const auto& [from, to, vehicle, music] : cases) {
        GVStorage::setMoxPositionOnMapLevel(from);
        GVStorage::setAutoMoveToNextLevel(levels()[to - 1]->levelId, true);
        // Long enough for the pause before an automatic ride and the ride or flight itself.
        open(4);
        std::string seen;
        for (const Node* part : find<GVMoxRide>()->children())
            if (part->isVisible())
                seen += part == find<MoxCart>() ? " cart" : part == find<Level51GVTSide>() ? " hero" : " raft";
        EXPECT_EQ(seen.substr(1), vehicle) << from << " to " << to;
        EXPECT_EQ(sound().music(), "Common-BGM-" + music + ".mp3") << from << " to " << to;
    }
}

TEST_F(MapRideTest, AStoredPlaceOutsideTheMapIsTheStart)
{
    // The last place is still valid and must be kept; one more falls back to the start, as does
    // -1.
    GVStorage::setMoxPositionOnMapLevel(lastPlace());
    open();
    EXPECT_EQ(heroPlace(), placeOnMap(lastPlace()));
    GVStorage::setMoxPositionOnMapLevel(0);
    open();
    const Vec2 start = heroPlace();
    EXPECT_LT(start.y, placeOnMap(1).y);
    for (const int place : {-1, lastPlace() + 1, 1'000'000}) {
        GVStorage::setMoxPositionOnMapLevel(place);
        open();
        EXPECT_EQ(heroPlace(), start) << place;
    }
}

TEST_F(MapRideTest, LockedLevelsAndDragsStartNothing)
{
    unlock(2);
    open();
    tapLevel(3);
    driver.press(placeInWindow(button(1)));
    // A single unit of movement turns the touch into a drag, so its release opens nothing.
    driver.drag(placeInWindow(button(1)) + Vec2{0, 1});
    driver.steps(1);
    driver.release(placeInWindow(button(1)) + Vec2{0, 1});
    driver.wait(3);
    EXPECT_EQ(GVStorage::getMoxPositionOnMapLevel(), 0);
    EXPECT_FALSE(shows("Loading..."));
}

TEST_F(MapRideTest, TheBarsOpenNothingDuringARide)
{
    unlock(3);
    GVStorage::setShopActivation(true);
    GVStorage::setLivesShopActivation(true);
    GVStorage::setMoxPositionOnMapLevel(1);
    open();
    tapLevel(3);
    driver.wait(0.5);
    driver.tap(shopButton);
    driver.tap(plusButton);
    EXPECT_FALSE(topOverlay());
    // 0.5 and 1.6 seconds exceed the two of the ride, so the next tap falls under the loading
    // card. It must not keep the level from opening.
    driver.wait(1.6);
    driver.tap(shopButton);
    EXPECT_TRUE(shows("Loading..."));
    driver.wait(1.2);
    EXPECT_TRUE(isInLevel());
}

TEST_F(MapRideTest, WithoutALifeTheLifeScreenOpensAndHomeLosesNoTap)
{
    unlock(3);
    GVStorage::setLivesShopActivation(true);
    GVStorage::setLastLifeTime(GVStorage::currentTime());
    LifeManager::getInstance()->initialSetup();
    // Set last, so that the life manager's setup cannot change the zero again.
    GVStorage::updateLivesCount(0);
    open();
    tapLevel(1);
    driver.wait(1.1);
    EXPECT_TRUE(shows("You're out of Lives"));
    // This tap hits the screen that covers the map. Afterwards the hero must still be at place 1,
    // where the first ride took him.
    tapLevel(3);
    driver.tap("Home");
    driver.wait(0.3);
    EXPECT_FALSE(shows("You're out of Lives"));
    EXPECT_EQ(GVStorage::getMoxPositionOnMapLevel(), 1);

    GVStorage::updateLivesCount(1);
    tapLevel(1);
    EXPECT_TRUE(shows("Loading..."));
}

TEST_F(MapRideTest, ALevelThatCannotOpenLeavesTheMapUsable)
{
    // With no level in the table the card comes up and nothing follows. It has to leave again, and
    // the second tap shows that the map still listens.
    sceneTable().levels.clear();
    open();
    tapLevel(1);
    driver.wait(2.5);
    EXPECT_FALSE(topOverlay());
    tapLevel(1);
    EXPECT_TRUE(shows("Loading..."));
}

TEST_F(MapRideTest, AFlickOfNoTimeComesToRestOnTheMap)
{
    open();
    driver.press({400, 700});
    driver.drag({400, 10});
    // No step runs between press and release, so the flick takes no time at all. Its speed has to
    // be limited, or the distance would have no bound.
    driver.release({400, 10});
    driver.steps(1);
    const float before = stage().scene()->position().y;
    driver.steps(1);
    const float after = stage().scene()->position().y;
    EXPECT_LT(after, before);
    driver.wait(5);
    const float end = stage().scene()->position().y;
    EXPECT_NEAR(end, -690 - 2500, 10) << "the drag, and the way from ten window heights a second to rest";
    driver.wait(1);
    EXPECT_EQ(stage().scene()->position().y, end);

    // A finger that pushes past the end has to come back first.
    for (int i = 0; i < 20; ++i)
        scroll(10, 700);
    EXPECT_EQ(stage().scene()->position().y, 0);
    driver.press({400, 100});
    // The finger started at 100 and pushes 300 too far. On its way back the map must wait until it
    // passes 100 again, so 50 gives -50.
    for (const float y : {400.0f, 300.0f, 101.0f}) {
        driver.drag({400, y});
        driver.steps(1);
        EXPECT_EQ(stage().scene()->position().y, 0);
    }
    driver.drag({400, 50});
    driver.steps(1);
    EXPECT_EQ(stage().scene()->position().y, -50);
}

TEST_F(MapRideTest, OnlyTheLastFingerScrolls)
{
    open();
    driver.press({400, 700});
    driver.drag({400, 300});
    driver.steps(1);
    const float before = stage().scene()->position().y;
    driver.press({900, 100}, 1);
    // The first finger lost the map when the second came down. Neither its movement nor its
    // release may scroll or start a glide.
    driver.drag({400, 310});
    driver.steps(1);
    driver.release({400, 310});
    driver.steps(1);
    EXPECT_EQ(stage().scene()->position().y, before);
    driver.drag({900, 90}, 1);
    driver.steps(1);
    EXPECT_EQ(stage().scene()->position().y, before - 10);
}

TEST_F(MapRideTest, TheWayBackIsOpenDuringARideAndUnderTheLoadingCard)
{
    unlock(3);
    // The ride from 1 to 3 takes two seconds: 0.5 falls within it, and 2.5 falls under the card
    // before the level opens. There the key takes back the start and stays on the map.
    const struct { const char* name; double seconds; std::function<void()> goBack; const char* scene; } cases[] = {
        {"Back on the ride", 0.5, [this] { driver.tap(Vec2{50, 690}); }, "GVMainMenu"},
        {"the key on the ride", 0.5, [this] { driver.pressBack(); }, "GVMainMenu"},
        {"the key under the card", 2.5, [this] { driver.pressBack(); }, "GVMainMenuMap"},
    };
    for (const auto& [name, seconds, goBack, scene] : cases) {
        GVStorage::setMoxPositionOnMapLevel(1);
        open();
        tapLevel(3);
        driver.wait(seconds);
        goBack();
        // Longer than the level would have needed to open, so a start that was not cancelled would
        // show up in the scene's name.
        driver.wait(3);
        EXPECT_EQ(desktop::className(stage().scene()), scene) << name;
        EXPECT_FALSE(shows("Loading...")) << name;
    }
}

TEST_F(MapRideTest, TheCameraStaysOnTheHeroToTheEndOfALongFlight)
{
    unlock(30);
    GVStorage::setMoxPositionOnMapLevel(3);
    GVStorage::setAutoMoveToNextLevel(levels()[29]->levelId, true);
    // The pause and the two seconds of flight are just over by now, so the camera has no time left
    // to catch up.
    open(4);
    EXPECT_NEAR(placeInWindow(button(30)).y, stage().windowSize().height / 2, 0.5);
}

}
