#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// One music track and any number of effects. Files that cannot be played are logged and silent.
/// Without an open device all is silent, and nothing else changes.
class Sound {
public:
    Sound();
    ~Sound();

    void playMusic(const std::string& file, bool loops);    ///< replaces the running track
    void stopMusic();
    void pauseMusic();
    void resumeMusic();                         ///< only what was paused
    bool isMusicPaused() const { return paused; }
    std::string music() const;                  ///< the file last played, or empty once it was stopped

    /// Pan from -1 (left) to 1 (right), gain up to 1. Of the same effect only a few are heard at once.
    void playEffect(const std::string& file, bool loops = false, float pitch = 1, float pan = 0, float gain = 1);
    void stopEffects();
    void preload(const std::string& file);      ///< an effect
    void unload(const std::string& file);
    void unloadSilentEffects();
    int loadedEffects() const;                  ///< for leak tests; none without a device

    std::vector<std::string> takeEffects();     ///< the effects started since it was last asked (tests)

    // For the platform that wants to be heard
    void openDevice();                          ///< logs when there is none
    void closeDevice();

private:
    class Device;

    std::string track;
    bool paused = false;
    std::deque<std::string> started;
    std::unique_ptr<Device> device;
};

Sound& sound();

}
