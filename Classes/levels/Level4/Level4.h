#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "levels/shared/Lake.h"
#include "levels/shared/LakeMox.h"

/// Stone jump: each swipe takes Mox to the next pillar in the lake, over leaping fish. From the last pillar he walks
/// off to the right and wins; a fish that touches him throws him into the water.
class Level4 : public GVLevel {
public:
    static Level4* create() { return make<Level4>(); }

    // Level4.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;

    // Level4Play.cpp: swipes, jumps, hits and the way out
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;

    // Level4Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    bool outlasts(GVBoosterType running, GVBoosterType coming) const override;
    void addBoosterToLevel(GVBoosterType type) override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

    // What a player sees
    std::vector<Node*> fishes() const { return fishLayer->children(); }
    bool brainWaits() const { return firstBrain->isVisible(); }    ///< on the first pillar

protected:
    void update(float seconds) override;

private:
    enum Direction { toRight, toLeft };

    static constexpr int lastPlatform = 4;
    static constexpr int secondWaveTag = 15;    ///< of its first fish; those of the first wave are lower

    // The scene
    void loadWorldDetails();
    void addPlatforms();
    void addMox();
    void addBird();
    Vec2 positionByTag(int tag) const;          ///< where Mox stands on that pillar, in whole points
    void resetMox();
    void openShop();

    // Play
    void checkMoxMoveDirection(float way);      ///< of a swipe, to the right
    void jumpTo(int platform, float seconds);
    void walkOff();
    void checkBrains(const Rect& whole);        ///< his full box
    void checkCollisions(const Rect& whole);
    void moxGetDown();

    // Level4Creatures.cpp: fish, brains and the bird
    void addEnemy(int wave);
    void jumpingStyle(Node* fish, float delay);
    void setFishSpeed(float factor);
    void addBrain();
    void resetObjects();
    void takeBrain(BrainsCommon* brain);
    void brainDrop();
    void addThirdBrain();
    void getBirdBrain();

    // Boosters
    void moveMoxOnRocket();
    void jumpToNextPlatform();

    Lake* lake = nullptr;
    Sprite* pillars[lastPlatform + 1] = {};
    ExitArrow* exitArrow = nullptr;             ///< beyond the last pillar
    Layer* fishLayer = nullptr;
    LakeMox* mox = nullptr;
    BrainsCommon* firstBrain = nullptr;         ///< falls onto the first pillar
    BrainsCommon* birdBrain = nullptr;
    BrainsCommon* thirdBrain = nullptr;         ///< leaps over the third pillar

    int currentPlatform = 0;                    ///< the one he stands on or jumps to
    int previousPlatform = 0;
    bool secondWaveAdded = false;
    int rocketTargetJumps = 0;
    int rocketJumpsDone = 0;
    Direction handDirection = toRight;          ///< the swipe that the hand asks for
};
