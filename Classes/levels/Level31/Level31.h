#pragma once

#include "GVLevel.h"
#include "levels/Level31/Level31Mox.h"
#include "levels/Level31/Level31Pieces.h"
#include "levels/shared/Backdrop.h"
#include "levels/shared/Finger.h"

#include <array>

/// Runaway cart: a swipe to the right takes Mox to the next car of the train, a swipe down ducks him under a hanging
/// rock. Twenty coins win. He never leaves his slot: the cars slide back under him, in a ring.
class Level31 : public GVLevel {
public:
    enum class Lesson { none, duck, jump };     ///< the cave waits for that swipe

    struct Spike {
        Level31Spike* rock = nullptr;
        Sprite* hitBox = nullptr;               ///< a narrow, hidden column: only it can hit
        int slot = 0;                           ///< the windows from the left edge at which it last came in again
    };

    static constexpr int carCount = 7, moxSlot = 2;

    static Level31* create() { return make<Level31>(); }

    // Level31.cpp: the scene, its runs and the swipes
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    bool onTouchBegan(const Touch& touch) override { return !isRocketActive && finger.press(touch); }
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override { finger.lift(touch); }
    void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }

    // Level31Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void disableShield() override;
    void enableQuestion() override;
    bool canBegin(GVBoosterType type) const override;

    // What a player sees
    const Node* mox() const { return moxRig; }
    Lesson lesson() const { return tutorialStep; }
    const std::array<Spike, 2>& hangingRocks() const { return spikes; }
    const std::vector<Level31Car*>& train() const { return cars; }     ///< by slot, from the rear
    int coinCount() const { return coinsCollected; }

protected:
    void update(float seconds) override;
    void levelLost() override;
    void showShield(bool shown) override;
    void showPotion(bool shown) override { showShield(shown); }
    void removeOpeningHand() override;

private:
    static constexpr int coinsToCollect = 20;

    // The scene
    void levelCleanup();
    void createMox();
    void putMoxOnHisSpot();
    void checkGestures();
    void beginMove();
    void swipeRight();
    void swipeDown();
    void checkingProgress();
    void showLevelFinished();

    // Level31Train.cpp: the cars, and what lies on them
    void loadCarts();
    Vec2 carHome(int slot) const;
    Vec2 wheelHome(int slot, bool isFront) const;
    void turnWheels();
    void shiftTrain();
    void driveOff();
    void addNewItem();
    Vec2 itemSpot(const Node* item, int slot) const;
    void addItem(Node* layer, Node* item, int slot);
    void createCoin(int slot);
    void createBrain();
    void checkCollectItem();
    void showCoinsLeft() { setCounterText("Coins Left", coinsToCollect - coinsCollected); }

    // Level31Cave.cpp: what passes
    static constexpr float spikePace = 0.9f;    ///< of the scenery's
    float scrollSpeed() const { return isSlowMotionActive ? 10 : 20; }     ///< points a step
    void loadWorldDetails();
    void createObstacleSpike();
    void worldDetailUpdate();
    void moveSpikes();
    void placeHitBoxes();
    void checkingBoundingBoxes();

    // Boosters and hands
    bool isInTheAir() const { return moxRig->position().y > 2 * carHome(moxSlot).y + 1; }
    void rocketTick();
    float stepsToRock() const;                  ///< the next that hangs ahead of him, or over him
    void showTippoHand(Lesson move);

    Backdrop* background = nullptr;
    std::vector<Sprite*> rocks;                 ///< of the ceiling and the floor: scenery
    std::array<Spike, 2> spikes;
    Layer* carLayer = nullptr;                  ///< with the wheels
    Layer* coinLayer = nullptr;                 ///< a coin's tag is its slot, and so is a brain's
    Layer* brainLayer = nullptr;
    std::vector<Level31Car*> cars;
    Size carSize;
    Level31Mox* moxRig = nullptr;

    Finger finger;
    Lesson tutorialStep = Lesson::none;
    int coinsCollected = 0;
    int brainsSpawned = 0;
    int rocketTargetCoins = 0;
    const Spike* shieldedSpike = nullptr;       ///< the shield lasts while he is inside it
};
