/*
 * Two threads share the decoded samples. The film's steps call follow, which says how far the film
 * is and decodes about half a second beyond that; SDL_mixer calls mix on the device's thread,
 * which adds those samples to the output. Both work on `ahead`, `heard` and `wanted` under the
 * lock, and comparing the last two keeps sound and film together.
 */
#include "engine/video/FilmSound.h"

#include <SDL_mixer.h>

#include <algorithm>

namespace engine {

namespace {

// Left and right count as samples of their own, so positions in `ahead` have to stay even.
constexpr int samplesPerSecond = 2 * 44100;
constexpr double decodedAhead = 0.5;
constexpr double tolerance = 0.1;

const FilmSound* current = nullptr;             // the film that is heard

}

std::unique_ptr<FilmSound> FilmSound::open(const std::string& path)
{
    if (!Mix_QuerySpec(nullptr, nullptr, nullptr))
        return nullptr;
    auto sound = std::make_unique<FilmSound>(path);
    if (!sound->stream.isPlayable())
        return nullptr;
    current = sound.get();
    Mix_SetPostMix(mix, sound.get());
    return sound;
}

FilmSound::~FilmSound()
{
    // There is only one such hook, and a film opened later has taken it over. An older one must
    // leave it alone.
    if (current == this)
        Mix_SetPostMix(nullptr, nullptr);
}

void FilmSound::follow(double seconds)
{
    std::unique_lock guard(lock);
    wanted = seconds;
    while (heard + static_cast<double>(ahead.size()) / samplesPerSecond < seconds + decodedAhead) {
        // Decoding may take long, and the device's thread must not wait for it. The loop's
        // condition is read under the lock again, as mix may have used up samples meanwhile.
        guard.unlock();
        const FilmStream::Frame frame = stream.next();
        // Brought to the device's rate, a few slower samples would fill the memory.
        if (!frame || frame->sample_rate < 1000)
            return;
        const FilmStream::Frame converted(av_frame_alloc());
        converted->format = AV_SAMPLE_FMT_S16;
        converted->ch_layout = AV_CHANNEL_LAYOUT_STEREO;
        converted->sample_rate = samplesPerSecond / 2;
        swr_convert_frame(converter.get(), converted.get(), frame.get());
        const auto* samples = reinterpret_cast<const int16_t*>(converted->data[0]);
        guard.lock();
        ahead.insert(ahead.end(), samples, samples + 2 * converted->nb_samples);
    }
}

void FilmSound::mix(void* self, uint8_t* output, int bytes)
{
    static_cast<FilmSound*>(self)->mix(output, static_cast<size_t>(bytes) / sizeof(int16_t));
}

void FilmSound::mix(uint8_t* output, size_t samples)
{
    const std::lock_guard guard(lock);
    const double late = wanted - heard;
    // Waiting starts when the sound is more than 0.1 s early, and ends only when the film has
    // caught up, so it doesn't flicker around one limit.
    waits = late < (waits ? 0 : -tolerance);
    if (waits)
        return;
    // Half a second late drops 22050 pairs, 44100 samples. Halving before the cast keeps the
    // channels in step.
    if (late > tolerance)
        drop(static_cast<size_t>(late * samplesPerSecond / 2) * 2);
    samples = std::min(samples, ahead.size());
    SDL_MixAudioFormat(output, reinterpret_cast<const uint8_t*>(ahead.data()), AUDIO_S16SYS, static_cast<uint32_t>(samples * sizeof(int16_t)), SDL_MIX_MAXVOLUME);
    drop(samples);
}

void FilmSound::drop(size_t samples)
{
    samples = std::min(samples, ahead.size());
    ahead.erase(ahead.begin(), ahead.begin() + static_cast<std::ptrdiff_t>(samples));
    heard += static_cast<double>(samples) / samplesPerSecond;
}

}
