#pragma once

#include "actors/BirdMonster.h"
#include "levels/Level55/Level55BGLayer.h"

#include <optional>

/// A bird that moves itself under the boards of a step.
class Level55MovingBird : public BirdMonster {
public:
    enum class Movement { upAndDown, toAndFro, circle, hover };

    /// Its way, and how far it has come.
    struct Flight {
        Movement movement = Movement::hover;
        Vec2 start;
        Vec2 path;                              ///< a circle's centre, the middle of a way down; a patrol turns at twice its x
        int heading = 0;                        ///< 1 right or up, -1 left or down, 0 before the first move
        float circleAngle = 90;

        Vec2 next(Vec2 place, bool slow);       ///< one step on
    };

    static Level55MovingBird* create(BirdMonsterColor color) { return make<Level55MovingBird>(color); }

    Rect hitBox() const;                        ///< in the parent's space

    Flight flight;
    Size restingSize;                           ///< of its full box, unmirrored
    bool isMoving = true;
    bool slowMovement = false;
    bool touchesMox = false;                    ///< and has counted: it does so once for each contact

private:
    void update(float) override;
};

/// The 34 birds of the tower. It scrolls as a whole; boxes and answers are in the window's points.
class Level55BirdsLayer : public Layer {
public:
    static Level55BirdsLayer* create(const Level55BGLayer* tower) { return make<Level55BirdsLayer>(tower); }
    bool init(const Level55BGLayer* tower);

    /// Where a bird is that has just come to touch the wheel. With `protect` it is knocked away.
    std::optional<Vec2> isBirdCollidingWithMox(const Rect& wheel, bool protect);
    void pauseBirds() { setMoving(false); }     ///< they flap on
    void resumeBirds() { setMoving(true); }
    void slowDownBirdsMovement() { setSlowMovement(true); }
    void speedUpBirdsMovement() { setSlowMovement(false); }
    std::vector<Level55MovingBird*> birds() const;  ///< but for those that are knocked away

private:
    void setMoving(bool moving);
    void setSlowMovement(bool slow);
};
