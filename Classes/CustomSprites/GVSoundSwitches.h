#pragma once

#include "Game.h"

/// The player's switches for music and sound: whoever shows them derives from it. Each has two pictures in one place;
/// the visible one shows the state, and a tap changes it.
class GVSoundSwitches {
public:
    void musicOnButtonClicked();
    void musicOffButtonClicked();
    void soundOnButtonClicked();
    void soundOffButtonClicked();

protected:
    ~GVSoundSwitches() = default;
    virtual std::string ownMusic() const = 0;   ///< starts as music is switched on

    struct Switch { Sprite* on = nullptr; Sprite* off = nullptr; };
    Switch musicSwitch;
    Switch soundSwitch;
    void showSwitches() const;
    bool tapSwitch(Vec2 point);                 ///< false when none is there
};
