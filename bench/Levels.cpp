// Every level, played to its end by its player. Times are shares of the bare frame, so they hardly depend on the machine.

#include "GVSceneManager.h"
#include "GVStorage.h"
#include "LifeManager.h"
#include "bench/Measure.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Surface.h"
#include "platform/desktop/Screen.h"
#include "tests/levels/Player.h"

#include <benchmark/benchmark.h>

#include <set>

namespace {

constexpr int stepsBetweenFrames = 15;          // drawing them all would take minutes

struct Limits { double step, build; };

Limits limitsOf(int type)
{
    static const std::set<int> readPixelsBack = {18, 39, 41, 83};
    return {readPixelsBack.contains(type) ? 0.3 : 0.1, type == 84 ? 60.0 : 20.0};
}

/// One game for all levels, on one surface, as its screens are made only once.
struct Game {
    Game()
    {
        GVStorage::initialize();
        driver.goToLevel(1);                    // so that no level pays for the screens and the shaders
        stage().draw();
    }

    const double bareFrame = bareFrameSeconds();
    desktop::Driver driver{desktop::theGame()};
    const std::unique_ptr<Surface> surface = Surface::offscreen(1334, 750);
};
std::optional<Game> game;

void playLevel(benchmark::State& state, const PlayedLevel& played)
{
    if (!game)
        game.emplace();
    desktop::Driver& driver = game->driver;
    double build = 0;
    std::vector<double> steps;
    int drawCalls = 0;

    for ([[maybe_unused]] const auto _ : state) {
        LifeManager::getInstance()->addAllLives();
        driver.goToMap();                       // which unloads the level before
        driver.wait(0.5);
        seedRandom(1);
        build = secondsOf([&] {
            played.type == PlayedLevel::noType ? GVSceneManager::goToLevelWithoutType(played.create) : driver.goToLevel(played.type);
        });
        driver.wait(0.3);
        stage().draw();
        const auto& level = dynamic_cast<const GVLevel&>(*stage().scene());
        const Vec2 play = look::middleOf(desktop::nodeWithText("Play"));
        driver.press(play);
        driver.release(play);
        while (!level.inGameTopBar)
            driver.steps(1);

        const std::unique_ptr<Player> player = played.newPlayer(driver, level);
        while (!level.isPaused && steps.size() * Stage::stepTime < played.traits.longestRun) {
            player->act(Player::Aim::win);
            steps.push_back(secondsOf([&] { driver.steps(1); }));
            if (steps.size() % stepsBetweenFrames != 0)
                continue;
            stage().draw();
            glFinish();
            drawCalls = std::max(drawCalls, renderer().drawCalls());
        }
        player->letGo();
    }

    std::ranges::sort(steps);
    const double slowStep = steps[steps.size() * 99 / 100] / game->bareFrame;
    state.counters["slow_step"] = slowStep;
    state.counters["draw_calls"] = drawCalls;
    state.counters["build"] = build / game->bareFrame;
    const Limits limits = limitsOf(played.type);
    if (!dynamic_cast<GVGameWinScreen*>(topOverlay()))
        state.SetLabel("NOT WON");
    else if (slowStep > limits.step || build / game->bareFrame > limits.build)
        state.SetLabel("OVER ITS LIMIT");
}

}

/// The levels come last: from then on the stage is the game's.
int main(int count, char** arguments)
{
    for (const auto& [name, level] : PlayedLevel::all())
        benchmark::RegisterBenchmark(name.c_str(), playLevel, std::cref(level))->Iterations(1)->Unit(benchmark::kMillisecond);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
    game.reset();
}
