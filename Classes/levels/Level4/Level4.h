#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "characters/Level51GVTSide.h"

/// Stone jump: each swipe takes Mox to the next pillar in the lake, over leaping fish. From the last pillar he walks
/// off to the right and wins; a fish that touches him throws him into the water.
class Level4 : public GVLevel {
public:
    static Level4* create() { return make<Level4>(); }

    // Level4.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void levelRestart() override;
    void levelWon() override;

    // Level4Play.cpp: swipes, jumps, hits and the way out
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;

    // Level4Boosters.cpp
    void addBoosterToLevel(GVBoosterType type) override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

protected:
    void update(float seconds) override;

private:
    static constexpr int lastPlatform = 4;

    // The scene
    void addWater(const std::string& picture, int z, float anchorY, float scale, uint8_t opacity, float period);
    void addPlatforms();
    void addMox();
    void addBird();
    void addWaterObjects();
    Vec2 standingPoint(int platform) const;     ///< in whole points
    void resetMox();
    void openShop();

    // Play
    void jumpTo(int platform, float seconds);
    void walkOff();
    void showExit(bool shown);
    Node* addExit();
    void checkBrains(const Rect& whole);        ///< his full box
    void checkCollisions(const Rect& whole);
    void moxGetDown();

    // Level4Creatures.cpp: fish, brains and the bird
    void addEnemy(int wave);
    void waterParticles(float x);
    void setFishSpeed(float factor);
    void addBrain();
    void resetObjects();
    void takeBrain(BrainsCommon* brain);
    void brainDrop();
    void addThirdBrain();
    void tapBird();

    // Boosters
    void jumpToNextPlatform();
    bool brainWaits() const { return firstBrain->isVisible(); }    ///< on the first pillar

    float bgScale = 1;                          ///< of all that is drawn to the background's measure
    Sprite* pillars[lastPlatform + 1] = {};
    Sprite* tree = nullptr;
    Sprite* bird = nullptr;
    Layer* fishLayer = nullptr;                 ///< each tagged with its wave
    Level51GVTSide* mox = nullptr;
    float moxScaleX = 1;                        ///< looking to the right
    Size moxSize;                               ///< of his full box, as he stands
    BrainsCommon* firstBrain = nullptr;         ///< falls onto the first pillar
    BrainsCommon* birdBrain = nullptr;
    BrainsCommon* thirdBrain = nullptr;         ///< leaps over the third pillar

    int currentPlatform = 0;                    ///< the one he stands on or jumps to
    int previousPlatform = 0;
    bool secondWaveAdded = false;
    int quietSplashesLeft = 0;                  ///< that are only heard
    int rocketJumpsLeft = 0;
    int swipeDirection = 0;                     ///< that the hand asks for: 1 right, -1 left
};
