#pragma once

#include "GVLevel.h"
#include "characters/Level51GVTSide.h"
#include "levels/Level71/Level71Bee.h"

/// Bee dodge: Mox is dragged out of the way of falling bees. The 120th drop wins; two of them are brains, and the
/// flower at the left edge hides the third.
class Level71 : public GVLevel {
public:
    using Drops = std::vector<Kept<Level71Bee>>;

    static Level71* create() { return make<Level71>(); }

    // Level71.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void levelPause() override;
    void clearRun() override;

    // Level71Play.cpp: dragging, the rain and what it hits
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override;

    // Level71Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;

    // What a player sees
    const Drops& fallingBees() const { return bees; }
    const Drops& fallingBrains() const { return brainDrops; }
    int dropsLeft() const { return dropsPerPlay - dropsReleased; }
    bool isBrainHidden() const { return !hiddenBrainTaken; }
    Rect hitRect() const;                       ///< where a drop touches Mox

protected:
    void update(float seconds) override;
    void levelWon() override;
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;
    void removeOpeningHand() override;

private:
    static constexpr int dropsPerPlay = 120;
    static constexpr float dropInterval = 0.8f; ///< seconds
    static constexpr int blastTag = 36216;

    // The scene
    void addScenery(const std::string& picture, int z);
    void loadWorldDetails();
    void resetMox();
    void startTutorialAnimation();
    void stopTutorialAnimation();
    void turnMox(bool left) { moxRig->setScaleX(left ? -moxScaleX : moxScaleX); }
    bool facesLeft() const { return moxRig->scaleX() < 0; }
    void showBeesLeft() { setCounterText("Bees Left", dropsLeft()); }

    // Play
    bool isInBand(Vec2 point) const;            ///< where Mox follows the finger
    bool takeHiddenBrain(Vec2 touch);
    void dragMox();
    void rain();
    float getRandomX() const;
    void checkingProgress();
    void checkingBoundingBoxes();
    Level71Bee* beeAt(const Rect& mox) const;   ///< the first that touches it, or null
    void stingMox(const Rect& mox);
    void burst(Level71Bee* bee);
    void playBang(Vec2 point);
    void fadeOutAllActiveBees();

    // Boosters
    void fetchBrains();
    void smashBees();

    Level51GVTSide* moxRig = nullptr;
    float moxScaleX = 1;                        ///< looking to the right
    Sprite* tutorialHand = nullptr;
    Drops bees, brainDrops;                     ///< those that fall

    float elapsedTime = 0;                      ///< seconds of this run
    bool tutorialRunning = false;
    int dropsReleased = 0;                      ///< brains included
    bool hiddenBrainTaken = false;
    int rocketEndCount = 0;                     ///< the rocket ends with the drop after this one

    bool dragAllowed = false;                   ///< Mox goes towards the target
    bool glide = false;                         ///< slowly, as after a tap
    Vec2 target;
    Vec2 touchStart;
    Vec2 lastTouch;
};
