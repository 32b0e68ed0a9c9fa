/*
 * Checks what the map does on its own when it opens: the ride after a win, boxes, the bonus
 * level's lock, the buttons' looks and the veils over locked areas. The tests write progress into
 * GVStorage, open the map with MapTest's helpers, let time pass and compare the screen with the
 * storage. Places count from 1 along the way, while level ids differ: place 2 is the bonus level
 * 999 and place 3 is level 2. News is consumed by the map, so a test that loops has to store it
 * again before it opens the map.
 */
#include "LifeManager.h"
#include "MapTest.h"
#include "tests/engine/TemporaryFolder.h"

#include <pugixml.hpp>

namespace {

class MapNewsTest : public MapTest {
protected:
    /// The hero has just won this level, his first time there.
    void win(int place)
    {
        // Places start at 1 and the levels array at 0, hence the - 1 below.
        unlock(place);
        const int level = levels()[place - 1]->levelId;
        GVStorage::setMoxPositionOnMapLevel(place);
        GVStorage::updateNewCoinsForLevel(50, level);
        GVStorage::updateNumBrainsForLevel(2, level);
        GVStorage::setRecentCollectedBrainsLevel(level, true);
        // Clears what an earlier round may have left, before unlockNextLevel opens the level after
        // this one.
        GVStorage::setRecentUnlockedLevel(0, false);
        GVStorage::unlockNextLevel(level);
    }
    // Holds only for rides between places 3 and 4, which is where win(3) leads.
    static bool isRiding() { return heroPlace() != placeOnMap(3) && heroPlace() != placeOnMap(4); }
};

// The news runs in stages, and the waits add up: at 0.1 seconds the brains are taken from storage,
// by 0.6 the unlocked level is too, at 1.9 the hero still stands, at 2.2 he is on his way and at
// 3.2 he has arrived.
TEST_F(MapNewsTest, AfterAWinTheHeroRidesOn)
{
    win(3);
    open(0.1);
    EXPECT_EQ(GVStorage::getRecentCollectedBrainsLevel(), 0);
    EXPECT_EQ(GVStorage::getRecentUnlockedLevel(), levels()[3]->levelId);
    driver.wait(0.5);
    EXPECT_EQ(GVStorage::getRecentUnlockedLevel(), 0) << "the brains have arrived, the button opens";
    driver.wait(1.3);
    // A tap shortly before the ride must not send him elsewhere; he still heads for place 4
    // afterwards.
    tapLevel(1);
    EXPECT_EQ(heroPlace(), placeOnMap(3));
    driver.wait(0.3);
    EXPECT_TRUE(isRiding());
    driver.wait(1);
    EXPECT_EQ(heroPlace(), placeOnMap(4));
    // A ride that the map starts ends without opening the level. As the hero now stands there, the
    // tap below shows the card without another ride.
    EXPECT_FALSE(shows("Loading..."));
    EXPECT_EQ(GVStorage::getMoxPositionOnMapLevel(), 4);
    EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 0);
    tapLevel(4);
    EXPECT_TRUE(shows("Loading..."));
}

TEST_F(MapNewsTest, TheRideWaitsForABoxAndForTheLivesShopButNotForTheShop)
{
    GVStorage::setShopActivation(true);
    GVStorage::setLivesShopActivation(true);
    // The box comes up by itself, so its cover does nothing. The last column tells whether the
    // ride is put off until the map is free or given up.
    const struct { const char* name; std::function<void()> cover, uncover; bool ridesOn; } cases[] = {
        {"box", [] {}, [this] { driver.tap("Ok"); }, true},
        {"lives shop", [this] { driver.tap(plusButton); }, [this] { driver.tap("Home"); }, true},
        {"shop", [this] { driver.tap(shopButton); }, [this] { driver.tap(shopButton); }, false},
    };
    for (const auto& [name, cover, uncover, ridesOn] : cases) {
        win(3);
        const bool greets = std::string(name) == "box";
        if (greets)
            unlock(lastPlace());
        // Keeps the greeting away in the rounds that open a shop, and lets it appear in the one
        // about the box.
        GVStorage::setBlockViewCongrats(!greets);
        open(0.5);
        cover();
        // Longer than the two seconds or so after which the ride would begin on a free map.
        driver.wait(3);
        EXPECT_TRUE(topOverlay()) << name;
        EXPECT_EQ(heroPlace(), placeOnMap(3)) << name;
        // With the shop open the new place is stored at once although the hero stays where he is.
        // The other two leave the storage alone until he rides.
        EXPECT_EQ(GVStorage::getMoxPositionOnMapLevel(), ridesOn ? 3 : 4) << name;
        uncover();
        driver.wait(1.5);
        EXPECT_FALSE(topOverlay()) << name;
        EXPECT_EQ(heroPlace(), placeOnMap(ridesOn ? 4 : 3)) << name;
        EXPECT_EQ(GVStorage::getMoxPositionOnMapLevel(), 4) << name;
        tapLevel(4);
        // After the shop he still has to ride from 3 to 4, which takes one second. In the other
        // rounds he is there already.
        driver.wait(1.1);
        EXPECT_TRUE(shows("Loading...")) << name;
    }
}

// Opening and closing a shop right after the win ends the wait for the ride, so a tap counts at
// once. Compare the tap that is ignored in AfterAWinTheHeroRidesOn.
TEST_F(MapNewsTest, AfterAnEarlyVisitToAShopALevelOpensAtOnce)
{
    GVStorage::setShopActivation(true);
    GVStorage::setLivesShopActivation(true);
    const std::function<void()> visits[] = {
        [this] { driver.tap(shopButton); driver.tap(shopButton); },
        [this] { driver.tap(plusButton); driver.tap("Home"); },
    };
    for (const auto& visit : visits) {
        win(3);
        open(0.2);
        visit();
        driver.wait(0.3);
        tapLevel(1);
        // From place 3 to place 1 is a ride of two seconds.
        driver.wait(2.1);
        EXPECT_TRUE(shows("Loading..."));
        EXPECT_EQ(heroPlace(), placeOnMap(1));
        EXPECT_EQ(GVStorage::getAutoMoveToLevel(), 0) << "he would ride off after this level";
    }
}

TEST_F(MapNewsTest, TheTouchThatClosesABoxOpensNoLevelBelow)
{
    unlock(20);
    // He stands at the very level that lies under the Ok, so a tap that got through would show the
    // loading card without a ride. The last tap proves that.
    GVStorage::setMoxPositionOnMapLevel(6);
    GVStorage::setLevelLock(999, true);
    GVStorage::setBonusLevelLockStartTime(GVStorage::currentTime());
    open();
    // The bonus level is in sight, and level 6 lies where the box has its Ok.
    scroll(placeInWindow(button(6)).y, 275);
    driver.tap(placeInWindow(button(2)));
    ASSERT_TRUE(shows("You Can Play Next"));
    // Measured after the scroll, and used for both taps, so the only difference between them is
    // the box.
    const Vec2 ok = placeInWindow(button(6));
    driver.tap(ok);
    driver.wait(1);
    EXPECT_FALSE(shows("You Can Play Next"));
    EXPECT_FALSE(shows("Loading..."));
    driver.tap(ok);
    driver.wait(0.1);
    EXPECT_TRUE(shows("Loading..."));
}

TEST_F(MapNewsTest, ATapOnAButtonOpensNoLevelBelow)
{
    GVStorage::setShopActivation(true);
    GVStorage::setLivesShopActivation(true);
    GVStorage::setMoxPositionOnMapLevel(1);
    const auto livesShopHome = [this] {
        driver.tap(plusButton);
        const Node* home = desktop::nodeWithText("Home");
        return home->parent()->pointToWorld(home->boundingBox().center());
    };
    // These are functions because some places exist only after the map is open, and two of them
    // first have to open a shop.
    const struct { const char* name; std::function<Vec2()> place; } cases[] = {
        {"back", [] { return Vec2{50, 690}; }},
        {"film", [] { return Vec2{50, 50}; }},
        {"shop", [] { return shopButton; }},
        {"plus", [] { return plusButton; }},
        {"the shop's cancel", [this] { driver.tap(shopButton); return shopButton; }},
        {"the lives shop's Home", livesShopHome},
    };
    for (const auto& [name, place] : cases) {
        open();
        const Vec2 point = place();
        // The window point is taken as a position without conversion, which fits only while the
        // first area lies unscrolled at the window's origin.
        button(1)->setPosition(point);
        // Empties the list, so the sounds of opening the map and the shop do not count below. One
        // effect then means that one button answered, not two.
        sound().takeEffects();
        // So short that it is over before another scene comes.
        driver.press(point);
        driver.release(point);
        driver.wait(0.3);
        EXPECT_EQ(sound().takeEffects().size(), 1u) << name;
        EXPECT_FALSE(shows("Loading...")) << name;
    }
}

TEST_F(MapNewsTest, AButtonShowsItsLevelsRecords)
{
    // 100 coins bring the star and 99 do not. A locked level with 100 coins looks green but shows
    // neither brains nor its number, and four brains fill no more than three places.
    const struct { bool locked; int coins, brains; const char* look; } cases[] = {
        {true, 0, 0, "GrayButton"},
        {true, 100, 3, "GreenButton LevelStar"},
        {false, 0, 0, "GreenButton BrainGray BrainGray BrainGray"},
        {false, 99, 1, "GreenButton BrainGreen brains BrainGreen BrainGreen"},
        {false, 100, 4, "GreenButton LevelStar BrainGreen brains BrainGreen brains BrainGreen brains"},
    };
    int level = 2;
    for (const auto& [locked, coins, brains, look] : cases) {
        GVStorage::setLevelLock(level, locked);
        GVStorage::updateNewCoinsForLevel(coins, level);
        GVStorage::updateNumBrainsForLevel(brains, level);
        open(0.1);
        std::string seen;
        // Returning false keeps the search going, so every sprite it visits adds its file name.
        // The part up to the first dash is cut off; without a dash, find() gives npos, npos + 1
        // wraps to 0 and the name stays whole.
        const auto note = [&](const Sprite* sprite) {
            const std::string file = std::filesystem::path(sprite->frame()->texture()->file()).stem();
            seen += ' ' + file.substr(file.find('-') + 1);
            return false;
        };
        // Level ids from 2 on lie one place further, because the bonus level sits at place 2.
        find<Sprite>(note, button(level + 1));
        EXPECT_EQ(seen.substr(1), look);
        EXPECT_EQ(shows(std::to_string(level)), !locked) << look;
        ++level;
    }
}

TEST_F(MapNewsTest, TheBonusLevelOpensAfterSixHours)
{
    // Six hours are 21600 seconds. A zero here stores a start time of zero, meaning that no
    // countdown runs, and the level stays locked.
    const struct { double secondsAgo; bool locked; } cases[] = {{0, true}, {21599, true}, {21602, false}};
    for (const auto& [secondsAgo, locked] : cases) {
        GVStorage::setLevelLock(999, true);
        GVStorage::setBonusLevelLockStartTime(secondsAgo == 0 ? 0 : GVStorage::currentTime() - secondsAgo);
        driver.goToMap();
        EXPECT_EQ(GVStorage::isLevelLocked(999), locked) << secondsAgo;
    }
    // While the map is on screen, with and without the countdown.
    for (const bool isAsking : {false, true}) {
        GVStorage::setLevelLock(999, true);
        GVStorage::setBonusLevelLockStartTime(GVStorage::currentTime());
        // A coin in level 1 counts as a win; without one, the tap would bring the box that asks
        // for it instead of the countdown.
        GVStorage::updateNewCoinsForLevel(1, 1);
        GVStorage::setMoxPositionOnMapLevel(0);
        open();
        if (isAsking)
            tapLevel(2);
        // 21590 and 1 stay below 21600; the ten seconds that follow cross it, with the map on
        // screen the whole time.
        driver.later(21590);
        driver.wait(1);
        EXPECT_TRUE(GVStorage::isLevelLocked(999));
        EXPECT_EQ(topOverlay() != nullptr, isAsking);
        driver.wait(10);
        EXPECT_FALSE(GVStorage::isLevelLocked(999));
        // The countdown box has to close by itself once the level opens, and the opening must not
        // be stored as news.
        EXPECT_FALSE(topOverlay());
        EXPECT_EQ(GVStorage::getRecentUnlockedLevel(), 0);
        tapLevel(2);
        driver.wait(2.1);
        EXPECT_TRUE(shows("Loading..."));
    }
    // Playing it locks it again.
    driver.wait(1.2);
    EXPECT_TRUE(isInLevel());
    EXPECT_TRUE(GVStorage::isLevelLocked(999));
    EXPECT_NEAR(GVStorage::getBonusLevelLockStartTime(), GVStorage::currentTime(), 1);
}

TEST_F(MapNewsTest, ABonusLevelThatWasCutShortLeavesTheWayOnOpen)
{
    GVStorage::setBonusLevelLockStartTime(GVStorage::currentTime());
    open();
    EXPECT_TRUE(GVStorage::isLevelLocked(2)) << "level 1 isn't won";
    GVStorage::updateNewCoinsForLevel(1, 1);
    // He stands on the bonus level with level 1 won, but level 2 was not unlocked from there.
    // Opening the map has to make up for it and send him on to place 3.
    GVStorage::setMoxPositionOnMapLevel(2);
    open(3);
    EXPECT_TRUE(shows("2"));
    EXPECT_EQ(heroPlace(), placeOnMap(3));
    EXPECT_TRUE(GVStorage::isLevelLocked(999));
}

TEST_F(MapNewsTest, TheBonusLevelHasToBeEarned)
{
    open();
    tapLevel(2);
    EXPECT_TRUE(shows("First Win Collecting Drops Level"));
    // The key must neither close the box nor leave the map below it.
    driver.pressBack();
    driver.steps(1);
    EXPECT_TRUE(shows("Bonus Level Locked")) << "nothing beneath the box answers the back key";
    driver.tap("Ok");
    driver.wait(1);
    GVStorage::updateNewCoinsForLevel(1, 1);
    tapLevel(2);
    driver.wait(2.1);
    EXPECT_TRUE(shows("Loading..."));
}

TEST_F(MapNewsTest, AllLevelsAreCelebratedOnce)
{
    unlock(lastPlace());
    // The greeting comes although the bonus level is locked. It is missing on the first of three
    // visits, appears on the second and does not return on the third.
    GVStorage::setLevelLock(999, true);
    GVStorage::setShowAllLevelsUnlockGreeting(false);
    open();
    EXPECT_FALSE(shows("Congratulations"));
    open();
    EXPECT_TRUE(shows("Congratulations"));
    open();
    EXPECT_FALSE(shows("Congratulations"));
}

TEST_F(MapNewsTest, LockedAreasLieUnderTheirVeil)
{
    // One word for each area. The area after the last open one lies in fog and those beyond it
    // under a veil: with 13 places open, two areas are clear and the third has the fog.
    const struct { int open; std::string veils; } cases[] = {
        {1, "- fog veil veil veil"}, {13, "- - fog veil veil"}, {36, "- - - - fog"}, {lastPlace(), "- - - - -"}};
    for (const auto& [count, veils] : cases) {
        unlock(count);
        open(0.1);
        std::string seen;
        // The first place of each of the five areas.
        for (int place : {1, 13, 21, 29, 37}) {
            const Node* area = button(place)->parent();
            const auto* map = find<TiledMap>([](const TiledMap*) { return true; }, const_cast<Node*>(area));
            const auto isShown = [&](const char* layer) { return map->layer(layer) && map->layer(layer)->isVisible(); };
            EXPECT_EQ(isShown("blurredAreaPart2"), !button(place)->isVisible());
            // Both layers at once would be wrong, and the word chosen below could not show it,
            // because it asks for the fog first.
            EXPECT_FALSE(isShown("blurBlend") && isShown("blurredAreaPart1"));
            seen += (seen.empty() ? "" : " ") + std::string(isShown("blurBlend") ? "fog" : isShown("blurredAreaPart1") ? "veil" : "-");
        }
        EXPECT_EQ(seen, veils);
    }
}

TEST_F(MapNewsTest, WhereTheLevelsEndNewOnesAreAnnounced)
{
    // A package whose last levels stand in the lower half of the fourth area.
    const TemporaryFolder folder;
    // Reads the map through the game's own files and writes the edited copy under the same name
    // into the folder, so the copy can stand in for it once the folder is searched first.
    const auto change = [&](const char* map, void (*edit)(pugi::xml_node levels)) {
        pugi::xml_document file;
        file.load_string(files().read(map).c_str());
        edit(file.child("map").child("objectgroup"));
        file.save_file((folder / map).c_str());
    };
    change("MenuMap-Area4.tmx", [](pugi::xml_node levels) {
        for (pugi::xml_node level : levels)
            level.attribute("y").set_value(1200);
    });
    change("MenuMap-Area5.tmx", [](pugi::xml_node levels) { levels.remove_children(); });
    unlock(36);
    GVStorage::setMoxPositionOnMapLevel(40);
    // The same progress with the unedited maps, as a control: place 40 exists there and nothing is
    // announced.
    open(0.1);
    EXPECT_FALSE(shows("New Levels Comming Soon"));

    files().searchFirst(folder / "");
    open(0.1);
    EXPECT_TRUE(shows("New Levels Comming Soon"));
    // The stored place 40 is gone in this package, so the hero falls back to the start, which lies
    // below place 1.
    EXPECT_FALSE(button(40));
    EXPECT_LT(heroPlace().y, placeOnMap(1).y);
}

}
