#pragma once

#include "GVLevel.h"
#include "actors/Alligator.h"
#include "characters/GVTTop.h"

/// Laser: Mox turns on a rock in the river, and each tap shoots where he faces. Alligators swim at him from the corners;
/// he wins when all are gone, and loses when one bites.
class Level13 : public GVLevel {
public:
    static Level13* create() { return make<Level13>(); }

    // Level13.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;
    void levelLost() override;

    // Level13Laser.cpp
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

    // Level13Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    void disableAllBoosters() override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    std::vector<Alligator*> liveGators() const;
    std::vector<Node*> brains() const { return brainLayer->children(); }
    std::vector<Node*> beams() const { return laserLayer->children(); }

protected:
    void update(float seconds) override;
    void removeOpeningHand() override { cancel(&Level13::enableQuestion); }

private:
    static constexpr int gatorsInAll = 45, brainsInAll = 3;
    static constexpr int liveGatorTag = 9130, dyingGatorTag = 9135;

    // The scene
    void addBackground();
    void addSwirl(Vec2 anchor, float x, bool turnedOver);
    void addRock();
    void addMox();
    void showGatorsLeft() { setCounterText("Alligators Left", gatorsInAll - gatorsKilled()); }

    // Level13Play.cpp: what swims in, and what it meets
    float moveSpeed() const;                    ///< the seconds by which turns, spawns and swims are measured
    void resetmoxAndRockMoveSpeed();
    void resetGatorMoveSpeed();
    void swimToRock(Node* obstacle);
    void addAlligator();
    bool checkAndAddBrain();
    Vec2 getCorrectPositionGator() const;
    int gatorsKilled() const;
    void kill(Alligator* gator);
    bool isInRocketBand(const Node* obstacle) const;
    void checkGatorAndLaserCollision();
    bool isOnRock(const Node* gator) const;
    void checkGatorAndRockCollision();
    void bite();
    void checkBrainCollision();

    // The laser
    void shoot();
    void fireBurstsEvery(float seconds);
    void ceaseFire();
    void addLaserBeam(float angle);
    void clearOutOfScreenLaser();
    Node* beamThatMeets(const Rect& box) const;

    // Boosters
    void checkHintForGator();

    float pictureScale = 1;
    Layer* gatorLayer = nullptr;
    Layer* laserLayer = nullptr;
    Layer* brainLayer = nullptr;
    Sprite* rock = nullptr;
    GVTTop* moxRig = nullptr;
    Size gatorHitSize;                          ///< around its middle, however it is turned

    int obstaclesCreated = 0;                   ///< alligators and brains
    int brainsCreated = 0;
    int nextBrainAt = 0;                        ///< a number of obstacles, like the next
    int rocketEndsAt = 0;
    bool allSpawned = false;
};
