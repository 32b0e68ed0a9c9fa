#pragma once

#include "GVLevel.h"
#include "actors/BrainsCommon.h"
#include "characters/GVTSide.h"

#include <box2d/box2d.h>
#include <memory>

/// Wheel ride: a tap jumps, a second one jumps again in the air. Mox rolls through a cave in a wheel, the one moving body
/// of a physics world. The cave's mouth at the end wins; a monster or a fall out of the window loses.
class Level25 : public GVLevel {
public:
    static Level25* create() { return make<Level25>(); }

    // Level25.cpp: the scene, its bodies and its runs
    bool init() override;
    void levelSetup() override;
    void levelStart() override;
    void clearRun() override;

    // Level25Play.cpp: jumps, what the wheel meets, and its speed
    bool onTouchBegan(const Touch& touch) override;
    void deactivateJump() { canJump = false; }
    void moveMoxToCave();                       ///< carries him there in 2 s, and wins

    // Level25Boosters.cpp
    void enableRespawn() override;
    void enableRocket() override;
    void disableShield() override;
    void enableQuestion() override;             ///< the hand at the first slime; the booster is not on offer

    // What a player sees
    enum Tag {                                  ///< of the course's nodes
        wheelTag = 98888, rideTag = 88888, riderTag = 99998, roadTag = 99888, monsterTag = 88889, harmlessMonsterTag = 88890,
        slimeTag = 88899, rockTag = 88988, caveTag = 88999, brainTag = 99988, takenBrainTag = 99989,
    };
    static constexpr float pointsPerMetre = 32;
    const Node* course() const { return worldLayer; }
    Vec2 wheelVelocity() const { return toPoints(wheelBody->GetLinearVelocity()); }    ///< points a second
    int jumpsMade() const { return jumpCount; } ///< since the last landing
    float jumpImpulse(int number) const;        ///< of the jump (0) and of the air jump (1)
    float wheelMass() const { return wheelBody->GetMass(); }

protected:
    void update(float seconds) override;
    bool acceptsBooster(GVBoosterType type) const override { return type != BoosterHint; }
    // The others wait for the rocket: cut short, it would drop him into a gap.
    bool outlasts(GVBoosterType running, GVBoosterType /*coming*/) const override { return running == BoosterRocket; }
    bool canBegin(GVBoosterType /*type*/) const override { return !isRocketActive; }
    void showShield(bool shown) override;
    void showPotion(bool shown) override { wheelGlow->setVisible(shown); }
    void levelTutorialViewPlayButtonClicked() override;
    void gameLostScreenRestartButtonClicked() override;

private:
    enum Track { straight, slope };
    enum Obstacle { slime, flappingBox, stillBox, mouth, helmet, groundRock, hangingRock };
    /// What one pass over the course has found.
    struct Surroundings {
        bool slowed = false;
        bool groundBelow = false;               ///< a road along the window's lower edge
        bool groundAhead = false;               ///< the same, one and a half columns on
    };

    static constexpr int backgroundScreens = 33;
    static constexpr float fullLandingDelay = 2.5f;
    static constexpr const char* roadPicture = "Common-road-2w.png";
    static constexpr const char* slopeName = "SlopeUpwardsTrack";
    static constexpr const char* boxName = "RedBoxMonster";
    static constexpr const char* flippedBoxName = "RedBoxMonsterFlipped";

    static Vec2 toPoints(b2Vec2 metres) { return {metres.x * pointsPerMetre, metres.y * pointsPerMetre}; }
    static b2Vec2 toMetres(Vec2 points) { return {points.x / pointsPerMetre, points.y / pointsPerMetre}; }
    static Node* nodeOf(b2Body* body) { return reinterpret_cast<Node*>(body->GetUserData().pointer); }
    bool isWindow(float width, float height) const { return size() == Size{width, height}; }

    // The scene. Places and lengths are in points.
    void buildWorld();
    void addBackground();
    void addMoxWheel();
    void addCaveExit();
    void markStartAndEnd();
    void addStartAndTopEdges();
    b2Body* addStaticBody(Vec2 place, Node* node = nullptr);
    static b2Fixture* addPolygon(b2Body* body, std::initializer_list<Vec2> corners);   ///< in shares of its node's box, from the middle
    void syncWorld();

    // Level25Course.cpp: 62 columns, each half a window wide
    void addTracks();
    void addTrackAt(Track kind, int column, float y);
    Sprite* addRoad(Vec2 place);
    void addObstacle(Obstacle kind, int column, float y);
    template <class Actor> Actor* addActor(int column, float height, Tag tag);
    void addRock(int column, bool hangs);
    void addKolona(int column, float offset);
    void addBrain(int column);
    float columnWidth() const { return 0.5f * size().width; }

    // Play
    void readContacts();
    bool ifObstacle() const;
    bool ifMoxOnRock() const;
    Surroundings passCourse(float seconds);
    void meetRoad(const Node* road, const Rect& wheelBox, float seconds, Surroundings& found);
    void meetMonster(Node* monster, const Rect& wheelBox);
    void meetBrain(BrainsCommon* brain, const Rect& wheelBox);
    void turnBox(Node* monster, bool toTheRight);
    void setSpeed(Surroundings found);
    void push(Vec2 impulse) { wheelBody->ApplyLinearImpulseToCenter({impulse.x, impulse.y}, true); }
    void crash(Node* obstacle);
    void backUpSafePlace();

    // Boosters
    void helpVertically(bool groundBelow);
    Vec2 rescueImpulse() const;

    std::unique_ptr<b2World> world;
    b2Body* wheelBody = nullptr;
    b2Fixture* caveWall = nullptr;
    Layer* worldLayer = nullptr;                ///< holds all of the course; the camera moves it
    Node* cameraTarget = nullptr;
    Sprite* wheel = nullptr;
    Sprite* wheelGlow = nullptr;
    Sprite* ride = nullptr;                     ///< the seat inside the wheel, which doesn't turn
    GVTSide* rider = nullptr;
    Sprite* cave = nullptr;
    Size roadSize;                              ///< of its picture
    Vec2 endPoint;                              ///< the cave's middle

    int jumpCount = 0;
    bool canJump = true;
    float landingDelay = 0;                     ///< a single jump cannot end before it has run down
    b2Vec2 safePlace{0, 0};                     ///< for a respawn
    Node* hitObstacle = nullptr;                ///< of the last loss; null after a fall
    bool obstacleHintPending = true;            ///< the player has not tapped yet
    bool shieldBounced = false;                 ///< out of a gap: the next ground ends the shield
    bool shieldSaved = false;                   ///< he has jumped since, which puts that off by a step
    float rocketEndX = 0;
};
