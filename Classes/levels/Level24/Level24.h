#pragma once

#include "GVLevel.h"
#include "characters/Level51GVTSide.h"
#include "levels/Level24/Level24BG.h"
#include "levels/shared/Finger.h"
#include "levels/shared/NeutralTilt.h"

/// Rock jumping: a tap makes Mox jump, a swipe down drops him through his rock, and the tilt steers him in the air.
/// Rock 24 wins; a long fall or a falling spike loses.
class Level24 : public GVLevel {
public:
    enum class Lesson { none, tap, tilt, drop };    ///< the first landing on a rock leads from tilt to drop

    static Level24* create() { return make<Level24>(); }

    // Level24.cpp: the scene, its runs, its hands and its text
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    static int calculateCoins(int seconds);     ///< 0 leaves them to the win screen

    // Level24Play.cpp: jumps, landings and the outcome
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }
    void onAcceleration(Vec2 gravity) override;

    // Level24Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;

    // What a player sees
    const Level24BG& field() const { return *rockField; }
    const Level24Climb& state() const { return climb; }
    Lesson shownLesson() const { return lesson; }

protected:
    void update(float seconds) override;
    void levelWon() override;
    bool acceptsBooster(GVBoosterType type) const override;
    void removeOpeningHand() override;

private:
    using Flight = Level24Climb::Flight;

    // The scene
    void addMox();
    void faceRight(bool right) { moxRig->setScaleX(right ? moxScale : -moxScale); }
    void addHand();
    void addSwipeHand();
    void showTiltTutorial();
    void animateInstructionText(const std::string& text);
    void instructionTextAnimation();
    void removeInstructionText();

    // Play
    void takeOff(Flight flight);
    void fly();
    void land(int rock);
    void checkGround();
    void stand(int rock);                       ///< ends his flight
    Vec2 correctedMoxPosition(int rock) const;  ///< in its middle; on the ground below him
    void walkOff();
    void checkLoseConditions(bool isSpikeHit);
    void die(bool isStanding);

    // Boosters
    void resetMoxShield();
    int rocketGoal() const { return climb.currentRock + (Level24BG::lastRock - 1 - climb.currentRock) / 2; }
    void flyRocket();

    Level24BG* rockField = nullptr;
    Level51GVTSide* moxRig = nullptr;
    Size moxBox;                                ///< his full box as he stands
    float moxScale = 1;

    Level24Climb climb;
    Finger finger;
    NeutralTilt neutral;
    float tilt = 0;                             ///< as last read in the air
    Lesson lesson = Lesson::none;
    int rocketTargetRock = 0;
    float hopGoal = 0;                          ///< x of the rock to which he hops
    // Once in a scene
    bool showTapTutorial = true;
    bool jumpOffTextPending = true;
};
