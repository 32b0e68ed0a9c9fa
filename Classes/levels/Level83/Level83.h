#pragma once

#include "GVLevel.h"
#include "characters/GVTSide.h"
#include "levels/Level83/Level83BG.h"

/// Parachute: Mox sinks down a shaft, and is tilted past spikes and birds. No map leads here.
class Level83 : public GVLevel {
public:
    static Level83* create() { return make<Level83>(); }

    // The scene, its runs and its play (Level83.cpp)
    bool init() override;
    void levelStart() override;
    void onAcceleration(Vec2 gravity) override;

    // What a player sees
    float fallSpeed() const;                    ///< points a step
    bool waitsForTilt() const { return wait == Wait::firstTilt || wait == Wait::hint; }
    Level83BG* shaftWorld = nullptr;
    GVTSide* moxRig = nullptr;

    // Boosters (Level83Boosters.cpp)
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

private:
    /// What a phone holds: at first the shaft and the birds; after a hint the birds for a little longer.
    enum class Wait { none, firstTilt, hint, birds };

    void showTiltTutorial(int side);
    void removeHint();
    void update(float) override;
    void checkLoseConditions();

    bool acceptsBooster(GVBoosterType type) const override;
    int rocketRows() const { return (Level83BG::laneRows - shaftWorld->rowsAbove(moxRig)) / 2; }
    void checkRocketEnd();
    void endRocket() { disableRocket(); }
    bool isRocketFlying() const { return isRocketActive && !isScheduled(&Level83::endRocket); }

    Wait wait = Wait::none;
    int requiredTilt = 0;                       ///< the side that the phone shows: -1 left, 1 right, 0 either
    float targetX = 0;
    int rocketEndRow = 0;
};
