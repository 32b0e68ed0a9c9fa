#pragma once

#include "GVLevel.h"
#include "actors/CommonRocketTop.h"
#include "characters/GVTTop.h"
#include "levels/Level11/Level11BG.h"
#include "levels/Level11/Level11Obstacles.h"
#include "levels/shared/NeutralTilt.h"

/// River rafting: a tilt steers the raft up and down, past rows of rocks and creatures that come ever faster. The
/// sixtieth row is the finish; a hit loses.
class Level11 : public GVLevel {
public:
    static Level11* create() { return make<Level11>(); }

    // Level11.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;

    // Level11Play.cpp: tilt, rows, hits and pickups
    void onAcceleration(Vec2 gravity) override;

    // Level11Boosters.cpp
    bool canBegin(GVBoosterType type) const override { return type != BoosterHint || nextRow(); }
    void disableAllBoosters() override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

    // What a player sees
    Rect craftBox() const;
    std::vector<Level11Obstacles*> rows() const;    ///< from left to right
    Level11Course course;
    float Level11MoveSpeed = 1.9f;              ///< seconds in which the rows go a quarter of the window; a start rocket finds this one
    int coinsCollected = 0;

protected:
    void update(float seconds) override;
    void gamePauseScreenResumeButtonSelected() override;
    bool outlasts(GVBoosterType running, GVBoosterType coming) const override { return running == BoosterSlowMo && coming == BoosterRespawn; }
    void showShield(bool shown) override { shown ? moxRig->animateShield() : moxRig->stopAnimateShield(); }
    void showPotion(bool shown) override;

private:
    static constexpr float normalSpeed = 0.9f;
    static constexpr int craftZ = 100;

    // The scene
    void addCraft();
    void addMox();
    void showTiltPicture(Sprite* picture);

    // Play
    void moveCraft(double amount);
    void setMoveSpeed(float seconds);
    void restartRowTimer(float speed);          ///< it keeps this pace, whatever speed-ups do later
    void addObstaclesLayer();
    void updateMoveSpeed();
    void checkRow(Level11Obstacles* row);
    void checkObstacleCollsion(Level11Obstacles* row, Node* piece);
    void sweepPiece(Node* piece);
    void flyCoin(std::optional<Vec2> from);
    void checkLoseBoosters();
    void reachFinishLine();

    // Boosters
    void armRowsAhead();
    const Level11Obstacles* nextRow() const;    ///< that the raft has not passed; null while none is near

    Level11BG* riverBackground = nullptr;
    Layer* rowLayer = nullptr;
    Node* deck = nullptr;                       ///< is steered; raft and Mox bob on it
    Sprite* craft = nullptr;
    Sprite* whiteCraft = nullptr;               ///< blinks during a potion
    CommonRocketTop* rocketFlame = nullptr;
    GVTTop* moxRig = nullptr;

    NeutralTilt tilt;
    bool tiltTutorialShown = false;             ///< outlasts a restart, though not a rocket
    int lastSpeedUpRowCount = 0;
    float savedMoveSpeed = normalSpeed;         ///< what rocket and slow motion return to
    int rocketEndRowCount = 0;
};
