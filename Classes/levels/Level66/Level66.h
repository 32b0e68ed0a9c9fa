#pragma once

#include "GVLevel.h"
#include "actors/BoosterLooks.h"
#include "levels/Level66/Level66BG.h"

#include <array>

/// Egg sling: a tap throws an egg at whatever shows in one of five nests. Twelve birds win; a snake loses.
class Level66 : public GVLevel {
public:
    static Level66* create() { return make<Level66>(); }

    // Level66.cpp: the scene and its runs; the sling and its eggs
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level66Play.cpp: the tap, what it hits, and the outcome
    bool onTouchBegan(const Touch& touch) override;

    // Level66Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees. Creatures that are hit are not among them.
    std::vector<Node*> birds() const { return unhitIn(birdLayer); }
    std::vector<Node*> snakes() const { return unhitIn(snakeLayer); }
    std::vector<Node*> brains() const { return unhitIn(brainLayer); }
    Node* hintedBird() const { return birdLayer->child(hintedName); }  ///< under the hand; null without one

protected:
    void levelWon() override;
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override { return type != BoosterSlowMo || !child(handTag); }  ///< not under the opening hand
    void showShield(bool shown) override { showGlow(shown); }
    void showPotion(bool shown) override { showGlow(shown); }
    void removeOpeningHand() override { removeHand(); }

private:
    enum class Nest { empty, snake, bird, brain };

    static constexpr int birdsToWin = 12;
    static constexpr float eggSeconds = 0.3f;   ///< from a tap until its creature feels the hit
    static constexpr int hitTag = 300;          ///< a creature's tag is its nest until it is hit
    static constexpr int handTag = 12001;
    static constexpr const char* hintedName = "HINTMONSTER";

    // The scene
    float measure() const { return background->pictureScale(); }
    void addMox();
    void addSling();
    void showBirdsLeft() { setCounterText("Birds Left", std::max(0, birdsToWin - birdsHit)); }
    Vec2 slingPoint() const;
    void animateMoxAndSling();
    void addEgg();
    void moveEggToLocation(Vec2 target);
    void moveEggToLocationForRocket(Vec2 target);
    void throwEgg(Action* flight, float largest);

    // Play
    static std::vector<Node*> unhitIn(const Node* layer);
    bool hitsBird(const Node* bird, Vec2 tap) const;
    bool hits(const Node* snakeOrBrain, Vec2 tap) const;
    void checkBirdCollision(Vec2 tap);
    void checkSnakeCollision(Vec2 tap);
    void checkBrainCollision(Vec2 tap);
    void hitBird(Node* bird);
    void hit(Node* creature, Action* end);
    Action* shrink() const { return act::scaleTo(0.1f, 0.1f * measure()); }
    void checkEndConditions();
    void checkLoseConditions();

    // Level66Nests.cpp: who comes and goes
    float obstacleCreationTime() const { return isRocketActive ? 0.2f : 1.5f; }     ///< seconds between two creatures
    float stayTime() const { return isSlowMotionActive ? 4.9f : 0.1f; }
    Vec2 correctedNestPosition(int nest) const;         ///< of a snake
    Vec2 correctedNestPositionBird(int nest) const;     ///< of a bird or a brain
    bool allNestsFull() const { return std::ranges::count(nestState, Nest::empty) == 0; }
    int getEmptyNest() const;                   ///< there must be one
    void scheduleObstacles();
    void addObstacles();
    Node* addBirds();
    void addMonster();
    void checkAndAddBrain();
    Action* leave(Node* creature, const std::function<void()>& then = {});
    void cleanUpEmptyNest();
    void pauseActionsMonster();
    void resumeActionsMonster();

    // Boosters
    void throwEggForRocket();
    void showGlow(bool shown);
    Node* birdForHint() const;
    void addHand();
    void freezeUnderHand();
    void removeHand();

    Level66BG* background = nullptr;
    Layer* snakeLayer = nullptr;
    Layer* birdLayer = nullptr;
    Layer* brainLayer = nullptr;
    Layer* eggLayer = nullptr;
    Sprite* moxSprite = nullptr;
    Sprite* slingSprite = nullptr;
    Sprite* ropeSprite = nullptr;
    Sprite* egg = nullptr;                      ///< in the sling, from the first start on
    RocketFlame* eggFlame = nullptr;            ///< on that egg

    std::array<Nest, Level66BG::nestCount> nestState{};
    Nest lastObstacleKind = Nest::snake;
    Nest previousObstacleKind = Nest::snake;
    int birdsHit = 0;
    int eggsUsed = 0;                           ///< with the misses, and the birds that went under the rocket
    int brainsAdded = 0;
    int rocketEggTarget = 0;
    int rocketBirdTarget = 0;                   ///< it ends when it has reached both
};
