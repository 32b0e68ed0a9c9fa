/*
 * Puts the player's music and sound switches in front of the sound engine. Starting, pausing and
 * resuming read the switch from GVStorage at each call, while stopping does not. The named sounds
 * all go through playSoundEffect, and so obey the sound switch.
 */
#include "GVSoundManager.h"

#include "GVStorage.h"
#include "OnlyOne.h"

GVSoundManager* GVSoundManager::getInstance()
{
    return onlyOne<GVSoundManager>();
}

void GVSoundManager::playBackground(const std::string& file)
{
    // The old track stops even when music is off. The new file is not remembered in that case, so
    // a later resume cannot start it.
    stopBackground();
    if (GVStorage::getMusicOption())
        sound().playMusic(file, true);
}

void GVSoundManager::stopBackground()
{
    // No switch is checked: GVStorage saves the switch as off before it calls this, and a check
    // would then leave the music playing.
    sound().stopMusic();
}

void GVSoundManager::pauseBackground()
{
    if (GVStorage::getMusicOption())
        sound().pauseMusic();
}

void GVSoundManager::resumeBackground()
{
    if (GVStorage::getMusicOption())
        sound().resumeMusic();
}

void GVSoundManager::playSoundEffect(const std::string& file, bool loop)
{
    if (GVStorage::getSoundOption())
        sound().playEffect(file, loop);
}

void GVSoundManager::stopAllEffects()
{
    sound().stopEffects();
}

void GVSoundManager::playButtonClickSound()
{
    playSoundEffect("Common-SFX-buttonclick.wav");
}

void GVSoundManager::playBrainCollectedSound()
{
    playSoundEffect("Common-SFX-brain_pickup.wav");
}

void GVSoundManager::playHitObstacleSound()
{
    playSoundEffect("Common-SFX-hitobstacle.wav");
}

void GVSoundManager::playLevelWonSound(const std::string& jingle)
{
    stopBackground();
    stopAllEffects();
    // The jingle comes last, as stopAllEffects would cut it off too.
    playSoundEffect(jingle);
}

void GVSoundManager::playLevelLostSound()
{
    stopBackground();
    stopAllEffects();
    playHitObstacleSound();
}

void GVSoundManager::playMenuMapBackground(int area)
{
    // For other areas the call returns before playBackground, so the music that plays goes on.
    if (area >= 1 && area <= 5)
        playBackground("");
}

void GVSoundManager::playMainMenuBackground()
{
    playBackground("");
}
