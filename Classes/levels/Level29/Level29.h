#pragma once

#include "GVLevel.h"
#include "levels/Level29/Minecart.h"

/// Rail yard: taps switch four junctions, so that each cart reaches the cave of its cargo. Forty monsters at home win;
/// a cart in a wrong cave loses. Its times are counted in steps.
class Level29 : public GVLevel {
public:
    static Level29* create() { return make<Level29>(); }

    // Level29.cpp: the yard, its runs and the flow of carts
    bool init() override;
    void levelStart() override;
    void levelWon() override;
    bool onTouchBegan(const Touch& touch) override;
    Minecart* addCart(Minecart::Cargo cargo, bool withRocket = false);      ///< at the entry

    // Level29Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableShield() override;
    void disableShield() override;
    void disableSloMo() override;
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    std::vector<Minecart*> carts() const;       ///< the oldest first
    std::array<TrackPiece*, 4> junctions{};     ///< upper left and right, lower left and right

protected:
    void showPotion(bool shown) override { showForceFields(shown); }
    void removeOpeningHand() override { cancel(&Level29::beginTutorial); }
    void update(float seconds) override;

private:
    static constexpr int cartsToCollect = 40;
    static constexpr int brainCarts = 3;
    static constexpr int tutorialPasses = 3;
    static constexpr int entry = 3;             ///< among the caves

    // The yard
    Vec2 inYard(Vec2 drawn) const;              ///< a place of the plan, which is drawn for 1334 x 750
    Vec2 cavePosition(int cave) const;
    void spawnTrack(int index);
    void spawnSlime();
    void resetTracks();
    void speedUp();
    void spawnNext(int brainAfter, bool withRocket);
    void spawnMonster(bool withRocket = false);
    void showCartsLeft();

    // Level29Rules.cpp: what a cart on the rails meets
    std::vector<Minecart*> cartsOnRails() const;
    void checkCartAndTrackColl(Minecart* cart);
    void turn(Minecart* cart, const TrackPiece* junction);
    void checkCartAndCaveColl(Minecart* cart);
    void deliver(Minecart* cart, float seconds);
    void checkCartAndSlimeColl(Minecart* cart);
    void checkCartAndCartColl();
    void crash(Minecart* one, Minecart* other);
    void fallOutOfScreen(Minecart* cart);
    void enableRocketOnCart(Minecart* cart);

    // Boosters
    void showForceFields(bool shown);
    void beginTutorial() { enableQuestion(); }

    Vec2 level29Scale;                          ///< of the background, which fills the window
    Sprite* slime = nullptr;
    Layer* tracksLayer = nullptr;
    Layer* cartsLayer = nullptr;
    Layer* hintLayer = nullptr;

    int cartSpeed = 0;                          ///< a cart goes 0.6 of it in a step
    int frameCount = 0;
    int lastSpeedUpFrame = 0;
    int lastSpawnFrame = 0;
    int spawnInterval = 0;
    int spawnsSinceBrain = 0;
    int brainCartsSpawned = 0;
    int monsterCartsSpawned = 0;
    int cartsDelivered = 0;                     ///< monsters only
    int hintShowCount = 0;                      ///< up to the tutorial's passes
};
