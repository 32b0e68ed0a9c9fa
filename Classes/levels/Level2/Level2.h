#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "levels/shared/Clouds.h"
#include "levels/shared/Droplet.h"
#include "levels/shared/River.h"

/// Collecting drops: tilting the phone slides Mox's jar under the rain. Twenty good drops fill it and win; a bad one
/// takes a drop back. Nothing here loses.
class Level2 : public GVLevel {
public:
    static Level2* create() { return make<Level2>(); }

    // Level2.cpp: the scene and its runs
    void levelSetup() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;

    // Level2Play.cpp: tilt, rain and what the jar catches
    void onAcceleration(Vec2 gravity) override;
    bool onTouchBegan(const Touch& touch) override;     ///< the monster
    void addDrop(Vec2 place, DropType type);    ///< a good or a bad one, to be caught

    // Level2Boosters.cpp
    bool canBegin(GVBoosterType type) const override;
    void addBoosterToLevel(GVBoosterType type) override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    const std::vector<Kept<Droplet>>& goodDrops() const { return dropsGood; }

protected:
    void levelTutorialViewPlayButtonClicked() override;
    void update(float seconds) override;

private:
    using Drops = std::vector<Kept<Droplet>>;

    static constexpr int dropsToWin = 20;

    // The scene
    void loadWorldDetails();

    // Play
    void updateCupMovement();
    void worldDetailUpdate();
    void startRain();                           ///< or changes its pace to that of the boosters
    void rain();
    int getRandomX() const;
    Droplet* letFall(Vec2 place, DropType type);
    void fadeOutAllActiveDroplets();
    void addBrain();
    void fallBrain(Vec2 place, Action* way);    ///< into the water at the end of the way
    void checkingBoundingBoxes();
    void catchDrop(Droplet* drop);
    void shakeAnimation();
    void checkingProgress();

    // Boosters
    static void changeFallSpeed(const Drops& drops, float factor);
    void steerRocket();
    void moveMoxToLowerDrop();
    static Droplet* getLowerDrop(const Drops& drops, float above);
    const Droplet* badDropInSight() const;      ///< the lowest, or null

    River* river = nullptr;                     ///< behind all that plays
    ParallaxClouds* clouds = nullptr;
    Jar* jar = nullptr;

    Drops dropsGood, dropsBad;                  ///< that the jar can catch
    std::vector<Kept<BrainsCommon>> brains;
    float jarVelocity = 0;                      ///< to the right; also its lean in degrees
    int dropsInJar = 0;
    int brainsDropped = 0;
    float boosterTime = 0;                      ///< when the last one was taken, by the top bar's clock
    Kept<Droplet> rocketTarget;
    int rocketGoal = 0;                         ///< drops in the jar
};
