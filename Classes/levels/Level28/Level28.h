#pragma once

#include "GVLevel.h"
#include "characters/MoxCart.h"
#include "levels/Level28/Level28Tracks.h"
#include "levels/shared/Cave.h"

/// Lane changer: Mox's cart rides along three weaving tracks, and a swipe up or down takes it to the nearest road there.
/// A monster ends the ride; the end of the course leads through a loop into a cave, and wins.
class Level28 : public GVLevel {
public:
    static Level28* create() { return make<Level28>(); }

    // Level28.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level28Play.cpp: the ride, swipes and crashes
    void onTouchEnded(const Touch& touch) override;

    // Level28Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableQuestion() override;

    // What a player sees. Places are the course's.
    const Level28Tracks& course() const { return tracks; }
    float coursePosition() const { return cartOffsetX - trackLayer->position().x; }
    int ridesOn() const { return currentTrack; }
    /// The track of the nearest road above or below, for a cart at x on that track; the same one if there is none.
    int trackAfterSwipe(int track, float x, bool up) const;

protected:
    void levelTutorialViewPlayButtonClicked() override;
    void removeOpeningHand() override { cancel(&Level28::showOpeningHand); }
    void update(float seconds) override;
    void levelWon() override;

private:
    static constexpr int jumpMoveTag = 40404, jumpTurnTag = 40405, exitTag = 40406, crashTag = 40407;
    static constexpr float baseSpeed = 1000;    ///< units a second

    float units(float count) const { return count * worldScale; }      ///< in points; the window is 1536 units high

    // The scene
    void setupParallaxSprites();
    void setupBehindSprites();
    void setupCharacterSprites();
    void setupFrontParallaxLayer();
    void resetPositions();
    void calmBoxes();

    // Play
    void worldDetailUpdate(float seconds);
    void changeMoxYAndAngle();
    void swiped(bool up);
    void stopJump();
    void checkForCollisions();
    void takeBrain(Node* brain);
    bool touches(const Node* actor, const Rect& cartBox) const;
    bool checkMonsterCollision(const Node* monster, const Rect& cartBox);
    void crash();
    void crashIntoBox(MonsterBox* box);
    void crashIntoHelmet();

    // Level28Exit.cpp: the loop and the cave
    void setupExitScenery();
    void setupFrontSprites();
    Action* loopTheLoop(Vec2 foot, float seconds);
    void startExitRide();

    // Boosters
    void rocketForward();
    void showOpeningHand() { enableQuestion(); }

    float worldScale = 1;
    float cartOffsetX = 0;                      ///< where the cart stays in the window
    Cave* parallaxLayer = nullptr;
    Layer* trackLayer = nullptr;                ///< the course; it moves to the left
    Layer* frontLayer = nullptr;                ///< goes with it, in front of the cart
    Sprite* blurColumnSprite = nullptr;
    Level28Tracks tracks;
    float boxScale = 1;
    float roadPieceWidth = 0;                   ///< of the three beyond the course
    float ringRadius = 0;
    Sprite* caveBackSprite = nullptr;
    MoxCart* moxCart = nullptr;

    int currentTrack = 1;
    bool onSlime = false;
    const Node* shieldedMonster = nullptr;      ///< has used up the shield, and stays harmless
};
