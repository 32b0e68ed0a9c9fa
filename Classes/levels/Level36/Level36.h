#pragma once

#include "GVLevel.h"
#include "actors/BoostedFlyer.h"
#include "actors/BoosterLooks.h"
#include "levels/Level36/Level36BG.h"

/// Slingshot: a tap shoots the bee or bird under the finger as it lifts; 45 of them win. Each that gets through takes
/// one of three brains from the hut, and when those are gone, Mox.
class Level36 : public GVLevel {
public:
    static Level36* create() { return make<Level36>(); }

    // Level36.cpp: the scene, its runs and the win
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level36Play.cpp: the sling
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch&) override { resetSling(); }

    // Level36Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    std::vector<Node*> liveMonsters() const;    ///< those that fly and can be shot
    Node* leftmostMonster() const;              ///< of those; null when none is in the window
    int monstersLeft() const { return std::max(0, monstersToWin - monstersDestroyed); }
    int brainsLeft() const { return levelBG->brainCount(); }
    bool showsHand() const { return child(handTag); }
    bool isMoxGrabbed() const { return moxGrabbed; }

protected:
    void update(float) override { updateMonsterState(); }
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;
    void showShield(bool shown) override { showGlow(shown); }
    void showPotion(bool shown) override { showGlow(shown); }
    void removeOpeningHand() override;

private:
    static constexpr int monstersToWin = 45;
    static constexpr float quarterLine = 0.25f; ///< of the window: a monster left of it has got through
    static constexpr int beeTag = 13001, birdTag = 14001, goneTag = 14002;
    static constexpr int handTag = 12001;
    static constexpr int grabTag = 7485;        ///< of the actions that carry Mox off
    static constexpr const char* hintedName = "HINTMONSTER";

    // The scene
    void addSlingMox();
    void resetMox();
    void showMonstersLeft();
    void countMonsters(int destroyed);
    void startWinSequence();
    void brainEndAnimation();
    void animateInstructionText(const std::string& text);

    // The sling
    void checkMonsterCollision(const Rect& shot);
    void addRock(Vec2 target);
    void addRedTarget(Vec2 point);
    void addGreenTarget(Node* monster);
    void resetSling();

    // Level36Monsters.cpp
    float obstacleCreationTime() const;         ///< seconds between two monsters; their speeds go by it as well
    void addObstacles();
    void addBee(bool second);
    void addBird(bool second);
    void addMonster(BoostedFlyer* monster, int tag, bool second);
    void monsterMoveAction(Node* monster);
    void updateMonsterSpeed();
    void updateMonsterState();
    void monsterDeadAction(Node* monster);
    void monsterDeadActionForShield(Node* monster);
    void monsterMoveToBrainAction(Node* monster);
    void monsterMoveToMoxAction(Node* monster);
    void showGrab();
    Action* arrival(Node* monster);
    void monsterReachedBrain(bool carriesMox);
    void pauseActionsMonster();
    void resumeActionsMonster();

    // Boosters
    void rescueMox();
    void showGlow(bool shown);
    void throwRocket();
    void addHand();
    void removeHand();

    Level36BG* levelBG = nullptr;
    Sprite* slingMox = nullptr;
    RocketFlame* rocketSprite = nullptr;
    Layer* monsterLayer = nullptr;
    Layer* rockLayer = nullptr;                 ///< and the marks of misses

    int monstersDestroyed = 0;
    bool moxGrabbed = false;
    int rocketsThrown = 0;
    int rocketEndCount = 0;                     ///< of destroyed monsters
};
