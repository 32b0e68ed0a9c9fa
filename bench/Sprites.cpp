/*
 * Draws 10,000 moving sprites through the engine, then the same triangles straight through OpenGL
 * ES, and compares the times. One function does both, frame by frame, for as long as its caller's
 * condition holds. The benchmark lets Google Benchmark decide that; bareFrameSeconds asks for 100
 * frames and returns only the bare time, by which the levels' times are divided.
 */
#include "bench/Measure.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Surface.h"
#include "engine/node/Stage.h"

#include <benchmark/benchmark.h>

#include <functional>

namespace {

using namespace engine;

constexpr int spriteCount = 10'000;
constexpr Size window{1334, 750};
constexpr int side = 16;                        // of a sprite, and half of the sheet's

/// A sheet of four soft discs.
Texture* makeSheet()
{
    std::vector<uint8_t> pixels;
    for (int y = 0; y < 2 * side; ++y) {
        for (int x = 0; x < 2 * side; ++x) {
            // From the pixel's middle to the middle of its own 16 by 16 quarter; the remainders
            // start again for each disc.
            const float distance = Vec2{x % side + 0.5f, y % side + 0.5f}.distance({side / 2.0f, side / 2.0f});
            // The edge fades over one pixel: opacity is 255 up to a distance of 7, 127 at 7.5 and
            // 0 from 8 on.
            const auto opacity = static_cast<uint8_t>(std::clamp(side / 2.0f - distance, 0.0f, 1.0f) * 255);
            // Red differs between the columns and green between the rows, so no two discs have the
            // same colour.
            pixels.insert(pixels.end(), {static_cast<uint8_t>(x < side ? 255 : 80), static_cast<uint8_t>(y < side ? 255 : 80), 120, opacity});
        }
    }
    return Texture::create(2 * side, 2 * side, pixels.data());
}

struct Frames { double engineSeconds, bareSeconds, ratio; };

/// Moving sprites, drawn by the engine, against the same triangles ready-made and handed to OpenGL ES in one call.
Frames drawSprites(const std::function<bool()>& goesOn)
{
    const auto surface = Surface::offscreen(static_cast<int>(window.width), static_cast<int>(window.height));
    stage().setWindowSize(window);
    const Kept<Texture> sheet = makeSheet();
    Scene* scene = Scene::create();
    std::vector<Sprite*> sprites;
    for (int i = 0; i < spriteCount; ++i) {
        // Sprites 0 to 3 take the discs at (0, 0), (16, 0), (0, 16) and (16, 16), then it starts
        // over.
        sprites.push_back(Sprite::create(SpriteFrame::create(sheet, Rect(i % 2 * side, i / 2 % 2 * side, side, side))));
        sprites.back()->setRotation(static_cast<float>(i % 8 * 5));
        scene->add(sprites.back());
    }
    stage().show(scene);

    const Kept<Shader> shader = make<Shader>("", "");
    std::vector<Vertex> corners(spriteCount * 4);
    // Sprite i uses the corners 4i to 4i + 3, and its two triangles share the middle two. The
    // highest index is 4 * 9,999 + 3 = 39,999, which still fits 16 bits; more than 16,384 sprites
    // would not.
    std::vector<uint16_t> order;
    for (int i = 0; i < spriteCount; ++i)
        for (const int corner : {0, 1, 2, 2, 1, 3})
            order.push_back(static_cast<uint16_t>(4 * i + corner));

    int frame = 0;
    std::vector<double> engineTimes, bareTimes, ratios;
    while (goesOn()) {
        ++frame;
        // Scatters the sprites and moves them by 3 and 2 each frame, wrapping at the window's
        // size: sprite 1 is at (40, 93) in frame 1. The two numbers have to match `window`.
        const auto place = [frame](int i) {
            return Vec2{static_cast<float>((i * 37 + frame * 3) % 1334), static_cast<float>((i * 91 + frame * 2) % 750)};
        };
        engineTimes.push_back(secondsOf([&] {
            for (int i = 0; i < spriteCount; ++i)
                sprites[i]->setPosition(place(i));
            stage().draw();
        }));

        for (int i = 0; i < spriteCount; ++i) {
            // Read after the engine's frame, so the bare triangles lie where the sprites were just
            // drawn, and outside both timings, so the bare side doesn't pay for it.
            const Transform own = sprites[i]->toWorld();
            const Transform& toTexture = sprites[i]->frame()->toTexture();
            for (int corner = 0; corner < 4; ++corner) {
                // Bit 0 of the corner chooses x and bit 1 chooses y: (0, 0), (16, 0), (0, 16),
                // (16, 16).
                const Vec2 point{corner & 1 ? side : 0.0f, corner & 2 ? side : 0.0f};
                const Vec2 texture = toTexture.apply(point);
                corners[4 * i + corner] = {own.apply(point), texture.x, texture.y};
            }
        }
        bareTimes.push_back(secondsOf([&] {
            glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
            // Column by column, as OpenGL expects it: 0 to 1334 and 0 to 750 both become -1 to 1,
            // so x = 667 lands at 0.
            constexpr float toWindow[16] = {2 / window.width, 0, 0, 0,  0, 2 / window.height, 0, 0,  0, 0, 1, 0,  -1, -1, 0, 1};
            shader->use(toWindow);
            glBindTexture(GL_TEXTURE_2D, sheet->handle());
            // These are addresses within `corners`, read only at the draw call; that requires that
            // no vertex buffer is bound.
            glVertexAttribPointer(Shader::position, 2, GL_FLOAT, false, sizeof(Vertex), &corners[0].point);
            glVertexAttribPointer(Shader::color, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), &corners[0].red);
            glVertexAttribPointer(Shader::textureCoordinates, 2, GL_FLOAT, false, sizeof(Vertex), &corners[0].u);
            glDrawElements(GL_TRIANGLES, static_cast<int>(order.size()), GL_UNSIGNED_SHORT, order.data());
        }));
        ratios.push_back(engineTimes.back() / bareTimes.back());
    }
    stage().clear();
    // Needs at least one frame, as an empty list has no median.
    return {median(engineTimes), median(bareTimes), median(ratios)};
}

void spritesAgainstBareTriangles(benchmark::State& state)
{
    // The timer starts with the first KeepRunning, after the setup. The benchmark's own time
    // covers both ways of drawing and the work between them; only the counters tell them apart.
    const Frames frames = drawSprites([&] { return state.KeepRunning(); });
    state.counters["engine_ms"] = frames.engineSeconds * 1000;
    state.counters["bare_ms"] = frames.bareSeconds * 1000;
    state.counters["ratio"] = frames.ratio;
}
BENCHMARK(spritesAgainstBareTriangles)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(5);

}

double bareFrameSeconds()
{
    return drawSprites([frames = 0]() mutable { return ++frames <= 100; }).bareSeconds;
}
