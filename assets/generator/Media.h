#pragma once

#include "Painter.h"

#include <functional>
#include <string>
#include <vector>

constexpr int soundRate = 44100;

/// Writes a picture as PNG, or as JPEG when the name ends with ".jpg".
void savePicture(cairo_surface_t* surface, const std::string& file);
/// Writes mono samples from -1 to 1 as MP3, or as WAV when the name ends with ".wav".
void saveSound(const std::vector<float>& samples, const std::string& file);
/// Writes a film of `count` pictures that `picture` draws.
void saveVideo(int width, int height, int framesPerSecond, int count, const std::function<Surface(int)>& picture, const std::string& file);
