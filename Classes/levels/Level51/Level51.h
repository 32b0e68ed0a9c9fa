#pragma once

#include "GVLevel.h"
#include "actors/BeeMonster.h"
#include "actors/BrainsCommon.h"
#include "actors/MonsterFlower.h"
#include "actors/VenusMonster.h"
#include "characters/Level51GVTSide.h"
#include "levels/Level51/Level51TiledBackground.h"
#include "levels/shared/Finger.h"

#include <set>

/// Jungle run: a swipe up jumps, a swipe down ducks. Mox runs on the spot while the objects of a tiled map pass him.
/// Bees, spiked blocks, flowers and Venus traps kill; the hut at the end of the map wins.
class Level51 : public GVLevel {
public:
    static Level51* create() { return make<Level51>(); }

    // Level51.cpp: the scene and its runs
    bool init() override;
    void levelStart() override;
    void clearRun() override;
    int calculateCoins() const;                 ///< by the clock; the win screen has a rule of its own

    // Level51Play.cpp: swipes, jumps and the hut
    bool onTouchBegan(const Touch& touch) override { return finger.press(touch); }
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override { finger.lift(touch); }
    void onTouchCancelled(const Touch& touch) override { finger.cancel(touch); }

    // Level51Contacts.cpp: for laying out a map
    bool checkCollisionGround(const Sprite* ground) const;
    bool checkCollisionDebug(const Rect& objectBox, int index);     ///< shows the box, red while it touches Mox

    // Level51Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableRocket() override;

    // Level51Lessons.cpp
    bool canBegin(GVBoosterType type) const override { return type != BoosterHint || monsterToWarnOf(); }
    void enableQuestion() override;
    void disableQuestion() override;

    // What a player sees
    float distance() const { return distanceCovered; }
    bool isInLesson() const { return isHolding(); }
    bool isAskedToDuck() const { return isHolding() && askedSwipe == Swipe::down; }
    bool isJumping() const { return jump != Jump::none; }
    bool isDucking() const { return mox->isRunning(duckTag); }

protected:
    void update(float seconds) override;
    void levelLost() override;
    bool acceptsBooster(GVBoosterType type) const override;
    void removeOpeningHand() override;

private:
    template <class T> using Objects = std::vector<Kept<T>>;    ///< children only while they are near the view
    enum class Jump { none, windUp, rising, falling };

    static constexpr int baseGroundTag = 303, stepBackTag = 208, hutTag = 344;     ///< names in the map
    static constexpr int windUpTag = 511, duckTag = 512;

    // The scene
    void loadWorldDetails();
    void addBackground();
    void addMox();
    void levelReset();

    // Level51Map.cpp: the map's objects
    void loadMap();
    void createMapObjects();
    void createMapObject(const MapObject& object);
    void createMapSprite(const MapObject& object);
    void createHut(const MapObject& object);
    void placeMapObject(Node* node, const MapObject& object, float width, int z) const;
    std::vector<Node*> mapObjects() const;
    Sprite* groundObject(int tag) const;
    void adjustWorldContent();
    template <class T> void adjustContent(const Objects<T>& objects, float snapWidths = 0);
    void moveMapObject(Node* node, float factor) const { node->setX(node->position().x - runSpeed * factor); }
    void setCurrentPosition(float position);

    // Play
    void updateSpeed(float seconds);
    void setBackgroundSpeed() { background->setSpeed({-0.65f * runSpeed, 0}); }
    void moxJump();
    void moxRise();
    void moxFall();
    void moxDuck();
    float jumpHeight() const { return 0.315f * size().height; }
    float standingY(const Node* ground) const { return ground->boundingBox().maxY() + 0.45f * mox->getBoundingBox().height; }
    static Rect topBand(const Node* ground);
    void endLevelSequence();

    // Contacts
    void moveBees();
    void moveSlowPatches();
    void moveSpikeBlocks();
    void moveFlowers();
    void moveVenusTraps();
    void moveBrains();
    bool checkCollision(const Rect& objectBox) const;
    bool checkCollisionForBee(const Rect& beeBox) const;
    bool meetInOneHalf(const Rect& one, const Rect& other) const;
    bool isFirstHit(const Node* object) { return hitTags.insert(object->tag()).second; }
    void moxHit();
    void addBangAnimation(Vec2 anchor);
    void takeBrain(BrainsCommon* brain);

    // Level51Lessons.cpp: the two lessons and the hint
    void showTutorialJump() { showLesson(Swipe::up); }
    void showTutorialDuck() { showLesson(Swipe::down); }
    void showLesson(Swipe swipe);
    bool leaveLesson(Swipe swipe);              ///< whether he may make this move
    const MapObject* nextMonster() const;       ///< ahead of Mox and at his height, or null
    const MapObject* monsterToWarnOf() const;   ///< the same once he must act

    // Boosters
    void rocketReaction();

    Level51TiledBackground* background = nullptr;
    Level51GVTSide* mox = nullptr;
    TiledMap* tiledMap = nullptr;               ///< null when its file is missing
    float mapScale = 1, mapScaleY = 1;          ///< points for a unit of the map, along it and upwards
    float screenSpan = 0;                       ///< the window's width in whole 960 points
    float groundLevelY = 0;                     ///< Mox never sinks below it
    float stepBack = 0;                         ///< of a respawn

    Objects<Sprite> groundObjects;              ///< all that he can land on
    Objects<Sprite> spikeBlocks, slowPatches, plants, palms;
    Objects<BrainsCommon> brains;
    Objects<MonsterFlower> flowers;
    Objects<BeeMonster> bees;
    Objects<VenusMonster> venusTraps;
    std::set<int> hitTags;                      ///< of what has hit him: nothing does so twice
    std::set<int> takenBrains;                  ///< their tags; they outlast a respawn

    Finger finger;
    float distanceCovered = 0;
    float runSpeed = 1;                         ///< points a step; 0 at the hut
    float fallStep = 0;                         ///< the unit of this step's rise or fall
    Jump jump = Jump::none;
    float jumpStartY = -1;                      ///< -1 unless he rises or falls in a jump
    float rocketEndDistance = 0;
    Swipe askedSwipe = Swipe::none;             ///< by the last lesson or hint
};
