#pragma once

#include "GVLevel.h"
#include "actors/BoosterLooks.h"
#include "levels/shared/Backdrop.h"
#include "levels/shared/NeutralTilt.h"

/// Baby bird: a tilt walks it along a winding path of logs to its mother, who pays by the time it took. Off the path it
/// falls into the river.
class Level12 : public GVLevel {
public:
    static constexpr int firstBrainTag = 9130, secondBrainTag = 9131, padBrainTag = 9132;

    static Level12* create() { return make<Level12>(); }

    // Level12.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void levelResume() override;
    void clearRun() override;
    void levelWon() override;
    void levelLost() override;
    int calculateCoins() const;                 ///< by the clock; 0 leaves the reward to the win screen

    // Level12Play.cpp: tilt, the path, the fall, the mother and the brains
    void onAcceleration(Vec2 gravity) override;
    bool onTouchBegan(const Touch& touch) override;
    bool isOnBridge(Vec2 point) const;

    // Level12Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    Vec2 waypoint(int number) const;            ///< 1 to 11 are the corners of the path

    // Level12Hints.cpp: guides and measures that no run uses by itself
    void showHint();                            ///< world and clock wait behind a hand and an arrow
    void resumeFromHint() { resumeEverythingOnScreen(); }
    void addHand();                             ///< it taps the pink pad for a while
    void enableHint();                          ///< the bird waits while a phone shows all four tilts
    void disableHint();
    void calibrate();                           ///< the last reading becomes the neutral one
    float getRandomX() const;
    Rect getBabyBirdBoundingBox(Vec2 centre) const;

    // What a player sees
    Sprite* babyBird = nullptr;
    Sprite* motherBird = nullptr;
    Sprite* pinkPad = nullptr;

protected:
    void update(float seconds) override;
    void showShield(bool shown) override;
    void showPotion(bool shown) override;
    void disableQuestion() override { disableHint(); }

private:
    static constexpr int brainZ = 34, guideZ = 100;
    static constexpr int turnTag = 9122, restTag = 9123, padHandTag = 9193;

    // The scene
    void addRiver();
    Sprite* addToWorld(const std::string& picture, int z, Vec2 shares, float width);
    void loadWorldDetails();
    void setBabyBirdInitial();
    void addBrainsToLevel();

    // Play
    void takeNeutralTilt();
    Action* turnTowards(Vec2 way) const;
    void updateBirdMovement();
    bool checkCollisionWithLogBorder(Vec2 place) const;
    void checkingBoundingBoxes();
    void takePathBrain(Node* brain);
    void fall();
    void putBadyBirdOnBridge();
    void greetMother();

    // Boosters
    int findCurrentZone() const;                ///< −1 outside all
    void flyTo(Vec2 target);
    void stopBlinking(int tag);

    Frieze* river = nullptr;
    Sprite* bridgeLayer = nullptr;              ///< its pixels are the only ground
    Sprite* logBorder = nullptr;
    RocketFlame* rocketSprite = nullptr;
    float birdScale = 1;
    float motherScale = 1;
    Size birdSize;                              ///< at its start

    NeutralTilt tilt;
    Vec2 acceleration;                          ///< the last reading
    Vec2 velocity;                              ///< points a step
    Vec2 fallVelocity;
    bool tiltTutorialShown = false;
    int rocketWaypoint = 0;
    int rocketLastWaypoint = 0;                 ///< a flight from outside all zones keeps the last one's
};
