/*
 * Measures one step of the action runner with 10,000 running moves against a plain loop of virtual
 * calls. Both are timed in turn in each iteration, and the shortest time of each is kept. The
 * scene has to be on stage before that, as the runner skips nodes that aren't.
 */
#include "engine/action/ActionRunner.h"
#include "engine/node/Stage.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <limits>
#include <memory>

// The yardstick's calls have to stay virtual, though its objects are all of one kind.
#ifndef __clang__
#pragma GCC optimize("no-devirtualize")
#endif

namespace {

using namespace engine;

struct Mover {
    virtual ~Mover() = default;
    virtual void move() = 0;
};

struct Adder : Mover {
    Vec2 position;
    Vec2 way{0.01f, 0.02f};
    void move() override { position += way; }
};

constexpr int count = 10'000;

double secondsOf(const auto& work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// 10,000 running moves, against one virtual call on each of 10,000 separate objects that adds the same numbers.
void runningMoves(benchmark::State& state)
{
    Scene* scene = Scene::create();
    stage().show(scene);
    for (int i = 0; i < count; ++i) {
        Node* node = Node::create();
        scene->add(node);
        // A move needs 100,000 * Stage::stepsPerSecond steps to end; until then each step has the
        // full count to advance.
        node->run(act::moveBy(100'000, {60'000, 120'000}));
    }
    std::vector<std::unique_ptr<Mover>> movers;
    // Each object is allocated by itself, so the loop follows one pointer per object.
    for (int i = 0; i < count; ++i)
        movers.push_back(std::make_unique<Adder>());

    // The largest double, so that the first measurement replaces it.
    double engineTime = std::numeric_limits<double>::max();
    double bareTime = engineTime;
    for ([[maybe_unused]] const auto _ : state) {
        // The minimum leaves out iterations that other work on the machine has slowed down.
        engineTime = std::min(engineTime, secondsOf(ActionRunner::step));
        bareTime = std::min(bareTime, secondsOf([&] {
            for (const auto& mover : movers)
                mover->move();
        }));
    }
    state.counters["engine_us"] = engineTime * 1e6;
    state.counters["bare_us"] = bareTime * 1e6;
    state.counters["ratio"] = engineTime / bareTime;
    stage().clear();
}

BENCHMARK(runningMoves)->Unit(benchmark::kMicrosecond);

}
