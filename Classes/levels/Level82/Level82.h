#pragma once

#include "GVLevel.h"
#include "characters/GVTSide.h"
#include "levels/Level82/Level82BG.h"
#include "levels/shared/PlayWidth.h"

/// Moving platforms: each tap makes Mox jump the same way forward, so the moment decides. No map leads here.
/// The course follows the window's height, so Mox and his jumps are measured by `playWidth`.
class Level82 : public GVLevel {
public:
    static constexpr int lastPlatform = 30;     ///< from which the final jump goes; 31 leads nowhere

    static Level82* create() { return make<Level82>(); }

    // The scene and its runs (Level82.cpp)
    bool init() override;
    void levelStart() override;

    // What a player sees
    bool isJumping() const { return moxRig->isRunning(jumpTag); }
    float scrollFor(float x) const;             ///< how far the world moves for a jump to this x of the window
    Level82BG* platformWorld = nullptr;
    GVTSide* moxRig = nullptr;
    int currentMoxPlatformPosition = 0;         ///< 0 is the start ground

    // Play (Level82Play.cpp)
    void onTouchEnded(const Touch& touch) override;

    // Boosters (Level82Boosters.cpp)
    bool canBegin(GVBoosterType type) const override;
    void enableRespawn() override;
    void enableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

private:
    static constexpr int jumpTag = 13090;

    void addHand();                             ///< the platforms wait for its jump

    void update(float) override;
    void moveMox();
    void jumpToTheEnd();
    void hopTo(int number, float seconds, float height);
    float adjustedRockBackgroundPostion(float x);
    Vec2 standingPoint(int number) const;
    Vec2 finalTarget() const;
    void playLandSound() { playEffect("Level66-EggHit.mp3"); }
    void checkLanding();
    void adjustMoxPosititionRock() { moxRig->setPosition(standingPoint(currentMoxPlatformPosition)); }
    void checkContacts();
    bool survivesHit();
    void putBack();

    bool acceptsBooster(GVBoosterType type) const override;
    int rocketTarget() const { return currentMoxPlatformPosition + (lastPlatform - currentMoxPlatformPosition) / 2; }
    void flyRocket();
    int nextForHint() const;
    bool isNextAJumpAhead() const;
    float slowMoSeconds() const { return isSlowMotionActive ? 1 : 0; }

    int previousMoxPlatformPosition = 0;
    int rocketTargetPlatform = 0;
    float lastMoxY = 0;
    bool isMovingDown = false;
    bool isSureJump = false;                    ///< the last one was the hint's or the rocket's; no monster harms him
};
