/*
 * Routes scene changes through goToScene, which hands the new scene to the stage. The scenes come
 * from functions in the scene table, from a function passed by the caller, or from the video
 * helper. The level routes also look after the current level in GVSingleton, since that decides
 * whose record a scene sees.
 */
#include "GVSceneManager.h"

#include "GVSingleton.h"
#include "SceneTable.h"
#include "VideoScene.h"

namespace {

// An empty function is a table entry without a scene: nothing is built and the present scene
// stays.
void goTo(const std::function<Scene*()>& create)
{
    if (create)
        GVSceneManager::goToScene(create());
}

void play(VideoType type, bool skippable)
{
    // The video and its skip button are set up before the scene is shown.
    VideoScene* scene = VideoScene::create();
    scene->playVideo(type);
    scene->setSkipButton(skippable);
    GVSceneManager::goToScene(scene);
}

}

void GVSceneManager::goToScene(Scene* scene)
{
    if (!scene)
        return;
    logLine("Inside GVSceneManager::goToScene");
    stage().show(scene);
}

void GVSceneManager::goToMenuMap()
{
    goTo(sceneTable().title);
}

void GVSceneManager::goToMainMenu()
{
    logLine("Inside GVSceneManager::goToMainMenu GVMainMenuMap");
    goTo(sceneTable().map);
}

void GVSceneManager::goToGameScene(int levelType)
{
    // An unknown type returns before the current level is touched. A known one is not selected
    // here either, so the caller has to do that beforehand.
    const auto entry = sceneTable().levels.find(levelType);
    if (entry == sceneTable().levels.end())
        return;
    // A level that the catalogue doesn't know must not write into another one's records.
    if (!GVSingleton::getInstance()->levelDataWithLevelId(levelType))
        GVSingleton::getInstance()->clearCurrentLevel();
    goTo(entry->second);
}

void GVSceneManager::goToLevelWithoutType(const std::function<Scene*()>& create)
{
    // Cleared before create runs, so that a scene reading the current level while it is being
    // built already finds none.
    GVSingleton::getInstance()->clearCurrentLevel();
    goTo(create);
}

void GVSceneManager::playIntroVideo(bool skippable)
{
    play(VideoIntro, skippable);
}

void GVSceneManager::playRealizationVideo(bool skippable)
{
    play(VideoRealization, skippable);
}

void GVSceneManager::playBonusVideo(bool skippable)
{
    play(VideoBonusLevel, skippable);
}
