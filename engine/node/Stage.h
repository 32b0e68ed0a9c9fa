#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/node/Node.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

/// The running scene and the clock that drives it. Each step of 1/60 s does, in this order: what came from
/// outside (`later`, touches, keys, acceleration), actions, timers and updates, a requested scene change,
/// and the release of what nobody keeps.
class Stage {
public:
    static constexpr int stepsPerSecond = 60;
    static constexpr float stepTime = 1.0f / stepsPerSecond;

    Size windowSize() const;                    ///< points
    void setWindowSize(Size size);              ///< platforms and tests

    Scene* scene() const;
    /// Changes the scene at the end of the running step, or at once between two steps. The last request wins.
    void show(Scene* scene);

    /// Stops and starts the steps: the application is in the background.
    void halt();
    void proceed();
    bool isHalted() const;
    /// The player leaves the game: its platform closes it.
    void quit() { over = true; }
    bool hasQuit() const { return over; }
    void reopen() { over = false; }             ///< the player is back, and the process has lived on

    /// Runs `work` in the next step; from any thread.
    void later(std::function<void()> work);
    /// Runs `work` at once on the stage's own thread, in the next step from any other.
    void hand(std::function<void()> work);

    // For the platform that owns the frame loop
    void step();
    int64_t stepCount() const { return steps; } ///< the running one included
    void advance(double seconds);               ///< as many steps as the time calls for, five at most
    void draw();                                ///< onto the current surface (engine/draw/Surface.h)
    /// Ends everything: the scene, timers, actions, listeners, observers and waiting work.
    void clear();

private:
    void changeScene();
    std::vector<std::function<void()>> takeWaitingWork();

    Size window{1334, 750};
    Kept<Scene> running;
    Kept<Scene> requested;
    bool stepping = false;
    bool changing = false;
    bool halted = false;
    bool over = false;
    bool startsAfresh = false;                  ///< the time that went by until now is not caught up
    double owed = 0;                            ///< seconds that no step has used yet
    int64_t steps = 0;
    std::atomic<std::thread::id> thread = std::this_thread::get_id();
    std::mutex waitingLock;
    std::vector<std::function<void()>> waiting;
};

Stage& stage();

}
