#include "AppDelegate.h"

#include "GVSceneManager.h"
#include "GVSingleton.h"
#include "GVStorage.h"
#include "GVStoreManager.h"
#include "LifeManager.h"

bool AppDelegate::launched()
{
    GVStoreManager::getInstance()->init();
    GVStorage::initialize();
    // The game ended in the background, inside a level.
    if (GVStorage::getLevelActive())
        LifeManager::getInstance()->incrementLife(-1);
    if (GVStorage::getMenuVideoPlayed())
        GVSceneManager::goToMenuMap();
    else
        GVSceneManager::playIntroVideo(false);
    return true;
}

void AppDelegate::enteredBackground()
{
    GVStorage::setLevelActive(GVSingleton::getInstance()->levelActive);
    stage().halt();
    sound().pauseMusic();
}

void AppDelegate::enteredForeground()
{
    GVStorage::setLevelActive(false);
    stage().proceed();
    sound().resumeMusic();
}

AppDelegate& appDelegate()
{
    static AppDelegate delegate;
    return delegate;
}
