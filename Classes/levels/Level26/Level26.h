#pragma once

#include "GVLevel.h"
#include "levels/Level26/Level26BG.h"

/// Huts: monsters and birds pop out of ten huts, and a tap whacks them. The level is won when the fortieth monster has
/// come and any one goes; a whacked bird loses it.
class Level26 : public GVLevel {
public:
    static Level26* create() { return make<Level26>(); }

    // Level26.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;
    void levelLost() override;

    // Level26Play.cpp: taps
    void onTouchEnded(const Touch& touch) override;

    // Level26Boosters.cpp, with the hand
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override { return type != BoosterSlowMo || !hintMonster; }      ///< not under the opening hand
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableQuestion() override;

    // What a player sees. Each is tagged with its hut; those that are hit are left out.
    std::vector<Node*> monsters() const { return dwellers(monstersLayer); }
    std::vector<Node*> birds() const { return dwellers(birdsLayer); }
    std::vector<Node*> brains() const { return dwellers(brainsLayer); }
    const Node* pointedMonster() const { return hintMonster; }      ///< null while no hand shows

protected:
    void update(float seconds) override;
    void showShield(bool shown) override { background->showGlows(shown); }
    void showPotion(bool shown) override { background->showGlows(shown); }
    void removeOpeningHand() override { removeHand(); }

private:
    static constexpr int monstersInAll = 40;
    static constexpr int hitTag = 9009;         ///< of the action that a whacked dweller runs until it is gone

    void showMonstersLeft() { setCounterText("Monsters Left", monstersInAll - monstersCreated); }
    bool allMonstersCame() const { return monstersCreated == monstersInAll; }

    // Level26Huts.cpp: who comes out
    static bool isHit(const Node* dweller) { return dweller->isRunning(hitTag); }
    static std::vector<Node*> dwellers(const Layer* layer);
    std::vector<int> emptyHuts() const;
    bool allHutsFull() const { return emptyHuts().empty(); }
    int getEmptyHut() const;                    ///< any; there must be one
    Vec2 correctedHutPosition(int hut) const { return background->hutPosition(hut) + Vec2{0, 0.01f * size().height}; }
    int moveIn(Node* dweller, Layer* layer);    ///< to an empty hut, which it gives
    float obstacleCreationTime() const { return isRocketActive ? 0.2f : usualCreationTime; }
    float extraStayTime() const { return isSlowMotionActive ? 4.8f : 0.1f; }
    void restartObstacles();
    void addObstacles();
    void addMonster();
    void scaleMonster(Node* monster) const;
    void monsterSank();
    void addFriendBird();
    void checkAndAddBrain();

    // Taps
    static void whack(Node* dweller, float rest, std::function<void()> gone = [] {});
    void checkMonsterCollision(const Rect& tap);
    void checkFriendBirdCollision(const Rect& tap);
    void checkBrainCollision(const Rect& tap);
    void countHit();
    void checkEndConditions();
    void checkLoseConditions();

    // The hand
    void addHand();
    void removeHand();
    void pauseActionsMonster();

    Level26BG* background = nullptr;
    Layer* monstersLayer = nullptr;
    Layer* birdsLayer = nullptr;
    Layer* brainsLayer = nullptr;
    Kept<Node> hintMonster;

    float usualCreationTime = 0;                ///< seconds from one obstacle to the next, but for a rocket
    int monstersCreated = 0;
    int monstersHit = 0;                        ///< under a rocket, those that sink back count
    int birdsInARow = 0;
    int brainsGiven = 0;                        ///< in huts
    bool spiderBrainTaken = false;
    int rocketEndCount = 0;                     ///< of monsters created
};
