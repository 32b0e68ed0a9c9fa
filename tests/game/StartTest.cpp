/*
 * Checks what follows what from the start of the program: intro, title, map, levels and films, and
 * what a run leaves behind for the next one. The game's scenes are replaced by empty ones with a
 * name, so a test sees from the name alone where the scene manager has led. Runs that end without
 * warning are played through the driver, and a launch after them works on the settings they
 * stored.
 */
#include "GVLevel.h"
#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "GVStorage.h"
#include "GameTest.h"
#include "SceneTable.h"
#include "VideoScene.h"
#include "tests/engine/Loudspeaker.h"
#include "tests/engine/TemporaryFolder.h"

namespace {

// Counts the named scenes made, so that a change of scene carried out twice is noticed even though
// the name would be the same.
int scenesMade = 0;

/// A scene known by its name, in place of one of the game's own.
std::function<Scene*()> named(const char* name)
{
    return [=] {
        ++scenesMade;
        auto* scene = Scene::create();
        scene->setName(name);
        return scene;
    };
}

class StartTest : public GameTest {
protected:
    // The scene manager looks up its scenes in this table, so it must be filled before a test goes
    // anywhere. Levels are found by number and may have gaps.
    StartTest() { sceneTable() = {named("title"), named("map"), {{1, named("level 1")}, {82, named("level 82")}, {999, named("bonus level")}}}; }
    static std::string scene() { return stage().scene() ? stage().scene()->name() : ""; }
};

TEST_F(StartTest, TheFirstRunPlaysTheIntroAndLaterOnesDoNot)
{
    EXPECT_TRUE(driver.playUntilKilled([this] {
        EXPECT_EQ(scene(), "");
        // Nobody touches anything, so the film has to end by itself and lead on.
        driver.wait(60);
        EXPECT_EQ(scene(), "title");
        // A failed check inside the run makes it return false, so the check around it fails as
        // well.
        return !HasFailure();
    }));
    driver.launch();
    EXPECT_EQ(scene(), "title");
}

TEST_F(StartTest, EveryVideoCanBeSkippedOnceAndLeadsOn)
{
    const struct { void (*play)(bool); const char* seen; const char* next; } cases[] = {
        {GVSceneManager::playIntroVideo, "IntroVideoPlayed", "title"},
        {GVSceneManager::playRealizationVideo, "MapVideoPlayed", "map"},
        {GVSceneManager::playBonusVideo, "BonusVideoPlayed", "bonus level"},
    };
    for (const auto& [play, seen, next] : cases)
        for (const bool byButton : {true, false}) {
            settings().set(seen, false);
            scenesMade = 0;
            play(false);
            // A tap on the picture alone must not end the film; its scene has no name, so an empty
            // one means that it is still on stage.
            driver.tap(Vec2{100, 100});
            EXPECT_EQ(scene(), "");
            if (byButton)
                driver.tap("Skip");
            else
                driver.pressBack();
            // A second key press straight after the skip must not lead on again, which would make
            // a second scene.
            driver.pressBack();
            driver.steps(1);
            EXPECT_EQ(scene(), next);
            EXPECT_EQ(scenesMade, 1);
            EXPECT_TRUE(settings().boolean(seen));
        }
}

TEST_F(StartTest, AVideoOfNoKnownTypeLeadsNowhere)
{
    for (const int type : {0, 4}) {
        auto* video = VideoScene::create();
        video->playVideo(static_cast<VideoType>(type));
        GVSceneManager::goToScene(video);
        driver.pressBack();
        driver.wait(1);
        EXPECT_EQ(scenesMade, 0);
        // With no known film there is nothing to mark as seen, and the key finds no scene to lead
        // to.
        EXPECT_FALSE(GVStorage::getMenuVideoPlayed() || GVStorage::getMapVideoPlayed() || GVStorage::getBonusVideoPlayed());
    }
}

TEST_F(StartTest, AFilmThatNoSceneFollowsLeadsToTheMap)
{
    // Takes away the scene that would follow the bonus film, so the map has to step in.
    sceneTable().levels.erase(999);
    GVSceneManager::playBonusVideo(false);
    driver.pressBack();
    driver.wait(0.2);
    EXPECT_EQ(scene(), "map");
}

TEST_F(StartTest, TheBonusVideoHasItsMusicWhateverTheSwitchSays)
{
    GVStorage::setMusicOption(false);
    GVSceneManager::playBonusVideo(false);
    EXPECT_EQ(sound().music(), "music_realization.mp3");
}

TEST_F(StartTest, ARunThatEndsInTheBackgroundOfALevelCostsALife)
{
    // A real level is needed here, as an empty scene would not note that it was left.
    sceneTable().levels[1] = [] { return make<GVLevel>(); };
    const auto leaveInside = [this](bool levelActive, bool comesBack) {
        return driver.playUntilKilled([=, this] {
            GVSceneManager::goToGameScene(1);
            driver.steps(1);
            // Either enters the level again or leaves it for the map, so that a run can end with
            // or without a level on stage.
            levelActive ? GVSceneManager::goToGameScene(1) : GVSceneManager::goToMainMenu();
            driver.steps(1);
            driver.wait(0.5);
            // Without a Play button the level has not come up, and the run counts as failed.
            if (levelActive && !driver.tap("Play"))
                return false;
            driver.wait(0.5);
            driver.enterBackground();
            if (comesBack)
                driver.enterForeground();
            return true;
        });
    };
    EXPECT_TRUE(leaveInside(false, false));
    EXPECT_TRUE(leaveInside(true, true));
    // Only this run ends in the background with a level on stage. The life is not taken at once
    // but by the next launch, 5 to 4, and the launch after that must not charge it again.
    EXPECT_TRUE(leaveInside(true, false));
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 5);
    driver.launch();
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 4);
    driver.launch();
    EXPECT_EQ(GVStorage::getTotalRemainingLives(), 4) << "a second time for the same run";
}

TEST_F(StartTest, NothingMovesInTheBackground)
{
    // With the intro marked as seen, the launch goes to the title and not to the film.
    GVStorage::setMenuVideoPlayed(true);
    driver.launch();
    const TemporaryFolder folder;
    {
        Loudspeaker speaker(folder / "speaker");
        sound().openDevice();
        sound().playMusic("Common-BGM-sample2.mp3", true);
        const auto hearsMusic = [&] {
            speaker.listen(1);
            return speaker.heard()[0].goesOn;
        };
        EXPECT_TRUE(hearsMusic());
        driver.enterBackground();
        EXPECT_TRUE(stage().isHalted());
        EXPECT_FALSE(hearsMusic());
        driver.enterForeground();
        EXPECT_FALSE(stage().isHalted());
        EXPECT_TRUE(hearsMusic());
    }
    sound().closeDevice();
}

TEST_F(StartTest, OnlyKnownLevelsAreEntered)
{
    GVSceneManager::goToMainMenu();
    // None of these numbers is in the table; like the null scene below, they must leave the map
    // where it is.
    for (const int type : {0, 81, 85, 998, 1000})
        GVSceneManager::goToGameScene(type);
    GVSceneManager::goToScene(nullptr);
    EXPECT_EQ(scene(), "map");
    // It has no record, and must not write into that of level 1.
    GVSingleton::getInstance()->setCurrentLevelId(1);
    GVSceneManager::goToGameScene(82);
    EXPECT_EQ(scene(), "level 82");
    // Level 1 was made current first, so that its record would show up here if level 82 failed to
    // replace it; the id 0 belongs to no level's record.
    EXPECT_EQ(GVSingleton::getInstance()->currentLevelData()->getLevelId(), 0);
}

}
