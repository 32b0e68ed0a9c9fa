#pragma once

#include "levels/shared/Backdrop.h"

/// Bright ripples that drift to the left without end.
class Level17Waves : public Layer {
public:
    static Level17Waves* create() { return make<Level17Waves>(); }
    bool init() override;

    void setSpeed(float seconds) { rippleSpeed = seconds; }    ///< for a quarter of the window
    void startMovement() { startUpdate(); }
    void stopMovement() { stopUpdate(); }

protected:
    void update(float seconds) override;

private:
    Backdrop* ripples = nullptr;
    float rippleSpeed = 1;
};

/// The plants along the edges of the pond, from "Level17-Background.plist".
class Level17Shrubbery : public Layer {
public:
    static Level17Shrubbery* create() { return make<Level17Shrubbery>(); }
    bool init() override;
};
