/*
 * Plays generated media files through Sound and checks what comes out. Each test writes its files
 * into a temporary folder, which the fixture makes the search folder. Tests of what is heard go
 * through hear: it opens a device, runs the given calls, listens for two seconds and returns a
 * measurement for either side. Tests of refusal go through isRefused, which finds the answer in
 * the error log. The last test compares the records Sound keeps with and without an opened device.
 */
#include "engine/engine.h"
#include "tests/engine/Loudspeaker.h"
#include "tests/engine/Media.h"
#include "tests/engine/TemporaryFolder.h"
#include "tests/engine/UsedMemory.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

using namespace engine;

namespace {

class SoundTest : public testing::Test {
protected:
    SoundTest()
    {
        files().setSearchFolders({folder / ""});
        files().forgetMissing();
    }
    // The folder is a member, so it is deleted after this body has run: the search folders let go
    // of it while it still exists.
    ~SoundTest() override
    {
        files().setSearchFolders({});
        files().forgetMissing();
    }

    /// What sounds in the two seconds after `play`, left and right.
    std::array<Heard, 2> hear(const std::function<void(Sound&)>& play)
    {
        Sound sound;
        Loudspeaker speaker(folder / "speaker");
        sound.openDevice();
        play(sound);
        speaker.listen(2);
        return speaker.heard();
    }

    /// Whether the log says so. Kind is "sound" or "music".
    bool isRefused(const std::string& kind, const std::string& file)
    {
        // SDL reads this variable when its audio starts, so it has to be set before openDevice.
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        Sound sound;
        sound.openDevice();
        // Capturing starts after openDevice, so messages from opening the device cannot get into
        // the text that is searched.
        testing::internal::CaptureStderr();
        kind == "music" ? sound.playMusic(file, false) : sound.preload(file);
        return testing::internal::GetCapturedStderr().find("Unplayable " + kind + ": " + folder / file) != std::string::npos;
    }

    const TemporaryFolder folder;
};

}

TEST_F(SoundTest, EffectsAreHeardAsAskedFor)
{
    for (const char* name : {"tone.wav", "tone.mp3", "tone.ogg"})
        writeMedia(folder / name, 0.5, 500);
    // Pitch changes length and frequency together: at 2 the tone of 0.5 s and 500 Hz takes 0.25 s
    // at 1000 Hz. Pan turns down the far side and leaves the near one as it is: 0.5 gives 0.5 * (1
    // - 0.5) = 0.25 on the left and 0.5 on the right. Gain scales both.
    struct { const char* file; float pitch, pan, gain; double seconds, hertz, left, right; } const cases[] = {
        {"tone.wav", 1, 0, 1, 0.5, 500, 0.5, 0.5},
        {"tone.mp3", 1, 0, 1, 0.5, 500, 0.5, 0.5},
        {"tone.ogg", 1, 0, 1, 0.5, 500, 0.5, 0.5},
        {"tone.wav", 2, 0, 1, 0.25, 1000, 0.5, 0.5},
        {"tone.wav", 0.5, 0, 1, 1, 250, 0.5, 0.5},
        {"tone.wav", 1, -1, 1, 0.5, 500, 0.5, 0},
        {"tone.wav", 1, 0.5, 1, 0.5, 500, 0.25, 0.5},
        {"tone.wav", 1, 0, 0.5, 0.5, 500, 0.25, 0.25},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(testing::Message() << row.file << " " << row.pitch << " " << row.pan << " " << row.gain);
        const auto [left, right] = hear([&](Sound& sound) { sound.playEffect(row.file, false, row.pitch, row.pan, row.gain); });
        // Length and frequency are taken from the left side because it sounds in each row, while
        // the right is silent at pan -1.
        EXPECT_NEAR(left.seconds, row.seconds, 0.06);
        EXPECT_NEAR(left.hertz, row.hertz, row.hertz * 0.05);
        EXPECT_NEAR(left.loudness, row.left, 0.03);
        EXPECT_NEAR(right.loudness, row.right, 0.03);
    }
}

TEST_F(SoundTest, MusicLoopsAndOnlyPausedMusicResumes)
{
    for (const char* name : {"tune.wav", "tune.mp3", "tune.ogg"})
        writeMedia(folder / name, 0.3, 500);
    // A tune lasts 0.3 s, far less than the two seconds of hear, so one that goes on at the end
    // has looped. Resuming does not bring back stopped music, and a pause with nothing playing
    // does not hold back the next tune.
    struct { const char* what; std::function<void(Sound&)> play; bool goesOn; } const cases[] = {
        {"wav", [](Sound& sound) { sound.playMusic("tune.wav", true); }, true},
        {"mp3", [](Sound& sound) { sound.playMusic("tune.mp3", true); }, true},
        {"ogg", [](Sound& sound) { sound.playMusic("tune.ogg", true); }, true},
        {"once", [](Sound& sound) { sound.playMusic("tune.wav", false); }, false},
        {"paused", [](Sound& sound) { sound.playMusic("tune.wav", true); sound.pauseMusic(); }, false},
        {"resumed", [](Sound& sound) { sound.playMusic("tune.wav", true); sound.pauseMusic(); sound.resumeMusic(); }, true},
        {"stopped", [](Sound& sound) { sound.playMusic("tune.wav", true); sound.stopMusic(); sound.resumeMusic(); }, false},
        {"paused before", [](Sound& sound) { sound.pauseMusic(); sound.playMusic("tune.wav", true); }, true},
    };
    for (const auto& row : cases)
        EXPECT_EQ(hear(row.play)[0].goesOn, row.goesOn) << row.what;
}

TEST_F(SoundTest, AnEffectStartedAllTheTimeLeavesRoomForOthers)
{
    writeMedia(folder / "hit.wav", 0.3, 500);
    writeMedia(folder / "win.wav", 0.3, 500);
    // The hits sound on the left and the win on the right, so each side measures one of them. A
    // hit has a loudness of 0.5 * 0.2 = 0.1; five in step would already reach the limit of 0.5.
    const auto [left, right] = hear([](Sound& sound) {
        for (int i = 0; i < 100; ++i)
            sound.playEffect("hit.wav", false, 1, -1, 0.2f);
        sound.playEffect("win.wav", false, 1, 1);
    });
    EXPECT_LT(left.loudness, 0.5);
    EXPECT_NEAR(right.loudness, 0.5, 0.03);
}

TEST_F(SoundTest, ALoopingEffectGoesOnUntilAllAreStopped)
{
    writeMedia(folder / "engine.wav", 0.2, 500);
    for (const bool stopped : {false, true}) {
        const auto [left, right] = hear([=](Sound& sound) {
            sound.playEffect("engine.wav", true);
            if (stopped)
                sound.stopEffects();
        });
        EXPECT_EQ(left.goesOn, !stopped);
    }
}

TEST_F(SoundTest, OnlyWavMp3AndOggAreRead)
{
    using namespace std::string_literals;
    writeMedia(folder / "tone.flac", 0.1, 500);
    // The suffix s keeps the zero bytes in these texts; as plain character pointers they would end
    // at the first one.
    std::ofstream(folder / "tone.voc") << "Creative Voice File\x1A\x1A\0\x0A\1\x29\x11\1\6\0\0\xD3\0\x80\xFF\x80\0\0"s;
    std::ofstream(folder / "tone.mid") << "MThd\0\0\0\6\0\0\0\1\0\x60MTrk\0\0\0\x0C\0\x90@@\x60\x80@\0\0\xFF/\0"s;
    for (const char* file : {"tone.flac", "tone.voc", "tone.mid"})
        EXPECT_TRUE(isRefused("sound", file)) << file;
    EXPECT_TRUE(isRefused("music", "tone.flac"));
}

TEST_F(SoundTest, ASmallFileThatWouldFillTheMemoryIsRefused)
{
    writeMedia(folder / "long.ogg", 200, 0);
    // As long, but its last page is that of a short one.
    writeMedia(folder / "liar.ogg", 0.1, 0);
    const std::string longOne = contentOf(folder / "long.ogg"), shortOne = contentOf(folder / "liar.ogg");
    // In Ogg the last page tells the length, and each page begins with OggS. A reader that trusts
    // the end of this file sees 0.1 s, though 200 s come before it. Both contents are read
    // earlier, as opening the file for writing empties it.
    std::ofstream(folder / "liar.ogg") << longOne << shortOne.substr(shortOne.rfind("OggS"));
    writeMedia(folder / "slow.wav", 0.01, 500);
    const std::string wav = contentOf(folder / "slow.wav");
    // Bytes 24 to 27 of the WAV header hold the sample rate, lowest byte first. At 44100 Hz, 0.01
    // s would be 441 samples, which at one a second last 441 s.
    std::ofstream(folder / "slow.wav") << std::string(wav).replace(24, 4, {1, 0, 0, 0});   // a sample a second
    std::ofstream(folder / "dumb.wav") << std::string(wav).replace(22, 2, {0, 0});         // no channels
    for (const char* file : {"long.ogg", "liar.ogg", "slow.wav", "dumb.wav"}) {
        // Measured anew for each file, so that memory left in use by one is not charged to the
        // next. The allowance is 1 MiB.
        const size_t before = usedMemory();
        EXPECT_TRUE(isRefused("sound", file)) << file;
        EXPECT_LT(usedMemory(), before + (1 << 20)) << file;
    }
    for (const char* file : {"slow.wav", "dumb.wav"})
        EXPECT_TRUE(isRefused("music", file)) << file;
}

TEST_F(SoundTest, TheRecordsAreTheSameWithoutADevice)
{
    writeMedia(folder / "tone.wav", 0.1, 500);
    std::ofstream(folder / "noise.wav") << "not a sound, whatever its name says";
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    std::vector<std::string> records[2];
    // The first round has a device, the second has none.
    for (auto& record : records) {
        Sound sound;
        if (&record == records)
            sound.openDevice();
        const auto note = [&] { record.push_back(sound.music()); };
        files().forgetMissing();
        for (const char* file : {"tone.wav", "noise.wav", "absent.wav"}) {
            sound.preload(file);
            sound.playMusic(file, false);
            note();
            sound.playEffect(file);
            sound.unload(file);
        }
        sound.pauseMusic();
        note();
        sound.stopMusic();
        note();
        for (const std::string& effect : sound.takeEffects())
            record.push_back(effect);
        // Taking the effects also empties the list.
        EXPECT_TRUE(sound.takeEffects().empty());
        record.insert(record.end(), files().missing().begin(), files().missing().end());
    }
    EXPECT_EQ(records[0], records[1]);
    // The music's name is noted even if the file is unplayable or absent, stays through a pause
    // and is empty after the stop. Then come the three effects, and absent.wav once as missing,
    // although it was asked for three times.
    const std::vector<std::string> expected{"tone.wav", "noise.wav", "absent.wav", "absent.wav", "",
                                            "tone.wav", "noise.wav", "absent.wav", "absent.wav"};
    EXPECT_EQ(records[1], expected);
}
