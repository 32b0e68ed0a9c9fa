#pragma once

#include "actors/BrainsCommon.h"
#include "levels/shared/Backdrop.h"

#include <optional>

/// The cave that Mox runs through, with its whole course. It moves and he stays: it lies as the window does, and tells
/// what touches him.
class Level23BG : public Layer {
public:
    enum class Mat { none, slow, fast };

    /// What a step has brought.
    struct Scan {
        bool shouldDie = false;
        bool isComplete = false;
        Mat mat = Mat::none;                    ///< the one that he is on
        std::optional<Vec2> brain;              ///< where he has taken one
    };

    static constexpr int positions = 30;
    // Names of rocks, and tags of the other things on the course. A rock's tag is its position, until he touches it.
    static constexpr const char* topRock = "Top";
    static constexpr const char* bottomRock = "Bottom";
    static constexpr int slowMatTag = 221, fastMatTag = 222, birdTag = 98789, brainTag = 98788, boardTag = 989865, finishTag = 90901;
    static constexpr int touchedTag = 909123, takenTag = 909124;

    // Level23BG.cpp: cave and course
    static Level23BG* create() { return make<Level23BG>(); }
    bool init() override;
    float pictureScale() const { return measure; }
    std::vector<Node*> items() const { return obstacleLayer->children(); }     ///< in the order of the course

    void setSpeed(float seconds) { speed = seconds; }      ///< for a quarter of the window
    void startMovement() { moving = true; }
    void stopMovement() { moving = false; }
    bool isMoving() const { return moving; }
    void scroll(float seconds);

    // Level23Scan.cpp: what happens on it
    Scan checkCollision(const Node* mox);       ///< once a step, moving or not
    std::optional<Vec2> checkCollisionWithBrain(Vec2 touch);    ///< takes a bird's brain, and tells where it was
    int rocksCrossed() const { return crossed; }
    bool shouldJump() const;                    ///< a rock is so close ahead that a jump at this pace clears it

private:
    struct Bird { Node* bird; Kept<BrainsCommon> brain; };      ///< a brain may leave the course

    static constexpr int blurTag = 99;

    void addEyes(Size picture);
    void addRocks();
    void addRock(int position, bool isTop, float x);
    void checkAndAddBirdWithBrain(int position, float x);
    void checkAndAddBirdWithBoard(int position, float x);
    BrainsCommon* addBrain(Vec2 place);

    Vec2 placeOf(const Node* item) const { return item->position() + obstacleLayer->position(); }  ///< in the window
    void startMovingBrainAndBird(const Bird& pair);
    void passOut(Node* item);
    void animateRock(Node* rock);
    Rect boxOf(const Node* item) const;
    void touch(Node* item, Scan& scan);
    Vec2 takeBrain(BrainsCommon* brain);

    float measure = 1;
    Backdrop* background = nullptr;
    Frieze* eyes = nullptr;
    Backdrop* platform = nullptr;
    Layer* obstacleLayer = nullptr;
    std::vector<Bird> birds;
    float speed = 1;
    bool moving = false;
    int crossed = 0;
};
