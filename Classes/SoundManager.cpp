#include "SoundManager.h"

#include "Game.h"
#include "OnlyOne.h"

SoundManager* SoundManager::sharedSoundManager()
{
    return onlyOne<SoundManager>();
}

bool SoundManager::init()
{
    for (const char* file : {"Level10-BGM.mp3", "music_win.mp3", "Level10-SFX-BirdFly.mp3", "Level10-SFX-BirdSound.mp3",
                             "brain_pickup_2.mp3", "Level10-SFX-HitSound.mp3", "Level10-SFX-DrownSound.mp3"})
        sound().preload(file);
    return true;
}

void SoundManager::playBackground(const std::string& file) { sound().playMusic(file, true); }
void SoundManager::pauseBackground() { sound().pauseMusic(); }
void SoundManager::resumeBackground() { sound().resumeMusic(); }
void SoundManager::stopBackground() { sound().stopMusic(); }
void SoundManager::playSoundEffect(const std::string& file) { sound().playEffect(file); }
void SoundManager::stopAllEffects() { sound().stopEffects(); }
