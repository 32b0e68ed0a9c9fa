#pragma once

#include "GVLevel.h"
#include "levels/Level15/FishDroplet.h"
#include "levels/shared/Backdrop.h"
#include "levels/shared/Jar.h"

/// Fish in a jar: a tilt walks Mox along the foot of a waterfall. Forty good fish in his jar win; a bad one empties it,
/// and a rock on his head loses.
class Level15 : public GVLevel {
public:
    static Level15* create() { return make<Level15>(); }

    // Level15.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;

    // Level15Play.cpp: tilt, rain and catches
    void onAcceleration(Vec2 gravity) override;

    // Level15Boosters.cpp
    bool canBegin(GVBoosterType type) const override;
    void addBoosterToLevel(GVBoosterType type) override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;

    // What a player sees
    std::vector<FishDroplet*> drops(FishDropType type) const;      ///< that are falling, the oldest first
    const Jar* getJar() const { return jar; }
    Rect headBox() const { return moxHead->boundingBox(); }

protected:
    void update(float seconds) override;

private:
    static constexpr int fishToWin = 40;
    static constexpr float rainInterval = 0.75f;
    static constexpr int splashZ = 37;

    // The scene
    void addWaterfall();
    void loadWorldDetails();
    void addWalker();
    void putMoxInTheMiddle();
    void updateMoxPositionWithGlasscup();
    int calculateCoins() const;

    // Play
    void updateCupMovement();
    void rain();
    float getRandomX() const;
    FishDropType drawDropType(float x);
    void removeDroplets(FishDropType type);
    int percentCaught() const { return 100 * caughtCount / fishToWin; }
    void checkingProgress();
    void checkingBoundingBoxes();
    void catchGoodFish(FishDroplet* fish);
    void catchBadFish(FishDroplet* fish);
    void hitMox(FishDroplet* rock);
    void dropletAnimation();
    void moxBloodAnimation();

    // Boosters
    bool wardsOff(FishDroplet* drop);           ///< uses a shield up
    void moveMoxToLowerDrop() { rocketTargetDrop = getLowerDrop(); }
    FishDroplet* getLowerDrop() const;
    void steerRocket();

    Frieze* waterfall = nullptr;
    Jar* jar = nullptr;
    GVTSide* mox = nullptr;                     ///< head and torso
    Sprite* walker = nullptr;                   ///< his legs
    Sprite* moxHead = nullptr;                  ///< unseen: where rocks hit
    Layer* dropLayer = nullptr;

    float jarVelocity = 0;                      ///< it moves 1.5 times as many points a step
    float tiltAngle = 0;
    int caughtCount = 0;
    int brainsSpawned = 0;
    bool tiltTutorialShown = false;
    float boosterTime = 0;                      ///< when the last one was taken, by the top bar's clock
    int rocketTargetCount = 0;
    Kept<FishDroplet> rocketTargetDrop;
};
