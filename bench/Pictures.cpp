/*
 * Measures how long the engine takes to load the package's pictures as textures, against SDL_image
 * merely decoding the same files. Each iteration goes through the whole list and sums both times;
 * the medians are reported, and too high a ratio gets a label.
 */
#include "bench/Measure.h"
#include "engine/draw/Texture.h"
#include "engine/file/Files.h"
#include "platform/desktop/Assets.h"

#include <SDL_image.h>
#include <benchmark/benchmark.h>

#include <filesystem>
#include <string>

namespace {

using namespace engine;

constexpr double mostShare = 1.5;

/// All pictures of the package, loaded until only the graphics chip lacks them, against their files merely decoded.
void loadedPictures(benchmark::State& state)
{
    desktop::findAssets();
    std::vector<std::string> pictures;
    for (const auto& entry : std::filesystem::directory_iterator(files().searchFolders().front()))
        if (const std::string kind = entry.path().extension(); kind == ".png" || kind == ".PNG" || kind == ".jpg")
            pictures.push_back(entry.path());

    std::vector<double> engineTimes, bareTimes, ratios;
    for ([[maybe_unused]] const auto _ : state) {
        double engineTime = 0, bareTime = 0;
        for (const std::string& picture : pictures) {
            // Decoding comes first, so it is the bare side that pays for reading a file not yet in
            // the system's cache.
            bareTime += secondsOf([&] { SDL_FreeSurface(IMG_Load(picture.c_str())); });
            engineTime += secondsOf([&] {
                make<Texture>(picture);
                // Inside the timed part, as SDL_FreeSurface is on the bare side.
                sweepObjects();
            });
        }
        engineTimes.push_back(engineTime);
        bareTimes.push_back(bareTime);
        ratios.push_back(engineTime / bareTime);
    }
    state.counters["engine_ms"] = median(engineTimes) * 1000;
    state.counters["bare_ms"] = median(bareTimes) * 1000;
    state.counters["ratio"] = median(ratios);
    if (median(ratios) > mostShare)
        state.SetLabel("OVER ITS LIMIT");
}
// With nine iterations the median is the fifth of the sorted values, so up to four disturbed ones
// can't become the result by being slow.
BENCHMARK(loadedPictures)->Unit(benchmark::kMillisecond)->Iterations(9);

}
