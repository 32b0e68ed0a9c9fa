#pragma once

#include "GVLevel.h"
#include "characters/MoxCart.h"
#include "levels/Level27/Level27Tracks.h"
#include "levels/shared/Cave.h"
#include "levels/shared/Finger.h"

/// Boulder run: Mox rides a cart down a mine; a swipe up jumps, a swipe down ducks. Each hit brings the boulder behind
/// him nearer, and the fourth loses. The cave at the end of the road wins.
///
/// The cart stays where it is, and the world, which is turned as a whole, slides to the left beneath it.
class Level27 : public GVLevel {
public:
    static Level27* create() { return make<Level27>(); }

    // Level27.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;

    // Level27Ride.cpp: swipes, their two lessons, and the way along the roads
    bool onTouchBegan(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }
    void disableQuestion() override;

    // Level27Hazards.cpp: what hits him, and the boulder. The boxes are stretched from where their nodes stand in
    // their own layers: they fit each other, and nothing on the screen.
    Rect moxBox() const;
    Rect monsterBox(const Node* monster) const;
    Rect spikeBox(const Node* spike) const;
    Rect slimeBox(const Node* slime) const;
    Rect rockBox(const Node* rock) const;

    // Level27Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;
    void enableShield() override;
    void enablePotion() override;

    // What a player sees
    const Level27Course& course() const { return objects; }
    const std::vector<Node*>& rocks() const { return goldenRocks; }
    float distanceTo(const Node* object) const { return trackX() + object->position().x - moxOffsetX; }    ///< ahead of the cart
    float shareRidden() const { return -trackX() / totalTrackWidth; }
    int hits() const { return hitCount; }
    bool isJumping() const { return jumping; }
    bool isDucking() const { return isRunning(duckTag); }
    bool isStuck() const { return collidedWithGoldenRock; }
    bool ridesUpperTrack() const { return onUpperTrack; }
    Swipe askedSwipe() const { return isHintActive ? lesson : Swipe::none; }   ///< by a hand

protected:
    void update(float seconds) override;
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;
    void removeOpeningHand() override;

private:
    /// A short road above the main one.
    struct UpperTrack {
        Node* holder;
        Vec2 start;
        Rect box;                               ///< around the holder and its road, from the holder's position
        bool passed = false;
    };

    static constexpr float slope = 7.5f;        ///< degrees
    static constexpr int boulderStepCount = 8;  ///< from its start to the cart
    static constexpr int deadlyHits = 4;
    static constexpr float graceSeconds = 0.5f;
    static constexpr int jumpTag = 7200, duckTag = 7629, bloodTag = 87495;

    // The scene
    void addBackground();
    Node* addTurnedLayer(int z);
    void setupTrackSprites();
    void addCave();
    void insertingGoldenRocks(const std::vector<MinecartTrack*>& mainTracks);
    Sprite* createRockSprite(Vec2 position);
    void insertSmallTrack();
    void setupCharacterSprites();
    void resetPositions();
    void resetCartAndBoulder();
    Level27Tracks builderFor(Node* parent) const { return {parent, level27BgScale * screenRatio}; }
    Vec2 ofWindow(float x, float y) const { return {x * size().width, y * size().height}; }
    Vec2 groundRidePosition() const { return {moxOffsetX, 0.3f * size().height}; }
    Vec2 upperRidePosition() const { return {moxOffsetX, 0.51f * size().height}; }
    float trackX() const { return trackLayer->position().x; }
    static Vec2 downhill(float x, float y) { return {x * std::cos(-170.0f), y * std::sin(-170.0f)}; }  ///< radians: right and a little down

    // The ride
    void swiped(bool up);
    void jumpAnimation();
    void stopJump();
    void updateWorld(float rate, float seconds);
    bool isSlowed() const;
    void changeMoxYPosition();
    void adjustMoxOnTracks();
    void moveToUpperTrack();
    void leaveUpperTrack();
    void checkEndOfTrack();
    void checkStartTutorials();
    void showStartTutorial();
    void teachDucking() { lesson = Swipe::down; }

    // Hazards
    bool isNear(const Node* object) const { return std::abs(distanceTo(object)) < size().height; }
    Rect courseBox(const Node* object, Vec2 shares, float stretchY = 0.9f) const;
    void checkingBoundingBoxes();
    void checkRockCollision(const Node* rock, const Rect& mox);
    void checkBrainCollision(BrainsCommon* brain, const Rect& mox);
    Node* touchingMonster(const Rect& mox) const;
    void checkMonsterCollision(const Rect& mox);
    void tintMonster(Node* monster);
    void doBoulderAnimation();
    void stepBoulderOnSlime(float seconds);
    void moxStuckAtRock();
    void leaveRock();
    void countHit();
    void fallMox();
    void moveBoulderOverMox();
    bool moxIsDead() const { return hitCount >= deadlyHits; }

    float screenRatio = 1;                      ///< height over width
    float level27BgScale = 1;
    float moxOffsetX = 0;                       ///< where the cart stays
    float roadHeight = 0;                       ///< and how high, on the main road
    float totalTrackWidth = 0;
    float caveRoadWidth = 0;
    float boulderStep = 0;
    float cartScale = 1;

    Cave* background = nullptr;
    Node* worldLayer = nullptr;                 ///< over the cart: the track layer and the upper tracks
    Node* trackLayer = nullptr;                 ///< the main road, all that stands along it, and the cave's front
    Node* caveBackLayer = nullptr;              ///< behind the cart
    std::vector<UpperTrack> upperTracks;
    std::vector<Node*> goldenRocks;
    Level27Course objects;
    MoxCart* cart = nullptr;
    Sprite* boulder = nullptr;

    Finger finger;
    Swipe lesson = Swipe::none;                 ///< the one that comes next; while the hint's flag is set, its hand shows
    bool jumping = false;
    bool descending = false;                    ///< the jump is past its top
    bool onUpperTrack = false;
    bool leavingUpperTrack = false;
    bool onSlime = false;
    bool collidedWithGoldenRock = false;        ///< the world waits for a swipe up
    int hitCount = 0;
    const Node* lastMonster = nullptr;          ///< each counts once
    const Node* lastRock = nullptr;
    float boulderStepTimer = 0;                 ///< seconds until slime counts again
    Vec2 boulderRestPosition;                   ///< before a golden rock stopped the cart
    int rocketEndX = 0;                         ///< of the track layer
};
