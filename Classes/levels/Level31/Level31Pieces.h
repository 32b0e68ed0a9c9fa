#pragma once

#include "Game.h"

// All pictures but the brain's are frames of "Level31.plist".

/// Or the square that stands for a missing one.
void showLevel31Picture(Sprite* sprite, const std::string& name);

/// A car of the train; it stands on its lower-left corner.
class Level31Car : public Sprite {
public:
    static Level31Car* create(Vec2 position) { return make<Level31Car>(position); }
    bool init(Vec2 position);

    /// In place of its last move. Without `moveTo` it goes by `target`, and always without end.
    void animateCartToPosition(float duration, Vec2 target, bool moveTo, bool forever);
    void startWheelAnimation(float speed, float seconds = 0.1f);   ///< 4 degrees for each point of speed in that time

    Sprite* leftWheel = nullptr;                ///< beside it in its parent, since a car is stretched
    Sprite* rightWheel = nullptr;
};

/// A rock that hangs down, and to the left of its position.
class Level31Spike : public Sprite {
public:
    static Level31Spike* create(Vec2 position) { return make<Level31Spike>(position); }
    bool init(Vec2 position);
};

/// A coin that turns about its right edge. A spare: the train carries `CoinTop`s.
class Level31Coin : public Sprite {
public:
    static Level31Coin* create(Vec2 position) { return make<Level31Coin>(position); }
    bool init(Vec2 position);

    void startCoinAnimation();
    void startCollectCoinAnimation();           ///< it shrinks and goes
};

/// A brain that bobs; a spare as well.
class Level31Brain : public Sprite {
public:
    static Level31Brain* create(Vec2 position) { return make<Level31Brain>(position); }
    bool init(Vec2 position);

    void startBrainAnimation();
    void startCollectBrainAnimation();          ///< it shrinks and goes
};
