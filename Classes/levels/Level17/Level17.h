#pragma once

#include "GVLevel.h"
#include "actors/Alligator.h"
#include "actors/BrainsCommon.h"
#include "actors/MonsterRed.h"

/// Fish toss: a tap feeds an alligator. Each must eat once in a round, and the fed look like the hungry: a tap on one
/// that has eaten loses. Five rounds, with two to six of them, win.
class Level17 : public GVLevel {
public:
    enum Direction { left, right, up, down };
    enum class Belly { hungry, fishInFlight, fed };

    struct Gator {
        Alligator* node = nullptr;
        Direction heading = left;
        Belly belly = Belly::hungry;
        bool needsMove = false;
    };

    static Level17* create() { return make<Level17>(); }

    // Level17.cpp: the scene, its runs and their rounds
    bool init() override;
    void levelStart() override;
    void clearRun() override;

    // Level17Play.cpp: swimming and feeding
    bool onTouchBegan(const Touch& touch) override;

    // Level17Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enablePotion() override;
    void disablePotion() override;
    void enableQuestion() override;

    // What a player sees, and remembers
    const std::vector<Gator>& gatorsInPlay() const { return gators; }  ///< by slot
    Rect gatorBox(int slot) const;              ///< where a tap finds it
    int hintedGator() const { return hintGatorIndex; }
    const Node* redMonster() const { return monster; }
    std::vector<Node*> brainsOnField() const { return brainLayer->children(); }
    bool takesTaps() const { return playStarted && !tapsLocked && !isDecided(); }

    static constexpr int noSlot = -1;

protected:
    void update(float seconds) override;
    void levelWon() override;
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override;
    void showShield(bool shown) override;
    void removeOpeningHand() override;

private:
    enum class Hint {
        none,
        first,                                  ///< any tap ends it
        bought,                                 ///< only the hinted alligator takes a tap
    };

    static constexpr int mostGators = 6;
    static constexpr int moveTag = 88888, stayTag = 84;     ///< actions of an alligator and of the monster
    static constexpr int leavingTag = 9888;     ///< of an alligator that swims off

    // The rounds
    int gatorCount() const { return static_cast<int>(gators.size()); }
    float dashSeconds(float way) const { return way / (5 * gatorSpeed); }       ///< into the pond or out of it
    void addNewGator(int slot);
    void checkIfAllGatorsFed();
    void changeRound();
    float swimOff(int slot);                    ///< gives the seconds that it takes
    void endRoundChange();

    // Play
    void checkIfGatorNeedsNewMovement();
    Direction generateGatorDirection(int slot) const;
    void assignGatorMovementWithDirection(int slot, Direction direction, float extra = 0);
    float calculateSpeed(float from, float to) const;   ///< the seconds of that move
    void swimTo(int slot, Vec2 target, float seconds);
    void stopGators();
    void checkIfGatorClicked(Vec2 touch);
    int gatorUnder(Vec2 touch) const;
    void tapFedGator(int slot);
    void tintGator(int slot);
    void feedFish(int slot);
    void landFish(int slot);

    // Level17Monster.cpp: the red monster and the brains
    void addRedMonsterAtNewLocation(bool inLeftHalf = false);
    std::optional<Vec2> findMonsterPlace(Vec2 old, bool inLeftHalf) const;
    void moveMonsterFromRightHalf();
    bool checkGatorMonsterCollision(int slot, Vec2 monsterPlace) const;
    void checkGatorMonsterOverlap();
    void checkForIntroducingNewBrain();
    void introduceBrain();
    void tapBrains(Vec2 touch);
    void awardThirdBrain(int fedSlot);

    // Boosters and hints
    void tossRocketFish();
    void slowAlligatorGlow();
    void showBoostersOn(Alligator* newcomer);
    bool hintShows() const { return hint != Hint::none; }
    void showInitialTutorial();
    void showHint(Hint kind);
    void endHint();

    Layer* gatorLayer = nullptr;
    Layer* monsterLayer = nullptr;
    Layer* brainLayer = nullptr;
    Vec2 bgScale;                               ///< how the pond's picture is stretched
    Size probe;                                 ///< of an alligator at half that scale, looking left: it measures them all
    Size monsterSize;
    Size monsterBrainReach;                     ///< of the second brain's tap box

    std::vector<Gator> gators;
    MonsterRed* monster = nullptr;              ///< null when no place was free
    int gatorsLeft = 0;                         ///< fish still to give
    int gatorSpeed = 0;                         ///< points a second
    int brainStage = 0;                         ///< brains brought in so far
    bool playStarted = false;                   ///< by the first hint, or by a booster before it
    bool tapsLocked = false;
    bool roundChange = false;
    Hint hint = Hint::none;
    int hintGatorIndex = noSlot;
    int rocketFishLeft = 0;
};
