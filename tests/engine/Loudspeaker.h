#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

/// One side of what was heard.
struct Heard {
    double seconds = 0;                         ///< without the silence
    double hertz = 0;
    double loudness = 0;                        ///< 1 at most
    bool goesOn = false;                        ///< sounds in the last half second, too
};

/// What the next sound device plays into. The device waits until the test listens on, however fast either of them is.
class Loudspeaker {
public:
    explicit Loudspeaker(const std::string& path);  ///< of a pipe that it makes
    ~Loudspeaker();                             ///< comes before the device's own end, which would wait for it
    Loudspeaker(const Loudspeaker&) = delete;

    void listen(double seconds);                ///< a tenth of a second more than that may have been played
    std::array<Heard, 2> heard() const;         ///< so far, left and right

private:
    int pipe = -1;
    std::vector<int16_t> samples;               ///< left and right in turn
};
