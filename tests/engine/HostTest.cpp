/*
 * Plays the part of the platform: it feeds touches, tilts, pauses and frame times to a Host and
 * checks what reaches the game. The fixture is both the application and the Java side, and writes
 * what it hears into one story. A test calls start(), which launches the game, then sends events
 * and takes the story with frame(). Time moves only by what frame() adds, counted in steps of the
 * stage.
 */
#include "engine/host/Host.h"

#include "StageTest.h"
#include "TemporaryFolder.h"
#include "engine/draw/Surface.h"

#include <thread>

using namespace engine;

namespace {

/// A game that tells what it hears, inside an application that is played by the test.
class HostTest : public StageTest, Application, JavaSide {
protected:
    // Runs before the members go, so the settings are closed while their folder still exists.
    ~HostTest() override { settings().close(); }

    bool start(int width = 200, int height = 100) { return host.start(folder / "", folder / "", width, height); }
    /// What was heard up to the end of it.
    std::string frame(double steps = 1)
    {
        now += static_cast<int64_t>(steps * 1e9 / Stage::stepsPerSecond);
        host.frame(now);
        // Hands the story over and empties it; the first call after start() therefore also brings
        // the launch.
        return std::exchange(story, "");
    }

    std::string story;
    Vec2 gravity;
    bool launches = true;
    // Must be set before anything calls Java, since calling an empty function throws.
    std::function<void()> insideJava;
    const TemporaryFolder folder;
    const std::unique_ptr<Surface> context = Surface::offscreen(400, 200);
    // Declared last, so it is destroyed first, while all that its callbacks use is still there.
    Host host{*this, *this};

private:
    bool launched() override
    {
        if (!launches)
            return false;
        story += "launched ";
        const auto teller = [this](const std::string& what) {
            return [=, this](const Touch& touch) {
                story += what + std::to_string(touch.finger) + '@' + std::to_string(std::lround(touch.location.x)) + ','
                       + std::to_string(std::lround(touch.location.y)) + ' ';
                return true;
            };
        };
        auto* touches = TouchListener::create();
        touches->began = teller("down");
        touches->moved = teller("move");
        touches->ended = teller("up");
        touches->cancelled = teller("cancel");
        auto* tilts = TiltListener::create();
        tilts->tilted = [this](Vec2 reading) { gravity = reading; };
        Scene* scene = showScene();
        input().add(touches, scene);
        input().add(tilts, scene);
        return true;
    }
    void enteredBackground() override { story += "background "; }
    void enteredForeground() override { story += "foreground "; }

    bool call(const JavaCall&, std::string*) override
    {
        insideJava();
        return true;
    }
    void log(const char*, const std::string&) override {}

    int64_t now = 0;
};

TEST_F(HostTest, OfAFingersMovesOnlyTheLastBeforeAStepIsHeard)
{
    ASSERT_TRUE(start());
    frame();
    host.touchDown(1, {10, 10});
    host.touchDown(2, {100, 10});
    for (const float x : {20, 30, 40}) {
        host.touchMove(1, {x, 10});
        host.touchMove(2, {100, x});
    }
    host.touchUp(1, {45, 10});
    // Touches come with y downwards from the top, the game hears it upwards: 10 of 100 becomes 90.
    // The moves to 20 and 30 are dropped, and the last is heard before the finger lifts.
    EXPECT_EQ(frame(), "down1@10,90 down2@100,90 move1@40,90 move2@100,60 up1@45,90 ");

    // A screen that is faster than the steps
    host.touchMove(2, {110, 40});
    // Half a step brings no step, so nothing is heard yet. The next half completes it and delivers
    // 110; the move to 120, which came between the two frames, waits for the step after. The
    // cancel has no place of its own and takes the last one.
    EXPECT_EQ(frame(0.5), "");
    host.touchMove(2, {120, 40});
    EXPECT_EQ(frame(0.5), "move2@110,60 ");
    host.touchCancel(2);
    EXPECT_EQ(frame(), "move2@120,60 cancel2@120,60 ");
}

TEST_F(HostTest, ASecondStartStretchesTheRunningGameOverItsSurface)
{
    ASSERT_TRUE(start());
    ASSERT_TRUE(start(400, 200));
    // The stage keeps its 200 × 100 points on a surface twice as large, so (100, 50) becomes (50,
    // 25) from the top, which is 75 from the bottom.
    host.touchDown(0, {100, 50});
    EXPECT_EQ(frame(), "launched down0@50,75 ");
}

TEST_F(HostTest, AccelerationArrivesReversedAndInG)
{
    ASSERT_TRUE(start());
    host.accelerate({-4.903f, 9.807f});
    // A reading that is not finite is passed over, and the one before it stays.
    host.accelerate({INFINITY, 0});
    frame();
    frame();
    EXPECT_NEAR(gravity.x, 0.5f, 0.001f);
    EXPECT_NEAR(gravity.y, -1, 0.001f);
}

TEST_F(HostTest, WhatCameEarlyOutlastsAFailedStartAndFollowsTheLaunchOnce)
{
    host.run([this] { story += "paid "; });
    host.enterBackground();
    launches = false;
    EXPECT_FALSE(start());
    launches = true;
    ASSERT_TRUE(start());
    EXPECT_EQ(frame(), "launched paid background ");
    // The game went straight into the background, where frames make no steps.
    EXPECT_EQ(stage().stepCount(), 0);
    host.enterBackground();
    host.enterForeground();
    host.enterForeground();
    // It was in the background already, so the repeated call is silent, and of two returns only
    // the first is told.
    EXPECT_EQ(frame(), "foreground ");
}

TEST_F(HostTest, JavaMayAnswerInsideACallOrWaitThereForAnotherThread)
{
    ASSERT_TRUE(start());
    insideJava = [this] {
        host.run([this] { story += "here "; });
        // The join would never end if run() made the other thread wait for the frame that is under
        // way. While Java is being called, it must not.
        std::thread([this] { host.run([this] { story += "there "; }); }).join();
        EXPECT_EQ(frame(), "launched here there ");
        EXPECT_EQ(stage().stepCount(), 1) << "no step inside a step";
    };
    stage().later([this] {
        javaSide().call({});
        story += "back ";
    });
    EXPECT_EQ(frame(), "back ");
}

TEST_F(HostTest, AnotherThreadWaitsForTheEndOfTheFrame)
{
    ASSERT_TRUE(start());
    std::thread other;
    stage().later([&] {
        other = std::thread([this] { host.run([this] { story += "paid "; }); });
        // Gives the other thread time to get in early if it could; its work must still come after
        // the step.
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        story += "stepped ";
    });
    // The fixture's frame() would take the story at once. Here it may be read only after the join,
    // when the other thread is done with it.
    host.frame(0);
    other.join();
    EXPECT_EQ(story, "launched stepped paid ");
}

}
