#pragma once

#include "engine/base/Geometry.h"
#include "platform/desktop/Game.h"
#include "platform/desktop/JavaStandIn.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace engine { class Surface; }

namespace desktop {

/// Plays the game without a display. The same calls have the same results on every run: the clock, the random
/// draws and the stored settings are the driver's own. What stands in the engine's headers is asked there
/// (`settings()`, `sound()`, `stage().scene()`), what the scene shows in Screen.h.
///
/// The game's own objects live as long as the process, so a test launches once; CTest gives each a process.
class Driver {
public:
    /// Nothing runs yet. Window size, random seed, wall clock and stored settings may still be set, at the engine.
    explicit Driver(const Game& game);
    ~Driver();

    void launch();
    /// In place of `launch`: plays a launched game in a process that is then killed. The next launch finds its store
    /// and its clock, nothing else. Gives what `play` answers, and false when the process fails.
    bool playUntilKilled(const std::function<bool()>& play);

    void goToLevel(int type) { game.goToLevel(type); }
    void goToMap() { game.goToMap(); }
    void goToTitle() { game.goToTitle(); }

    // Time. In the background no step runs, but the clock goes on.
    void steps(int count);
    void wait(double seconds);                  ///< as many steps as a timer of that time
    void later(double seconds);                 ///< moves only the wall clock

    // What comes from outside is heard in the next step. Points of the window.
    void press(engine::Vec2 point, int finger = 0);
    void drag(engine::Vec2 point, int finger = 0);
    void release(engine::Vec2 point, int finger = 0);
    /// Down, and up 3 steps later; returns when the game has heard both.
    void tap(engine::Vec2 point);
    bool tap(const std::string& text);          ///< on the front-most visible text; false when there is none
    void tilt(engine::Vec2 gravity);            ///< in g, from now on
    void pressBack();

    // These act at once.
    void enterBackground();
    void enterForeground();
    bool callBack(const std::string& name, int number = 0);     ///< as the Java side would; false for an unknown name
    const std::string& lastRequest() const { return java.lastRequest(); }   ///< to the Java side

    bool savePicture(const std::string& file);  ///< the current frame, as PNG

private:
    const Game& game;
    JavaStandIn java;
    engine::Application* application = nullptr; ///< once launched
    std::string folder;                         ///< of the stored settings
    std::unique_ptr<engine::Surface> surface;   ///< once something must be drawn
};

}
