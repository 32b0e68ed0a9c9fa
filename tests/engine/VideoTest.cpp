/*
 * Checks a video against the steps of the stage instead of a clock: a film of one second must last
 * sixty steps, with its events, picture and sound at the step where they are due. The fixture
 * writes a film and a file of noise into a temporary folder and has files searched there. A test
 * starts a video with play(), drives the stage with run(), and compares the noted pairs of step
 * and event with those it expects.
 */
#include "engine/draw/Surface.h"
#include "tests/engine/Loudspeaker.h"
#include "tests/engine/Media.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/TemporaryFolder.h"
#include "tests/engine/UsedMemory.h"

#include <fstream>

using namespace engine;

namespace {

/// A film of one second, a scene, and a video that notes its events and their steps.
class VideoTest : public StageTest {
protected:
    VideoTest()
    {
        writeMedia(folder / "film.mp4", 1, 500, true);
        std::ofstream(folder / "noise.mp4") << "not a film, whatever its name says";
        files().setSearchFolders({folder / ""});
    }
    // This body runs before the members are destroyed, so the search folders are cleared while the
    // folder still exists.
    ~VideoTest() override
    {
        files().setSearchFolders({});
        files().forgetMissing();
    }

    // The handler is attached after play(), so an event raised inside that call would go unnoted.
    // The tests expect the first event in step 1.
    Video* play(const std::string& file)
    {
        Video* video = Video::create();
        showScene()->add(video);
        video->setFile(file);
        video->play();
        video->onEvent = [this](Video::Event event) { events.emplace_back(step, event); };
        return video;
    }
    // The count goes up before the stage steps, so what happens in the first step is noted as 1,
    // not 0.
    void run(int steps)
    {
        for (int i = 0; i < steps; ++i) {
            ++step;
            stage().step();
        }
    }

    using Event = Video::Event;
    using Events = std::vector<std::pair<int, Event>>;
    const TemporaryFolder folder;
    Events events;
    int step = 0;
};

// Linux lists each thread of the process as one entry of this directory.
size_t threads()
{
    return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {});
}

}

TEST_F(VideoTest, AFilmOfOneSecondLastsSixtySteps)
{
    play("film.mp4");
    run(100);
    EXPECT_EQ(events, (Events{{1, Event::playing}, {60, Event::completed}}));
}

TEST_F(VideoTest, WhatCannotBePlayedIsOverInTheNextStep)
{
    for (const char* file : {"absent.mp4", "noise.mp4", ""}) {
        events.clear();
        step = 0;
        play(file);
        run(10);
        EXPECT_EQ(events, (Events{{1, Event::completed}})) << file;
    }
}

TEST_F(VideoTest, APausedFilmWaits)
{
    Video* video = play("film.mp4");
    run(20);
    video->pause();
    run(100);
    video->resume();
    run(60);
    // The 20 steps before the pause and the 40 from 121 to 160 make the sixty; the 100 between
    // them do not count.
    EXPECT_EQ(events, (Events{{1, Event::playing}, {21, Event::paused}, {121, Event::playing}, {160, Event::completed}}));
}

TEST_F(VideoTest, AStoppedFilmTellsSoInTheNextStepAndCanStartAgain)
{
    Video* video = play("film.mp4");
    run(20);
    video->stop();
    EXPECT_EQ(events.size(), 1u);
    run(1);
    video->play();
    run(60);
    // A stopped film starts from its beginning: steps 22 to 81 are sixty again.
    EXPECT_EQ(events, (Events{{1, Event::playing}, {21, Event::stopped}, {22, Event::playing}, {81, Event::completed}}));
}

TEST_F(VideoTest, AVideoThatLeavesTheStageIsSilentAndLeavesNoThread)
{
    const size_t before = threads();
    const Kept<Video> video = play("film.mp4");
    run(20);
    EXPECT_GT(threads(), before);
    video->removeFromParent();
    run(100);
    EXPECT_EQ(threads(), before);
    EXPECT_EQ(events, (Events{{1, Event::playing}}));
}

TEST_F(VideoTest, ThePictureFollowsTheSteps)
{
    const auto surface = Surface::offscreen(100, 60);
    stage().setWindowSize({100, 60});
    const Kept<RenderTexture> canvas = RenderTexture::create(100, 60);
    const auto look = [&](int x, int y) {
        canvas->clear();
        canvas->draw(stage().scene());
        const RenderTexture::Pixel pixel = canvas->read(x, y, 1, 1).front();
        return pixel.red > 200 ? "red" : pixel.blue > 200 ? "blue" : "nothing";
    };

    Video* video = play("film.mp4");
    video->setPosition(10, 10);
    video->setSize({40, 40});
    EXPECT_STREQ(look(12, 12), "red");
    // The film is red in its first half and turns blue with step 30.
    run(29);
    EXPECT_STREQ(look(12, 12), "red");
    run(1);
    EXPECT_STREQ(look(12, 12), "blue");
    EXPECT_STREQ(look(52, 12), "nothing");

    // The film is twice as wide as high.
    video->setKeepsAspect(true);
    // A width of 40 now gives a height of 20, centred in the box from 10 to 50, so the picture
    // covers y from 20 to 40.
    EXPECT_STREQ(look(12, 12), "nothing");
    EXPECT_STREQ(look(12, 22), "blue");
    // In a window of 100 by 60 the picture is 100 by 50, which leaves bands of 5 above and below.
    video->setFullScreen(true);
    EXPECT_STREQ(look(1, 2), "nothing");
    EXPECT_STREQ(look(1, 7), "blue");
    EXPECT_STREQ(look(98, 53), "blue");
}

TEST_F(VideoTest, TheSoundFollowsTheSteps)
{
    {
        Loudspeaker speaker(folder / "speaker");
        sound().openDevice();
        play("film.mp4")->play();               // the first film's end must not silence the second
        const auto hear = [&](int steps) {
            for (int i = 0; i < steps; ++i) {
                run(1);
                speaker.listen(Stage::stepTime);
            }
            // One more second without steps lets the sound already handed over play out, so that
            // its end can be heard.
            speaker.listen(1);
            return speaker.heard()[0];
        };
        const Heard half = hear(30);
        EXPECT_NEAR(half.seconds, 0.6, 0.05);   // it may be a tenth ahead
        EXPECT_NEAR(half.hertz, 500, 25);
        EXPECT_FALSE(half.goesOn);
        EXPECT_NEAR(hear(30).seconds, 1, 0.05);
    }
    sound().closeDevice();
}

TEST_F(VideoTest, AFilmOfASampleASecondIsSilentAndSmall)
{
    writeMedia(folder / "slow.mov", 0.1, 500, true);
    std::string film = contentOf(folder / "slow.mov");
    // In a QuickTime sound description the sample rate stands 28 bytes after the start of the
    // format code, in 16.16 fixed point, so these bytes mean 1 Hz. The content was read
    // beforehand, because opening the stream empties the file.
    std::ofstream(folder / "slow.mov") << film.replace(film.find("sowt") + 28, 4, {0, 1, 0, 0});
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    sound().openDevice();
    // Measured after the device is open, so that only the film counts towards the 10 MiB.
    const size_t before = usedMemory();
    play("slow.mov");
    run(1);
    EXPECT_LT(usedMemory(), before + (10 << 20));
    sound().closeDevice();
}
