#include "engine/node/Stage.h"

#include "engine/action/ActionRunner.h"
#include "engine/base/Clock.h"
#include "engine/draw/Renderer.h"
#include "engine/event/Notifications.h"
#include "engine/input/Input.h"
#include "engine/node/Timers.h"

namespace engine {

Size Stage::windowSize() const
{
    return window;
}

Size Stage::visibleSize() const
{
    return window;
}

Vec2 Stage::visibleOrigin() const
{
    return {};
}

void Stage::setWindowSize(Size size)
{
    window = size;
}

Scene* Stage::scene() const
{
    return running;
}

void Stage::show(Scene* scene)
{
    if (!scene)
        return;
    requested = scene;
    if (!stepping && !changing)
        changeScene();
}

void Stage::changeScene()
{
    changing = true;
    // A hook may ask for yet another scene.
    while (requested) {
        const Kept<Scene> next = std::move(requested);
        if (next == running)
            continue;
        if (running) {
            running->leaveStage();
            running->endWork();
        }
        running = next;
        running->enterStage();
    }
    changing = false;
    sceneChanged = true;
}

void Stage::halt()
{
    halted = true;
}

void Stage::proceed()
{
    halted = false;
    owed = 0;
}

bool Stage::isHalted() const
{
    return halted;
}

void Stage::later(std::function<void()> work)
{
    const std::lock_guard lock(waitingLock);
    waiting.push_back(std::move(work));
}

void Stage::hand(std::function<void()> work)
{
    if (std::this_thread::get_id() == thread)
        work();
    else
        later(std::move(work));
}

void Stage::runWaitingWork()
{
    std::vector<std::function<void()>> due;
    {
        const std::lock_guard lock(waitingLock);
        due.swap(waiting);
    }
    for (const auto& work : due)
        work();
}

void Stage::step()
{
    thread = std::this_thread::get_id();
    stepping = true;
    ++steps;
    passWallTime(steps * 1'000'000 / stepsPerSecond - (steps - 1) * 1'000'000 / stepsPerSecond);

    runWaitingWork();
    if (steps % 2 == 0)
        input().reportTilt();
    Timers::holdNew();
    Actions::step();
    Timers::step();

    stepping = false;
    if (requested)
        changeScene();
    sweepObjects();
}

void Stage::advance(double seconds)
{
    if (halted)
        return;
    constexpr int mostSteps = 5;
    owed = std::min(owed + seconds, static_cast<double>(mostSteps) / stepsPerSecond);
    // The clock of the screen and ours differ a little; a step that is all but due is taken.
    constexpr double tolerance = 0.0005;
    while (owed + tolerance >= 1.0 / stepsPerSecond && !halted) {
        owed -= 1.0 / stepsPerSecond;
        sceneChanged = false;
        step();
        if (sceneChanged)
            owed = 0;
    }
}

void Stage::draw()
{
    renderer().frame({{}, window}, [this] {
        if (running)
            running->visit(renderer(), {});
    });
}

void Stage::clear()
{
    requested = nullptr;
    if (running) {
        running->leaveStage();
        running->endWork();
        running = nullptr;
    }
    requested = nullptr;
    {
        const std::lock_guard lock(waitingLock);
        waiting.clear();
    }
    Actions::clear();
    Timers::clear();
    input().clear();
    notifications().clear();
    halted = false;
    owed = 0;
    sweepObjects();
}

Stage& stage()
{
    static Stage instance;
    return instance;
}

}
