#pragma once

#include "GVLevel.h"
#include "levels/Level10/Level10Bird.h"
#include "levels/Level10/Level10Scenery.h"
#include "levels/shared/Finger.h"

/// Birds over lava: a tap saves a blue bird, a swipe a red one. Fifty saved birds win; one in the rising lava loses.
/// Two that wait under a hand open every run, and don't count.
class Level10Layer : public GVLevel {
public:
    static Level10Layer* create() { return make<Level10Layer>(); }
    static Scene* createScene();                ///< a plain one that holds a new level

    // Level10Layer.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;

    // Level10Touches.cpp
    bool onTouchBegan(const Touch& touch) override { return finger.press(touch); }
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override;

    // Level10Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    void addBoosterToLevel(GVBoosterType type) override;
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enablePotion() override;
    void disablePotion() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    std::vector<Level10Bird*> birds() const;    ///< the oldest first
    std::vector<Node*> brains() const;          ///< that can be taken

protected:
    void update(float seconds) override;
    void showShield(bool shown) override { shown ? lava->enableShieldBooster() : lava->removeGlow(); }

private:
    static constexpr int birdsToSave = 50;
    static constexpr int birdsToSpeedUp = 10;
    static constexpr int fallingBrainTag = 8182;

    /// Heads or tails, but never the same three times in a row.
    struct Coin {
        bool toss();
        bool last = false, secondLast = false;
    };
    enum class Lesson { blueBird, redBird, over };

    // The scene
    void addCloudAndLava();
    void clearSky();
    void showBirdsLeft();

    // Level10Play.cpp: birds and brains
    float birdSpeed() const { return isRocketActive ? 0.16f : isSlowMotionActive ? 2.4f : 0.8f; }
    Level10Bird* addBird(bool isBlue);
    void createChilds();
    float spawnInterval() const;                ///< seconds, as the boosters have it
    void resumeCreatingChilds() { every(spawnInterval(), &Level10Layer::createChilds); }
    void tutorialBirds();
    void adjustSpeed();
    void checkBirds();
    void save(Level10Bird* bird);
    void drown(Level10Bird* bird);
    void addBrain();

    // Touches
    Rect fingerBox(float times = 1) const;
    void trySaving(Level10Bird* bird, bool isTap);
    void hideBrainAfterCollected(Node* brain);

    // Boosters
    void holdAndPoint();

    float pictureScale = 1;
    float cliffScale = 1;
    Size fingerSize;
    Level10Cloud* cloud = nullptr;
    Level10Lava* lava = nullptr;
    Layer* sky = nullptr;                       ///< birds and brains, in the order in which they came
    Finger finger;
    bool someBirdSavedCancelTouch = false;      ///< what comes next in the sky is passed over

    Lesson lesson = Lesson::blueBird;
    Kept<Level10Bird> tutorialBird;
    Coin kinds, sides;
    int birdsSaved = 0;
    int nextSpeedUp = 0, nextBrain = 0, rocketEndCount = 0;     ///< in birds saved
    int brainsDroped = 0;
    float hintDelay = 0;
    Kept<Level10Bird> hintBird;                 ///< null while a hint waits
};
