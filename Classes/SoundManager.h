#pragma once

#include <string>

/// Plays whatever the player's switches say. GVSoundManager is the one to use.
class SoundManager {
public:
    static SoundManager* sharedSoundManager();
    SoundManager() { init(); }
    bool init();

    void playBackground(const std::string& file);
    void pauseBackground();
    void resumeBackground();
    void stopBackground();
    void playSoundEffect(const std::string& file);
    void stopAllEffects();
};
