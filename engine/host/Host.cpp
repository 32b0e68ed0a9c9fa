/*
 * Drives the game from a Java application's threads: `start` launches it or gives it a new
 * surface, and `frame` hands on input, steps the stage and draws. `gameLock` admits one thread at
 * a time, but is released during a call of Java; `playing` marks a launch or frame that is still
 * under way then. Touches and acceleration do not wait for that lock and use `outsideLock` and the
 * fingers' own. Where both are needed, `gameLock` is taken before `outsideLock`.
 */
#include "engine/host/Host.h"

#include "engine/draw/Surface.h"
#include "engine/file/Files.h"
#include "engine/input/Input.h"
#include "engine/node/Stage.h"
#include "engine/settings/Settings.h"
#include "engine/sound/Sound.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <utility>

namespace engine {

namespace {

constexpr const char* logTag = "Host";
constexpr float standardGravity = 9.80665f;     // m/s²

bool isFolder(const std::string& path)
{
    std::error_code ignored;
    return std::filesystem::is_directory(path, ignored);
}

bool hasContext()
{
    // Relies on GL giving null when no context is current.
    return glGetString(GL_VERSION) != nullptr;
}

bool fitsContext(int width, int height)
{
    // If the query writes nothing, the zeros refuse every size.
    int most[2] = {};
    glGetIntegerv(GL_MAX_VIEWPORT_DIMS, most);
    return width > 0 && height > 0 && width <= most[0] && height <= most[1];
}

}

/// The application's surface. It shows each frame itself.
class Host::Screen : public Surface {
public:
    explicit Screen(Size extent) : extent(extent) {}
    Size pixels() const override { return extent; }
    void present() override {}

private:
    Size extent;
};

Host::Host(Application& application, JavaSide& java) : application(application), java(java)
{
    // The game gets the host, not `java`, so that its calls pass through `call`, which lets go of
    // the lock.
    setJavaSide(this);
}

Host::~Host()
{
    setJavaSide(nullptr);
}

// The context's thread

bool Host::start(const std::string& assetFolder, const std::string& dataFolder, int width, int height)
{
    const std::lock_guard guard(gameLock);
    if (playing)
        return refuse("start", "the game is in a call of Java");
    if (!hasContext())
        return refuse("start", "no GL context is current");
    if (!fitsContext(width, height))
        return refuse("start", "no surface has " + std::to_string(width) + " x " + std::to_string(height) + " pixels");
    const Size pixels{static_cast<float>(width), static_cast<float>(height)};
    // After the first launch the folders are no longer looked at; only the context and the size
    // are new.
    if (!started)
        return launch(assetFolder, dataFolder, pixels);
    takeContext(pixels);
    stage().reopen();
    return true;
}

bool Host::launch(const std::string& assetFolder, const std::string& dataFolder, Size pixels)
{
    for (const std::string& folder : {assetFolder, dataFolder})
        if (!isFolder(folder))
            return refuse("start", "there is no folder \"" + folder + '"');
    // A game that keeps nothing would still take the player's money.
    if (!settings().open(dataFolder + "/settings"))
        return refuse("start", "no settings can be kept in \"" + dataFolder + '"');
    files().setSearchFolders({assetFolder});
    stage().setWindowSize(pixels);
    takeContext(pixels);
    sound().openDevice();

    // `launched` may call Java and so release the lock; the mark keeps another `start` from
    // launching a second time meanwhile.
    playing = true;
    const bool launched = application.launched();
    playing = false;
    // `started` stays false and the kept work stays in its list, so a later `start` can try again.
    if (!launched) {
        sound().closeDevice();
        return refuse("start", "the game did not launch");
    }
    started = true;
    // `started` is already set: if one of these calls Java, work that arrives meanwhile runs
    // directly and is not added to the list.
    for (const auto& work : std::exchange(kept, {}))
        work();
    // Before the start, `enterBackground` only sets the mark, so the game is told here.
    if (away)
        application.enteredBackground();
    return true;
}

void Host::renewContext()
{
    const std::lock_guard guard(gameLock);
    // `canDraw` passes only after a launch, so there is a screen whose size can be taken over.
    if (canDraw("new context"))
        takeContext(screen->pixels());
}

void Host::takeContext(Size pixels)
{
    screen.reset();                             // one at a time
    screen = std::make_unique<Screen>(pixels);
    // A copy for the threads that bring touches, which can then convert pixels without waiting for
    // `gameLock`.
    const std::lock_guard guard(outsideLock);
    outside.window = stage().windowSize();
    outside.pixels = pixels;
}

bool Host::frame(int64_t nanoseconds)
{
    const std::lock_guard guard(gameLock);
    // A frame refused during a call of Java, or for want of a context, still answers true while
    // the game runs, so the caller's loop goes on.
    if (!canDraw("frame"))
        return started && !stage().hasQuit();

    playing = true;
    const double now = static_cast<double>(nanoseconds) / 1e9;
    // A frame at 2.00 s after one at 1.98 s passes 0.02 s; a clock that goes back passes 0. The
    // time is stored even when no step follows, so frames in the background do not add up to one
    // long step.
    const double passed = std::max(now - std::exchange(lastFrame, now), 0.0);
    if (!away && !stage().hasQuit()) {
        handOnInput();
        stage().advance(passed);
        // Sent away during a call of Java: the rest of that step may have left a level or started music.
        if (away)
            application.enteredBackground();
    }
    stage().draw();
    playing = false;
    return !stage().hasQuit();
}

void Host::handOnInput()
{
    fingers.handOn();
    const std::lock_guard guard(outsideLock);
    input().tilt(outside.gravity);
}

bool Host::canDraw(const char* what)
{
    // The caller must hold `gameLock`, since `playing` is read below.
    if (!started)
        return refuse(what, "the game has not started");
    if (playing)
        return refuse(what, "the game is in a call of Java");
    return hasContext() || refuse(what, "no GL context is current");
}

// Input

void Host::touchDown(int finger, Vec2 pixel)
{
    if (canHear("touch", pixel))
        fingers.down(finger, inWindow(pixel));
}

void Host::touchMove(int finger, Vec2 pixel)
{
    if (canHear("touch", pixel) && !fingers.move(finger, inWindow(pixel)))
        refuseFinger(finger);
}

void Host::touchUp(int finger, Vec2 pixel)
{
    if (canHear("touch", pixel) && !fingers.up(finger, inWindow(pixel)))
        refuseFinger(finger);
}

void Host::touchCancel(int finger)
{
    if (canHear("touch") && !fingers.cancel(finger))
        refuseFinger(finger);
}

void Host::accelerate(Vec2 reading)
{
    if (!canHear("acceleration", reading))
        return;
    const std::lock_guard guard(outsideLock);
    // A device held upright reads about 9.8 in y, away from the earth; the sign turns that into
    // gravity of -1 g, downwards.
    outside.gravity = {-reading.x / standardGravity, -reading.y / standardGravity};
}

void Host::pressBack()
{
    if (canHear("back key"))
        input().keyUp(Key::back);
}

bool Host::canHear(const char* what, Vec2 values)
{
    // `started` is atomic, so input threads need no `gameLock` here. Calls without values pass the
    // zeros of the default.
    if (!started)
        return refuse(what, "the game has not started");
    return (std::isfinite(values.x) && std::isfinite(values.y)) || refuse(what, "not a number");
}

Vec2 Host::inWindow(Vec2 pixel)
{
    const std::lock_guard guard(outsideLock);
    const Size window = outside.window, pixels = outside.pixels;
    // Scales, and turns y upside down: with a window of 480 x 320 on 960 x 640 pixels, pixel (240,
    // 160) becomes (120, 240). The division holds because `start` refuses sizes of 0.
    return {pixel.x * (window.width / pixels.width), window.height - pixel.y * (window.height / pixels.height)};
}

// What cannot wait for a frame

void Host::enterBackground()
{
    const std::lock_guard guard(gameLock);
    // The exchange makes repeated calls harmless: the game hears only of a change.
    const bool wasAway = std::exchange(away, true);
    if (!started)
        log(logTag, "Kept until the start: background");
    else if (!wasAway)
        application.enteredBackground();
}

void Host::enterForeground()
{
    const std::lock_guard guard(gameLock);
    // Before the start this just takes back the mark, so that `launch` reports no background.
    const bool wasAway = std::exchange(away, false);
    if (!started)
        log(logTag, "Kept until the start: foreground");
    else if (wasAway)
        application.enteredForeground();
}

void Host::run(std::function<void()> work)
{
    const std::lock_guard guard(gameLock);
    // The work runs on the caller's thread under the lock, which is not recursive: it must not
    // call `run` or another locking method of the host directly.
    if (started)
        return work();
    log(logTag, "Kept until the start: callback");
    kept.push_back(std::move(work));
}

// Java

bool Host::call(const JavaCall& call, std::string* result)
{
    // The game runs nowhere but under the lock.
    gameLock.unlock();
    // Other threads may run a callback or change `away` in this time, so the game's state can
    // differ when the call returns.
    const bool found = java.call(call, result);
    gameLock.lock();
    return found;
}

bool Host::refuse(const char* what, const std::string& reason)
{
    log(logTag, std::string("Refused ") + what + ": " + reason);
    return false;
}

void Host::refuseFinger(int finger)
{
    refuse("touch", "finger " + std::to_string(finger) + " is not down");
}

}
