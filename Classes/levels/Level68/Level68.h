#pragma once

#include "BoosterDurationEffect.h"
#include "GVLevel.h"
#include "actors/HandCommon.h"
#include "actors/VenusMonster.h"
#include "characters/GVTSide.h"
#include "levels/shared/HealthBar.h"

/// Tug of war: fast tapping makes Mox and his friends pull the monsters into the pit. When the taps slacken, the
/// monsters pull them in.
class Level68 : public GVLevel {
public:
    static Level68* create() { return make<Level68>(); }

    // Level68.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level68Play.cpp: taps, the contest of strength, and the pulls
    bool onTouchBegan(const Touch& touch) override;

    // Level68Boosters.cpp
    bool canBegin(GVBoosterType type) const override;
    void enableRespawn() override;
    void enableRocket() override;
    void disablePotion() override;
    void disableSloMo() override;
    void enableQuestion() override;

    // What a player sees
    int ropePosition() const { return ropeSteps; }

protected:
    void update(float seconds) override;
    void levelWon() override;
    void boosterTimeIsUp(GVBoosterType type) override;
    void removeOpeningHand() override { hand->stopAnimateTap(); }

private:
    enum class Phase { free, pulling, falling, rescuing };
    enum class Pull { ofHero = -1, tension = 0, ofMonsters = 1 };   ///< by so many steps
    struct Figure { Node* node; Vec2 base; };

    static constexpr int stepsToLine = 28;
    static constexpr int pullTag = 401, jumpingTag = 402, flightTag = 403;

    // The scene
    void setupWorldDetails();
    void setupBackgroundImage();
    void setupBehindSprites();
    void setupCharacterSprites();
    void setupMonsters();
    void setupFriends();
    void setupPlants();
    void setupHandSprite();
    void addForceBar();
    Figure addFigure(CommonNode* actor, Vec2 place);    ///< in shares of the window
    std::vector<Figure> pulledFigures() const;
    void resetPositions();
    void resetVariables();

    // Play
    void strain();                              ///< what a tap does
    float timeSinceTap() const { return inGameTopBar->currentTime - lastTapTime; }
    void catchUpOrTire();
    void choosePull();
    void pullRope(Pull pull);
    void animateSpritePullToRopeOffset(const Figure& figure, float jerk, float duration);
    void stopPullRopeAction();
    float pullStep() const { return 0.005f * size().width; }
    float ropeOffset() const { return ropeSteps * pullStep(); }
    void updateForceBar();
    void checkForBrainDeployment();
    void checkWinOrLose();

    // Level68Pit.cpp: falls, rescues and the plants
    void animateEnemiesFallingIntoPit();
    void animatePlayerFallingIntoPit();
    void throwIntoPit(const std::vector<Figure>& team, float side);     ///< 1 from the right, -1 from the left
    float scatter() const;
    void animatePlayerSpriteJumpingUpAndDown(Node* node);
    void playerFallIntoPitComplete();           ///< for a team that is saved
    void animatePlayerJumpingBackOutOfPit();
    void animatePlayerJumpingBackOutOfPitComplete();
    void venusPlantsSnapping();
    void venusPlantsHungry();
    void plantsLower(float duration, float delay);
    void plantsRaise(float duration, float delay);

    // Boosters
    void pullWithRocket();
    void tallyBoosterSeconds();
    void spendProtection();

    Figure rope{};
    std::vector<Figure> monsters, heroes, plants;
    Node* monsterMouth = nullptr;
    Node* spider = nullptr;
    HandCommon* hand = nullptr;
    HealthBar* forceBar = nullptr;

    Phase phase = Phase::free;
    bool isFirstStep = true;
    int ropeSteps = 0;                          ///< from the middle; the monsters pull to the right
    float pullBalance = 0;                      ///< above 0 the monsters are the stronger
    float lastTapTime = 0;                      ///< on the top bar's clock
    bool catchUpActive = false;
    int brainsReleased = 0;
    float rocketTargetSteps = 0;
    bool isPotionOverdue = false;               ///< its time ran out during the fall
    int boosterTally = 0;                       ///< for the log: how much help the win has had
    BoosterDurationEffect tallyTimer;
};
