#pragma once

#include "GVLevel.h"
#include "characters/GVTSide.h"
#include "levels/Level84/Level84BG.h"
#include "levels/shared/Finger.h"

/// Slingshot climb: a drag from Mox flings him the other way, up the platforms of a sinking world. Coming down above
/// the finish in the right half wins; a miss, sinking out of the window or a bird loses.
class Level84 : public GVLevel {
public:
    static Level84* create() { return make<Level84>(); }
    bool init() override;
    void levelStart() override;

    static constexpr float dragFactor = 2.5f;   ///< a jump is so many times as wide and high as its drag

    // What a player sees
    const Level84BG& world() const { return *scrollWorld; }
    int moxRock() const { return currentMoxRock; }  ///< the number of his platform; 0 on the ground
    bool isInTheAir() const { return moxRig->isRunning(jumpTag) || moxRig->isRunning(hopTag); }

    static constexpr int moxTag = 12002, trailTag = 12003;

private:
    static constexpr int jumpTag = 13001, hopTag = 90890;

    // Level84.cpp
    void addMox();
    void putMoxOnTheGround();
    void stopJumps();
    void face(bool toTheRight) { moxRig->setScaleX(toTheRight ? moxScaleX : -moxScaleX); }
    void showTrail(Vec2 drag);
    void addHand();                             ///< the world waits for its jump

    // Level84Play.cpp
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override;
    void moveMox(Vec2 drag);
    void update(float seconds) override;
    void checkLanding();
    void followJump();
    void drawAim();
    void playLandSound() { playEffect("Level66-EggHit.mp3"); }
    Vec2 correctedMoxPosition() const;
    void checkIfLevelShouldEnd();
    void checkLoseConditions(bool byBird);
    void resetMoxShield();

    // Level84Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    int halfWayUp() const { return (currentMoxRock + Level84BG::lastPlatform) / 2; }
    void flyRocket();
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

    Level84BG* scrollWorld = nullptr;
    GVTSide* moxRig = nullptr;
    Sprite* trailSprite = nullptr;
    DrawNode* aimLayer = nullptr;
    float moxScaleX = 1;
    Rect moxBox;                                ///< at his last grab

    int currentMoxRock = 0;
    int rocketTargetRock = 0;
    Finger finger;                              ///< down only while it drags from Mox
    Vec2 aimPoint;
    Vec2 lastMoxPosition;
    bool moxMovingDown = false;
};
