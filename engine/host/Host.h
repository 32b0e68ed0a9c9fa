#pragma once

#include "engine/host/Application.h"
#include "engine/host/Fingers.h"
#include "engine/host/JavaSide.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

/// Runs the game inside a Java application, which owns the GL context, the frame loop and the threads.
/// What comes too early or makes no sense goes to the system's log and changes nothing.
///
/// One thread at a time is in the game. A thread that calls Java leaves it for that long, so Java may answer
/// from inside the call, or wait there for another thread that answers.
class Host : private JavaSide {
public:
    /// The game talks to `java` as long as the host lives.
    Host(Application& application, JavaSide& java);
    ~Host() override;

    // On the thread whose GL context is current
    /// Launches the game in a window of the surface's pixels; false when that fails, and it may be tried again.
    /// A game that runs already goes on where it was, stretched over this surface.
    bool start(const std::string& assetFolder, const std::string& dataFolder, int width, int height);
    void renewContext();                        ///< all that the old one held is gone
    /// Makes the steps that are due by that clock, and draws. False when no game runs: it has quit, or not started.
    bool frame(int64_t nanoseconds);

    // From any thread, without waiting for a frame; heard in the next step. Pixels from the upper left.
    void touchDown(int finger, Vec2 pixel);
    void touchMove(int finger, Vec2 pixel);
    void touchUp(int finger, Vec2 pixel);
    void touchCancel(int finger);
    void accelerate(Vec2 reading);              ///< m/s², x to the right, y up; a sensor at rest points away from the earth
    void pressBack();

    // From any thread; done when they return, but before the start they are kept until then.
    void enterBackground();
    void enterForeground();
    void run(std::function<void()> work);       ///< no GL context need be current

private:
    class Screen;
    /// What the threads that bring input share with the frames.
    struct Outside {
        Size window;
        Size pixels;
        Vec2 gravity;                           ///< the last reading, in g
    };

    bool call(const JavaCall& call, std::string* result) override;
    void log(const char* tag, const std::string& text) override { java.log(tag, text); }

    bool launch(const std::string& assetFolder, const std::string& dataFolder, Size pixels);
    void takeContext(Size pixels);
    void handOnInput();
    bool canDraw(const char* what);
    bool canHear(const char* what, Vec2 values = {});
    Vec2 inWindow(Vec2 pixel);
    bool refuse(const char* what, const std::string& reason);   ///< logs, and answers false
    void refuseFinger(int finger);

    Application& application;
    JavaSide& java;
    std::atomic<bool> started = false;

    std::mutex gameLock;                        ///< of the whole engine and game, and of these:
    std::unique_ptr<Screen> screen;
    std::vector<std::function<void()>> kept;    ///< until the start
    bool playing = false;                       ///< the launch or a frame is under way, if only in a call of Java
    bool away = false;                          ///< in the background
    double lastFrame = 0;                       ///< seconds

    Fingers fingers;
    std::mutex outsideLock;
    Outside outside;
};

}
