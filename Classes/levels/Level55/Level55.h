#pragma once

#include "GVLevel.h"
#include "levels/Level55/Level55BirdsLayer.h"
#include "levels/Level55/Level55BrainsLayer.h"
#include "levels/Level55/Level55MoxRideLayer.h"

/// Wheel ride: tilt rolls Mox to the openings of 29 steps, a tap hops over what is in his way.
class Level55 : public GVLevel {
public:
    static constexpr int phoneTag = 88888;

    static Level55* create() { return make<Level55>(); }

    // The scene and its runs (Level55.cpp)
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    Level55BGLayer* tower = nullptr;
    // Each run has its own of these.
    Level55MoxRideLayer* rider = nullptr;
    Level55BrainsLayer* brainsLayer = nullptr;
    Level55BirdsLayer* birdsLayer = nullptr;

    // Play (Level55Play.cpp)
    void onAcceleration(Vec2 gravity) override;
    bool onTouchBegan(const Touch& touch) override;

    // Boosters (Level55Boosters.cpp)
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enablePotion() override;
    void disablePotion() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

private:
    static constexpr int left = -1, right = 1;

    void addLayers();
    void levelWon() override;
    void levelLost() override;
    void showPhone(Sprite* phone);
    void showInitialTutorial();
    void removeOpeningHand() override;

    void update(float) override;
    void acceptTilt();
    bool isBlocked(int side) const;
    void drop();
    void scrollBy(float distance);
    void avoidBlockade();
    void checkBirds();

    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override { return hasSteered || (type != BoosterPotion && type != BoosterSlowMo); }
    int stepsOfARocket() const { return (Level55BGLayer::lastStep - rider->getCurrentStep()) / 2; }
    void boosterTimeIsUp(GVBoosterType type) override;
    void protectBriefly();
    void potionRunsOut();
    void flyRocket();
    void pushOutOfBlockades();
    std::optional<float> distanceToGap(int side) const;
    int sideOfNearerGap() const;                ///< 0 when they are equally far, or there is none

    int requiredTilt = 0;                       ///< the side that the hint shows; 0 for either
    bool hasSteered = false;
    bool shieldHit = false;
    float rocketTilt = 0;                       ///< for the next reading
    int rocketStepsLeft = 0;
};
