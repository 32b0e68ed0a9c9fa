#pragma once

#include "Game.h"

/// The one place that changes the scene. Where no new scene can be made, the old one stays.
class GVSceneManager {
public:
    static void goToScene(Scene* scene);
    static void goToMenuMap();                  ///< the title screen
    static void goToMainMenu();                 ///< the level map
    static void goToGameScene(int levelType);
    static void goToLevelWithoutType(const std::function<Scene*()>& create);    ///< it has no record, and writes none

    // The story's videos. They can always be skipped, whatever the flag says.
    static void playIntroVideo(bool skippable);
    static void playRealizationVideo(bool skippable);
    static void playBonusVideo(bool skippable);
};
