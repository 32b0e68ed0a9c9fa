/*
 * Carries a running level and the music across a trip to the background. Leaving stores whether a
 * level is active, and returning clears that flag. If the process ends in between, the next launch
 * finds it still set and takes one life.
 */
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
    // The game ended in the background, with a run at stake.
    if (GVStorage::getLevelActive()) {
        LifeManager::getInstance()->incrementLife(-1);
        GVStorage::setLevelActive(false);
    }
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
    // Only a pause made here sets musicWaits, so music that a level had paused stays silent on
    // return.
    if (sound().isMusicPaused())                // by a level, or in the background already
        return;
    sound().pauseMusic();
    musicWaits = true;
}

void AppDelegate::enteredForeground()
{
    GVStorage::setLevelActive(false);
    stage().proceed();
    if (std::exchange(musicWaits, false))
        sound().resumeMusic();
}

AppDelegate& appDelegate()
{
    static AppDelegate delegate;
    return delegate;
}
