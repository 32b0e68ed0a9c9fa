#pragma once

#include "GVLevel.h"
#include "characters/MoxRope.h"
#include "levels/Level65/Level65Rope.h"
#include "levels/shared/Finger.h"
#include "levels/shared/Jungle.h"

/// Jungle swing: a drag up or down climbs the swinging rope, a tap leaps, and the next rope catches Mox if he passes
/// close to it. From the fifteenth he jumps onto the temple and wins; a miss, a bee or a bird loses.
class Level65 : public GVLevel {
public:
    static Level65* create() { return make<Level65>(); }

    static constexpr int lastRope = 14;

    // Level65.cpp: the scene, its course and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level65Play.cpp: climbs, leaps and falls
    bool onTouchBegan(const Touch& touch) override { return !isDecided() && finger.press(touch); }
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }

    // Level65Boosters.cpp
    void disableAllBoosters() override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void disableShield() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    bool canBegin(GVBoosterType type) const override { return type != BoosterHint || !isInAir(); }

    // What a player sees
    std::vector<Level65Rope*> ropes;            ///< those made so far
    int currentMoxOnRope = 0;                   ///< during a leap, the one he has left
    bool courseEndInView = false;
    std::vector<Node*> monsters() const { return monsterLayer->children(); }
    std::vector<Node*> brains() const { return brainLayer->children(); }
    bool isInAir() const { return mox->isRunning(leapTag) || mox->isRunning(hopTag); }
    bool isMoving() const { return isInAir() || mox->isRunning(crawlTag); }

protected:
    void update(float seconds) override;
    void levelWon() override;
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;

private:
    static constexpr int crawlTag = 98212, leapTag = 98213, hopTag = 8989;     ///< of Mox's actions

    // The scene
    void addBackground();
    void resetMox();                            ///< and the course
    void placeMox();
    void addObstacles();
    bool allRopesPlaced() const { return std::ssize(ropes) > lastRope; }
    void startRopes();
    void extendCourse();
    std::vector<Node*> scrollingNodes() const { return {background, leafOverlay, ropeLayer, monsterLayer, brainLayer}; }
    void stopScrolling();
    float gapAhead() const { return ropes[currentMoxOnRope + 1]->position().x - ropes[currentMoxOnRope]->position().x; }

    // Play
    void updateMoxPosition(float step);
    void moveMoxUp();
    void moveMoxDown();
    void crawlTo(float y);
    void restMox();
    void moveMoxForward();
    void checkCatch();
    void leapMissed();
    void hurtMox();                             ///< under shield or potion
    void resetMoxShield();

    // Level65Creatures.cpp: bees, birds and brains
    void startMonsters();
    void addMonsters();
    void monsterAction(Node* monster) const;
    void updateMonsterSpeed();
    void checkMonsterCollision();
    bool hitsMox(Node* monster) const;
    void knockMoxOff(Vec2 blastPlace);
    void addBrain();
    void checkBrainCollision();

    // Boosters
    void rocketMovement();
    jungle::Move checkForHint() const;
    void addHand(jungle::Move move);
    void pauseActionsMonster();
    bool isFirstLesson() const { return isHolding() && !isHintActive; }     ///< the swipe; the second, a tap, holds nothing
    void endHold();

    Node* background = nullptr;
    Layer* ropeLayer = nullptr;
    Layer* monsterLayer = nullptr;              ///< always where the ropes' is
    Layer* brainLayer = nullptr;
    Frieze* leafOverlay = nullptr;
    MoxRope* mox = nullptr;
    float bgScale = 1;

    Finger finger;
    float courseX = 0;                          ///< in the ropes' layer: of the last rope, and in the end of the course's end
    int rocketTargetRope = 0;
};
