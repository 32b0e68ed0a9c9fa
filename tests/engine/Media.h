#pragma once

#include <string>

/// Writes a tone as the kind of file that the name tells (.wav, .mp3, .ogg, .flac), or with pictures as a film (.mp4, .mov):
/// 64 by 32 pixels, 10 a second, red in its first half and blue in its second.
void writeMedia(const std::string& path, double seconds, double hertz, bool pictures = false);
