#pragma once

#include "GVLevel.h"
#include "characters/Level51GVTSide.h"
#include "levels/Level23/Level23BG.h"

/// Falling rocks: Mox runs by himself, and a tap makes him jump over the rocks that stand or fall in his way. The
/// finish line wins, a rock loses.
class Level23 : public GVLevel {
public:
    static Level23* create() { return make<Level23>(); }

    // Level23.cpp: the scene, its runs and the jump
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;

    // Level23Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void disableSloMo() override;
    void disableQuestion() override;
    bool canBegin(GVBoosterType type) const override;

    // What a player sees, or has a feeling for
    const Level23BG& course() const { return *world; }
    float speedValue() const;                   ///< the seconds in which a quarter of the window passes
    float riseSeconds() const;                  ///< of a jump that begins now
    bool isJumping() const { return moxRig->isRunning(jumpTag); }

protected:
    void update(float seconds) override;
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;

private:
    static constexpr int jumpTag = 1234, landingTag = 898792;      ///< actions of the rig

    void setLevelDetails();
    void purgeLevel();
    Vec2 moxSpot(float height) const { return {0.2f * size().width, height * size().height}; }
    bool isOnFoot() const { return !isRocketActive && !isLanding() && !isJumping(); }
    void startWalking();
    void stopWalking();
    void startJump();
    void moxFall();
    void crossMat(Level23BG::Mat mat);
    void checkDeathConditions();

    // Boosters
    int rocketTarget() const;
    bool isLanding() const { return moxRig->isRunning(landingTag); }
    void landRocket();
    bool needsHand() const { return isOnFoot() && world->shouldJump(); }
    void showHint();

    Level23BG* world = nullptr;                 ///< each run has a new one, and a new rig
    Level51GVTSide* moxRig = nullptr;
    float levelNormalMoveSpeed = 0;             ///< the speed value without a booster: the mats change it
    bool jumpPending = false;                   ///< the touch that is down ends in a jump
    int rocketTargetRocks = 0;
};
