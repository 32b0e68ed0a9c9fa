#pragma once

#include "GVLevel.h"
#include "levels/Level85/Birdie.h"
#include "levels/Level85/Level85Block.h"
#include "levels/Level85/Level85Brain.h"
#include "levels/shared/Clouds.h"
#include "levels/shared/Jar.h"

/// Baby birds: they fall one at a time, the player drags blocks out of their way and tilts a jar under them. Nine win;
/// one that meets a block or the floor loses.
class Level85 : public GVLevel {
public:
    static Level85* create() { return make<Level85>(); }

    // Level85.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level85Blocks.cpp: blocks, brains and the lesson
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

    // Level85Play.cpp: the jar and the birds
    void onAcceleration(Vec2 gravity) override { tiltSpeed = Jar::velocityFor(gravity.x); }

    // Level85Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableShield() override;
    void enablePotion() override;
    void disablePotion() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    const Birdie* bird() const { return currentBirdie; }    ///< null for a moment after a catch
    const Jar& cup() const { return *jar; }
    const std::vector<Level85Block*>& allBlocks() const { return blocks; }
    const Level85Block* taughtBlock() const;    ///< under the lesson's hand; null once the lesson is over
    int caught() const { return caughtCount; }

protected:
    void update(float seconds) override;
    void levelWon() override;
    bool outlasts(GVBoosterType running, GVBoosterType coming) const override;
    bool canBegin(GVBoosterType /*type*/) const override { return !isRocketActive; }
    void showShield(bool shown) override;
    void removeOpeningHand() override { endTutorial(); }

private:
    enum class Tutorial { vertical, horizontal, over };

    static constexpr int birdsToWin = 9;
    static constexpr int handZ = 100;

    // The scene
    void loadWorldDetails();
    void addRaft();
    void addSpawnMarkers();
    void createBlocks();
    void levelCleanup();

    // Blocks
    bool isMovable(const Level85Block* block) const;
    void blockMoved(Level85Block* block);
    void showUncoveredBrains();
    void brainDidTouch(Level85Brain* brain);
    bool overlapsOther(const Level85Block* block, const Rect& area) const;
    void showTippoHandVertical();
    void showTippoHandHorizontal();
    void showSwipe(Vec2 place, float degrees, float arrowLength = 0.5f);
    void endTutorial();

    // Play
    void updateCupMovement();
    void createBirdie();
    void removeBirdie();
    float getRandomX() const { return randomFloat(0.08f * size().width, 0.9f * size().width); }
    float drawSpawnX();
    bool isUnderMarker(const Rect& body) const;
    bool isInRange(float a, float b) const { return std::abs(a - b) < 0.15f * size().width; }
    void checkingProgress();
    void checkingBoundingBoxes();
    void birdFinished(Vec2 impact);
    void birdMeetsBlock(const Level85Block* block, Vec2 impact);
    void loseBird(Vec2 impact);
    void catchBird();
    void playSplashAnimation();

    // Boosters
    void moveBirdTowardsCup();
    void rotateBird();
    void blinkFaster();
    void blinkFastest();
    void restartFall(float wholeWaySeconds);
    void showHint();
    void showPhone();
    std::string tiltToBird() const;             ///< the phone's picture
    void swipeLeftHint(Vec2 block) { showSwipe(block, 180); }
    void swipeRightHint(Vec2 block) { showSwipe(block, 0); }
    const Level85Block* blockInTheWay() const;

    Jar* jar = nullptr;
    GVTSide* moxRig = nullptr;
    ParallaxClouds* clouds = nullptr;
    std::vector<Level85Block*> blocks;
    std::vector<Level85Brain*> brains;          ///< those not yet found
    std::vector<Rect> spawnMarkers;             ///< no bird starts in these: it would fall on a block that only moves up and down

    Tutorial tutorialStep = Tutorial::vertical;
    Birdie* currentBirdie = nullptr;
    bool hasSpawnedBirdie = false;              ///< in this run
    float lastSpawnX = 0, previousSpawnX = 0;
    float tiltSpeed = 0;
    int caughtCount = 0;
    const Level85Block* shieldedBlock = nullptr;    ///< the one that the shield lets this bird pass
    bool isRespawned = false;
    int rocketTargetCount = 0;                  ///< the rocket ends with the catch after so many
};
