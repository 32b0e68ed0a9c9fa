#pragma once

#include "GVLevel.h"
#include "actors/CommonRocketTop.h"
#include "characters/GVTTop.h"
#include "levels/Level19/Level19BG.h"
#include "levels/Level19/Level19Obstacles.h"
#include "levels/shared/Finger.h"

/// Cart runner: a swipe up or down takes Mox's cart to the next of three lanes. Rows of traps, spikes, cats and speed
/// mats come from the right; one hit loses, and the row with the finish line wins.
class Level19 : public GVLevel {
public:
    static Level19* create() { return make<Level19>(); }

    // Level19.cpp: the scene, its runs and its rows
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level19Play.cpp: lanes, hits, speeds and the finish
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override { finger.lift(touch); }
    void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }

    // Level19Boosters.cpp, with the swipe hand
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enablePotion() override;
    void disablePotion() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;             ///< the lesson's hands are hints that cost nothing
    void disableQuestion() override;

    // What a player sees
    static constexpr int cartTag = 1, rowTag = 9108;
    std::vector<Level19Obstacles*> rows() const;    ///< oldest first
    const Level19Run& runState() const { return state; }
    bool isChangingLane() const { return cart->isRunning(moveTag); }

protected:
    void update(float seconds) override;
    void levelWon() override;
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override { return type != BoosterHint || adviceForNextRow() != Advice::none; }
    void showShield(bool shown) override { shown ? mox->animateShield() : mox->stopAnimateShield(); }

private:
    enum class Advice { none, up, down, stay };

    static constexpr int moveTag = 290;

    // The scene
    void addCart();
    void addMox();
    void addObstaclesLayer();
    void nextRowIn(float seconds);

    // Play
    void moveUpcharacters();
    void moveDownCharacter();
    void moveToLane(float y);
    void moveBacktoRestState() { mox->setupDefaultPositions(); }
    void checkCollisionWithObstacle();
    void checkBrainAndSpeedMat();
    void updateMoveSpeed();
    void checkFinishLine();

    // Boosters
    void checkRocketBooster();
    void checkIfShouldShowTutorial();
    void disarmPassedRows();
    Advice adviceForNextRow() const;
    void showTippoHand(Advice advice);

    Level19Run state;
    Level19BG* background = nullptr;
    Sprite* cart = nullptr;
    Sprite* whiteCart = nullptr;                ///< blinks during a potion
    CommonRocketTop* rocketSprite = nullptr;
    GVTTop* mox = nullptr;                      ///< not the base's `hero`: the flame is the cart's

    Finger finger;
    float savedMoveSpeed = 0;                   ///< for after slow motion or the rocket
    int rocketEndRow = 0;
    bool kShowTutorial = true;                  ///< he has not swiped yet
};
