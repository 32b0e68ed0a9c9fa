/*
 * Catches what SDL plays by having its disk driver write into a named pipe, from which listen()
 * reads as much as the test asks for. The constructor has to run before the sound device opens,
 * because it chooses driver and file through the environment. heard() then measures both sides
 * over everything read so far.
 */
#include "tests/engine/Loudspeaker.h"

#include <algorithm>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

constexpr int rate = 44100;

}

Loudspeaker::Loudspeaker(const std::string& path)
{
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", path.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "0", 1);
    signal(SIGPIPE, SIG_IGN);                   // the device may still play when nobody listens any more
    mkfifo(path.c_str(), S_IRUSR | S_IWUSR);
    // Without O_NONBLOCK, opening would wait for a writer; the flag is cleared next so that reads
    // do wait.
    pipe = open(path.c_str(), O_RDONLY | O_NONBLOCK);
    fcntl(pipe, F_SETFL, 0);
    fcntl(pipe, F_SETPIPE_SZ, 4096);            // a fortieth of a second
}

Loudspeaker::~Loudspeaker()
{
    close(pipe);
}

void Loudspeaker::listen(double seconds)
{
    size_t next = samples.size();
    samples.resize(next + 2 * static_cast<size_t>(seconds * rate));
    while (next < samples.size()) {
        const ssize_t bytes = read(pipe, &samples[next], (samples.size() - next) * sizeof samples[0]);
        if (bytes <= 0)
            break;                              // no device: the rest is silence
        next += static_cast<size_t>(bytes) / sizeof samples[0];
    }
}

std::array<Heard, 2> Loudspeaker::heard() const
{
    const size_t count = samples.size() / 2;
    std::array<Heard, 2> sides;
    for (int side = 0; side < 2; ++side) {
        Heard& heard = sides[side];
        int loud = 0, waves = 0;
        bool high = false;
        for (size_t i = 0; i < count; ++i) {
            const double sample = samples[2 * i + side] / 32767.0;
            if (std::abs(sample) < 0.005)
                continue;
            ++loud;
            // Counts a wave where the sound turns from negative to positive; near-silent samples
            // are skipped before and don't change `high`.
            waves += !high && sample > 0;
            high = sample > 0;
            heard.loudness = std::max(heard.loudness, sample);
            heard.goesOn = i + rate / 2 > count;
        }
        heard.seconds = static_cast<double>(loud) / rate;
        heard.hertz = waves / heard.seconds;
    }
    return sides;
}
