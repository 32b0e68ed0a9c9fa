#pragma once

#include "engine/video/FilmStream.h"

extern "C" {
#include <libswresample/swresample.h>
}

#include <cstdint>
#include <mutex>
#include <vector>

namespace engine {

/// Plays a film's sound through the open device, in time with the steps: it waits while they stand still
/// and leaves out what they have passed.
class FilmSound {
public:
    /// Null when there is no device, or nothing to hear.
    static std::unique_ptr<FilmSound> open(const std::string& path);
    explicit FilmSound(const std::string& path) : stream(path, AVMEDIA_TYPE_AUDIO) {}
    ~FilmSound();
    FilmSound(const FilmSound&) = delete;

    void follow(double seconds);                ///< how far the film is; decodes a little ahead

private:
    struct Free { void operator()(SwrContext* context) const { swr_free(&context); } };

    static void mix(void* self, uint8_t* output, int bytes);
    void mix(uint8_t* output, size_t samples);
    void drop(size_t samples);

    FilmStream stream;
    std::unique_ptr<SwrContext, Free> converter{swr_alloc()};
    std::mutex lock;                            ///< for what follows, which the device's thread reads
    std::vector<int16_t> ahead;                 ///< left and right in turn
    double heard = 0;                           ///< seconds of the film
    double wanted = 0;
    bool waits = false;
};

}
