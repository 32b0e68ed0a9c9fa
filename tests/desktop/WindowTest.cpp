/*
 * Plays the small game in the real window loop, with SDL drivers that need neither display nor
 * sound, and feeds it made-up events. The events are queued on the stage before playInWindow is
 * called, because that call returns only once the window is closed. Each test must therefore also
 * queue an SDL_QUIT. Afterwards the settings are read from the temporary folder.
 */
#include "engine/node/Stage.h"
#include "engine/settings/Settings.h"
#include "platform/desktop/Window.h"
#include "tests/engine/TemporaryFolder.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>

using engine::settings;
using engine::stage;

namespace {

void push(uint32_t type, const std::function<void(SDL_Event&)>& fill = {})
{
    SDL_Event event{};
    event.type = type;
    if (fill)
        fill(event);
    SDL_PushEvent(&event);
}

void pushButton(uint32_t type, int x, int y)
{
    push(type, [=](SDL_Event& event) {
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
    });
}

// The state is a mask of all buttons held during the move, unlike the single button of a press.
void pushMove(uint32_t buttons, int x, int y)
{
    push(SDL_MOUSEMOTION, [=](SDL_Event& event) {
        event.motion.state = buttons;
        event.motion.x = x;
        event.motion.y = y;
    });
}

void pushKey(uint32_t type, SDL_Keycode key)
{
    push(type, [=](SDL_Event& event) { event.key.keysym.sym = key; });
}

void pushChange(SDL_WindowEventID change)
{
    push(SDL_WINDOWEVENT, [=](SDL_Event& event) { event.window.event = static_cast<uint8_t>(change); });
}

// Each round queues the next one: 5 goes through four more rounds, and the work is done in the
// fifth. A number of 1 or less does it in the first.
void afterSteps(int steps, const std::function<void()>& work)
{
    stage().later([=] { steps > 1 ? afterSteps(steps - 1, work) : work(); });
}

/// Plays until the window is closed, then opens what the game has stored.
void playAndReadSettings(const TemporaryFolder& folder)
{
    // These must be set before the window opens, since the game's data folder and SDL's drivers
    // are chosen from them.
    setenv("XDG_DATA_HOME", (folder / "").c_str(), 1);
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    EXPECT_EQ(desktop::playInWindow(desktop::theGame()), 0);
    settings().open(folder / "grubwick/settings");
}

}

TEST(Window, whatThePlayerDoesHappensToThePhone)
{
    stage().later([] {
        pushButton(SDL_MOUSEBUTTONDOWN, 300, 450);
        pushMove(SDL_BUTTON_LMASK, 310, 450);
        pushButton(SDL_MOUSEBUTTONUP, 310, 450);
        pushKey(SDL_KEYUP, SDLK_ESCAPE);
        // The middle of the upper edge in a window 1334 wide. With the right arrow after it, the
        // gravity must come out as 1/256 and 1.
        pushMove(SDL_BUTTON_RMASK, 667, 0);
        pushKey(SDL_KEYDOWN, SDLK_RIGHT);
        pushChange(SDL_WINDOWEVENT_FOCUS_LOST);
        pushChange(SDL_WINDOWEVENT_MINIMIZED);
        pushChange(SDL_WINDOWEVENT_FOCUS_GAINED);
    });
    afterSteps(5, [] { push(SDL_QUIT); });
    const TemporaryFolder folder;
    playAndReadSettings(folder);

    EXPECT_EQ(settings().integer("X"), 300);
    // The pointer's y grows downward and the game's upward: 750 - 450 = 300.
    EXPECT_EQ(settings().integer("Y"), 300);
    EXPECT_EQ(settings().integer("MovedX"), 310);
    EXPECT_EQ(settings().integer("BackKeys"), 1);
    EXPECT_EQ(settings().real("TiltX"), 1 / 256.0);
    EXPECT_EQ(settings().real("TiltY"), 1);
    // Focus lost, minimized and the quit together must reach the game as two calls, not three.
    EXPECT_EQ(settings().integer("Backgrounds"), 2);
}

TEST(Window, theMovesOfOneStepReachTheGameAsOne)
{
    const auto drag = [](int from, int to) {
        // Starts one stride on, as the pointer is already at the first place. From 300 to 340 this
        // pushes eight moves, the first at 305.
        for (int x = from + 5; x <= to; x += 5)
            pushMove(SDL_BUTTON_LMASK, x, 450);
    };
    stage().later([=] {
        pushButton(SDL_MOUSEBUTTONDOWN, 300, 450);
        drag(300, 340);
    });
    // Further apart than the five steps that one frame may take.
    afterSteps(7, [=] { drag(340, 400); });
    afterSteps(14, [] { push(SDL_QUIT); });
    const TemporaryFolder folder;
    playAndReadSettings(folder);

    // Eight and twelve moves are pushed, but each batch falls into one step and arrives as a
    // single move.
    EXPECT_EQ(settings().integer("Moves"), 2);
    // The second move is measured from where the first ended: 400 - 340.
    EXPECT_EQ(settings().integer("Stride"), 60);
    EXPECT_EQ(settings().integer("MovedX"), 400);
}
