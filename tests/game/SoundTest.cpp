/*
 * Checks how the sound manager obeys the stored switches for music and sounds, by asking the
 * engine which music plays and which effects were started.
 */
#include "GVSoundManager.h"
#include "GVStorage.h"
#include "GameTest.h"

namespace {

class SoundTest : public GameTest {
protected:
    SoundTest() { GVStorage::initialize(); }
    GVSoundManager* manager = GVSoundManager::getInstance();
};

TEST_F(SoundTest, SwitchedOffMusicFallsSilentAndNoneStarts)
{
    manager->playBackground("Common-BGM-river.mp3");
    EXPECT_EQ(sound().music(), "Common-BGM-river.mp3");
    GVStorage::setMusicOption(false);
    EXPECT_EQ(sound().music(), "");
    manager->playBackground("Common-BGM-river.mp3");
    EXPECT_EQ(sound().music(), "");
    // Switching music on again doesn't resume the old piece; playBackground has to be called anew.
    GVStorage::setMusicOption(true);
    EXPECT_EQ(sound().music(), "");
}

TEST_F(SoundTest, AWonLevelSilencesEverythingEvenWithoutSounds)
{
    manager->playBackground("Common-BGM-river.mp3");
    manager->playLevelWonSound();
    EXPECT_EQ(sound().music(), "");
    EXPECT_EQ(sound().takeEffects(), std::vector<std::string>{"Common-SFX-music_win.wav"});

    // Music is still switched on, so there is a piece to stop: the win must end it although its
    // own effect stays out.
    GVStorage::setSoundOption(false);
    manager->playBackground("Common-BGM-river.mp3");
    manager->playLevelWonSound();
    EXPECT_EQ(sound().music(), "");
    EXPECT_TRUE(sound().takeEffects().empty());
}

}
