#pragma once

#include "GVLevel.h"
#include "characters/Level51GVTSide.h"
#include "levels/Level35/Level35BG.h"

/// Cliff climb: Mox flies up while a finger is down, and is tilted past rocks, traps and flying monsters.
class Level35 : public GVLevel {
public:
    static constexpr int moxTag = 12002, handTag = 12001, phoneTag = 989302;

    static Level35* create() { return make<Level35>(); }

    // The scene and its runs (Level35.cpp)
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    Level35BG* background = nullptr;

    // Play (Level35Play.cpp)
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }
    void onAcceleration(Vec2 gravity) override;

    // Boosters (Level35Boosters.cpp)
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    bool canBegin(GVBoosterType type) const override;

private:
    static constexpr int bangTag = 891937;

    void addMox();
    void showTiltTutorial();
    void addHand();
    void removeOpeningHand() override;

    void update(float) override;
    void placeMox();
    void checkBrainCollision();
    void checkLoseConditions();
    float winHeight() const { return 0.927f * background->size().height; }

    bool findFreePlaceSideways();
    void findFreePlaceBelow();

    Level51GVTSide* moxRig = nullptr;
    Level35BG::Hit lastHitKind = Level35BG::Hit::rock;
    int rocketTargetHeight = 0;
    bool tiltTutorialShown = false;
    bool hasTouched = false;                    ///< in this run
    bool waitsForTouch = false;                 ///< out of harm: he hangs where a respawn, the rocket or a hint has left him
    int fingersDown = 0;
};
