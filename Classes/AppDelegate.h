#pragma once

#include "GVEventHandlerIAP.h"
#include "Game.h"

/// Starts the game, and carries it through the background.
class AppDelegate : public Application {
public:
    bool launched() override;
    void enteredBackground() override;
    void enteredForeground() override;

private:
    GVEventHandlerIAP storeEvents;              ///< no store library calls it
    bool musicWaits = false;                    ///< for the foreground
};

/// The game's one application.
AppDelegate& appDelegate();
