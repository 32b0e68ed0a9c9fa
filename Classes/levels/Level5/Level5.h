#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "levels/shared/Lake.h"
#include "levels/shared/LakeMox.h"

#include <array>
#include <optional>

/// Stone raft jump: each swipe takes Mox a platform further through a long lake with leaping fish. Between pillars he
/// hops and always lands; onto a raft or off one he flies, and may miss. From the last pillar he walks off and wins.
class Level5 : public GVLevel {
public:
    static constexpr int lastPlatform = 9;

    static Level5* create() { return make<Level5>(); }

    // Level5.cpp: the scene, its course and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelLost() override;

    // Level5Play.cpp: swipes, jumps, falls and the way out
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;

    // Level5Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

    // What a player sees, in the world's points
    const Sprite* platform(int tag) const { return platforms.at(tag); }
    static bool isRaft(int tag);
    Vec2 positionByTag(int tag) const;          ///< where Mox stands, in whole points
    int moxsPlatform() const { return currentPlatform; }
    bool moxStands() const { return phase == Phase::standing; }
    std::vector<Node*> fishes() const { return fishLayer->children(); }
    bool brainWaits() const { return firstBrain->isVisible(); }    ///< on the first pillar
    const BrainsCommon* leapingBrain() const { return thirdBrain; }
    const BrainsCommon* birdsBrain() const { return birdBrain; }

protected:
    void update(float seconds) override;

private:
    enum class Phase { standing, hopping, flying, sinking, walkingOff };
    enum Direction { toLeft = -1, toRight = 1 };

    /// A jump that has no target.
    struct Flight {
        Vec2 start;
        Vec2 way;                               ///< in all, besides the arc: it ends under water
        float time = 0;                         ///< 0 to 1
    };

    static constexpr int speedTag = 2283;       ///< of what moves a fish or a raft

    // The scene
    void loadWorldDetails();
    void addPlatforms();
    void resetRafts();
    void setPace();                             ///< of fish and rafts, as the boosters have it
    bool isOver(int tag) const;                 ///< Mox, within the span on which he can land
    void addMox();
    void resetMox();

    // Play
    void checkMoxMoveDirection(float way);      ///< of a swipe, to the right
    void move(Direction direction);
    void hopTo(int tag, float seconds);
    void platformEvents();
    void moxJumpOnSwipe(Direction direction);
    std::optional<float> checkJumpCollision();
    void moxJumpAnimation(float seconds, std::optional<float> landingY);
    void arriveOn(int tag);
    void adjustMoxOnMovingPlatform();
    void stopWalking();
    void walkOff(float bodies);
    void checkCollisions();
    void moxGetDown();
    void moxJumpOnSwipeEnded();
    void moxMoveDown(float secondsToHit, float secondsToLoss);

    // Level5Creatures.cpp: fish and brains
    void addEnemies();
    Sprite* addEnemy(int tag);
    void addLeaper(int tag, float x, float delay, float rest);
    void addDiver(int tag, float x, float way, float delay, float rest, float turnRest);
    void startLeaping(Sprite* fish, float delay, Action* round);
    Action* splash(const Node* fish);
    void addBrain();
    void resetObjects();
    void brainDrop();
    void addThirdBrain();
    void getBirdBrain();
    void checkBrainCollection();
    void takeBrain(BrainsCommon* brain);

    // Boosters
    void save();
    void putMoxBack();
    Direction wayToGo() const { return brainWaits() ? toLeft : toRight; }
    void moveMoxOnRocket();
    void jumpToNextPlatform();

    Layer* worldLayer = nullptr;                ///< follows Mox
    Lake* lake = nullptr;
    Layer* fishLayer = nullptr;
    std::array<Sprite*, lastPlatform + 1> platforms = {};
    ExitArrow* exitArrow = nullptr;
    LakeMox* mox = nullptr;
    BrainsCommon* firstBrain = nullptr;         ///< falls onto the first pillar
    BrainsCommon* birdBrain = nullptr;
    BrainsCommon* thirdBrain = nullptr;         ///< leaps over platform 4

    Phase phase = Phase::standing;
    int currentPlatform = 0;                    ///< the one he stands on or hops to; in a flight the one he left
    int previousPlatform = 0;                   ///< where a fall takes him back to
    std::optional<Direction> waitingSwipe;      ///< until the step's update
    Flight flight;
    float lastJumpTime = 0;                     ///< by the top bar's clock
    float raftOffsetX = 0;                      ///< of Mox from the middle of his raft
    bool moxWalkingOnRaft = false;
    int rocketTargetJumps = 0;
    int rocketJumpsDone = 0;
    Direction handDirection = toRight;          ///< the swipe that the hand asks for
};
