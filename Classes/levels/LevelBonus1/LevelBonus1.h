#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "levels/shared/Clouds.h"
#include "levels/shared/River.h"

/// Rain of brains, the bonus level: tilting the phone slides Mox's cup under eighty of them. It is won when the rain is
/// over, and pays every brain that was caught. Nothing here loses, and no booster is on offer.
class LevelBonus1 : public GVLevel {
public:
    static LevelBonus1* create() { return make<LevelBonus1>(); }

    // LevelBonus1.cpp: the scene and its runs
    void levelSetup() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;

    // LevelBonus1Play.cpp: tilt, rain, the monster and what the cup catches
    void onAcceleration(Vec2 gravity) override;
    bool onTouchBegan(const Touch& touch) override;

    // What a player sees
    const std::vector<Kept<BrainsCommon>>& brainsInTheAir() const { return brains; }   ///< the oldest first, caught ones too
    const Jar& cup() const { return *glassCup; }

protected:
    void levelTutorialViewPlayButtonClicked() override;
    void levelTutorialViewHomeButtonClicked() override;
    void gamePauseScreenHomeButtonSelected() override;
    void update(float seconds) override;

private:
    static constexpr int brainsInTheRain = 80;

    // The scene
    void loadWorldDetails();
    void addPanels();
    Label* addPanel(const Rect& box, int z, const std::string& text, float fontSize, float textX);
    void removeBrains();
    void openNextLevel();

    // Play
    void worldDetailUpdate();
    void updateCupMovement();
    float getRandomX() const;
    void rain();
    void playDropSplashAnimation(const Node* brain);
    BrainsCommon* addBrain(Vec2 place);
    void throwBrain();
    void checkingProgress();
    void checkingBoundingBoxes();
    void catchBrain(BrainsCommon* brain);
    void dropletAnimationForBrain();
    void flyToPanel(Vec2 place);

    River* river = nullptr;
    ParallaxClouds* clouds = nullptr;
    Jar* glassCup = nullptr;
    Label* brainsLeftLabel = nullptr;           ///< each in a panel of its own
    Label* scoreLabel = nullptr;

    std::vector<Kept<BrainsCommon>> brains;
    float tiltVelocity = 0;                     ///< to the right; also the cup's lean in degrees
    int brainsReleased = 0;                     ///< by the rain
    int brainsCaught = 0;
};
