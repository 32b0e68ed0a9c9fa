#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "levels/Level3/MonsterHead.h"

#include <array>

/// Shell game: one of three monster heads swallows a crystal, they jump about, and a tap picks it out. Nine crystals
/// open the door in the wall and win; a wrong head loses.
class Level3 : public GVLevel {
public:
    static Level3* create() { return make<Level3>(); }

    // Level3.cpp: the scene and its runs
    bool init() override;
    void levelSetup() override;
    void levelStart() override;
    void clearRun() override;

    // Level3Play.cpp: a turn, the tap and the crystal's way to the wall
    bool onTouchBegan(const Touch& touch) override;

    // Level3Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enablePotion() override;
    void disablePotion() override;
    void enableQuestion() override;

    // What a player sees
    const std::array<MonsterHead*, 3>& heads() const { return monsters; }
    const MonsterHead* headWithCrystal() const { return crystalMonster; }
    bool waitsForTap() const { return phase == Phase::question; }
    int crystalCount() const { return crystalsFound; }
    const std::vector<BrainsCommon*>& waitingBrains() const { return brains; }
    bool isInReach(const BrainsCommon* brain) const { return brain->tag() != doorBrainTag || doorsOpen; }
    const Node* gearWithBrain() const { return gearBrainTaken ? nullptr : gears[rightUpper]; }

protected:
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    void showShield(bool shown) override;

private:
    enum class Phase { shuffling, question, forgiving, judged };   ///< `judged` until the next turn begins
    enum Gear { leftUpper, leftLower, rightUpper, rightLower };
    enum Slot { leftSlot, middleSlot, rightSlot };

    static constexpr int crystalsToWin = 9;
    static constexpr int doorBrainTag = 544;
    static constexpr int turnTag = 88889;       ///< of the level's action that holds the turn's next steps

    // The scene
    Vec2 onWall(Vec2 shares) const;
    void addBrains();
    BrainsCommon* addBrain(Vec2 place, int z);
    void resetMonsters();
    Vec2 positionOf(Slot slot) const;
    void updateZorderForMonsterWithPosition(MonsterHead* head, Slot slot);
    static float scaleIn(Slot slot) { return slot == middleSlot ? 1.1f : 0.68f; }
    void addDoorsGears();
    void resetDoorAndGears();
    void addClouds();
    void openDoors();

    // Play
    void prepareForShuffle();
    float getNewShuffleSpeed() const;
    CrystalColor colorForNextShuffle() const;
    void shuffle();
    std::optional<Slot> slotOf(const MonsterHead* head) const;      ///< none between two
    static Slot drawSlotBut(Slot one, std::optional<Slot> other = {});
    static float getJumpFactor(std::optional<Slot> from, Slot to);
    void askForHead();
    void flyBrainFrom(Vec2 place);
    void checkIfMonsterHasCrystal(MonsterHead* head);
    void forgive(MonsterHead* head);
    void laughAt(const MonsterHead* head);
    void crystalFound();
    void insertCrystal(Crystal* crystal);
    Vec2 getPositionForCrystal(int number) const;                   ///< from 1 on
    static float getRotationForCrystal(int number);

    // Boosters
    Action* flash(float seconds);               ///< all heads, white and not for so long each
    void stopFlashing();
    void spendPotion();
    void playRocketTurn();
    void showHand();

    Sprite* bgFront = nullptr;                  ///< the wall
    std::array<Sprite*, 4> gears{};
    Sprite* door = nullptr;
    std::array<MonsterHead*, 3> monsters{};     ///< from left to right as a run begins
    MonsterHead* crystalMonster = nullptr;      ///< the second of them, in every turn
    std::vector<BrainsCommon*> brains;

    Phase phase = Phase::shuffling;
    int crystalsFound = 0;
    float shuffleSpeed = 0;                     ///< seconds a jump, in this turn
    Slot lastLeftTarget = leftSlot;             ///< of the first head; it outlasts a restart
    bool doorsOpen = false;
    bool gearBrainTaken = false;
    int rocketTurnsLeft = 0;
    int potionTurnsLeft = 0;                    ///< questions before its last one
};
