/*
 * Plays one music track and up to 32 voices of effects through SDL_mixer. Sound keeps what must be
 * known without a device: the track's name, whether it is paused and the effects asked for. Device
 * owns the loaded music and effects, and exists only while sound output is open. An effect's name
 * is turned into a path, its length is measured before it is decoded for good, and the result is
 * cached by path and pitch. Music asked for while no device is open is remembered but not started
 * when one opens.
 */
#include "engine/sound/Sound.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <optional>

namespace engine {

namespace {

constexpr int rate = 44100;
constexpr int bufferedFrames = 1024;
constexpr int mostVoices = 32;
constexpr int mostVoicesOfAnEffect = 4;
// At 44100 frames of 4 bytes a second, 120 seconds take about 21 MB.
constexpr double mostSeconds = 120;             ///< of an effect, which lies in memory as a whole

/// The file's full path, or empty.
std::string locate(const std::string& file)
{
    const std::string path = files().find(file);
    // An empty name is not noted as missing. Callers take an empty path as nothing to play.
    if (path.empty() && !file.empty())
        files().noteMissing(file);
    return path;
}

// SDL_mixer halts whatever still plays from the music or chunk being freed, so dropping the owner
// also silences it.
struct FreeMusic { void operator()(Mix_Music* music) const { Mix_FreeMusic(music); } };
struct FreeChunk { void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); } };
using Chunk = std::unique_ptr<Mix_Chunk, FreeChunk>;

// The stream only points into the content, which must outlive it and everything that still reads
// from it.
SDL_RWops* opened(const std::string& content)
{
    return SDL_RWFromConstMem(content.data(), static_cast<int>(content.size()));
}

/// Nothing for what must not be played; `Mix_GetError` tells why.
using Seconds = std::optional<double>;

// Leaves the reason where the callers' log lines fetch it, and returns the empty value so that a
// check can end in one statement.
Seconds refuse(const char* reason)
{
    Mix_SetError("%s", reason);
    return {};
}

Seconds secondsAt(uint32_t rate, double samples)
{
    // Brought to the device's rate, a few of them would fill the memory.
    constexpr uint32_t slowest = 1000;
    // 441000 samples at 44100 a second give 10 seconds. A rate of 0 is refused too, so nothing is
    // divided by it.
    return rate < slowest ? refuse("Too few samples a second") : samples / rate;
}

Seconds secondsOfWav(const std::string& content)
{
    SDL_AudioSpec kind{};
    uint8_t* samples = nullptr;
    uint32_t bytes = 0;
    if (!SDL_LoadWAV_RW(opened(content), 1, &kind, &samples, &bytes))
        return {};
    SDL_FreeWAV(samples);
    // Bytes divided by the size of a frame give the samples per channel: 176400 bytes of 16-bit
    // stereo are 44100 frames, one second at 44100.
    return secondsAt(static_cast<uint32_t>(kind.freq), bytes / (SDL_AUDIO_BITSIZE(kind.format) / 8.0 * kind.channels));
}

/// The longest that an OGG can last: its pages may claim any time, but a packet gives at most half a long block of samples.
Seconds secondsOfOgg(const std::string& content)
{
    // These hold when the first page has a single length byte: 27 bytes of page header and that
    // byte put the packet at 28. The size check below keeps the fixed reads at 40 and 56 inside
    // the content.
    constexpr size_t header = 28, rateAt = 40, blocksAt = 56, lengthsAt = 27;
    // A second header could take back what the first one says.
    if (content.find("\1vorbis") != header || content.rfind("\1vorbis") != header || content.size() <= blocksAt)
        return refuse("Not one Vorbis stream");
    double packets = 0;
    // A chance match of the page mark only adds packets, so the result stays an upper bound.
    // Without the min, npos + 27 would wrap around to 26 and the loop would never end.
    for (size_t page = 0; page + lengthsAt < content.size(); page = std::min(content.find("OggS", page + 1), content.size())) {
        const std::string lengths = content.substr(page + lengthsAt, static_cast<uint8_t>(content[page + lengthsAt - 1]));
        // 255 says that the packet goes on.
        packets += static_cast<double>(lengths.size() - std::count(lengths.begin(), lengths.end(), '\xFF'));
    }
    uint32_t rate = 0;
    std::memcpy(&rate, &content[rateAt], sizeof rate);
    // The upper four bits are the exponent: 0xB8 gives 11, a block of 2048 samples, thus at most
    // 1024 for each packet.
    const int longBlock = 1 << (static_cast<uint8_t>(content[blocksAt]) >> 4);
    return secondsAt(SDL_SwapLE32(rate), packets * longBlock / 2);
}

/// It may be hours in a small file. Only the kinds that the game's sounds have are read: each further reader is a way in for
/// a hostile file.
Seconds secondsOf(const std::string& content)
{
    if (content.starts_with("RIFF"))
        return secondsOfWav(content);
    if (content.starts_with("OggS"))
        return secondsOfOgg(content);
    // An MP3 starts with a tag or directly with a layer III frame: 0xFB & 0xE6 is 0xE2, while 0xFD
    // of layer II gives 0xE4. With a single byte of content, content[1] is the string's closing
    // zero.
    if (!content.starts_with("ID3") && !(content.starts_with('\xFF') && (content[1] & 0xE6) == 0xE2))
        return refuse("Neither WAV, MP3 nor OGG");
    const std::unique_ptr<Mix_Music, FreeMusic> music(Mix_LoadMUSType_RW(opened(content), MUS_MP3, 1));
    return music ? Seconds(Mix_MusicDuration(music.get())) : Seconds();
}

/// Null for what can't be played; `Mix_GetError` tells why.
Chunk loadEffect(const std::string& path)
{
    const std::string content = contentOf(path);
    const Seconds seconds = secondsOf(content);
    if (seconds && *seconds <= mostSeconds)
        return Chunk(Mix_LoadWAV_RW(opened(content), 1));
    // Only here is a reason still lacking; without a length, the reader or refuse has already set
    // one.
    if (seconds)
        Mix_SetError("Too long for an effect");
    return nullptr;
}

/// Resamples an effect, so that it sounds higher and shorter, or lower and longer.
void changePitch(Mix_Chunk& chunk, float pitch)
{
    // Declares the samples to be of another rate and converts them back to the device's. Pitch 2
    // claims 88200, so half as many samples remain, an octave higher.
    const int playedAs = static_cast<int>(rate * std::clamp(pitch, 0.1f, 10.0f));
    SDL_AudioCVT change;
    if (SDL_BuildAudioCVT(&change, AUDIO_S16SYS, 2, playedAs, AUDIO_S16SYS, 2, rate) <= 0)
        return;
    change.len = static_cast<int>(chunk.alen);
    // The conversion works in place and may need len_mult times the room on its way. The buffer
    // comes from SDL_malloc because Mix_FreeChunk will release it with SDL's own function.
    change.buf = static_cast<uint8_t*>(SDL_malloc(static_cast<size_t>(change.len) * change.len_mult));
    std::memcpy(change.buf, chunk.abuf, chunk.alen);
    SDL_ConvertAudio(&change);
    SDL_free(chunk.abuf);
    chunk.abuf = change.buf;
    // Cuts to whole stereo frames of 4 bytes: 1002 becomes 1000.
    chunk.alen = static_cast<uint32_t>(change.len_cvt) & ~3u;
}

}

/// The part that is heard.
class Sound::Device {
public:
    // A Device is made only after both steps have succeeded, since its destructor undoes both. If
    // the second fails, the first is undone here.
    static std::unique_ptr<Device> open()
    {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
            if (Mix_OpenAudioDevice(rate, AUDIO_S16SYS, 2, bufferedFrames, nullptr, 0) == 0)
                return std::make_unique<Device>();
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
        }
        logError("No sound: %s", SDL_GetError());
        return nullptr;
    }
    Device() { Mix_AllocateChannels(mostVoices); }
    ~Device()
    {
        // Chunks and music must be freed while the mixer is still open.
        chunks.clear();
        music.reset();
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void playMusic(const std::string& path, bool loops)
    {
        // The file's name chooses the reader, and that of MP3 can't be misled.
        const bool isBearable = path.ends_with(".mp3") || secondsOf(contentOf(path));
        music.reset(isBearable ? Mix_LoadMUS(path.c_str()) : nullptr);
        if (!music || Mix_PlayMusic(music.get(), loops ? -1 : 1) != 0)
            logError("Unplayable music: %s: %s", path.c_str(), Mix_GetError());
    }
    void stopMusic() { music.reset(); }

    Mix_Chunk* chunk(const std::string& path, float pitch)
    {
        // An unplayable file leaves a null entry, so it is neither read nor logged again until it
        // is unloaded. Each pitch has its own entry.
        const auto [entry, isNew] = chunks.try_emplace({path, pitch});
        if (!isNew)
            return entry->second.get();
        entry->second = loadEffect(path);
        if (!entry->second)
            logError("Unplayable sound: %s: %s", path.c_str(), Mix_GetError());
        else if (pitch != 1)
            changePitch(*entry->second, pitch);
        return entry->second.get();
    }
    void unload(const std::string& path)
    {
        std::erase_if(chunks, [&](const auto& entry) { return entry.first.first == path; });
    }
    void unloadSilent()
    {
        // Null entries match no playing voice and go as well, so an unplayable file will be tried
        // again.
        std::erase_if(chunks, [](const auto& entry) {
            for (int voice = 0; voice < mostVoices; ++voice)
                if (Mix_Playing(voice) && Mix_GetChunk(voice) == entry.second.get())
                    return false;
            return true;
        });
    }
    int loadedCount() const { return static_cast<int>(chunks.size()); }

    void playEffect(Mix_Chunk* chunk, bool loops, float pan, float gain)
    {
        int free = -1;
        int alike = 0;
        for (int voice = 0; voice < mostVoices; ++voice) {
            // Mix_GetChunk still names the last chunk of a voice that has ended, so only playing
            // voices may be compared.
            if (!Mix_Playing(voice))
                free = voice;
            else if (Mix_GetChunk(voice) == chunk)
                ++alike;
        }
        if (!chunk || free < 0 || alike >= mostVoicesOfAnEffect)
            return;
        // Panning lowers the far side and leaves the near one full: pan 0.5 gives 127 on the left
        // and, clamped, 255 on the right.
        const auto loudness = [](float share) { return static_cast<uint8_t>(255 * std::clamp(share, 0.0f, 1.0f)); };
        Mix_SetPanning(free, loudness(1 - pan), loudness(1 + pan));
        Mix_Volume(free, static_cast<int>(MIX_MAX_VOLUME * std::clamp(gain, 0.0f, 1.0f)));
        // Here 0 means a single play, for Mix_PlayChannel counts repeats; Mix_PlayMusic takes 1
        // for that.
        Mix_PlayChannel(free, chunk, loops ? -1 : 0);
    }

private:
    std::unique_ptr<Mix_Music, FreeMusic> music;
    std::map<std::pair<std::string, float>, Chunk> chunks;      ///< by path and pitch; null for unplayable ones
};

// Defined here because the unique_ptr needs the complete Device to destroy it.
Sound::Sound() = default;
Sound::~Sound() = default;

void Sound::openDevice()
{
    device = Device::open();
}

void Sound::closeDevice()
{
    device.reset();
}

void Sound::playMusic(const std::string& file, bool loops)
{
    // Must come before the track is set, as it clears the name and the pause. The name is then
    // kept even if the file is missing or no device is open.
    stopMusic();
    track = file;
    const std::string path = locate(file);
    if (device && !path.empty())
        device->playMusic(path, loops);
}

void Sound::stopMusic()
{
    track.clear();
    paused = false;
    if (device)
        device->stopMusic();
}

void Sound::pauseMusic()
{
    // Without a track there is nothing to pause, and isMusicPaused stays false.
    paused = !track.empty();
    if (device)
        Mix_PauseMusic();
}

void Sound::resumeMusic()
{
    paused = false;
    if (device)
        Mix_ResumeMusic();
}

std::string Sound::music() const
{
    return track;
}

void Sound::playEffect(const std::string& file, bool loops, float pitch, float pan, float gain)
{
    // Outside tests nobody takes them.
    constexpr size_t mostRecorded = 1000;
    if (started.size() == mostRecorded)
        started.pop_front();
    // Recorded before the look-up, so missing files and effects without a device count too. At
    // 1000 the oldest makes way.
    started.push_back(file);

    const std::string path = locate(file);
    if (device && !path.empty())
        device->playEffect(device->chunk(path, pitch), loops, pan, gain);
}

void Sound::stopEffects()
{
    if (device)
        Mix_HaltChannel(-1);
}

void Sound::preload(const std::string& file)
{
    const std::string path = locate(file);
    // Only the unchanged pitch is prepared; another one is still loaded at its first play.
    if (device && !path.empty())
        device->chunk(path, 1);
}

void Sound::unload(const std::string& file)
{
    // Asks files() directly, not locate, so that unloading an unknown name does not note it as
    // missing.
    if (device)
        device->unload(files().find(file));
}

void Sound::unloadSilentEffects()
{
    if (device)
        device->unloadSilent();
}

int Sound::loadedEffects() const
{
    return device ? device->loadedCount() : 0;
}

std::vector<std::string> Sound::takeEffects()
{
    const std::vector<std::string> taken(started.begin(), started.end());
    started.clear();
    return taken;
}

Sound& sound()
{
    static Sound instance;
    return instance;
}

}
