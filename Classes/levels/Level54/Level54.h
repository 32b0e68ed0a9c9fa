#pragma once

#include "GVLevel.h"
#include "actors/MonsterMouth.h"
#include "characters/GVTSide.h"
#include "levels/Level54/Level54Board.h"
#include "levels/shared/Finger.h"
#include "levels/shared/HealthBar.h"

/// Chain battle: a drag through three or more alike pieces makes Mox strike the monster, which throws gems at him
/// while no finger is down, and for each chain that fails. Who runs out of health first loses.
class Level54 : public GVLevel {
public:
    using Cells = Level54Board::Cells;

    static Level54* create() { return make<Level54>(); }

    // Level54.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level54Chains.cpp: the finger, its line and the hand
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override;

    // Level54Battle.cpp: strikes, gems and boosters
    void addBoosterToLevel(GVBoosterType type) override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void disablePotion() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    Level54Board* board = nullptr;
    const Cells& hintedCells() const { return path; }       ///< empty while no hand shows
    int moxHealth = 0;
    int monsterHealth = 0;

protected:
    void levelWon() override;
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override { return type != BoosterPotion || path.empty(); }     ///< not under the opening hand
    void removeOpeningHand() override;

private:
    static constexpr int moxFullHealth = 10, monsterFullHealth = 20;
    static constexpr float hammerDegrees = -45;
    static constexpr int effectZ = 11;

    // The scene
    void buildWorld();
    void addFighters(float ground);
    void addMoxHealthBar();
    void addMonsterHealthBar();
    Sprite* addBarBorder(HealthBar* bar, float x);      ///< and puts the bar in the world, its middle at this x

    // Chains
    void checkIfLocationMissedPreviously(int cell);
    void addToSelection(int cell);
    void markSequence(int cell);
    void markSequenceRed() { drawLine({1, 0, 0, 0.95f}); }
    void markSequenceYellow() { drawLine({1, 1, 0, 0.9f}); }
    void drawLine(ColorF color);
    void checkWhetherToCommitSequenceSelection();
    void punishChain();
    void rewardChain();
    void endDrag();
    void showHint();

    // The battle
    void moxHitMonster(int chainLength);
    void hammerHit();
    void hammerWithRocket();
    void strikeEffect();
    void resetHammer();
    void MoxMoveBack();
    void checkWin();
    void restartAttackTimer();
    void monsterHitMox();
    Sprite* throwGem(int index);
    void gemsLand(const Node* firstGem, int loss);
    void showMoxHealth() { moxHealthBar->setPercent(100.0f * moxHealth / moxFullHealth); }
    void showMonsterHealth() { monsterHealthBar->setPercent(100.0f * monsterHealth / monsterFullHealth); }

    Node* world = nullptr;                      ///< all of the level's own; a restart builds it anew
    float bgScale = 1;
    GVTSide* moxRig = nullptr;
    Vec2 moxHome;
    Sprite* hammer = nullptr;
    MonsterMouth* monster = nullptr;
    HealthBar* moxHealthBar = nullptr;
    HealthBar* monsterHealthBar = nullptr;
    DrawNode* markLayer = nullptr;              ///< the chain's line

    Finger finger;
    Cells selection;
    std::vector<Vec2> chainPoints;              ///< of the line, which keeps what came before a jump
    bool chainBroken = false;                   ///< by another kind or a jump: steps are no longer tested
    bool lastStepUndone = false;
    Cells path;
    int brainsFound = 0;
    int attackStage = 0;                        ///< the next attack has one gem more than this
    int attackStageBeforeHit = 0;
    int moxHealthBeforeHit = 0;
    int monsterHealthBeforeHit = 0;
};
