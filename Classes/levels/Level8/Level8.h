#pragma once

#include "GVLevel.h"
#include "actors/Alligator.h"
#include "actors/HandCommon.h"
#include "characters/GVTTop.h"
#include "levels/Level8/Level8Rock.h"

#include <array>

/// Alligator pond: the rock under Mox turns, and a tap makes him jump the way it faces. From rock to rock he crosses
/// a river to the shore and wins; water or an alligator loses.
class Level8 : public GVLevel {
public:
    static Level8* create() { return make<Level8>(); }

    // Level8.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;
    void levelLost() override;

    // Level8Play.cpp: taps and jumps
    bool onTouchBegan(const Touch& touch) override;

    // Level8Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    bool canBegin(GVBoosterType type) const override { return type != BoosterHint || standsOnRock(); }
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void disableShield() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    Level8Rock* rock(int id) const { return rocks.at(id); }     ///< 1 to 22; there is no 18
    Level8Rock* currentRock() const { return rock(currentRockId); }
    bool standsOnRock() const { return phase == Phase::standing; }
    bool hasBrainOn(int rockId) const { return brainsLayer->child(rockId); }

protected:
    void update(float seconds) override;        ///< Level8Creatures.cpp: alligators and brains
    void removeOpeningHand() override { hand->stopAnimateTap(); }

private:
    /// `carried` is a jump that the rocket began: it is safe to its end, also when another booster comes meanwhile.
    enum class Phase { standing, jumping, carried, overWater, drowning, bitten };

    static constexpr float scrollSeconds = 0.25f;

    // The scene
    void addAlligators();
    void setupWorldRocks();
    void addMox();
    void addHand();
    Vec2 onScreen(const Node* piece) const { return world->position() + piece->position(); }

    // Play
    void checkMoxMovePossibility();
    float headingTo(const Level8Rock* other) const;     ///< from his rock: clockwise degrees, -180 to 180
    float toleranceFor(size_t neighbour) const;
    void jumpToNeighbour(size_t neighbour);
    void moveMoxToRock(int id);
    void moveMoxToWater(bool reachedShore);
    void jump(Action* move, std::function<void()> landed);
    float adjustBackgroundAndMox(Vec2 target);
    void land();
    void moxDrowning();
    void startRotation();
    void stopRotationonRock();

    // Creatures
    void setAligatorsRotation();
    void checkGatorCollision();
    void bite(Alligator* alligator);
    void checkAndAddBrain();
    void checkBrainCollision();
    void takeBrain(Node* brain);

    // Boosters
    void save();
    void putMoxBack();
    void rocketOnwards();
    void renewRotation();

    Node* world = nullptr;                      ///< all that scrolls: everything but Mox
    Node* background = nullptr;
    Layer* brainsLayer = nullptr;               ///< each brain is tagged with its rock's id
    std::array<Level8Rock*, 23> rocks = {};     ///< by id
    std::vector<Alligator*> alligators;
    GVTTop* mox = nullptr;
    float moxScale = 1;
    HandCommon* hand = nullptr;
    bool showTutorialHand = true;               ///< in the first run

    Phase phase = Phase::standing;
    int currentRockId = 1;                      ///< the one he stands on or jumps to; over water the one he left
    int previousRockId = 1;
    int jumpCount = 0;                          ///< onto rocks, the rocket's too
    int rocketTargetJumps = 0;                  ///< the count at which the rocket ends
    bool shieldSpent = false;                   ///< by a bite: it lasts until he stands again
};
