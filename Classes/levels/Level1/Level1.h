#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "characters/Level51GVTSide.h"
#include "levels/Level1/GVFillCharacter.h"

/// Fill the silhouette: Mox's parts lie about the scene, and a tap sends each onto his outline. No map leads here.
class Level1 : public GVLevel {
public:
    enum GameItemTypeLevel1 { birdHead, brains, hand0, hand1, hat, head, legs, raft, trunk, tShirt };

    static Level1* create() { return make<Level1>(); }

    // The scene and its runs (Level1.cpp)
    bool init() override;
    void levelSetup() override;
    void levelStart() override;
    void clearRun() override;

    // What a player sees
    Node* item(GameItemTypeLevel1 type) const { return itemsBatchNode->child(type); }  ///< null once it has arrived
    std::vector<GameItemTypeLevel1> partsLeft;  ///< not yet sent, in the order of their values
    std::vector<BrainsCommon*> brainsLeft;

    // Play (Level1Play.cpp)
    bool onTouchBegan(const Touch& touch) override;

    // Boosters (Level1Boosters.cpp)
    void enableQuestion() override;
    void disableQuestion() override;
    void enableRocket() override;
    void disableRocket() override;

private:
    static constexpr int trailTag = 100;        ///< plus the item's value
    static constexpr int hiddenBrainTag = 9001;

    void levelTutorialViewPlayButtonClicked() override;
    void buildScene();
    void addSprites();
    void addBrainBonuses();
    void addFillCharacter();
    Vec2 onBackground(Vec2 shares) const;
    Vec2 getDefaultPositionForSpriteItem(GameItemTypeLevel1 type) const;
    Vec2 outlinePosition() const { return fillCharacter->position() + fillCharacter->getMoxEmptyBodyPosition(); }

    // What moves by itself (Level1Scenery.cpp)
    void animateScenery();
    void addBirdHeadAnimation();
    void addTrunkAnimation();
    void addPlaustasAction();
    void addSmokeTOHouse();
    void addTwoEyesInHoleBlink();
    void addHandsAnimation();

    void findBrains(Vec2 touch);
    void moveBodyPartToFillCharacter(GameItemTypeLevel1 type);
    void sendItem(GameItemTypeLevel1 type);
    void partArrived(CharacterBodyParts part);
    void leaveOnTheRaft();

    bool acceptsBooster(GVBoosterType type) const override;
    void restartHintTimer();
    void autoEnableQuestion();
    void autoCollectBodyPart(int goal);

    Sprite* background = nullptr;
    Node* world = nullptr;                      ///< all that a run builds anew
    Node* itemsBatchNode = nullptr;
    GVFillCharacter* fillCharacter = nullptr;
    Level51GVTSide* moxRig = nullptr;           ///< hidden until he is whole
};
