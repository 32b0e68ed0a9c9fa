#pragma once

#include "GVLevel.h"
#include "characters/MoxRope.h"
#include "levels/Level43/Level43Obstacles.h"
#include "levels/shared/Finger.h"
#include "levels/shared/Jungle.h"

/// Vines: a drag up or down climbs, a tap leaps to the next vine. The fortieth wins; spikes, flowers and bees lose,
/// and blocks bar the climb.
class Level43 : public GVLevel {
public:
    static Level43* create() { return make<Level43>(); }

    // Level43.cpp: the scene, its course and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level43Play.cpp: climbs, leaps and hits
    bool onTouchBegan(const Touch& touch) override { return finger.press(touch); }
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }

    // Level43Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void disableShield() override;
    void disablePotion() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;

    // What a player sees
    std::vector<Level43Obstacles*> vines;       ///< those made so far
    int currentVine = 0;                        ///< the one he hangs on or leaps to
    std::vector<Node*> bees() const { return beeLayer->children(); }
    bool isMoving() const { return mox->isRunning(leapTag) || mox->isRunning(upTag) || mox->isRunning(downTag); }

protected:
    void update(float seconds) override;
    bool acceptsBooster(GVBoosterType type) const override;
    bool outlasts(GVBoosterType running, GVBoosterType) const override { return running == BoosterShield && isShieldUsed(); }

private:
    static constexpr int lastVine = Level43Obstacles::vineCount - 1;
    static constexpr int upTag = 98212, leapTag = 98213, downTag = 98214;      ///< of Mox's actions

    // The scene
    void addMox();
    void resetMox();                            ///< and the course
    void hangMoxUpright();
    Vec2 moxHome() const { return {0.15f * size().width, 0.5f * size().height}; }
    void addObstacles();
    float getRandomWidth() const { return randomFloat(0.22f, 0.27f); }
    bool allVinesPlaced() const { return std::ssize(vines) > lastVine; }
    float worldXOf(const Node* node) const { return node->parent()->position().x + node->position().x; }
    void extendCourse();
    void addBee();
    void flyBee(Node* bee) const;
    void updateMonsterSpeed();

    // Play
    void moveMoxUp();
    void moveMoxDown();
    void climbTo(float y, int tag);
    void stopClimb(int tag);
    void restMox();
    void moveMoxForward();
    void catchVine();
    bool isNearMox(const Node* node) const;
    void checkMonsterCollision(const Rect& moxBox);
    void checkObstaclesCollision(const Rect& moxBox);
    void touchItem(Level43Obstacles* vine, const Node* item);
    void checkLoseConditions();

    // Boosters
    void flyRocket();
    void enableCollisions();
    void resetMoxShield();
    void checkForHint();
    void addHand(jungle::Move move);
    void dismissHint();

    Backdrop* background = nullptr;
    Layer* vineLayer = nullptr;
    Layer* beeLayer = nullptr;                  ///< always where the vines' is
    Frieze* leafOverlay = nullptr;
    MoxRope* mox = nullptr;
    Node* grip = nullptr;                       ///< climbs with him but never hops: his height once a leap is over
    float bgScale = 1;

    Finger finger;
    Level43Obstacles::Course course;
    bool courseEndInView = false;
    int rocketTargetVine = 0;
};
