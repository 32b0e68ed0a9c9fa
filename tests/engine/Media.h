#pragma once

#include <array>
#include <string>

/// Writes a tone as the kind of file that the name tells (.wav, .mp3, .ogg), or with pictures as a film (.mp4):
/// 64 by 32 pixels, 10 a second, red in its first half and blue in its second.
void writeMedia(const std::string& path, double seconds, double hertz, bool pictures = false);

/// From now on the sound device writes what it plays to this file, many times faster than one would hear it.
void recordSound(const std::string& path);
/// Returns when the device has played that much more.
void waitForSound(const std::string& path, double seconds);

/// One side of what a device has played.
struct Heard {
    double seconds = 0;                         ///< without the silence
    double hertz = 0;
    double loudness = 0;                        ///< 1 at most
    bool goesOn = false;                        ///< sounds in the last half second, too
};
std::array<Heard, 2> listen(const std::string& path);
