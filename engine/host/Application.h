#pragma once

namespace engine {

/// What the platform tells the game about its own life.
class Application {
public:
    virtual ~Application() = default;
    virtual bool launched() = 0;
    virtual void enteredBackground() = 0;
    virtual void enteredForeground() = 0;
};

}
