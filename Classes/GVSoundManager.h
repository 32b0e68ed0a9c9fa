#pragma once

#include <string>

/// Music and sound effects, as far as the player's two switches let them through.
class GVSoundManager {
public:
    static constexpr const char* usualWinJingle = "Common-SFX-music_win.wav";

    static GVSoundManager* getInstance();
    bool init() { return true; }

    void playBackground(const std::string& file);   ///< in a loop, in place of what plays
    void stopBackground();
    void pauseBackground();
    void resumeBackground();

    void playSoundEffect(const std::string& file, bool loop = false);
    void stopAllEffects();

    void playButtonClickSound();
    void playBrainCollectedSound();
    void playHitObstacleSound();
    // These two silence everything else.
    void playLevelWonSound(const std::string& jingle = usualWinJingle);
    void playLevelLostSound();

    void playMenuMapBackground(int area);
    void playMainMenuBackground();
};
