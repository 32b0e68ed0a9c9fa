/*
 * Turns elapsed time into fixed steps and keeps one scene running. The platform calls advance,
 * which runs step as often as the time owed allows, and draw, which visits the running scene. A
 * scene asked for during a step waits until its actions and timers are done, so none of them sees
 * the scene replaced midway. Work from other threads enters through a locked list that step
 * empties first.
 */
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
    // The hooks may ask for yet another scene.
    while (requested && requested != running) {
        if (running) {
            running->leaveStage();
            running->endWork();
        }
        // Emptied before the scene enters, so that a request made by its hooks stands out and
        // takes the loop round again.
        running = std::exchange(requested, nullptr);
        running->enterStage();
    }
    requested = nullptr;
    changing = false;
    startsAfresh = true;
}

void Stage::halt()
{
    halted = true;
}

void Stage::proceed()
{
    halted = false;
    startsAfresh = true;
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

std::vector<std::function<void()>> Stage::takeWaitingWork()
{
    const std::lock_guard lock(waitingLock);
    // The list is taken out under the lock and run without it, so work may itself call later,
    // which then counts for the next step.
    return std::exchange(waiting, {});
}

void Stage::step()
{
    thread = std::this_thread::get_id();
    stepping = true;
    ++steps;
    // The difference of two rounded-down totals loses nothing: the steps get 16666, 16667, 16667,
    // and sixty of them make exactly 1'000'000.
    passWallTime(steps * 1'000'000 / stepsPerSecond - (steps - 1) * 1'000'000 / stepsPerSecond);

    for (const auto& work : takeWaitingWork())
        work();
    if (steps % 2 == 0)
        input().reportTilt();
    // Timers set by the waiting work above already move in this step; those set by actions or
    // timer calls below wait for the next.
    Timers::holdNew();
    ActionRunner::step();
    Timers::step();

    stepping = false;
    if (requested)
        changeScene();
    sweepObjects();
}

void Stage::advance(double seconds)
{
    constexpr double step = 1.0 / stepsPerSecond;
    constexpr int mostSteps = 5;
    // A step that is all but due is taken: frames that come a little early or late still get one each.
    constexpr double tolerance = step / 4;
    if (halted)
        return;
    owed = startsAfresh ? step : std::min(owed + seconds, mostSteps * step);
    startsAfresh = false;
    // An early frame of 0.9 steps still runs one and leaves -0.1 owed. A scene change inside a
    // step sets startsAfresh and ends the loop, so loading time is not caught up.
    while (owed + tolerance >= step && !halted && !startsAfresh) {
        owed -= step;
        this->step();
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
    changing = true;    // a scene that a hook asks for now is not shown
    if (running) {
        running->leaveStage();
        running->endWork();
    }
    running = nullptr;
    requested = nullptr;
    changing = false;
    over = false;
    takeWaitingWork();
    ActionRunner::clear();
    Timers::clear();
    input().clear();
    notifications().clear();
    halted = false;
    owed = 0;
    steps = 0;
    sweepObjects();
}

Stage& stage()
{
    static Stage instance;
    return instance;
}

}
