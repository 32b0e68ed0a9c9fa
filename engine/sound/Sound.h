#pragma once

#include <string>
#include <vector>

namespace engine {

/// One music track and any number of effects. Files that cannot be played are logged and silent.
class Sound {
public:
    void playMusic(const std::string& file, bool loops);    ///< replaces the running track
    void stopMusic();
    void pauseMusic();
    void resumeMusic();                         ///< only what was paused
    std::string music() const;                  ///< the file that plays or is paused, or empty

    int playEffect(const std::string& file, bool loops = false, float pitch = 1, float pan = 0, float gain = 1);
    void stopEffect(int effect);
    void stopEffects();
    void preload(const std::string& file);
    void unload(const std::string& file);

    std::vector<std::string> takeEffects();     ///< the effects started since it was last asked (tests)
};

Sound& sound();

}
