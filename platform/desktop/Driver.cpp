/*
 * Runs the game in this process without a window, handing input straight to the engine and moving
 * time when a caller asks for steps or passes wall time. The constructor prepares assets, seed,
 * clock and a fresh settings store, and launch has to follow before the background and foreground
 * calls, which use the application it finds. playUntilKilled instead launches in a forked child
 * and brings back the stored settings and the clock.
 */
#include "platform/desktop/Driver.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Surface.h"
#include "engine/input/Input.h"
#include "engine/node/Stage.h"
#include "engine/settings/Settings.h"
#include "platform/desktop/Assets.h"
#include "platform/desktop/Screen.h"

#include <cmath>
#include <cstdio>
#include <filesystem>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

namespace desktop {

using engine::stage;

namespace {

constexpr int64_t microseconds = 1'000'000;

std::string newFolder()
{
    std::string path = std::filesystem::temp_directory_path() / "grubwick-XXXXXX";
    // mkdtemp replaces the X's in place, so from here on the path holds the folder's real name.
    if (!mkdtemp(path.data()))
        throw std::filesystem::filesystem_error("No folder for the stored settings", path, std::error_code(errno, std::generic_category()));
    return path;
}

}

Driver::Driver(const Game& game) : game(game), java(game, JavaStandIn::Answers::none), folder(newFolder())
{
    findAssets();
    engine::seedRandom(1);
    engine::setWallTime(1'700'000'000 * microseconds);
    engine::settings().open(folder + "/settings");
    // The size is read when a surface is first needed, so it may still be changed after
    // construction.
    engine::Surface::whenMissing = [this] {
        const engine::Size window = stage().windowSize();
        surface = engine::Surface::offscreen(static_cast<int>(window.width), static_cast<int>(window.height));
    };
}

Driver::~Driver()
{
    stage().clear();
    engine::Surface::whenMissing = nullptr;
    engine::settings().close();
    std::filesystem::remove_all(folder);
}

void Driver::launch()
{
    application = &game.application();
    application->launched();
}

bool Driver::playUntilKilled(const std::function<bool()>& play)
{
    // The child must find the store complete on disk. Unflushed output would be copied by the fork
    // and written twice.
    engine::settings().flush();
    engine::settings().close();
    std::fflush(nullptr);
    // Shared memory is the one place where the child's clock reaches the parent; a child that dies
    // early leaves the starting time there.
    void* shared = mmap(nullptr, sizeof(int64_t), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto* clock = static_cast<int64_t*>(shared);
    *clock = engine::wallTime();

    const pid_t process = fork();
    if (process == 0) {
        engine::settings().open(folder + "/settings");
        launch();
        const bool good = play();
        *clock = engine::wallTime();
        std::fflush(nullptr);
        // _exit skips exit handlers and static destructors, hence the flush by hand just before.
        _exit(good ? 0 : 1);
    }
    // Stays nonzero when no child could be started, so that counts as a failure.
    int status = 1;
    waitpid(process, &status, 0);
    if (WIFSIGNALED(status))
        logError("The game ended with signal %d", WTERMSIG(status));
    engine::setWallTime(*clock);
    munmap(shared, sizeof(int64_t));
    engine::settings().open(folder + "/settings");
    return status == 0;
}

void Driver::steps(int count)
{
    for (; count > 0; --count)
        stage().isHalted() ? engine::passWallTime(microseconds / engine::Stage::stepsPerSecond) : stage().step();
}

void Driver::wait(double seconds)
{
    // Keeps rounding noise from adding a step. At 60 steps a second, 0.5 s gives 29.999, so 30
    // steps, and 0.51 s gives 30.599, so 31.
    constexpr double tolerance = 0.001;         // of a step
    steps(static_cast<int>(std::ceil(seconds * engine::Stage::stepsPerSecond - tolerance)));
}

void Driver::later(double seconds)
{
    engine::passWallTime(std::llround(seconds * microseconds));
}

void Driver::press(engine::Vec2 point, int finger)
{
    engine::input().touchDown(finger, point);
}

void Driver::drag(engine::Vec2 point, int finger)
{
    engine::input().touchMove(finger, point);
}

void Driver::release(engine::Vec2 point, int finger)
{
    engine::input().touchUp(finger, point);
}

void Driver::tap(engine::Vec2 point)
{
    press(point);
    steps(3);
    release(point);
    steps(1);
}

bool Driver::tap(const std::string& text)
{
    const engine::Node* node = nodeWithText(text);
    if (!node)
        return false;
    // Aims at the node's middle: one of 100 by 40 is tapped at its own point 50, 20.
    tap(node->pointToWorld({node->size().width / 2, node->size().height / 2}));
    return true;
}

void Driver::tilt(engine::Vec2 gravity)
{
    engine::input().tilt(gravity);
}

void Driver::pressBack()
{
    engine::input().keyUp(engine::Key::back);
}

void Driver::enterBackground()
{
    application->enteredBackground();
}

void Driver::enterForeground()
{
    application->enteredForeground();
}

bool Driver::callBack(const std::string& name, int number)
{
    const auto callback = game.callbacks.find(name);
    if (callback == game.callbacks.end())
        return false;
    callback->second(number);
    return true;
}

bool Driver::savePicture(const std::string& file)
{
    stage().draw();
    return engine::savePicture(file);
}

}
