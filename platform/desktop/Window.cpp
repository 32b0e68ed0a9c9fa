/*
 * Plays the game in an SDL window with sound and in real time. playInWindow sets up assets,
 * settings, window and sound, then play loops: take events, hand on touches, advance the stage by
 * the time that has passed, draw and present. Player turns mouse, keys and focus changes into
 * touches, tilt and background calls, and remembers whether the game is away.
 */
#include "platform/desktop/Window.h"

#include "engine/draw/Surface.h"
#include "engine/host/Fingers.h"
#include "engine/input/Input.h"
#include "engine/node/Stage.h"
#include "engine/settings/Settings.h"
#include "engine/sound/Sound.h"
#include "platform/desktop/Assets.h"
#include "platform/desktop/JavaStandIn.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace desktop {

using engine::stage;
using engine::Vec2;

namespace {

/// The SDL window that the stage is drawn onto. It closes as the process ends.
class Window : public engine::Surface {
public:
    Window()
    {
        // SDL reads these attributes when it creates the window and its context, so they have to
        // be set before.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
        const engine::Size size = stage().windowSize();
        window = SDL_CreateWindow("Grubwick", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                  static_cast<int>(size.width), static_cast<int>(size.height), SDL_WINDOW_OPENGL);
        if (window)
            context = SDL_GL_CreateContext(window);
        // SDL gives 0 when the swap interval was accepted. Without a context this stays false, and
        // isOpen reports the failure.
        waitsForScreen = context && SDL_GL_SetSwapInterval(1) == 0;
    }

    bool isOpen() const { return context != nullptr; }

    engine::Size pixels() const override
    {
        int width = 0;
        int height = 0;
        // Asks for the drawable's pixels, which need not be the window's size in points.
        SDL_GL_GetDrawableSize(window, &width, &height);
        return {static_cast<float>(width), static_cast<float>(height)};
    }

    void present() override
    {
        SDL_GL_SwapWindow(window);
        // Without the screen's pace the loop would spin freely, so it rests for about half a step:
        // at 60 steps a second, 1000 / 60 is 16 and half of that 8 ms.
        if (!waitsForScreen)
            SDL_Delay(1000 / engine::Stage::stepsPerSecond / 2);
    }

private:
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool waitsForScreen = false;
};

/// What the player does to the window, told to the game as what happens to a phone.
class Player {
public:
    explicit Player(engine::Application& application) : application(application) {}

    void handle(const SDL_Event& event);
    void handOnTouches() { fingers.handOn(); }
    void leave();
    bool hasClosed() const { return closed; }

private:
    void comeBack();
    void pressKey(SDL_Keycode key);
    void tilt(Vec2 lean);

    engine::Application& application;
    engine::Fingers fingers;
    bool away = false;
    bool closed = false;
    Vec2 lean;                                  ///< of the phone, -1 to 1; it stays as it is held
};

/// In points, from the lower left.
Vec2 place(int x, int y)
{
    // SDL counts y from the top: in a window 320 high, 20 from the top becomes 300 from the
    // bottom.
    return {static_cast<float>(x), stage().windowSize().height - static_cast<float>(y)};
}

void Player::handle(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_QUIT:
        closed = true;
        break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST || event.window.event == SDL_WINDOWEVENT_MINIMIZED)
            leave();
        else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
            comeBack();
        break;
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
            fingers.down(0, place(event.button.x, event.button.y));
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            fingers.up(0, place(event.button.x, event.button.y));
        break;
    case SDL_MOUSEMOTION:
        // The state holds the buttons that are down during the motion, so moving with the left one
        // released is no touch.
        if (event.motion.state & SDL_BUTTON_LMASK)
            fingers.move(0, place(event.motion.x, event.motion.y));
        if (event.motion.state & SDL_BUTTON_RMASK) {
            const Vec2 at = place(event.motion.x, event.motion.y);
            const engine::Size window = stage().windowSize();
            // The pointer's place in the window gives the lean: 0 in the middle, 1 at the right or
            // upper edge, -0.5 a quarter of the way from the left.
            tilt({at.x / window.width * 2 - 1, at.y / window.height * 2 - 1});
        }
        break;
    case SDL_KEYDOWN:
        pressKey(event.key.keysym.sym);
        break;
    case SDL_KEYUP:
        if (event.key.keysym.sym == SDLK_ESCAPE)
            engine::input().keyUp(engine::Key::back);
        break;
    }
}

void Player::pressKey(SDL_Keycode key)
{
    // 16 presses lead from level to the full lean. A sixteenth is exact in binary, so as many
    // presses back end at exactly 0. Held keys repeat and go on tilting.
    constexpr float notch = 1 / 16.0f;
    switch (key) {
    case SDLK_LEFT: return tilt({lean.x - notch, lean.y});
    case SDLK_RIGHT: return tilt({lean.x + notch, lean.y});
    case SDLK_DOWN: return tilt({lean.x, lean.y - notch});
    case SDLK_UP: return tilt({lean.x, lean.y + notch});
    case SDLK_SPACE: return tilt({0, 0});
    }
}

void Player::tilt(Vec2 newLean)
{
    // The kept lean is the plain value, not its square, so that the next notch starts from it.
    // Multiplying by the absolute value keeps the sign: a lean of -0.5 gives -0.25 g.
    lean = {std::clamp(newLean.x, -1.0f, 1.0f), std::clamp(newLean.y, -1.0f, 1.0f)};
    // Squares are fine around zero and reach a whole g at the end.
    engine::input().tilt({lean.x * std::abs(lean.x), lean.y * std::abs(lean.y)});
}

// Losing focus and being minimized can both be reported for one departure, and closing calls this
// again; the flag lets the application hear of it once.
void Player::leave()
{
    if (!away)
        application.enteredBackground();
    away = true;
}

void Player::comeBack()
{
    if (away)
        application.enteredForeground();
    away = false;
}

void play(const Game& game, Window& window)
{
    // Made before the application so that the launch already finds a Java side, and kept until the
    // stage has been cleared.
    const JavaStandIn java(game, JavaStandIn::Answers::afterASecond);
    engine::Application& application = game.application();
    application.launched();
    Player player(application);
    const double frequency = static_cast<double>(SDL_GetPerformanceFrequency());
    uint64_t last = SDL_GetPerformanceCounter();
    while (!player.hasClosed() && !stage().hasQuit()) {
        if (stage().isHalted())
            SDL_WaitEvent(nullptr);
        for (SDL_Event event; SDL_PollEvent(&event);)
            player.handle(event);
        // Comes after the queue is drained and before the stage advances, so that the coming steps
        // can hear these touches.
        player.handOnTouches();
        const uint64_t now = SDL_GetPerformanceCounter();
        stage().advance(static_cast<double>(now - last) / frequency);
        last = now;
        stage().draw();
        window.present();
    }
    // Closing counts as going to the background, unless the game is there already. The stage is
    // then cleared while the window and its context still exist.
    player.leave();
    stage().clear();
}

}

int playInWindow(const Game& game)
{
    findAssets();
    // SDL allocates the path, so it is freed here. If there is none, the game plays on without
    // opening a store.
    if (char* folder = SDL_GetPrefPath(nullptr, "grubwick")) {
        engine::settings().open(std::string(folder) + "settings");
        SDL_free(folder);
    }

    if (SDL_Init(SDL_INIT_VIDEO) == 0) {
        Window window;
        if (window.isOpen()) {
            engine::sound().openDevice();
            play(game, window);
            engine::sound().closeDevice();
            engine::settings().close();
            return 0;
        }
    }
    // Reached when SDL cannot start as well as when the window or its context is missing.
    std::fprintf(stderr, "The window cannot be opened: %s\n", SDL_GetError());
    return 1;
}

}
