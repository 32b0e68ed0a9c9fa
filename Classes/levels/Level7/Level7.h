#pragma once

#include "GVLevel.h"
#include "actors/Alligator.h"
#include "actors/BrainsCommon.h"
#include "characters/GVTTop.h"
#include "levels/Level7/Level7Rock.h"

#include <array>

/// Lilypad memory: a frog hops over the rocks of a pond, and the player taps the same ones in the same order for Mox.
/// Ten sequences win; a wrong rock sinks under him.
class Level7 : public GVLevel {
public:
    static constexpr int bank = 0;              ///< in place of a rock's id, 1 to 11
    static constexpr int rounds = 10;

    static Level7* create() { return make<Level7>(); }

    // Level7.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    void levelWon() override;

    // Level7Play.cpp: the frog's turn, the player's, and the brains
    bool onTouchBegan(const Touch& touch) override;

    // Level7Boosters.cpp
    bool acceptsBooster(GVBoosterType type) const override;
    bool outlasts(GVBoosterType running, GVBoosterType coming) const override { return running == BoosterSlowMo && coming == BoosterRespawn; }
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableSloMo() override;
    void disableSloMo() override;
    void enableQuestion() override;
    bool canBegin(GVBoosterType type) const override;

    // What a player sees, and remembers
    Level7Rock* rock(int id) const { return rocks.at(id); }
    const std::vector<int>& shownRocks() const { return sequence; }
    int repeatedRocks() const { return moxCompletedSequence; }
    int frogsRock() const { return frogOnRockId; }
    int moxsRock() const { return moxOnRockId; }
    int shownRounds() const { return round; }
    bool awaitsHop() const { return phase == Phase::playersTurn && !mox->isRunning(hopTag); }
    const Node* brainInMouth() const { return gatorBrain; }

protected:
    void update(float seconds) override;

private:
    enum class Phase { frogsTurn, playersTurn, falling };

    static constexpr int hopTag = 20123;
    static constexpr float usualHopInterval = 0.5f, usualHopDuration = 0.1f;

    // The scene
    void adjustWorldrocks();
    void addMox();
    void addFrog();
    void addAlligator();
    Vec2 placeOf(int id) const { return id == bank ? at(0.08f, 0.4f) : rock(id)->position(); }

    // Play
    void createFrogSequence();
    void frogSequenceGenerator();
    std::vector<int> frogsOptions() const;
    bool checkIfRockAlreadyUsedInSequence(int id) const;
    void moveFrogToRock(int id);
    void endFrogsTurn();
    int nextRockId() const { return sequence.at(moxCompletedSequence); }
    void moveMox(int id);
    void hop(Level7Rock* target, std::function<void()> landed);
    void checkLanding();
    void moxMovedToWrongRock();
    void checkAndAddBrain();
    void takeBrain(BrainsCommon*& brain);
    void watchMox();

    // Boosters
    void putMoxBack();
    void activateShield();                      ///< the save, also the potion's
    void stopRocket();                          ///< one that has run out
    void paceFrog(float interval);

    Layer* rocksLayer = nullptr;
    std::array<Level7Rock*, 12> rocks = {};     ///< by id
    GVTTop* mox = nullptr;
    float moxScale = 1;
    Sprite* frog = nullptr;
    Alligator* alligator = nullptr;
    BrainsCommon* gatorBrain = nullptr;         ///< null unless it waits
    BrainsCommon* rockBrain = nullptr;          ///< likewise; it lies on the sequence's first rock

    Phase phase = Phase::frogsTurn;
    int round = 0;                              ///< sequences that the frog has finished
    std::vector<int> sequence;                  ///< the rocks that the frog has left: never the one where it stays
    size_t sequenceRockCount = 0;               ///< as drawn; a dead end cuts it short
    int moxCompletedSequence = 0;               ///< so many of them he has repeated
    int frogOnRockId = 1;                       ///< where it sits or hops to
    int moxOnRockId = bank;                     ///< likewise
    int moxPreviousOnRockId = bank;
    float hopInterval = usualHopInterval;       ///< seconds between the frog's hops
    float hopDuration = usualHopDuration;       ///< of the frog's and of Mox's
    bool gatorBrainTaken = false;
    bool autoHint = false;                      ///< a free one is still to come
    int rocketEndRound = 0;
};
