/*
 * Computes the samples of effects and music from table entries and queues a job to save each. Both
 * add tones into one buffer with addTone and are scaled at the end by limitTo, so volumes inside a
 * sound only weigh its tones against each other. An effect grows with its tones; music has a fixed
 * length and lets late tones ring on into its beginning, so it can play in a loop.
 */
#include "Makers.h"
#include "Media.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <random>

namespace {

using Samples = std::vector<float>;

constexpr double effectVolume = 0.35, musicVolume = 0.16;
constexpr int waveLength = 1024;

/// A voice is a mix of overtones that fades at its own pace.
struct Voice { const char* name; double overtones[6]; double fading; double attack; };

// The first overtone is the pitch itself, the others its multiples; a 0 there makes addTone
// produce noise. fading is a rate per second and attack a time in seconds: after one second "soft"
// is down to exp(-1) = 0.37, while "wood" with exp(-11) is practically silent.
constexpr Voice voices[] = {
    {"soft",   {1, 0.15, 0.05},             1.0, 0.03},
    {"flute",  {1, 0.3, 0.12, 0.04},        0.6, 0.06},
    {"pluck",  {1, 0.5, 0.3, 0.2, 0.1},     5.0, 0.004},
    {"bell",   {1, 0, 0.35, 0, 0.2, 0.1},   3.5, 0.002},
    {"wood",   {1, 0, 0, 0.5},              11.0, 0.002},
    {"reed",   {1, 0.7, 0.6, 0.4, 0.3, 0.2}, 0.8, 0.02},
    {"buzz",   {1, 0, 0.33, 0, 0.2, 0},     0.5, 0.004},
    {"noise",  {},                          4.0, 0.002},
};

const Voice& findVoice(const std::string& name, const Command& place)
{
    const auto found = std::find_if(std::begin(voices), std::end(voices), [&](const Voice& voice) { return voice.name == name; });
    if (found == std::end(voices))
        place.fail("unknown voice \"" + name + "\"; there are soft, flute, pluck, bell, wood, reed, buzz and noise");
    return *found;
}

/// One wave of a voice, sampled.
std::array<float, waveLength> waveOf(const Voice& voice)
{
    std::array<float, waveLength> wave = {};
    for (int overtone = 0; overtone < 6; ++overtone)
        for (int index = 0; index < waveLength; ++index)
            wave[index] += static_cast<float>(voice.overtones[overtone] * std::sin(2 * M_PI * index * (overtone + 1) / waveLength));
    return wave;
}

double halfToneToHertz(double tone)
{
    return 440 * std::pow(2, (tone - 69) / 12);
}

/// "C5", "F#4" or "Bb3" as a half-tone number, 69 for A4; −1 when it is no note.
int halfTone(const std::string& note, int standardOctave)
{
    // Half tones above C for the letters A to G, since an octave starts at C: A4 is 9 + 12 * 5 =
    // 69 and Bb3 is 11 - 1 + 12 * 4 = 58. The lowest note, Cb0, is 11, so -1 is free for "no
    // note".
    constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};
    if (note.empty() || note[0] < 'A' || note[0] > 'G')
        return -1;
    int tone = steps[note[0] - 'A'];
    size_t next = 1;
    if (next < note.size() && (note[next] == '#' || note[next] == 'b'))
        tone += note[next++] == '#' ? 1 : -1;
    const int octave = next < note.size() && std::isdigit(static_cast<unsigned char>(note[next])) ? note[next] - '0' : standardOctave;
    return tone + 12 * (octave + 1);
}

double readHertz(const std::string& text)
{
    // A text that starts with a capital A to G is a note, in octave 5 unless it says otherwise;
    // other text is worked out as hertz.
    const int tone = halfTone(text, 5);
    return tone < 0 ? evaluate(text, {}) : halfToneToHertz(tone);
}

/// Adds a tone that slides from one pitch to another. With `wraps`, what rings on after the end starts anew.
void addTone(Samples& samples, double start, double seconds, const Voice& voice, double from, double to, double volume, bool wraps = false)
{
    const auto first = static_cast<size_t>(start * soundRate);
    const auto count = static_cast<size_t>(seconds * soundRate);
    // A wrapping tone never lengthens the buffer but is folded back by the remainder below, so its
    // buffer must not be empty.
    if (!wraps && samples.size() < first + count)
        samples.resize(first + count);
    const auto wave = waveOf(voice);
    const bool isNoise = voice.overtones[0] == 0;
    // Both are factors for one sample. The pitch thus moves by equal half tones in equal times:
    // from 440 to 880 it is about 622 halfway. The fading adds up to exp(-voice.fading * time).
    const double slide = std::pow(to / from, 1.0 / count), fading = std::exp(-voice.fading / soundRate);
    std::minstd_rand random(1);
    double phase = 0, filtered = 0, hertz = from, decay = 1;
    for (size_t index = 0; index < count; ++index) {
        const double time = double(index) / soundRate, share = double(index) / count;
        double value = 0;
        if (isNoise) {
            // Noise, the duller the lower its pitch.
            const double raw = random() / double(std::minstd_rand::max()) * 2 - 1;
            // Each step goes part of the way to the raw value. The part is held to 1, at which the
            // noise passes unchanged, so a high pitch can't overshoot.
            filtered += (raw - filtered) * std::min(1.0, hertz * 6 / soundRate);
            value = filtered * 1.6;
        } else {
            phase += hertz / soundRate * waveLength;
            value = wave[static_cast<size_t>(phase) % waveLength];
        }
        // The tone rises during the attack, fades at the voice's pace and falls over its last
        // twelfth, so that it ends near zero instead of with a click.
        const double loudness = std::min(1.0, time / voice.attack) * decay * std::min(1.0, (1 - share) * 12);
        hertz *= slide;
        decay *= fading;
        samples[wraps ? (first + index) % samples.size() : first + index] += static_cast<float>(value * loudness * volume);
    }
}

void limitTo(Samples& samples, double volume)
{
    // The lower bound avoids a division by zero for silence. Above it, the loudest sample ends at
    // the given volume, whether that lowers or raises the sound: a peak of 0.7 and a volume of
    // 0.35 halve every sample.
    float peak = 0.001f;
    for (const float sample : samples)
        peak = std::max(peak, std::abs(sample));
    for (float& sample : samples)
        sample *= static_cast<float>(volume) / peak;
}

/// VOICE PITCHES SECONDS [VOLUME], one after the other; "with" in front starts together with the one before
Samples makeEffect(const Entry& entry)
{
    Samples samples;
    // start is where the latest line began, end where the next one begins without "with". After a
    // tone of 1 second, "with" and one of 0.5 leave end at 1, since the longer one counts.
    double start = 0, end = 0;
    for (const Command& command : entry.body) {
        std::vector<std::string> words = command.words;
        const bool isTogether = words.front() == "with";
        if (isTogether)
            words.erase(words.begin());
        if (!isTogether)
            start = end;
        if (words.size() == 2 && words[0] == "rest") {
            // A rest adds no samples; the gap appears when a later tone lengthens the buffer.
            end = start + evaluate(words[1], {});
            continue;
        }
        if (words.size() != 3 && words.size() != 4)
            command.fail("a tone is: VOICE PITCHES SECONDS [VOLUME], or rest SECONDS");
        const Voice& voice = findVoice(words[0], command);
        const double seconds = evaluate(words[2], {}), volume = words.size() == 4 ? evaluate(words[3], {}) / 100 : 1;
        double time = start;
        // Pitches between commas follow each other, each for the full time: "C5,E5,G5" with 0.2
        // takes 0.6 seconds. "C5>C6" is one tone that slides.
        for (size_t from = 0; from <= words[1].size();) {
            const size_t comma = std::min(words[1].find(',', from), words[1].size());
            const std::string pitch = words[1].substr(from, comma - from);
            const size_t slide = pitch.find('>');
            const double hertz = readHertz(pitch.substr(0, slide));
            addTone(samples, time, seconds, voice, hertz, slide == std::string::npos ? hertz : readHertz(pitch.substr(slide + 1)), volume);
            time += seconds;
            from = comma + 1;
        }
        end = std::max(end, time);
    }
    if (samples.empty())
        entry.head.fail("the sound has no tones");
    limitTo(samples, effectVolume);
    return samples;
}

/// Bass, chords and a tune that is always the same for the same name; a bar a chord.
Samples makeMusic(const Entry& entry)
{
    const auto& words = entry.head.words;
    const double beat = 60 / evaluate(words[2], {});
    const Voice& voice = findVoice(words[3], entry.head);
    const Voice& soft = findVoice("soft", entry.head);
    const std::vector<std::string> chords(words.begin() + 4, words.end());
    // The whole length is set here: at 120 beats a minute a chord takes 4 * 0.5 = 2 seconds.
    Samples samples(static_cast<size_t>(beat * 4 * chords.size() * soundRate));
    std::seed_seq seed(words[1].begin(), words[1].end());
    std::minstd_rand random(seed);
    int step = 2;
    for (size_t bar = 0; bar < chords.size(); ++bar) {
        const bool isMinor = chords[bar].ends_with('m');
        // isMinor counts as 1 and cuts off the "m": "Am" leaves "A", which is 57 in octave 3.
        const int root = halfTone(chords[bar].substr(0, chords[bar].size() - isMinor), 3);
        if (root < 0)
            entry.head.fail("\"" + chords[bar] + "\" is no chord; write C, F#, Am, ...");
        // Root, third and fifth, repeated in the octave above, and the root once more: Am gives
        // 57, 60, 64, 69, 72, 76, 81.
        const int tones[] = {root, root + (isMinor ? 3 : 4), root + 7, root + 12, root + (isMinor ? 15 : 16), root + 19, root + 24};
        const double start = bar * 4 * beat;
        const auto play = [&](double beats, double length, const Voice& with, int tone, double volume) {
            const double hertz = halfToneToHertz(tone);
            addTone(samples, start + beats * beat, length * beat, with, hertz, hertz, volume, true);
        };
        play(0, 2, soft, root - 12, 0.9);
        play(2, 2, soft, root - 5, 0.7);
        // The eight quavers take the tones at 0, 2, 1, 0, 3, 2, 1, 3.
        for (int quaver = 0; quaver < 8; ++quaver)
            play(quaver / 2.0, 1.5, voice, tones[(quaver * 2) % 3 + (quaver > 3)], 0.22);
        // The tune steps up and down the chord and rests now and then.
        for (double beats = 0; beats < 4;) {
            const double length = random() % 3 == 0 ? 1 : 0.5;
            // The step carries over from bar to bar and moves by one at most; the limits keep it
            // inside tones. A tone begun at 3.5 beats may reach past the bar, but the next bar
            // still starts on time.
            step = std::clamp(step + int(random() % 3) - 1, 2, 6);
            if (random() % 5)
                play(beats, length * 2, voice, tones[step] + 12, 0.5);
            beats += length;
        }
    }
    limitTo(samples, musicVolume);
    return samples;
}

}

void addSounds(Jobs& jobs, const Workplace& place)
{
    // The loops below check the word counts before they call this, because the name here and the
    // makers' words are read by position.
    const auto add = [&](const Entry* entry, Samples (*make)(const Entry&)) {
        const std::string name = unquoted(entry->head.words[1]);
        jobs.push_back({{name}, place.recipes.of(*entry), [&place, entry, make, name] { saveSound(make(*entry), place.file(name)); }});
    };
    for (const Entry* entry : place.tables.entries("music")) {
        if (entry->head.words.size() < 5)
            entry->head.fail("music is: music NAME BEATS-A-MINUTE VOICE CHORDS");
        add(entry, makeMusic);
    }
    for (const Entry* entry : place.tables.entries("sound")) {
        if (entry->head.words.size() != 2)
            entry->head.fail("a sound is: sound NAME: TONES");
        add(entry, makeEffect);
    }
}
