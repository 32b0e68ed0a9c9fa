#pragma once

#include "levels/Level19/Level19Run.h"

/// One row across the three lanes. It draws what stands in them, comes in from the right, reports to the run what the
/// cart touches, and removes itself on the left.
class Level19Obstacles : public Layer {
public:
    enum OBSTACLE_POSITION { POSITION_BOTTOM, POSITION_TOP, POSITION_MIDDLE };
    /// The tags of a row's children. The first four hit the cart.
    enum OBSTACLE_TYPE { OBSTACLE_TRAP0, OBSTACLE_TRAP1, OBSTACLE_SPIKES, OBSTACLE_CAT, OBSTACLE_BRAIN, OBSTACLE_SPEED_UP, OBSTACLE_SPEED_DOWN };
    static constexpr int finishLineTag = 7;

    static Level19Obstacles* create(Level19Run* run, const Node* cart, float bgScale) { return make<Level19Obstacles>(run, cart, bgScale); }
    bool init(Level19Run* run, const Node* cart, float bgScale);

    void startMovement() { moving = true; }
    void stopMovement() { moving = false; }
    void collectBrain(Vec2 point, float rotation);  ///< a brain flies off within the row, and counts for nothing

    bool armed = true;                          ///< one hit or one mat disarms the whole row
    int obstacleCount = 0;                      ///< a mat is one of them; none in the finish row
    OBSTACLE_POSITION freeLane = POSITION_MIDDLE;

private:
    void update(float seconds) override;
    void setObstacles();
    void addFinishLine();
    OBSTACLE_TYPE nextMat();
    void setObstacleImages(OBSTACLE_TYPE type, OBSTACLE_POSITION lane);
    Vec2 getCorrectPosition(OBSTACLE_POSITION lane) const;
    Rect obstacleBoundingBox(const Node* node) const;
    void checkObstacleCollsion(Node* node, const Rect& cartBox);

    Level19Run* state = nullptr;
    const Node* cart = nullptr;
    float bgScale = 1;
    bool moving = false;
    bool isFinishRow = false;
};
