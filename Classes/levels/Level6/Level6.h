#pragma once

#include "GVLevel.h"
#include "characters/GVTTop.h"
#include "levels/Level6/Level6Rocks.h"
#include "levels/shared/Backdrop.h"
#include "levels/shared/ExitArrow.h"

#include <optional>

/// River crossing: Mox spins on a drifting stone, and a tap makes him jump the way he faces. From the fifth column he
/// jumps to the right bank and wins; the water, a monster and the lower edge lose.
class Level6 : public GVLevel {
public:
    static Level6* create() { return make<Level6>(); }

    // Level6.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void levelLost() override;

    // Level6Play.cpp: taps, jumps, the drift and what he touches
    bool onTouchBegan(const Touch& touch) override;

    // Level6Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void disableShield() override;
    void enableSloMo() override;
    void disableSloMo() override;

    // Level6Hint.cpp: the search for a safe stone
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    Level6Rocks* rocks = nullptr;
    const Node* currentPlatform = nullptr;      ///< the stone that he stands on or jumps to; null on the start point
    int currentColumn() const { return currentPlatform ? Level6Rocks::columnOf(currentPlatform) : 0; }
    bool isJumping() const;                     ///< to a stone, the bank or the water
    bool handWaits() const { return hintTarget.has_value(); }
    const Node* aimedPlatform() const;          ///< where a tap would take him now
    bool facesExit() const;
    Vec2 exitPoint() const { return {0.95f * size().width, 0.9f * size().height}; }
    float speedDampingFactor = 0;               ///< the river's flow
    int coinsPicked = 0;

protected:
    void update(float seconds) override;
    void removeOpeningHand() override;

private:
    using Target = const Node*;                 ///< a stone; null for the exit

    static constexpr int jumpTag = 2090;
    static constexpr int moxZ = 148, guideZ = 150;

    // The scene
    void addShrubbery();
    void addMox();
    void addArrow();
    void addExit();
    Vec2 startPoint() const { return {0.05f * size().width, 0.135f * size().height}; }
    Vec2 rescuePoint() const { return {0.06f * size().width, 0.11f * size().height}; }
    void putMox(const Node* platform);          ///< whole and still; on the start point for null
    void adjustArrow();
    void startRiver();
    void stopRiver();
    void startRotateMox() { Level6Rocks::spin(moxRig); }

    // Play
    float bearingOf(Vec2 point) const;          ///< like his rotation: clockwise from the right
    bool faces(const Node* platform) const;
    Vec2 placeOf(Target target) const { return target ? Level6Rocks::placeOf(target) : exitPoint(); }
    void checkMoxMovePossibility();
    Action* hop(float seconds, Vec2 way) const;
    void moveMoxToRock(Target target);
    void reachBank() { win(); }
    void moveMoxToWater();
    void moxDrowning();
    void rescue();
    void flow(float seconds);
    void checkMoxCollision(const Rect& whole);  ///< these three take his full box
    void checkBrainCollision(const Rect& whole);
    void checkCoinCollision(const Rect& whole);

    // Boosters
    int rocketHops() const;
    void moveMoxWithRocket();
    const Node* getTopMostPlatform() const;

    // The hint
    std::optional<Target> getHint(bool forRocket = false) const;
    const Node* platformUnderABrain() const;
    const Node* nearestCoinPlatform() const;
    const Node* nextPlatform() const;
    bool checkSafeMove(Vec2 target) const;
    void face(Target target);
    void showHint(Target target);
    void followHint();

    Backdrop* background = nullptr;
    GVTTop* moxRig = nullptr;
    float moxBaseScale = 1;
    Sprite* arrow = nullptr;                    ///< shows where he faces
    ExitArrow* exitArrow = nullptr;

    bool riverFlows = false;
    float speedUpTimer = 0;
    std::optional<Target> hintTarget;           ///< of the next tap, while the hand shows
    bool shieldSpent = false;                   ///< by a monster; it ends at the next landing
    int rocketHopsLeft = 0;
    enum class Boost { none, coming, given } rocketRiverBoost = Boost::none;
};
