#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "characters/GVTTightrope.h"
#include "levels/shared/NeutralTilt.h"

/// Tightrope: tilting the phone sideways keeps Mox upright, forwards and back walks him along the rope. He wins a little
/// above the window's middle, and falls when he leans too far.
class Level86 : public GVLevel {
public:
    static Level86* create() { return make<Level86>(); }

    // Level86.cpp: the scene, its runs and the countdown
    bool init() override;
    void levelStart() override;
    void levelPause() override;
    void clearRun() override;
    void levelWon() override;

    // Level86Play.cpp: balance, walk, fall and boosters
    void onAcceleration(Vec2 gravity) override;
    bool canBegin(GVBoosterType type) const override { return type != BoosterRocket || isBalancing(); }
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;

    // What a player sees
    bool isBalancing() const { return levelStarted && !isLossOpen() && !isDecided(); }
    float lean() const { return moxHolder->rotation(); }        ///< degrees to the right
    Vec2 moxPoint() const { return moxHolder->pointToWorld(moxRig->position()); }
    const Node* nextBrain() const { return brainsTaken < brainCount ? brains[brainsTaken] : nullptr; }

protected:
    void update(float seconds) override;

private:
    static constexpr int brainCount = 3;
    static constexpr float winLine = 0.55f;     ///< of the window's height

    // The scene
    float pathColumnX() const;
    int setupMoxPosition() const;               ///< the holder's height at the start
    void setupBrainSprites();
    void setupMox();
    void setReadyText();
    void standMox(float height, float scale);   ///< upright, for a new countdown
    void startCountdown();
    void startBalancing();
    void runAnimateText(const std::string& text, std::function<void()> ended);

    // Play
    void moxMovement(float sideways);
    void walk();
    void checkBrainCollision();
    void moxFell(float side);                   ///< -1 to the left, 1 to the right
    void saveMox();

    Layer* brainLayer = nullptr;
    BrainsCommon* brains[brainCount] = {};      ///< from the lowest up; those that were taken are gone
    Node* moxHolder = nullptr;                  ///< its turn is his lean, its height his progress
    GVTTightrope* moxRig = nullptr;
    float initialRigScale = 1;
    Label* readyLabel = nullptr;

    bool levelStarted = false;                  ///< from "BALANCE!" until the next countdown
    int brainsTaken = 0;
    NeutralTilt tiltReference;
    float driftPerFrame = 0;                    ///< points up the rope
    float fallHeight = 0;                       ///< of the holder, when his last fall began
    float fallScale = 1;
};
