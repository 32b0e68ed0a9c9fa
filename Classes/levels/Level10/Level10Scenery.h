#pragma once

#include "Game.h"

/// It drifts along the top, and turns round outside the window.
class Level10Cloud : public Sprite {
public:
    static Level10Cloud* create(float scale) { return make<Level10Cloud>(scale); }
    bool init(float scale);

protected:
    void update(float seconds) override;

private:
    float direction = 1;
};

/// It rises until all of it shows, and meanwhile sways and breathes. Whatever its box contains is in it.
class Level10Lava : public Sprite {
public:
    static constexpr float potionSeconds = 10.75f;      ///< as long as its glow

    static Level10Lava* create() { return make<Level10Lava>(); }
    bool init() override;

    void startMovingUp() { startUpdate(); }
    void stopMovingUp() { stopUpdate(); }

    void enableShieldBooster();                 ///< a glow that pulses
    void enablePotionBooster();                 ///< one that flickers as it runs out
    void removeGlow() { removeChildren(); }

protected:
    void update(float seconds) override;

private:
    Sprite* addGlow();

    float baseScale = 1;
    float phase = 0.2f;                         ///< of its breathing
    bool phaseFalling = false;
    float driftDirection = 1;
};
