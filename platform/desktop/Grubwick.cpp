/*
 * Connects the desktop platform to this game: theGame fills one Game with calls into the delegate,
 * the scene manager and the native callbacks, once, at its first call.
 */
#include "AppDelegate.h"
#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "NativeCallbacks.h"
#include "platform/desktop/Game.h"

const desktop::Game& desktop::theGame()
{
    static const Game game = {
        .application = []() -> Application& { return appDelegate(); },
        .goToLevel = [](int type) {
            GVSingleton::getInstance()->setCurrentLevelId(type);
            GVSceneManager::goToGameScene(type);
        },
        .goToMap = GVSceneManager::goToMainMenu,
        .goToTitle = GVSceneManager::goToMenuMap,
        .callbacks = nativeCallbacks(),
    };
    return game;
}
